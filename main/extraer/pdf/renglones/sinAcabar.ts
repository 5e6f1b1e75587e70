import { NUMERO_DE_FORMULA } from "../formulas/renglon.ts";
import type { LineaDePdf } from "./lineas.ts";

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

export const estaSinAcabar = (linea: LineaDePdf, siguiente: LineaDePdf): boolean =>
  [sigueElParentesis, esSuNumero, sigueLaDireccion].some((sigue) => sigue(linea, siguiente));

/** Como sigue una frase; «mtx_init(» es de un programa. */
export const empiezaEnMinuscula = ({ texto }: LineaDePdf): boolean => /^\p{Ll}(?![a-z]*_\w+\()/u.test(texto);
