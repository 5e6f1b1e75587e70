import type { Examen, Puntuacion } from "../../bridge/contrato/examenes.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { consultarTodas, consultarUna } from "../datos/index.ts";

const COLUMNAS = `id, estudio_id, asignatura_id, asignatura_nombre, titulo, modo, n_preguntas, tiempo_limite_seg,
  estado, aciertos, fallos, en_blanco, nota, duracion_seg, penaliza_fallo, formula_penalizacion, puntos_restados, sin_volver, posicion,
  iniciado_en, terminado_en, creado_en`;

/** Con el curso al que pertenece, que la pantalla ya sabe. */
export interface ExamenGuardado extends Examen {
  readonly estudio_id: number | null;
}

type FilaDeExamen = Omit<ExamenGuardado, "sin_volver"> & { readonly sin_volver: 0 | 1 };

const leerExamen = (fila: FilaDeExamen): ExamenGuardado => ({ ...fila, sin_volver: fila.sin_volver === 1 });

export const listarExamenes = (curso: number, asignatura: number | null): Examen[] =>
  consultarTodas<FilaDeExamen>(
    `SELECT ${COLUMNAS} FROM examenes
     WHERE estudio_id = @curso AND (@asignatura IS NULL OR asignatura_id = @asignatura)
     ORDER BY creado_en DESC, id DESC LIMIT 200`,
    { curso, asignatura },
  ).map(leerExamen);

export function obtenerExamen(id: number): ExamenGuardado | null {
  const fila = consultarUna<FilaDeExamen>(`SELECT ${COLUMNAS} FROM examenes WHERE id = ?`, id);
  return fila && leerExamen(fila);
}

export function exigirExamen(id: number): ExamenGuardado {
  const examen = obtenerExamen(id);
  if (!examen) throw new ErrorDeUso("Ese examen ya no está.");
  return examen;
}

/** La duración es lo que se pasó en las preguntas, no lo que estuvo abierto el examen. Sin nota, no la da nadie. */
export function guardarCorreccion(
  id: number,
  { aciertos, fallos, enBlanco, restados }: Puntuacion,
  nota: number | null,
): ExamenGuardado {
  const fila = consultarUna<FilaDeExamen>(
    `UPDATE examenes SET estado = 'corregido', terminado_en = datetime('now'), aciertos = ?, fallos = ?, en_blanco = ?,
       nota = ?, puntos_restados = ROUND(?, 3),
       duracion_seg = (SELECT COALESCE(SUM(segundos), 0) FROM respuestas WHERE examen_id = examenes.id)
     WHERE id = ? RETURNING ${COLUMNAS}`,
    aciertos,
    fallos,
    enBlanco,
    nota,
    restados,
    id,
  );
  return leerExamen(fila!);
}

/** El que se está haciendo ahora mismo. Las prácticas y los repasos no cuentan: no cierran el banco. */
export function examenEnCurso(curso: number): Examen | null {
  const fila = consultarUna<FilaDeExamen>(
    `SELECT ${COLUMNAS} FROM examenes WHERE estudio_id = ? AND estado = 'en_curso' AND modo = 'examen'
     ORDER BY iniciado_en DESC, id DESC LIMIT 1`,
    curso,
  );
  return fila && leerExamen(fila);
}

/** Condición SQL de los que dan nota: los corregidos que se hicieron como examen. Una práctica no la da. */
export const EXAMEN_CON_NOTA = "(estado = 'corregido' AND modo = 'examen' AND nota IS NOT NULL)";

/** Condición SQL de las respuestas (r) de un examen (e) que dicen cómo se va: corregidas, contestadas y que cuentan. */
export const RESPUESTA_CON_VEREDICTO = "(e.estado = 'corregido' AND r.correcta IS NOT NULL)";

/** Mientras hay uno a medias, el banco está cerrado: enseñaría las respuestas. */
export const hayExamenEnCurso = (curso: number): boolean => examenEnCurso(curso) !== null;
