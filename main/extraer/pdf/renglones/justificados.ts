import type { LineaDePdf } from "./linea.ts";
import { SIGUE_PEGADA } from "./partidas.ts";

/** Más separadas no van dos palabras de una frase. */
const HUECO = 4;
const TRES_PALABRAS = /^(?:\P{L}*\p{L}[^ ]* ){2}\P{L}*\p{L}/u;

/** De dónde a dónde va un renglón de una columna. */
type Ancho = Pick<LineaDePdf, "x" | "fin" | "tam">;

/**
 * Un renglón justificado con pocas palabras las separa tanto como las celdas de una tabla. Son las de una frase si empiezan y
 * acaban donde otro renglón de su columna que no tiene esos huecos.
 */
export function juntarJustificadas(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const anchos = lineas.flatMap((linea) => [
    ...(TRES_PALABRAS.test(linea.texto) ? [linea] : []),
    ...siSeParte(linea, lineas),
  ]);
  const juntas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length; i++) {
    const hasta = finDelRenglon(lineas, i, anchos);
    juntas.push(hasta > i ? lineas.slice(i, hasta + 1).reduce(unir) : lineas[i]!);
    i = hasta;
  }
  return juntas;
}

/** Una palabra partida llega al margen, y sigue donde empieza su renglón. */
const siSeParte = ({ texto, fin, y, tam, alLado }: LineaDePdf, lineas: readonly LineaDePdf[]): readonly Ancho[] =>
  alLado && /\p{L}-$/u.test(texto)
    ? lineas
        .filter((otra) => y > otra.y && y - otra.y < 1.5 * tam && /^\p{Ll}/u.test(otra.texto))
        .map((otra) => ({ x: otra.x, fin, tam: otra.tam }))
    : [];

/** La última palabra del renglón que empieza en esta, o ella misma si no se sabe que siga. */
function finDelRenglon(lineas: readonly LineaDePdf[], desde: number, anchos: readonly Ancho[]): number {
  const [primera, segunda] = [lineas[desde]!, lineas[desde + 1]];
  if (!segunda?.alLado || !puedenSeguir(primera, segunda)) return desde;
  const deSuColumna = anchos.filter(({ x, tam }) => tam === primera.tam && Math.abs(x - primera.x) < 0.15 * tam);
  const direccion = dondeSigueDebajo(lineas, desde);
  if (direccion !== -1) return direccion;
  let hasta = desde;
  for (let i = desde + 1; lineas[i]?.alLado && puedenSeguir(lineas[i - 1]!, lineas[i]!); i++) {
    const { texto, x, fin, tam, celda } = lineas[i]!;
    if (celda !== primera.celda || x - lineas[i - 1]!.fin > HUECO * tam) break;
    if (PUEDE_ACABAR.test(texto) && deSuColumna.some((otra) => Math.abs(otra.fin - fin) < 0.15 * tam)) hasta = i;
  }
  return hasta;
}

/** Una palabra, o la cifra con que acaba una frase: «Junio 2014.». */
const PUEDE_ACABAR = /\p{L}{2}|^\d{2,}\.$/u;

/** Dónde está la dirección que acaba este renglón y sigue al principio del de debajo: todo es de una frase, por estirado que vaya. */
function dondeSigueDebajo(lineas: readonly LineaDePdf[], desde: number): number {
  const { x, y, tam, celda } = lineas[desde]!;
  let debajo = desde + 1;
  while (lineas[debajo]?.alLado) debajo += 1;
  const [ultima, siguiente] = [lineas[debajo - 1], lineas[debajo]];
  const sigue =
    siguiente?.texto.startsWith(SIGUE_PEGADA) &&
    /^(?:https?|ftp):/.test(ultima!.texto) &&
    siguiente.celda === celda &&
    Math.abs(siguiente.x - x) < 0.15 * tam &&
    y - siguiente.y < 2 * tam;
  return sigue ? debajo - 1 : -1;
}

/** Detrás de un punto, también del de «p. ej.», el hueco es más ancho que los demás; y detrás de «• Corriente continua:». */
const puedenSeguir = (una: LineaDePdf, otra: LineaDePdf): boolean =>
  (estaEstirada(una) && estaEstirada(otra) && !otra.texto.startsWith("• ")) ||
  (/[\p{L}.]\p{L}[.?!]$|^• .*\p{L}:$/u.test(una.texto) && !una.paso && !otra.paso && otra.x - una.fin < 1.5 * una.tam);

/** El punto de una lista no se separa de su primera palabra, por estirado que vaya el renglón. */
const sinSuPunto = (texto: string): string => texto.trim().replace(/^• /, "");

/** Todos sus huecos son anchos, o no tiene ninguno: una ruta en letra de máquina también es una palabra de su frase. */
const estaEstirada = ({ texto, paso, tam, piezas = [] }: LineaDePdf): boolean =>
  !sinSuPunto(texto).includes(" ") ||
  (!paso &&
    piezas.every(
      (pieza, i) => !sinSuPunto(pieza.texto).includes(" ") && pieza.x - (piezas[i - 1]?.fin ?? 0) > 0.5 * tam,
    ));

const unir = (una: LineaDePdf, otra: LineaDePdf): LineaDePdf => ({
  ...una,
  texto: `${una.texto} ${otra.texto}`,
  fin: otra.fin,
  paso: una.paso && otra.paso,
  // «2.1. El envío.» y su frase no son un título.
  enNegrita: Boolean(una.enNegrita && (otra.enNegrita || !una.texto.endsWith("."))),
  piezas: una.piezas && otra.piezas && [...una.piezas, ...otra.piezas],
});
