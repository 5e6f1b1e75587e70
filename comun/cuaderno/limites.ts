/** En letras. */
export const LARGO_MAXIMO_DEL_DIA = 40_000;
export const MAXIMO_DE_FOTOS = 6;
