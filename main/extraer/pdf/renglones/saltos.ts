import { PIE } from "../../pies.ts";
import { acabanEnSuHora, sonDePortada } from "./centrados.ts";
import { empiezaOtraCuenta, seComentaDebajo } from "./cuentasSeguidas.ts";
import { empiezaOtraDefinicion, empiezaPorSuNombre } from "./definiciones.ts";
import { acabaLaFrase, empiezaEnMinuscula, FALTA_ALGO, RENGLON_DE_TEXTO, VARIAS_PALABRAS } from "./frase.ts";
import { acabaUnaEntrada, encabezaUnIndice, estaEnUnVocabulario, FIN_DE_INDICE, sigueSuEntrada } from "./indices.ts";
import type { LineaDePdf } from "./linea.ts";
import { RENGLONES_DE_COLUMNA } from "./margen.ts";
import { empiezaOtraOrden } from "./ordenesSeguidas.ts";
import { sigueSuParrafo } from "./parrafos.ts";
import { hablaUnPersonaje } from "./personajes.ts";
import { anchoDeLaPrimera } from "./primeraPalabra.ts";
import { PUNTO } from "./puntosDeLista.ts";
import { empiezaOtraReferencia } from "./referencias.ts";
import { cambiaLaSangria } from "./sangrias.ts";
import { estaSinAcabar, vaTanJunto } from "./sinAcabar.ts";

/** Lo que va en su renglón por lo que es, aunque el de antes llegue al borde. */
const EMPIEZAN_OTRA_COSA: readonly ((lineas: readonly LineaDePdf[], i: number, margen: number) => boolean)[] = [
  estaEnUnVocabulario,
  acabaUnPie,
  empiezaOtraCuenta,
  empiezaOtraReferencia,
  pideOtroDato,
  empiezaOtraDefinicion,
  empiezaOtraOrden,
  hablaUnPersonaje,
  cambiaLaSangria,
];

/**
 * Si la línea se acaba ahí porque su autor quiso y no porque llegara al borde: la primera palabra de la siguiente habría
 * cabido detrás. Así se ve dónde termina cada párrafo, cada punto de una lista o cada renglón de una dirección.
 */
export function hayPuntoYAparte(lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [linea, siguiente] = [lineas[i], lineas[i + 1]];
  if (!linea || !siguiente || sigueSuParrafo(linea.piezas?.at(-1), siguiente.piezas?.[0])) return false;
  if (linea.esDeIndice || acabaUnaEntrada(lineas, i) || encabezaUnIndice(linea, siguiente)) return true;
  if (sigueSuEntrada(linea, siguiente)) return false;
  if (losSeparaUnaRaya(linea, siguiente) || acabanEnSuHora(linea, siguiente)) return true;
  if (estaSinAcabar(lineas, i)) return false;
  if (EMPIEZAN_OTRA_COSA.some((empieza) => empieza(lineas, i, margen))) return true;
  if (acabaComoLosDeAlLado(lineas, i) || sigueSuPunto(lineas, i)) return false;
  return acabaSuParrafo(lineas, i, margen) || cabiaDetras(lineas, i, margen);
}

/** La que alguien hizo con guiones, de lado a lado, para separar lo de encima de lo de debajo. */
const RAYA_ESCRITA = /^[–—-]{10,}$/;

/** También una de puntos separa dos apartados. */
const losSeparaUnaRaya = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  [linea, siguiente].some(({ texto }) => RAYA_ESCRITA.test(texto)) ||
  (/^[\s.]+$/.test(linea.texto) && /^\p{Lu}/u.test(siguiente.texto));

const RENGLONES_DE_UN_PIE = 10;

