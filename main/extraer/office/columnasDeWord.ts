import { FIN_DE_RENGLON } from "../renglonesDeCelda.ts";
import { type Elemento, parrafosDe, textoDe } from "./codigoDeWord.ts";

const CIFRA = /^[^\p{L}\d]{0,3}\d[\d.,:/ ]*\P{L}{0,2}$/u;

/**
 * Hay quien teclea cada columna entera en una sola celda, una cifra debajo de otra: son tantas filas como cifras. Donde
 * no hay columnas de cifras, los renglones de una celda no tienen por qué ir con los de al lado.
 */
export function separarColumnas(fila: readonly string[]): string[][] {
  const columnas = fila.map((celda) => celda.trimEnd().split(FIN_DE_RENGLON));
  // Quien deja renglones en blanco para esquivar un nombre largo no los deja igual en todas.
  const sinHuecos = columnas.map((columna) => columna.filter((renglon) => renglon.trim() !== ""));
  const cuadradas = [columnas, sinHuecos].find(cuadran) ?? cuadrarPorPartes(columnas);
  if (!cuadradas || !columnas.some(esDeCifras)) return [[...fila]];
  return cuadradas[0]!.map((_, i) => cuadradas.map((columna) => columna[i]!));
}

const cuadran = (columnas: readonly (readonly string[])[]): boolean =>
  columnas.length > 1 && columnas.every(({ length }) => length > 0 && length === columnas[0]!.length);

/**
 * Lo que va detrás de un hueco, como los totales, cada uno lo deja a ojo a la altura de su nombre: si hay tantos como
 * nombres van por orden, y una columna puede no llevarlos.
 */
function cuadrarPorPartes(columnas: readonly (readonly string[])[]): string[][] | null {
  const [nombres = []] = columnas;
  const estaEscrito = (renglon: string | undefined) => Boolean(renglon?.trim());
  const corte = nombres.findIndex((renglon, i) => i > 1 && !estaEscrito(renglon));
  if (corte === -1 || !columnas.every((columna) => columna.slice(1, corte).filter(estaEscrito).length === corte - 1)) {
    return null;
  }
  const detras = columnas.map((columna) => {
    const partes = columna.slice(corte).map((renglon) => renglon.trim());
    return partes
      .join("\n")
      .split(/\n{2,}/)
      .filter(estaEscrito)
      .map((parte) => parte.replaceAll("\n", " ").trim());
  });
  const cuantos = detras[0]!.length;
  if (detras.some(({ length }) => length !== cuantos && length !== 0)) return null;
  return columnas.map((columna, i) => [
    ...columna.slice(0, corte),
    ...(detras[i]!.length > 0 ? detras[i]! : Array<string>(cuantos).fill("")),
  ]);
}

/** Encima de las cifras puede ir su rótulo. */
function esDeCifras(columna: readonly string[]): boolean {
  const escritos = columna.map((renglon) => renglon.trim()).filter(Boolean);
  return escritos.length > 1 && escritos.filter((renglon) => CIFRA.test(renglon)).length > escritos.length / 2;
}

/** El conversor se salta los párrafos vacíos, y en una columna de cifras son el hueco de la que falta. */
export function conservarHuecos(elemento: Elemento): Elemento {
  if (elemento.type !== "tableCell") for (const hijo of elemento.children ?? []) conservarHuecos(hijo);
  else {
    for (const parrafo of parrafosDe(elemento)) {
      if (textoDe(parrafo) === "") parrafo.children = [...(parrafo.children ?? []), { type: "text", value: " " }];
    }
  }
  return elemento;
}
