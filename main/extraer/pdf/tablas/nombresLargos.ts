import { escribirRenglon } from "../formulas/renglon.ts";
import { HUECO_DE_COLUMNA } from "../renglones/tramos.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { MARCA } from "./filas.ts";

/** Una columna empieza donde empiezan tantas de las filas que hay cerca, y justo ahí: una palabra de un párrafo cae donde cae. */
const FILAS_DE_LA_COLUMNA = 3;
const RENGLONES_CERCA = 10;
const JUSTO_AHI = 0.05;

/**
 * Un nombre tan largo que llega hasta la columna de al lado, «variant_sequence» o «Control+Mayús+s», parece seguir en ella.
 * Se separan donde empieza la columna en las demás filas.
 */
export const separarLargos = (lineas: readonly LineaDePdf[]): readonly LineaDePdf[] =>
  lineas.flatMap((linea, i) => {
    const { piezas = [], celda, paso, y, x, tam, texto } = linea;
    if (piezas.length < 2 || celda !== undefined || paso !== null || texto.includes(" .... ")) return [linea];
    const cerca = lineas.slice(Math.max(0, i - RENGLONES_CERCA), i + RENGLONES_CERCA);
    const deOtrasFilas = cerca.filter((otra, j) => {
      const anterior = cerca[j - 1];
      return otra.alLado && otra.y !== y && anterior && Math.abs(anterior.x - x) < 0.1 * tam;
    });
    // Si él ya está al lado de otra cosa, lo que hay debajo de la columna siguiente también dice dónde empieza.
    const deDebajo = linea.alLado ? cerca.filter((otra) => !otra.alLado) : [];
    const corte = piezas.findIndex((pieza, j) => {
      // Encogido para que quepa, puede quedar un pelo más arriba.
      if (j === 0 || Math.abs(pieza.y - piezas[0]!.y) > JUSTO_AHI * tam) return false;
      const hueco = pieza.x - Math.max(...piezas.slice(0, j).map(({ fin }) => fin));
      const [enFilas, debajo] = [deOtrasFilas, deDebajo].map(
        (otras) => otras.filter((otra) => Math.abs(otra.x - pieza.x) < JUSTO_AHI * tam).length,
      );
      return Math.abs(hueco) > JUSTO_AHI * tam && enFilas! > 0 && enFilas! + debajo! >= FILAS_DE_LA_COLUMNA;
    });
    return corte === -1 ? [linea] : partirEn(linea, corte);
  });

function partirEn(linea: LineaDePdf, corte: number): LineaDePdf[] {
  const piezas = linea.piezas!;
  const partes = [piezas.slice(0, corte), piezas.slice(corte)].map((suyas, i) => ({
    ...linea,
    texto: escribirRenglon(suyas, linea.y, linea.tam),
    x: suyas[0]!.x,
    // Lo que se mete en la otra columna no la une con la suya.
    fin: Math.min(suyas.at(-1)!.fin, i === 0 ? piezas[corte]!.x - 1.01 * HUECO_DE_COLUMNA * linea.tam : Infinity),
    alLado: i > 0 || linea.alLado,
    enNegrita: suyas.every(({ negrita, texto }) => negrita || !/[\p{L}\d]/u.test(texto)),
    piezas: suyas,
  }));
  const [nombre, resto] = partes.map(({ texto }) => texto);
  const sinHuecos = (texto: string) => texto.replace(/\s/g, "");
  const estaEntera = sinHuecos(linea.texto) === sinHuecos(nombre! + resto!);
  const esUnNombre = !MARCA.test(nombre!) && !/[、。]|\p{L}[,.;] \p{L}/u.test(nombre!);
  return estaEntera && esUnNombre && /[\p{L}\d]/u.test(resto!) ? partes : [linea];
}
