import { type Celda, separarCeldas } from "../../markdown.ts";
import { NUMERO_DE_FORMULA } from "../formulas/renglon.ts";
import type { LineaDePdf } from "../renglones/lineas.ts";
import { separarCabecera, separarPegadas } from "./celdasPegadas.ts";
import { buscarColumnas, type Colocada, colocar, estanAlineadas, juntarEnSuColumna, unirColumnas } from "./columnas.ts";
import { type Columna, type Fila, RENGLONES_DE_CELDA } from "./filas.ts";
import { conSuPrincipio, juntarContinuadas, juntarLaSola, partirColumnas, ponerDebajo } from "./filasEnteras.ts";
import { juntarPartidas } from "./filasPartidas.ts";
import { llevaMarca, MARCA, textoDe } from "./frases.ts";
import { buscarRepetidos, repartirGrupos } from "./grupos.ts";
import {
  llevaFormula,
  sigueSangrada,
  sonApartados,
  sonCuentas,
  sonDefiniciones,
  sonOpciones,
  sonPuntosConFormulas,
  sonRecuadros,
  sonRenglones,
} from "./parecenTablas.ts";

export interface TablaDePdf {
  readonly filas: readonly (readonly string[])[];
  /** La línea de encima era su cabecera. */
  readonly conLaDeEncima: boolean;
}

export function comoTabla(todas: readonly Fila[], encima: LineaDePdf | TablaDePdf | undefined): TablaDePdf | null {
  const conEncima = encima && "texto" in encima ? conSuPrincipio(todas, encima) : null;
  const escritas = conEncima ?? todas;
  const partidas = escritas.flatMap(partirColumnas).reduce<readonly Fila[]>(ponerDebajo, []);
  const filas = juntarContinuadas(juntarPartidas(partidas.map(juntarLaSola)));
  const columnas = buscarColumnas(filas);
  const conVarias = filas.filter(({ celdas }) => celdas.length > 1);
  if (columnas.length < 2 || conVarias.length < 2) return null;
  const celdas = filas.flatMap((fila) => fila.celdas);
  if (celdas.some(({ lineas }) => lineas.length > RENGLONES_DE_CELDA) || !estanAlineadas(conVarias, columnas)) {
    return null;
  }
  if (sonDefiniciones(conVarias) || sonRecuadros(conVarias) || sonApartados(filas) || filas.some(sigueSangrada)) {
    return null;
  }
  if (sonRenglones(filas, encima && "texto" in encima ? encima : undefined)) return null;
  const casiTodasDeDos = conVarias.filter((fila) => fila.celdas.length > 2).length < 0.3 * conVarias.length;
  const acabaEnMarca = ({ celdas: suyas }: Fila) => MARCA.test(textoDe(suyas.at(-1)!));
  const esUnaLista =
    conVarias.every((fila) => llevaMarca(fila.celdas)) ||
    sonOpciones(conVarias) ||
    sonPuntosConFormulas(conVarias) ||
    conVarias.every((fila) => acabaEnMarca(fila) && llevaFormula(fila));
  if (casiTodasDeDos && esUnaLista) return null;
  if (
    [0, -1].some((lado) => {
      const numeradas = conVarias.filter((fila) => NUMERO_DE_FORMULA.test(textoDe(fila.celdas.at(lado)!)));
      return numeradas.length >= conVarias.length / 2;
    }) &&
    conVarias.some(llevaFormula)
  ) {
    return null;
  }
  const { tam } = celdas[0]!.lineas[0]!;
  const estaEncima =
    encima && "texto" in encima && encima.y > filas[0]!.arriba && encima.y - filas[0]!.arriba < 3 * tam;
  const cabecera = estaEncima && !conEncima ? separarCabecera(encima, columnas) : null;
  // Lo que va encima de «Luz | Gas | Luz | Gas» es de varias columnas.
  const hayGrupos = buscarRepetidos(filas[1]!.celdas.map(textoDe)) !== undefined;
  const sinPegar = separarPegadas(filas, columnas);
  const separadas = [...(cabecera ? [cabecera] : []), ...(hayGrupos ? sinPegar.with(0, filas[0]!) : sinPegar)];
  const colocadas = colocarTodas(separadas, columnas);
  return (
    colocadas && {
      filas: repartirGrupos(separarCeldas(colocadas.map(sinRepetir))),
      conLaDeEncima: cabecera !== null || conEncima !== null,
    }
  );
}

/**
 * Lo que va en medio de varias columnas vale para todas, y lo que no cabe en la suya, sólo si las otras filas las llenan; pero
 * el nombre de una fila, o una fórmula larga, es uno solo.
 */
const sinRepetir = (fila: readonly Colocada[], i: number, filas: readonly (readonly Colocada[])[]): Celda[] =>
  fila.flatMap(({ seSale, seMete, vaPegada, ...celda }, j) => {
    const esSuNombre = j === 0 && (i > 0 || fila.slice(1).every(({ ancho }) => ancho === 1));
    const columna = fila.slice(0, j).reduce((suma, otra) => suma + otra.ancho, 0);
    const noValeParaTodas = seSale && (esSuNombre || vaPegada || (i > 0 && !lasLlenan(filas, columna, celda.ancho)));
    const ancho = celda.texto.includes(" = ") || noValeParaTodas ? 1 : celda.ancho - Number(seMete ?? false);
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
