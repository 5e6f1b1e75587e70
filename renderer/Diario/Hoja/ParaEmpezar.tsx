import { Boton } from "../../kit/index.ts";
import { Plegable } from "../../piezas/index.ts";
import estilos from "./Hoja.module.css";
import { GUIAS_DEL_DIA, PLANTILLAS_DEL_DIA } from "./plantillas.ts";

interface Props {
  readonly alElegir: (texto: string) => void;
}

/** Con qué empezar una hoja en blanco. */
export const ParaEmpezar = ({ alElegir }: Props) => (
  <div className={estilos.paraEmpezar}>
    <Plegable titulo="Empezar con una plantilla">
      <div className="fila">
        {PLANTILLAS_DEL_DIA.map(({ clave, nombre, texto }) => (
          <Boton key={clave} tamano="sm" onClick={() => alElegir(texto)}>
            {nombre}
          </Boton>
        ))}
      </div>
    </Plegable>
    <Plegable titulo="Empezar con una guía">
      <div className="fila">
        {GUIAS_DEL_DIA.map(({ clave, nombre, cuando, texto }) => (
          <Boton key={clave} tamano="sm" title={cuando} onClick={() => alElegir(texto)}>
            {nombre}
          </Boton>
        ))}
      </div>
      <p className={estilos.nota}>
        Sólo llenan la hoja cuando está en blanco. No se guarda cuál has usado y no se cuentan en ningún sitio.
      </p>
    </Plegable>
  </div>
);
