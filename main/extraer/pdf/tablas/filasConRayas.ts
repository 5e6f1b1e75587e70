import { escribirFilasDeMatriz } from "../../exponentes.ts";
import { type Celda, separarCeldas } from "../../markdown.ts";
import type { Raya } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { textoDe } from "./frases.ts";
import { faltaUnaRayaDePie, seSaleDeSuCelda } from "./fueraDeSuCelda.ts";
import { estaDentro, lineasDentro, porAlturas, type Reja } from "./rejas.ts";
import { comoPrograma, juntarPuntos, juntarRotas, separarSueltas } from "./textoDeCelda.ts";
import { esUnaSolaFila } from "./unaSolaFila.ts";
import {
  type CeldaEscrita,
  estanALaPar,
  estanSueltas,
  esUnaFrase,
  llevaPuntos,
  ponerRayas,
  seRepite,
  sigueDebajo,
  tieneHuecos,
} from "./variasFilas.ts";

export const RENGLONES_DE_CABECERA = 4;

const FILAS_SIN_RAYA = 1 / 6;

/** En una hoja de cálculo, un nombre que no cabe en su celda no baja de renglón: llega a la siguiente. */
const SE_SALEN = 0.1;

/** Las filas de una tabla con rayas; nada si le faltan, y dentro de una celda hay varias filas o varias columnas. */
export function filasConRayas(reja: Reja, lineas: readonly LineaDePdf[]): string[][] | null {
  const cercaDe = porAlturas(lineas);
  const dentroDe = reja.deUnaFila ? lasQueEmpiezan : lineasDentro;
  const colocadas = subirLoQueAsoma(
    reja.celdas.map((celda) => dentroDe(celda, cercaDe(celda))),
    reja.celdas,
  );
  if (colocadas.reduce((suma, suyas) => suma + suyas.length, 0) !== lineas.length) return null;
  const escritas = reja.celdas.map((celda, i) => ({ ...celda, lineas: juntarMatriz(enOrden(colocadas[i]!)) }));
  if (reja.conHuecos) return escribirFilas(escritas);
  const seSalen = escritas.filter(seSaleDeSuCelda);
  const sonDeHoja = seSalen.length < SE_SALEN * escritas.length && seSalen.every((celda) => esUnNombre(celda, reja));
  if ((seSalen[0] && !sonDeHoja) || faltaUnaRayaDePie(escritas)) return null;
  const loDicenSusRayas = reja.deUnaFila && !hayOtraColumna(escritas);
  const seSaleAlgo = escritas.some((celda) => celda.lineas.length !== lineasDentro(celda, cercaDe(celda)).length);
  if (seSaleAlgo && reja.deUnaFila && !loDicenSusRayas) return null;
  const deUnaEnUna = Map.groupBy(escritas, ({ fila }) => fila);
  const enteras = new Set(
    [...deUnaEnUna].flatMap(([fila, suyas]) => {
      return esUnaSolaFila(suyas.map((celda) => ({ ...celda, renglones: celda.lineas }))) ? [fila] : [];
    }),
  );
  const porRellenar = [...deUnaEnUna].flatMap(([fila, suyas]) =>
    fila > 0 && !enteras.has(fila) && tieneHuecos(suyas) ? [fila] : [],
  );
  // Con raya entre casi todas, dos renglones a la par son de una sola.
  const ultima = escritas.at(-1)!.fila;
  const conVariasFilas = escritas.filter(
    (celda) => !enteras.has(celda.fila) && llevaVariasFilas(celda, deUnaEnUna.get(celda.fila)!, ultima),
  );
  const sinRaya = new Set([...conVariasFilas.map(({ fila }) => fila), ...porRellenar]);
  if (sinRaya.size <= FILAS_SIN_RAYA * ultima) return escribirFilas(escritas);
  const dentro = escritas.map((celda) => celda.lineas);
  const celdas = ponerRayas(reja.celdas, dentro, sinRaya, porRellenar);
  if (celdas) return filasConRayas({ ...reja, celdas }, lineas);
  // Una sola entre varias con raya, con celdas de un renglón y de dos, también es una fila.
  const renglones = escritas.flatMap(({ fila, lineas: suyas }) => (sinRaya.has(fila) ? [suyas.length] : []));
  const esUna = sinRaya.size === 1 && ultima > 3 && renglones.includes(1) && Math.max(...renglones) === 2;
  const sonUna = [...sinRaya].every((fila) => {
    const suyas = deUnaEnUna.get(fila)!;
    return (ultima > 3 && llevanDistintos(suyas)) || casiTodasCaben(suyas);
  });
  return esUna || sonUna || loDicenSusRayas ? escribirFilas(escritas) : null;
}

