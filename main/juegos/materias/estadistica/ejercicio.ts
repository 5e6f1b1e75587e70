import type { DatoOHueco, Rama } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import type { CasillaNumerica } from "../../../../comun/numeros/casilla.ts";
import { escribirCifra } from "../../../../comun/numeros/escribirCifra.ts";
import {
  decimalesExactos,
  decimalesNecesarios,
  type Fraccion,
  fraccion,
  multiplicarFracciones,
  redondear,
  textoDeFraccion,
  valorDeFraccion,
} from "../fracciones.ts";

/** Detrás de la frase que pone en situación: nadie tiene que tomarlos por una estadística de verdad. */
export const NOTA_DE_DATOS = "Datos de un ejercicio, no reales.";
export const NOTA_ENTRE_PARENTESIS = "(datos de un ejercicio, no reales)";

/** Un ejercicio con su solución, que no sale del núcleo hasta que se contesta. */
export type EjercicioDeEstadistica = {
  readonly seccion: string;
  /** En Markdown, como el detalle. */
  readonly enunciado: string;
  readonly casillas: readonly CasillaNumerica[];
  readonly loCorrecto: string;
  readonly detalle: string;
  readonly fuentes: readonly string[];
} & (
  | {
      readonly forma: "tabla";
      readonly cabecera: readonly string[];
      readonly filas: readonly (readonly DatoOHueco[])[];
      readonly debajo: readonly number[];
    }
  | { readonly forma: "numeros"; readonly contexto: string | null }
  | {
      readonly forma: "fila";
      readonly cabecera: readonly string[];
      readonly filas: readonly (readonly string[])[];
      readonly pideFila: string;
      readonly afirmacion: string | null;
      readonly filaBuena: number;
      readonly cierto: boolean | null;
    }
  | { readonly forma: "arbol-probabilidad"; readonly ramas: readonly Rama[]; readonly debajo: readonly number[] }
  | {
      readonly forma: "clasificar";
      readonly situacion: string;
      readonly tipos: readonly string[];
      readonly graficos: readonly string[];
      readonly tipoBueno: number;
      readonly graficosBuenos: readonly number[];
    }
);

interface ComoSeEscribe {
  readonly dec?: number;
  /** La cifra buena es la propia fracción. */
  readonly fraccion?: boolean;
  readonly porcentaje?: boolean;
  /** Lo que le sale a la corrección, que redondea a medio camino. */
  readonly correccion?: number;
  /** Lo que da otra fórmula habitual. */
  readonly alternativa?: number;
  readonly equivocaciones?: readonly number[];
}

/** Un resultado que se pide, con la cifra como la escribiría la corrección del examen. */
export function casillaNumerica(etiqueta: string, valor: Fraccion | number, como: ComoSeEscribe = {}): CasillaNumerica {
  const { dec = 2, alternativa, equivocaciones = [] } = como;
  const exacto = typeof valor === "number" ? valor : valorDeFraccion(valor);
  const malas = equivocaciones.filter(Number.isFinite);
  return {
    etiqueta,
    exacto,
    ...escribirLaOficial(valor, exacto, dec, como),
    decimales: como.fraccion ? 4 : dec,
    ...(alternativa !== undefined && redondear(alternativa, dec) !== redondear(exacto, dec) && { alternativa }),
    ...(malas.length > 0 && { equivocaciones: malas }),
  };
}

function escribirLaOficial(
  valor: Fraccion | number,
  exacto: number,
  dec: number,
  { fraccion: enFraccion, porcentaje, correccion }: ComoSeEscribe,
): Pick<CasillaNumerica, "oficial" | "aviso"> {
  if (enFraccion && typeof valor !== "number") return { oficial: textoDeFraccion(valor), aviso: null };
  const [factor, signo] = porcentaje ? [100, " %"] : [1, ""];
  if (correccion !== undefined && redondear(correccion * factor, dec) !== redondear(exacto * factor, dec)) {
    return { oficial: escribirCifra(redondear(correccion * factor, dec), dec) + signo, aviso: "redondeo" };
  }
  const suyos =
    typeof valor === "number"
      ? decimalesNecesarios(valor * factor)
      : decimalesExactos(multiplicarFracciones(valor, fraccion(factor)));
  const cifra =
    suyos !== null && suyos <= dec
      ? escribirCifra(exacto * factor, suyos)
      : escribirCifra(redondear(exacto * factor, dec), dec);
  return { oficial: cifra + signo, aviso: null };
}

/** Que dos cifras se vean iguales con esos decimales: entonces no se sabría cuál se ha contestado. */
export const coinciden = (a: number, b: number, decimales = 2): boolean =>
  redondear(a, decimales) === redondear(b, decimales);

/** Tan cerca que son el mismo número. */
export const esElMismoNumero = (a: number, b: number): boolean => Math.abs(a - b) < 1e-9;

export const listarLoCorrecto = (casillas: readonly CasillaNumerica[]): string =>
  casillas.map(({ etiqueta, oficial }) => `${etiqueta}: ${oficial}`).join("; ");
