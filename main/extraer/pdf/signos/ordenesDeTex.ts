import type { Fuente } from "./fuente.ts";
import { CALIGRAFICAS } from "./tablasDeSignos.ts";

/**
 * El paquete `mmap` de LaTeX dice de cada signo la orden con que se teclea: una suma llega como «\sum », y un paréntesis, como
 * «\biggl( ». Con el sitio que tiene en su fuente se sabe cuál es.
 */
const ORDEN = / ?\\(?:(?:left|right|[Bb]igg?[lmr]?) ?(?:\\[a-z]+|\\?[^a-z])|[a-zA-Z]+(?:\{\w?\})?|.) ?/g;
const UNA_ORDEN = new RegExp(`^(?:${ORDEN.source})$`);

/** Lo que se pone en su lugar hasta saberlo. */
export const PUESTO = "¤";

export const esOrden = (unicode: string): boolean => unicode.length > 1 && UNA_ORDEN.test(unicode);
export const quitarOrdenes = (fuente: Fuente | null, texto: string): string =>
  (DE_SIGNOS.test(fuente?.name ?? "") ? texto.replace(/ ?- ?/g, "−") : texto).replace(ORDEN, PUESTO);

/** El menos llega como un guion entre dos espacios. */
export const MENOS = " - ";
const DE_SIGNOS = /cmb?sy/i;

// Juntas con los signos que siguen, sus letras no se sabría de qué son.
const CALIGRAFICAS_POR_SITIO = Object.fromEntries(
  Object.entries(CALIGRAFICAS).map(([letra, suya]) => [letra.charCodeAt(0), suya]),
);

const ACENTOS = { 0x12: "`", 0x13: "´", 0x14: "ˇ", 0x15: "˘", 0x16: "¯", 0x5e: "ˆ", 0x5f: "˙", 0x7e: "˜", 0x7f: "¨" };

/** Los que en su fuente están en el sitio de otro: los de un texto, y los que ocupan el del espacio, el de «\\» y el de «@». */
const POR_SU_SITIO: readonly (readonly [RegExp, Readonly<Record<number, string>>])[] = [
  [/cmex/i, { 0x20: "\u0010" }],
  [DE_SIGNOS, { ...CALIGRAFICAS_POR_SITIO, 0x20: "←", 0x40: "ℵ", 0x5c: "∩" }],
  [/cmmi/i, { 0x20: "ψ" }],
  [
    /cm(?:r|bx|ss|ti|sl)/i,
    {
      ...Object.fromEntries(Array.from("ΓΔΘΛΞΠΣΥΦΨΩ", (letra, sitio) => [sitio, letra])),
      ...ACENTOS,
    },
  ],
];

export const signoDeOrden = (fuente: Fuente | null, sitio: number): string =>
  POR_SU_SITIO.find(([patron]) => patron.test(fuente?.name ?? ""))?.[1][sitio] ?? String.fromCharCode(sitio);
