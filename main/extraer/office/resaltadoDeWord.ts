import { sinSuLetra } from "../respuestas.ts";

const HABLA_DE_NEGRITA = /(?<!\p{L})(?:en|in|amb) (?:letra )?(?:negrita|negreta|bold)/iu;
const DICE_ALGO = /[\p{L}\d]/u;

/** Si un párrafo o una celda van enteros resaltados, menos la letra de una opción. */
export class Resaltado {
  readonly #hablaDeNegrita: boolean;
  #marcas = 0;
  #sinMarcar = "";
  /** Lo mismo, sólo con lo que siempre quiere decir algo: el rotulador, y los colores y la negrita de los que habla el documento. */
  #rotuladas = 0;
  #sinRotular = "";
  #hayAlgoRotulado = false;

  constructor(documento: string) {
    this.#hablaDeNegrita = HABLA_DE_NEGRITA.test(documento);
  }

  marcar(nombre: string, abre: boolean): void {
    const una = abre ? 1 : -1;
    this.#marcas += una;
    if (nombre === "mark" || (nombre === "strong" && this.#hablaDeNegrita)) this.#rotuladas += una;
  }

  escribir(texto: string): void {
    if (this.#marcas === 0) this.#sinMarcar += texto;
    if (this.#rotuladas === 0) this.#sinRotular += texto;
    else this.#hayAlgoRotulado ||= DICE_ALGO.test(texto);
  }

  empezar(): void {
    this.#sinMarcar = "";
    this.#sinRotular = "";
    this.#hayAlgoRotulado = false;
  }

  get vaEntero(): boolean {
    return !DICE_ALGO.test(sinSuLetra(this.#sinMarcar));
  }

  get vaRotulado(): boolean {
    return this.#hayAlgoRotulado && !DICE_ALGO.test(sinSuLetra(this.#sinRotular));
  }
}

/** Lo que un renglón lleva delante de lo que dice: su sangría y su marca. */
const MARCA = /^ *(?:(?:-|\d{1,3}[.)]|\(?[a-z][.)]-?) +)*/i;

/** «Lo que está en amarillo entra en el examen» puede ser una frase entera. Si lo está casi todo, no dice nada. */
export function destacarRotulados(bloques: readonly string[], rotulados: ReadonlySet<number>): readonly string[] {
  if (rotulados.size > bloques.length / 2) return bloques;
  return bloques.map((bloque, i) =>
    !rotulados.has(i) || /^#|\*\*|^(?:```|~~~~)/.test(bloque)
      ? bloque
      : bloque.replace(/[^\n]+/g, (renglon) => {
          const [marca] = MARCA.exec(renglon)!;
          return renglon.slice(marca.length).replace(/^.*\S/, (dicho) => `${marca}**${dicho}**`);
        }),
  );
}
