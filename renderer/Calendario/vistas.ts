import { diaAnterior, diaSiguiente, lunesDeLaSemana, MESES, sumarDias } from "../../comun/tiempo/fechas.ts";
import { diaSinAno } from "./decirElDia.ts";

export const VISTAS = [
  { clave: "curso", titulo: "Curso" },
  { clave: "mes", titulo: "Mes" },
  { clave: "semana", titulo: "Semana" },
  { clave: "dia", titulo: "Día" },
  { clave: "horario", titulo: "Horario" },
] as const;

export type Vista = (typeof VISTAS)[number]["clave"];
/** Las que enseñan unos días seguidos y pasan a los siguientes. */
export type VistaDeDias = "mes" | "semana" | "dia";

export interface DondeEsta {
  readonly vista: Vista;
  /** El día elegido. La vista enseña el suyo, su semana o su mes. */
  readonly dia: string;
}

const SEIS_SEMANAS = 42;

export const esDeDias = (vista: Vista): vista is VistaDeDias => vista !== "curso" && vista !== "horario";

export function diasALaVista(vista: VistaDeDias, dia: string): { readonly primero: string; readonly cuantos: number } {
  if (vista === "dia") return { primero: dia, cuantos: 1 };
  if (vista === "semana") return { primero: lunesDeLaSemana(dia), cuantos: 7 };
  return { primero: lunesDeLaSemana(primeroDelMes(dia)), cuantos: SEIS_SEMANAS };
}

export const mesDe = (dia: string): string => dia.slice(0, 7);
const primeroDelMes = (dia: string) => `${mesDe(dia)}-01`;

/** El día al que se pasa con las flechas de la cabecera. */
export function pasar(vista: VistaDeDias, dia: string, sentido: 1 | -1): string {
  if (vista === "dia") return sentido === 1 ? diaSiguiente(dia) : diaAnterior(dia);
  if (vista === "semana") return sumarDias(dia, 7 * sentido);
  return primeroDelMes(sumarDias(primeroDelMes(dia), sentido === 1 ? 31 : -1));
}

/** «marzo de 2026». */
export const nombrarMes = (mes: string): string => `${MESES[Number(mes.slice(5, 7)) - 1]} de ${mes.slice(0, 4)}`;

export function titular({ vista, dia }: DondeEsta): string {
  switch (vista) {
    case "curso":
      return "Todo el curso, mes a mes";
    case "horario":
      return "Una semana normal";
    case "mes":
      return nombrarMes(mesDe(dia));
    case "semana":
      return nombrarSemana(lunesDeLaSemana(dia));
    case "dia":
      return diaSinAno(dia);
    default:
      return vista satisfies never;
  }
}

/** «3 – 9 de marzo»; el mes y el año de cada lado, sólo si no son los mismos. */
function nombrarSemana(lunes: string): string {
  const domingo = sumarDias(lunes, 6);
  const numero = (dia: string) => String(Number(dia.slice(8)));
  const conMes = (dia: string) => `${numero(dia)} de ${MESES[Number(dia.slice(5, 7)) - 1]}`;
  const conAno = (dia: string) => `${conMes(dia)} de ${dia.slice(0, 4)}`;
  if (lunes.slice(0, 4) !== domingo.slice(0, 4)) return `${conAno(lunes)} – ${conAno(domingo)}`;
  return `${mesDe(lunes) === mesDe(domingo) ? numero(lunes) : conMes(lunes)} – ${conMes(domingo)}`;
}
