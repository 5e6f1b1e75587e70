import type { EstadoDeExamen } from "../../bridge/contrato/examenes.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { exigirCursoActivo } from "../cursos/index.ts";
import { consultarUna } from "../datos/index.ts";
import { examenEnCurso } from "./examenes.ts";

/** La pregunta tiene que ser del curso activo y, si se mira el banco de una sola asignatura, de ella. */
export function exigirPreguntaDelCurso(id: number, asignatura: number | null = null): void {
  const pregunta = consultarUna<{ estudio_id: number | null; asignatura_id: number | null }>(
    "SELECT estudio_id, asignatura_id FROM preguntas WHERE id = ?",
    id,
  );
  const curso = exigirCursoActivo();
  if (!pregunta) throw new ErrorDeUso("Esa pregunta ya no está.");
  if (pregunta.estudio_id !== curso) throw new ErrorDeUso("Esa pregunta es de otro curso.");
  if (asignatura !== null && pregunta.asignatura_id !== asignatura) {
    throw new ErrorDeUso("Esa pregunta no es de esta asignatura.");
  }
}

export interface ExamenDelCurso {
  readonly id: number;
  readonly curso: number;
  readonly asignatura: number | null;
  readonly estado: EstadoDeExamen;
}

/** El examen tiene que ser del curso activo, y éste no estar cerrado. */
export function exigirExamenDelCurso(id: number): ExamenDelCurso {
  const examen = consultarUna<ExamenDelCurso>(
    "SELECT id, estudio_id AS curso, asignatura_id AS asignatura, estado FROM examenes WHERE id = ?",
    id,
  );
  if (!examen) throw new ErrorDeUso("Ese examen ya no está.");
  if (examen.curso !== exigirCursoActivo()) throw new ErrorDeUso("Ese examen es de otro curso.");
  return examen;
}

/** El examen en el que está esa respuesta. */
export function exigirRespuestaDelCurso(id: number): ExamenDelCurso {
  const respuesta = consultarUna<{ examen: number }>("SELECT examen_id AS examen FROM respuestas WHERE id = ?", id);
  if (!respuesta) throw new ErrorDeUso("Esa pregunta ya no está en ningún examen.");
  return exigirExamenDelCurso(respuesta.examen);
}

/** Con un examen a medias no se enseña nada que pueda llevar sus respuestas; `despues` dice qué se podrá hacer después. */
export function exigirSinExamenEnCurso(curso: number | null, despues: string, salvo: number | null = null): void {
  const examen = curso === null ? null : examenEnCurso(curso);
  if (examen !== null && examen.id !== salvo) throw new ErrorDeUso(`Tienes un examen a medias. ${despues}`);
}
