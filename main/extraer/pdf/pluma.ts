import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { type Matriz, mover } from "./giro.ts";
import { largoDe, nombreDe } from "./signosEnBlanco.ts";

const SIN_MOVER: Matriz = [1, 0, 0, 1, 0, 0];

interface Letra {
  readonly unicode: string;
  readonly width: number;
}

/** Un signo que el lector toma por un espacio, con cuántas letras hay escritas delante. */
export interface Perdido {
  readonly str: string;
  readonly fontName: string;
  readonly transform: readonly number[];
  readonly width: number;
  readonly escritas: number;
}

/** Dónde acaba lo último que se ha escrito en una página, según se pinta. */
export class Pluma {
  fin = -Infinity;
  /** Las llaves y las barras altas de LaTeX, que están en el sitio del tabulador y de los saltos de línea. */
  readonly perdidos: Perdido[] = [];
  readonly #pagina: PDFPageProxy;
  #renglon = SIN_MOVER;
  #letra = "";
  #tam = 0;
  #escritas = 0;

  constructor(pagina: PDFPageProxy) {
    this.#pagina = pagina;
  }

  seguir(orden: number, datos: readonly unknown[] | null, matriz: Matriz): void {
    if (orden === OPS.beginText) this.#renglon = SIN_MOVER;
    if (orden === OPS.setFont) [this.#letra, this.#tam] = datos as readonly [string, number];
    if (orden === OPS.setTextMatrix) this.#renglon = Array.from(datos![0] as ArrayLike<number>) as unknown as Matriz;
    if (orden === OPS.moveText) {
      const [x, y] = datos as readonly [number, number];
      this.#renglon = mover(this.#renglon, [1, 0, 0, 1, x, y]);
    }
    if (orden === OPS.showText) this.#escribir(datos![0] as readonly (Letra | number | null)[], matriz);
  }

  #escribir(letras: readonly (Letra | number | null)[], matriz: Matriz): void {
    const deSignos = /(?:^|\+)cmex\d+$/i.test(nombreDe(this.#pagina, this.#letra) ?? "");
    let ancho = 0;
    const sitio = () => mover(matriz, mover(this.#renglon, [this.#tam, 0, 0, this.#tam, ancho, 0]));
    for (const letra of letras) {
      if (typeof letra === "number") ancho -= (letra * this.#tam) / 1000;
      if (!letra || typeof letra === "number") continue;
      const { unicode: str, width } = letra;
      if (deSignos && /^[\t-\r]$/.test(str)) {
        const transform = sitio();
        this.perdidos.push({
          str,
          fontName: this.#letra,
          transform,
          width: (width * transform[0]) / 1000,
          escritas: this.#escritas,
        });
      }
      this.#escritas += largoDe(str);
      ancho += (width * this.#tam) / 1000;
    }
    this.fin = sitio()[4];
  }
}

/** Los trozos de una página, con los signos perdidos entre ellos. */
export function ponerPerdidos<T extends Omit<Perdido, "escritas">>(
  trozos: readonly T[],
  perdidos: readonly Perdido[],
): readonly T[] {
  if (perdidos.length === 0) return trozos;
  let [escritas, puestos] = [0, 0];
  const todos: T[] = [];
  for (const trozo of trozos) {
    escritas += largoDe(trozo.str);
    // El que cae en medio de un trozo, o delante de él, no es de los de después.
    for (; trozo.str.trim() && perdidos[puestos] && perdidos[puestos]!.escritas < escritas; puestos++) {
      const { escritas: _, ...perdido } = perdidos[puestos]!;
      todos.push({ ...trozo, ...perdido });
    }
    todos.push(trozo);
  }
  return todos;
}
