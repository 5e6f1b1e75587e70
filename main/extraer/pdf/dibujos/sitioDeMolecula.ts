import type { Trozo } from "../trozo.ts";
import { APARTADO, type Atomo } from "./atomos.ts";
import type { Nodo } from "./moleculas.ts";

/** Una molécula ya escrita, detrás de qué va y lo que queda de cada trozo del que se han tomado sus letras. */
export interface Escrita<T> {
  readonly nuevo: T;
  readonly detrasDe: T;
  readonly quedan: ReadonlyMap<T, readonly T[]>;
}

/** Lo más que se separa un dibujo de la letra de su apartado, «c)», en letras. */
const HUECO_DE_APARTADO = 3;

/** Pone una molécula donde está la fila de sus átomos o, si no la tiene, en el renglón de la letra de su apartado. */
export function situar<T extends Trozo>(texto: string, nodos: readonly Nodo<T>[], trozos: readonly T[]): Escrita<T> {
  const atomos = nodos.flatMap(({ atomo }) => atomo ?? []);
  const caja = cajaDe(nodos);
  const fila = filaDe(atomos);
  const apartado = fila[0]?.antes ? undefined : apartadoDe(caja, trozos, atomos, fila);
  const letra = fila[0]?.trozos[0] ?? apartado ?? masCercano((caja.abajo + caja.arriba) / 2, trozos);
  const tam = fila[0]?.tam ?? letra.transform[3]!;
  const y = apartado?.transform[5] ?? fila[0]?.y ?? (caja.abajo + caja.arriba) / 2 - 0.25 * tam;
  const enSuRenglon = apartado || fila.length === 0 ? nodos : nodos.filter(({ sitio }) => Math.abs(sitio[1] - y) < tam);
  const { x, fin } = cajaDe(enSuRenglon);
  const transform = [tam, 0, 0, tam, x, y];
  return {
    nuevo: { ...letra, str: texto, width: fin - x, transform },
    detrasDe: apartado ?? letra,
    quedan: new Map(atomos.flatMap(loQueQueda)),
  };
}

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

/** Lo que hay a la izquierda de un dibujo, si su fila de átomos no está ya en un renglón. */
function apartadoDe<T extends Trozo>(
  { x, abajo, arriba }: ReturnType<typeof cajaDe>,
  trozos: readonly T[],
  atomos: readonly Atomo<T>[],
  fila: readonly Atomo<T>[],
): T | undefined {
  const suyos = new Set(atomos.flatMap((atomo) => atomo.trozos));
  const alLado = trozos.filter((trozo) => {
    const [, , , tam = 0, desde = 0, y = 0] = trozo.transform;
    const hueco = x - desde - trozo.width;
    const estaAlLado = hueco > -0.1 * tam && hueco < HUECO_DE_APARTADO * tam;
    return trozo.str.trim() !== "" && estaAlLado && y > abajo - tam && y < arriba + 0.3 * tam && !suyos.has(trozo);
  });
  const estaEnLaFila = ({ transform }: T) => fila.some(({ y, tam }) => Math.abs(transform[5]! - y) < 0.3 * tam);
  if (alLado.some(estaEnLaFila)) return undefined;
  return alLado.find(({ str }) => APARTADO.test(str.trim())) ?? (fila.length > 1 ? undefined : alLado.at(-1));
}

const masCercano = <T extends Trozo>(altura: number, trozos: readonly T[]): T => {
  const lejos = ({ str, transform }: T) => (str.trim() ? Math.abs(transform[5]! - altura) : Infinity);
  return trozos.reduce((uno, otro) => (lejos(otro) < lejos(uno) ? otro : uno));
};

/** De «1. CH3» queda «1. », y de «COOH, que es», «, que es». */
function loQueQueda<T extends Trozo>({ trozos, antes, despues, x, fin }: Atomo<T>): readonly [T, readonly T[]][] {
  const [primero, ultimo] = [trozos[0]!, trozos.at(-1)!];
  const delante = antes && { ...primero, str: antes, width: x - primero.transform[4]! };
  const detras = despues && {
    ...ultimo,
    str: despues,
    width: ultimo.transform[4]! + ultimo.width - fin,
    transform: ultimo.transform.with(4, fin),
  };
  return trozos.map((trozo) => [
    trozo,
    [trozo === primero && delante, trozo === ultimo && detras].filter((uno) => typeof uno === "object"),
  ]);
}
