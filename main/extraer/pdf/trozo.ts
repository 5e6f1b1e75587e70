/** Lo que algo llega a ocupar por encima y por debajo. */
export interface Alto {
  readonly arriba: number;
  readonly abajo: number;
  /** LibreOffice agranda los suyos hasta el alto que les toca: su letra no mide lo que las demás. */
  readonly crecido?: boolean;
}

/** A qué altura del renglón está el medio de sus letras, y el de los signos que crecen, en letras. */
export const ALTURA_DEL_MEDIO = 0.25;

export const medioDeLetra = ({ y, tam }: { readonly y: number; readonly tam: number }): number =>
  y + ALTURA_DEL_MEDIO * tam;

/** Dónde va un signo del tamaño de una letra para quedar en medio de lo que ocupa. */
export const enMedioDe = ({ arriba, abajo }: Alto, x: number, tam: number): readonly number[] => [
  tam,
  0,
  0,
  tam,
  x,
  (arriba + abajo) / 2 - ALTURA_DEL_MEDIO * tam,
];

/** Lo que se escribe de una vez en una página, y dónde. */
export interface Trozo {
  readonly str: string;
  readonly width: number;
  readonly transform: readonly number[];
  /** Lo que ocupa, si es más que una letra. */
  readonly alto?: Alto | undefined;
  readonly fontName?: string;
}

export const xDe = ({ transform }: Trozo): number => transform[4]!;
export const yDe = ({ transform }: Trozo): number => transform[5]!;
export const finDe = (trozo: Trozo): number => xDe(trozo) + trozo.width;

export const anchoEnLetras = ({ width, transform }: Trozo): number => width / Math.hypot(transform[0]!, transform[1]!);

/** Lo escrito en cada renglón, de arriba abajo y de izquierda a derecha. La holgura es lo que una altura baja sin ser otra. */
export function porRenglones(trozos: readonly Trozo[], holgura: number): readonly (readonly Trozo[])[] {
  const renglones: Trozo[][] = [];
  for (const trozo of trozos.filter(({ str }) => str.trim()).toSorted((uno, otro) => yDe(otro) - yDe(uno))) {
    const suyo = renglones.at(-1);
    if (suyo && yDe(suyo[0]!) - yDe(trozo) < holgura) suyo.push(trozo);
    else renglones.push([trozo]);
  }
  return renglones.map((suyos) => suyos.toSorted((uno, otro) => xDe(uno) - xDe(otro)));
}

/** Lo que flota a un lado, que no es de ningún renglón del texto. */
export interface AlMargen {
  /** En cuál de los recuadros que flotan va, desde el 1. */
  readonly alMargen?: number | undefined;
}

/** Un plano tiene miles de letreros, y ningún renglón ni ningún párrafo: con más no se busca el sitio de cada uno. */
export const TROZOS_DE_UNA_PAGINA = 5000;

export interface TrozoConLetra extends Trozo {
  readonly fontName: string;
}

/** Lo que, en una página web, el fondo de una orden la aparta de lo que tiene al lado, en letras. */
export const BORDE_DE_ORDEN = 0.45;

/** Una cifra no es más ancha: lo demás es del espacio que lleva detrás, que en «μm² de» es el del texto. */
const ANCHO_DE_CIFRA = 0.85;

/** Lo que ocupa un trozo del tamaño `tam` sin el espacio del final. */
export function anchoSinEspacio(str: string, width: number, tam: number): number {
  if (!/\s$/.test(str)) return width;
  const ancho = width - Math.min(0.25 * tam, width / 2);
  return /^[\d®™]+\s+$/.test(str) ? Math.min(ancho, ANCHO_DE_CIFRA * tam * str.trim().length) : ancho;
}

/** La letra de los programas que van en columnas, sean o no de ancho fijo. */
export const DE_COLUMNAS = "columnas";
