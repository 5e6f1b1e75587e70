import { PIE } from "../../pies.ts";
import { esIgualdad } from "../formulas/formulasSeguidas.ts";
import { altoDe } from "../formulas/pieza.ts";
import { NUMERO_DE_FORMULA } from "../formulas/palabras.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { acabaLaFrase, FALTA_ALGO } from "../renglones/frase.ts";
import { anchoDeLaPrimera } from "../renglones/primeraPalabra.ts";
import { ARABE_O_HEBREO } from "../signos/deDerechaAIzquierda.ts";
import { hayHueco, losSeparaUnQuebrado } from "./huecoEntreRenglones.ts";
import { APARTADO, empiezaUnaSerie, LETRA_DE_APARTADO, PUNTO, sigueOtroAno } from "./marcasDeLista.ts";
import { empiezaOtraOrden } from "./otraOrden.ts";

interface Alrededor {
  /** Lo que hay entre dos renglones del documento, y de esta página. */
  readonly interlinea: number;
  readonly salto: number;
  /** Hasta dónde llega el renglón de antes. */
  readonly margen: number;
  /** Este renglón acaba su párrafo. */
  readonly acaba: boolean;
}

/** De quién es un libro: cada uno va en su renglón. */
const DERECHOS = /^(?:\p{L}+ ){0,3}© ?\d{4}/u;

/** Lo que va debajo del resumen de un artículo, aunque el resumen llene su último renglón. */
const PALABRAS_CLAVE =
  /^(?:key ?words|index terms|palabras[ -]claves?|palavras[ -]chaves?|paraules[ -]clau|mots[ -]cl[ée]s?) ?[:.—–-]/iu;

const sonPalabrasClave = ({ texto }: LineaDePdf): boolean => /^\p{Lu}/u.test(texto) && PALABRAS_CLAVE.test(texto);

/** Si, por cómo va escrito, el renglón no sigue en el párrafo de antes, aunque aquél no dijera que se acababa. */
export function empiezaOtroParrafo(lineas: readonly LineaDePdf[], i: number, alrededor: Alrededor): boolean {
  const { interlinea, salto, margen, acaba } = alrededor;
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i]!, lineas[i + 1]];
  if (empiezaUnaSerie(lineas, i) || sigueOtroAno(lineas, i) || sonPalabrasClave(linea)) return true;
  if (esTermino(lineas, i) || esTermino(lineas, i - 1)) return true;
  if (!anterior) return false;
  return (
    [anterior, linea].every(({ texto }) => DERECHOS.test(texto)) ||
    empiezaOtraOrden(lineas, i, alrededor) ||
    (hayHueco(anterior, linea, interlinea) && !sigueEnMaquina(anterior, linea, salto, margen)) ||
    dejaMediaLinea(lineas, i, salto, margen) ||
    empiezaOtroTermino(anterior, linea, salto, margen) ||
    acabaUnEjemplo(anterior, linea, salto) ||
    cambiaDeLetra(anterior, linea) ||
    entraTrasUnTitulo(anterior, linea) ||
    empiezaUnRecuadro(anterior, linea) ||
    cambiaDeGrosor(anterior, linea) ||
    (acaba && vaSolaEnNegrita(anterior, linea)) ||
    vuelveAlMargen(anterior, linea) ||
    subeALaIzquierda(anterior, linea) ||
    vanFraseAFrase(lineas, i) ||
    esUnaLetraLejos(anterior, linea) ||
    acabaUnPieAlLado(anterior, linea) ||
    empiezaOtraFormula(anterior, linea) ||
    cuelgaSuGuion(anterior, linea, siguiente) ||
    contestaOtro(anterior, linea)
  );
}

/** Si acaba su frase, o no la sigue lo de debajo, que le cabía. */
const puedeSerElUltimo = (anterior: LineaDePdf, linea: LineaDePdf, margen: number): boolean =>
  acabaLaFrase(anterior) || anterior.fin + anchoDeLaPrimera(linea) < margen - linea.tam;

