/*
 * Turns the lines of one PDF page into Markdown, given what the rest of the document has taught
 * about letter sizes, bookmarks and line spacing. Lines are first tidied and split into an ordered
 * run of loose lines and tables. Margins, verses, code, titles and image gaps are then worked out
 * over that whole run, before anything is written. A single pass hands each element to a Pagina,
 * which also receives the points left open earlier and gives back the result. Lookups go by
 * position or by object identity, so the lines must keep both until that pass is done.
 */
import { bloqueDeCodigo, tablaMarkdown } from "../../markdown.ts";
import { buscarCodigo } from "../codigo/codigo.ts";
import type { Sitio } from "../dibujos/trazados.ts";
import { conSuNumero, type LineaDePdf } from "../renglones/linea.ts";
import { SIGUE_PEGADA, sigueLaOrden } from "../renglones/partidas.ts";
import { entreRenglones, entreRenglonesDeAlLado } from "../renglones/interlineas.ts";
import { margenDerecho } from "../renglones/margen.ts";
import { hayPuntoYAparte } from "../renglones/saltos.ts";
import { FALTA_ALGO, RENGLON_DE_TEXTO } from "../renglones/frase.ts";
import { esSuPunto } from "../renglones/puntosDeCodigo.ts";
import type { Reja } from "../tablas/rejas.ts";
import { separarTablas } from "../tablas/tablas.ts";
import { Pagina, type PaginaEnMarkdown, type PuntoAbierto } from "./bloquesDePagina.ts";
import { buscarNiveles } from "./listasPorNiveles.ts";
import type { Marcador } from "./marcadores.ts";
import { acabaEnNumero, conSusPuntos, esCasillaSola, esVineta } from "./marcasDeLista.ts";
import { empiezaOtroParrafo } from "./otroParrafo.ts";
import { esOtroRotulo, estaEnUna, huecosConImagen, marcarRotulos } from "./sitioDeImagen.ts";
import { emparejar, sigueElTitulo } from "./titulos.ts";
import { buscarRotulos, estaNumerado, nivelPorSuLetra } from "./titulosPorSuLetra.ts";
import { buscarEstrofas, buscarVersos } from "./versos.ts";

/**
 * Body lines and notes count together: 12 and 5 make 17, so the lines of the page alongside help
 * to measure the margin; 18 and 2 are enough by themselves.
 */
const RENGLONES_QUE_ENSENAN_EL_MARGEN = 20;
/** Lo menos que lleva uno de una frase que tiene otra columna al lado. */
const RENGLON_DE_COLUMNA = 20;

/**
 * Una página en Markdown. Los títulos salen de los marcadores del documento o, si no los trae, del tamaño de la letra.
 */
