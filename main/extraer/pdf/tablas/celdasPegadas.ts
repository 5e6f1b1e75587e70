import type { Pieza } from "../formulas/pieza.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { type CeldaDePdf, type Columna, type Fila, sePisan } from "./filas.ts";

/** Lo que se aparta una celda del lado en el que se alinean las de su columna, en letras. */
const DESVIO = 0.4;

const PARTE_DE_LAS_FILAS = 0.4;

export type Lado = (hueco: Columna) => number;
export const centroDe: Lado = ({ x, fin }) => (x + fin) / 2;
export const LADOS: readonly Lado[] = [({ x }) => x, ({ fin }) => fin, centroDe];

/**
 * En una tabla apretada, dos celdas van tan juntas como dos palabras: «Vegetariano 5,20». Se separan si cada parte podría
 * ser una más de su columna; las de un rótulo que ocupa varias no caen donde las otras.
 */
export function separarPegadas(filas: readonly Fila[], columnas: readonly Columna[]): Fila[] {
  const modelos = columnas.map((columna) => modeloDe(filas, columnas, columna));
  return filas.map((fila, i) => ({
    ...fila,
    celdas: fila.celdas.flatMap((celda) => {
      const suyas = columnas.flatMap((columna, j) =>
        sePisan(columna, celda) ? [{ columna, modelo: modelos[j] }] : [],
      );
      return (suyas.length > 1 && repartir(celda, suyas, i === 0)) || [celda];
    }),
  }));
}

/** Cómo son las celdas de una columna. */
interface Modelo {
  /** El lado en el que se alinean, y por dónde pasa: con sangrías, por varios sitios. */
  readonly lado: Lado;
  readonly sitios: readonly number[];
  readonly clases: ReadonlySet<string>;
}

function modeloDe(filas: readonly Fila[], columnas: readonly Columna[], columna: Columna): Modelo | undefined {
  const solas = filas
    .flatMap(({ celdas }) => celdas)
    .filter((celda) => columnas.every((otra) => sePisan(otra, celda) === (otra === columna)));
  // Una columna que casi nadie usa es el final de un texto largo.
  if (solas.length < Math.max(2, PARTE_DE_LAS_FILAS * filas.length)) return undefined;
  const { tam } = solas[0]!.lineas[0]!;
  const clases = new Set(solas.map(claseDe));
  return LADOS.map((lado) => {
    const lados = solas.map(lado);
    const sitios = lados.filter((uno, i) => lados.some((otro, j) => j !== i && Math.abs(uno - otro) < 0.1 * tam));
    return { lado, sitios, clases };
  }).find(({ sitios }) => sitios.length > 0.7 * solas.length);
}

/** Cifras, un nombre o unas palabras en minúscula. */
function claseDe({ lineas }: CeldaDePdf): string {
  const letra = /\p{L}/u.exec(lineas[0]!.texto)?.[0];
  return letra === undefined ? "cifras" : letra === letra.toLowerCase() ? "minúscula" : "mayúscula";
}

function repartir(
  { lineas: [linea, otra] }: CeldaDePdf,
  suyas: readonly { readonly columna: Columna; readonly modelo: Modelo | undefined }[],
  esCabecera: boolean,
): CeldaDePdf[] | null {
  if (!linea || otra || linea.celda !== undefined) return null;
  const esDeSuColumna = (parte: CeldaDePdf, i: number) => {
    const { modelo } = suyas[i]!;
    if (!modelo?.sitios.some((sitio) => Math.abs(modelo.lado(parte) - sitio) < DESVIO * linea.tam)) return false;
    return esCabecera || modelo.clases.has(claseDe(parte));
  };
  const columnas = suyas.map(({ columna }) => columna);
  return (
    [porSuPrincipio, porSuCentro]
      .map((elegir) => repartirPalabras(linea, columnas, elegir))
      .concat([cortarOrdenes(linea, columnas)])
      .find((partes) => partes?.every(esDeSuColumna)) ?? null
  );
}

