/*
 * Turns the lines of a whole document into one Markdown text per page, plus its notes, its counts
 * and what goes between pages. Lines are first stripped of what is not body text, then tables are
 * joined, each page is written, and unfinished pages are matched with the next. Highlights,
 * commands and programs are dealt with last, on the finished texts. Lists run in parallel by page
 * index throughout, so a pass that dropped an empty page instead of leaving it empty would shift
 * everything after it.
 */
import { esDeLista } from "../markdown.ts";
import { pulirTexto } from "../resultado.ts";
import type { DocumentoLeido } from "./documento.ts";
import { imagenesSinLeer } from "./dibujos/imagenesSinLeer.ts";
import type { LineaDePdf } from "./renglones/linea.ts";
import { ponerComillas } from "./signos/comillasDeWord.ts";
import { teclearOrdenes } from "./signos/signosDeOrdenes.ts";
import { llamarALasQueFaltan, quitarLlamadas } from "./renglones/llamadas.ts";
import { llamarConLetra } from "./renglones/llamadasConLetra.ts";
import { apartarFiguras } from "./renglones/figurasEnMedio.ts";
import { juntarPartidas, sigueEnOtra, subirNotas } from "./renglones/entrePaginas.ts";
import { juntarDecimales } from "./renglones/decimalesSueltos.ts";
import { juntarDirecciones } from "./renglones/direcciones.ts";
import { unirLineas } from "./renglones/partidas.ts";
import { guionesDelDocumento } from "./renglones/guiones.ts";
import { interlineaDoble, paginasDeAlLado } from "./renglones/interlineas.ts";
import { quitarLetraDeAdorno } from "./codigo/codigo.ts";
import { conSuInterlinea } from "./codigo/interlinea.ts";
import { juntarProgramas } from "./codigo/entrePaginas.ts";
import { conSuMargen } from "./codigo/sangria.ts";
import { juntarTablas } from "./tablas/otraPagina.ts";
import { coloresPreguntados, destacarPagina, loQueDestacaEn } from "./pagina/destacados.ts";
import {
  esDeLaSiguiente,
  estaEscrito,
  type Marcador,
  quitarApartados,
  titulosDeDiapositiva,
} from "./pagina/marcadores.ts";
import { dondeEstaLaPortada, tituloDelDocumento } from "./pagina/titulosCallados.ts";
import { indiceDePaginas } from "./pagina/indiceDePaginas.ts";
import type { PaginaEnMarkdown } from "./pagina/bloquesDePagina.ts";
import { quitarEsquemas } from "./pagina/esquemas.ts";
import { apartarNotas, type NotaAlPie } from "./pagina/notasAlPie.ts";
import { paginaPdfAMarkdown } from "./pagina/pagina.ts";
import { tamanosDeTitulo } from "./pagina/tamanosDeTitulo.ts";
import { nivelarPorSuNumero } from "./pagina/nivelesPorNumero.ts";
import { senalarFirmas, senalarTitulo, separarAutores, separarDatos } from "./pagina/portada.ts";
import { quitarRepetidas } from "./pagina/repetidas.ts";
import { devolverImagenes, sinImagenesEnLosBordes, sinLasDeUnDibujo } from "./pagina/sitioDeImagen.ts";

/** Los renglones de cada página sin lo que no es de su texto, y de dónde salen sus títulos. */
interface Preparadas {
  /**
   * One entry per page, in order, and an empty one when nothing was left of it.
   */
  readonly lineasDe: readonly (readonly LineaDePdf[])[];
  readonly notas: readonly NotaAlPie[];
  /** Los renglones de las notas de cada página. */
  readonly alPie: readonly (readonly LineaDePdf[])[];
  /**
   * Null when there are no bookmarks to go by; titles are then found by letter size.
   */
  readonly marcadores: DocumentoLeido["marcadores"];
  /**
   * Title level by letter size.
   */
  readonly tamanos: ReadonlyMap<number, number>;
  readonly esDeDiapositiva: boolean;
  /** Tiene algo escrito, pero se lee en la siguiente, que es la misma diapositiva con algo más. */
  readonly estaAMedias: (pagina: number) => boolean;
  /** No lleva más que su número. */
  readonly esDeFiguras: (pagina: number) => boolean;
}

type ConSuTabla = ReturnType<typeof juntarTablas>;

