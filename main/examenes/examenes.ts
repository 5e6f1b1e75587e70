import type { Examen } from "../../bridge/contrato/examenes.ts";
import { consultarTodas, consultarUna } from "../datos/index.ts";

const COLUMNAS = `id, asignatura_id, asignatura_nombre, titulo, modo, n_preguntas, tiempo_limite_seg, estado, aciertos,
  fallos, en_blanco, nota, duracion_seg, penaliza_fallo, formula_penalizacion, puntos_restados, sin_volver, posicion,
  iniciado_en, terminado_en, creado_en`;

type FilaDeExamen = Omit<Examen, "sin_volver"> & { readonly sin_volver: 0 | 1 };

export const listarExamenes = (curso: number, asignatura: number | null): Examen[] =>
  consultarTodas<FilaDeExamen>(
    `SELECT ${COLUMNAS} FROM examenes
     WHERE estudio_id = @curso AND (@asignatura IS NULL OR asignatura_id = @asignatura)
     ORDER BY creado_en DESC, id DESC LIMIT 200`,
    { curso, asignatura },
  ).map((fila) => ({ ...fila, sin_volver: fila.sin_volver === 1 }));

/** Mientras hay uno a medias, el banco está cerrado: enseñaría las respuestas. */
export const hayExamenEnCurso = (curso: number): boolean =>
  consultarUna("SELECT 1 FROM examenes WHERE estudio_id = ? AND estado = 'en_curso' AND modo = 'examen'", curso) !==
  null;
