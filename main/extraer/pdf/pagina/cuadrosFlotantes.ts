import type { Raya } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/lineas.ts";
import { acabaElParrafo } from "./figuras.ts";

/** Más son los de un esquema, que tiene su propio orden. */
const CUADROS_DE_UN_TEXTO = 12;

/**
 * Un procesador de textos pinta los cuadros de texto de una hoja detrás de todo lo demás: cada uno se lee detrás del párrafo que
 * tiene al lado, o en el hueco que se le dejó.
 */
export function subirCuadros(lineas: readonly LineaDePdf[], cajas: readonly Raya[]): readonly LineaDePdf[] {
  const texto = [...lineas];
  const cuadros: { readonly caja: Raya; readonly suyas: LineaDePdf[] }[] = [];
  for (let linea = texto.at(-1); linea; linea = texto.at(-1)) {
    const caja = cajaDe(linea, cajas);
    if (!caja || cuadros.length > CUADROS_DE_UN_TEXTO) break;
    if (cuadros[0]?.caja === caja) cuadros[0].suyas.unshift(linea);
    else cuadros.unshift({ caja, suyas: [linea] });
    texto.pop();
  }
  const sonFlotantes =
    cuadros.length > 0 &&
    cuadros.length <= CUADROS_DE_UN_TEXTO &&
    cuadros.every(({ caja }) => !texto.some((linea) => estaEn(caja, linea))) &&
    texto.length > cuadros.length &&
    texto.every(({ y, tam }, i) => i === 0 || y < texto[i - 1]!.y + 0.5 * tam);
  if (!sonFlotantes) return lineas;
  return cuadros.reduce<readonly LineaDePdf[]>((puestas, { caja, suyas }) => {
    let sitio = puestas.findIndex((linea) => !suyas.includes(linea) && linea.y < caja.abajo);
    if (sitio === -1) return [...puestas, ...suyas];
    while (sitio > 0 && sitio < puestas.length && !acabaElParrafo(puestas[sitio - 1]!, puestas[sitio])) sitio += 1;
    return puestas.toSpliced(sitio, 0, ...suyas);
  }, texto);
}

const estaEn = ({ x, fin, abajo, arriba }: Raya, linea: LineaDePdf): boolean =>
  linea.x > x && linea.fin < fin && linea.y > abajo && linea.y < arriba;

const areaDe = ({ x, fin, abajo, arriba }: Raya): number => (fin - x) * (arriba - abajo);

const cajaDe = (linea: LineaDePdf, cajas: readonly Raya[]): Raya | undefined =>
  cajas.filter((caja) => estaEn(caja, linea)).toSorted((una, otra) => areaDe(una) - areaDe(otra))[0];
