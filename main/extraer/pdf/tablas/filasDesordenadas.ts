import { finDe, type Trozo, xDe, yDe } from "../trozo.ts";

/** Un renglón con su número o con su punto tiene menos. */
const CELDAS = 3;
const FILAS = 3;
/** Una fila se pinta seguida, aunque sus celdas lleven varios renglones. */
const TROZOS_DE_UNA_FILA = 60;

/**
 * Los programas que hacen listados pintan cada fila, y la página, por el orden en que se pusieron sus campos: una fila puede
 * acabar por su primera celda, o ir de la última a la primera. Si les pasa a varias, todo vuelve a donde se ve.
 */
export function ordenarFilas<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const escritos = trozos.filter(({ str }) => str.trim());
  const desordenadas = new Map<number, number>();
  for (const i of escritos.keys()) {
    const desde = i > 0 && xDe(escritos[i]!) < xDe(escritos[i - 1]!) ? dondeEmpiezaSuFila(escritos, i) : -1;
    if (desde !== -1) desordenadas.set(desde, i);
  }
  if (desordenadas.size < FILAS) return trozos;
  const filas: T[][] = [];
  for (let i = 0; i < escritos.length;) {
    const fila = escritos.slice(i, (desordenadas.get(i) ?? i) + 1);
    if (fila.length === 1 && cuelgaDe(filas.at(-1)?.at(-1), fila[0]!)) filas.at(-1)!.push(fila[0]!);
    else filas.push(ponerCeldas(fila));
    i += fila.length;
  }
  return filas
    .toSorted(([una], [otra]) => (estanALaPar(una!, otra!) ? xDe(una!) - xDe(otra!) : yDe(otra!) - yDe(una!)))
    .flat();
}

/** La llamada a una nota va con la palabra que tiene delante, aunque esté más arriba que su renglón. */
const cuelgaDe = (palabra: Trozo | undefined, trozo: Trozo): boolean =>
  palabra !== undefined &&
  /^\s*(?:[\d,]+|[*†‡§®™]+)\s*$/.test(trozo.str) &&
  tamDe(trozo) < 0.9 * tamDe(palabra) &&
  Math.abs(yDe(trozo) - yDe(palabra)) < 0.6 * tamDe(palabra) &&
  Math.abs(xDe(trozo) - finDe(palabra)) < 0.5 * tamDe(palabra);

/** De izquierda a derecha, cada una con sus demás renglones, que se pintan detrás del primero. */
function ponerCeldas<T extends Trozo>(fila: readonly T[]): T[] {
  const celdas: T[][] = [];
  for (const trozo of fila) {
    if (!celdas[0] || estanALaPar(trozo, fila[0]!)) celdas.push([trozo]);
    else celdas.at(-1)!.push(trozo);
  }
  return celdas.toSorted(([una], [otra]) => xDe(una!) - xDe(otra!)).flat();
}

/** También lo escrito de lado tiene su letra. */
export const tamDe = ({ transform }: Trozo): number => Math.hypot(transform[2]!, transform[3]!);

export const estanALaPar = (una: Trozo, otra: Trozo): boolean => Math.abs(yDe(una) - yDe(otra)) < 0.25 * tamDe(una);

/** El primero que se pintó en la fila que acaba con éste, si todo lo demás de ella queda a su derecha. */
function dondeEmpiezaSuFila(escritos: readonly Trozo[], i: number): number {
  const trozo = escritos[i]!;
  const baja = (otro: Trozo) => (yDe(trozo) - yDe(otro)) / trozo.transform[3]!;
  let desde = i;
  while (desde > 0 && i - desde < TROZOS_DE_UNA_FILA && baja(escritos[desde - 1]!) > -0.25) desde -= 1;
  while (baja(escritos[desde]!) > 0.25) desde += 1;
  const suyos = escritos.slice(desde, i);
  const fila = suyos.filter((otro) => baja(otro) < 0.25).toSorted((una, otra) => xDe(una) - xDe(otra));
  const huecos = [trozo, ...fila].flatMap((otro, j) => {
    const hueco = { x: xDe(otro) + otro.width, fin: fila[j] ? xDe(fila[j]) : -Infinity };
    return hueco.fin - hueco.x > otro.transform[3]! ? [hueco] : [];
  });
  // La columna de la izquierda, pintada detrás de la otra, sigue a la altura de sus renglones.
  const siguiente = escritos.slice(i + 1, i + TROZOS_DE_UNA_FILA).find((otro) => Math.abs(baja(otro)) > 0.25);
  const sigueAlLado = siguiente && baja(siguiente) > 0 && baja(siguiente) < Math.max(...suyos.map(baja)) + 0.25;
  const vaDelante = fila[0] && xDe(fila[0]) >= xDe(trozo) + trozo.width;
  const esFila = vaDelante && huecos.length >= CELDAS - 1 && !sigueAlLado;
  // Una página web pinta los exponentes detrás de sus letras, y la integral, detrás de todo: entre «e» y «dt» no hay un hueco.
  const deCerca = escritos.slice(Math.max(0, desde - TROZOS_DE_UNA_FILA), i + TROZOS_DE_UNA_FILA);
  const seLlena = ({ x, fin }: (typeof huecos)[number]) =>
    deCerca.some((otro) => xDe(otro) > x - 1 && xDe(otro) + otro.width < fin + 1 && Math.abs(baja(otro)) < 0.9);
  return esFila && huecos.filter((hueco) => !seLlena(hueco)).length >= CELDAS - 1 ? desde : -1;
}
