import { RENGLON_DE_TEXTO } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";

/**
 * Si dos renglones centrados son dos líneas de una portada: a cada uno le sobra lo mismo por delante que por detrás, y entre los dos
 * lados cabía la primera palabra del siguiente. Una cita centrada, más estrecha que el texto, llena los suyos, que se llevan menos
 * que la palabra que no cupo.
 */
export function sonDePortada(lineas: readonly LineaDePdf[], i: number, palabra: number, detras: number): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i]!, lineas[i + 1]!];
  if (!estanCentrados(linea, siguiente) || tieneSangria(linea, siguiente, lineas[i + 2])) return false;
  const anchoDe = ({ x, fin }: LineaDePdf) => fin - x;
  const llenaLoMismo = (otra: LineaDePdf | undefined) =>
    otra !== undefined && Math.abs(anchoDe(otra) - anchoDe(linea)) < palabra;
  const esDeCita = linea.texto.length > RENGLON_DE_TEXTO && [anterior, siguiente].some(llenaLoMismo);
  return !esDeCita && 2 * Math.max(detras, loQueDejaDelante(lineas, linea)) > palabra;
}

const CON_SU_HORA = /^\p{Lu}.*\(.*\d{1,2}:\d{2}.*\)$/u;

/** «Física (3:30-5:00 p.m)» y, debajo, «RECESO (5:00-5:30 p.m)», en un horario centrado: el más largo llena su renglón. */
export const acabanEnSuHora = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  otra.y < una.y && tienenElMismoCentro(una, otra) && [una, otra].every(({ texto }) => CON_SU_HORA.test(texto));

const tienenElMismoCentro = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  Math.abs(una.x + una.fin - otra.x - otra.fin) < 0.2 * una.tam;

/** El primer renglón de un párrafo puede quedar centrado con el segundo por casualidad, pero no con los demás. */
const tieneSangria = (linea: LineaDePdf, segundo: LineaDePdf, tercero: LineaDePdf | undefined): boolean =>
  linea.x > segundo.x &&
  Math.abs(segundo.x - (tercero?.x ?? Infinity)) < 0.05 * linea.tam &&
  Math.abs(segundo.fin - tercero!.fin) > 0.5 * linea.tam &&
  /^\p{Ll}/u.test(tercero!.texto);

/**
 * Un título en mayúsculas puede ocupar dos, y el que queda en «para» sigue debajo. Dos nombres pueden medir casi lo mismo; dos palabras
 * sueltas son un rótulo.
 */
const estanCentrados = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  !/(?:,| (?:para|for|&))$/.test(una.texto) &&
  /^\p{Lu}\p{Ll}/u.test(otra.texto) &&
  tienenElMismoCentro(una, otra) &&
  Math.abs(una.x - otra.x) > (una.texto.includes(" ") ? 0.1 : 0.5) * una.tam;

/** Si lo más ancho de la página es una tabla, el margen sólo se ve por delante. Dos rótulos, uno al lado de otro, no lo tienen. */
const loQueDejaDelante = (lineas: readonly LineaDePdf[], linea: LineaDePdf): number =>
  lineas.some((una) => una !== linea && una.y === linea.y)
    ? 0
    : linea.x - lineas.reduce((menor, { x, fin }) => (fin > linea.x ? Math.min(menor, x) : menor), linea.x);