/** «\\textsf{texto}{\\sffamily texto}»: lo que cierra una orden y lo que abre la de al lado se escriben de una vez. */
function partirPorColumna(pieza: Pieza, columnas: readonly Columna[]): readonly Pieza[] {
  const { texto, x, fin, tam, fija } = pieza;
  const letra = (fin - x) / texto.trimEnd().length;
  const corte = columnas
    .map((columna) => (columna.x - x) / letra)
    .find((donde) => donde > 0.5 && Math.abs(donde - Math.round(donde)) * letra < 0.1 * tam && donde < texto.length);
  if (!fija || corte === undefined) return [pieza];
  const cuantas = Math.round(corte);
  if (!/[\])}]$/.test(texto.slice(0, cuantas))) return [pieza];
  const medio = x + cuantas * letra;
  return [
    { ...pieza, texto: texto.slice(0, cuantas), fin: medio },
    { ...pieza, texto: texto.slice(cuantas), x: medio },
  ];
}

/** «\\begin{quotation}Like quote»: una orden llena su columna, y lo que lleva al lado está justo donde empieza la suya. */
function cortarOrdenes(linea: LineaDePdf, columnas: readonly Columna[]): CeldaDePdf[] | null {
  const { tam } = linea;
  const piezas = (linea.piezas ?? []).flatMap((pieza) => partirPorColumna(pieza, columnas));
  const cortes = columnas.slice(1).map((columna) => {
    return piezas.findIndex((pieza, i) => piezas[i - 1]?.fija && Math.abs(pieza.x - columna.x) < 0.1 * tam);
  });
  // Dos columnas pueden empezar en el mismo sitio, y las piezas no siempre llegan en orden.
  if (cortes.some((corte, i) => corte <= (cortes[i - 1] ?? 0))) return null;
  let resto = linea.texto;
  const celdas = columnas.map((_, i) => {
    const suyas = piezas.slice(cortes[i - 1] ?? 0, cortes[i]);
    const texto = suyas.map((pieza) => pieza.texto).join("");
    const [x, fin] = [suyas[0]!.x, suyas.at(-1)!.fin];
    const entero = i === columnas.length - 1 ? resto : loQueEmpiezaPor(texto, resto);
    if (entero === null) return null;
    resto = resto.slice(entero.length).trimStart();
    return { x, fin, lineas: [{ ...linea, x, fin, piezas: suyas, texto: entero }] };
  });
  return celdas.every((celda) => celda !== null) ? celdas : null;
}

/** El principio de un renglón que dice lo mismo que unas piezas, con los espacios que haya entre ellas. */
function loQueEmpiezaPor(texto: string, renglon: string): string | null {
  let hasta = 0;
  for (const letra of texto.replace(/\s/g, "")) {
    while (renglon[hasta] === " ") hasta += 1;
    if (!renglon.startsWith(letra, hasta)) return null;
    hasta += letra.length;
  }
  return renglon.slice(0, hasta);
}

/**
 * La cabecera de una tabla apretada puede venir entera en un renglón. Va centrada sobre columnas que no lo están, así que
 * basta con que cada parte empiece por mayúscula y no se salga de la suya.
 */
