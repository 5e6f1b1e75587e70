import { TOPE_MAXIMO_DE_MEDIOS } from "../../../bridge/contrato/google.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";

const TOPE_DE_MEDIOS_POR_DEFECTO = 2400 * 1_048_576;

export const copiaAutomaticaPuesta = (): boolean => leerAjuste("google.copia_automatica") === "1";
export const apuntarCopiaAutomatica = (si: boolean): void => escribirAjuste("google.copia_automatica", si ? "1" : "0");

export const mediosEnLaCopia = (): boolean => leerAjuste("google.copia_con_medios") !== "0";
export const ponerMediosEnLaCopia = (si: boolean): void => escribirAjuste("google.copia_con_medios", si ? "1" : "0");

export function topeDeLosMedios(): number {
  const guardado = leerAjuste("google.copia_medios_tope");
  const tope = guardado ? Number(guardado) : NaN;
  return tope >= 0 ? Math.min(Math.round(tope), TOPE_MAXIMO_DE_MEDIOS) : TOPE_DE_MEDIOS_POR_DEFECTO;
}
export const ponerTopeDeLosMedios = (bytes: number): void => escribirAjuste("google.copia_medios_tope", String(bytes));