/** El pie de una figura va en letra algo menor que el párrafo que lo sigue, y puede llegar al borde. */
function acabaUnPie(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  if (linea.tam > 0.95 * siguiente.tam || !acabaLaFrase(linea) || !/^\p{Lu}/u.test(siguiente.texto)) return false;
  const anteriores = lineas.slice(Math.max(0, i + 1 - RENGLONES_DE_UN_PIE), i + 1);
  const suyas = anteriores.slice(anteriores.findLastIndex(({ tam }) => tam !== linea.tam) + 1);
  return suyas.some(({ texto }) => PIE.test(texto));
}

/** «Fecha: ………» */
const POR_RELLENAR = /: ?(?:…{3,}|\.{4,}|_{3,})$/;
/** «El hielo flota en el agua. ☐ V ☐ F» */
const CON_CASILLAS = /[☐☒][^☐☒]*[☐☒] ?[^\s☐☒]+$/;

/** En un impreso o en un test, cada cosa que hay que rellenar va en su renglón. */
function pideOtroDato(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  const dejaUnHueco = [POR_RELLENAR, CON_CASILLAS].some((una) => una.test(linea.texto));
  return (
    (dejaUnHueco || (acabaLaFrase(linea) && POR_RELLENAR.test(siguiente.texto))) && /^\p{Lu}/u.test(siguiente.texto)
  );
}

/** En un texto justificado, el renglón que acaba justo donde el de encima o el de debajo llega al borde. */
function acabaComoLosDeAlLado(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  // «5 es menor que 9» y «5 es menor que 8» miden lo mismo, y son dos pasos.
  const sinCifras = ({ texto }: LineaDePdf) => texto.replace(/\d/g, "");
  const igualDeLarga = (otra: LineaDePdf | undefined) =>
    otra !== undefined &&
    sinCifras(otra) !== sinCifras(linea) &&
    Math.min(linea.texto.length, otra.texto.length) > 25 &&
    Math.abs(otra.fin - linea.fin) < 0.05 * linea.tam;
  // Dos puntos pueden medir lo mismo: «openssl 0.9 o posterior» y «libxml2 2.6 o posterior».
  const esOtroPunto =
    PUNTO.test(linea.texto) && /^\p{Lu}/u.test(siguiente.texto) && siguiente.x < linea.x + 0.5 * linea.tam;
  const estaLleno = (!esOtroPunto && igualDeLarga(lineas[i - 1])) || igualDeLarga(siguiente);
  // Dos renglones cortos que no se siguen pueden acabar a la vez por casualidad; tres, no.
  const puedeSeguir = () =>
    linea.texto.length > RENGLON_DE_TEXTO ||
    /^\p{Ll}/u.test(siguiente.texto) ||
    FALTA_ALGO.test(linea.texto) ||
    /[,-]$/.test(linea.texto) ||
    lineas.slice(Math.max(0, i - 2), i + 3).filter(igualDeLarga).length > 1;
  return estaLleno && puedeSeguir();
}

