import { quitarDestacado, signoDeDestacado } from "../destacado.ts";
import type { Celda } from "../markdown.ts";
import { esOpcion } from "../respuestas.ts";
import { type Nodo, primero } from "./xml.ts";

/** El nombre de un marcador de Word no lleva espacios, así que éste no puede ser del documento. */
export const MARCA_DE_COLOR = "celda en color";

/** Un gris es el de una fila sí y otra no; hasta el verde más claro de Office se aparta más de él. */
const SE_APARTA_DEL_GRIS = 16;

/** Con el principio de su primer párrafo, si no está vacío: el de una tabla de una sola columna puede quedarse sin ella. */
const FONDO_DE_CELDA =
  /<w:shd\b[^>]* w:fill="([\da-f]{6})"[^>]*\/>(?:<\/?w:[^>]*>){0,20}?<\/w:tcPr>(?:\s*<w:p\b[^>]*(?<!\/)>(?:<w:pPr>.*?<\/w:pPr>)?)?/gis;

const esUnGris = (color: string): boolean => {
  const canales = (color.match(/[\da-f]{2}/gi) ?? []).map((canal) => parseInt(canal, 16));
  return Math.max(...canales) - Math.min(...canales) <= SE_APARTA_DEL_GRIS;
};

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

/** La casilla pintada de un cronograma, que no lleva nada escrito. */
const PINTADA = "■";

/**
 * La única celda en color de su fila es la que alguien ha marcado, como la respuesta buena, y las vacías dicen en qué mes va
 * cada tarea. La cabecera, el total o una columna van enteros de un color, y no dicen nada.
 */
export function destacarPintadas(filas: readonly Celda[][], enColor: ReadonlySet<Celda>): readonly Celda[][] {
  if (enColor.size === 0) return filas;
  const vaEntera = (celdas: readonly Celda[]) => celdas.every((celda) => enColor.has(celda));
  const columnas = (filas[0] ?? []).map((_, i) => filas.flatMap((fila) => fila[i] ?? []));
  return filas.map((fila) => {
    const escritas = fila.filter(estaEscrita);
    const esLaUnica = escritas.length > 1 && escritas.filter((celda) => enColor.has(celda)).length === 1;
    return fila.map((celda, j) => {
      if (j === 0 || !enColor.has(celda) || vaEntera(columnas[j] ?? []) || escritas.length === 0) return celda;
      if (!estaEscrita(celda)) return { ...celda, texto: PINTADA };
      return esLaUnica && !esOpcion(celda.texto) ? { ...celda, texto: destacar(celda.texto) } : celda;
    });
  });
}

const estaEscrita = ({ texto }: Celda): boolean => texto.trim() !== "";

/** Cada renglón de la celda lleva sus signos, porque puede acabar en otra fila. */
const destacar = (texto: string): string =>
  quitarDestacado(texto).replace(
    /[^\s](?:[^\u2029]*[^\s])?/g,
    (renglon) => signoDeDestacado("negrita", true) + renglon + signoDeDestacado("negrita", false),
  );