/** Lo que un quebrado o una raíz apartan dos renglones; un índice cabe entre ellos. */
function loQueAparta(anterior: LineaDePdf, linea: LineaDePdf): number {
  const debajo = (anterior.piezas ?? []).map((una) => anterior.y - 0.2 * anterior.tam - altoDe(una).abajo);
  const encima = (linea.piezas ?? []).map((una) => altoDe(una).arriba - linea.y - 0.7 * linea.tam);
  const salen = [debajo, encima].map((lado) => Math.max(0, ...lado));
  return salen.reduce((suma, sale) => suma + (sale > 0.25 * linea.tam ? sale : 0), 0);
}

/** Los renglones de alrededor en que se ve si un texto va más suelto que el resto. */
const ALREDEDOR = 6;

const LARGO_DE_FRASE = 60;

/** Quien pega un texto puede partir una frase en dos párrafos sin darse cuenta: si es larga, sigue por una minúscula. */
const quedaAMedias = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  anterior.x === linea.x &&
  anterior.tam === linea.tam &&
  [anterior, linea].every(({ texto, paso }) => paso === null && texto.length > LARGO_DE_FRASE) &&
  /\p{Ll}{2} \p{Ll}{3,}$/u.test(anterior.texto) &&
  /^\p{Ll}{2,} \p{Ll}+ /u.test(linea.texto);

/** La frase que llena su renglón no acaba en él, ni un texto más suelto que el resto: cerca hay otra frase que se parte igual. */
function sigueDebajo(lineas: readonly LineaDePdf[], i: number, margen: number): boolean {
  const [anterior, linea] = [lineas[i - 1]!, lineas[i]!];
  const llena = (una: LineaDePdf, otra: LineaDePdf) => una.fin + anchoDeLaPrimera(otra) > margen - linea.tam;
  const parteUnaFrase = (una: LineaDePdf, otra: LineaDePdf) =>
    /\p{L},$/u.test(una.texto) || (/[\p{L},-]$/u.test(una.texto) && /^[\p{Ll}\p{Lo}]/u.test(otra.texto));
  // Un navegador redondea lo que separa cada uno.
  const vaIgual = (una: LineaDePdf, otra: LineaDePdf | undefined) =>
    una.x === otra?.x &&
    Math.abs(una.y - otra.y - anterior.y + linea.y) < 0.1 * linea.tam &&
    llena(una, otra) &&
    parteUnaFrase(una, otra);
  const cerca = lineas.slice(Math.max(0, i - ALREDEDOR), i + ALREDEDOR);
  return (
    FALTA_ALGO.test(anterior.texto) ||
    quedaAMedias(anterior, linea) ||
    (llena(anterior, linea) &&
      (parteUnaFrase(anterior, linea) || cerca.some((una, orden) => vaIgual(una, cerca[orden + 1]))))
  );
}

/** «con la orden sudo» y, debajo, «useradd --badname»: la letra de máquina es menor, y el renglón está tan lejos como los demás. */
const sigueEnMaquina = (anterior: LineaDePdf, linea: LineaDePdf, salto: number, margen: number): boolean =>
  Boolean(linea.piezas?.[0]?.fija) &&
  linea.tam < anterior.tam &&
  anterior.y - linea.y < 1.05 * salto &&
  !acabaLaFrase(anterior) &&
  anterior.fin + anchoDeLaPrimera(linea) > margen - linea.tam;

const ROTULO = /^\p{Lu}{3}[\p{Lu} ]*: /u;

