import type { Raya } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { type Columna, ES_CIFRA } from "./filas.ts";
import { type CeldaEscrita, PUNTO } from "./variasFilas.ts";

/** Con letra de 12 puntos, entre dos columnas sin raya hay justo una letra, o un pelo menos. */
const HUECO_DE_LATEX = 0.98;

export const seSaleDeSuCelda = (celda: CeldaEscrita): boolean =>
  celda.lineas.some(({ x, fin, tam, texto }) => {
    // Una palabra más ancha que su columna no se puede partir.
    const noCabia = texto.includes(" ") && fin > celda.fin + tam / 2;
    // En una web, el punto de una lista sin sangría cuelga fuera de su celda.
    const sangria = PUNTO.test(texto) ? 1.5 * tam : tam / 2;
    return x < celda.x - sangria || noCabia;
  });

const FILAS_DE_TABULADORES = 4;

/**
 * «v[i]  v(i)», con un tabulador en medio, en unas pocas celdas de una tabla con raya entre todas sus filas: es lo que lleva
 * cada una. Lo que separa dos columnas de verdad está en casi todas, o en la cabecera.
 */
export function faltaUnaRayaDePie(escritas: readonly CeldaEscrita[]): boolean {
  const columnas = Map.groupBy(escritas, ({ columna }) => columna);
  // Con dos cifras en una celda, también faltan las rayas entre sus filas.
  const faltanOtras = escritas.some(
    ({ fila, lineas }) => fila > 0 && lineas.length > 1 && lineas.every(({ texto }) => ES_CIFRA.test(texto)),
  );
  return [...columnas.values()].some((celdas) => {
    const conHueco = celdas.filter(buscarHueco);
    const [unica, otra] = conHueco;
    if (unica && !otra && celdas.some((una) => una.fila < unica.fila && loCubre(una, unica))) return false;
    // «Total    €», encima de «5,5» y de «12,3»: debajo de lo segundo no hay nada.
    const vaSola = unica?.fila === 0 && !otra && celdas.length > FILAS_DE_TABULADORES;
    if (vaSola && !faltanOtras && nadaLlegaA(buscarHueco(unica)!, celdas)) return false;
    const sonPocas = conHueco.length <= celdas.length / 2 && celdas.length > FILAS_DE_TABULADORES;
    // Entre dos nombres de la cabecera también lo hay.
    return conHueco[0] !== undefined && (!sonPocas || conHueco[0].fila === 0);
  });
}

const nadaLlegaA = ({ fin }: Columna, celdas: readonly CeldaEscrita[]): boolean =>
  celdas.every((celda) => celda.fila === 0 || celda.lineas.every((linea) => linea.fin < fin));

/** El nombre de una columna, que va encima de todo lo suyo: «Bloque» sobre «!6   xxxx». */
const loCubre = ({ lineas }: CeldaEscrita, celda: CeldaEscrita): boolean => {
  const hueco = buscarHueco(celda)!;
  const conPalabras = celda.lineas.filter(({ texto, paso }) => !paso && /\p{L}{3}/u.test(texto));
  const loDiceConPalabras = conPalabras.length > celda.lineas.length / 2;
  return loDiceConPalabras && lineas.some(({ x, fin }) => x < hueco.x && fin > hueco.fin);
};

function buscarHueco(celda: CeldaEscrita): Columna | undefined {
  const huecos = celda.lineas.flatMap(({ y, x, tam }, i) => {
    const anterior = celda.lineas[i - 1];
    // En «−2,  2» el hueco no es de otra columna.
    const hayHueco =
      anterior && y === anterior.y && x > anterior.fin + HUECO_DE_LATEX * tam && !anterior.texto.endsWith(",");
    return hayHueco && !estaJustificado(celda.lineas, y, celda) ? [{ x: anterior.fin, fin: x }] : [];
  });
  return huecos[0];
}

/** Un renglón que llega de lado a lado de su celda, y sigue en el de debajo, puede llevar huecos muy anchos. */
function estaJustificado(lineas: readonly LineaDePdf[], y: number, celda: Raya): boolean {
  const renglon = lineas.filter((linea) => linea.y === y);
  const margen = Math.max(renglon[0]!.x - celda.x, celda.fin - renglon.at(-1)!.fin);
  return lineas.at(-1)!.y < y && margen < 0.9 * renglon[0]!.tam;
}
