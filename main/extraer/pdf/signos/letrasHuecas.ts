/** Las fuentes que sólo tienen las letras de los conjuntos de números y, en el sitio de las demás, otros signos. */
const SON_HUECAS =
  /(?:^|\+)(?:msbm|hfbrbs|[tp]xb?syb|bbold|dsrom|dsss|bbm(?:ss)?)\d*$|\+Kp-\S{0,30}-Syb-|Math\S{0,30}(?:BlackBoard|SymbolA-)|BoondoxDouble|(?:KaTeX|MathJax)_AMS-/i;
/** Las que traen también el «𝟙» que cuenta los elementos de un conjunto. */
const TIENEN_EL_UNO = /(?:^|\+)(?:bbold|dsrom|dsss|bbm(?:ss)?)\d*$/i;
export const HUECAS = Array.from("𝔸𝔹ℂ𝔻𝔼𝔽𝔾ℍ𝕀𝕁𝕂𝕃𝕄ℕ𝕆ℙℚℝ𝕊𝕋𝕌𝕍𝕎𝕏𝕐ℤ");

/** Llegan por las de siempre, y «X» puede ser un elemento de «𝕏». */
export function ahuecarLetras(texto: string, fuente: string): string {
  if (!SON_HUECAS.test(fuente)) return texto;
  const letras = texto.replace(/[A-Z]/g, (letra) => HUECAS[letra.charCodeAt(0) - 0x41]!);
  return TIENEN_EL_UNO.test(fuente) ? letras.replaceAll("1", "𝟙") : letras;
}