export function paginaPdfAMarkdown(
  todas: readonly LineaDePdf[],
  tamanos: ReadonlyMap<number, number>,
  marcadores: readonly Marcador[] | null,
  interlinea = 0,
  laDeAlLado: readonly LineaDePdf[] = [],
  rejas: readonly Reja[] = [],
  abiertosAntes: readonly PuntoAbierto[] = [],
  imagenes: readonly Sitio[] = [],
  notas: readonly LineaDePdf[] = [],
): PaginaEnMarkdown {
  // Sin el número de página que llevaba delante, un pie no está al lado de nada.
  const enSuSitio = conSusPuntos(todas).map((linea, i) => ({
    ...linea,
    ...(esVineta(todas, i) && { texto: "◦", paso: null }),
    alLado: linea.alLado && linea.y === todas[i - 1]?.y,
  }));
  const elementos = separarTablas(marcarRotulos(enSuSitio, imagenes), rejas);
  // Tables drop out here, so a position in this list is not a position in elementos. Titles, code
  // and margins use this one; image gaps use the other.
  const lineas = elementos.filter((elemento) => "texto" in elemento);
  const { deLinea, sueltos } = emparejar(lineas, marcadores ?? [], tamanos);
  const margenes = margenesDe(lineas, notas, laDeAlLado, todas);
  const versos = buscarVersos(lineas);
  const niveles = buscarNiveles(lineas);
  // Keyed by the object itself, so the search for stanzas must be given these same lines, not
  // copies.
  const sitios = new Map(lineas.map((linea, i) => [linea, i]));
  const estrofas = buscarEstrofas(lineas, (linea) => {
    const i = sitios.get(linea)!;
    return hayPuntoYAparte(lineas, i, margenes[i]!);
  });
  const acabaAntes = (i: number) => i < 0 || versos.has(lineas[i]!) || hayPuntoYAparte(lineas, i, margenes[i]!);
  // Los renglones de un programa en letra grande, a lo alto de una página, van todos en la misma.
  const [primera, segunda] = lineas;
  const empiezaEnCodigo = Boolean(primera?.paso && segunda?.paso) && primera!.tam === segunda!.tam;
  // A large letter is not enough by itself: without a bookmark, the line must also be numbered or
  // be the first of a page that does not start in code.
  const esTitulo = (i: number) =>
    deLinea.has(i) || (tamanos.has(lineas[i]!.tam) && ((i === 0 && !empiezaEnCodigo) || estaNumerado(lineas[i]!)));
  const salto = entreRenglones([...lineas, ...notas]);
  // A spacing of 0 counts as not found and gives way to the next source: here the page alongside,
  // and for code the document's own interlinea.
  const deUnaFrase = salto || entreRenglonesDeAlLado(lineas, laDeAlLado);
  const codigo = buscarCodigo(lineas, acabaAntes, esTitulo, salto || interlinea);
  // Even an empty list of bookmarks turns this search off; only null lets the letter decide.
  const rotulos = marcadores ? new Set<LineaDePdf>() : buscarRotulos(elementos, tamanos);
  const conImagen = huecosConImagen(imagenes, todas, elementos);
  // Holds the elements with a table or an image right after them. The last one has no successor,
  // hence the empty object.
  const sobreTablas = new Set(
    elementos.filter((_, orden) => conImagen.has(orden + 1) || "filas" in (elementos[orden + 1] ?? {})),
  );
  const letras = { tamanos, hayMarcadores: marcadores !== null, interlinea, salto, acabaAntes, sobreTablas };
  const empiezaParrafo = (linea: LineaDePdf, i: number) =>
    acabaAntes(i - 1) ||
    (i > 0 && linea.alMargen !== lineas[i - 1]!.alMargen) ||
    esOtroRotulo(lineas[i - 1], linea) ||
    empiezaOtroParrafo(lineas, i, {
      interlinea,
      salto: deUnaFrase,
      margen: margenes[i - 1] ?? Infinity,
      acaba: acabaAntes(i),
    });
  // The order of these tests matters: box or stanza first, then names in the margin, then
  // headings, and the ordinary paragraph rules only when none of those has decided.
  const vaAparte = (linea: LineaDePdf, i: number) => {
    const anterior = lineas[i - 1];
    if (linea.enSuCaja) return linea.enSuCaja === "empieza";
    // ponerNombres numbers the names from 1, so a plain truth test tells a name from body text.
    if (linea.alMargen && linea.alMargen === anterior?.alMargen) return false;
    if (rotulos.has(linea) || (anterior && rotulos.has(anterior))) {
      const acabaLaFirma = anterior?.esFirma && anterior.esDeIndice;
      return !anterior || Boolean(acabaLaFirma) || !sigueElTitulo(anterior, linea);
    }
    const sigue = linea.texto.startsWith(SIGUE_PEGADA) || sigueLaOrden(anterior?.texto ?? "", linea.texto);
    return !sigue && empiezaParrafo(linea, i);
  };
  const pagina = new Pagina(abiertosAntes);
  for (const { titulo, nivel } of sueltos) pagina.ponerTitulo(titulo, nivel, false);
  // Counts lines only, while orden counts tables too: in line, table, line, the last has orden 2
  // but i 1.
  let i = -1;
  for (const [orden, elemento] of elementos.entries()) {
    // Comes before any continue, so an image keeps its place even when the element after it is a
    // table or a skipped line.
    pagina.dejarImagenes(conImagen.get(orden));
    if ("filas" in elemento) {
      pagina.ponerTabla(tablaMarkdown(elemento.filas));
      continue;
    }
    i += 1;
    // Looked up with the original element, because the next step may replace it with a copy that
    // the map would not recognise. The stanza's value then takes the place of enSuCaja, which
    // vaAparte obeys first.
    const enSuEstrofa = estrofas.get(elemento);
    const anterior = lineas[i - 1];
    const linea = enSuEstrofa ? { ...elemento, enSuCaja: enSuEstrofa } : conSuNumero(elemento);
    const marcador = deLinea.get(i);
    // Null means the line is not to be written; undefined only means that it has no bookmark and
    // goes on to the other tests.
    if (marcador === null) continue;
    const noEsTitulo = linea.alMargen || esUnEje(linea) || rotulos.has(linea) || estaEnUna(imagenes, linea);
    // A bookmark's level wins over everything in noEsTitulo, which only stops the guess made from
    // the letter. Level 0 falls through to ordinary text.
    const nivel = marcador?.nivel ?? (noEsTitulo ? 0 : nivelPorSuLetra(lineas, i, letras));
    if (codigo.has(i + 1) && esSuPunto(linea, lineas[i + 1]!)) continue;
    // Code is tested before the level, so a line in both comes out as code.
    if (codigo.has(i)) pagina.ponerAparte(bloqueDeCodigo(codigo.get(i) ?? []));
    else if (nivel) {
      const sigue = !marcador && anterior !== undefined && sigueElTitulo(anterior, linea);
      pagina.ponerTitulo(marcador?.titulo ?? linea.texto, nivel, sigue);
      // What the line carries after its title becomes a paragraph of its own.
      if (marcador?.sigue) pagina.ponerTexto({ ...linea, texto: marcador.sigue }, true, false, false);
    } else if (niveles.has(elemento)) pagina.ponerApartado(linea, niveles.get(elemento)!);
    else pagina.ponerTexto(linea, vaAparte(linea, i), acabaEnNumero(lineas, i), esCasillaSola(lineas, i));
  }
  // Images below the last element are kept under a position that the loop never reaches.
  pagina.dejarImagenes(conImagen.get(elementos.length));
  return pagina.acabar();
}

