import type { Examen, MensajeDeCompania } from "../../../bridge/contrato/examenes.ts";
import { leerNivelDeMensajes } from "../../../comun/aspecto/nivelesDeMensajes.ts";
import { leerAjuste } from "../../datos/index.ts";
import { historialDeNotas } from "../progreso/historialDeNotas.ts";
import { marcarTemasCompletados, temasRecienDominados } from "../progreso/temasCompletados.ts";
import { mensajeExamenTerminado, mensajeTemaCompletado } from "./mensajesDeCompania.ts";

/** Lo que se dice debajo de la nota. Lo que no se llega a decir, porque está apagado, se dirá otro día. */
export function noticiasDelExamen(examen: Examen, curso: number): MensajeDeCompania[] {
  const nivel = leerNivelDeMensajes(leerAjuste("mensajes_intensidad"));
  const anteriores =
    examen.asignatura_id === null
      ? []
      : historialDeNotas(curso, examen.asignatura_id).filter(({ examen_id }) => examen_id !== examen.id);
  const dominados = temasRecienDominados(curso);
  const deLosTemas = mensajeTemaCompletado(
    dominados.map(({ titulo }) => titulo),
    nivel,
  );
  if (deLosTemas) marcarTemasCompletados(dominados, curso);
  const delExamen = mensajeExamenTerminado(
    examen.asignatura_nombre,
    anteriores.map(({ nota }) => nota),
    nivel,
  );
  return [delExamen, deLosTemas].filter((mensaje) => mensaje !== null);
}
