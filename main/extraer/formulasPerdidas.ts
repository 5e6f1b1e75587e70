/** Lo que se escribe en el sitio de una fórmula que está dibujada y no tiene texto. */
export const FORMULA_DIBUJADA = "[fórmula]";

/** «la función ( ) es» o «el punto ( , )»: los paréntesis de algo que no se ha podido leer, y no la casilla de un test. */
const PARENTESIS_VACIOS = /(?<=\p{Ll} )\(\s*\)(?= \p{Ll}|[.,;:])|\(\s*,[\s,]*\)/gu;
/** Uno suelto puede estar vacío porque sí. */
const VACIOS_QUE_CUENTAN = 3;

/** Cuántas fórmulas se echan en falta en el texto. `sinLetra` son los signos que el documento no dice cuáles son. */
export function contarFormulasPerdidas(texto: string, sinLetra = 0): { formulas_perdidas?: number } {
  const dibujadas = texto.split(FORMULA_DIBUJADA).length - 1;
  const vacias = texto.match(PARENTESIS_VACIOS)?.length ?? 0;
  // Un signo sin letra, si es el único del documento, será el icono de un título.
  const perdidas = dibujadas + (sinLetra > 1 ? sinLetra : 0) + (vacias >= VACIOS_QUE_CUENTAN ? vacias : 0);
  return perdidas > 0 ? { formulas_perdidas: perdidas } : {};
}

/** En un PDF, lo que falta deja su hueco entre los paréntesis: en «llama a main ()» o «una coma (,)» no falta nada. */
export const sinParentesisSeguidos = (texto: string): string => texto.replace(/\(,?\)/g, "·");

/** Si a esta página de un PDF le falta alguna. */
export const tieneHuecos = (texto: string, sinLetra: number): boolean =>
  sinLetra > 0 || texto.includes(FORMULA_DIBUJADA) || sinParentesisSeguidos(texto).search(PARENTESIS_VACIOS) !== -1;
