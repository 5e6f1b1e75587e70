import type { PDFPageProxy } from "unpdf/pdfjs";

/** Lo que el lector de PDF sabe de una fuente; de ninguna lo sabe todo. */
export interface Fuente {
  /** «ABCDEF+CMR10». */
  readonly name?: string;
  readonly type?: string;
  /** Cada signo es un dibujo. */
  readonly isType3Font?: boolean;
  /** Los dibujos, si lo son. */
  readonly charProcOperatorList?: ReadonlyMap<string, { readonly argsArray: readonly unknown[] }>;
  readonly fontMatrix?: ArrayLike<number>;
  readonly widths?: Readonly<Record<number, number>>;
  readonly defaultWidth?: number;
  /** Cómo se llama el signo que hay en cada sitio, si el documento lo dice. */
  readonly differences?: ReadonlyMap<number, string>;
}

/** Las fuentes llegan con los dibujos de su página; la que está estropeada no llega. */
export const fuenteDe = ({ commonObjs }: PDFPageProxy, letra: string): Fuente | null =>
  commonObjs.has(letra) ? (commonObjs.get(letra) as Fuente | null) : null;

/** En letras, la medida en que una fuente dice lo que ocupan sus signos. */
export const medidaDeFuente = (fuente: Fuente | null): number =>
  (fuente?.isType3Font && fuente.fontMatrix?.[0]) || 0.001;
