import type {
  EstadoDeExamen,
  FormulaDePenalizacion,
  ModoDeExamen,
  Puntuacion,
} from "../../../bridge/contrato/examenes.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { consultarTodas, consultarUna, ejecutar, enTransaccionDeLaBase } from "../../datos/index.ts";
import { tarjetasDeFallos } from "../../tarjetas/index.ts";
import { puntuar } from "../corregir/puntuar.ts";

interface ExamenAbierto {
  readonly estado: EstadoDeExamen;
  readonly formula_penalizacion: FormulaDePenalizacion;
  readonly penaliza_fallo: number;
}

function exigirExamen(id: number): ExamenAbierto {
  const examen = consultarUna<ExamenAbierto>(
    "SELECT estado, formula_penalizacion, penaliza_fallo FROM examenes WHERE id = ?",
    id,
  );
  if (!examen) throw new ErrorDeUso("Ese examen ya no está.");
  return examen;
}

export function empezarExamen(id: number): void {
  const { estado } = exigirExamen(id);
  if (estado === "corregido") {
    throw new ErrorDeUso("Este examen ya está corregido. Móntate otro con las mismas preguntas.");
  }
  if (estado === "abandonado") {
    throw new ErrorDeUso(
      "Este examen lo dejaste sin corregir y ya no se puede retomar: mientras estuvo parado, las respuestas del banco " +
        "estaban a la vista. Móntate otro.",
    );
  }
  ejecutar(
    "UPDATE examenes SET estado = 'en_curso', iniciado_en = datetime('now') WHERE id = ? AND iniciado_en IS NULL",
    id,
  );
}

/** Guarda la opción elegida, o nada si se deja en blanco; dice si se ha podido. */
export function responderEnExamen(respuesta: number, opcion: string | null, segundos: number): boolean {
  const fila = consultarUna<{ modo: ModoDeExamen; respuesta: string | null }>(
    "SELECT e.modo, r.respuesta FROM respuestas r JOIN examenes e ON e.id = r.examen_id WHERE r.id = ?",
    respuesta,
  );
  if (fila?.modo === "practica" && fila.respuesta !== null) {
    throw new ErrorDeUso("En una práctica, una respuesta ya comprobada no se puede cambiar.");
  }
  return (
    ejecutar(
      `UPDATE respuestas SET respuesta = ?, segundos = COALESCE(segundos, 0) + ?
       WHERE id = ? AND examen_id IN (SELECT id FROM examenes WHERE estado NOT IN ('corregido', 'abandonado'))`,
      opcion || null,
      Math.max(0, Math.round(segundos)),
      respuesta,
    ).cambios > 0
  );
}

interface RespuestaGuardada {
  readonly id: number;
  readonly pregunta_id: number | null;
  readonly respuesta: string | null;
  readonly correcta_snapshot: string | null;
  readonly opciones: number;
}

/** Pone nota al examen, cuenta el uso de cada pregunta y manda lo fallado al repaso. Nada si ya estaba corregido. */
export function corregirExamen(id: number): Puntuacion | null {
  return enTransaccionDeLaBase(() => {
    const examen = exigirExamen(id);
    if (examen.estado === "corregido") return null;
    const respuestas = consultarTodas<RespuestaGuardada>(
      `SELECT id, pregunta_id, respuesta, correcta_snapshot,
         CASE WHEN json_valid(opciones_snapshot) THEN json_array_length(opciones_snapshot) ELSE 0 END AS opciones
       FROM respuestas WHERE examen_id = ? ORDER BY orden`,
      id,
    ).map((respuesta) => ({
      ...respuesta,
      contestada: respuesta.respuesta !== null,
      acertada: respuesta.respuesta !== null && respuesta.respuesta === respuesta.correcta_snapshot,
    }));
    for (const { id: respuesta, pregunta_id, contestada, acertada } of respuestas) {
      if (!contestada) continue;
      ejecutar("UPDATE respuestas SET correcta = ? WHERE id = ?", acertada, respuesta);
      ejecutar(
        "UPDATE preguntas SET veces_usada = veces_usada + 1, veces_acertada = veces_acertada + ? WHERE id = ?",
        acertada,
        pregunta_id,
      );
    }
    const cuenta = puntuar(respuestas, examen.formula_penalizacion, examen.penaliza_fallo);
    guardarNota(id, cuenta);
    tarjetasDeFallos(id);
    return cuenta;
  });
}

/** La duración es lo que se pasó en las preguntas, no lo que estuvo abierto el examen. */
function guardarNota(id: number, { aciertos, fallos, enBlanco, nota, restados }: Puntuacion): void {
  ejecutar(
    `UPDATE examenes SET estado = 'corregido', terminado_en = datetime('now'), aciertos = ?, fallos = ?, en_blanco = ?,
       nota = ?, puntos_restados = ROUND(?, 3),
       duracion_seg = (SELECT COALESCE(SUM(segundos), 0) FROM respuestas WHERE examen_id = examenes.id)
     WHERE id = ?`,
    aciertos,
    fallos,
    enBlanco,
    nota,
    restados,
    id,
  );
}
