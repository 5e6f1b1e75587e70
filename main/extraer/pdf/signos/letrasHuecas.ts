/** Las fuentes que sólo tienen las letras de los conjuntos de números y, en el sitio de las demás, otros signos. */
const SON_HUECAS =
  /(?:^|\+)(?:msbm|hfbrbs|[tp]xb?syb|bbold|dsrom)\d*$|\+Kp-\S{0,30}-Syb-|Math\S{0,30}(?:BlackBoard|SymbolA-)|BoondoxDouble|(?:KaTeX|MathJax)_AMS-/i;
export const HUECAS = Array.from("𝔸𝔹ℂ𝔻𝔼𝔽𝔾ℍ𝕀𝕁𝕂𝕃𝕄ℕ𝕆ℙℚℝ𝕊𝕋𝕌𝕍𝕎𝕏𝕐ℤ");

/** Llegan por las de siempre, y «X» puede ser un elemento de «𝕏». */
export const ahuecarLetras = (texto: string, fuente: string): string =>
  SON_HUECAS.test(fuente) ? texto.replace(/[A-Z]/g, (letra) => HUECAS[letra.charCodeAt(0) - 0x41]!) : texto;
