/** Lo que va detrás del segundo número de una lista: «de $10, 20 y 30», «entre 0, 5% y 10%». */
const SIGUE_LA_LISTA = String.raw`\d|[.,] ?\d|,? (?:[yeoi]|ou|and|or|to) \S{0,3}\d`;

const DE_DINERO = new RegExp(
  String.raw`(?<![\p{L}\d])((?:R|US)?\$ ?\d{1,3}(?:\.\d{3})*,) (?=\d\d(?!${SIGUE_LA_LISTA}))`,
  "gu",
);
const DE_CERO_Y_PICO = new RegExp(String.raw`(?<![\d.,–-] ?)(0,) (?=\d{1,3} ?\\?%(?!${SIGUE_LA_LISTA}| \d))`, "g");

/** Un programa se queda como está: los de «substr($1, 10)» son dos. */
const PROGRAMA = /(^ *(?:```|~~~~)\n[^]*?^ *(?:```|~~~~)$)/m;

/**
 * En una fórmula, LaTeX aparta lo que va detrás de una coma aunque sea la de los decimales: «R$429, 54», «0, 6%». Sólo se pegan donde
 * no pueden ser dos números.
 */
export const juntarDecimales = (texto: string): string =>
  texto
    .split(PROGRAMA)
    .map((parte, i) => (i % 2 === 1 ? parte : parte.replace(DE_DINERO, "$1").replace(DE_CERO_Y_PICO, "$1")))
    .join("");
