/*
 * Walks the RTF source once, copying it into a new string and writing a link's address after its
 * visible text where the reader would otherwise miss it. Whether it is missing is decided from the
 * letters that share the line with the link, so the text on both sides is cut at the nearest break
 * first. Links in headings stay as they are.
 */
import { comoRtf } from "./formulasDeRtf.ts";
import { dentroDe, letrasDe } from "./grupoDeRtf.ts";
import { direccionQueFalta } from "./office/enlaces.ts";

const ENLACE =
  /\{\\\*\\fldinst(?:[\s{]|\\[a-z]+-?\d*)*HYPERLINK\s+"(https?:\/\/[^"\\{}\s]+)"[^{}]{0,200}[}\s]+(\{\\fldrslt(?![a-z]))/g;
const SALTO = /\\(?:pard?|line|cell|row|sect|page)(?![a-z])/;
/** Más allá no está ni el principio ni el final de su renglón. */
const CERCA = 3000;
const LARGO_DE_ENLACE = 5000;

/** Como en Word: «Explicación», sola en su renglón, o «aquí» llevan detrás la dirección, que no se ve. */
export function escribirEnlacesDeRtf(fuente: string, estilosDeTitulo: ReadonlyMap<string, number>): string {
  let [hecho, visto] = ["", 0];
  for (const { index, 0: campo, 1: direccion = "", 2: orden = "" } of fuente.matchAll(ENLACE)) {
    const desde = index + campo.length;
    const enlace = dentroDe(fuente.slice(desde - orden.length, desde + LARGO_DE_ENLACE), 0, orden.length);
    const delante = fuente.slice(Math.max(0, index - CERCA), index);
    // A field that starts inside the stretch already copied is passed over; handling it would
    // write that stretch twice.
    if (!enlace || index < visto || esDeTitulo(delante, estilosDeTitulo)) continue;
    const hasta = desde + enlace.length;
    const antes = letrasDe(sinCampos(delante.split(SALTO).at(-1)!));
    const detras = letrasDe(sinCampos(fuente.slice(hasta, hasta + CERCA).split(SALTO)[0]!));
    const texto = letrasDe(enlace);
    const falta = direccionQueFalta(texto, antes + texto + detras, antes, direccion);
    if (!falta) continue;
    hecho += fuente.slice(visto, desde) + enlace.replace(/ +(?=\}*$)/, "") + comoRtf(falta);
    visto = hasta;
  }
  return hecho + fuente.slice(visto);
}

/**
 * Drops the instruction part of neighbouring fields up to their result, so their addresses don't
 * count as words of the line.
 */
const sinCampos = (trozo: string): string => trozo.replace(/\{\\\*\\fldinst(?:(?!\\fldrslt).)*/gs, "");

function esDeTitulo(delante: string, estilos: ReadonlyMap<string, number>): boolean {
  const suyo = delante.split(/\\pard(?![a-z])/).at(-1)!;
  return /\\outlinelevel[0-8](?!\d)/.test(suyo) || estilos.has(/\\s(\d+)/.exec(suyo)?.[1] ?? "");
}
