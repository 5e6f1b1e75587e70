import { leerObjeto } from "../objetos.ts";

/** De lo más fácil a lo más difícil. */
export const NIVELES_BLOOM = ["recordar", "comprender", "aplicar", "analizar", "evaluar", "crear"] as const;
export type NivelBloom = (typeof NIVELES_BLOOM)[number];
/** Los niveles de «aplicar» para arriba cuentan juntos. */
export type GrupoBloom = "recordar" | "comprender" | "aplicar_o_mas";
/** Los que se pueden pedir aparte cuando un lote se queda corto. */
export const GRUPOS_DE_REFUERZO = ["comprender", "aplicar_o_mas"] as const;
export type GrupoDeRefuerzo = (typeof GRUPOS_DE_REFUERZO)[number];

export const PREGUNTAS_MINIMAS = 3;
export const PREGUNTAS_MAXIMAS = 30;

/** Qué parte de un lote de preguntas puede o debe ser de cada nivel, en tantos por ciento enteros. */
export interface CuotaBloom {
  readonly recordarMax: number;
  readonly comprenderMin: number;
  readonly aplicarOMasMin: number;
  /** El refuerzo de un solo grupo: todas las preguntas tienen que ser suyas. */
  readonly todasDelLote?: true;
}

/** Cómo ha salido un lote de un grupo de niveles. */
export interface LineaDeCuota {
  readonly grupo: GrupoBloom;
  readonly cuantas: number;
  /** De 0 a 1, entre las que dicen su nivel. */
  readonly parte: number;
  readonly tipo: "max" | "min";
  readonly limite: number;
  readonly cumple: boolean;
  /** Cuántas preguntas sobran o faltan; 0 si cumple. */
  readonly desvio: number;
}

export interface ComprobacionDeCuota {
  readonly cuota: CuotaBloom;
  readonly miradas: number;
  readonly conNivel: number;
  /** Nada cuando ninguna pregunta dice su nivel. */
  readonly cumple: boolean | null;
  readonly lineas: readonly LineaDeCuota[];
}

const entero = (valor: unknown, maximo: number) =>
  Number.isInteger(valor) && (valor as number) >= 0 && (valor as number) <= maximo;

/** La frase de lo primero que está mal, o nada. */
export function validarCuotaBloom(cuota: { readonly [C in keyof CuotaBloom]?: unknown }): string | null {
  const { recordarMax, comprenderMin, aplicarOMasMin } = cuota;
  if (!entero(recordarMax, 100)) return "El máximo de recordar va de 0 a 100, sin decimales.";
  if (!entero(comprenderMin, MINIMO_MAS_ALTO) || !entero(aplicarOMasMin, MINIMO_MAS_ALTO)) {
    return "Cada mínimo va de 0 a 99, sin decimales.";
  }
  if (Number(comprenderMin) + Number(aplicarOMasMin) > 100) {
    return "Los dos mínimos suman más de 100 %: ningún lote podría cumplirlos.";
  }
  return null;
}

/** La que vale mientras el estudiante no elija otra. */
export const CUOTA_BLOOM_DE_FABRICA: CuotaBloom = { recordarMax: 40, comprenderMin: 20, aplicarOMasMin: 25 };

/** Un mínimo de 100 no dejaría sitio para el otro. */
const MINIMO_MAS_ALTO = 99;

/** Lee el ajuste «preguntas_cuota_bloom»; si algo no vale, vuelve a la de fábrica entera. */
export function leerCuotaBloom(texto: string | null): CuotaBloom {
  const { recordarMax, comprenderMin, aplicarOMasMin } = leerObjeto(texto);
  // Hubo un tiempo en que un mínimo podía ser de 100.
  const minimo = (valor: unknown) => (valor === 100 ? MINIMO_MAS_ALTO : valor);
  const cuota = { recordarMax, comprenderMin: minimo(comprenderMin), aplicarOMasMin: minimo(aplicarOMasMin) };
  return validarCuotaBloom(cuota) === null ? (cuota as CuotaBloom) : CUOTA_BLOOM_DE_FABRICA;
}

/** Las mismas cifras en preguntas, para un lote de tantas. */
export function cuotaDelLote({ recordarMax, comprenderMin, aplicarOMasMin }: CuotaBloom, cuantas: number): CuotaBloom {
  const total = Math.max(0, Math.floor(cuantas));
  const aplicar = Math.min(total, Math.ceil((aplicarOMasMin * total) / 100));
  return {
    recordarMax: Math.floor((recordarMax * total) / 100),
    comprenderMin: Math.min(Math.ceil((comprenderMin * total) / 100), total - aplicar),
    aplicarOMasMin: aplicar,
  };
}

/** La cuota de un lote que sólo trae lo que faltó en otro. */
export function cuotaDeRefuerzo(grupos: readonly GrupoDeRefuerzo[]): CuotaBloom {
  const pedidos = GRUPOS_DE_REFUERZO.filter((grupo) => grupos.includes(grupo));
  const minimo = (grupo: GrupoDeRefuerzo) => {
    if (!pedidos.includes(grupo)) return 0;
    return pedidos.length === 1 ? MINIMO_MAS_ALTO : 33;
  };
  return {
    recordarMax: 0,
    comprenderMin: minimo("comprender"),
    aplicarOMasMin: minimo("aplicar_o_mas"),
    ...(pedidos.length === 1 && { todasDelLote: true }),
  };
}

const grupoBloom = (nivel: NivelBloom): GrupoBloom =>
  nivel === "recordar" || nivel === "comprender" ? nivel : "aplicar_o_mas";

/** Compara un lote con su cuota; las preguntas que no dicen su nivel no cuentan. */
export function comprobarCuotaBloom(niveles: readonly (NivelBloom | null)[], cuota: CuotaBloom): ComprobacionDeCuota {
  const grupos = niveles.flatMap((nivel) => (nivel === null ? [] : [grupoBloom(nivel)]));
  const conNivel = grupos.length;
  const linea = (grupo: GrupoBloom, tipo: "max" | "min", limite: number): LineaDeCuota => {
    const cuantas = grupos.filter((otro) => otro === grupo).length;
    const desvio =
      tipo === "min" && limite > 0 && cuota.todasDelLote
        ? conNivel - cuantas
        : desvioDeLaParte(tipo, cuantas, conNivel, limite);
    const parte = conNivel === 0 ? 0 : cuantas / conNivel;
    return { grupo, cuantas, parte, tipo, limite, cumple: desvio === 0, desvio };
  };
  const lineas = [
    linea("recordar", "max", cuota.recordarMax),
    linea("comprender", "min", cuota.comprenderMin),
    linea("aplicar_o_mas", "min", cuota.aplicarOMasMin),
  ];
  const cumple = conNivel === 0 ? null : lineas.every((una) => una.cumple);
  return { cuota, miradas: niveles.length, conNivel, cumple, lineas };
}

/** Quitar o añadir una pregunta también cambia el total: por eso no basta con restar. Con enteros sale exacto. */
function desvioDeLaParte(tipo: "max" | "min", cuantas: number, total: number, limite: number): number {
  const pasado = (cuantas * 100 - limite * total) * (tipo === "max" ? 1 : -1);
  return pasado <= 0 ? 0 : Math.ceil(pasado / (100 - limite));
}
