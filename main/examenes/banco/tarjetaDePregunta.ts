import type { TarjetaDePregunta } from "../../../bridge/contrato/repaso.ts";
import { consultarUna } from "../../datos/index.ts";
import {
  carasDeLaPregunta,
  crearTarjetaAcademica,
  type PreguntaParaTarjeta,
  tarjetaVivaDePregunta,
} from "../../tarjetas/index.ts";
import { PREGUNTA_EN_EL_BANCO } from "./preguntas.ts";

interface Pregunta extends PreguntaParaTarjeta {
  readonly asignatura_id: number | null;
  readonly estudio_id: number | null;
  readonly tema_id: number | null;
  readonly apunte_id: number | null;
  readonly tuvoTarjeta: 0 | 1;
}

/** Pasa una pregunta del banco al repaso. */
export function tarjetaDePregunta(id: number, momento = new Date()): TarjetaDePregunta {
  const pregunta = consultarUna<Pregunta>(
    `SELECT enunciado, opciones, correcta, explicacion, asignatura_id, estudio_id, tema_id, apunte_id,
       EXISTS (SELECT 1 FROM tarjetas t WHERE t.pregunta_id = preguntas.id) AS tuvoTarjeta
     FROM preguntas WHERE id = ? AND ${PREGUNTA_EN_EL_BANCO}`,
    id,
  );
  if (!pregunta) return { creada: false, motivo: "no_viva" };
  if (pregunta.tuvoTarjeta) {
    return { creada: false, motivo: tarjetaVivaDePregunta(id) === null ? "quitada" : "ya_tiene" };
  }
  const caras = carasDeLaPregunta(pregunta);
  if (!caras) return { creada: false, motivo: "sin_respuesta" };
  const { asignatura_id, estudio_id, tema_id, apunte_id } = pregunta;
  const enlaces = { pregunta_id: id, asignatura_id, estudio_id, tema_id, apunte_id };
  crearTarjetaAcademica({ ...enlaces, ...caras, origen: "pregunta" }, momento);
  return { creada: true, motivo: null };
}
