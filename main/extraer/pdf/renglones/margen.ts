import type { LineaDePdf } from "./linea.ts";
import { PUNTO } from "./puntosDeLista.ts";

/** Con menos, no se ve que hagan una columna. */
export const RENGLONES_DE_COLUMNA = 3;

/** Dónde empieza lo que va más a la izquierda y dónde acaba lo que va más a la derecha. */
export const ladosDe = (lineas: readonly LineaDePdf[]): Pick<LineaDePdf, "x" | "fin"> =>
  lineas.reduce((lados, { x, fin }) => ({ x: Math.min(lados.x, x), fin: Math.max(lados.fin, fin) }), {
    x: Infinity,
    fin: -Infinity,
  });

/** Hasta dónde llega la columna de esta línea, sin contar la que se salga ni las que cruzan por encima de la de al lado. */
export function margenDerecho(lineas: readonly LineaDePdf[], linea: LineaDePdf): number {
  const cuales = losQueEnsenanElMargen(lineas, linea);
  const finales = finalesDe(cuales, linea, columnaDeAlLado(cuales, linea));
  // El de un texto justificado lo enseñan sus renglones, por ancho que sea el resumen que lleva encima.
  if (!linea.paso && linea.texto.length > 25) {
    const iguales = finales.filter((fin) => Math.abs(fin - linea.fin) < 0.1 * linea.tam).length;
    const bastan = iguales > RENGLONES_DE_COLUMNA && (iguales > finales.length / 4 || rodeaUnaFigura(cuales, linea));
    if (bastan) return linea.fin;
  }
  return finales[Math.floor(finales.length / 20)] ?? linea.fin;
}

/** Los renglones que puede haber a cada lado de uno junto a una figura. */
const JUNTO_A_UNA_FIGURA = 6;

/** Los de un texto justificado que deja sitio a una figura acaban justo en el mismo punto, hasta que vuelven a ser anchos. */
function rodeaUnaFigura(lineas: readonly LineaDePdf[], linea: LineaDePdf): boolean {
  const { fin, tam } = linea;
  const i = lineas.indexOf(linea);
  if (i === -1) return false;
  const esDeSuTexto = (una: LineaDePdf) => esDeSuLetra(una, tam) && una.x < fin;
  const esAncha = (una: LineaDePdf) => esDeSuTexto(una) && una.fin >= fin + 0.1 * tam;
  const encima = lineas.slice(Math.max(0, i - JUNTO_A_UNA_FIGURA), i).reverse();
  const debajo = lineas.slice(i, i + JUNTO_A_UNA_FIGURA + 1);
  const juntoAElla = [encima, debajo].flatMap((lado) => {
    const ancha = lado.findIndex(esAncha);
    return ancha === -1 ? lado : lado.slice(0, ancha);
  });
  const iguales = juntoAElla.filter((una) => esDeSuTexto(una) && una.fin > fin - 0.1 * tam);
  return iguales.length > RENGLONES_DE_COLUMNA + 1;
}

/** En un mapa, o en una página web guardada en una sola hoja, el margen lo enseñan los renglones de alrededor. */
const RENGLONES_DE_UNA_PAGINA = 3000;
const LOS_DE_ALREDEDOR = 200;

function losQueEnsenanElMargen(lineas: readonly LineaDePdf[], linea: LineaDePdf): readonly LineaDePdf[] {
  if (lineas.length <= RENGLONES_DE_UNA_PAGINA) return lineas;
  const i = lineas.indexOf(linea);
  return lineas.slice(Math.max(0, i - LOS_DE_ALREDEDOR), i + LOS_DE_ALREDEDOR);
}

/** Los renglones de un párrafo comparten su columna: en uno de miles, ordenarlos todos por cada uno tardaría mucho. */
const FINALES = new WeakMap<readonly LineaDePdf[], Map<string, readonly number[]>>();

/** Dónde acaba cada línea de una columna, de más lejos a más cerca. */
function finalesDe(lineas: readonly LineaDePdf[], { x, tam }: LineaDePdf, tope: number): readonly number[] {
  const vistos = FINALES.get(lineas) ?? new Map<string, readonly number[]>();
  FINALES.set(lineas, vistos);
  const columna = [x, tam, tope].join(" ");
  const finales =
    vistos.get(columna) ??
    lineas
      .filter((una) => esDeSuLetra(una, tam) && una.x < x + 3 * tam && una.fin > x && una.fin < tope)
      .map(({ fin }) => fin)
      .sort((a, b) => b - a);
  vistos.set(columna, finales);
  return finales;
}

const esDeSuLetra = (linea: LineaDePdf, tam: number): boolean => Math.abs(linea.tam - tam) < 0.1 * tam;

const LARGO_EN_COLUMNA = 15;

/** Dónde empieza la columna que hay a la derecha de ésta, si las dos llevan una lista o un texto que baja de renglón en renglón. */
function columnaDeAlLado(lineas: readonly LineaDePdf[], { x, fin, y, tam }: LineaDePdf): number {
  if (!lineas.some((una) => una.x > fin && esDeSuLetra(una, tam))) return Infinity;
  const cerca = lineas.filter((una) => !una.alLado && Math.abs(una.y - y) < 4 * tam && esDeSuLetra(una, tam));
  const columnas = Map.groupBy(
    cerca.filter(({ texto }) => texto.length > LARGO_EN_COLUMNA && (/^\p{Ll}{2}/u.test(texto) || PUNTO.test(texto))),
    (una) => Math.round(una.x),
  );
  const deTexto = [...columnas].flatMap(([suX, suyas]) => (suyas.length < RENGLONES_DE_COLUMNA ? [] : [suX]));
  return deTexto.some((suX) => Math.abs(suX - x) < tam) ? Math.min(...deTexto.filter((suX) => suX > fin)) : Infinity;
}
