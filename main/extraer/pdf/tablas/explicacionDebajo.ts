import { HUECO_DE_COLUMNA } from "../renglones/tramos.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { HUECO_DE_FRASE, INTERLINEA } from "./filas.ts";

const RENGLONES_CERCA = 12;
const FILAS_COMO_ELLA = 2;

/** Más largo no es un nombre, sino una frase. */
const LARGO_DE_NOMBRE = 30;
const PALABRAS_DE_NOMBRE = 3;

/**
 * En una lista de nombres con lo que es cada uno al lado, el que no cabe en su columna lleva lo suyo en el renglón de debajo,
 * donde empieza lo de los demás: es la otra celda de su fila. De cada línea que cambia, cómo estaba, por si no es de una tabla.
 */
export function subirExplicaciones(lineas: readonly LineaDePdf[]): Map<LineaDePdf, LineaDePdf> {
  const puestas = [...lineas];
  for (const [i, explicacion] of lineas.entries()) {
    const nombre = lineas[i - 1];
    if (!nombre || lineas[i + 1]?.alLado || !noCabiaAlLado(nombre, explicacion)) continue;
    // Las que ya se han puesto al lado también dicen dónde empiezan las demás.
    if (sigueUnParrafo(nombre, lineas[i - 2]) || !vaConOtras(puestas, i)) continue;
    puestas[i - 1] = { ...nombre, fin: Math.min(nombre.fin, explicacion.x - 1.01 * HUECO_DE_COLUMNA * nombre.tam) };
    puestas[i] = { ...explicacion, alLado: true };
  }
  return new Map(puestas.map((linea, i) => [linea, lineas[i]!]));
}

/** Otras del mismo sitio llevan lo suyo al lado, y lo que dicen es un texto, y no un programa ni otra tabla. */
function vaConOtras(lineas: readonly LineaDePdf[], i: number): boolean {
  const [nombre, explicacion] = [lineas[i - 1]!, lineas[i]!];
  const desde = Math.max(0, i - RENGLONES_CERCA);
  const pares = lineas.slice(desde, i + RENGLONES_CERCA).flatMap((otra, j) => {
    const suNombre = lineas[desde + j - 1];
    return otra.alLado && suNombre && !suNombre.alLado ? [{ suNombre, otra }] : [];
  });
  const comoElla = pares.filter(
    ({ suNombre, otra }) => empiezanIgual(suNombre, nombre) && empiezanIgual(otra, explicacion),
  );
  const hayOtraDentro = pares.some(({ suNombre, otra }) => {
    return empiezanIgual(suNombre, explicacion) && otra.x - suNombre.fin > HUECO_DE_FRASE * otra.tam;
  });
  return comoElla.length >= FILAS_COMO_ELLA && !hayOtraDentro && !llevaUnPrograma(lineas, i);
}

function llevaUnPrograma(lineas: readonly LineaDePdf[], i: number): boolean {
  const siguen = lineas.slice(i, i + RENGLONES_CERCA);
  const hasta = siguen.findIndex(({ x }) => x < lineas[i]!.x - 1);
  return siguen.slice(0, hasta === -1 ? undefined : hasta).some(({ paso, alLado }) => paso !== null && !alLado);
}

const empiezanIgual = (una: LineaDePdf, otra: LineaDePdf): boolean => Math.abs(una.x - otra.x) < 0.05 * otra.tam;

const sigueUnParrafo = (nombre: LineaDePdf, encima: LineaDePdf | undefined): boolean =>
  encima !== undefined && empiezanIgual(encima, nombre) && encima.fin - encima.x > LARGO_DE_NOMBRE * nombre.tam;

function noCabiaAlLado(nombre: LineaDePdf, explicacion: LineaDePdf): boolean {
  const { texto, x, fin, y, tam } = nombre;
  const baja = y - explicacion.y;
  const sonDeTexto = [nombre, explicacion].every(({ alLado, celda }) => !alLado && celda === undefined);
  const esFrase = /^\p{Ll}/u.test(explicacion.texto) && texto.split(" ").length > PALABRAS_DE_NOMBRE;
  return (
    sonDeTexto &&
    baja > 0.8 * tam &&
    baja < INTERLINEA * tam &&
    explicacion.x > x + tam &&
    fin + HUECO_DE_COLUMNA * tam > explicacion.x &&
    fin - x < LARGO_DE_NOMBRE * tam &&
    /^(?!• ).*\p{L}{2}/u.test(explicacion.texto) &&
    !esFrase &&
    !texto.includes(" .... ")
  );
}
