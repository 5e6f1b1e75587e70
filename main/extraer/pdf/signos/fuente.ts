import type { PDFPageProxy } from "unpdf/pdfjs";
import type { Matriz } from "../giro.ts";
import { fuenteDeTex } from "./letrasDeTex.ts";

/** Lo que el lector de PDF sabe de una fuente; de ninguna lo sabe todo. */
export interface Fuente {
  /** «ABCDEF+CMR10». */
  readonly name?: string;
  readonly type?: string;
  /** Cada letra se escribe con el número de su dibujo. */
  readonly composite?: boolean;
  /** No viene en el documento, o está estropeada. */
  readonly missingFile?: boolean;
  /** Cada signo es un dibujo. */
  readonly isType3Font?: boolean;
  /** Los dibujos, si lo son. */
  readonly charProcOperatorList?: ReadonlyMap<string, { readonly argsArray: readonly unknown[] }>;
  readonly fontMatrix?: ArrayLike<number>;
  readonly widths?: Readonly<Record<number, number>>;
  /** En la medida de esos anchos, lo que mide una letra, si el documento no lo dice bien. */
  readonly letra?: number;
  readonly defaultWidth?: number;
  /** Cómo se llama el signo que hay en cada sitio, si el documento lo dice. */
  readonly differences?: ReadonlyMap<number, string>;
  /** Cómo se llaman los demás. */
  readonly defaultEncoding?: readonly string[];
  /** Sus signos no son los de un texto. */
  readonly isSymbolicFont?: boolean;
  /** El sitio que tenía en su fuente el signo que hay en cada uno, si alguien los ha cambiado. */
  readonly sitios?: ReadonlyMap<number, number> | undefined;
}

/** Una hecha de dibujos puede no tener nombre: el lector la llama así. */
const SIN_NOMBRE = "Type3";
const reconocidas = new WeakMap<Fuente, Fuente>();

/** Las fuentes llegan con los dibujos de su página; la que está estropeada no llega. */
export function fuenteDe({ commonObjs }: PDFPageProxy, letra: string): Fuente | null {
  const fuente = commonObjs.has(letra) ? (commonObjs.get(letra) as Fuente | null) : null;
  if (fuente?.name !== SIN_NOMBRE) return fuente;
  if (!reconocidas.has(fuente)) reconocidas.set(fuente, reconocer(fuente));
  return reconocidas.get(fuente)!;
}

/** El lector no distingue las de un documento que las llama igual, como la cursiva y la redonda. */
export function seLlamanIgual(pagina: PDFPageProxy, una: string, otra: string): boolean {
  if (una === otra) return true;
  const nombre = fuenteDe(pagina, una)?.name;
  return Boolean(nombre) && nombre === fuenteDe(pagina, otra)?.name;
}

function reconocer(fuente: Fuente): Fuente {
  const { isType3Font, charProcOperatorList, fontMatrix, widths, defaultWidth, differences } = fuente;
  const sitios = sitiosDeAntes(differences);
  const anchos = Object.fromEntries(
    Object.entries(widths ?? {}).map(([sitio, ancho]) => [sitios?.get(Number(sitio)) ?? sitio, ancho]),
  );
  const { name = SIN_NOMBRE, letra = 0 } = fuenteDeTex(anchos, fontMatrix?.[0]) ?? {};
  const estaBienMedida = Math.abs(letra * fontMatrix![0]! - 1) < 0.3;
  const suya = { name, isType3Font, charProcOperatorList, fontMatrix, widths, defaultWidth, differences, sitios };
  return { ...suya, ...(letra > 0 && !estaBienMedida && { letra }) } as Fuente;
}

/**
 * Al pasar a PDF un PostScript de TeX, Acrobat pone donde caben los signos que no son letras, y llama a cada uno por el
 * sitio que dejó: el «5» puede estar en el 3. Si todos se llaman por su orden, no dicen cuáles son.
 */
function sitiosDeAntes(differences: Fuente["differences"]): Fuente["sitios"] {
  const nombres = [...(differences ?? [])];
  // Otros programas llaman «?» al primero de todos, y no cambian ninguno.
  const cambiados = nombres.filter(([sitio, nombre]) => nombre !== (sitio === 0 ? "?" : String.fromCharCode(sitio)));
  const dicenCuales = cambiados.some(([sitio, nombre]) => !/^\d$/.test(nombre) || Math.abs(Number(nombre) - sitio) > 1);
  if (!dicenCuales || !nombres.every(([, nombre]) => /^(?:.|;;)$/s.test(nombre))) return undefined;
  // Al primero de todos, que no se puede escribir, lo llama «;», y al punto y coma, «;;».
  return new Map(nombres.map(([sitio, nombre]) => [sitio, nombre === ";" ? 0 : nombre.charCodeAt(0)]));
}

/** Cómo llama el documento al signo que hay en un sitio, si lo dice, o si los tiene todos donde un texto de Windows o de Mac. */
export function nombreDelSigno({ type, differences, defaultEncoding, isSymbolicFont }: Fuente, sitio: number): string {
  const deWindows = defaultEncoding?.[0xe1] === "aacute";
  const deMac = defaultEncoding?.[0xe1] === "periodcentered";
  // De una fuente de signos que no dice nada, el lector supone que es de Mac.
  const loDice = isSymbolicFont === false ? deWindows || deMac : deWindows && type === "Type1";
  return differences?.get(sitio) ?? ((loDice && defaultEncoding?.[sitio]) || "");
}

/** En letras, la medida en que una fuente dice lo que ocupan sus signos. */
export const medidaDeFuente = (fuente: Fuente | null): number =>
  fuente?.letra ? 1 / fuente.letra : fuente?.fontMatrix?.[0] || 0.001;

/** Si es de las que van hechas de dibujos y sin nombre. */
export const estaDibujada = (fuente: Fuente | null): boolean =>
  Boolean(fuente?.isType3Font && !fuente.name?.includes("+"));

/** Cuántas veces es una letra más grande de lo que dice el documento, que a las dibujadas puede darles cualquier tamaño. */
export const aumentoDe = (fuente: Fuente | null): number => (fuente?.letra ?? 0) * (fuente?.fontMatrix?.[0] ?? 0) || 1;

/**
 * En una fuente que dice medir cien veces menos, al lector le parece un espacio lo que se apartan dos letras de una palabra,
 * «mo de»: los de verdad llegan aparte.
 */
export const sinEspaciosFalsos = (fuente: Fuente | null, texto: string): string =>
  aumentoDe(fuente) > DIMINUTA && texto.trim() ? texto.replaceAll(" ", "") : texto;
const DIMINUTA = 5;

/** El sitio de un signo, con la letra de su tamaño y derecha: las dibujadas pueden estarlo boca abajo. */
export function enderezar(fuente: Fuente | null, sitio: Matriz): Matriz {
  if (!estaDibujada(fuente)) return sitio;
  const [a, b, c, d, x, y] = sitio;
  const aumento = aumentoDe(fuente);
  if (aumento !== 1) return [a * aumento, b * aumento, -b * aumento, a * aumento, x, y];
  return a * d < b * c ? [a, b, -c, -d, x, y] : sitio;
}
