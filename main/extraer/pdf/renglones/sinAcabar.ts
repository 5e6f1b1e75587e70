import { NUMERO_DE_FORMULA } from "../formulas/palabras.ts";
import { FALTA_ALGO, LLEVA_NUMERO } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";
import { PUNTO } from "./puntosDeLista.ts";

const CON_PARENTESIS_ABIERTO = /\([^()]*$/;
const LO_CIERRA = /^(?!\w{1,2}\))[^()]*\)/;

/** «void f (int a,» y, debajo, «const char *b)»; pero «b)» puede empezar un apartado. */
const sigueElParentesis = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  CON_PARENTESIS_ABIERTO.test(linea.texto) && (linea.texto.endsWith(",") || LO_CIERRA.test(siguiente.texto));

/** El «(1)» de un sistema va a su derecha, a media altura, y no debajo de su último renglón. */
const esSuNumero = (linea: LineaDePdf, { texto, x, y }: LineaDePdf): boolean =>
  y > linea.y && x > linea.fin && NUMERO_DE_FORMULA.test(texto);

/** «http:» y, debajo, «//www.ine.es». */
const sigueLaDireccion = (linea: LineaDePdf, { texto }: LineaDePdf): boolean =>
  /https?:$/.test(linea.texto) && texto.startsWith("//");

/** Si el siguiente no va más separado que el que tiene debajo. */
export function vaTanJunto(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente, tercera] = [lineas[i]!, lineas[i + 1]!, lineas[i + 2]];
  const hueco = linea.y - siguiente.y;
  const elDeDebajo = siguiente.y - (tercera?.y ?? -Infinity);
  return hueco > 0 && (elDeDebajo <= 0 || hueco < 1.1 * elDeDebajo);
}

/** «Noviembre de» y, justo debajo, «1936», por estrecha que sea su columna; detrás de «Opción a» puede ir la «b». */
function llevaDebajoLoQueFalta(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  return (
    FALTA_ALGO.test(linea.texto) &&
    !/ \p{L}$/u.test(linea.texto) &&
    /^[\p{Lu}\d]/u.test(siguiente.texto) &&
    siguiente.paso === null &&
    linea.tam === siguiente.tam &&
    Boolean(linea.enNegrita) === Boolean(siguiente.enNegrita) &&
    linea.y - siguiente.y < 1.6 * linea.tam &&
    vaTanJunto(lineas, i) &&
    (Math.abs(linea.x - siguiente.x) < 1 ||
      Math.abs(linea.fin - siguiente.fin) < 1 ||
      (PUNTO.test(linea.texto) && siguiente.x > linea.x && siguiente.x < linea.x + 3 * linea.tam))
  );
}

/** «el sub-» o «el color de», si debajo está lo que les falta. */
function sigueLoCortado(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  // «Use the» y, más adentro, «make install»: es un ejemplo.
  const entraUnaOrden = siguiente.paso !== null && siguiente.x > linea.x + linea.tam;
  const estaCortada =
    /.{2}\p{L}{2}[–-]$/u.test(linea.texto) || (FALTA_ALGO.test(linea.texto) && !linea.paso && !entraUnaOrden);
  return estaCortada && (/^\p{Ll}{2}/u.test(siguiente.texto) || llevaDebajoLoQueFalta(lineas, i));
}

/** Si por lo que pone se ve que no acaba ahí, por corta que se quede. */
export function estaSinAcabar(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  return (
    sigueLoCortado(lineas, i) ||
    (LLEVA_NUMERO.test(linea.texto) && /^\d/.test(siguiente.texto)) ||
    [sigueElParentesis, esSuNumero, sigueLaDireccion].some((sigue) => sigue(linea, siguiente))
  );
}
