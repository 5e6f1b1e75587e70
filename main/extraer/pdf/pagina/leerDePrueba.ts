import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import type { LineaDePdf, TrozoDePdf } from "../renglones/linea.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";
import type { Raya } from "../dibujos/trazados.ts";

/**
 * Lo que pone, su sitio, su altura, su letra («f» si es de ancho fijo, «x14» si es un signo de LaTeX, que cuelga tanto de donde
 * se pinta; «y9» si está en su renglón) y la celda en la que dice el documento que está.
 */
export type Trozo = readonly [texto: string, x: number, y: number, tam?: number, letra?: string, celda?: number];

export const pintar = ([str, x, y, tam = 10, fontName = "", celda]: Trozo): TrozoDePdf => ({
  str,
  celda,
  fontName,
  width: (str.length * tam) / 2,
  transform: [tam, 0, 0, tam, x, y],
  ...(fontName.startsWith("x") && { alto: { arriba: y, abajo: y - Number(fontName.slice(1)) } }),
  ...(fontName.startsWith("y") && { alto: { arriba: y + Number(fontName.slice(1)) - 2, abajo: y - 2 } }),
});

export const esFija = (letra: string): boolean => letra === "f";

export const situar = (trozos: readonly Trozo[], rayas: readonly Raya[] = []) =>
  lineasDePaginaPdf(
    trozos.map(pintar),
    esFija,
    rayas,
    [],
    (letra) => letra === "negrita",
    (letra) => letra === "cursiva",
  );
export const leer = (...trozos: readonly Trozo[]) => paginaPdfAMarkdown(situar(trozos), new Map(), null).markdown;

/** Un renglón ya leído, para lo que no mira de qué trozos salió. */
export const renglonEn = (texto: string, x: number, y: number, tam = 10): LineaDePdf => ({
  texto,
  tam,
  x,
  fin: x + 5 * texto.length,
  y,
  alLado: false,
  paso: null,
});

/** Uno de la página de un libro, que casi siempre empieza en su margen. */
export const linea = (texto: string, y: number, x = 50): LineaDePdf => renglonEn(texto, x, y);

/** Lo que dice cada página. */
export const textos = (paginas: readonly (readonly LineaDePdf[])[]) =>
  paginas.map((lineas) => lineas.map(({ texto }) => texto).join(" / "));
