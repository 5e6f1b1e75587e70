import type { PreguntaTirada, ResultadoDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { CITA_QUE_NO_ESTA } from "../../../comun/texto/citasLiterales.ts";

export const lasQueHanEntrado = ({ aceptadas, corregidas }: ResultadoDePreguntas): number => aceptadas + corregidas;

/** Cuántas han llegado al banco, que es lo que se quiere saber de un lote. */
export function loQueHaEntrado(lote: ResultadoDePreguntas): string {
  const entran = lasQueHanEntrado(lote);
  const dePedidas = `en el banco, de ${lote.pedidas} que se pidieron.`;
  if (entran === 0) return `No ha entrado ninguna pregunta ${dePedidas}`;
  return entran === 1 ? `Ha entrado una pregunta ${dePedidas}` : `Han entrado ${entran} preguntas ${dePedidas}`;
}

export const enCuarentena = (cuantas: number): string =>
  cuantas === 1 ? "Una se ha quedado en cuarentena" : `${cuantas} se han quedado en cuarentena`;

export const resumirLote = (lote: ResultadoDePreguntas): string =>
  lote.descartadas > 0 ? `${loQueHaEntrado(lote)} ${enCuarentena(lote.descartadas)}.` : loQueHaEntrado(lote);

export function decirLasTiradas(tiradas: readonly PreguntaTirada[]): string {
  const porLaCita = tiradas.every(({ motivo }) => motivo === CITA_QUE_NO_ESTA);
  if (tiradas.length === 1) {
    return `Otra no llegó a guardarse${porLaCita ? ": su cita no estaba de verdad en este apunte" : ""}.`;
  }
  return `Otras ${tiradas.length} no llegaron a guardarse${porLaCita ? ": su cita no estaba de verdad en este apunte" : ""}.`;
}