/** Entre dos párrafos puede haber menos de un renglón en blanco, y el primero acabar junto al margen. */
function dejaMediaLinea(lineas: readonly LineaDePdf[], i: number, salto: number, margen: number): boolean {
  const [anterior, linea] = [lineas[i - 1]!, lineas[i]!];
  const hueco = anterior.y - linea.y;
  if (salto === 0 || linea.tam > 1.05 * anterior.tam || hueco > 2 * anterior.tam) return false;
  // Lo que separa una orden de lo que hace la de antes, en una chuleta, o el «FECHAS:» de un anuncio es menos.
  const empiezaAlgo = linea.piezas?.[0]?.fija || ROTULO.test(linea.texto);
  const acaba = acabaLaFrase(anterior) && !/(?:\.\.|:)$/.test(anterior.texto);
  if (empiezaAlgo && acaba && hueco >= 1.1 * salto) return true;
  return (
    hueco > Math.max(1.2 * salto, 1.4 * linea.tam) &&
    hueco - loQueAparta(anterior, linea) > 1.05 * salto &&
    !sigueDebajo(lineas, i, margen) &&
    (puedeSerElUltimo(anterior, linea, margen) || !esDeTitulo(lineas, anterior, linea, salto))
  );
}

/** Los renglones de un título se separan más que los del texto, lo mismo que es mayor su letra. */
function esDeTitulo(lineas: readonly LineaDePdf[], anterior: LineaDePdf, { tam, y }: LineaDePdf, salto: number) {
  const tamanos = lineas.flatMap((una) => (una.paso === null ? [una.tam] : [])).sort((a, b) => a - b);
  const delTexto = tamanos[tamanos.length >> 1] ?? tam;
  return anterior.tam === tam && tam > 1.1 * delTexto && anterior.y - y < (1.1 * salto * tam) / delTexto;
}

/** Una frase que sigue debajo llena el suyo. */
const RENGLON_CORTO = 60;
const OPCION = /^[−–-]{1,2}\p{L}{2}/u;
const TERMINO = /^(?:[−–-]\p{L}|\p{Lu}{2})/u;

/**
 * «--merge-errors», «EFAULT», «pp=minutos»: lo que explica un manual vuelve al margen, algo separado de lo que hace el de antes.
 * También vuelve a él un párrafo con sangría, y una fórmula alta lo separa de su primer renglón, pero ése está lleno.
 */
function empiezaOtroTermino(anterior: LineaDePdf, linea: LineaDePdf, salto: number, margen: number): boolean {
  const { texto, tam, x, y } = linea;
  if (anterior.tam !== tam || anterior.y - y < (1.2 * salto || 1.5 * tam)) return false;
  const esOpcion = OPCION.test(texto);
  const esCorta = anterior.texto.length < RENGLON_CORTO;
  const sonOpciones = esOpcion && esCorta && [OPCION, TERMINO].some((forma) => forma.test(anterior.texto));
  if (sonOpciones && Math.abs(x - anterior.x) < 0.1 * tam) return true;
  return (
    x < anterior.x - 1.5 * tam &&
    (esOpcion || /^\w+=\S/.test(texto) || (salto > 0 && TERMINO.test(texto))) &&
    (/^[−–-]{2}/.test(texto) || puedeSerElUltimo(anterior, linea, margen)) &&
    !FALTA_ALGO.test(anterior.texto) &&
    !losSeparaUnQuebrado(anterior, linea)
  );
}

/**
 * Una orden de ejemplo, más adentro y en letra menor que el texto, no sigue en la frase de debajo; ni el nombre que una fórmula
 * lleva debajo, en letra mucho menor, en la fórmula siguiente.
 */
const acabaUnEjemplo = (anterior: LineaDePdf, linea: LineaDePdf, salto: number): boolean =>
  ((salto > 0 && anterior.tam < 0.9 * linea.tam && anterior.y - linea.y > 1.2 * salto) ||
    (anterior.tam < 0.75 * linea.tam && anterior.y - linea.y > linea.tam)) &&
  linea.x < anterior.x - linea.tam &&
  /^\p{Lu}/u.test(linea.texto);

const GUION = /^[–—-](?: |$)/;

