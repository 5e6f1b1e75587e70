import { type ClaveDeMateria, definicionDeMateria } from "../../comun/materias/catalogo.ts";
import { AlmacenDeMaterias, materiasActivas, usarBorrador } from "../almacenes/index.ts";
import { Esqueleto, Pastillas } from "../kit/index.ts";
import { DondeCuentaElRato, NadaEncendido } from "../piezas/index.ts";
import { usarCierreDiferido } from "../piezas/usarCierreDiferido.ts";
import { orvela } from "../puente.ts";
import { LaPrueba } from "./LaPrueba/LaPrueba.tsx";
import { Materia } from "./Materia.tsx";
import type { PestanaDeMateria } from "./pestanas.ts";
import estilos from "./PruebaDeAcceso.module.css";

interface Vista {
  /** Nada: la propia prueba. */
  readonly elegida: ClaveDeMateria | null;
  readonly pestana: PestanaDeMateria;
}

/** La prueba de acceso para mayores de 25: qué es, y cada materia para estudiarla. */
export function PruebaDeAcceso() {
  const estado = AlmacenDeMaterias((materias) => materias.estado);
  // Un borrador: después de bloquearse o de un corte se vuelve al examen que se estaba haciendo.
  const [{ elegida, pestana }, ver] = usarBorrador<Vista>("prueba:vista", { elegida: null, pestana: "temario" });
  usarCierreDiferido(() => orvela.materias.terminar().catch(() => {}));

  if (!estado) return <Esqueleto alto="50vh" rotulo="Abriendo la prueba de acceso…" />;
  const activas = materiasActivas(estado);
  if (activas.length === 0) return <SinMaterias />;
  const materia = activas.find((una) => una === elegida) ?? null; // si se apaga, se vuelve a «La prueba»
  const cuentaEn = estado.materias.find(({ clave }) => clave === materia)?.asignatura;
  return (
    <div className="columna-20">
      <div className={estilos.cabecera}>
        <Pastillas
          etiqueta="Qué mirar"
          opciones={[
            { valor: null, titulo: "La prueba" },
            ...activas.map((clave) => ({ valor: clave, titulo: definicionDeMateria(clave).nombre })),
          ]}
          elegida={materia}
          alElegir={(clave) => ver({ elegida: clave, pestana })}
        />
        {materia && <DondeCuentaElRato asignatura={cuentaEn?.nombre ?? null} className={estilos.nota} />}
      </div>
      {materia ? (
        <Materia
          key={materia}
          materia={materia}
          pestana={pestana}
          alAbrir={(abierta) => ver({ elegida: materia, pestana: abierta })}
        />
      ) : (
        <LaPrueba activas={activas} />
      )}
    </div>
  );
}

const SinMaterias = () => (
  <NadaEncendido
    seccion="prueba"
    titulo="No hay ninguna materia encendida"
    texto="Las materias de la prueba de acceso se encienden en Ajustes → Estudio → Prueba de acceso, y allí mismo se ata cada una a una asignatura de tu curso."
    ancla="ajuste-prueba-de-acceso"
  />
);
