import type { EstadoDeLaNoche, NocheHecha } from "../../../../bridge/contrato/sistema.ts";
import { leerObjeto } from "../../../../comun/objetos.ts";
import { ahoraLocalIso, horaLocal, hoy } from "../../../../comun/tiempo/fechas.ts";
import { escribirAjuste, escribirAjustes, estadoDeCopiaDeLaNoche, leerAjuste } from "../../../datos/index.ts";

const ENCENDIDA = "automatico.noche";
const ULTIMA = "automatico.ultima_noche";
const FALLO = "automatico.noche_fallo";
const SALTADA = "automatico.noche_saltada";

const HORA_DE_VUELTA = 9;
const UN_DIA_LARGO = 25 * 3_600_000;

export const nocheEncendida = (): boolean => leerAjuste(ENCENDIDA) !== "0";
export const encenderNoche = (encendida: boolean): void => escribirAjuste(ENCENDIDA, encendida ? "1" : "0");

/** Hasta las próximas nueve de la mañana. */
export function saltarEstaNoche(momento = new Date()): void {
  const vuelta = new Date(momento);
  if (momento.getHours() >= HORA_DE_VUELTA) vuelta.setDate(vuelta.getDate() + 1);
  vuelta.setHours(HORA_DE_VUELTA, 0, 0, 0);
  escribirAjuste(SALTADA, ahoraLocalIso(vuelta));
}
export const noSaltarEstaNoche = (): void => escribirAjuste(SALTADA, "");

/** Nadie se salta más de una noche: si queda más, se saltó con el reloj adelantado. */
export function saltadaAhora(momento = new Date()): boolean {
  const falta = Date.parse(leerAjuste(SALTADA) ?? "") - momento.getTime();
  return falta > 0 && falta <= UN_DIA_LARGO;
}

const cuando = (momento: Date) => ({ dia: hoy(momento), hora: horaLocal(momento.toISOString()) });

/** Una noche que sale bien borra el fallo de la anterior. */
export function apuntarNoche(hecho: Pick<NocheHecha, "encolados" | "nota">, momento: Date): void {
  escribirAjustes([
    [ULTIMA, JSON.stringify({ ...cuando(momento), ...hecho })],
    [FALLO, ""],
  ]);
}

export function ultimaNoche(): NocheHecha | null {
  const noche = leerObjeto(leerAjuste(ULTIMA) || null);
  return typeof noche["dia"] === "string" ? (noche as unknown as NocheHecha) : null;
}

export const apuntarFalloDeNoche = (que: string, momento: Date): void =>
  escribirAjuste(FALLO, JSON.stringify({ ...cuando(momento), que }));

function falloDeNoche(): EstadoDeLaNoche["fallo"] {
  const fallo = leerObjeto(leerAjuste(FALLO) || null);
  return typeof fallo["que"] === "string" ? (fallo as unknown as EstadoDeLaNoche["fallo"]) : null;
}

export const estadoDeLaNoche = (): EstadoDeLaNoche => ({
  encendido: nocheEncendida(),
  ultima: ultimaNoche(),
  fallo: falloDeNoche(),
  copia: estadoDeCopiaDeLaNoche(),
});
