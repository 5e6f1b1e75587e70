/*
 * Opens a PDF from disk with pdf.js and returns its pages already read, its bookmarks and the
 * program that made it. The program is worked out first, because the page reader and the bookmarks
 * both take it. The pages come next, since the bookmarks need the giro of each page read.
 */
import { readFile } from "node:fs/promises";
import { getDocument, type PDFDocumentProxy, VerbosityLevel } from "unpdf/pdfjs";
import { LARGO_MAXIMO_EXTRAIDO } from "../resultado.ts";
import { LetrasDeAsia } from "./signos/letrasDeAsia.ts";
import { indiceDelPdf, type Marcadores } from "./pagina/marcadores.ts";
import { type Programa, programaDe } from "./programa.ts";
import { LectorDePaginas, type PaginaLeida } from "./lectorDePaginas.ts";

const PAGINAS_MAXIMAS = 2000;

export interface DocumentoLeido {
  readonly total: number;
  /**
   * Can hold fewer pages than total, which is the page count of the PDF itself, when one of the
   * reading limits cuts in.
   */
  readonly paginas: readonly PaginaLeida[];
  readonly marcadores: Marcadores | null;
  /** El que hizo el PDF. */
  readonly programa: string;
}

export async function leerDocumento(ruta: string): Promise<DocumentoLeido> {
  const tarea = getDocument({
    data: new Uint8Array(await readFile(ruta)),
    useSystemFonts: false,
    maxImageSize: 1, // de las imágenes sólo importa si las hay
    disableFontFace: true,
    fontExtraProperties: true, // para saber cómo se llama cada letra
    verbosity: VerbosityLevel.ERRORS,
    BinaryDataFactory: LetrasDeAsia,
  });
  try {
    const documento = await tarea.promise;
    const programa = await programaDe(documento);
    const paginas = await leerPaginas(documento, programa, ruta);
    return {
      total: documento.numPages,
      paginas,
      marcadores: await indiceDelPdf(
        documento,
        paginas.map(({ giro }) => giro),
        programa.quePinta,
      ),
      programa: programa.quePinta,
    };
  } finally {
    // Runs on failure too. The bookmarks are awaited inside the try, so nothing still needs the
    // document when it is destroyed.
    await tarea.destroy();
  }
}

async function leerPaginas(documento: PDFDocumentProxy, programa: Programa, ruta: string) {
  const lector = new LectorDePaginas(programa, ruta);
  const paginas: PaginaLeida[] = [];
  const cuantas = Math.min(documento.numPages, PAGINAS_MAXIMAS);
  // The length is checked before a page is read, so the page that goes over the limit is kept
  // whole and the next one is not started.
  for (let numero = 1, leidos = 0; numero <= cuantas && leidos <= LARGO_MAXIMO_EXTRAIDO; numero += 1) {
    const pagina = await documento.getPage(numero);
    const leida = await lector.leer(pagina);
    paginas.push(leida);
    pagina.cleanup();
    leidos += leida.plano.length + 2;
  }
  return lector.unidas.poner(paginas);
}
