import type { TarjetaDePregunta } from "../../../bridge/contrato/repaso.ts";
import { DE_ESTE_APUNTE } from "../../biblioteca/index.ts";
import { consultarTodas, consultarUna, ejecutar, enTransaccionDeLaBase } from "../../datos/index.ts";
import {
  carasDeLaPregunta,
  crearTarjetaAcademica,
  type PreguntaParaTarjeta,
  type TarjetaAcademica,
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

type Motivo = NonNullable<TarjetaDePregunta["motivo"]>;

/** La tarjeta que saldría de una pregunta, o por qué no sale ninguna. */
function tarjetaQueSaldria(id: number): TarjetaAcademica | Motivo {
  const pregunta = consultarUna<Pregunta>(
    `SELECT enunciado, opciones, correcta, explicacion, asignatura_id, estudio_id, tema_id, apunte_id,
       EXISTS (SELECT 1 FROM tarjetas t WHERE t.pregunta_id = preguntas.id) AS tuvoTarjeta
     FROM preguntas WHERE id = ? AND ${PREGUNTA_EN_EL_BANCO}`,
    id,
  );
  if (!pregunta) return "no_viva";
  if (pregunta.tuvoTarjeta) return tarjetaVivaDePregunta(id) === null ? "quitada" : "ya_tiene";
  const caras = carasDeLaPregunta(pregunta);
  if (!caras) return "sin_respuesta";
  const { asignatura_id, estudio_id, tema_id, apunte_id } = pregunta;
  return { pregunta_id: id, asignatura_id, estudio_id, tema_id, apunte_id, ...caras, origen: "pregunta" };
}

/** Pasa una pregunta del banco al repaso. */
export function tarjetaDePregunta(id: number, momento = new Date()): TarjetaDePregunta {
  const tarjeta = tarjetaQueSaldria(id);
  if (typeof tarjeta === "string") return { creada: false, motivo: tarjeta };
  crearTarjetaAcademica(tarjeta, momento);
  return { creada: true, motivo: null };
}

/**
 * Lo que se arregla en el banco se arregla también en el repaso, que si no seguiría enseñando la respuesta equivocada. La
 * tarjeta de una pregunta apartada espera con ella. `preguntaba` es lo que decía antes: otra cara no salió de ahí.
 */
export function ponerAlDiaSuTarjeta(id: number, preguntaba: string): void {
  const pregunta = consultarUna<PreguntaParaTarjeta & { tema_id: number | null; fuera: 0 | 1 }>(
    `SELECT enunciado, opciones, correcta, explicacion, tema_id, NOT (${PREGUNTA_EN_EL_BANCO}) AS fuera
     FROM preguntas WHERE id = ?`,
    id,
  );
  const tarjeta = tarjetaVivaDePregunta(id);
  if (!pregunta || tarjeta === null) return;
  const { tema_id, fuera } = pregunta;
  ejecutar("UPDATE tarjetas SET tema_id = ?, suspendida = ? WHERE id = ?", tema_id, fuera, tarjeta);
  const caras = carasDeLaPregunta(pregunta);
  if (!caras) return;
  const { anverso, reverso } = caras;
  ejecutar(
    "UPDATE tarjetas SET anverso = ?, reverso = ? WHERE id = ? AND anverso = ?",
    anverso,
    reverso,
    tarjeta,
    preguntaba,
  );
}

const preguntasDeApunte = (apunte: number): number[] =>
  consultarTodas<{ id: number }>(
    `SELECT id FROM preguntas WHERE ${DE_ESTE_APUNTE} AND ${PREGUNTA_EN_EL_BANCO} ORDER BY id`,
    { apunte },
  ).map(({ id }) => id);

/** Pasa al repaso las preguntas de un apunte que no tienen tarjeta ni la han tenido. Devuelve cuántas. */
export const tarjetasDeApunte = (apunte: number): number =>
  enTransaccionDeLaBase(() => preguntasDeApunte(apunte).filter((id) => tarjetaDePregunta(id).creada).length);

/** `yaTienen` cuenta también las quitadas, que no vuelven. */
export function contarTarjetasDeApunte(apunte: number): { saldrian: number; yaTienen: number; quitadas: number } {
  const salidas = preguntasDeApunte(apunte).map(tarjetaQueSaldria);
  const quitadas = salidas.filter((salida) => salida === "quitada").length;
  return {
    saldrian: salidas.filter((salida) => typeof salida === "object").length,
    yaTienen: quitadas + salidas.filter((salida) => salida === "ya_tiene").length,
    quitadas,
  };
}
