import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { diaDeUnaFecha, horaLocal } from "../../../comun/tiempo/fechas.ts";

export const vieneDeAntes = ({ inicio }: Evento, dia: string) => diaDeUnaFecha(inicio) < dia;

/** El calendario da también lo que anoche acabó a las doce en punto, y eso ya no es de hoy. */
const acaboAnoche = (evento: Evento, dia: string) =>
  vieneDeAntes(evento, dia) &&
  evento.todo_el_dia === 0 &&
  evento.fin !== null &&
  diaDeUnaFecha(evento.fin) === dia &&
  horaLocal(evento.fin) === "00:00";

/** Lo que ya estaba al empezar el día va antes que cualquier hora. */
const cuandoEmpieza = (evento: Evento, dia: string) =>
  evento.todo_el_dia === 1 || vieneDeAntes(evento, dia) ? "" : horaLocal(evento.inicio);

export const ordenarAgenda = (eventos: readonly Evento[], dia: string): Evento[] =>
  eventos
    .filter((evento) => !acaboAnoche(evento, dia))
    .toSorted((a, b) => cuandoEmpieza(a, dia).localeCompare(cuandoEmpieza(b, dia)) || a.id - b.id);
