import type { Evento } from "../../../bridge/contrato/eventos.ts";
import type { PropuestaDeTarea } from "../../../bridge/contrato/tareas.ts";
import { diaDeUnaFecha, hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { ejecutar } from "../../datos/index.ts";
import { apuntarPropuestaDecidida, leerPropuestasDecididas } from "./propuestasDecididas.ts";
import { tareasDeEvento } from "./tareasDeEvento.ts";

const CON_TIEMPO = 30;

/** Todas las que da, aunque ya sea tarde para alguna. */
const todasSusTareas = (evento: Evento): PropuestaDeTarea[] =>
  tareasDeEvento(evento, sumarDias(diaDeUnaFecha(evento.inicio), -CON_TIEMPO));

/**
 * Un examen que cambia de día se lleva las tareas que se aceptaron para él. Si no, seguirían hablando de un examen que ese
 * día ya no hay, y al lado se propondrían otra vez. Las que el estudiante ha reescrito se quedan como están.
 */
export function moverSusTareas(antes: Evento, despues: Evento, ahora = new Date()): void {
  const decididas = leerPropuestasDecididas();
  const nuevas = todasSusTareas(despues);
  for (const [i, vieja] of todasSusTareas(antes).entries()) {
    const nueva = nuevas[i];
    if (!nueva || antes.tipo !== despues.tipo || nueva.titulo === vieja.titulo) continue;
    if (decididas.get(vieja.clave) !== "aceptada") continue;
    const dia = hoy(ahora);
    const { cambios } = ejecutar(
      `UPDATE tareas SET titulo = :titulo, detalle = :detalle, asignatura_id = :asignatura,
         vence_en = CASE WHEN vence_en = :vencia THEN :vence ELSE vence_en END
       WHERE estudio_id = :curso AND titulo = :llamada AND origen = 'calendario' AND estado IN ('pendiente', 'en_curso')`,
      {
        titulo: nueva.titulo,
        detalle: nueva.detalle,
        asignatura: nueva.asignatura_id,
        vencia: vieja.vence_en,
        vence: nueva.vence_en !== null && nueva.vence_en < dia ? dia : nueva.vence_en,
        curso: antes.estudio_id,
        llamada: vieja.titulo,
      },
    );
    if (cambios > 0) apuntarPropuestaDecidida(nueva.clave, "aceptada");
  }
}
