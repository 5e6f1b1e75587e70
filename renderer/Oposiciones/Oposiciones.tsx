import { lenguasDeOposicion, NOMBRE_EN_SU_LENGUA } from "../../comun/oposiciones/paquete.ts";
import { AlmacenDeOposiciones, AlmacenDeSalida, oposicionesActivas } from "../almacenes/index.ts";
import { Esqueleto, Pastillas } from "../kit/index.ts";
import { NadaEncendido } from "../piezas/index.ts";
import { usarCierreDiferido } from "../piezas/usarCierreDiferido.ts";
import { orvela } from "../puente.ts";
import { Oposicion } from "./Oposicion.tsx";
import estilos from "./Oposiciones.module.css";
import type { ClaveDePestana } from "./pestanas.ts";
import { PreguntarAlSalir } from "./PreguntarAlSalir.tsx";
import { usarVista } from "./usarVista.ts";

const LENGUAS = lenguasDeOposicion.toReversed().map((valor) => ({
  valor,
  titulo: NOMBRE_EN_SU_LENGUA[valor],
  idioma: valor,
}));

/** Las oposiciones encendidas, de una en una. */
export function Oposiciones() {
  const estado = AlmacenDeOposiciones((almacen) => almacen.estado);
  const [{ elegida, pestana }, ver] = usarVista();
  const irA = (otra: ClaveDePestana) => ver((vista) => ({ ...vista, pestana: otra }));
  usarCierreDiferido(() => orvela.oposiciones.terminar().catch(() => {}));

  if (!estado) return <Esqueleto alto="50vh" rotulo="Abriendo tu oposición" />;
  const activas = oposicionesActivas(estado);
  const actual = activas.find(({ clave }) => clave === elegida) ?? activas[0];
  if (!actual) return <NingunaEncendida />;
  const { clave, nombre, idioma } = actual;
  const cambiarDeOposicion = (otra: string) =>
    AlmacenDeSalida.getState().antesDeSalir(() => ver((vista) => ({ ...vista, elegida: otra })));
  return (
    <div className="columna-20">
      <div className={estilos.eleccion}>
        {activas.length > 1 && (
          <Pastillas
            etiqueta="Qué oposición"
            opciones={activas.map((una) => ({ valor: una.clave, titulo: una.nombre.es }))}
            elegida={clave}
            alElegir={cambiarDeOposicion}
          />
        )}
        <Pastillas
          etiqueta="Lengua del contenido"
          rotulo="Lengua:"
          opciones={LENGUAS}
          elegida={idioma}
          alElegir={(lengua) => void AlmacenDeOposiciones.getState().idioma(clave, lengua)}
        />
      </div>
      <Oposicion key={clave} clave={clave} nombre={nombre.es} lengua={idioma} pestana={pestana} irA={irA} />
      <PreguntarAlSalir />
    </div>
  );
}

const NingunaEncendida = () => (
  <NadaEncendido
    seccion="oposiciones"
    titulo="No hay ninguna oposición encendida"
    texto="Las oposiciones se añaden y se encienden en Ajustes → Estudio → Oposiciones."
    ancla="ajuste-oposiciones"
  />
);
