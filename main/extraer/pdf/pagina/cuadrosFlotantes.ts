import type { Raya } from "../dibujos/trazados.ts";
import { deMenorAMayor, estaDentro } from "../renglones/cajas.ts";
import type { LineaDePdf } from "../renglones/lineas.ts";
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
    texto.every(({ y, tam }, i) => i === 0 || y < texto[i - 1]!.y + 0.5 * tam);
  return sonFlotantes ? cuadros.reduce(ponerCuadro, texto) : lineas;
}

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
