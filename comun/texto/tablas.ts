import { lineasDe } from "./lineas.ts";

export interface TablaMarkdown {
  readonly cabecera: readonly string[];
  readonly filas: readonly (readonly string[])[];
  /** La última línea con algo escrito antes de la tabla: a veces le pone nombre. */
  readonly encima: string;
}

/** La línea de guiones que va debajo de la cabecera. */
export const ES_SEPARADOR = /^\s*\|?\s*:?-{3,}/;

export const esFila = (linea: string | undefined): linea is string => linea?.trimStart().startsWith("|") ?? false;

/** Lo que dicen, vaya o no en negrita. */
export const celdasDeFila = (linea: string): string[] =>
  linea
    .trim()
    .replace(/^\|/, "")
    .replace(/\|$/, "")
    .split("|")
    .map((celda) => celda.replaceAll("**", "").trim());

export function leerTablas(texto: string): TablaMarkdown[] {
  const lineas = lineasDe(texto);
  const tablas: TablaMarkdown[] = [];
  for (let i = 0; i < lineas.length; i++) {
    const cabecera = lineas[i];
    if (!esFila(cabecera) || !ES_SEPARADOR.test(lineas[i + 1] ?? "")) continue;
    const encima = lineas.slice(0, i).findLast((linea) => linea.trim() !== "") ?? "";
    const filas: string[][] = [];
    for (i += 2; esFila(lineas[i]); i++) filas.push(celdasDeFila(lineas[i] ?? ""));
    i--;
    tablas.push({ cabecera: celdasDeFila(cabecera), filas, encima });
  }
  return tablas;
}
