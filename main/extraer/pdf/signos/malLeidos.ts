import type { PDFPageProxy } from "unpdf/pdfjs";
import type { LetraEnUso } from "./letraEnUso.ts";
import { cifraPorSuNombre, signoPorSuNombre } from "./nombresDeSignos.ts";
import type { Letra } from "./signosAltos.ts";
import { largoDe, SIN_SABER } from "./signosEnBlanco.ts";
import { llegaOtroPorEl } from "./signosPorSitio.ts";
import { signoDelEditor, signoPorSuNumero } from "./signosPorSuTrazo.ts";

/** Un signo que el lector toma por un espacio, con cuántas letras hay escritas delante. */
export interface Perdido {
  readonly str: string;
  readonly fontName: string;
  readonly transform: readonly number[];
  readonly width: number;
  readonly escritas: number;
}

/** El «1.» de la letra «f1» no es el «.» de la «f11». */
export const deSuLetra = (letra: string, signo: string): string => `${letra} ${signo}`;

const UNIDA = /^[\ufb00-\ufb04]$/;

/** El paréntesis más grande está en el sitio del espacio, y éste es otro igual. */
const PARENTESIS = "\u0010";

/** Los signos de una página que el lector da por otro, o por un hueco. */
export class MalLeidos {
  /** Los signos de LaTeX que están en el sitio del espacio, del tabulador y de los saltos de línea. */
  readonly perdidos: Perdido[] = [];
  /**
   * Los signos que llegan por otros, según su letra y el otro: los que el documento nombra y, en uno comprimido con
   * Ghostscript, los altos, que llegan todos como el primero. De éstos, su sitio en la fuente.
   */
  readonly iguales = new Map<string, string>();
  readonly #unidas: Perdido[] = [];
  /** Las letras que hacen, que cuando se ponen los signos perdidos ya están en su sitio. */
  #deUnidas = 0;
  /** Cuántas letras de cada fuente dibujada son de una palabra, menos las que no. */
  readonly #dePalabras = new Map<string, number>();
  readonly #pagina: PDFPageProxy;

  constructor(pagina: PDFPageProxy) {
    this.#pagina = pagina;
  }

  /**
   * Lo que las fuentes dibujadas de TeX tienen en el sitio de los saltos de línea: «ff», «fi» y «fl». En las de fórmulas,
   * que no escriben palabras, son otros signos, y no se sabe cuáles.
   */
  get unidas(): readonly Perdido[] {
    return this.#unidas.map((unida) =>
      this.#dePalabras.get(unida.fontName)! > 0 || unida.str > " " ? unida : { ...unida, str: SIN_SABER },
    );
  }

  contarPalabras(fontName: string, letras: readonly (Letra | number | null)[]): void {
    const texto = letras.map((letra) => (typeof letra === "number" ? " " : letra?.unicode)).join("");
    // oxlint-disable-next-line no-control-regex
    const seguidas = texto.match(/[\p{L}\v-\u000f]+/gu) ?? [];
    const suyas = seguidas.reduce((suma, { length }) => suma + (length > 2 ? length : -length), 0);
    this.#dePalabras.set(fontName, (this.#dePalabras.get(fontName) ?? 0) + suyas);
  }

  /** El signo que de verdad es lo que llega. Si el lector lo da por otro, o por un hueco, queda apuntado. */
  nombrar(letra: Letra, llega: Perdido, suya: LetraEnUso, porSuSitio: string | undefined, esAlto: boolean): string {
    const { str, fontName, escritas } = llega;
    const { fuente, deSignos, deFormula } = suya;
    const estaEnBlanco = /^[\v\f\r]$/.test(str);
    const deOtraForma = estaEnBlanco ? cifraPorSuNombre(fuente, letra.originalCharCode) : undefined;
    const suyo =
      signoPorSuNombre(fuente, letra) ??
      porSuSitio ??
      signoPorSuNumero(this.#pagina, fontName, letra) ??
      signoDelEditor(this.#pagina, fontName, letra) ??
      deOtraForma ??
      (deSignos && (str === "\0" || (str === " " && letra.originalCharCode > 0x20))
        ? String.fromCharCode(letra.originalCharCode)
        : undefined);
    const signo = suyo ?? str;
    if (suyo && str.trim()) {
      // El lector da el «µ» de las unidades por la letra griega, y las letras unidas, por separado.
      this.#llegaPor(fontName, /^[\u00b5\ufb00-\ufb04]$/.test(str) ? str.normalize("NFKC") : str, suyo);
      return signo;
    }
    if (((fuente?.isType3Font && !deFormula) || deOtraForma || UNIDA.test(signo)) && estaEnBlanco) {
      const unida = signo.normalize("NFKC");
      this.#unidas.push({ ...llega, str: unida });
      this.#deUnidas += largoDe(unida);
      return unida;
    }
    if (suyo || (deFormula && /^[\t-\r]$/.test(str)) || (deSignos && str === " " && esAlto)) {
      const perdido = !suyo && str === " " ? PARENTESIS : signo;
      this.perdidos.push({ ...llega, str: perdido, escritas: escritas + this.#deUnidas });
      // El perdido se pone con su nombre, por el que puede llegar otro: la barra de un determinante, y el pico de una llave.
      this.#llegaPor(fontName, perdido, perdido);
      return perdido;
    }
    if (str.trim() && llegaOtroPorEl(fuente, str)) this.#llegaPor(fontName, str, str);
    return signo;
  }

  #llegaPor(fontName: string, otro: string, signo: string): void {
    const suyo = deSuLetra(fontName, otro);
    this.iguales.set(suyo, (this.iguales.get(suyo) ?? "") + signo);
  }
}
