import type { Raya } from "../dibujos/trazados.ts";
import { deMenorAMayor, estaDentro } from "../renglones/cajas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { estaEn } from "../formulas/recortadas.ts";
import { medioDeLetra } from "../trozo.ts";
import { acabaElParrafo } from "./figuras.ts";

const FRASE = /(?:\p{Ll}+,? ){2}.*\p{Ll}{2}[.:?!]/u;
const CITA = /(?:(?<!\p{L})\p{Ll}+,? ){3}/u;
/** Más son los de un esquema. */
const CITAS_DE_UNA_HOJA = 2;
const SOLO_CIFRAS = /^[\d.,%\s]+$/;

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
  if (cuadros.length === 0 || cuadros.length > CUADROS_DE_UN_TEXTO) return lineas;
  const texto = lineas.slice(0, lineas.length - cuadros.flatMap(({ suyas }) => suyas).length);
  // Las celdas de una tabla y los rótulos de una gráfica no llevan frases.
  const llevanFrases = cuadros.every(({ suyas }) => {
    const escrito = suyas.map(({ texto }) => texto).join(" ");
    const esCita = cuadros.length <= CITAS_DE_UNA_HOJA && CITA.test(escrito);
    return (FRASE.test(escrito) || esCita) && !suyas.some(({ texto }) => SOLO_CIFRAS.test(texto));
  });
  // Un esquema es casi todo de cuadros, pero lo que va debajo de todos ellos se lee después.
  const techo = Math.max(...cuadros.map(({ caja }) => caja.arriba));
  const suelo = Math.min(...cuadros.map(({ caja }) => caja.abajo));
  const sonFlotantes =
    (cuadros.length < texto.length || (llevanFrases && texto.every(({ y }) => y > techo || y < suelo))) &&
    cuadros.every(({ caja }) => !texto.some((linea) => estaDentro(linea, caja)));
  const enColumnas = !vaHaciaAbajo(texto);
  if (!sonFlotantes || (enColumnas && !llevanFrases)) return lineas;
  const sitios = cuadros.map(({ caja }) => (enColumnas ? sitioEnSuColumna(texto, caja) : sitioEnElTexto(texto, caja)));
  if (sitios.includes(-1)) return lineas;
  return [...texto, undefined].flatMap((linea, i) => [
    ...cuadros.flatMap(({ suyas }, cual) => (sitios[cual] === i ? suyas : [])),
    ...(linea ? [linea] : []),
  ]);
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

function sitioEnElTexto(texto: readonly LineaDePdf[], { abajo }: Raya): number {
  const debajo = texto.findIndex(({ y }) => y < abajo);
  return debajo === -1 ? texto.length : finDelParrafo(texto, debajo);
}

/** Detrás de lo que tiene encima; entre un título y su texto no va nada. */
function sitioEnSuColumna(texto: readonly LineaDePdf[], caja: Raya): number {
  const encima = texto.findLastIndex(({ x, fin, y }) => {
    const sePisan = Math.min(fin, caja.fin) - Math.max(x, caja.x);
    return y > caja.arriba && sePisan > Math.min(fin - x, caja.fin - caja.x) / 2;
  });
  if (encima === -1) return -1;
  const esTitulo = texto[encima]!.enNegrita && !texto[encima + 1]?.enNegrita;
  return finDelParrafo(texto, encima + (esTitulo ? 2 : 1));
}

function finDelParrafo(texto: readonly LineaDePdf[], desde: number): number {
  let sitio = desde;
  while (sitio > 0 && sitio < texto.length && !acabaElParrafo(texto[sitio - 1]!, texto[sitio])) sitio += 1;
  return Math.min(sitio, texto.length);
}
