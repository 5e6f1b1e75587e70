import type { PDFPageProxy } from "unpdf/pdfjs";

/** Donde empieza una, o un DOI. En las de una bibliografía, LaTeX puede apartar cada signo: «http : / / www . ine . es». */
const EMPIEZA = /(?:https?|ftp) ?: ?\/ ?\/ ?|(?<![\w.])(?=www ?\.)|(?<![\w./])(?=10 ?\. ?\d{4})/g;

/** Aunque ningún enlace la diga entera, el espacio de «http : //www.ine.es» y el de «http:// ine.es» no son de nada. */
const SU_PRINCIPIO = /(https?|ftp) ?: ?\/\/ ?(?=(?:[\w-]+\.)+\p{Ll}{2})/gu;

/** De «https://doi.org/10.1016/…» puede estar escrito sólo su número. */
const DE_UN_DOI = /^(?:dx\.)?doi\.org\/(?=10\.)/;

/** A dónde llevan los enlaces de una página en la que hay alguna escrita. */
export async function enlacesDe(pagina: PDFPageProxy, escrito: string): Promise<readonly string[]> {
  if (escrito.search(EMPIEZA) === -1) return [];
  const anotaciones = (await pagina.getAnnotations().catch(() => [])) as readonly { readonly unsafeUrl?: string }[];
  return anotaciones.flatMap(({ unsafeUrl }) => unsafeUrl ?? []);
}

/** Sin lo que la rodea ni lo que no siempre se escribe, y sin las barras que necesita Markdown. */
const comparable = (direccion: string): string =>
  direccion
    .replace(/\\(?=[\\*_$`~])/g, "")
    .replace(/^(?:https?|ftp):\/\//, "")
    .replace(/(?<![.,;:)\]>»”"/])[.,;:)\]>»”"/]+$/, "")
    .toLowerCase();

/** Como se lee: «…/Año» y no «…/A%C3%B1o». */
function descifrar(enlace: string): string {
  try {
    return decodeURI(enlace);
  } catch {
    return enlace;
  }
}

/**
 * Hasta dónde llega esa dirección, escrita desde ahí con algún espacio, alguna barra de Markdown o el guion de un corte, que no son
 * suyos, y cómo queda sin ellos; nada, si es otra.
 */
function leerla(texto: string, desde: number, direccion: string): readonly { hasta: number; escrita: string }[] {
  let [i, escrita] = [desde, ""];
  for (const letra of direccion) {
    if (i > desde && texto[i] === " ") i += 1;
    if (texto[i] === "-" && letra !== "-" && /\w/.test(texto[i - 1]!)) i += 1;
    if (texto[i] === "\\" && letra !== "\\") escrita += texto[i++];
    if (texto[i]?.toLowerCase() !== letra) return [];
    escrita += texto[i++];
  }
  // La de «ine.es/a» no es la de «ine.es/ autor».
  return /^\w/.test(texto.slice(i, i + 1)) ? [] : [{ hasta: i, escrita }];
}

/**
 * Una dirección que no cabe en su renglón sigue en el de debajo sin que ningún signo lo diga, y con un espacio en medio no lleva a
 * ningún sitio. El enlace que la página tiene encima la dice entera.
 */
export function juntarDirecciones(escrito: string, enlaces: readonly string[]): string {
  const texto = escrito.replace(SU_PRINCIPIO, "$1://");
  const deEnlaces = enlaces.flatMap((enlace) => [enlace, descifrar(enlace)].map(comparable));
  const enteras = [...new Set(deEnlaces.flatMap((una) => [una, una.replace(DE_UN_DOI, "")]))];
  let [junto, hasta] = ["", 0];
  for (const { 0: principio, index } of enteras.length > 0 ? texto.matchAll(EMPIEZA) : []) {
    if (index < hasta) continue;
    const leidas = enteras.flatMap((entera) => leerla(texto, index + principio.length, entera));
    // La que sí lleva ese guion es más larga.
    const [suya] = leidas.toSorted((una, otra) => otra.hasta - una.hasta || otra.escrita.length - una.escrita.length);
    if (!suya) continue;
    junto += texto.slice(hasta, index) + principio.replaceAll(" ", "") + suya.escrita;
    hasta = suya.hasta;
  }
  return junto + texto.slice(hasta);
}
