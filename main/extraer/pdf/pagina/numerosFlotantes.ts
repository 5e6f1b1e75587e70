import { medir, type Signo } from "../formulas/ordenDeFormula.ts";
import { NUMERO_DE_FORMULA } from "../formulas/palabras.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { seguidas } from "../tablas/frases.ts";
import { type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";

interface Flotante extends Trozo {
  /** El número que flota a la derecha, que no se ha pintado donde se lee. */
  readonly flota?: boolean;
  readonly cuerpo?: number | undefined;
}

/** El número de una ecuación, y dónde acaba lo que ella tiene a su altura. */
interface NumeroFlotante<T> {
  readonly numero: T;
  readonly finDeSuEcuacion: number;
}

/** Entre dos filas de una ecuación, o entre ella y el renglón de encima, hay más: en letras. */
const A_SU_ALTURA = 0.8;
/** El «(1)» de una frase va más cerca de lo que tiene delante, también en letras. */
const HUECO = 1;

/**
 * Un navegador pinta los números de ecuación que flotan a la derecha todos seguidos, antes que el texto o detrás de él. Los de
 * una tabla se pintan en su orden, cada uno con su fila.
 */
export function verNumerosFlotantes<T extends Trozo>(
  trozos: readonly T[],
  esDeFormula: (trozo: T) => boolean,
): readonly (T & Pick<Flotante, "flota">)[] {
  const texto = trozos.filter((trozo) => trozo.str.trim() && !esDeFormula(trozo)).map(medir);
  const flotan = new Set<T>();
  for (let desde = 0, hasta = 0; desde < texto.length; desde = Math.max(hasta, desde + 1)) {
    hasta = desde;
    const sigue = ({ texto: escrito, y }: Signo<T>) =>
      NUMERO_DE_FORMULA.test(escrito) && (hasta === desde || y < texto[hasta - 1]!.y);
    while (texto[hasta] && sigue(texto[hasta]!)) hasta += 1;
    const tanda = texto.slice(desde, hasta);
    const [anterior, siguiente] = [texto[desde - 1], texto[hasta]];
    const vuelveArriba = (uno: Signo<T> | undefined, otro: Signo<T> | undefined) =>
      uno && otro && otro.y > uno.y + otro.tam;
    if (!anterior || vuelveArriba(anterior, tanda[0]) || vuelveArriba(tanda.at(-1), siguiente)) {
      for (const { trozos: suyos } of tanda) flotan.add(suyos[0]!);
    }
  }
  return trozos.map((trozo) => (flotan.has(trozo) ? { ...trozo, flota: true } : trozo));
}

/**
 * Con ellos en medio, el texto y las ecuaciones parecerían desordenados. Si alguno va al lado de una frase, son los puntos de
 * las preguntas de un examen.
 */
export function apartarNumeros<T extends Flotante>(
  trozos: readonly T[],
): readonly [resto: readonly T[], numeros: readonly NumeroFlotante<T>[]] {
  const flotan = trozos.length > TROZOS_DE_UNA_PAGINA ? [] : trozos.filter(({ flota }) => flota).map(medir);
  if (flotan.length === 0) return [trozos, []];
  const signos = trozos.filter(({ str }) => str.trim()).map(medir);
  const conLoSuyo = flotan.flatMap((numero) => {
    const { x, y, tam } = numero;
    const delante = signos.filter((otro) => otro.x < x && Math.abs(otro.y - y) < A_SU_ALTURA * tam);
    return delante[0] ? [{ numero, suyo: delante.reduce((uno, otro) => (otro.fin > uno.fin ? otro : uno)) }] : [];
  });
  if (conLoSuyo.some(({ suyo }) => suyo.trozos[0]!.cuerpo === undefined)) return [trozos, []];
  const numeros = conLoSuyo
    .filter(({ numero, suyo }) => suyo.fin < numero.x - HUECO * numero.tam)
    .map(({ numero, suyo }) => ({ numero: numero.trozos[0]!, finDeSuEcuacion: suyo.fin }));
  const apartados = new Set(numeros.map(({ numero }) => numero));
  return [trozos.filter((trozo) => !apartados.has(trozo)), numeros];
}

/** Cada número, detrás del primer renglón de su ecuación, que puede quedar más abajo que él. */
export function numerarEcuaciones(
  lineas: readonly LineaDePdf[],
  numeros: readonly NumeroFlotante<LineaDePdf>[],
): readonly LineaDePdf[] {
  const numeradas = [...lineas];
  for (const { numero, finDeSuEcuacion } of numeros) {
    const { y, tam } = numero;
    const debajo = numeradas.filter((linea) => linea.y < y + A_SU_ALTURA * tam);
    const suyas = debajo.filter(({ x, fin }) => x < finDeSuEcuacion && fin > finDeSuEcuacion - tam);
    const suya = suyas.reduce<LineaDePdf | null>((una, otra) => (una && una.y >= otra.y ? una : otra), null);
    if (suya) numeradas[numeradas.indexOf(suya)] = { ...seguidas(suya, numero), fin: suya.fin, esDeIndice: true };
    else numeradas.splice(debajo[0] ? numeradas.indexOf(debajo[0]) : numeradas.length, 0, numero);
  }
  return numeradas;
}