export function separarCabecera(linea: LineaDePdf, todas: readonly Columna[]): Fila | null {
  // La primera columna no siempre lleva nombre.
  const columnas = linea.x > todas[0]!.fin ? todas.slice(1) : todas;
  if (linea.celda !== undefined || /[.:;,]$/.test(linea.texto)) return null;
  if (columnas.length === 1 && todas.length === 2) return nombreDeLaSegunda(linea, columnas[0]!);
  if (columnas.length < 3) return null;
  const separadas = cabeceraDeMaquina(linea, columnas);
  if (separadas) return separadas;
  const celdas = repartirPalabras(linea, columnas, porSuPrincipio);
  const caben = celdas?.every(({ x, fin, lineas }, i) => {
    const siguiente = columnas[i + 1]?.x ?? Infinity;
    return x > columnas[i]!.x - DESVIO * linea.tam && fin < siguiente && /^[\p{Lu}\d(¿]/u.test(lineas[0]!.texto);
  });
  return celdas && caben ? { celdas, arriba: linea.y, abajo: linea.y } : null;
}

/** «fecha  hora    sala», en letra de máquina: entre dos nombres hay más de un espacio, y cada uno está encima de su columna. */
function cabeceraDeMaquina(linea: LineaDePdf, columnas: readonly Columna[]): Fila | null {
  const nombres = linea.texto.trim().split(/ {2,}/);
  if (linea.paso === null || nombres.length !== columnas.length) return null;
  const celdas = repartirPalabras(linea, columnas, porSuCentro);
  const estanEnSuSitio = celdas?.every(
    (celda, i) => celda.lineas[0]!.texto === nombres[i] && sePisan(celda, columnas[i]!),
  );
  return celdas && estanEnSuSitio ? { celdas, arriba: linea.y, abajo: linea.y } : null;
}

/** «Puntos», encima de los de cada pregunta, si empieza o acaba donde ellos o va en medio. */
function nombreDeLaSegunda(linea: LineaDePdf, columna: Columna): Fila | null {
  const { texto, x, fin, y, tam, paso } = linea;
  const esUnNombre = paso === null && /^\p{Lu}\p{L}/u.test(texto);
  const vaConElla = LADOS.some((lado) => Math.abs(lado(linea) - lado(columna)) < 0.1 * tam);
  return esUnNombre && vaConElla ? { celdas: [{ lineas: [linea], x, fin }], arriba: y, abajo: y } : null;
}

type Eleccion = (palabra: Columna, columnas: readonly Columna[], tam: number) => number;

const porSuPrincipio: Eleccion = ({ x }, columnas, tam) =>
  Math.max(
    0,
    columnas.findLastIndex((columna) => columna.x < x + DESVIO * tam),
  );

const porSuCentro: Eleccion = (palabra, columnas) => {
  const distancias = columnas.map((columna) => Math.abs(centroDe(columna) - centroDe(palabra)));
  return distancias.indexOf(Math.min(...distancias));
};

function repartirPalabras(linea: LineaDePdf, columnas: readonly Columna[], elegir: Eleccion): CeldaDePdf[] | null {
  const palabras = Map.groupBy(situarPalabras(linea), (palabra) => elegir(palabra, columnas, linea.tam));
  if (palabras.size < columnas.length) return null;
  return columnas.map((_, i) => {
    const suyas = palabras.get(i)!;
    const [x, fin] = [suyas[0]!.x, suyas.at(-1)!.fin];
    return { x, fin, lineas: [{ ...linea, x, fin, texto: suyas.map(({ texto }) => texto).join(" ") }] };
  });
}

/** Dónde cae cada palabra: las de un mismo trozo, por lo que suelen ocupar sus letras. */
function situarPalabras({ texto, x, fin, piezas = [] }: LineaDePdf): Palabra[] {
  const situadas = piezas.flatMap(situarEnSuTrozo);
  const estanTodas = situadas.map((palabra) => palabra.texto).join(" ") === texto.trim().replace(/ {2,}/g, " ");
  return estanTodas ? situadas : situarEnSuTrozo({ texto, x, fin });
}

export interface Palabra extends Columna {
  readonly texto: string;
}

/** Las palabras de un trozo, por lo que suelen ocupar sus letras. */
export function situarEnSuTrozo({ texto, x, fin }: Palabra): Palabra[] {
  const escala = (fin - x) / anchoDe(texto.trimEnd());
  let antes = /^\s*/.exec(texto)![0];
  return texto
    .trim()
    .split(/\s+/)
    .map((palabra) => {
      const desde = x + anchoDe(antes) * escala;
      antes += `${palabra} `;
      return { texto: palabra, x: desde, fin: desde + anchoDe(palabra) * escala };
    });
}

const anchoDe = (texto: string): number =>
  Array.from(texto).reduce((suma, letra) => {
    if (/[ijlíI.,:;'|!]/.test(letra)) return suma + 0.25;
    if (/[frt ()[\]/-]/.test(letra)) return suma + 0.31;
    if (/[mwMW%]/.test(letra)) return suma + 0.83;
    return suma + (/\p{Lu}/u.test(letra) ? 0.68 : 0.54);
  }, 0);
