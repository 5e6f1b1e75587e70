import { createHash } from "node:crypto";
import { leerObjeto } from "../../../comun/objetos.ts";
import { type ParteDeTexto, partirPorTitulos } from "../../../comun/texto/titulos.ts";
import type { ParteDeApuntes } from "./leerParteDeApuntes.ts";

// Los apuntes de un material mientras se escriben: sus partes y lo que ya se ha pagado de cada una. Se guarda con cada
// respuesta, para que cerrar el programa, un corte o una parada cuesten una parte como mucho.

export interface ParteEscrita {
  readonly apuntes: ParteDeApuntes;
  readonly modelo: string;
  readonly degradado: boolean;
  /** Los minutos de la clase que lleva, y los que se han quitado por inventados. */
  readonly marcas: { readonly quedan: number; readonly quitadas: number };
}

export interface Tramo extends Omit<ParteDeTexto, "texto"> {
  readonly escrita: ParteEscrita | null;
}

export interface Obra {
  /** La del texto del que sale: con otro, lo escrito ya no es de sus partes. */
  readonly huella: string;
  readonly tramos: readonly Tramo[];
}

const huellaDe = (texto: string): string => createHash("sha256").update(texto).digest("base64url");

const sinEscribir = ({ titulo, desde, hasta }: ParteDeTexto): Tramo => ({ titulo, desde, hasta, escrita: null });

export const empezarObra = (texto: string, largoDeParte: number): Obra => ({
  huella: huellaDe(texto),
  tramos: partirPorTitulos(texto, largoDeParte).map(sinEscribir),
});

/** La que se quedó a medias, si el texto sigue siendo el mismo. Sus partes son las de entonces, aunque ahora se corte distinto. */
export function retomarObra(guardada: string | null, texto: string): Obra | null {
  const { huella, tramos } = leerObjeto(guardada) as Partial<Obra>;
  return huella !== undefined && tramos && huella === huellaDe(texto) ? { huella, tramos } : null;
}

export const ponerEscrita = (obra: Obra, cual: number, escrita: ParteEscrita): Obra => ({
  ...obra,
  tramos: obra.tramos.with(cual, { ...obra.tramos[cual]!, escrita }),
});

/** Con menos, no es el material lo que no cabe. */
const LARGO_MINIMO = 8000;

/** Lo que no ha cabido en una respuesta cabe en dos; nada si ya es demasiado corto para partirlo. */
export function partirTramo(obra: Obra, cual: number, texto: string): Obra | null {
  const { desde, hasta, titulo } = obra.tramos[cual]!;
  if (hasta - desde < 2 * LARGO_MINIMO) return null;
  // Con la mitad justa saldrían tres: se corta por donde acaba un párrafo, que es antes.
  const trozos = partirPorTitulos(texto.slice(desde, hasta), Math.ceil(0.6 * (hasta - desde))).map((trozo) => ({
    ...sinEscribir(trozo),
    titulo: trozo.titulo || titulo,
    desde: desde + trozo.desde,
    hasta: desde + trozo.hasta,
  }));
  return { ...obra, tramos: obra.tramos.toSpliced(cual, 1, ...trozos) };
}

export const loQueFalta = ({ tramos }: Obra): Tramo[] => tramos.filter(({ escrita }) => escrita === null);

export const cuantasEscritas = ({ tramos }: Obra): number => tramos.filter(({ escrita }) => escrita !== null).length;

/** No lo hay mientras sólo hayan llegado la portada y el índice. */
export const hayAlgoQueLeer = ({ tramos }: Obra): boolean => tramos.some(({ escrita }) => escrita?.apuntes.apuntesMd);

/** De 0 a 1. */
export const parteHecha = (obra: Obra): number => 1 - loQueFalta(obra).length / obra.tramos.length;

/** Una clase no trae títulos: la parte se llama entonces como la ha llamado quien la ha leído. */
export const titulosDe = ({ tramos }: Obra): string[] =>
  tramos.map(({ titulo, escrita }, i) => titulo || escrita?.apuntes.titulo || `Parte ${i + 1}`);

export const titulosQueFaltan = (obra: Obra): string[] =>
  titulosDe(obra).filter((_, i) => obra.tramos[i]!.escrita === null);
