import { type Celda, separarCeldas } from "../../markdown.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { separarCabecera, separarPegadas } from "./celdasPegadas.ts";
import { buscarColumnas, type Colocada, colocar, estanAlineadas, juntarEnSuColumna, unirColumnas } from "./columnas.ts";
import { type Columna, type Fila, RENGLONES_DE_CELDA } from "./filas.ts";
import {
  conSuPrincipio,
  juntarContinuadas,
  juntarLaSola,
  partirColumnas,
  ponerDebajo,
  separarSinNombre,
} from "./filasEnteras.ts";
import { bajarNombres, juntarPartidas } from "./filasPartidas.ts";
import { textoDe } from "./frases.ts";
import { buscarRepetidos, repartirGrupos } from "./grupos.ts";
import { sonCuentas, sonOtraCosa } from "./parecenTablas.ts";

export interface TablaDePdf {
  readonly filas: readonly (readonly string[])[];
  /** La línea de encima era su cabecera. */
  readonly conLaDeEncima: boolean;
}

export function comoTabla(todas: readonly Fila[], deEncima: LineaDePdf | TablaDePdf | undefined): TablaDePdf | null {
  const encima = deEncima && "texto" in deEncima ? deEncima : undefined;
  const conEncima = encima ? conSuPrincipio(todas, encima) : null;
  const filas = juntarFilas(conEncima ?? todas);
  const columnas = buscarColumnas(filas);
  if (!estanEnColumnas(filas, columnas) || sonOtraCosa(filas, encima)) return null;
  const cabecera = encima && !conEncima ? cabeceraDeEncima(encima, filas, columnas) : null;
  const separadas = bajarNombres(separarSiNoHayGrupos(filas, columnas));
  const colocadas = colocarTodas(cabecera ? [cabecera, ...separadas] : separadas, columnas);
  return (
    colocadas && {
      filas: repartirGrupos(separarCeldas(colocadas.map(sinRepetir))),
      conLaDeEncima: cabecera !== null || conEncima !== null,
    }
  );
}

/** Cada fila entera, aunque venga en varios renglones. */
function juntarFilas(filas: readonly Fila[]): readonly Fila[] {
  const enColumnas = separarSinNombre(filas).flatMap(partirColumnas).reduce<readonly Fila[]>(ponerDebajo, []);
  return juntarContinuadas(juntarPartidas(enColumnas.map(juntarLaSola)));
}

function estanEnColumnas(filas: readonly Fila[], columnas: readonly Columna[]): boolean {
  const conVarias = filas.filter(({ celdas }) => celdas.length > 1);
  const sonCortas = filas.every(({ celdas }) => celdas.every(({ lineas }) => lineas.length <= RENGLONES_DE_CELDA));
  return columnas.length > 1 && conVarias.length > 1 && sonCortas && estanAlineadas(conVarias, columnas);
}

/** La línea que va justo encima de las filas, si lo que lleva nombra sus columnas. */
function cabeceraDeEncima(encima: LineaDePdf, filas: readonly Fila[], columnas: readonly Columna[]): Fila | null {
  const [{ arriba, celdas }] = filas as [Fila];
  const { tam } = celdas[0]!.lineas[0]!;
  const estaCerca = encima.y > arriba && encima.y - arriba < 3 * tam;
  // El nombre de una sola columna, en letra mucho mayor, es el título de la tabla.
  const esTitulo = columnas.length === 2 && encima.tam > 1.15 * tam;
  return estaCerca && !esTitulo ? separarCabecera(encima, columnas) : null;
}

/** Lo que va encima de «Luz | Gas | Luz | Gas» es de varias columnas, y no varias cosas pegadas. */
function separarSiNoHayGrupos(filas: readonly Fila[], columnas: readonly Columna[]): readonly Fila[] {
  const separadas = separarPegadas(filas, columnas);
  const hayGrupos = buscarRepetidos(filas[1]!.celdas.map(textoDe)) !== undefined;
  return hayGrupos ? separadas.with(0, filas[0]!) : separadas;
}

/** «x = 2», o «x^3 − 2x^2» y «1 −1 −6», de una división. */
const ES_UNA_CUENTA = / = |^(?!.*\p{L}{3}).*[\p{L}\d)] [+−] ?[\p{L}\d(]/u;

/**
 * Lo que va en medio de varias columnas vale para todas, y lo que no cabe en la suya, sólo si las otras filas las llenan; pero
 * el nombre de una fila, o una fórmula larga, es uno solo.
 */
const sinRepetir = (fila: readonly Colocada[], i: number, filas: readonly (readonly Colocada[])[]): Celda[] =>
  fila.flatMap(({ seSale, seMete, vaPegada, ...celda }, j) => {
    const esSuNombre = j === 0 && (i > 0 || fila.slice(1).every(({ ancho }) => ancho === 1));
    const columna = fila.slice(0, j).reduce((suma, otra) => suma + otra.ancho, 0);
    const noValeParaTodas = seSale && (esSuNombre || vaPegada || (i > 0 && !lasLlenan(filas, columna, celda.ancho)));
    const ancho = ES_UNA_CUENTA.test(celda.texto) || noValeParaTodas ? 1 : celda.ancho - Number(seMete ?? false);
    return [{ ...celda, ancho }, ...Array<Celda>(celda.ancho - ancho).fill({ texto: "", ancho: 1, alto: 1 })];
  });

/** Si en casi todas las filas cada una de esas columnas lleva lo suyo. */
const lasLlenan = (filas: readonly (readonly Celda[])[], columna: number, cuantas: number): boolean => {
  const llenas = filas.filter((fila) => {
    let sitio = 0;
    const suyas = fila.filter(({ texto, ancho }) => {
      sitio += ancho;
      return texto && ancho === 1 && sitio > columna && sitio <= columna + cuantas;
    });
    return suyas.length === cuantas;
  });
  return llenas.length > filas.length / 2;
};

/** Las celdas de cada fila en sus columnas, si de verdad las hay. */
function colocarTodas(filas: readonly Fila[], columnas: readonly Columna[]): Colocada[][] | null {
  const colocadas = filas.map((fila) => colocar(fila, columnas, filas));
  if (sonCuentas(colocadas)) return null;
  if (columnas.length < 3) return colocadas;
  if (!casiNadaEncaja(colocadas)) return colocadas;
  const unidas = unirColumnas(columnas, filas);
  if (unidas.length < 2 || unidas.length === columnas.length) return null;
  const juntas = filas.map((fila) => juntarEnSuColumna(fila, unidas));
  const otraVez = juntas.map((fila) => colocar(fila, unidas, juntas));
  return casiNadaEncaja(otraVez) ? null : otraVez;
}

/** En un programa con sangrías, o en un texto con huecos, casi todas las filas tienen algo que ocupa varias columnas. */
const casiNadaEncaja = ([, ...filas]: readonly (readonly Celda[])[]): boolean =>
  filas.filter((fila) => fila.some(({ ancho }) => ancho > 1)).length > filas.length / 2;
