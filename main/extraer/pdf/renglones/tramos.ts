import type { Pieza } from "../formulas/pieza.ts";
import { sigueSuParrafo } from "./parrafos.ts";
import { PUNTO_SUELTO } from "./puntosDeCodigo.ts";

/** Un hueco mayor no es el de dos palabras, ni siquiera en un renglón muy estirado. */
export const HUECO_DE_COLUMNA = 0.75;

/** Las piezas de un renglón, partidas por donde hay un hueco mayor o empieza otra celda. */
export function partirEnTramos(piezas: readonly Pieza[], tam: number): readonly (readonly Pieza[])[] {
  const llamada = finDeLaLlamada(piezas, tam);
  const tramos: Pieza[][] = [];
  let fin = -Infinity;
  for (const [i, pieza] of piezas.entries()) {
    const anterior = tramos.at(-1)?.at(-1);
    const hueco = (pieza.x - fin) / tam;
    const vaConElla =
      sigueSuParrafo(anterior, pieza) ||
      cierraSusComillas(anterior, pieza) ||
      (hueco < HUECO_DE_PUNTO && esElPuntoDe(pieza, anterior));
    const estaSeparada = hueco > HUECO_DE_COLUMNA && !vaConElla && i > llamada;
    if (!anterior || estaSeparada || sonDeOtraCelda(anterior, pieza)) tramos.push([]);
    tramos.at(-1)!.push(pieza);
    fin = Math.max(fin, pieza.fin);
  }
  return tramos;
}

/** «el icono “ ” de la licencia»: el dibujo que se quita de entre unas comillas no deja dos columnas. */
const cierraSusComillas = (anterior: Pieza | undefined, pieza: Pieza): boolean =>
  anterior !== undefined && /[“«]$/.test(anterior.texto.trimEnd()) && /^[”»]/.test(pieza.texto.trimStart());

/** «CALL xROT ( N,      X, Y,      C )»: lo que se le da a una rutina, debajo de lo que se da a las demás, no son celdas suyas. */
function finDeLaLlamada(piezas: readonly Pieza[], tam: number): number {
  const cuantos = (texto: string, signo: string) => texto.split(signo).length - 1;
  const hasta = piezas.findIndex(({ fija }) => !fija);
  let [abiertos, dejaHueco] = [0, false];
  for (const [i, { texto, x }] of piezas.slice(0, hasta === -1 ? undefined : hasta).entries()) {
    if (abiertos > 0 && x - piezas[i - 1]!.fin > HUECO_DE_COLUMNA * tam) dejaHueco = true;
    abiertos += cuantos(texto, "(") - cuantos(texto, ")");
    if (dejaHueco && abiertos === 0) return i;
  }
  return -1;
}

/** En una web, cuanto menor es la letra, más lejos queda de ella el punto de una lista. */
const HUECO_DE_PUNTO = 1.5;

const esElPuntoDe = ({ celda }: Pieza, punto: Pieza | undefined): boolean =>
  celda !== undefined && celda === punto?.celda && PUNTO_SUELTO.test(punto.texto);

/** Dos celdas de una tabla apretada van más juntas que dos palabras. */
export const sonDeOtraCelda = (una: Pick<Pieza, "celda">, otra: Pick<Pieza, "celda">): boolean =>
  una.celda !== undefined && otra.celda !== undefined && una.celda !== otra.celda;
