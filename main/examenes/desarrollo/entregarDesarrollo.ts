import type { CorreccionDePregunta } from "../../../bridge/contrato/desarrollo.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { cursoConResumen } from "../../cursos/index.ts";
import { corregirRespuestaDesarrollo } from "./corregirRespuesta.ts";
import { guardarCorreccionDesarrollo, obtenerExamenDesarrollo, sumarCosteDesarrollo } from "./examenesDesarrollo.ts";
import type { ExamenConRubricas } from "./leerDesarrollo.ts";

const EN_CORRECCION = new Set<number>();

/** Mientras se corrige, ni se escribe en él, ni se deja, ni se borra. */
export const seEstaCorrigiendo = (id: number): boolean => EN_CORRECCION.has(id);

/** Corrige cada respuesta y pone la nota. Si algo falla, el examen sigue a medias con lo escrito. Corregido ya, nada. */
export async function entregarDesarrollo(examen: ExamenConRubricas): Promise<void> {
  if (examen.estado === "corregido") return;
  if (examen.estado === "abandonado") {
    throw new ErrorDeUso("Este examen se dejó sin entregar y ya no se puede corregir.");
  }
  if (seEstaCorrigiendo(examen.id)) throw new ErrorDeUso("Este examen ya se está corrigiendo.");
  EN_CORRECCION.add(examen.id);
  try {
    await corregir(examen);
  } finally {
    EN_CORRECCION.delete(examen.id);
  }
}

async function corregir({ id, preguntas, respuestas, por_falta }: ExamenConRubricas): Promise<void> {
  const correcciones: CorreccionDePregunta[] = [];
  let centimos = 0;
  let degradado = false;
  try {
    for (const [i, pregunta] of preguntas.entries()) {
      const correccion = await corregirRespuestaDesarrollo(pregunta, respuestas[i] ?? "", por_falta, (contestado) => {
        centimos += contestado.costeCentimos;
        degradado ||= contestado.degradado;
      });
      correcciones.push(correccion);
    }
  } catch (fallo) {
    sumarCosteDesarrollo(id, centimos);
    throw fallo;
  }
  exigirQueSiga(id);
  if (guardarCorreccionDesarrollo(id, correcciones, centimos, degradado)) return;
  sumarCosteDesarrollo(id, centimos);
  throw new ErrorDeUso("Este examen se ha dejado mientras se corregía. No se ha guardado la corrección.");
}

function exigirQueSiga(id: number): void {
  const curso = obtenerExamenDesarrollo(id)?.estudio_id;
  if (curso == null) {
    throw new ErrorDeUso("Este examen se ha borrado mientras se corregía. No se ha guardado la corrección.");
  }
  if (cursoConResumen(curso)?.cerrado_en) {
    throw new ErrorDeUso("El curso se ha cerrado mientras se corregía. No se ha guardado la corrección.");
  }
}
