import type { Punto } from "./trazados.ts";

interface Caja {
  readonly x: number;
  readonly fin: number;
  readonly abajo: number;
  readonly arriba: number;
}

type Numeros = [desde: number, hasta: number, pie: number, techo: number];

/** Lo que ocupa más no está cerca de nada: hay documentos en los que una letra dice medir kilómetros. */
const CASILLAS = 10_000;

/** Dice lo que hay cerca de un punto sin mirar toda la página. */
export class Cuadricula<T> {
  readonly #casillas = new Map<string, T[]>();
  readonly #lado: number;

  constructor(lado: number) {
    this.#lado = lado;
  }

  poner(que: T, { x, fin, abajo, arriba }: Caja): void {
    const [desde, hasta, pie, techo] = [x, fin, abajo, arriba].map((cuanto) => this.#numero(cuanto)) as Numeros;
    if ((hasta - desde + 1) * (techo - pie + 1) > CASILLAS) return;
    for (let i = desde; i <= hasta; i += 1) {
      for (let j = pie; j <= techo; j += 1) {
        const casilla = this.#casillas.get(`${i} ${j}`);
        if (casilla) casilla.push(que);
        else this.#casillas.set(`${i} ${j}`, [que]);
      }
    }
  }

  /** Lo que está a menos de una casilla, y algo de lo que está a menos de dos. */
  cercaDe([x, y]: Punto): readonly T[] {
    const [i, j] = [this.#numero(x), this.#numero(y)];
    const alrededor = [-1, 0, 1].flatMap((mas) => [-1, 0, 1].map((suya) => `${i + mas} ${j + suya}`));
    return [...new Set(alrededor.flatMap((casilla) => this.#casillas.get(casilla) ?? []))];
  }

  #numero(cuanto: number): number {
    return Math.floor(cuanto / this.#lado);
  }
}
