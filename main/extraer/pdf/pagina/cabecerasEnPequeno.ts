import { PIE } from "../../pies.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { esDeSuPagina } from "./deCadaPagina.ts";
import { esNumero, PAGINAS_PARA_REPETIRSE } from "./numerosDePagina.ts";

/** El renglón de encima de todo, si va en letra menor que el texto y más lejos de él que los demás entre sí. */
function renglonEnPequeno(lineas: readonly LineaDePdf[], cuerpo: number): readonly LineaDePdf[] {
  const alturas = lineas.map(({ y }) => y).sort((a, b) => b - a);
  const renglon = lineas.filter(({ y }) => y > alturas[0]! - 0.2 * cuerpo);
  const [debajo = -Infinity, siguiente = debajo] = new Set(alturas.slice(renglon.length));
  const separacion = Math.max(2 * cuerpo, 1.5 * (debajo - siguiente));
  const puedeSerlo = ({ texto, tam, paso, celda }: LineaDePdf) =>
    tam < 0.95 * cuerpo && !paso && celda === undefined && !esDeSuPagina(texto) && !PIE.test(texto);
  return alturas[0]! - debajo > separacion && renglon.every(puedeSerlo) ? renglon : [];
}

interface EnPequeno {
  /** Las que se leen por primera vez, que van delante de su página aunque ésta tenga columnas. */
  readonly nuevas: ReadonlySet<LineaDePdf>;
  readonly repetidas: readonly LineaDePdf[];
}

/**
 * Las de una revista cambian de una página a otra, y un artículo corto no las repite casi: se conocen porque, menos la primera,
 * todas las páginas llevan a la misma altura un renglón en letra menor, lejos del texto.
 */
export function cabecerasEnPequeno(paginas: readonly (readonly LineaDePdf[])[], cuerpo: number): EnPequeno {
  const renglones = paginas.slice(1).map((lineas) => renglonEnPequeno(lineas, cuerpo));
  const alturas = renglones.map((renglon) => Math.max(...renglon.map(({ y }) => y)));
  const lasLlevan = renglones.length > 1 && alturas.every((una) => Math.abs(una - alturas[0]!) < 1);
  const todas = lasLlevan ? renglones.flat().filter((linea) => !esNumero(linea)) : [];
  const iguales = [...Map.groupBy(todas, ({ texto }) => texto).values()];
  // En más páginas ya se repiten bastante para conocerlas por eso.
  const esCorto = paginas.length < 2 * PAGINAS_PARA_REPETIRSE;
  return {
    nuevas: new Set(iguales.map(([primera]) => primera!)),
    repetidas: esCorto ? iguales.flatMap(([, ...otras]) => otras) : [],
  };
}