/** Lo que dice cada página, en Markdown, y cuántas cosas de cada clase hay en todas. */
export function escribirPaginas(leido: DocumentoLeido, cuerpo: number) {
  const { paginas, programa } = leido;
  const preparadas = prepararPaginas(leido, cuerpo);
  const { lineasDe, notas, alPie } = preparadas;
  const imagenes = imagenesSinLeer(paginas);
  const conTablas = juntarTablas(
    paginas.map(({ rejas, dibujado }, i) => ({
      lineas: lineasDe[i]!,
      rejas: sinLasDeUnDibujo(rejas, imagenes[i]!, dibujado),
      rayas: dibujado.rayas,
    })),
  );
  // The note lines go back behind the body of their page, for the steps that need everything the
  // page has written.
  const enteras = lineasDe.map((lineas, i) => [...lineas, ...alPie[i]!]);
  const { escritos, cuenta } = pasarAMarkdown(preparadas, conTablas, enteras, imagenes, cuerpo);
  // Body and notes are flattened into a single list of lines, so that hyphens are judged on the
  // evidence of both.
  const conSusGuiones = guionesDelDocumento([lineasDe, ...notas.map(({ partes }) => partes)].flat(2), programa);
  const pulir = (escrito: string, i: number) =>
    juntarDirecciones(pulirTexto(juntarDecimales(conSusGuiones(escrito))), paginas[i]!.enlaces);
  // pulir is handed over rather than applied here, because figures must be set apart before the
  // text is polished.
  const { enteros, siguen } = unirPaginas(lineasDe, escritos, pulir);
  const destacan = [loQueDestacaEn(enteros, lineasDe), coloresPreguntados(enteros)] as const;
  const destacar = (texto: string, lineas: readonly LineaDePdf[], i: number) =>
    ponerComillas(destacarPagina(texto, lineas, paginas[i]!.dibujado, ...destacan));
  const destacados = enteros.map((texto, i) => destacar(texto, conTablas[i]!.lineas, i));
  const deNotas = notas.map((nota) =>
    destacar(pulir(escribirNota(nota, enteras[nota.pagina]!), nota.pagina), nota.partes.flat(), nota.pagina),
  );
  // Pages and notes go through together, pages first, and are told apart by position afterwards.
  // With 3 pages and 2 notes, the notes are found at 3 and 4. The order and length of this list
  // must therefore not change.
  const tecleados = teclearOrdenes([...destacados, ...deNotas]);
  const conProgramas = juntarProgramas(lineasDe, tecleados.slice(0, paginas.length));
  const notasEscritas = notas.map((nota, i) => ({ ...nota, texto: tecleados[paginas.length + i]! }));
  // Says what goes between page i and the next. A program that carries on wins over a sentence
  // that does, and that over a list; anything else gets a blank line.
  const loQueSepara = (i: number) =>
    conProgramas.siguen.has(i) ? "\n" : siguen.has(i) ? " " : sigueLaLista(conProgramas.textos, i) ? "\n" : "\n\n";
  // Pages whose first line is no longer the same once tables have been joined across pages,
  // including those left with no lines.
  const movidas = new Set(
    [...lineasDe.keys()].filter((i) => lineasDe[i]![0]?.texto !== conTablas[i]!.lineas[0]?.texto),
  );
  const indice = (texto: string, empiezan: readonly number[]) => indiceDePaginas(texto, empiezan, lineasDe, movidas);
  return { textos: conProgramas.textos, notas: notasEscritas, cuenta, loQueSepara, indice };
}

