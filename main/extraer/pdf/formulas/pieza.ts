import { CRECE, OPERADORES } from "../signos/signosAltos.ts";
import type { AlMargen, Alto } from "../trozo.ts";
import { ACENTO } from "./juntarPiezas.ts";

export interface Puesta {
  readonly texto: string;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  readonly tam: number;
}

/** Un trozo de texto con su sitio en la página, y si está escrito en letra de ancho fijo. */
export interface Pieza extends Puesta, AlMargen {
  readonly fija: boolean;
  readonly negrita?: boolean;
  readonly cursiva?: boolean;
  /** La celda de tabla en la que está, si el documento lo dice. */
  readonly celda?: number | undefined;
  /** El párrafo en el que está, si el documento lo dice. */
  readonly parrafo?: string | undefined;
  /** La letra del texto en el que está, si es de una fórmula pintada aparte. */
  readonly cuerpo?: number | undefined;
  /** La altura del renglón en el que se lee una fórmula de una página web. */
  readonly renglon?: number | undefined;
  /** Lo que ocupa, si es más que una letra. */
  readonly alto?: Alto | undefined;
  readonly esQuebrado?: boolean;
  /** Cuántas se pintaron antes que ella. */
  readonly orden?: number;
}

export const altoDe = ({ y, tam, alto }: Pick<Pieza, "y" | "tam" | "alto">): Alto =>
  alto ?? { arriba: y + 0.7 * tam, abajo: y - 0.2 * tam };
export const medioDe = (pieza: Pieza): number => (altoDe(pieza).arriba + altoDe(pieza).abajo) / 2;

type Tramo = Pick<Puesta, "x" | "fin">;

/** Desde dónde y hasta dónde llegan entre todas. */
export const loQueOcupan = (piezas: readonly Tramo[]): Tramo => ({
  x: Math.min(...piezas.map(({ x }) => x)),
  fin: Math.max(...piezas.map(({ fin }) => fin)),
});

/** Las letras de un exponente, un subíndice o un extremo son así de pequeñas, al lado de las demás de su fórmula. */
export const PEQUENA = 0.86;

/** La mayor de una fórmula, sin contar la de los paréntesis que la rodean. */
export function letraDe(piezas: readonly Puesta[]): number {
  const letras = piezas.filter(({ texto }) => !CRECE.test(texto));
  return Math.max(...(letras.length > 0 ? letras : piezas).map(({ tam }) => tam));
}

/** Los exponentes de un exponente ya no pueden ser más pequeños que él: con letra de 14 puntos, miden 8. */
export const LA_MENOR = 8.1;

export const OPERADOR = new RegExp(`^[${OPERADORES}]$`, "u");

/** Las puntas, el pico y las rayas de una llave tumbada: «︸︷︷︸» va debajo de una fórmula, y «︷︸︸︷», encima. */
export const TUMBADA = /^(?:[︷︸⏞⏟⎴⎵\s]|ˉ{2,})+$/;

/** El que llama a una nota, y luego la empieza. */
const LLAMADA = /^[*∗†‡§¶]+\s*$/;

/** Los signos que crecen, la tilde suelta de una «É» y el asterisco de una nota no suelen estar a la altura de su renglón. */
const estaASuAltura = ({ texto, y }: Pieza, otra: Pieza): boolean =>
  !CRECE.test(texto) && !ACENTO.test(texto) && !(LLAMADA.test(texto) && Math.abs(y - otra.y) > 0.05 * otra.tam);

/** De dos piezas, la que marca la altura del renglón: la de letra más grande. */
export const mandaSobre = (pieza: Pieza, otra: Pieza): boolean =>
  estaASuAltura(otra, pieza) ? pieza.tam > 1.1 * otra.tam && !CRECE.test(pieza.texto) : estaASuAltura(pieza, otra);
