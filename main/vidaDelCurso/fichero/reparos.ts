const REPAROS_DICHOS = 50;
const LARGO_DE_LO_CITADO = 80;

/** Lo que se le va encontrando a un fichero, para decirlo todo de una vez. */
export class Reparos {
  readonly frases: string[] = [];

  poner(frase: string): void {
    if (this.frases.length < REPAROS_DICHOS) this.frases.push(frase);
  }

  /** Un texto que puede faltar. `sitio` dice de quién es: «Asignatura 2, tema 1: el apunte». */
  mirarTexto(valor: unknown, sitio: string, maximo: number): void {
    if (valor == null) return;
    if (typeof valor !== "string") this.poner(`${sitio} tiene que ser un texto.`);
    else this.mirarLargo(valor, sitio, maximo);
  }

  mirarLargo(texto: string, sitio: string, maximo: number): void {
    if (texto.length > maximo && texto.trim().length > maximo) this.poner(`${sitio} pasa de ${maximo} caracteres.`);
  }

  mirarNumero(valor: unknown, sitio: string, minimo: number, maximo: number): void {
    if (valor == null || (typeof valor === "number" && valor >= minimo && valor <= maximo)) return;
    this.poner(`${sitio} tiene que ser un número del ${minimo} al ${maximo}.`);
  }
}

/** Un texto del fichero dentro de una frase: quien lo escribió pudo poner ahí un libro entero. */
export function citar(valor: unknown, maximo = LARGO_DE_LO_CITADO): string {
  if (typeof valor === "number" || typeof valor === "boolean") return String(valor);
  if (typeof valor !== "string") return "?";
  return valor.length > maximo ? `${valor.slice(0, maximo).toWellFormed()}…` : valor;
}

export const recortado = (valor: unknown): string => (typeof valor === "string" ? valor.trim() : "");

type Ficha = Readonly<Record<string, unknown>>;

/** Lo que no es un objeto no tiene ningún campo. */
export const comoFicha = (valor: unknown): Ficha =>
  valor !== null && typeof valor === "object" && !Array.isArray(valor) ? (valor as Ficha) : {};