/** Quita lo que se repite de una página a otra y aparta las notas. */
function prepararPaginas({ paginas, marcadores: delPdf }: DocumentoLeido, cuerpo: number): Preparadas {
  // The order matters: escritas is kept as the state before menus, headings and notes are taken
  // out, and the checks below compare against it to know what a page has lost.
  const conLlamadas = llamarConLetra(llamarALasQueFaltan(quitarLlamadas(paginas.map((pagina) => pagina.lineas))));
  const escritas = conSuInterlinea(quitarLetraDeAdorno(conLlamadas));
  const { paginas: sinMenu, marcadores } = quitarEsquemas(quitarApartados(escritas, delPdf, cuerpo), delPdf, cuerpo);
  const { sinNotas, notas } = apartarNotas(quitarRepetidas(sinMenu, cuerpo), cuerpo);
  const lineasDe = conSuMargen(juntarPartidas(sinNotas));
  // Bookmarks rule out titles by size, so the map stays empty when there are any.
  const porTamano = marcadores ? new Map<number, number>() : tamanosDeTitulo(lineasDe.flat(), cuerpo);
  const niveles = marcadores ? [...marcadores.values()].flat().map(({ nivel }) => nivel) : porTamano.values();
  // Slide titles are told the deepest level already in use, or 0 when there is none.
  const deDiapositiva = titulosDeDiapositiva(lineasDe, cuerpo, Math.max(0, ...niveles));
  // For a size found in both, the later entry wins, so porTamano prevails over the slide titles.
  const tamanos = new Map([...deDiapositiva, ...porTamano]);
  // Any one sign is enough: slide titles were found, quitarEsquemas returned other bookmarks, or
  // some page lost lines to it or to quitarApartados. The bookmarks are compared by identity, so a
  // pass that copied them unchanged would make every such document look like slides.
  const esDeDiapositiva =
    deDiapositiva.size > 0 || marcadores !== delPdf || sinMenu.some(({ length }, i) => length < escritas[i]!.length);
  return {
    lineasDe,
    notas,
    alPie: lineasDe.map((_, i) => notas.flatMap(({ pagina, partes }) => (pagina === i ? partes.flat() : []))),
    marcadores,
    tamanos,
    esDeDiapositiva,
    // It had lines, and the clean-up left none of them.
    estaAMedias: (i) => lineasDe[i]?.length === 0 && escritas[i]!.length > 0,
    // A page with no lines at all also counts, because every holds on an empty list. A lone «12»
    // or «- 7 -» passes, while «Pág. 3» does not, since it has letters.
    esDeFiguras: (i) => escritas[i]!.every(esSuNumero),
  };
}

/** El de una página que es toda de figuras. */
const esSuNumero = ({ texto }: LineaDePdf): boolean => /^\P{L}{1,8}$/u.test(texto);

/**
 * Writes the pages strictly in order, because each one receives the list points the previous one
 * left open, and adds up the counts on the way.
 */
function pasarAMarkdown(
  preparadas: Preparadas,
  conTablas: ConSuTabla,
  enteras: readonly (readonly LineaDePdf[])[],
  imagenes: ReturnType<typeof imagenesSinLeer>,
  cuerpo: number,
) {
  const { lineasDe, alPie, marcadores, tamanos, esDeDiapositiva, estaAMedias, esDeFiguras } = preparadas;
  const interlinea = interlineaDoble(lineasDe);
  const laDeAlLado = paginasDeAlLado(enteras, esDeDiapositiva);
  const deCadaPagina = marcadores && repartirMarcadores(preparadas, marcadores, cuerpo);
  const enGrande = marcadores !== null || tamanos.size > 0;
  // Only when neither bookmarks nor sizes give titles is the first page searched for one, with the
  // other pages at hand to compare.
  const primera = enGrande ? (conTablas[0]?.lineas ?? []) : senalarTitulo(conTablas.map((una) => una.lineas));
  const portada = esDeDiapositiva ? separarAutores(primera) : separarDatos(primera);
  const cuenta = { titulos: 0, listas: 0, tablas: 0 };
  let puntosAbiertos: PaginaEnMarkdown["abiertos"] = [];
  const escritos = lineasDe.map((lineas, i) => {
    // The page's own double spacing is used if it has any, and the document's otherwise. A
    // half-finished slide gets no images, as the next page shows the same slide with more on it,
    // but one that holds just its number keeps them.
    const { markdown, titulos, listas, tablas, abiertos } = paginaPdfAMarkdown(
      i === 0 ? senalarFirmas(portada, lineasDe.slice(1).flat(), tamanos) : conTablas[i]!.lineas,
      tamanos,
      deCadaPagina && deCadaPagina[i]!,
      interlineaDoble([lineas]) || interlinea,
      laDeAlLado(i),
      conTablas[i]!.rejas,
      puntosAbiertos,
      estaAMedias(i) && !esDeFiguras(i) ? [] : imagenes[i],
      alPie[i],
    );
    // Must be set before the next turn of the map, which reads it.
    puntosAbiertos = abiertos;
    cuenta.titulos += titulos;
    cuenta.listas += listas;
    cuenta.tablas += tablas;
    return markdown;
  });
  return { escritos, cuenta };
}

