import { OPS } from "unpdf/pdfjs";
import { type Matriz, mover } from "./giro.ts";

const SIN_MOVER: Matriz = [1, 0, 0, 1, 0, 0];

/** Dónde acaba lo último que se ha escrito en una página, según se pinta. */
export class Pluma {
  fin = -Infinity;
  #renglon = SIN_MOVER;
  #tam = 0;

  seguir(orden: number, datos: readonly unknown[] | null, matriz: Matriz): void {
    if (orden === OPS.beginText) this.#renglon = SIN_MOVER;
    if (orden === OPS.setFont) this.#tam = datos![1] as number;
    if (orden === OPS.setTextMatrix) this.#renglon = Array.from(datos![0] as ArrayLike<number>) as unknown as Matriz;
    if (orden === OPS.moveText) {
      const [x, y] = datos as readonly [number, number];
      this.#renglon = mover(this.#renglon, [1, 0, 0, 1, x, y]);
    }
    if (orden !== OPS.showText) return;
    const letras = datos![0] as readonly ({ readonly width: number } | number | null)[];
    const ancho = letras.reduce<number>((suma, una) => suma + (typeof una === "number" ? -una : (una?.width ?? 0)), 0);
    this.fin = mover(matriz, mover(this.#renglon, [1, 0, 0, 1, (ancho * this.#tam) / 1000, 0]))[4];
  }
}
