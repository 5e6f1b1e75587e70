import { finDe, type Trozo, xDe, yDe } from "../trozo.ts";
import { estanALaPar, tamDe } from "./filasDesordenadas.ts";

/** Con menos filas, hacen falta más cifras en cada una. */
const FILAS = 3;
const CIFRAS_DE_DOS_FILAS = 6;
const RENGLONES_CERCA = 40;
const CIFRA = /^\D?\d(?!.*\p{L}{3})\S*$/u;

/**
 * Quien reconoce las letras de una página escaneada puede leer una tabla por columnas: los nombres de las filas, y detrás, las
 * cifras de todas. Cada una es de la fila de su nombre.
 */
export function subirCifras<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const renglones: T[][] = [];
  for (const trozo of trozos.filter(({ str }) => str.trim())) {
    const ultimo = renglones.at(-1);
    if (ultimo && estanALaPar(ultimo[0]!, trozo) && xDe(trozo) > xDe(ultimo.at(-1)!)) ultimo.push(trozo);
    else renglones.push([trozo]);
  }
  const juntos: T[][] = [];
  let seMueven = false;
  for (let i = 0; i < renglones.length;) {
    const filas: T[][] = [];
    for (let fila = suFila(juntos, renglones[i]!); fila && !filas.includes(fila);) {
      filas.push(fila);
      const siguiente = renglones[i + filas.length];
      fila = siguiente && suFila(juntos, siguiente);
    }
    const cifras = renglones.slice(i, i + filas.length).flat().length;
    // Las horas de un horario siguen debajo, a la altura de nada.
    const esTodaLaColumna = [i, i + filas.length].every((cual) => !vaDebajo(renglones[cual - 1], renglones[cual]));
    const bastan = filas.length >= FILAS || (filas.length > 1 && cifras >= CIFRAS_DE_DOS_FILAS);
    if (!bastan || !esTodaLaColumna) juntos.push(renglones[i++]!);
    else {
      for (const fila of filas) fila.push(...renglones[i++]!);
      seMueven = true;
    }
  }
  return seMueven ? juntos.flat() : trozos;
}

const sonCifras = (renglon: readonly Trozo[]): boolean => renglon.every(({ str }) => CIFRA.test(str.trim()));

const vaDebajo = (uno: readonly Trozo[] | undefined, otro: readonly Trozo[] | undefined): boolean =>
  Boolean(uno && otro && sonCifras(uno) && sonCifras(otro) && yDe(otro[0]!) < yDe(uno[0]!));

/** La del nombre que unas cifras, pintadas detrás de los de debajo, tienen a su izquierda. */
function suFila<T extends Trozo>(renglones: readonly T[][], cifras: readonly T[]): T[] | undefined {
  if (!sonCifras(cifras)) return undefined;
  const [primera] = cifras;
  const suyos = renglones
    .slice(-RENGLONES_CERCA)
    .filter(
      (otro) =>
        estanALaPar(otro[0]!, primera!) &&
        /\p{L}{3}/u.test(otro[0]!.str) &&
        finDeRenglon(otro) + tamDe(primera!) < xDe(primera!),
    );
  // Más a la izquierda puede haber otra cosa, como la leyenda de un gráfico.
  return suyos.toSorted((uno, otro) => finDeRenglon(otro) - finDeRenglon(uno))[0];
}

const finDeRenglon = (renglon: readonly Trozo[]): number => Math.max(...renglon.map(finDe));
