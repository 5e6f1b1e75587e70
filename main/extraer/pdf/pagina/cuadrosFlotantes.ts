import type { Raya } from "../dibujos/trazados.ts";
import { deMenorAMayor, estaDentro } from "../renglones/cajas.ts";
import type { LineaDePdf } from "../renglones/lineas.ts";
import { estaEn } from "../formulas/recortadas.ts";
import { medioDeLetra } from "../trozo.ts";
import { acabaElParrafo } from "./figuras.ts";

/** Más son los de un esquema, que tiene su propio orden. */
const CUADROS_DE_UN_TEXTO = 12;

interface Cuadro {
  readonly caja: Raya;
  readonly suyas: LineaDePdf[];
}

/**
 * Un procesador de textos pinta los cuadros de texto de una hoja detrás de todo lo demás: cada uno se lee detrás del párrafo que
 * tiene al lado, o en el hueco que se le dejó.
 */
export function subirCuadros(lineas: readonly LineaDePdf[], cajas: readonly Raya[]): readonly LineaDePdf[] {
  const cuadros = losDelFinal(lineas, deMenorAMayor(cajas));
  const texto = lineas.slice(0, lineas.length - cuadros.flatMap(({ suyas }) => suyas).length);
  const sonFlotantes =
    cuadros.length > 0 &&
    cuadros.length <= CUADROS_DE_UN_TEXTO &&
    cuadros.length < texto.length &&
    cuadros.every(({ caja }) => !texto.some((linea) => estaDentro(linea, caja))) &&
    vaHaciaAbajo(texto);
  return sonFlotantes ? cuadros.reduce(ponerCuadro, texto) : lineas;
}

/** Writer pinta al final de la hoja las fórmulas que no van en un renglón de texto: cada una vuelve a la altura a la que se ve. */
export function subirFormulas(lineas: readonly LineaDePdf[], recortes: readonly Raya[]): readonly LineaDePdf[] {
  const esFormula = (linea: LineaDePdf) =>
    recortes.some((recorte) => estaEn(recorte, (linea.x + linea.fin) / 2, medioDeLetra(linea)));
  const desde = lineas.findLastIndex((linea) => !esFormula(linea)) + 1;
  const texto = lineas.slice(0, desde);
  if (desde === lineas.length || !vaHaciaAbajo(texto)) return lineas;
  return lineas.slice(desde).reduce<readonly LineaDePdf[]>((puestas, formula) => {
    const sitio = puestas.findIndex(({ y, tam }) => y < formula.y - 0.5 * tam);
    return sitio === -1 ? [...puestas, formula] : puestas.toSpliced(sitio, 0, formula);
  }, texto);
}

const vaHaciaAbajo = (lineas: readonly LineaDePdf[]): boolean =>
  lineas.every(({ y, tam }, i) => i === 0 || y < lineas[i - 1]!.y + 0.5 * tam);

function losDelFinal(lineas: readonly LineaDePdf[], cajas: readonly Raya[]): readonly Cuadro[] {
  const suCaja = lineas.map((linea) => cajas.find((caja) => estaDentro(linea, caja)));
  const desde = suCaja.lastIndexOf(undefined) + 1;
  const cuadros: Cuadro[] = [];
  for (const [i, linea] of lineas.slice(desde).entries()) {
    const caja = suCaja[desde + i]!;
    if (cuadros.at(-1)?.caja === caja) cuadros.at(-1)!.suyas.push(linea);
    else cuadros.push({ caja, suyas: [linea] });
  }
  return cuadros;
}

function ponerCuadro(puestas: readonly LineaDePdf[], { caja, suyas }: Cuadro): readonly LineaDePdf[] {
  let sitio = puestas.findIndex(({ y }) => y < caja.abajo);
  if (sitio === -1) return [...puestas, ...suyas];
  while (sitio > 0 && sitio < puestas.length && !acabaElParrafo(puestas[sitio - 1]!, puestas[sitio])) sitio += 1;
  return puestas.toSpliced(sitio, 0, ...suyas);
}
