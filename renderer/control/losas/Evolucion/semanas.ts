import type { SemanaDeEvolucion } from "../../../../bridge/contrato/plan.ts";
import { formatearPorcentaje } from "../../../../comun/texto/numeros.ts";
import { formatearMinutos } from "../../../../comun/tiempo/duraciones.ts";

const DIA_Y_MES = new Intl.DateTimeFormat("es", { day: "numeric", month: "short", timeZone: "UTC" });

/** «5 mar». */
export const escribirDiaYMes = (dia: string) => DIA_Y_MES.format(new Date(dia));

/** De 0 a 1; nada si esa semana no se corrigió ningún examen. */
export const parteAcertada = ({ aciertos, respuestas }: SemanaDeEvolucion): number | null =>
  aciertos === null || respuestas === 0 ? null : aciertos / respuestas;

/** No saber si se estudió no es lo mismo que no haber estudiado: eso no es un cero. */
export const decirElEstudio = ({ minutos }: SemanaDeEvolucion) =>
  minutos === null ? "Sin sesiones" : formatearMinutos(minutos);

export function decirLosAciertos(semana: SemanaDeEvolucion): string {
  const parte = parteAcertada(semana);
  return parte === null ? "Sin exámenes" : `${formatearPorcentaje(parte)} (${semana.aciertos} de ${semana.respuestas})`;
}

export const nombrarSemana = ({ lunes, enCurso }: SemanaDeEvolucion) =>
  `${escribirDiaYMes(lunes)}${enCurso ? " (en curso)" : ""}`;
