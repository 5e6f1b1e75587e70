/** Los versos que hacen un poema. */
export const VERSOS = 6;
/** Los que dejan la frase para el siguiente, de los que tienen otro debajo. */
const PARTE_SEGUIDA = 0.2;
/** Los que acaban donde se respira: en un párrafo, las comas caen en cualquier sitio de su renglón. */
const PARTE_CON_PAUSA = 0.5;

/** Donde se respira. */
export const PAUSA = /[,;:.!?—][»”"'’)]*$/u;

/**
 * Unos renglones cortos, con un hueco de vez en cuando, son estrofas si las frases pasan de uno a otro; los de una lista, no. Si
 * ya se sabe que se cortan a propósito, basta con una estrofa, y no hace falta respirar en cada verso.
 */
export function sonEstrofas(estrofas: readonly (readonly string[])[], pausas?: number): boolean {
  const versos = estrofas.flat();
  const conPausa = versos.filter((verso) => PAUSA.test(verso));
  const conOtroDebajo = estrofas.flatMap((estrofa) => estrofa.slice(1).map((otro, i) => [estrofa[i]!, otro] as const));
  const seguidos = conOtroDebajo.filter(([verso, siguiente]) => /[,;—]$/u.test(verso) || /^\p{Ll}/u.test(siguiente));
  return (
    (pausas !== undefined || estrofas.length > 1) &&
    versos.length >= Math.max(VERSOS, 2 * estrofas.length) &&
    conPausa.length >= (pausas ?? PARTE_CON_PAUSA) * versos.length &&
    seguidos.length >= PARTE_SEGUIDA * conOtroDebajo.length
  );
}
