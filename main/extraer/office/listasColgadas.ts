import { MARCA_DE_SANGRIA } from "./prepararWord.ts";

/** «a)» y «1.2.» no son listas de Markdown: son un párrafo más del punto en el que están. */
export const esMarcaDeMarkdown = (marca: string): boolean => /^(?:-|\d{1,9}[.)])$/.test(marca);

/** Lo que entra de más, en las medidas de Word, la lista que cuelga de otra. */
const ENTRA_DE_MAS = 200;

/** En párrafos. */
const LARGO_DE_RESPUESTA = 12;
const esOtroEnunciado = (bloque: string): boolean => /^(?:#|\d{1,3}[.)] )/.test(bloque);

interface Sitio {
  readonly cual: string;
  readonly entra: number;
}
const SIN_SITIO: Sitio = { cual: "", entra: 0 };

/** Las listas que para Word no están dentro de nada, pero son de un enunciado numerado a mano o de un punto de otra lista. */
export class ListasColgadas {
  readonly #bloques: string[];
  /** Lo que entra la lista abierta por su enunciado, y por el punto de otra. */
  #delEnunciado = 0;
  #deOtra = 0;
  /** De qué lista del documento es el punto abierto, y lo que entra. */
  #sitio = SIN_SITIO;
  /** Lo mismo del último que no colgaba de otro, y lo que ocupa su marca. */
  #deFuera = { ...SIN_SITIO, ancho: 0 };
  /** El último punto de un enunciado, por si otra lista sigue su cuenta detrás de una respuesta, y lo que entra lo que lleva dentro. */
  #ultimo = { numero: 0, delEnunciado: 0, dentro: 0, hasta: -1 };

  constructor(bloques: string[]) {
    this.#bloques = bloques;
  }

  get sangria(): number {
    return this.#delEnunciado + this.#deOtra;
  }

  abrirPunto(): void {
    this.#sitio = SIN_SITIO;
  }

  leerMarcador(id: string): void {
    if (!id.startsWith(MARCA_DE_SANGRIA)) return;
    const [cual = "", entra] = id.slice(MARCA_DE_SANGRIA.length).split(" ");
    this.#sitio = { cual, entra: Number(entra) };
  }

  /** Con «2. Indica…» escrito a mano y su lista debajo, Markdown haría de las dos una, y sus puntos parecerían otras preguntas. */
  colgarDelEnunciado(marca: string, vaTrasUnPunto: boolean): void {
    const escrito = vaTrasUnPunto ? "" : (this.#bloques.at(-1) ?? "");
    const enunciado = /^1[.)]$/.test(marca) ? /^\d{1,3}[.)] /.exec(escrito) : null;
    this.#delEnunciado = enunciado?.[0].length ?? 0;
    if (parseInt(marca, 10) === this.#ultimo.numero + 1) this.#seguirSuCuenta();
  }

  /** Lo que hay en medio es la respuesta del punto de antes, si no es otra pregunta. */
  #seguirSuCuenta(): void {
    const { delEnunciado, dentro, hasta } = this.#ultimo;
    const cuantos = this.#bloques.length - hasta;
    if (hasta === -1 || cuantos === 0 || cuantos > LARGO_DE_RESPUESTA) return;
    const respuesta = this.#bloques.slice(hasta);
    if (respuesta.some(esOtroEnunciado)) return;
    this.#delEnunciado = delEnunciado;
    this.#bloques.splice(hasta, cuantos, ...respuesta.map((uno) => uno.replace(/^(?=.)/gm, " ".repeat(dentro))));
  }

  colgarDeOtra(marca: string): void {
    const { cual, entra } = this.#sitio;
    const { cual: deFuera, entra: entraba, ancho } = this.#deFuera;
    const cuelga = deFuera !== "" && cual !== "" && deFuera !== cual && entra > entraba + ENTRA_DE_MAS;
    this.#deOtra = cuelga ? ancho : 0;
    if (!cuelga && esMarcaDeMarkdown(marca)) this.#deFuera = { cual, entra, ancho: marca.length + 1 };
  }

  apuntarPunto(marca: string, sangria: number): void {
    if (this.#delEnunciado === 0 || !/^\d/.test(marca)) return;
    const [numero, dentro] = [parseInt(marca, 10), this.#delEnunciado + sangria];
    this.#ultimo = { numero, delEnunciado: this.#delEnunciado, dentro, hasta: -1 };
  }

  cerrar(): void {
    this.#ultimo = { ...this.#ultimo, hasta: this.#delEnunciado > 0 ? this.#bloques.length : -1 };
    this.#deFuera = { ...SIN_SITIO, ancho: 0 };
    this.#delEnunciado = 0;
    this.#deOtra = 0;
  }
}
