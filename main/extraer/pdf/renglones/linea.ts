import type { Raya, Sitio } from "../dibujos/trazados.ts";
import type { Pieza } from "../formulas/pieza.ts";
import type { AlMargen } from "../trozo.ts";

/** En qué celda, en qué párrafo o en qué fórmula está. */
type LoQueSeSabeDeSuSitio = Pick<Pieza, "celda" | "parrafo" | "cuerpo" | "renglon" | "alto">;

/** Un trozo de texto con su sitio en la página, tal como lo da el lector de PDF. */
export interface TrozoDePdf extends AlMargen, LoQueSeSabeDeSuSitio {
  readonly str: string;
  /** Matriz a, b, c, d, e, f: (c, d) da el tamaño de la letra y (e, f) el sitio. */
  readonly transform: readonly number[];
  readonly width?: number;
  readonly fontName?: string;
}

export interface LineaDePdf extends AlMargen {
  readonly texto: string;
  readonly tam: number;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  /** Está en el mismo renglón que la anterior, a su derecha y separada: otra celda, otra columna, el número de un índice. */
  readonly alLado: boolean;
  /** Acaba en el número de su página o de su fórmula, o es una cuenta, y la siguiente no la continúa. */
  readonly esDeIndice?: boolean;
  /** Es de una suma con su raya: lo que hay debajo es otro sumando, o lo que da. */
  readonly seSuma?: boolean;
  /** Lo que ocupa cada signo, si toda la línea es de letra de ancho fijo. */
  readonly paso: number | null;
  /** Lo que separa los renglones de los programas del documento, si es de uno. */
  readonly interlinea?: number | undefined;
  /** Dónde empieza el programa de antes, si puede ser el mismo. */
  readonly margen?: number;
  /** El del renglón de un programa, que no está en sus columnas. */
  readonly numero?: string | undefined;
  readonly enNegrita?: boolean;
  /** De la portada, y no es su título: quién lo hizo, dónde o cuándo. */
  readonly esFirma?: boolean;
  /** El del documento, aunque vaya en la letra de su texto. */
  readonly esTitulo?: boolean;
  /** La opción de un test que se distingue de las demás por su letra, su raya o su color. */
  readonly resaltada?: boolean;
  /** La celda de tabla en la que está, si el documento lo dice. */
  readonly celda?: number | undefined;
  /** Hasta dónde puede llegar, si está en un recuadro. */
  readonly borde?: number;
  /** En el recuadro de un esquema, si lo empieza, si sigue a la de antes o si va debajo de ella, en el mismo párrafo. */
  readonly enSuCaja?: "empieza" | "sigue" | "baja";
  /** Lo de al lado está en otro recuadro como el suyo. */
  readonly cierraSuCaja?: boolean;
  /** El recuadro con texto de corrido en que está, si tiene otro igual al lado. */
  readonly tarjeta?: Raya;
  /** Es un rótulo de un dibujo: lo que tiene al lado o debajo no hace con él una tabla. */
  readonly enUnDibujo?: boolean;
  /** El dibujo de trazos en el que está escrita. */
  readonly dibujo?: Sitio;
  /** Los trozos de los que sale, cada uno en su sitio. */
  readonly piezas?: readonly Pieza[] | undefined;
}

/** Si al final no es de un programa, va delante de lo que numera. */
export const conSuNumero = (linea: LineaDePdf): LineaDePdf =>
  linea.numero === undefined ? linea : { ...linea, numero: undefined, texto: `${linea.numero} ${linea.texto}`.trim() };
