import type { LineaDePdf } from "../renglones/linea.ts";
import { acabaLaFrase } from "../renglones/frase.ts";
import { anchoDeLaPrimera } from "../renglones/primeraPalabra.ts";
import { losSeparaUnQuebrado } from "./huecoEntreRenglones.ts";

/** Si en un manual o en una chuleta el renglón es de otra orden: pegada a lo que hace la de antes, parecería que lo hace ella. */
export function empiezaOtraOrden(
  lineas: readonly LineaDePdf[],
  i: number,
  { margen, salto }: { readonly margen: number; readonly salto: number },
): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1]!, lineas[i]!, lineas[i + 1]];
  return (
    empiezaUnaDefinicion(anterior, linea, siguiente) ||
    encabezaUnaFuncion(anterior, linea) ||
    empiezaOtraExplicacion(lineas, i, margen) ||
    cuelgaDeOtra(anterior, linea, siguiente) ||
    vuelveALasDosColumnas(lineas, i) ||
    vuelveASalir(lineas, i, salto) ||
    (!sigueLaFrase(anterior, linea, margen) &&
      (vuelveEnNegrita(anterior, linea) || empiezaOtraOpcion(anterior, linea))) ||
    sonDosEntradas(anterior, linea) ||
    daOtroValor(anterior, linea) ||
    seConfiguraDebajo(anterior, linea) ||
    (CON_SU_COMENTARIO.test(anterior.texto) && EMPIEZA_OTRA_ORDEN.test(linea.texto)) ||
    (anterior.enNegrita !== linea.enNegrita && [anterior, linea].some(esRotuloDeChuleta))
  );
}

/** «[Función]», en el margen derecho, a la altura del nombre de la que define un manual, no sigue lo que hace la de encima. */
const empiezaUnaDefinicion = (anterior: LineaDePdf, { texto, x, y }: LineaDePdf, nombre: LineaDePdf | undefined) =>
  /^\[\p{Lu}[\p{L} ]+\]$/u.test(texto) && y < anterior.y && nombre?.y === y && nombre.fin < x;

const esUnaFuncion = ({ texto, piezas }: LineaDePdf): boolean =>
  Boolean(piezas?.[0]?.fija) && /^[\w.]{3,}\((?:[^()]|\([^()]*\))*\)$/.test(texto);

/** «read_all(datos, desde)» va sola encima de lo que hace, algo más adentro, aunque no cupiera en el renglón de antes. */
const encabezaUnaFuncion = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  (esUnaFuncion(linea) && anterior.y - linea.y > 1.5 * linea.tam) ||
  ((esUnaFuncion(anterior) || (anterior.paso !== null && linea.paso === null && !/[,(]$/.test(anterior.texto))) &&
    /^\p{Lu}/u.test(linea.texto) &&
    linea.y < anterior.y &&
    linea.x > anterior.x + linea.tam);

/** «prueba: lo que hace», que sobresale de lo que no le cabe y de la explicación de antes, aunque vaya en minúscula. */
function empiezaOtraExplicacion(lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1]!, lineas[i]!, lineas[i + 1]];
  return (
    siguiente !== undefined &&
    acabaLaFrase(anterior) &&
    linea.x < anterior.x - 1.2 * linea.tam &&
    Math.abs(siguiente.x - anterior.x) < 0.3 * linea.tam &&
    anterior.y > linea.y &&
    linea.y > siguiente.y &&
    (anterior.fin + anchoDeLaPrimera(linea) < margen - linea.tam ||
      (!linea.texto.startsWith("(") && cuelganCerca(lineas, i)))
  );
}

/** En una lista de términos, las frases siguen en los renglones que entran; en unos párrafos con sangría, en los del margen. */
function cuelganCerca(lineas: readonly LineaDePdf[], i: number): boolean {
  const cerca = lineas.slice(Math.max(0, i - CERCA), i + CERCA);
  const siguenEn = (x: number) =>
    cerca.filter((una, j) => {
      const anterior = cerca[j - 1];
      const estanAhi = [anterior, una].every((otra) => otra?.paso === null && Math.abs(otra.x - x) < 0.5);
      return estanAhi && !acabaLaFrase(anterior!) && /^\p{Ll}/u.test(una.texto);
    }).length;
  return siguenEn(lineas[i - 1]!.x) > siguenEn(lineas[i]!.x);
}

