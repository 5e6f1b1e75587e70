import { Boton } from "../../../kit/index.ts";
import { ComoSeAprueba } from "./ComoSeAprueba.tsx";
import { ComoVaElTemario } from "./ComoVaElTemario.tsx";
import { LoQueViene } from "./LoQueViene.tsx";
import { NotaDeLaAsignatura } from "./NotaDeLaAsignatura.tsx";
import type { PropsDelResumen } from "./propsDelResumen.ts";
import estilos from "./Resumen.module.css";
import { TuEstudio } from "./TuEstudio.tsx";
import { UltimoMaterial } from "./UltimoMaterial.tsx";

/** Cómo va la asignatura, de un vistazo: la nota, lo que viene, el temario y lo estudiado. */
export const ResumenDeAsignatura = (props: PropsDelResumen) => (
  <div className={estilos.resumen}>
    {props.fallo !== null && (
      <div role="alert" className={estilos.fallo}>
        <p>No se ha podido leer el resumen. {props.fallo} Lo que hay sigue guardado.</p>
        <Boton variante="fantasma" tamano="sm" icono="reloj" onClick={() => void props.recargar()}>
          Reintentar
        </Boton>
      </div>
    )}
    <NotaDeLaAsignatura {...props} />
    <LoQueViene {...props} />
    {/* La nota crece mucho al llegar: lo de debajo sale con ella, para no irse de donde se iba a pulsar. */}
    {(props.resumen !== null || props.fallo !== null) && (
      <>
        <ComoVaElTemario {...props} />
        <TuEstudio {...props} />
        <UltimoMaterial {...props} />
        <ComoSeAprueba {...props} />
      </>
    )}
  </div>
);
