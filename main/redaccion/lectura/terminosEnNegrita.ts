const LARGO_MAXIMO = 60;
const PALABRAS_MAXIMAS = 4;
const TERMINOS_MAXIMOS = 40;

/**
 * Los términos que un texto marca en negrita, en minúscula y sin repetir. Las negritas largas se buscan también, aunque no
 * valgan: saltárselas emparejaría su cierre con la apertura de la siguiente.
 */
export function terminosEnNegrita(texto: string): string[] {
  const terminos = Array.from(texto.matchAll(/\*\*([^*\n]+)\*\*/g), ([, negrita]) => negrita!)
    .filter(({ length }) => length >= 2 && length <= LARGO_MAXIMO)
    .map((negrita) => negrita.trim().toLowerCase())
    .filter((termino) => termino !== "" && termino.split(/\s+/).length <= PALABRAS_MAXIMAS);
  return [...new Set(terminos)].slice(0, TERMINOS_MAXIMOS);
}
