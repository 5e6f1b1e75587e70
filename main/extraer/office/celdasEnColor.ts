import { canalesDe, tinteDe } from "../tinte.ts";
import { type Nodo, primero } from "./xml.ts";

/** El nombre de un marcador de Word no lleva espacios, así que éste no puede ser del documento. */
export const MARCA_DE_COLOR = "celda en color";

/** Un gris es el de una fila sí y otra no; hasta el verde más claro de Office se aparta más de él. */
const SE_APARTA_DEL_GRIS = 16;

/**
 * Con el principio de su párrafo, si es el único y no está vacío: el de una tabla de una sola columna puede quedarse sin ella. De
 * varios en un recuadro de color, ninguno destaca.
 */
const FONDO_DE_CELDA =
  /<w:shd\b[^<>]* w:fill="([\da-f]{6})"[^<>]*\/>(?:<(?!w:tcPr)\/?w:[^<>]*>){0,20}?<\/w:tcPr>(?:\s*<w:p\b[^<>]*(?<!\/)>(?:<w:pPr>.{0,2000}?<\/w:pPr>)?(?=(?:(?!<\/w:p>).){0,9999}<\/w:p>\s*<\/w:tc>))?/gis;

const esUnGris = (color: string): boolean => tinteDe(canalesDe(color)) <= SE_APARTA_DEL_GRIS;

/** El conversor no dice de qué color es el fondo de una celda. */
export const senalarCeldas = (xml: string): string =>
  xml.replace(FONDO_DE_CELDA, (fondo: string, color: string) =>
    esUnGris(color) ? fondo : `${fondo}<w:bookmarkStart w:name="${MARCA_DE_COLOR}"/>`,
  );

/** En una presentación puede ser uno de los colores de su tema. */
export function estaPintada(celda: Nodo): boolean {
  const relleno = primero(celda, "a:tcPr")?.hijos.find(({ nombre }) => nombre === "a:solidFill");
  const { val = "" } = relleno?.hijos[0]?.atributos ?? {};
  return val.startsWith("accent") || (/^[\da-f]{6}$/i.test(val) && !esUnGris(val));
}
