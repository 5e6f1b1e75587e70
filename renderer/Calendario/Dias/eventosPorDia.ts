import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { diaAnterior, diaDeUnaFecha, diasEntre, horaLocal, sumarDias } from "../../../comun/tiempo/fechas.ts";

export type EventosPorDia = ReadonlyMap<string, readonly Evento[]>;

/** Un evento de años no llena la memoria de días que nadie va a mirar. */
const DIAS_DE_UN_EVENTO = 400;

/** Cada evento en todos los días de aquí que toca, por hora y con los de todo el día delante. */
export function repartirPorDias(eventos: readonly Evento[]): EventosPorDia {
  const porDia = new Map<string, Evento[]>();
  // Vienen en el orden de su texto, que no es el de las horas si se escribieron en sitios con otra.
  for (const evento of eventos.toSorted((a, b) => empieza(a).localeCompare(empieza(b)))) {
    for (const dia of diasDelEvento(evento)) {
      const suyos = porDia.get(dia);
      if (suyos) suyos.push(evento);
      else porDia.set(dia, [evento]);
    }
  }
  return porDia;
}

const empieza = ({ inicio, todo_el_dia }: Evento) =>
  `${diaDeUnaFecha(inicio)} ${todo_el_dia === 1 ? "" : horaLocal(inicio)}`;

function diasDelEvento(evento: Evento): readonly string[] {
  const primero = diaDeUnaFecha(evento.inicio);
  const limite = sumarDias(primero, DIAS_DE_UN_EVENTO - 1);
  const ultimo = ultimoDia(evento);
  const dias = diasEntre(primero, ultimo < limite ? ultimo : limite);
  return dias.length > 0 ? dias : [primero];
}

/** Una cena hasta las doce de la noche no es del día siguiente. */
function ultimoDia({ inicio, fin, todo_el_dia }: Evento): string {
  const dia = diaDeUnaFecha(fin ?? inicio);
  return fin !== null && todo_el_dia === 0 && horaLocal(fin) === "00:00" ? diaAnterior(dia) : dia;
}
