import type { TrozoDePdf } from "../renglones/linea.ts";
import { anchoSinEspacio } from "../trozo.ts";

/** Lo que se escribe seguido en un renglón, y lo que ocupa. */
export interface Tirada<T> {
  readonly trozos: T[];
  readonly x: number;
  fin: number;
  readonly y: number;
  readonly tam: number;
}

/** Lo que separa dos palabras es menos, y lo que aparta del texto lo que hay en el margen, más. */
export const HUECO = 0.75;
export const HASTA_EL_TEXTO = 0.2;
/** En letras: lo que hay en el margen es más corto. */
export const RENGLON = 15;

/** El nombre más largo puede llegar casi hasta el renglón que tiene al lado, que empieza donde el texto. */
export function enTiradas<T extends TrozoDePdf>(trozos: readonly T[], izquierda = Infinity): readonly Tirada<T>[] {
  const tiradas: Tirada<T>[] = [];
  for (const trozo of trozos) {
    if (!trozo.str.trim()) continue;
    const [, , c = 0, d = 0, x = 0, y = 0] = trozo.transform;
    const tam = Math.hypot(c, d);
    const fin = x + anchoSinEspacio(trozo.str, trozo.width ?? 0, tam);
    const ultima = tiradas.at(-1);
    const sigue = ultima && Math.abs(x - ultima.fin) < HUECO * tam && Math.abs(y - ultima.y) < 0.5 * tam;
    if (sigue && !(ultima.fin < izquierda - HASTA_EL_TEXTO * tam && x > izquierda - 0.5)) {
      ultima.trozos.push(trozo);
      ultima.fin = fin;
    } else tiradas.push({ trozos: [trozo], x, fin, y, tam });
  }
  return tiradas;
}

/** Donde empieza el texto: lo más a la izquierda que lo hacen varios renglones. */
export function margenIzquierdo(
  tiradas: readonly Tirada<TrozoDePdf>[],
  esDeCodigo: (letra: string) => boolean,
): number {
  const largas = tiradas.filter(({ x, fin, tam }) => fin - x > RENGLON * tam);
  const esFijo = ({ fontName = "" }: TrozoDePdf) => esDeCodigo(fontName);
  // Lo que empieza a la vez que una frase es otra: un esquema hecho con letras no dice dónde empieza el texto.
  const comoEl = (trozo: TrozoDePdf) =>
    tiradas.filter(
      ({ x, trozos: [primero] }) => Math.abs(x - trozo.transform[4]!) < 0.5 && esFijo(primero!) === esFijo(trozo),
    ).length;
  // Un nombre, en letra menor o de máquina, puede tocar el renglón que tiene al lado, que empieza donde casi todos.
  const empiezan = largas
    .map(({ trozos: [primero, ...demas], x: suyo, tam }) => {
      const tocados = demas.flatMap((trozo) => {
        const [, , , alto, x] = trozo.transform;
        const esOtraLetra = alto! > 1.05 * tam || (esFijo(primero!) && !esFijo(trozo));
        return esOtraLetra ? [{ x: x!, cuantos: comoEl(trozo) }] : [];
      });
      const texto = tocados.toSorted((una, otra) => otra.cuantos - una.cuantos)[0];
      return texto && texto.cuantos > 0 && !/^\d/.test(primero!.str) ? texto.x : suyo;
    })
    .toSorted((a, b) => a - b);
  return empiezan.find((x, i) => empiezan[i + 1]! - x < 0.5) ?? -Infinity;
}

/** El renglón que acaba donde el texto: lo más a la derecha que lo hacen varios, si está justificado. */
export function hastaElMargen<T>(tiradas: readonly Tirada<T>[]): Tirada<T> | undefined {
  const largas = tiradas.filter(({ x, fin, tam }) => fin - x > RENGLON * tam).toSorted((a, b) => b.fin - a.fin);
  return largas.find(({ fin }, i) => fin - (largas[i + 1]?.fin ?? -Infinity) < 0.5);
}

export const estanALaPar = ({ y, tam }: Tirada<unknown>, otra: Tirada<unknown> | undefined): boolean =>
  otra !== undefined && Math.abs(otra.y - y) < 0.05 * tam;