/** El último renglón de una celda apretada puede caer justo en su raya, o pasarla un poco: se pintó con los demás de la suya. */
function subirLoQueAsoma(colocadas: readonly LineaDePdf[][], celdas: readonly Raya[]): readonly LineaDePdf[][] {
  const puestas = [...colocadas];
  for (const [i, { x, arriba }] of celdas.entries()) {
    const [linea, ...resto] = puestas[i]!;
    if (linea?.celda === undefined || arriba - linea.y >= ASOMA * linea.tam) continue;
    // Una tabla de muchas páginas lleva miles de celdas: sólo se busca la de encima si algo asoma de ella.
    const encima = celdas.findIndex((otra) => otra.abajo === arriba && otra.x === x);
    if (puestas[encima]?.at(-1)?.celda !== linea.celda || resto.some(({ celda }) => celda === linea.celda)) continue;
    puestas[encima] = [...puestas[encima]!, linea];
    puestas[i] = resto;
  }
  return puestas;
}

/** Lo que queda de una letra por debajo de la raya que toca, en letras. */
const ASOMA = 0.65;

/**
 * En una celda donde no cabe ni una palabra no hay nada escrito: es el pie de la página, que pasa por encima. Y lo que llega a
 * otra columna desde el principio de la tabla es su título.
 */
const esUnNombre = ({ columna, x, fin, lineas: [nombre, otro] }: CeldaEscrita, tabla: Reja): boolean =>
  nombre !== undefined && !otro && fin - x > 2 * nombre.tam && (columna === 0 || nombre.x > tabla.x + nombre.tam);

/** Lo que va al lado de otra cosa en varias celdas, y justo debajo, es de una columna sin raya delante. */
function hayOtraColumna(escritas: readonly CeldaEscrita[]): boolean {
  const segundas = escritas.flatMap(({ lineas }) =>
    lineas.flatMap(({ x, y, tam }, i) => (i > 0 && Math.abs(y - lineas[i - 1]!.y) < 0.1 * tam ? [x] : [])),
  );
  return segundas.some((x, i) => segundas.some((otra, j) => i !== j && Math.abs(otra - x) < 0.5));
}

/** Una dirección que no cabe en su columna llega más allá de la siguiente, pero empieza en la suya. */
const lasQueEmpiezan = (celda: Raya, lineas: readonly LineaDePdf[]): LineaDePdf[] =>
  lineas.filter(({ x, y, tam }) => estaDentro(celda, x + 0.3 * tam, y + tam / 4));

/**
 * En varias filas sin raya entre ellas, todas las columnas llevan los mismos renglones, menos la del nombre que vale para todas;
 * y una cifra debajo de otra es de otra fila.
 */
function llevanDistintos(celdas: readonly CeldaEscrita[]): boolean {
  const conVarios = celdas.filter(({ lineas }) => lineas.length > 1);
  const sonPalabras = conVarios.every(({ lineas }) => lineas.some(({ texto }) => /\p{L}{2}/u.test(texto)));
  return sonPalabras && new Set(conVarios.map(({ lineas }) => lineas.length)).size > 1;
}

const NUMEROS = /^[−-]?\d+(?:[.,/]\d+)?(?: [−-]?\d+(?:[.,/]\d+)?)+$/;

/** Una matriz sin paréntesis, con el «* 1/2» que la multiplica a la altura de su fila de en medio: no es de otra columna. */
function juntarMatriz(lineas: LineaDePdf[]): LineaDePdf[] {
  const factor = lineas.findIndex(({ texto }) => /^[*∗·⋅×] ?\S/.test(texto));
  const filas = lineas.toSpliced(factor, 1);
  const vaEnMedio = factor > 0 && filas.length === 2 * factor - 1 && lineas[factor]!.y === filas[factor - 1]!.y;
  if (!vaEnMedio || filas.length < 2 || !filas.every(({ texto }) => NUMEROS.test(texto))) return lineas;
  const matriz = escribirFilasDeMatriz(filas.map(({ texto }) => texto.split(" ")));
  return [{ ...filas[0]!, fin: lineas[factor]!.fin, texto: `(${matriz}) ${lineas[factor]!.texto}` }];
}