/** El guion de un punto no empieza donde el renglón de encima, o lleva otro debajo; el de un inciso, sí. */
function cuelgaSuGuion(anterior: LineaDePdf, linea: LineaDePdf, siguiente: LineaDePdf | undefined): boolean {
  if (!GUION.test(linea.texto) || linea.y >= anterior.y) return false;
  if (GUION.test(anterior.texto) && anterior.x === linea.x) return true;
  const sobresale = linea.x < anterior.x - 0.5 * linea.tam;
  if (!siguiente) return sobresale;
  if (GUION.test(siguiente.texto)) return sobresale || siguiente.x === linea.x;
  const entra = linea.x > anterior.x + 0.5 * linea.tam && acabaLaFrase(anterior);
  return (sobresale || entra) && siguiente.x > linea.x + 0.5 * linea.tam;
}

const HABLA = /^[–—-][¿¡«“]*\p{Lu}(?:\p{Ll}|[ ,])/u;

/** «–¿Quién es?» y, debajo, «–Nadie.»: en un diálogo, cada uno empieza su párrafo, por mucho que llene su renglón el de antes. */
const contestaOtro = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  HABLA.test(linea.texto) &&
  acabaLaFrase(anterior) &&
  linea.y < anterior.y &&
  (linea.x > anterior.x + 0.5 * linea.tam ||
    (HABLA.test(anterior.texto) && Math.abs(linea.x - anterior.x) < 0.1 * linea.tam));

/** El término de un glosario sobresale de su explicación y de la de antes, y no llega lejos. */
function esTermino(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i], lineas[i + 1]];
  if (!anterior || !linea || !siguiente || APARTADO.test(linea.texto)) return false;
  const { x, fin, y, tam } = linea;
  return (
    // El segundo renglón de un párrafo con sangría también sobresale.
    /^\p{Lu}.*[^.]$/u.test(linea.texto) &&
    /[.:;?!»”"]$/.test(anterior.texto) &&
    anterior.x > x + 1.5 * tam &&
    Math.abs(siguiente.x - anterior.x) < 0.3 * tam &&
    anterior.y > y &&
    y > siguiente.y &&
    Math.max(anterior.fin, siguiente.fin) > fin + 8 * tam
  );
}

/**
 * El subtítulo de una portada o el rótulo de un dibujo no siguen la frase que tienen encima, en letra mucho más grande; ni
 * un título, lo que tiene a un lado.
 */
const cambiaDeLetra = (anterior: LineaDePdf, linea: LineaDePdf) =>
  (linea.tam < 0.75 * anterior.tam || (anterior.tam < 0.75 * linea.tam && linea.y > anterior.y + linea.tam)) &&
  /\p{L}{3}/u.test(anterior.texto) &&
  /^\p{L}{3}/u.test(linea.texto) &&
  (/^\p{Lu}/u.test(linea.texto) || linea.x > anterior.fin);

/** «ERRORES», en negrita y algo mayor, no sigue en lo que va debajo, más adentro, aunque también sea un título. */
const entraTrasUnTitulo = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  Boolean(anterior.enNegrita) &&
  anterior.tam > 1.05 * linea.tam &&
  linea.y < anterior.y &&
  linea.x > anterior.x + (linea.enNegrita ? 1 : 2) * linea.tam &&
  /\p{L}{3}/u.test(anterior.texto) &&
  ![PUNTO, APARTADO, LETRA_DE_APARTADO].some((marca) => marca.test(anterior.texto));

/** Su título va en letra algo mayor que la frase que acaba encima. */
const empiezaUnRecuadro = (anterior: LineaDePdf, linea: LineaDePdf) =>
  linea.tam > 1.05 * anterior.tam &&
  anterior.y - linea.y > 1.7 * anterior.tam &&
  acabaLaFrase(anterior) &&
  /^\p{Lu}/u.test(linea.texto);

/** Una pregunta o un nombre, enteros en negrita, no siguen en el renglón de al lado, que no lo está y empieza en otro sitio. */
const cambiaDeGrosor = (anterior: LineaDePdf, linea: LineaDePdf) =>
  Boolean(anterior.enNegrita) !== Boolean(linea.enNegrita) &&
  !linea.alLado &&
  linea.y < anterior.y &&
  (anterior.paso !== null || Math.abs(linea.x - anterior.x) > 0.5 * linea.tam) &&
  ![PUNTO, APARTADO, LETRA_DE_APARTADO].some((marca) => marca.test(anterior.texto)) &&
  /\p{L}{3}/u.test(anterior.texto) &&
  /^[¿¡]?\p{Lu}\p{Ll}/u.test(linea.texto);

