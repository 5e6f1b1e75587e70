/** Lo que hay en una página a cada altura: en una con miles de letreros, mirarlos todos por cada raya tardaría minutos. */
export class PorAltura<T> {
  readonly #enOrden: readonly { readonly que: T; readonly y: number; readonly i: number }[];

  constructor(todo: readonly T[], alturaDe: (que: T) => number) {
    this.#enOrden = todo.map((que, i) => ({ que, y: alturaDe(que), i })).toSorted((una, otra) => una.y - otra.y);
  }

  /** Lo que está entre dos alturas, en el orden en que se pintó. */
  entre(desde: number, hasta: number): readonly T[] {
    const dentro = this.#enOrden.slice(this.#cuantosPorDebajoDe(desde), this.#cuantosPorDebajoDe(hasta));
    return dentro.toSorted((uno, otro) => uno.i - otro.i).map(({ que }) => que);
  }

  #cuantosPorDebajoDe(y: number): number {
    let [desde, hasta] = [0, this.#enOrden.length];
    while (desde < hasta) {
      const medio = (desde + hasta) >> 1;
      if (this.#enOrden[medio]!.y < y) desde = medio + 1;
      else hasta = medio;
    }
    return desde;
  }
}
