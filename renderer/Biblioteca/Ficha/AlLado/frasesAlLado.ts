import type { PlanDelDocumento } from "../../../../bridge/contrato/ingles.ts";
import { escribirDecimal } from "../../../../comun/texto/numeros.ts";

/** Una parte cuesta milésimas: con dos decimales sería «0,00 €». */
export const enEuros = (centimos: number): string => `${escribirDecimal(centimos / 100, 3)} €`;

interface Cuentas {
  readonly gastado: number;
  /** Lo que costarían las partes que faltan; nada si no falta ninguna. */
  readonly quedan: number | null;
}

/** En cuántas partes va el documento, lo que cuesta y lo que se lleva gastado. */
export function resumirElPlan({ partes, centimosEnTotal }: PlanDelDocumento, { gastado, quedan }: Cuentas): string {
  const total = enEuros(centimosEnTotal);
  const plan =
    partes.length === 1
      ? `Este documento va en una sola parte: ${total}.`
      : `Este documento va en ${partes.length} partes, ${total} en total. Se traduce una por una: puedes parar cuando quieras y lo traducido se queda.`;
  if (gastado === 0) return plan;
  return `${plan} Llevas gastados ${enEuros(gastado)}${quedan === null ? "" : `, y quedan ${enEuros(quedan)}`}.`;
}