/** Debajo de una opción que cabía en su renglón, la que no cabe en el suyo sigue más adentro. */
const cuelgaDeOtra = (anterior: LineaDePdf, linea: LineaDePdf, siguiente: LineaDePdf | undefined): boolean =>
  [anterior, linea].every(({ piezas }) => piezas?.[0]?.fija) &&
  acabaLaFrase(anterior) &&
  !acabaLaFrase(linea) &&
  Math.abs(anterior.x - linea.x) < 1 &&
  anterior.y > linea.y &&
  siguiente !== undefined &&
  siguiente.y < linea.y &&
  siguiente.x > linea.x + 1.2 * linea.tam &&
  siguiente.x < linea.x + 6 * linea.tam;

/**
 * En una lista de funciones, lo que no cabe de cada explicación va más adentro que su nombre, y el siguiente vuelve a salir algo
 * más abajo. En un párrafo es al revés: el que entra es el primer renglón, y empieza por mayúscula.
 */
function vuelveASalir(lineas: readonly LineaDePdf[], i: number, salto: number): boolean {
  const [anterior, { x, y, tam, alLado }] = [lineas[i - 1]!, lineas[i]!];
  const entra = (otra: LineaDePdf | undefined) =>
    otra?.tam === tam && otra.x > x + 1.2 * tam && otra.x < x + 6 * tam && /^\p{Ll}/u.test(otra.texto);
  const estaApartado = anterior.y - y > 1.15 * salto && anterior.y - y < 2 * salto;
  if (salto === 0 || alLado || !estaApartado || losSeparaUnQuebrado(anterior, lineas[i]!)) return false;
  const desde = lineas.slice(Math.max(0, i - CERCA), i).findLast((otra) => !entra(otra));
  return desde !== undefined && Math.abs(desde.x - x) < 0.5 && desde.y > y && (entra(anterior) || entra(lineas[i + 1]));
}

/**
 * En un párrafo con sangría, una frase que llena su primer renglón vuelve al margen, y puede seguir con «x = 0», o en negrita.
 */
const sigueLaFrase = (anterior: LineaDePdf, linea: LineaDePdf, margen: number): boolean =>
  /(?<!\p{L})(?:\p{L}{2,} ){5}/u.test(anterior.texto) &&
  linea.x < anterior.x - linea.tam &&
  !acabaLaFrase(anterior) &&
  anterior.fin + anchoDeLaPrimera(linea) > margen - linea.tam;

/** En una chuleta, cada orden va en negrita en el margen, y lo que hace, debajo y más adentro. */
const vuelveEnNegrita = (anterior: LineaDePdf, linea: LineaDePdf) =>
  Boolean(linea.enNegrita) &&
  !anterior.enNegrita &&
  !linea.alLado &&
  linea.tam === anterior.tam &&
  linea.y < anterior.y &&
  linea.x < anterior.x - 1.5 * linea.tam &&
  /[\p{L}\d]/u.test(linea.texto) &&
  !/^\p{Ll}+ \p{Ll}+ \p{Ll}/u.test(linea.texto);

/** Dónde puede empezar lo que hace la orden con que empieza un renglón: detrás de ella o, si no cabe, debajo y más adentro. */
function dondeSeExplica({ x, y, tam, piezas = [] }: LineaDePdf, siguiente: LineaDePdf | undefined): readonly number[] {
  if (!piezas[0]?.fija) return [];
  const detras = piezas.filter(({ texto, fija }, i) => !fija && piezas[i - 1]?.fija && /^\s*\p{L}{2}/u.test(texto));
  const bajaDentro = siguiente !== undefined && siguiente.y < y && siguiente.x > x + 1.5 * tam;
  return [...detras.map((pieza) => pieza.x), ...(bajaDentro ? [siguiente.x] : [])];
}

