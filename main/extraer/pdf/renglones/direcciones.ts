import type { PDFPageProxy } from "unpdf/pdfjs";

const DIRECCION = /(?:https?|ftp):\/\/\S*|(?<![\w.])www\.\S*/g;

/** A dónde llevan los enlaces de una página en la que hay alguna escrita. */
export async function enlacesDe(pagina: PDFPageProxy, escrito: string): Promise<readonly string[]> {
  if (escrito.search(DIRECCION) === -1) return [];
  const anotaciones = (await pagina.getAnnotations().catch(() => [])) as readonly { readonly unsafeUrl?: string }[];
  return anotaciones.flatMap(({ unsafeUrl }) => unsafeUrl ?? []);
}

/** Los renglones que puede llegar a ocupar una en una columna estrecha. */
const TROZOS = 5;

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
 * Una dirección que no cabe en su renglón sigue en el de debajo sin que ningún signo lo diga, y con un espacio en medio no lleva a
 * ningún sitio. El enlace que la página tiene encima la dice entera.
 */
export function juntarDirecciones(texto: string, enlaces: readonly string[]): string {
  const enteras = new Set(enlaces.flatMap((enlace) => [enlace, descifrar(enlace)].map(comparable)));
  let [junto, hasta] = ["", 0];
  for (const { 0: principio, index } of enteras.size > 0 ? texto.matchAll(DIRECCION) : []) {
    if (index < hasta || enteras.has(comparable(principio))) continue;
    const trozos = [principio];
    let fin = index + principio.length;
    while (trozos.length < TROZOS && !enteras.has(comparable(trozos.join("")))) {
      const [sigue] = /^ [^\s|]+/.exec(texto.slice(fin, fin + 200)) ?? [];
      if (!sigue) break;
      trozos.push(sigue.trim());
      fin += sigue.length;
    }
    if (!enteras.has(comparable(trozos.join("")))) continue;
    junto += texto.slice(hasta, index) + trozos.join("");
    hasta = fin;
  }
  return junto + texto.slice(hasta);
}
