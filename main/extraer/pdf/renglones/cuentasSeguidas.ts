import { FRASE } from "../formulas/palabras.ts";
import type { LineaDePdf } from "./linea.ts";
import { PUNTO } from "./puntosDeLista.ts";

const CUENTA =
  /^(?!.*(?:\p{L}{2}[,;:]? \p{L}{2}|\. \p{L}))[\p{L}\p{N}(∇∂∫∑√](?=.*(?: (?:[+−·×]|−?[→↦]) |=)).*[\p{L}\p{M}\p{N})]$/u;

/** «• T(n) = 2T(n/2) + n» y, debajo, «a no es una constante»: seguidas, la «a» multiplicaría a la «n». */
export const seComentaDebajo = (linea: LineaDePdf, { texto }: LineaDePdf) =>
  CUENTA.test(linea.texto.replace(PUNTO, "").trimStart()) &&
  /^(?![eouy] )\p{L}(?!\p{L})/u.test(texto) &&
  FRASE.test(texto);

/**
 * Los renglones de una cuenta sin su «=», seguidos, parecerían un producto: «f(a) + f(b)» y, debajo, «f(a) + f(c)»; y los de
 * una función, «f: R → R» y «x ↦ 2x», una sola flecha tras otra.
 */
const sonDosCuentas = (linea: LineaDePdf, siguiente: LineaDePdf) =>
  siguiente.x > linea.x - 0.1 * linea.tam &&
  siguiente.y < linea.y &&
  [linea, siguiente].every(({ texto }) => CUENTA.test(texto));

/** «Sistema 2» y, más allá de donde acaba, «x + 3y = 1»: seguidos, el número multiplicaría a la «x». */
const vaSuCuentaDebajo = (linea: LineaDePdf, siguiente: LineaDePdf) =>
  / (?:\d+|\p{L})$/u.test(linea.texto) &&
  FRASE.test(linea.texto) &&
  siguiente.y < linea.y &&
  siguiente.x > linea.fin &&
  CUENTA.test(siguiente.texto);

/** Seguida de la de debajo, una cuenta diría otra cosa. */
export function empiezaOtraCuenta(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  return sonDosCuentas(linea, siguiente) || vaSuCuentaDebajo(linea, siguiente);
}