/**
 * «\title{texto}  Título del documento.»: en una chuleta, cada orden empieza otra vez las dos columnas. En un párrafo, lo que va
 * detrás de dos nombres de órdenes puede estar alineado por casualidad, pero no en varios renglones.
 */
function vuelveALasDosColumnas(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, linea] = [lineas[i - 1]!, lineas[i]!];
  if (linea.alLado || linea.y >= anterior.y) return false;
  const estaDentro = anterior.x > linea.x + 1.5 * linea.tam;
  const deAntes = estaDentro ? [anterior.x] : dondeSeExplica(anterior, linea);
  const columna = dondeSeExplica(linea, lineas[i + 1]).find((x) => deAntes.some((suya) => Math.abs(suya - x) < 0.3));
  if (columna === undefined) return false;
  const desde = Math.max(0, i - CERCA);
  const iguales = lineas.slice(desde, i + CERCA).filter((otra, j) => {
    const suyas = Math.abs(otra.x - linea.x) < 1 ? dondeSeExplica(otra, lineas[desde + j + 1]) : [];
    return suyas.some((x) => Math.abs(x - columna) < 0.3);
  });
  return acabaLaFrase(anterior) || iguales.length > 2;
}

const CERCA = 8;

/** «quiet = OnOff», «print.indent {n}»: lo que se escribe en la configuración de un programa. */
const OPCION = /^[a-z][\w.]{2,} ?(?:= ?\S|\{)/;

/** En una chuleta van seguidas, cada una en su renglón, o con lo que hace debajo y más adentro. */
const empiezaOtraOpcion = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  OPCION.test(linea.texto) &&
  linea.y < anterior.y &&
  !/[,>]$| or$/.test(anterior.texto) &&
  (linea.x < anterior.x - 1.5 * linea.tam || (Math.abs(linea.x - anterior.x) < 1 && esSoloUnaOpcion(anterior)));

const esSoloUnaOpcion = ({ texto }: LineaDePdf): boolean => OPCION.test(texto) && !/(?:\p{Ll}{2,} ){4}/u.test(texto);

const CON_LO_QUE_HACE = /^[a-z][\w.]+ [-–—] \p{Ll}/u;

/** «ordena - pone en orden los datos», una debajo de otra, aunque la de encima llegue al margen. */
const sonDosEntradas = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  linea.y < anterior.y &&
  Math.abs(linea.x - anterior.x) < 1 &&
  [anterior, linea].every(({ texto }) => CON_LO_QUE_HACE.test(texto));

const CON_SU_VALOR = /^[a-z][\w.-]* ?= ?⟨/;

/** «ancho = ⟨medida⟩ Lo que mide.»: en un manual, cada opción va en su renglón, aunque su «=» quede debajo del de antes. */
const daOtroValor = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  CON_SU_VALOR.test(linea.texto) &&
  linea.y < anterior.y &&
  (CON_SU_VALOR.test(anterior.texto) || acabaLaFrase(anterior));

/** Lo que va debajo de «x = 0; // al principio» no es de su comentario: pegado a él, dejaría de ser una orden. */
const CON_SU_COMENTARIO = /[;{})] *\/\/ ?\S/;

const EMPIEZA_OTRA_ORDEN = /^(?:[\w.[\]>-]+ ?(?:[-+*/:]?=|[(;])|\w+ \*?\w+(?:\[|;| =)|[{})#])/;

/** «#El puerto» y, debajo, «red.puerto = 80», como en un fichero de configuración. */
const seConfiguraDebajo = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  /^# ?\S/.test(anterior.texto) && /^(?:#|[\w.-]{2,} ?= ?\S)/.test(linea.texto) && linea.y < anterior.y;

/** «DINÁMICA», en negrita, encima de sus fórmulas y pegado a las de antes. */
const esRotuloDeChuleta = ({ texto, enNegrita }: LineaDePdf): boolean =>
  Boolean(enNegrita) && /\p{Lu}{4}/u.test(texto) && !/\p{Ll}/u.test(texto);
