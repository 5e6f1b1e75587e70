import type { PDFPageProxy } from "unpdf/pdfjs";
import type { Contenido } from "../giro.ts";
import { type Fuente, fuenteDe } from "./fuente.ts";

interface Letra {
  unicode: string;
  readonly originalCharCode: number;
  readonly width: number;
}

/** «f_i», «T_h» o «ffl»: el nombre de un dibujo que es de varias letras. */
const NOMBRE_DE_UNIDAS = /^(?:\p{L}(?:_\p{L})+|f(?:f|f?[ijl]))$/u;

/** Cuántas veces ocupa lo que una «f», si el documento no lo llama de ninguna forma: una «i» suelta nunca es más ancha que ella. */
const ANCHO_DE_DOS = 1.6;
const ANCHO_DE_TRES = 2.4;

/** Las versalitas también llegan por una minúscula, y son más anchas, pero lo son todas. */
function tieneVersalitas(letras: readonly Letra[]): boolean {
  const anchos = new Map<string, number>();
  return letras.some(({ unicode, width }) => {
    const otro = anchos.get(unicode) ?? width;
    anchos.set(unicode, width);
    return /^[a-eg-hj-km-z]$/.test(unicode) && Math.abs(width - otro) > 0.05 * otro;
  });
}

/** Lo que ocupa la «f» de una fuente que no llama a sus letras de ninguna forma. */
const anchoDeF = ({ composite }: Fuente, letras: readonly Letra[]): number =>
  (composite && !tieneVersalitas(letras) && letras.find(({ unicode }) => unicode === "f")?.width) || Infinity;

/** Todo lo que es una letra de la que llega sólo el final. */
function entera({ unicode, originalCharCode, width }: Letra, fuente: Fuente, deF: number): string {
  const nombre = fuente.differences?.get(originalCharCode) ?? "";
  const letras = NOMBRE_DE_UNIDAS.test(nombre) ? nombre.replaceAll("_", "") : "";
  if (letras.endsWith(unicode)) return letras;
  const cuantas = !/^[il]$/.test(unicode) || width < ANCHO_DE_DOS * deF ? 0 : width < ANCHO_DE_TRES * deF ? 1 : 2;
  return "f".repeat(cuantas) + unicode;
}

/** De cada fuente, lo que es de verdad cada «i», cada «l»… en su orden. */
export type Alargadas = ReadonlyMap<string, ReadonlyMap<string, readonly string[]>>;

/**
 * Quien vuelve a guardar un PDF puede quedarse sólo con la última letra de las que van unidas: por «final», «Three» y «offices» llegan
 * «inal», «hree» y «oices». Quedan puestas enteras en lo que se pinta, y se devuelve dónde están.
 */
export function alargarUnidas(pagina: PDFPageProxy, pintadas: ReadonlyMap<string, readonly Letra[]>): Alargadas {
  const alargadas = new Map<string, ReadonlyMap<string, readonly string[]>>();
  for (const [nombre, letras] of pintadas) {
    const fuente = fuenteDe(pagina, nombre);
    if (!fuente) continue;
    const deF = anchoDeF(fuente, letras);
    const suyas = letras.map((letra) => {
      const llega = letra.unicode;
      return { letra, llega, es: llega.length === 1 ? entera(letra, fuente, deF) : llega };
    });
    const cortadas = new Set(suyas.flatMap(({ llega, es }) => (llega === es ? [] : [llega])));
    if (cortadas.size === 0) continue;
    // El lector da el mismo objeto cada vez que sale una letra.
    for (const { letra, es } of suyas) letra.unicode = es;
    // Las que llegan enteras también llevan una «i».
    const sueltas = suyas.flatMap(({ llega, es }) =>
      llega === es ? Array.from(llega.normalize("NFKC"), (letra) => [letra, letra] as const) : [[llega, es] as const],
    );
    const enSuOrden = Map.groupBy(
      sueltas.filter(([llega]) => cortadas.has(llega)),
      ([llega]) => llega,
    );
    alargadas.set(nombre, new Map([...enSuOrden].map(([llega, todas]) => [llega, todas.map(([, es]) => es)])));
  }
  return alargadas;
}

/** Los trozos de una página, con esas letras enteras. */
export function ponerAlargadas(trozos: Contenido, alargadas: Alargadas): Contenido {
  if (alargadas.size === 0) return trozos;
  const quedan = new Map(
    [...alargadas].map(([nombre, suyas]) => [nombre, new Map([...suyas].map(([llega, son]) => [llega, son.values()]))]),
  );
  return trozos.map((trozo) => {
    const suyas = "str" in trozo ? quedan.get(trozo.fontName) : undefined;
    if (!suyas || !("str" in trozo)) return trozo;
    return { ...trozo, str: trozo.str.replace(/\S/gu, (letra) => suyas.get(letra)?.next().value ?? letra) };
  });
}
