import { juntar, medir, type Signo } from "../formulas/ordenDeFormula.ts";
import { type AlMargen, type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";

/** Lo que se separan, en letras, dos renglones de un mismo recuadro o de una misma pregunta. */
const ENTRE_RENGLONES = 2.6;
/** Lo que ocupa a lo ancho, en letras: una columna de texto es mucho más ancha. */
const ANCHO = 10;

/**
 * Un cuestionario corregido lleva a la izquierda de cada pregunta un recuadro flotante, «Pregunta 3. Correcta», y el navegador
 * los pinta todos antes que el texto: cada uno se lee delante de su pregunta, y no en medio de las respuestas de otra.
 */
export function repartirPreguntas<T extends Trozo>(trozos: readonly T[]): readonly (T & AlMargen)[] {
  if (trozos.length > TROZOS_DE_UNA_PAGINA) return trozos;
  const escritos = trozos.filter(({ str }) => str.trim()).map(medir);
  const hasta = escritos.findIndex(({ y, tam }, i) => i > 1 && y > escritos[i - 1]!.y + tam);
  const recuadros = hasta === -1 ? [] : enRecuadros(escritos.slice(0, hasta));
  const texto = escritos.slice(hasta);
  if (
    !vanNumerados(recuadros, texto) ||
    !recuadros.every((recuadro) => empiezaPregunta(recuadro, texto)) ||
    recuadros.some((recuadro) => texto.some((otro) => loPisa(juntar(recuadro), otro)))
  ) {
    return trozos;
  }
  const primeros = recuadros.map((recuadro) => {
    const { fin, arriba } = recuadro[0]!;
    return texto.find(({ x, y }) => x > fin && y < arriba)?.trozos[0];
  });
  if (primeros.includes(undefined)) return trozos;
  const movidos = new Set(recuadros.flat().flatMap((signo) => signo.trozos));
  return trozos.flatMap((trozo) => {
    if (movidos.has(trozo)) return [];
    const suyos = recuadros.flatMap((recuadro, i) =>
      primeros[i] === trozo
        ? recuadro.flatMap((signo) => signo.trozos.map((uno) => ({ ...uno, alMargen: i + 1 })))
        : [],
    );
    return [...suyos, trozo];
  });
}

/** Si las preguntas son cortas, un recuadro va pegado al siguiente. */
function enRecuadros<T>(flotan: readonly Signo<T>[]): readonly (readonly Signo<T>[])[] {
  const recuadros: Signo<T>[][] = [];
  const cabezas = flotan.map((_, i) => cabezaDe(flotan.slice(i, i + 2))?.[1]);
  const nombre = cabezas.find((una) => una !== undefined);
  for (const [i, signo] of flotan.entries()) {
    const anterior = flotan[i - 1];
    const sigue = anterior && anterior.y - signo.y < ENTRE_RENGLONES * signo.tam;
    if (sigue && (nombre === undefined || cabezas[i] !== nombre)) recuadros.at(-1)!.push(signo);
    else recuadros.push([signo]);
  }
  return recuadros;
}

/**
 * Cada uno empieza por la misma palabra y el número que sigue al de antes, y dice algo más debajo; el primero puede venir de la
 * página anterior. En un examen a dos columnas, la de la derecha sigue la cuenta.
 */
function vanNumerados(recuadros: readonly (readonly Signo<unknown>[])[], texto: readonly Signo<unknown>[]): boolean {
  const todas = recuadros.map(cabezaDe);
  const cabezas = todas[0] ? todas : todas.slice(1);
  const [primera] = cabezas;
  return (
    primera != null &&
    recuadros[todas.indexOf(primera)]!.length > 2 &&
    cabezas.every((una, i) => una?.[1] === primera[1] && Number(una?.[2]) === Number(primera[2]) + i) &&
    !texto.some((_, i) => cabezaDe(texto.slice(i, i + 2))?.[1] === primera[1])
  );
}

/** El texto que hay al lado de un menú, «Tema 1», «Tema 2», sigue a lo suyo. */
function empiezaPregunta(recuadro: readonly Signo<unknown>[], texto: readonly Signo<unknown>[]): boolean {
  const { x, fin, tam, arriba } = juntar(recuadro);
  const alLado = texto.filter((otro) => otro.x > fin);
  const encima = Math.min(...alLado.flatMap(({ y }) => (y < arriba ? [] : [y])));
  const debajo = Math.max(...alLado.flatMap(({ y }) => (y < arriba ? [y] : [])));
  return fin - x < ANCHO * tam && encima - debajo > ENTRE_RENGLONES * tam;
}

const cabezaDe = (escritos: readonly Signo<unknown>[]): RegExpExecArray | null =>
  /^(\p{Lu}\p{L}+) (\d+)(?: |$)/u.exec(
    escritos
      .slice(0, 2)
      .map(({ texto }) => texto)
      .join(" "),
  );

const loPisa = ({ fin, arriba, abajo }: Signo<unknown>, { x, y }: Signo<unknown>): boolean =>
  x < fin && y > abajo && y < arriba;
