import type { CorreccionDePregunta } from "../../../bridge/contrato/desarrollo.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { cursoConResumen } from "../../cursos/index.ts";
import {
  guardarRespuestasPagadas,
  insistir,
  llamarIa,
  olvidarRespuestasPagadas,
  respuestasPagadas,
} from "../../ia/index.ts";
import { correccionEnBlanco, leerCorreccion, respuestasConPeticion } from "./corregirRespuesta.ts";
import { guardarCorreccionDesarrollo, obtenerExamenDesarrollo, sumarCosteDesarrollo } from "./examenesDesarrollo.ts";
import type { ExamenConRubricas } from "./leerDesarrollo.ts";

const EN_CORRECCION = new Set<number>();

/** Mientras se corrige, ni se escribe en él, ni se deja, ni se borra. */
export const seEstaCorrigiendo = (id: number): boolean => EN_CORRECCION.has(id);

/**
 * Corrige cada respuesta y pone la nota. Si algo falla, el examen sigue a medias con lo escrito, y al entregarlo otra vez
 * no se paga lo ya corregido. Corregido ya, nada.
 */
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

async function corregir(examen: ExamenConRubricas): Promise<void> {
  const { id, por_falta } = examen;
  const respuestas = respuestasConPeticion(examen);
  const pagadas = respuestasPagadas(
    "correccion",
    respuestas.map(({ peticion }) => peticion),
  );
  const correcciones: CorreccionDePregunta[] = [];
  let centimos = 0;
  let degradado = false;
  try {
    for (const { pregunta, escrito, peticion } of respuestas) {
      if (escrito === "") {
        correcciones.push(correccionEnBlanco(pregunta));
        continue;
      }
      const yaPagada = pagadas.get(peticion);
      const contestado = yaPagada ?? (await insistir(() => llamarIa(peticion)));
      // También cuesta la que luego no se puede leer.
      if (!yaPagada) centimos += contestado.costeCentimos;
      degradado ||= contestado.degradado;
      correcciones.push(leerCorreccion(contestado, pregunta, por_falta, escrito));
      guardarRespuestasPagadas("correccion", pagadas.set(peticion, contestado));
    }
  } catch (fallo) {
    sumarCosteDesarrollo(id, centimos);
    throw fallo;
  }
  exigirQueSiga(id);
  olvidarRespuestasPagadas("correccion");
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
