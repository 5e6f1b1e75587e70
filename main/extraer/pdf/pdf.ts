/*
 * Turns the PDF at a path into text plus counts of how many pages were read or lack text. The
 * joined plain text only helps decide whether it is a scan; otherwise the text is built again from
 * the whole document.
 */
import { version } from "unpdf/pdfjs";
import { procedenciaDeLector, pulirTexto, recortarResultado, type ResultadoDeExtraccion } from "../resultado.ts";
import { leerDocumento } from "./documento.ts";
import type { PaginaLeida } from "./lectorDePaginas.ts";
import { SIN_TEXTO, textoConTitulos, textoEscaneado } from "./texto.ts";

const CASI_SIN_TEXTO = 40;

export async function leerPdf(ruta: string): Promise<ResultadoDeExtraccion> {
  const documento = await leerDocumento(ruta);
  const { total, paginas } = documento;
  const sinTexto = paginas.filter(({ plano }) => plano.length < SIN_TEXTO).length;
  const comunes = {
    procedencia: procedenciaDeLector(`pdf.js ${version}`),
    paginas: total,
    paginas_leidas: paginas.length,
    paginas_sin_texto: sinTexto,
    sin_capa_de_texto: paginas.length > 0 && sinTexto === paginas.length,
    mayoria_sin_texto: sinTexto > 0.2 * paginas.length,
    paginas_recortadas: total > paginas.length,
  };
  const plano = pulirTexto(paginas.map((pagina) => pagina.plano).join("\n\n"));
  const { texto, metadatos } = estaEscaneado(paginas, plano)
    ? textoEscaneado(paginas, plano)
    : textoConTitulos(documento);
  // On a shared key, what the chosen text function reports wins over the common counts.
  return recortarResultado(texto, { ...comunes, ...metadatos });
}

/** Unas páginas escaneadas suelen traer algo de texto: un sello, el número de página. */
function estaEscaneado(paginas: readonly PaginaLeida[], plano: string): boolean {
  const casiVacias = paginas.filter((pagina) => pagina.plano.length < CASI_SIN_TEXTO).length;
  // With no pages, the next comparison would be 0 === 0 and call it scanned.
  if (paginas.length === 0) return false;
  if (casiVacias === paginas.length) return true;
  // Of 10 pages, at least 9 must be nearly empty and the joined text under 1000 characters.
  return paginas.length >= 3 && casiVacias > 0.8 * paginas.length && plano.length < 100 * paginas.length;
}