/** «K! | 2 | 30», con dos renglones en lo que explica cada cosa: si fueran dos filas, habría otro «2» y otro «30». */
const casiTodasCaben = (celdas: readonly CeldaEscrita[]): boolean =>
  celdas.length > 3 &&
  2 * celdas.filter(({ lineas }) => lineas.length === 1).length > celdas.length &&
  celdas.every(({ lineas }) => lineas.length > 0 && lineas.length < 3);

const enOrden = (lineas: readonly LineaDePdf[]): LineaDePdf[] =>
  juntarPuntos(lineas.toSorted((a, b) => (Math.abs(a.y - b.y) < 0.3 * a.tam ? a.x - b.x : b.y - a.y)));

/** Sus renglones van a la par que los de las demás de su fila, y no siguen ninguna frase. */
function llevaVariasFilas(celda: CeldaEscrita, deSuFila: readonly CeldaEscrita[], ultima: number): boolean {
  if (celda.fila === 0 && ultima > 1 && celda.lineas.length <= RENGLONES_DE_CABECERA) return false;
  const enSuFila = deSuFila.filter(({ lineas }) => lineas.length > 0);
  const vanALaPar = enSuFila.filter((otra) => otra !== celda && estanALaPar(otra.lineas, celda.lineas)).length;
  const vanTodas = celda.lineas.length > 1 && vanALaPar > 0 && vanALaPar === enSuFila.length - 1;
  const sonSueltas = estanSueltas(celda.lineas, celda);
  // «Newton», «pound force», «dyne»: lo que no cabía en un renglón no sigue una frase si lo de otro sí.
  const sonDatos =
    sonSueltas && celda.lineas.length > 2 && !enSuFila.some((una) => llevaPuntos(una) || esUnaFrase(una));
  return (
    (sonSueltas && vanALaPar > 0 && !enSuFila.some(sigueDebajo)) ||
    (celda.fila > 0 && vanTodas && seRepite(celda)) ||
    (celda.fila > 0 && vanTodas && (sonDatos || (vanALaPar > 1 && !enSuFila.every(sigueDebajo))))
  );
}

function escribirFilas(escritas: readonly CeldaEscrita[]): string[][] {
  const filas: Celda[][] = [];
  const celdas = escritas.flatMap((celda) => unaPorFila(celda, escritas));
  for (const celda of celdas.toSorted(enSuOrden)) {
    const { fila, columna, ancho, alto } = celda;
    const suyas = separarSueltas(celda, juntarRotas(celda));
    const [primera] = suyas;
    const escrito = primera ? textoDe({ lineas: suyas, x: primera.x, fin: primera.fin }) : "";
    const texto = comoPrograma(celda.lineas) ?? escrito;
    const deSuFila = (filas[fila] ??= []);
    // El nombre de una fila se escribe una vez, por ancho que sea.
    if (columna > 0) deSuFila.push({ texto, ancho, alto });
    else deSuFila.push({ texto, ancho: 1, alto }, ...Array<Celda>(ancho - 1).fill({ texto: "", ancho: 1, alto }));
  }
  return separarCeldas(Array.from(filas, (fila) => fila ?? []));
}

const enSuOrden = (una: CeldaEscrita, otra: CeldaEscrita) => una.fila - otra.fila || una.columna - otra.columna;

/** Los números de varias filas pueden ir en una celda tan alta como todas, cada uno a la altura de la suya. */
function unaPorFila(celda: CeldaEscrita, todas: readonly CeldaEscrita[]): CeldaEscrita[] {
  const { lineas } = celda;
  if (celda.alto === 1) return [celda];
  const partidas = lineas.flatMap((linea, i) => {
    const suFila = todas.find(({ fila, alto }) => fila === celda.fila + i && alto === 1);
    const estaEnElla = suFila && linea.y > suFila.abajo && linea.y < suFila.arriba;
    return estaEnElla ? [{ ...celda, fila: suFila.fila, alto: 1, lineas: [linea] }] : [];
  });
  const sonNumeros = lineas.every(({ texto }) => !/\p{L}/u.test(texto));
  return sonNumeros && partidas.length === celda.alto ? partidas : [celda];
}
