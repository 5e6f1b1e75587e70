/*
 * Walks the lines in painted order and, where one jumps back up and to the left, swaps the block
 * before it with the block it opens, if both are long enough and start level. Lines are reordered,
 * never dropped, so the input length still bounds the loop.
 */
import type { LineaDePdf } from "../renglones/linea.ts";
import { RENGLONES_DE_COLUMNA } from "../renglones/margen.ts";

/** Un programa en dos columnas puede llevar pintada antes la de la derecha: se lee como las del texto. */
export function ordenarColumnasDeCodigo(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  let puestas = lineas;
  for (let i = RENGLONES_DE_COLUMNA; i < lineas.length; i++) {
    const [ultima, primera] = [puestas[i - 1]!, puestas[i]!];
    if (!ultima.paso || !primera.paso || primera.y < ultima.y + ultima.tam || primera.fin >= ultima.x) continue;
    const esDeLaDerecha = ({ paso, x, y }: LineaDePdf) =>
      paso && x > primera.fin && y < primera.y + primera.tam / 2 && y >= ultima.y;
    // At least ultima passes this test, so derecha is never empty.
    const desde = puestas.slice(0, i).findLastIndex((linea) => !esDeLaDerecha(linea)) + 1;
    const derecha = puestas.slice(desde, i);
    const borde = Math.min(...derecha.map(({ x }) => x));
    // The left column ends at a line without paso, one reaching into the right column, a jump
    // upwards, or one clearly below ultima.
    const otra = puestas.findIndex(
      ({ paso, fin, y }, j) =>
        j > i && (!paso || fin > borde || y > puestas[j - 1]!.y || y < ultima.y - ultima.tam / 2),
    );
    const izquierda = puestas.slice(i, otra === -1 ? undefined : otra);
    if (Math.min(derecha.length, izquierda.length) < RENGLONES_DE_COLUMNA) continue;
    const vanALaPar = Math.abs(derecha[0]!.y - primera.y) < primera.tam / 2;
    if (!vanALaPar) continue;
    puestas = puestas.toSpliced(desde, derecha.length + izquierda.length, ...izquierda, ...derecha);
    i = desde + derecha.length + izquierda.length;
  }
  return puestas;
}
