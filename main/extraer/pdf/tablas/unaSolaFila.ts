import { FALTA_ALGO } from "../renglones/frase.ts";
import { situarEnSuTrozo } from "./celdasPegadas.ts";
import type { Columna } from "./filas.ts";
import { A_MEDIAS, EN_MINUSCULA } from "./filasDeRenglones.ts";
import { escritoEn, type Renglon, type Tramo } from "./renglonesDeTabla.ts";
import { PUNTO } from "./variasFilas.ts";

interface RenglonDeCelda extends Tramo {
  readonly y: number;
  readonly tam: number;
}

interface CeldaConRenglones extends Columna {
  readonly renglones: readonly RenglonDeCelda[];
}

/** Lo que lleva cada columna en cada renglón. */
export const conSusRenglones = <T extends Columna>(
  columnas: readonly T[],
  renglones: readonly Renglon[],
): readonly (T & CeldaConRenglones)[] =>
  columnas.map((columna) => ({
    ...columna,
    renglones: renglones.flatMap((renglon) => {
      const escrito = escritoEn(renglon, columna);
      return escrito ? [{ ...escrito, y: renglon.y, tam: renglon.tam }] : [];
    }),
  }));

/** Lo que cambia de un renglón al siguiente de la misma celda, en letras. */
const HOLGURA = 0.3;
/** El que separa dos palabras, en letras. */
const ESPACIO = 0.22;

/**
 * «Criterio de | Polos dentro del» y, debajo, «Estabilidad | círculo unitario»: en una tabla estrecha, lo que va entre dos
 * rayas es una sola fila si en ninguna celda cabía la palabra que sigue debajo, y alguna es claramente una frase.
 */
export function esUnaSolaFila(celdas: readonly CeldaConRenglones[]): boolean {
  const escritas = celdas.filter(({ renglones }) => renglones.length > 0);
  if (sonListas(escritas) || llevaUnaOrden(escritas)) return true;
  const saltos = escritas.flatMap(({ renglones }) => renglones.slice(1).map(({ y }, i) => renglones[i]!.y - y));
  if (saltos.length === 0) return false;
  const { tam } = escritas[0]!.renglones[0]!;
  const vanJuntas = (alturas: readonly number[]) => Math.max(...alturas) - Math.min(...alturas) < HOLGURA * tam;
  const desdeArriba = escritas.map(({ renglones }) => renglones[0]!.y);
  const centradas = escritas.map(({ renglones }) => (renglones[0]!.y + renglones.at(-1)!.y) / 2);
  return (
    vanJuntas(saltos) &&
    (vanJuntas(desdeArriba) || vanJuntas(centradas)) &&
    escritas.every(noCabian) &&
    escritas.some(({ renglones }) => esUnaFrase(renglones.map(({ texto }) => texto.trim())))
  );
}

/** «docker run -d \» sigue debajo, y lo que va a su lado no es de varias filas. */
function llevaUnaOrden(celdas: readonly CeldaConRenglones[]): boolean {
  const [orden, otra] = celdas.filter(({ renglones }) => renglones.length > 1);
  return orden !== undefined && !otra && orden.renglones.slice(0, -1).some(({ texto }) => /\s\\\s*$/.test(texto));
}

/**
 * Una lista en cada celda, cada una con sus puntos donde le toca: si fueran de varias filas, los de la segunda empezarían todos
 * a la misma altura. Al lado de ellas, un dato solo puede ir a media altura.
 */
export function sonListas(celdas: readonly CeldaConRenglones[]): boolean {
  const alturas = celdas.flatMap(({ renglones }) => renglones.map(({ y }) => y));
  const medio = (Math.max(...alturas) + Math.min(...alturas)) / 2;
  const vaEnMedio = ([dato, otro]: readonly RenglonDeCelda[]) =>
    dato !== undefined && !otro && Math.abs(dato.y - medio) < HOLGURA * dato.tam;
  const escritas = celdas.filter(({ renglones }) => renglones.length > 0 && !vaEnMedio(renglones));
  const puntos = escritas.map(({ renglones }) => renglones.filter(({ texto }) => PUNTO.test(texto.trimStart())));
  const empiezan = escritas.every(({ renglones }, i) => renglones[0] === puntos[i]![0]);
  const estaALaPar = ({ y, tam }: RenglonDeCelda) =>
    puntos.every((suyos) => suyos.some((otro) => Math.abs(otro.y - y) < HOLGURA * tam));
  const [primeros = [], ...demas] = puntos;
  // Una con cuatro puntos y otra con cinco, por más que coincidan los primeros, no son cinco filas.
  const sonDistintas = demas.some(({ length }) => length !== primeros.length);
  return (
    empiezan &&
    demas.length > 0 &&
    puntos.every(({ length }) => length > 1) &&
    (sonDistintas || !primeros.slice(1).some(estaALaPar))
  );
}

/** «Compuesta» y, debajo, «Compuesta» son de dos filas, aunque no cupieran en el mismo renglón. */
const noCabian = ({ renglones, ...celda }: CeldaConRenglones): boolean =>
  new Set(renglones.map(({ texto }) => texto)).size === renglones.length &&
  renglones.slice(1).every((renglon, i) => !entraba(renglon, renglones[i]!, celda));

/** Si la primera palabra de un renglón entraba en el de encima, con el margen que lleva la celda a los dos lados. */
function entraba(tramo: RenglonDeCelda, encima: RenglonDeCelda, { x, fin }: Columna): boolean {
  const [palabra, otra] = situarEnSuTrozo({ ...tramo, texto: tramo.texto.trim() });
  const ancho = (otra?.x ?? palabra!.fin + ESPACIO * encima.tam) - palabra!.x;
  const margen = Math.min(tramo.x, encima.x) - x;
  return ancho + HOLGURA * encima.tam < fin - x - 2 * Math.max(0, margen) - (encima.fin - encima.x);
}

/** Algún renglón sigue en el de debajo. «gato montés» y «rata común», sin mayúsculas, pueden ser de dos filas. */
const esUnaFrase = (textos: readonly string[]): boolean =>
  textos.slice(1).some((texto, i) => {
    const encima = textos[i]!;
    const esLarga = /(?:\p{L}\S*\s+){3}\p{L}/u.test(encima);
    const sigue = /\p{L}{2,}\s+\S|\S\s+\p{L}{2}/u.test(encima) && (EN_MINUSCULA.test(texto) || texto.startsWith("("));
    const empieza = /^[\p{Lu}\d¿¡«"]/u.test(textos[0]!);
    return (esLarga || empieza) && (sigue || A_MEDIAS.test(encima) || FALTA_ALGO.test(encima));
  });
