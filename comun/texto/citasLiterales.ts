// Nadie se fía de una cita, la dé un modelo o una persona: sólo vale si está en su texto palabra por palabra.

/** Más corta está en cualquier texto, y no diría de dónde sale nada. */
const CITA_MINIMA = 15;
export const LARGO_DE_CITA = 600;
const PALABRAS_MAXIMAS_DE_CITA = 200;
const APARICIONES_MAXIMAS = 1000;

/** Lo que no cambia las palabras tampoco cambia la cita: mayúsculas, viñetas, negritas, rayas, comillas, saltos de línea. */
export const normalizarParaCita = (texto: string): string =>
  texto
    .toLowerCase()
    .replace(/^[ \t]*(?:[-*+>]|\d+[.)])[ \t]+/gm, "")
    .replace(/^[ \t]*#{1,6}[ \t]+/gm, "")
    .replace(/[*_`~]|<\/?u>/g, "")
    .replaceAll("<br>", " ")
    .replace(/\s+/g, " ")
    .replace(/[«»“”„‟‘’']/g, '"')
    .replace(/[–—]/g, "-")
    .trim();

export const esCitaCorta = (cita: string): boolean => normalizarParaCita(cita).length < CITA_MINIMA;

/** Para mirar muchas citas en un mismo texto: prepararlo cuesta más que todas ellas juntas. */
export function buscadorDeCitas(texto: string): (cita: string) => boolean {
  const preparado = normalizarParaCita(texto);
  return (cita) => {
    // Quien copia media frase la cierra con un punto que en el texto no está.
    const buscada = normalizarParaCita(cita).replace(/[.,;:…]+$/, "");
    return buscada.length >= CITA_MINIMA && /[\p{L}\p{N}]{3}/u.test(buscada) && preparado.includes(buscada);
  };
}

export const recortarCita = (texto: string): string => texto.replace(/\s+/g, " ").trim().slice(0, LARGO_DE_CITA);

export interface Aparicion {
  readonly desde: number;
  readonly hasta: number;
}

/** Dónde están esas palabras, seguidas y en su orden, haya lo que haya entre ellas que no sean letras ni cifras. */
export function buscarApariciones(texto: string, cita: string): Aparicion[] {
  const palabras = cita.match(/[\p{L}\p{N}]+/gu) ?? [];
  if (palabras.length === 0 || palabras.length > PALABRAS_MAXIMAS_DE_CITA) return [];
  const apariciones: Aparicion[] = [];
  for (const { 0: hallada, index } of texto.matchAll(
    new RegExp(palabras.join("(?:</?u>|<br>|[^\\p{L}\\p{N}])+"), "giu"),
  )) {
    apariciones.push({ desde: index, hasta: index + hallada.length });
    if (apariciones.length === APARICIONES_MAXIMAS) break;
  }
  return apariciones;
}

/** Por qué no se guarda una pregunta cuya frase no aparece en el apunte. */
export const CITA_QUE_NO_ESTA = "Su cita no está en el apunte, así que puede habérsela inventado.";
