import { finDe, type Trozo, xDe } from "../trozo.ts";
import { ES_CIFRA } from "./filas.ts";
import type { CeldaConRayas, Reja } from "./rejas.ts";

/** Con menos filas, lo que hay debajo de una tabla no es lo que la resume. */
const FILAS_CON_RAYAS = 5;

/**
 * «Media | 89 | 88» y «Máximo | 121 | 100», debajo de la última raya de una hoja de cálculo: si cada cifra está en su columna, y
 * cada renglón donde estaría la fila siguiente, también son de la tabla.
 */
export function conSuResumen(reja: Reja, trozos: readonly Trozo[]): Reja {
  const filas = Math.max(...reja.celdas.map(({ fila, alto }) => fila + alto));
  const ultima = reja.celdas.filter(({ fila }) => fila === filas - 1);
  const esSencilla = ultima.every(({ ancho, alto }) => ancho === 1 && alto === 1);
  if (filas < FILAS_CON_RAYAS || ultima.length < 3 || !esSencilla) return reja;
  const escritos = trozos.filter(({ str }) => str.trim());
  const celdas = [...reja.celdas];
  let deEncima: readonly CeldaConRayas[] = ultima;
  for (;;) {
    const fila = deEncima.map((celda) => ({
      ...celda,
      fila: celda.fila + 1,
      arriba: celda.abajo,
      abajo: 2 * celda.abajo - celda.arriba,
    }));
    if (!estaResumiendo(fila, escritos)) break;
    celdas.push(...fila);
    deEncima = fila;
  }
  return deEncima === ultima ? reja : { ...reja, abajo: deEncima[0]!.abajo, celdas };
}

/** Su nombre, y una cifra en casi todas las demás. */
function estaResumiendo([nombre, ...datos]: readonly CeldaConRayas[], escritos: readonly Trozo[]): boolean {
  const [suNombre, ...cifras] = [nombre!, ...datos].map((celda) => loEscritoEn(celda, escritos));
  const llenas = cifras.filter((texto) => texto !== "");
  return (
    /^\p{L}/u.test(suNombre ?? "") &&
    2 * llenas.length > cifras.length &&
    llenas.length > 1 &&
    llenas.every((texto) => texto !== null && ES_CIFRA.test(texto))
  );
}

/** O nada, si algo se sale de ella. */
function loEscritoEn({ x, fin, abajo, arriba }: CeldaConRayas, escritos: readonly Trozo[]): string | null {
  const suyos = escritos.filter(({ width, transform: [, , , tam = 0, suX = 0, y = 0] }) => {
    const medio = suX + width / 2;
    return medio > x && medio < fin && y + tam / 4 > abajo && y + tam / 4 < arriba;
  });
  const caben = suyos.every((suyo) => xDe(suyo) > x && finDe(suyo) < fin);
  return caben
    ? suyos
        .map(({ str }) => str)
        .join("")
        .trim()
    : null;
}
