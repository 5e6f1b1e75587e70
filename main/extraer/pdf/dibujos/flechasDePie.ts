/*
 * Puts the upright arrows of a commutative diagram into the text, just before the lower of the two
 * rows they join. For each arrow it looks for a letter beyond either end and for a label beside
 * it, then groups the arrows that end at the same height and inserts them from left to right. Rows
 * are recognised by the lying arrows in them, so those must be written into the pieces beforehand.
 * Row starts are found by walking back through the array, so its order matters too.
 */
import { medioDeLetra, type Trozo } from "../trozo.ts";
import type { Dibujado } from "./dibujos.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "./trazados.ts";

/** Lo más lejos que queda una letra del cabo de su flecha, en letras. */
const HASTA_LA_LETRA = 1;

/** Y su nombre, de ella. */
const PEGADO = 0.8;

/**
 * A line exactly as tall as it is wide counts as lying. escribirFlechas uses the negation, so no
 * arrow is handled by both.
 */
export const estaDePie = ({ x, fin, abajo, arriba }: Raya): boolean => arriba - abajo > fin - x;

interface DePie<T> {
  readonly raya: Raya;
  readonly punta: string;
  /**
   * The letter below the foot, even when the tip points up: it fixes the row and lends its size
   * and other fields to the arrow.
   */
  readonly destino: T;
  readonly rotulo: readonly T[];
}

/**
 * Las flechas que bajan en un diagrama conmutativo. Se escriben, cada una con su nombre, en un renglón entre los dos que unen:
 * con sólo las tumbadas, el diagrama diría otra cosa.
 */
export function escribirFlechasDePie<T extends Trozo>(trozos: readonly T[], { flechas }: Dibujado): readonly T[] {
  const dePie = [...flechas].filter(([raya]) => estaDePie(raya));
  if (dePie.length === 0 || flechas.size > RAYAS_DE_UNA_PAGINA) return trozos;
  const escritos = trozos.filter(({ str }) => str.trim());
  const halladas = dePie.flatMap(([raya, punta]): DePie<T>[] => {
    const [origen, destino] = [1, -1].map((lado) => escritos.find((trozo) => estaEnElCabo(trozo, raya, lado)));
    // One end in a row with a lying arrow is enough; two labels on a plan with a line between them
    // have none.
    const esDeDiagrama = [origen, destino].some((uno) => uno && escritos.some((otro) => esSuFlecha(otro, uno)));
    return origen && destino && esDeDiagrama ? [{ raya, punta, destino, rotulo: rotuloDe(raya, escritos) }] : [];
  });
  const rotulos = new Set(halladas.flatMap(({ rotulo }) => rotulo));
  const orden = new Map(trozos.map((trozo, i) => [trozo, i]));
  const delante = Map.groupBy(halladas, ({ raya }) => {
    // Arrows whose feet differ by less than 1 take the earliest of their letters, so that they all
    // get the same key and stay in one row.
    const suyas = halladas.filter((otra) => Math.abs(otra.raya.abajo - raya.abajo) < HASTA_LA_LETRA);
    return primeroDeSuRenglon(trozos, Math.min(...suyas.map(({ destino }) => orden.get(destino)!)));
  });
  return trozos.flatMap((trozo) => {
    const suyas = (delante.get(trozo) ?? []).toSorted((una, otra) => una.raya.x - otra.raya.x);
    return [...suyas.flatMap(comoTrozos), ...(rotulos.has(trozo) ? [] : [trozo])];
  });
}

function estaEnElCabo({ width, transform }: Trozo, { x, abajo, arriba }: Raya, lado: number): boolean {
  const [, , , tam = 0, desde = 0, y = 0] = transform;
  // The sign makes the distance positive outward at both ends, so a letter that overlaps the line
  // is rejected.
  const lejos = lado * (medioDeLetra({ y, tam }) - (lado > 0 ? arriba : abajo));
  return lejos > 0 && lejos < (HASTA_LA_LETRA + 0.5) * tam && desde - tam / 2 < x && desde + width + tam / 2 > x;
}

/**
 * Only the beginning is tested, because a written arrow may carry its label, as in «→^H2».
 */
const esSuFlecha = ({ str, transform }: Trozo, letra: Trozo): boolean =>
  /^[→←↔⇄]/.test(str) && Math.abs(transform[5]! - letra.transform[5]!) < 0.1 * letra.transform[3]!;

/** El nombre de una flecha va pegado a ella, a su derecha o a su izquierda. */
function rotuloDe<T extends Trozo>({ x, abajo, arriba }: Raya, trozos: readonly T[]): readonly T[] {
  const aSuAltura = trozos
    .filter(({ transform: [, , , tam = 0, , y = 0] }) => {
      const medio = medioDeLetra({ y, tam });
      return medio > abajo && medio < arriba;
    })
    .toSorted((uno, otro) => uno.transform[4]! - otro.transform[4]!);
  // Each piece is measured from the last one accepted, or from the arrow if there is none; one
  // that does not fit is skipped without ending the search.
  const seguidos = (porOrden: readonly T[], huecoHasta: (trozo: T, anterior: T | undefined) => number) => {
    const rotulo: T[] = [];
    for (const trozo of porOrden) {
      const hueco = huecoHasta(trozo, rotulo.at(-1));
      if (hueco > -0.1 * trozo.transform[3]! && hueco < PEGADO * trozo.transform[3]!) rotulo.push(trozo);
    }
    return rotulo;
  };
  const finDe = ({ width, transform }: T) => transform[4]! + width;
  const aLaDerecha = seguidos(aSuAltura, (trozo, anterior) => trozo.transform[4]! - (anterior ? finDe(anterior) : x));
  // The right side wins; the left is tried only when nothing is attached there.
  if (aLaDerecha[0]) return aLaDerecha;
  const alReves = aSuAltura.toReversed();
  // Going left, the nearest piece comes first, so the result is reversed again to be read in
  // order.
  return seguidos(alReves, (trozo, anterior) => (anterior?.transform[4] ?? x) - finDe(trozo)).toReversed();
}

/** El renglón en el que está una letra puede empezar antes: «0 → A». */
function primeroDeSuRenglon<T extends Trozo>(trozos: readonly T[], letra: number): T {
  const [, , , tam = 0, , y = 0] = trozos[letra]!.transform;
  let primero = letra;
  while (primero > 0 && Math.abs(trozos[primero - 1]!.transform[5]! - y) < 0.6 * tam) primero -= 1;
  return trozos[primero]!;
}

function comoTrozos<T extends Trozo>({ raya, punta, destino, rotulo }: DePie<T>): readonly T[] {
  const tam = destino.transform[3]!;
  // The arrow takes the height of its label so that both share a line. Without one it goes to the
  // middle, lowered by a quarter of a letter: from 12 to 36 with size 10, y is 21.5.
  const y = rotulo[0]?.transform[5] ?? (raya.abajo + raya.arriba) / 2 - tam / 4;
  const transform = destino.transform.with(4, raya.x - tam / 4).with(5, y);
  return [{ ...destino, str: punta, width: tam / 4, transform }, ...rotulo];
}
