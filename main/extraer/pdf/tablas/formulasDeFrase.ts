import { FRASE } from "../formulas/palabras.ts";
import type { Pieza } from "../formulas/pieza.ts";
import { seguidas } from "./frases.ts";
import type { LineaDePdf } from "../renglones/linea.ts";

/** Lo que un navegador deja entre un texto y la fórmula que lo sigue, en letras. */
const HUECO_DE_FORMULA = 0.5;

/**
 * Una fórmula de una página web que llena el hueco que le dejó su frase es una sola cosa, aunque lleve dentro otros tan anchos
 * como los de una tabla: «donde x = 1,   y = 2, y se ve que».
 */
export function juntarEnSuFrase(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const juntas: LineaDePdf[] = [];
  for (const [i, linea] of lineas.entries()) {
    const anterior = juntas.at(-1);
    const vaConElla = anterior && linea.alLado && linea.celda === anterior.celda;
    if (vaConElla && llenanSuHueco(anterior.piezas ?? [], hastaElTexto(lineas, i))) {
      juntas[juntas.length - 1] = seguidas(anterior, linea);
    } else juntas.push(linea);
  }
  return juntas;
}

const esDeTexto = ({ renglon }: Pieza): boolean => renglon === undefined;
const vaPegada = (una: Pieza, otra: Pieza): boolean => otra.x - una.fin < HUECO_DE_FORMULA * otra.tam;

/** Lo que queda de un renglón desde una línea, hasta el primer texto que no es de una fórmula. */
function hastaElTexto(lineas: readonly LineaDePdf[], desde: number): readonly Pieza[] {
  const suyas: Pieza[] = [];
  for (let i = desde; i === desde || lineas[i]?.alLado; i++) {
    for (const pieza of lineas[i]!.piezas ?? []) {
      suyas.push(pieza);
      if (esDeTexto(pieza)) return suyas;
    }
  }
  return suyas;
}

/** Si son trozos de fórmulas pegados al texto que tienen antes y al que los sigue, y alguno es una frase. */
function llenanSuHueco(antes: readonly Pieza[], detras: readonly Pieza[]): boolean {
  const [ultima, primera] = [antes.at(-1), detras[0]];
  if (!ultima || !primera || esDeTexto(ultima) || esDeTexto(primera)) return false;
  const empieza = antes.findLastIndex(esDeTexto);
  const [texto, sigue] = [antes[empieza], detras.find(esDeTexto)];
  const lasDosPegadas = (!texto || vaPegada(texto, antes[empieza + 1]!)) && (!sigue || vaPegada(detras.at(-2)!, sigue));
  return lasDosPegadas && [texto, sigue].some((uno) => uno && FRASE.test(uno.texto));
}
