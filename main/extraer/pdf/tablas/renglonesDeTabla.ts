import type { Raya } from "../dibujos/trazados.ts";
import { HUECO_DE_COLUMNA } from "../renglones/lineas.ts";
import type { Trozo } from "../trozo.ts";
import type { Columna } from "./filas.ts";

/** Lo que mide un exponente, del texto en el que está. */
export const PEQUENA = 0.85;

/** Lo que va seguido en un renglón, sin un hueco en medio. */
export interface Tramo extends Columna {
  readonly texto: string;
}

export interface Renglon {
  readonly y: number;
  readonly tam: number;
  /** De lo más bajo a lo más alto que lleva: un subíndice, un numerador. */
  readonly abajo: number;
  readonly arriba: number;
  readonly tramos: readonly Tramo[];
}

/** Lo que hay entre dos rayas seguidas. */
export interface Banda extends Raya {
  readonly renglones: readonly Renglon[];
  /** En la cabecera, las rayas que llevan debajo los nombres que valen para varias columnas. */
  readonly bajoGrupos?: readonly Raya[];
}

export function juntarEnRenglones(trozos: readonly Trozo[]): Renglon[] {
  // El de lo que está boca abajo es negativo.
  const tamDe = ({ transform }: Trozo) => Math.abs(transform[3]!);
  const cuerpo = Math.max(...trozos.map(tamDe));
  const [normales, pequenos] = [true, false].map((esNormal) =>
    trozos.filter((trozo) => tamDe(trozo) >= PEQUENA * cuerpo === esNormal),
  );
  const renglones: { y: number; tam: number; trozos: Trozo[] }[] = [];
  for (const trozo of normales!.toSorted((a, b) => b.transform[5]! - a.transform[5]!)) {
    const [, , , tam = 0, , y = 0] = trozo.transform;
    const suyo = renglones.at(-1);
    if (suyo && suyo.y - y < 0.5 * tam) suyo.trozos.push(trozo);
    else renglones.push({ y, tam, trozos: [trozo] });
  }
  // Los exponentes y los subíndices van con su letra o, si no la tocan, con el renglón que tienen más cerca.
  for (const trozo of pequenos!) {
    const lejos = renglones.map(({ y, tam }) => Math.abs(y + tam / 4 - trozo.transform[5]! - trozo.transform[3]! / 4));
    const cercano = renglones[lejos.indexOf(Math.min(...lejos))]!;
    // En un mapa hay miles de letreros: sólo se miran los de su altura.
    const suyo = renglones.find(({ tam, trozos: suyos }, i) => {
      return lejos[i]! < tam && suyos.some((letra) => vaPegado(trozo, letra));
    });
    (suyo ?? cercano).trozos.push(trozo);
  }
  return renglones.map(({ y, tam, trozos: suyos }) => {
    const alturas = suyos.map(({ transform }) => transform[5]! + transform[3]! / 4);
    return { y, tam, abajo: Math.min(...alturas), arriba: Math.max(...alturas), tramos: leerTramos(suyos, tam) };
  });
}

const vaPegado = ({ transform }: Trozo, { width, transform: [, , , tam = 0, x = 0, y = 0] }: Trozo): boolean =>
  Math.abs(transform[4]! - x - width) < 0.1 * tam && Math.abs(transform[5]! - y) < 0.6 * tam;

function leerTramos(trozos: readonly Trozo[], tam: number): Tramo[] {
  const tramos: Tramo[] = [];
  for (const { str, width, transform } of trozos.toSorted((a, b) => a.transform[4]! - b.transform[4]!)) {
    const [x, anterior] = [transform[4]!, tramos.at(-1)];
    if (anterior && x - anterior.fin < HUECO_DE_COLUMNA * tam) {
      tramos[tramos.length - 1] = {
        x: anterior.x,
        fin: Math.max(anterior.fin, x + width),
        texto: anterior.texto + (x - anterior.fin > tam / 10 ? " " : "") + str,
      };
    } else tramos.push({ x, fin: x + width, texto: str });
  }
  return tramos;
}

export const enColumna = ({ tramos }: Renglon, { x, fin }: Columna) =>
  tramos.filter((tramo) => tramo.x < fin && tramo.fin > x);

/** Lo que lleva un renglón en una columna, con sus huecos o sin ellos. */
export function escritoEn(renglon: Renglon, columna: Columna): Tramo | undefined {
  const tramos = enColumna(renglon, columna);
  const texto = tramos.map((tramo) => tramo.texto).join(" ");
  return tramos[0] && { x: tramos[0].x, fin: tramos.at(-1)!.fin, texto };
}

export const cruza = ({ tramos }: Renglon, columnas: readonly Columna[]) =>
  tramos.some((tramo) => columnas.filter(({ x, fin }) => tramo.x < fin && tramo.fin > x).length > 1);

export const entre = (una: Renglon, otra: Renglon) => (una.abajo + otra.arriba) / 2;