/** Un título o la palabra que encabeza un grupo, aunque vayan tan juntos como los renglones de encima. */
const vaSolaEnNegrita = (anterior: LineaDePdf, linea: LineaDePdf) =>
  linea.enNegrita &&
  !anterior.enNegrita &&
  !linea.alLado &&
  linea.y < anterior.y &&
  acabaLaFrase(anterior) &&
  /^\p{L}{3}/u.test(linea.texto);

/** Unas palabras a la derecha, como el «Pág. 2» de una cabecera, u otra letra no siguen en la frase que empieza debajo en el margen. */
const vuelveAlMargen = (anterior: LineaDePdf, linea: LineaDePdf) =>
  (anterior.texto.length < 40 || Math.abs(anterior.tam - linea.tam) > 0.05 * linea.tam) &&
  linea.x < anterior.x - 5 * linea.tam &&
  linea.y < anterior.y &&
  !FALTA_ALGO.test(anterior.texto) &&
  /^\p{Lu}/u.test(linea.texto);

const FRASES_SEGUIDAS = 5;

/** Si en varios renglones seguidos, algo separados, cabe justo una frase, no son los de un párrafo: cada uno es el suyo. */
function vanFraseAFrase(lineas: readonly LineaDePdf[], i: number): boolean {
  const estanSeparados = lineas[i - 1]!.y - lineas[i]!.y > 1.5 * lineas[i]!.tam;
  if (!estanSeparados) return false;
  const esFrase = (linea: LineaDePdf | undefined) =>
    linea !== undefined &&
    linea.x === lineas[i]!.x &&
    linea.tam === lineas[i]!.tam &&
    linea.paso === null &&
    /^\p{Lu}.*\p{Ll}{2} .*[\p{L}\d][.!?]$/u.test(linea.texto);
  let [desde, hasta] = [i, i];
  while (i - desde < FRASES_SEGUIDAS && esFrase(lineas[desde - 1])) desde -= 1;
  while (hasta - i < FRASES_SEGUIDAS && esFrase(lineas[hasta])) hasta += 1;
  return desde < i && hasta > i && hasta - desde >= FRASES_SEGUIDAS;
}

/** Lo que no cabe en una columna sigue en la de su derecha: más arriba y a la izquierda hay otro rótulo. */
const subeALaIzquierda = (anterior: LineaDePdf, { texto, fin, y, tam }: LineaDePdf) =>
  y > anterior.y + 0.9 * tam && fin < anterior.x && !ARABE_O_HEBREO.test(texto) && !NUMERO_DE_FORMULA.test(texto);

const FORMULA_CON_NOMBRE = /^\p{Lu}[\p{L}.-]{1,20}: .*=/u;

/** En un formulario apretado, cada «MCU: v = ωR» va en su renglón, aunque el de encima llegue al borde; y cada igualdad. */
const empiezaOtraFormula = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  (esIgualdad(anterior.texto) && esIgualdad(linea.texto)) ||
  (FORMULA_CON_NOMBRE.test(linea.texto) && /=.*(?:[\d)\]]|(?<!\p{L}{2})\p{L})[.;]?$/u.test(anterior.texto));

/** La «E» de un dibujo, debajo del final de una frase, no es su última palabra. */
const esUnaLetraLejos = (anterior: LineaDePdf, linea: LineaDePdf) =>
  /^\p{L}$/u.test(linea.texto) && linea.y < anterior.y && linea.x > anterior.x + 5 * linea.tam;

/** El pie de una figura no sigue en lo que lleva la de al lado. */
const acabaUnPieAlLado = (anterior: LineaDePdf, linea: LineaDePdf): boolean =>
  PIE.test(anterior.texto) && linea.y > anterior.y + anterior.tam && linea.x > anterior.fin;
