import type { TareaDeLaSemana } from "../../../../bridge/contrato/plan.ts";
import { cortarAFecha, diaSiguiente, formatearFechaConDia } from "../../../../comun/tiempo/fechas.ts";

const MAXIMO_A_LA_VISTA = 12;

export interface GrupoDeTareas {
  readonly rotulo: string;
  readonly atrasadas: boolean;
  readonly tareas: readonly TareaDeLaSemana[];
}

const venceEl = ({ vence_en }: TareaDeLaSemana) => cortarAFecha(vence_en!);
const estaPorHacer = ({ estado }: TareaDeLaSemana) => estado !== "hecha";

/** Por días, con lo atrasado delante, y sólo las que caben en la losa. */
export function agruparPorDia(tareas: readonly TareaDeLaSemana[], hoy: string): GrupoDeTareas[] {
  const conFecha = tareas.filter(({ vence_en }) => vence_en !== null);
  const porDia = Map.groupBy(conFecha, (tarea) => (venceEl(tarea) < hoy ? "" : venceEl(tarea)));
  let sitio = MAXIMO_A_LA_VISTA;
  return [...porDia]
    .toSorted(([a], [b]) => a.localeCompare(b))
    .flatMap(([dia, suyas]) => {
      const caben = suyas.slice(0, sitio);
      sitio -= caben.length;
      return caben.length === 0 ? [] : [{ rotulo: rotularDia(dia, hoy), atrasadas: dia === "", tareas: caben }];
    });
}

function rotularDia(dia: string, hoy: string): string {
  if (dia === "") return "Atrasadas";
  if (dia === hoy) return "Hoy";
  return dia === diaSiguiente(hoy) ? "Mañana" : formatearFechaConDia(dia).replace(/ de \d{4}$/, "");
}

/** «Quedan 3 esta semana, una para hoy, y 2 atrasadas.» */
export function resumirLaSemana(tareas: readonly TareaDeLaSemana[], hoy: string): string {
  const porHacer = tareas.filter(estaPorHacer);
  if (porHacer.length === 0) return "Todo lo de esta semana está hecho.";
  const deHoy = porHacer.filter((tarea) => venceEl(tarea) === hoy).length;
  const atrasadas = porHacer.filter((tarea) => venceEl(tarea) < hoy).length;
  if (atrasadas === porHacer.length) return atrasadas === 1 ? "Queda una atrasada." : `Quedan ${atrasadas} atrasadas.`;
  return [
    porHacer.length === 1 ? "Queda una esta semana" : `Quedan ${porHacer.length} esta semana`,
    ...(deHoy > 0 ? [`${deHoy === 1 ? "una" : deHoy} para hoy`] : []),
    ...(atrasadas > 0 ? [`y ${atrasadas === 1 ? "una atrasada" : `${atrasadas} atrasadas`}`] : []),
  ]
    .join(", ")
    .concat(".");
}

/** Las que no han cabido y siguen por hacer. */
export function decirLasQueNoSeVen(
  tareas: readonly TareaDeLaSemana[],
  grupos: readonly GrupoDeTareas[],
): string | null {
  const seVen = grupos.flatMap((grupo) => grupo.tareas).filter(estaPorHacer).length;
  const mas = tareas.filter(estaPorHacer).length - seVen;
  if (mas === 0) return null;
  return mas === 1 ? "Queda una pendiente más en Tareas." : `Quedan ${mas} pendientes más en Tareas.`;
}
