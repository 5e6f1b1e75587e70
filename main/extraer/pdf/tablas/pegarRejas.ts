import type { LineaDePdf } from "../renglones/linea.ts";
import { anchoDeLaPrimera } from "../renglones/primeraPalabra.ts";
import { type CeldaConRayas, lineasDentro, type Reja } from "./rejas.ts";
import { estanSueltas } from "./variasFilas.ts";

export const escrito = (lineas: readonly LineaDePdf[]) => lineas.map(({ texto }) => texto).join(" ");

/** La cabecera, y todo lo demás, en una página y en la otra. */
const FILAS_SIN_RAYA = 3;

/**
 * Tampoco pinta la de una fila entera que acaba la página. «perro» y «gato», o «1.999» y «1.9999», son de dos filas: sólo un texto
 * de varias palabras que llena su renglón sigue en la otra.
 */
const siguenSusTextos = (
  ultima: readonly CeldaConRayas[],
  primera: readonly CeldaConRayas[],
  lineas: readonly LineaDePdf[],
): boolean =>
  ultima.every((celda, i) => {
    const [antes, sigue] = [celda, primera[i]!].map((una) => lineasDentro(una, lineas));
    const [final, resto] = [antes!.at(-1), sigue![0]];
    if (!final || !resto) return true;
    return escrito(antes!).includes(" ") && final.fin + anchoDeLaPrimera(resto) > celda.fin - 0.5 * final.tam;
  });

/** Una reja debajo de otra. La fila que partió el salto de página vuelve a ser una. */
export function pegar(
  encima: Reja,
  debajo: Reja,
  salto: number,
  lineas: readonly LineaDePdf[],
  estaCortada: boolean,
): Reja {
  const filas = Math.max(...encima.celdas.map(({ fila, alto }) => fila + alto));
  const bajadas = debajo.celdas.map((celda) => ({
    ...celda,
    fila: celda.fila + filas,
    arriba: celda.arriba + salto,
    abajo: celda.abajo + salto,
  }));
  const [ultima, primera] = [
    // Lo que explica varias filas también llega a la última.
    encima.celdas.filter(({ fila, alto }) => fila + alto === filas).toSorted((a, b) => a.columna - b.columna),
    bajadas.filter((celda) => celda.fila === filas),
  ];
  const abajo = debajo.abajo + salto;
  // Sin raya entre las filas, tampoco la lleva la última de la página.
  const llevanRaya = new Set([...encima.celdas, ...bajadas].map(({ fila }) => fila)).size > FILAS_SIN_RAYA;
  const esLaMisma =
    estaCortada && llevanRaya && ultima.length === primera.length && siguenSusTextos(ultima, primera, lineas);
  if (!esLaMisma && !sigueLaFila(ultima, primera, lineas)) {
    const sigue = (celda: CeldaConRayas, i: number) => celda.alto > 1 && sigueSuFrase(celda, primera[i], lineas);
    const siguen = new Map(ultima.flatMap((celda, i) => (sigue(celda, i) ? [[celda, primera[i]!] as const] : [])));
    const estirar = (celda: CeldaConRayas) => {
      const resto = siguen.get(celda);
      return resto ? { ...celda, alto: celda.alto + 1, abajo: resto.abajo } : celda;
    };
    const restos = new Set(siguen.values());
    const celdas = [...encima.celdas.map(estirar), ...bajadas.filter((celda) => !restos.has(celda))];
    return { ...encima, abajo, celdas };
  }
  const entera = ultima.map((celda, i) => ({ ...celda, abajo: primera[i]!.abajo }));
  const demas = bajadas.flatMap((celda) => (celda.fila > filas ? [{ ...celda, fila: celda.fila - 1 }] : []));
  return {
    ...encima,
    abajo,
    celdas: [...encima.celdas.filter((celda) => !ultima.includes(celda)), ...entera, ...demas],
  };
}

/** Lo que se escribe una vez al lado de varias filas puede acabar en la otra página, al lado de las que faltan. */
function sigueSuFrase(celda: CeldaConRayas, otra: CeldaConRayas | undefined, lineas: readonly LineaDePdf[]): boolean {
  const [final, resto] = [lineasDentro(celda, lineas).at(-1), otra && lineasDentro(otra, lineas)[0]];
  const estanEnColumna = otra?.columna === celda.columna && otra.ancho === celda.ancho && otra.alto === 1;
  return Boolean(
    estanEnColumna && final && resto && /^\p{Ll}/u.test(resto.texto) && !estanSueltas([final, resto], celda),
  );
}

export const A_MEDIAS = /(?:\([^)]*|[-_])$/;

/** «Ríos de Europa» y «que dan al mar», o «Ríos (los de» y «Europa)»: lo segundo no es el nombre de otra fila. */
export const sigueElNombre = (antes: readonly LineaDePdf[], [linea]: readonly LineaDePdf[]): boolean =>
  !linea || (/^\p{Ll}/u.test(linea.texto) && /^\P{Ll}/u.test(antes[0]!.texto)) || A_MEDIAS.test(antes.at(-1)!.texto);

/** El nombre de la fila se quedó en la otra página, y lo que sigue no cabía en el renglón de encima. */
function sigueLaFila(
  ultima: readonly CeldaConRayas[],
  primera: readonly CeldaConRayas[],
  lineas: readonly LineaDePdf[],
): boolean {
  if (ultima.length !== primera.length) return false;
  const pares = primera.map((celda, i) => ({
    antes: lineasDentro(ultima[i]!, lineas),
    despues: lineasDentro(celda, lineas),
  }));
  const [nombre] = pares;
  return (
    nombre !== undefined &&
    nombre.antes.length > 0 &&
    sigueElNombre(nombre.antes, nombre.despues) &&
    pares.every(
      ({ antes, despues: [sigue] }, i) => !sigue || (antes[0] && !estanSueltas([antes.at(-1)!, sigue], ultima[i]!)),
    )
  );
}
