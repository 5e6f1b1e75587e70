import type { Contenido } from "../giro.ts";

/** Un Mac dice de cada guion de Word que es tres: el del teclado, el blando y el que no se teclea. */
const GUION_DE_MAC = "-\u00ad\u2010";
/**
 * Las rayas grandes y la de dividir no son las que se teclean, la «u» de un exponente, en STIX Two, dice ser otra letra, y
 * «dijo» puede llevar su «ij» en una sola, que nadie encontraría.
 */
const OTROS: Readonly<Record<string, string>> = {
  "⧸": "/",
  "∕": "/",
  "⧹": "\\",
  ᵆ: "u",
  ĳ: "ij",
  Ĳ: "IJ",
  [GUION_DE_MAC]: "-",
};
/** Las barras llegan por las que tachan un signo, y el lector las amontona sin decir dónde va cada una. */
export const BARRAS: Readonly<Record<string, string>> = { "\u20d2": "|", "\u20e6": "‖" };
const VARIANTE = /[\ufe00-\ufe0d\u20d2\u20e6⧸∕⧹ᵆĳĲ]|-\u00ad\u2010/g;

/** Los espacios sin ancho que Google Docs pone al cambiar de letra, y otras marcas que el lector también se salta. */
export const SIN_ANCHO = /^[\u200b-\u200f\u202a-\u202e\u2060-\u2064\ufeff]$/;

/** El paquete `cmap` de LaTeX dice de cada paréntesis, cada raíz y cada suma cuál de sus tamaños es: «(︁». */
export const sinSuTamano = (texto: string): string => texto.replace(VARIANTE, (signo) => OTROS[signo] ?? "");

export const sinSusTamanos = (trozos: Contenido): Contenido =>
  trozos.map((trozo) => ("str" in trozo ? { ...trozo, str: sinSuTamano(trozo.str) } : trozo));
