import { escaparXml, textoSeguidoDe } from "./xml.ts";

/** El título de una diapositiva llega entero. */
const PARRAFO =
  /<p:sp[ >](?:(?!<\/p:sp>|<p:txBody>).)*<p:ph\b[^>]* type="(?:ctrT|t)itle".*?<\/p:sp>|<([aw]):p[ >].*?<\/\1:p>/gs;
const DE_TITULO = /^<p:sp[ >]|<w:pStyle w:val="(?:Heading|T[ií]?tulo|Title|TOC|TDC)/i;
/** Un mismo enlace puede venir partido en varios trozos seguidos. */
const ENLACE =
  /<w:hyperlink\b[^>]* r:id="([^"]*)"[^>]*>.*?<\/w:hyperlink>(?:<w:hyperlink\b[^>]* r:id="\1"[^>]*>.*?<\/w:hyperlink>)*|<a:r>(?:(?!<\/a:r>).)*<a:hlinkClick\b[^>]* r:id="([^"]*)"(?:(?!<\/a:r>).)*<\/a:r>(?:<a:r>(?:(?!<\/a:r>).)*<a:hlinkClick\b[^>]* r:id="\2"(?:(?!<\/a:r>).)*<\/a:r>)*/gs;

/** Lo que no dice a dónde lleva, por mucha frase que tenga alrededor. */
const NO_DICE_NADA =
  /^(?:(?:haz |haga |pincha |pulsa |clica )?(?:clic |click )?aqu[ií]|(?:este |el )?(?:enlace|link|v[ií]deo)|(?:click )?here|link)$/i;
/** «Más información en el siguiente enlace:», «Pincha en…», «en la página web de…»: quien lo lee tiene que ir allí. */
const MANDA_IR =
  /(?<!\p{L})(?:(?:siguientes?|est[eao]s?) (?:enlace|link|v[íi]deo|p[áa]gina|sitio|direcci[óo]n)|(?:enlace|link)s?:|p[íi]nch(?:a|e|ar|ando)(?!\p{L})|clic(?!\p{L})|click|(?:p[áa]gina|sitio) web)/iu;
const ALREDEDOR = /^[\s•*–-]*(?:\(?[\p{L}\d]{1,2}[.)]\s+)?|[\s.,;:]+$/gu;

/** Más larga no la copia nadie, y es la de un buscador o la de un anuncio. */
const LARGO = 250;

/** Si con lo que pone un enlace no se sabe su dirección: ni la lleva escrita, ni es la de un artículo que se llama así. */
function laCalla(texto: string, direccion: string): boolean {
  const sitio = /^https?:\/\/(?:www\.)?([^/:?#]+)/i.exec(direccion)?.[1]?.toLowerCase();
  if (!sitio) return false;
  const [, articulo = ""] = /\/wiki\/([^?#]+)/.exec(direccion) ?? [];
  const seLlama = leerDireccion(articulo).replaceAll("_", " ").toLowerCase();
  const dicho = texto.toLowerCase();
  return texto !== "" && !/:\/\/|@/.test(texto) && !dicho.includes(sitio) && (!seLlama || dicho !== seLlama);
}

/** «…/Año» y no «…/A%C3%B1o», si no le queda ningún hueco ni nada que no se vea. Un «%25» leído llevaría a otra página. */
function leerDireccion(direccion: string): string {
  try {
    const leida = decodeURI(direccion.replaceAll("%25", "%2525"));
    return /[\s\p{C}]/u.test(leida) ? direccion : leida;
  } catch {
    return direccion;
  }
}

/**
 * La dirección que hay que escribir detrás de un enlace, si hace falta. De lo que lleva delante cuenta su frase, sin los enlaces
 * de antes: «En los siguientes enlaces: A, B» manda ir a los dos.
 */
export function direccionQueFalta(enlace: string, parrafo: string, antes: string, direccion: string): string {
  const [texto, entero] = [enlace, parrafo].map((escrito) => escrito.replace(ALREDEDOR, ""));
  if (!direccion || direccion.length > LARGO || !laCalla(texto!, direccion)) return "";
  const frase = antes.split(/[.!?]\s/).at(-1)!;
  const haceFalta = texto === entero || NO_DICE_NADA.test(texto!) || MANDA_IR.test(`${frase} ${texto}`);
  return haceFalta ? ` (${leerDireccion(direccion)})` : "";
}

/**
 * «Explicación» o «Guía para primero», solos en su párrafo, el «aquí» de una frase o lo que ella manda abrir llevan a una
 * dirección que no se ve, y sin ella no sirven de nada: va detrás, entre paréntesis. Los de otras palabras de una frase, o los de
 * un título, sólo la harían más larga.
 */
export const escribirEnlaces = (xml: string, enlaces: ReadonlyMap<string, string>): string =>
  enlaces.size === 0
    ? xml
    : xml.replace(PARRAFO, (parrafo) => {
        if (DE_TITULO.test(parrafo)) return parrafo;
        const entero = textoSeguidoDe(parrafo);
        return parrafo.replace(
          ENLACE,
          (enlace, deWord: string | undefined, dePowerPoint: string | undefined, sitio: number) => {
            const antes = textoSeguidoDe(parrafo.slice(0, sitio).replace(ENLACE, ""));
            const direccion = enlaces.get(deWord ?? dePowerPoint ?? "") ?? "";
            const falta = direccionQueFalta(textoSeguidoDe(enlace), entero, antes, direccion);
            if (!falta) return enlace;
            const donde = Math.max(enlace.lastIndexOf("</w:t>"), enlace.lastIndexOf("</a:t>"));
            // El de una imagen no tiene letras, aunque dentro lleve los números de su sitio.
            if (donde < 0) return enlace;
            return enlace.slice(0, donde).trimEnd() + escaparXml(falta) + enlace.slice(donde);
          },
        );
      });
