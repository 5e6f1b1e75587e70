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

/** Una tabla que no lleva otra dentro. */
const TABLA = /<w:tbl>(?:(?!<w:tbl>).)*?<\/w:tbl>/gs;
const COLOR_DE_CELDA = /<w:shd\b[^<>]* w:fill="([\da-f]{6})"[^<>]*\/>(?=(?:<(?!\/?w:tcPr)[^<>]*>){0,20}<\/w:tcPr>)/gi;
const FILAS_ALTERNAS = 4;

/** Con una fila sí y otra no de color, la opción de un test a la que le toca no es la buena. */
function vanAlternas(tabla: string): boolean {
  // La cabecera puede ir de otro.
  const colores = tabla
    .split("</w:tr>")
    .slice(1, -1)
    .map((fila, i) => {
      const suyos = [...fila.matchAll(COLOR_DE_CELDA)].map(([, color]) => color);
      const vaEntera = suyos.length === 0 || suyos.length === fila.match(/<w:tc>/g)?.length;
      return vaEntera ? suyos.join(" ") : `${i}`;
    });
  return (
    colores.length >= FILAS_ALTERNAS &&
    colores.every((color, i) => i === 0 || (color !== colores[i - 1] && color === (colores[i - 2] ?? color)))
  );
}

/** El conversor no dice de qué color es el fondo de una celda. */
export const senalarCeldas = (documento: string): string => {
  const xml = documento.replace(TABLA, (tabla) => (vanAlternas(tabla) ? tabla.replace(COLOR_DE_CELDA, "") : tabla));
  return xml.replace(FONDO_DE_CELDA, (fondo: string, color: string) =>
    esUnGris(color) ? fondo : `${fondo}<w:bookmarkStart w:name="${MARCA_DE_COLOR}"/>`,
  );
};

/** En una presentación puede ser uno de los colores de su tema. */
export function estaPintada(celda: Nodo): boolean {
  const relleno = primero(celda, "a:tcPr")?.hijos.find(({ nombre }) => nombre === "a:solidFill");
  const { val = "" } = relleno?.hijos[0]?.atributos ?? {};
  return val.startsWith("accent") || (/^[\da-f]{6}$/i.test(val) && !esUnGris(val));
}