/** Los títulos del índice que se leen en cada página: el de una que no lo lleva escrito puede ser de la siguiente. */
function repartirMarcadores(
  { lineasDe, esDeDiapositiva, estaAMedias }: Preparadas,
  marcadores: NonNullable<Preparadas["marcadores"]>,
  cuerpo: number,
): readonly (readonly Marcador[])[] {
  const deTodo = tituloDelDocumento(lineasDe, cuerpo, marcadores);
  const conTitulo = dondeEstaLaPortada(lineasDe, cuerpo);
  // Bookmarks pushed on from the previous page. They can be pushed more than once: if pages 4 and
  // 5 are both half-finished, a title of page 4 ends up on page 6.
  let deAntes: readonly Marcador[] = [];
  return lineasDe.map((lineas, i) => {
    const propios: readonly Marcador[] = [
      ...(i === conTitulo ? deTodo : []),
      ...(marcadores.get(i) ?? []).map((uno) => ({ ...uno, esDeDiapositiva })),
    ];
    // Los títulos de una diapositiva a medias van con la entera, que puede llevarlos también.
    const nuevos = deAntes.filter(
      ({ titulo }) => !estaAMedias(i - 1) || propios.every((otro) => otro.titulo !== titulo),
    );
    // The ones carried over go first, to keep the order of the document.
    const suyos = [...nuevos, ...propios];
    // The last page has nowhere to push its titles, so being half-finished does not move them.
    const vaEnLaSiguiente = estaAMedias(i) && i < lineasDe.length - 1;
    // El primer apartado de unas diapositivas, que no está escrito en ninguna, puede llevar a su portada, pero empieza detrás.
    const vaTrasLaPortada = (marcador: Marcador) =>
      Boolean(marcador.esDeDiapositiva) &&
      i === conTitulo &&
      deTodo.length > 0 &&
      i < lineasDe.length - 1 &&
      !estaEscrito({ ...marcador, sitio: undefined }, lineas);
    const deLaSiguiente = suyos.filter(
      (marcador) =>
        vaEnLaSiguiente || vaTrasLaPortada(marcador) || esDeLaSiguiente(marcador, lineas, lineasDe[i + 1] ?? []),
    );
    // The position is dropped because it was measured on the page left behind and means nothing on
    // the next.
    deAntes = deLaSiguiente.map((marcador) => ({ ...marcador, sitio: undefined }));
    // Compares by identity, which works because deLaSiguiente was filtered from suyos itself.
    return suyos.filter((marcador) => !deLaSiguiente.includes(marcador));
  });
}

/** Lo que queda a medias en una página se acaba en ella o se junta con lo que sigue en la otra. */
function unirPaginas(
  lineasDe: readonly (readonly LineaDePdf[])[],
  escritos: readonly string[],
  pulir: (escrito: string, pagina: number) => string,
) {
  const sinFiguras = apartarFiguras(lineasDe, nivelarPorSuNumero(escritos));
  const conImagenes = sinFiguras.escritas.map(pulir);
  // Images at the edges are taken off for now, so that the checks for a sentence running on see
  // text next to text. devolverImagenes puts them back at the end.
  const textos = conImagenes.map(sinImagenesEnLosBordes);
  const conNotas = textos.map((_, i) => subirNotas(lineasDe, textos, i));
  // Holds i when page i runs into the next: a figure interrupted it, subirNotas changed its text
  // and the next page does not open with a code block, or sigueEnOtra says so.
  const siguen = new Set(
    [...lineasDe.keys()].filter(
      (i) =>
        sinFiguras.siguen.has(i) ||
        (conNotas[i] !== textos[i] && !textos[i + 1]!.startsWith("```")) ||
        sigueEnOtra(lineasDe, textos, i),
    ),
  );
  // Needs the finished set, since where an image returns depends on whether the page is joined to
  // the one before and to the one after.
  const enteros = conNotas.map((texto, i) =>
    devolverImagenes(conImagenes[i]!, texto, siguen.has(i - 1), siguen.has(i)),
  );
  return { enteros, siguen };
}

/** Los puntos de una lista van seguidos, aunque cada uno esté en su página; el «1.» es de otra. */
const sigueLaLista = (textos: readonly string[], i: number): boolean => {
  // The page after the last one reads as an empty text.
  const [antes = "", despues = ""] = [textos[i], textos[i + 1]];
  // Looks at the last line of one page and the start of the next; with no line break, lastIndexOf
  // gives -1 and the whole text is taken. «- uno» followed by «- dos» goes on, but «3. tres»
  // followed by «1. uno» does not.
  return esDeLista(antes.slice(antes.lastIndexOf("\n") + 1)) && esDeLista(despues) && !/^1[.)]/.test(despues);
};

/** Con el texto de su página, que enseña hasta dónde llega el papel. Una nota no es un programa, aunque empiece por un correo. */
const escribirNota = ({ partes }: NotaAlPie, pagina: readonly LineaDePdf[]): string =>
  partes
    .map(([primera, ...demas]) => [{ ...primera!, paso: null }, ...demas])
    .map((lineas) => paginaPdfAMarkdown(lineas, new Map(), [], 0, [], [], [], [], pagina).markdown)
    .reduce(unirLineas);
