import type { Pieza } from "../formulas/pieza.ts";

interface Renglon {
  /** Lo que lleva separado como las celdas de una fila. */
  readonly tramos: readonly (readonly Pieza[])[];
  /** Si es de un programa, y se escribe de una vez. */
  readonly vaEntero: boolean;
}

/** Una celda puede seguir en varios renglones, que no llevan nada en las demás. */
const RENGLONES_DE_CELDA = 5;

/** Lo que separa columnas en un programa, y lo que pone un terminal delante de cada renglón. */
const DE_PROGRAMA = /^\s*(?::*=|[+>$#%])(?:\s|$)/;
/** Los puntos que llevan a la página en un índice. */
const GUIA = /\. \.|^\s*\.\s*$/;

/** «→» y «\\to», cada uno en su columna: en un programa, el signo iría en su misma letra. Con «⇒» o «↪» sigue un renglón partido. */
const esSignoConSuOrden = ({ tramos }: Renglon): boolean =>
  tramos.length === 2 &&
  tramos[0]!.every(({ texto, fija }) => !fija && /^(?![⇒↪⊣▷])\p{Sm}\s*$/u.test(texto)) &&
  tramos[1]!.every(({ fija }) => fija) &&
  tramos[1]![0]!.texto.startsWith("\\");

/**
 * Los renglones en letra de máquina que no son de un programa, sino filas de una tabla en la que otras llevan también palabras:
 * todo lo suyo empieza donde las celdas de la de encima o la de debajo.
 */
export function filasDeCodigo<T extends Renglon>(renglones: readonly T[]): ReadonlySet<T> {
  const filas = new Set<T>();
  const separados = renglones.flatMap((renglon, i) => {
    const { tramos } = renglon;
    const celdas = tramos.map(([pieza]) => pieza!.x);
    const esDeOtraCosa =
      tramos.some(([pieza]) => DE_PROGRAMA.test(pieza!.texto)) || tramos.flat().some(({ texto }) => GUIA.test(texto));
    return celdas.length > 1 && !esDeOtraCosa ? [{ renglon, i, celdas, deCodigo: renglon.vaEntero }] : [];
  });
  if (!separados.some(({ deCodigo }) => deCodigo)) return filas;
  const deSignos = separados.filter(({ renglon }) => esSignoConSuOrden(renglon));
  for (const [n, fila] of deSignos.entries()) {
    const sigue = [deSignos[n - 1], deSignos[n + 1]].some(
      (otra) => otra && Math.abs(otra.i - fila.i) === 1 && estanDebajo(fila.celdas, otra.celdas),
    );
    if (sigue) filas.add(fila.renglon);
  }
  for (const seguidos of [separados, separados.toReversed()]) {
    let vecina: (typeof separados)[number] | undefined;
    for (const fila of seguidos) {
      const { renglon, i, celdas, deCodigo } = fila;
      if (!deCodigo || filas.has(renglon)) vecina = fila;
      else if (vecina && Math.abs(i - vecina.i) <= RENGLONES_DE_CELDA && estanDebajo(celdas, vecina.celdas)) {
        filas.add(renglon);
        vecina = { ...vecina, i };
      }
    }
  }
  return filas;
}

const estanDebajo = (celdas: readonly number[], otras: readonly number[]): boolean =>
  celdas.every((x, i) => otras.some((otra, j) => (i > 0 || j === 0) && Math.abs(x - otra) < 0.5));
