import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { AlmacenDeAvisos, hacerConAviso, pedirConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { prepararCambios, prepararEvento, type ValoresDelEvento } from "./valoresDelEvento.ts";

export const guardarEventoDelEditor = (evento: Evento | null, valores: ValoresDelEvento): Promise<boolean> =>
  evento
    ? cambiarEvento(evento, valores)
    : hacerConAviso(() => orvela.eventos.crear(prepararEvento(valores)), "Apuntado.");

async function cambiarEvento(evento: Evento, valores: ValoresDelEvento): Promise<boolean> {
  const cambios = prepararCambios(evento, valores);
  const quitados = await pedirConAviso(() => orvela.eventos.editar(evento.id, cambios), undefined, "Guardado.");
  if (quitados === undefined) return false;
  AlmacenDeAvisos.getState().mostrar(`Guardado.${contarQuitados(quitados)}`);
  return true;
}

function contarQuitados(ratos: number): string {
  if (ratos === 0) return "";
  return ratos === 1
    ? " Se ha quitado un rato de prepararlo que quedaba después."
    : ` Se han quitado ${ratos} ratos de prepararlo que quedaban después.`;
}
