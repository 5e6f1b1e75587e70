import type { Puntuacion, ResultadoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { ejecutar, enTransaccionDeLaBase } from "../../datos/index.ts";
import { cerrarInglesDelExamen, cuentaEnLaNota, esAcierto } from "../../ingles/index.ts";
import { tarjetasDeFallos } from "../../tarjetas/index.ts";
import { obtenerExamen } from "../examenes.ts";
import { puntuarExamen, resultadoDelExamen } from "./resultadoDelExamen.ts";
import { respuestasDelExamen, type RespuestaGuardada } from "./respuestasDelExamen.ts";

/** Pone la nota, cuenta el uso de cada pregunta y manda lo fallado al repaso. Corregido ya, sólo enseña lo que salió. */
export function corregirExamen(id: number): ResultadoDeExamen {
  return enTransaccionDeLaBase(() => {
    const examen = obtenerExamen(id);
    if (!examen) throw new ErrorDeUso("Ese examen ya no está.");
    if (examen.estado === "corregido") return resultadoDelExamen(id)!;
    cerrarInglesDelExamen(id);
    respuestasDelExamen(id).forEach(decidir);
    const respuestas = respuestasDelExamen(id);
    const sinNota = respuestas.length > 0 && !respuestas.some(cuentaEnLaNota);
    guardarNota(id, puntuarExamen(examen, respuestas), sinNota);
    const tarjetasNuevas = tarjetasDeFallos(id);
    return { ...resultadoDelExamen(id)!, tarjetasNuevas };
  });
}

/** En blanco, o fuera de la nota, no es ni acierto ni fallo: se queda sin decidir. */
function decidir(respuesta: RespuestaGuardada): void {
  if (!respuesta.respuesta || !cuentaEnLaNota(respuesta)) return;
  const acertada = esAcierto(respuesta);
  ejecutar("UPDATE respuestas SET correcta = ? WHERE id = ?", acertada, respuesta.respuesta_id);
  ejecutar(
    "UPDATE preguntas SET veces_usada = veces_usada + 1, veces_acertada = veces_acertada + ? WHERE id = ?",
    acertada,
    respuesta.pregunta_id,
  );
}

/** La duración es lo que se pasó en las preguntas, no lo que estuvo abierto el examen. */
function guardarNota(id: number, { aciertos, fallos, enBlanco, nota, restados }: Puntuacion, sinNota: boolean): void {
  ejecutar(
    `UPDATE examenes SET estado = 'corregido', terminado_en = datetime('now'), aciertos = ?, fallos = ?, en_blanco = ?,
       nota = ?, puntos_restados = ROUND(?, 3),
       duracion_seg = (SELECT COALESCE(SUM(segundos), 0) FROM respuestas WHERE examen_id = examenes.id)
     WHERE id = ?`,
    aciertos,
    fallos,
    enBlanco,
    sinNota ? null : nota,
    restados,
    id,
  );
}
