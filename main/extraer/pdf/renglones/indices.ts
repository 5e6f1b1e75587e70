import type { LineaDePdf } from "./linea.ts";

/** «gate – puerta de embarque», «take off: despegar». */
const PAREJA = /^[^–—=.,;:]{2,30} [–—=] [^–—=]{2,40}$|^[\p{L}\d][\p{L}\d ]{0,19}: .*[^,]$/u;

/** «luminancia, 76, 80–82», «LoG, véase filtro»: las del índice alfabético de un libro. */
const ENTRADA = /^[^.:;]{0,100}\p{L}{2}[^.:;]{0,100}, (?:\d{1,4}(?:[–-]\d{1,4})?|(?:see|v[ée]ase) .+)$/iu;

/**
 * En una lista de palabras con su significado, o con sus páginas, cada pareja va en su renglón, por corto que sea, y también la
 * letra por la que empiezan.
 */
export const estaEnUnVocabulario = (lineas: readonly LineaDePdf[], i: number): boolean =>
  encabezaSuLetra(lineas[i]!, lineas[i + 1]!) ||
  [i - 1, i].some((desde) => lineas.slice(Math.max(desde, 0), desde + 3).filter(esPareja).length === 3);

const encabezaSuLetra = ({ texto }: LineaDePdf, siguiente: LineaDePdf): boolean =>
  /^\p{Lu}$/u.test(texto) && (esPareja(siguiente) || FIN_DE_INDICE.test(siguiente.texto));

const esPareja = ({ texto, paso }: LineaDePdf) => PAREJA.test(texto) || (!paso && ENTRADA.test(texto));

const HASTA_SUS_PAGINAS = String.raw`(?:\.{4} |(?:\. ){2,})\d+(?:(?:, |–)\d+)*$`;
/** «. . . . 73, 123–125»: lo que queda de una entrada en el renglón de debajo. */
export const SOLO_SUS_PAGINAS = new RegExp(`^${HASTA_SUS_PAGINAS}`);
/** «\orden . . . 73, 123», o lo que queda de ella. */
const ENTRADA_DE_ORDEN = new RegExp(String.raw`^(?:\\\S+ )?${HASTA_SUS_PAGINAS}`);

/** «La célula . . . . . . 12», «Café .... 1,20 €» o «La célula ------ Pág. 12»: los puntos llevan al final de su renglón. */
export const FIN_DE_INDICE =
  /\.(?:\s*\.){3}\s*(?:\d+|[ivxlc]+)$| \.{4} .{1,40}$|^\d+(?:\.\d+)+ .*(?: \.){2,3} \d+$| [—–-]{2,} ?[Pp][Áá][Gg]\.? ?\d+(?:[–-]\d+)?$/;

/** «Contenido», en letra mayor, no es el principio de su primera entrada, aunque en su renglón no cupiera nada más. */
export const encabezaUnIndice = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  linea.tam > 1.3 * siguiente.tam &&
  siguiente.y < linea.y &&
  /^\p{Lu}\p{L}{2}/u.test(linea.texto) &&
  FIN_DE_INDICE.test(siguiente.texto);

/** «4. La célula animal y» «sus partes .... 3»: los puntos que llevan a su página no le dejaban sitio arriba. */
export const sigueSuEntrada = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  (SOLO_SUS_PAGINAS.test(siguiente.texto) ||
    (/^\d+(?:\.\d+)*\.? \p{L}/u.test(linea.texto) &&
      /^\p{Ll}/u.test(siguiente.texto) &&
      FIN_DE_INDICE.test(siguiente.texto))) &&
  siguiente.x > linea.x + 0.5 * linea.tam &&
  siguiente.y < linea.y &&
  linea.y - siguiente.y < 1.5 * linea.tam;

const CERCA = 12;
const cercaDe = (lineas: readonly LineaDePdf[], i: number) => lineas.slice(Math.max(0, i - CERCA), i + CERCA);

/** «note text.}, 2ff»: también puede acabar así la segunda mitad de una entrada. */
const SUS_PAGINAS = /\p{L}[^\d,]*(?:, \d{1,4}(?:ff?|[–-]\d{1,4})?)+$/u;
const ENTRADAS_DE_UN_INDICE = 5;

const acabaEnSusPaginas = ({ texto, paso }: LineaDePdf) => !paso && SUS_PAGINAS.test(texto);

/**
 * Cada entrada de un índice acaba en su página, aunque la siguiente cupiera detrás o ésta llegue al margen. Si es larga le caben
 * menos puntos, «Ángulos (dc) . 196», pero acaba donde las de alrededor. El punto de «la versión 2.0» es de su número.
 */
export function acabaUnaEntrada(lineas: readonly LineaDePdf[], i: number): boolean {
  const linea = lineas[i]!;
  if (FIN_DE_INDICE.test(linea.texto) || ENTRADA_DE_ORDEN.test(linea.texto)) return true;
  if (/\p{L}.*(?:(?<!\d)\. ?|\. )\d{1,4}$/u.test(linea.texto)) {
    const acabanIgual = (otra: LineaDePdf) => Math.abs(otra.fin - linea.fin) < 0.1 * linea.tam;
    return cercaDe(lineas, i).some((otra) => acabanIgual(otra) && FIN_DE_INDICE.test(otra.texto));
  }
  // La letra por la que empiezan las que lleva debajo va sola.
  const puedeSerlo = acabaEnSusPaginas(linea) || /^\p{Lu}$/u.test(linea.texto);
  return puedeSerlo && cercaDe(lineas, i).filter(acabaEnSusPaginas).length >= ENTRADAS_DE_UN_INDICE;
}