/** El título de un dibujo lo puede ser de lo que sigue; los números de un eje, de nada. */
const esUnEje = ({ dibujo, texto }: LineaDePdf): boolean =>
  dibujo !== undefined && /^(?:[−-]?\d[\d.,]* ){2}/.test(texto);

/** Hasta dónde puede llegar cada renglón. */
function margenesDe(
  lineas: readonly LineaDePdf[],
  notas: readonly LineaDePdf[],
  laDeAlLado: readonly LineaDePdf[],
  todas: readonly LineaDePdf[],
): readonly number[] {
  // Una página con cuatro renglones sueltos no enseña hasta dónde llega el papel.
  const otras = lineas.length + notas.length < RENGLONES_QUE_ENSENAN_EL_MARGEN ? laDeAlLado : [];
  const paraElMargen = [...lineas, ...notas, ...otras];
  // The tightest of the three limits wins, and Infinity leaves the others to decide. The obstacles
  // are sought in todas, which still has the lines that went into tables.
  return lineas.map((linea, i) =>
    Math.min(margenDerecho(paraElMargen, linea), loQueDejan(todas, linea, lineas[i + 1]), linea.borde ?? Infinity),
  );
}

/** Hasta dónde llega una frase que rodea una ficha o una foto con su pie, como las de una enciclopedia. */
function loQueDejan(lineas: readonly LineaDePdf[], linea: LineaDePdf, siguiente: LineaDePdf | undefined): number {
  const { texto, fin, y, tam, paso } = linea;
  // A comma after three letters is enough by itself. Otherwise the next line must start in lower
  // case, or the text must match FALTA_ALGO.
  const sigue =
    /\p{L}{3},$/u.test(texto) ||
    (/\p{L}{2},?$/u.test(texto) && (/^\p{Ll}/u.test(siguiente?.texto ?? "") || FALTA_ALGO.test(texto)));
  // Uno corto, en negrita, puede ser el rótulo de lo que hay debajo.
  const esCorto = texto.length < RENGLON_DE_TEXTO;
  const puedeSerlo = texto.length > RENGLON_DE_COLUMNA && !(esCorto && linea.enNegrita);
  if (paso !== null || !puedeSerlo || !sigue) return Infinity;
  // With a letter of 10, a short line looks less than 5 up or down, and a long one less than 20.
  const cerca = (esCorto ? 0.5 : 2) * tam;
  const estorban = lineas.filter(
    (otra) => otra.x > fin && Math.abs(otra.y - y) < cerca && /\p{L}{3}/u.test(otra.texto),
  );
  // Stops one letter size short of the nearest obstacle: with size 10 and obstacles at 300 and
  // 340, the limit is 290. With none, Math.min of nothing gives Infinity, that is, no limit.
  return Math.min(...estorban.map(({ x }) => x - tam));
}
