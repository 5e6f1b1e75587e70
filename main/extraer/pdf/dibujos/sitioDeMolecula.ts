import type { Trozo } from "../trozo.ts";
import { APARTADO, type Atomo, type Palabra, palabraDe } from "./atomos.ts";
import type { Nodo } from "./moleculas.ts";
import type { Raya } from "./trazados.ts";

/** Una molécula ya escrita, y detrás de qué va. */
export interface Escrita<T> {
  readonly nuevo: T;
  readonly detrasDe: T;
}

/** Lo más que se separa un dibujo de lo que va con él en su renglón, en letras. */
const HUECO = 3;

/**
 * Pone una molécula donde está la fila de sus átomos. En una reacción, la que lleva una rama encima tiene su fila más abajo que
 * la flecha, y un anillo no tiene ninguna: van en el renglón de lo que tienen al lado.
 */
export function situar<T extends Trozo>(
  texto: string,
  nodos: readonly Nodo<T>[],
  trozos: readonly T[],
  flechas: ReadonlyMap<Raya, string>,
): Escrita<T> {
  const atomos = nodos.flatMap(({ atomo }) => atomo ?? []);
  const caja = cajaDe(nodos);
  const fila = filaDe(atomos);
  const alLado = fila[0]?.palabras[0]!.desde ? undefined : loDeAlLado(caja, trozos, atomos, fila);
  const letra = fila[0]?.palabras[0]!.trozo ?? alLado ?? masCercano((caja.abajo + caja.arriba) / 2, trozos);
  const tam = fila[0]?.tam ?? letra.transform[3]!;
  const flecha = alLado ? undefined : [...flechas.keys()].find((raya) => tocaDeLado(caja, raya, tam));
  const suyo = alLado?.transform[5] ?? (flecha && flecha.abajo - 0.25 * tam);
  const y = suyo ?? fila[0]?.y ?? (caja.abajo + caja.arriba) / 2 - 0.25 * tam;
  const enSuRenglon = suyo || fila.length === 0 ? nodos : nodos.filter(({ sitio }) => Math.abs(sitio[1] - y) < tam);
  const { x, fin } = cajaDe(enSuRenglon);
  return {
    nuevo: { ...letra, str: texto, width: fin - x, transform: [tam, 0, 0, tam, x, y] },
    detrasDe: alLado ?? letra,
  };
}

type Caja = ReturnType<typeof cajaDe>;

const tocaDeLado = ({ x, fin, abajo, arriba }: Caja, otra: Raya, tam: number): boolean =>
  Math.max(x - otra.fin, otra.x - fin) > -0.1 * tam &&
  Math.max(x - otra.fin, otra.x - fin) < HUECO * tam &&
  otra.abajo > abajo - 0.5 * tam &&
  otra.abajo < arriba + 0.5 * tam;

function cajaDe<T>(nodos: readonly Nodo<T>[]) {
  const [xs, ys] = [
    nodos.flatMap(({ atomo, sitio: [x] }) => (atomo ? [atomo.x, atomo.fin] : x)),
    nodos.map(({ sitio }) => sitio[1]),
  ];
  return { x: Math.min(...xs), fin: Math.max(...xs), abajo: Math.min(...ys), arriba: Math.max(...ys) };
}

/** Los átomos del renglón que más tiene, de izquierda a derecha. */
function filaDe<T>(atomos: readonly Atomo<T>[]): readonly Atomo<T>[] {
  const filas = atomos
    .toSorted((uno, otro) => uno.x - otro.x)
    .map(({ y, tam }) => atomos.filter((otro) => Math.abs(otro.y - y) < 0.3 * tam));
  const larga = filas.reduce((una, otra) => (otra.length > una.length ? otra : una), []);
  return larga.toSorted((uno, otro) => uno.x - otro.x);
}

/** La letra de su apartado o, si va en una reacción, el signo que la suma a otra; si no tiene fila, cualquier palabra. */
function loDeAlLado<T extends Trozo>(
  caja: Caja,
  trozos: readonly T[],
  atomos: readonly Atomo<T>[],
  fila: readonly Atomo<T>[],
): T | undefined {
  const suyos = new Set(atomos.flatMap((atomo) => atomo.palabras.map(({ trozo }) => trozo)));
  const alLado = trozos.filter((trozo) => {
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
    const altura = y + 0.25 * tam;
    const sitio = { x, fin: x + trozo.width, abajo: altura, arriba: altura };
    return trozo.str.trim() !== "" && !suyos.has(trozo) && tocaDeLado(caja, sitio, tam);
  });
  const estaEnLaFila = ({ transform }: T) => fila.some(({ y, tam }) => Math.abs(transform[5]! - y) < 0.3 * tam);
  if (alLado.some(estaEnLaFila)) return undefined;
  const deApartado = alLado.find(({ str, transform }) => APARTADO.test(str.trim()) && transform[4]! < caja.x);
  const signo = alLado.find(({ str }) => str.trim() === "+");
  return (
    deApartado ??
    signo ??
    (fila.length > 1 ? undefined : (alLado.findLast(({ transform }) => transform[4]! < caja.x) ?? alLado[0]))
  );
}

const masCercano = <T extends Trozo>(altura: number, trozos: readonly T[]): T => {
  const lejos = ({ str, transform }: T) => (str.trim() ? Math.abs(transform[5]! - altura) : Infinity);
  return trozos.reduce((uno, otro) => (lejos(otro) < lejos(uno) ? otro : uno));
};

/** Lo que queda de un trozo sin los átomos que se han escrito en otra parte: de «COOH, que es», «, que es». */
export function loQueQueda<T extends Trozo>(trozo: T, quitadas: readonly Palabra<T>[]): readonly T[] {
  const cortes = quitadas.toSorted((una, otra) => una.desde - otra.desde);
  return [...cortes, undefined].flatMap((corte, i) => {
    const { desde, hasta, x, fin } = palabraDe(trozo, cortes[i - 1]?.hasta ?? 0, corte?.desde ?? trozo.str.length);
    const str = trozo.str.slice(desde, hasta);
    return str.trim() ? [{ ...trozo, str, width: fin - x, transform: trozo.transform.with(4, x) }] : [];
  });
}
