/** Las que no se escriben en una fórmula, que sí lleva funciones: «sinh», «arctan», «diag». */
export const PALABRA =
  /(?<!\p{L})(?!(?:arc(?:tan|tg|cos|sin|sen)|(?:tan|cos|sin|sen|cot)h|diag|grad|rank|sign)(?!\p{L}))\p{L}{4}/u;
export const FRASE = new RegExp(`${PALABRA.source}|\\p{Lu}\\p{Ll}+ \\p{Ll}`, "u");
/** «6,00», «−48.000 €», «75 %»: lo que lleva al lado el nombre de una partida. */
export const IMPORTE = /^[−–(-]?\d[\d.,]*\)?(?: ?[€%])?$/;

/** El que va en el margen: «(3)», «(2.5)», «(A.1)». */
export const NUMERO_DE_FORMULA = /^\((?:\p{Lu}\.)?\d+(?:\.\d+)*\)\s*$/u;
