import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { prepararCambios, prepararEvento, type ValoresDelEvento } from "./valoresDelEvento.ts";

export const guardarEventoDelEditor = (evento: Evento | null, valores: ValoresDelEvento): Promise<boolean> =>
  evento
    ? hacerConAviso(() => orvela.eventos.editar(evento.id, prepararCambios(evento, valores)), "Guardado.")
    : hacerConAviso(() => orvela.eventos.crear(prepararEvento(valores)), "Apuntado.");