/** En una diapositiva los renglones son cortos, y el de un punto puede partirse mucho antes que los demás de su columna. */
function sigueSuPunto(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  const estaDebajo = linea.y > siguiente.y && linea.y - siguiente.y < 1.6 * siguiente.tam;
  const quedaAMedias = /(?:,| [+−=→])$/.test(linea.texto)
    ? /^[\p{L}\d.(]/u.test(siguiente.texto)
    : !acabaLaFrase(linea) && /^[(\p{Ll}]/u.test(siguiente.texto) && !seComentaDebajo(linea, siguiente);
  if (!estaDebajo || !quedaAMedias || linea.paso || siguiente.paso) return false;
  const desde = lineas.findLastIndex(({ x }, j) => j <= i && Math.abs(x - siguiente.x) > 0.1 * siguiente.tam);
  const punto = lineas[desde];
  const entra = (siguiente.x - (punto?.x ?? Infinity)) / siguiente.tam;
  const esSuyo = PUNTO.test(punto?.texto ?? "") && entra > 0.5 && entra < 3;
  return esSuyo && !esOtroEjemplo(lineas.slice(desde, i + 1), siguiente);
}

/** Detrás de los dos puntos, cada orden de ejemplo va en su renglón, con sitio de sobra en él para toda la siguiente. */
function esOtroEjemplo(suyas: readonly LineaDePdf[], { x, fin, tam }: LineaDePdf): boolean {
  const [linea, margen] = [suyas.at(-1)!, Math.max(...suyas.map((una) => una.fin))];
  const losPresenta = suyas.some(({ texto }) => texto.endsWith(":"));
  return losPresenta && linea.fin + (fin - x) + tam < margen && linea.fin - x < (margen - x) / 2;
}

function acabaSuParrafo(lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [linea, { texto }] = [lineas[i]!, lineas[i + 1]!];
  const empiezaOtra = (linea.texto.endsWith(":") ? /^(?!\p{Ll}{2})/u : /^[¿¡«(]?\p{Lu}/u).test(texto);
  return acabaLaFrase(linea) && empiezaOtra && seQuedaCorta(lineas, linea, margen);
}

/** En un texto justificado, lo único que no llega al margen es el último renglón de cada párrafo. */
function seQuedaCorta(lineas: readonly LineaDePdf[], { x, fin, tam }: LineaDePdf, margen: number): boolean {
  if (fin > margen - 0.5 * tam) return false;
  const faltan = lineas
    .filter((otra) => otra.tam === tam && !otra.paso && Math.abs(otra.x - x) < 3 * tam)
    .map((otra) => (margen - otra.fin) / tam);
  const llenos = faltan.filter((falta) => Math.abs(falta) < 0.1).length;
  return llenos > Math.max(RENGLONES_DE_COLUMNA, faltan.filter((falta) => falta >= 0.1 && falta < 4).length);
}

/** Si a la línea le sobraba sitio para la primera palabra de la siguiente. */
function cabiaDetras(lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  if (quedaEnSuSigno(linea) && !siguiente.texto.startsWith("=")) return false;
  const ensenaElMargen = esRotulo(linea, siguiente) || vaDebajoYDentro(linea, siguiente);
  const detras = (ensenaElMargen ? Math.max(margen, siguiente.fin) : margen) - linea.fin;
  const palabra = anchoDeLaPrimera(siguiente);
  const sobra = detras - palabra - 0.8 * linea.tam;
  const casiCabe = sobra > -0.5 * palabra && !FALTA_ALGO.test(linea.texto);
  if (casiCabe && empiezaPorSuNombre(siguiente)) return true;
  const aMedias = quedaAMedias(linea, siguiente);
  if (aMedias && sonDeUnaFrase(linea, siguiente) && [lineas[i - 1], siguiente].some(igualDeAncha(linea))) return false;
  if (!aMedias && sonDePortada(lineas, i, detras - sobra, detras)) return true;
  const holgura = aMedias ? 0.2 * (margen - linea.x) : vaDeCorrido(lineas, i) ? 0.5 * linea.tam : 0;
  return sobra > holgura || vaEntreCortados(lineas, i, margen);
}

/** Lo que sigue a un «=» puede no caber entero, y una página web lo baja sin partirlo. */
const quedaEnSuSigno = ({ texto }: LineaDePdf): boolean =>
  texto.length > RENGLON_DE_TEXTO && /\p{Ll}{2} \p{Ll}{2}.* [=≈<>≤≥+−·×]$/u.test(texto);

/** La que no cabe entera en una página web baja al renglón siguiente, por corta que sea su primera letra. */
const FORMULA = /^(?:[([{] ?\S{1,8}[ ,]|\p{L}(?:\S{0,2}|_\S+) [=∈<>≤≥∪∩⊂⊆×·→+−] )/u;

/** A la línea le falta una palabra o una fórmula, y la siguiente puede empezar por ella. */
function sigueDebajo(linea: LineaDePdf, siguiente: LineaDePdf): boolean {
  const sigueEnFormula =
    /\p{Ll} \p{Ll}+$/u.test(linea.texto) && FORMULA.test(siguiente.texto) && siguiente.x < linea.x + 3 * linea.tam;
  return !siguiente.paso && (FALTA_ALGO.test(linea.texto) || sigueEnFormula);
}

const quedaAMedias = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  sigueDebajo(linea, siguiente) ||
  (linea.texto.length > RENGLON_DE_TEXTO && /\p{L}{3},$/u.test(linea.texto)) ||
  (empiezaEnMinuscula(siguiente) && !/(?:[.:;?!]|:=)$/.test(linea.texto));

const CON_PALABRAS = /^[\p{L}\p{M}\d\s.,;:'"’‘“”«»()_–-]+$/u;

const sonDeUnaFrase = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  (linea.texto.length > RENGLON_DE_TEXTO && CON_PALABRAS.test(linea.texto) && /^\p{Ll}{2}/u.test(siguiente.texto)) ||
  (linea.texto.length > RENGLON_DE_TEXTO / 2 && sigueDebajo(linea, siguiente));

/** El texto que rodea una figura es más estrecho que el de la página, y sus renglones acaban todos por el mismo sitio. */
const igualDeAncha =
  ({ x, fin, tam }: LineaDePdf) =>
  (otra: LineaDePdf | undefined) =>
    otra !== undefined && Math.abs(otra.x - x) < tam && Math.abs(otra.fin - fin) < 0.1 * (fin - x);

/**
 * En un texto sin justificar, no se sabe al milímetro si la palabra siguiente cabía, y dos renglones de prosa sin su punto se
 * siguen, si no van más separados que los demás. El primero también puede ser el de un punto de una lista.
 */
function vaDeCorrido(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  const cuelgaDeSuPunto = PUNTO.test(linea.texto) && siguiente.x > linea.x + 0.5 * linea.tam;
  return (
    linea.texto.length > RENGLON_DE_TEXTO &&
    (/^\p{Ll}/u.test(linea.texto) || cuelgaDeSuPunto) &&
    !acabaLaFrase(linea) &&
    vaTanJunto(lineas, i) &&
    [linea, siguiente].every(({ texto, paso }) => !paso && VARIAS_PALABRAS.test(texto))
  );
}

/** Lo que explica una opción, más adentro que ella, llega hasta donde ella podía llegar. */
const vaDebajoYDentro = (linea: LineaDePdf, { texto, x, y, tam }: LineaDePdf): boolean =>
  !FIN_DE_INDICE.test(texto) && y < linea.y - 0.8 * tam && x > linea.x + 1.5 * tam && x < linea.fin;

/** El título de un recuadro, en letra algo más grande que lo que lleva debajo, no enseña él solo dónde está el margen. */
const esRotulo = (linea: LineaDePdf, siguiente: LineaDePdf) =>
  linea.tam > 1.03 * siguiente.tam &&
  Math.abs(linea.x - siguiente.x) < 0.5 * linea.tam &&
  [linea, siguiente].every(({ texto }) => /^\p{Lu}.*\p{L}{3}/u.test(texto));

/**
 * El renglón más largo de una lista sin viñetas llega al borde, pero los que tiene al lado se cortaron a propósito. El pie de una
 * figura sigue debajo.
 */
function vaEntreCortados(lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  const seCorto = (cual: number) => {
    const [una, otra] = [lineas[cual], lineas[cual + 1]];
    if (!una || una.tam !== linea.tam || Math.abs(una.x - linea.x) > 1 || acabaLaFrase(una)) return false;
    return !otra || una.fin + anchoDeLaPrimera(otra) + 0.8 * una.tam < margen;
  };
  return (
    /^\p{Lu}\S* .{8}/u.test(siguiente.texto) &&
    (!PIE.test(linea.texto) || PIE.test(siguiente.texto)) &&
    Math.abs(siguiente.x - linea.x) < 1 &&
    !/[.,:;!?]$/.test(linea.texto) &&
    !FALTA_ALGO.test(linea.texto) &&
    seCorto(i + 1) &&
    (seCorto(i - 1) || seCorto(i + 2))
  );
}
