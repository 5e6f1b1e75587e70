import { leerObjeto } from "../objetos.ts";

/** Qué parte de un lote de preguntas puede o debe ser de cada nivel, en tantos por ciento enteros. */
export interface CuotaBloom {
  readonly recordarMax: number;
  readonly comprenderMin: number;
  readonly aplicarOMasMin: number;
}

const entero = (valor: unknown, maximo: number) =>
  Number.isInteger(valor) && (valor as number) >= 0 && (valor as number) <= maximo;

/** La frase de lo primero que está mal, o nada. */
export function validarCuotaBloom(cuota: { readonly [C in keyof CuotaBloom]?: unknown }): string | null {
  const { recordarMax, comprenderMin, aplicarOMasMin } = cuota;
  if (!entero(recordarMax, 100)) return "El máximo de recordar va de 0 a 100, sin decimales.";
  if (!entero(comprenderMin, MINIMO_MAS_ALTO) || !entero(aplicarOMasMin, MINIMO_MAS_ALTO))
    return "Cada mínimo va de 0 a 99, sin decimales.";
  if (Number(comprenderMin) + Number(aplicarOMasMin) > 100) {
    return "Los dos mínimos suman más de 100 %: ningún lote podría cumplirlos.";
  }
  return null;
}

/** La que vale mientras el estudiante no elija otra. */
const CUOTA_BLOOM_DE_FABRICA: CuotaBloom = { recordarMax: 40, comprenderMin: 20, aplicarOMasMin: 25 };

const MINIMO_MAS_ALTO = 99;

/** Lee el ajuste «preguntas_cuota_bloom»; si algo no vale, vuelve a la de fábrica entera. */
export function leerCuotaBloom(texto: string | null): CuotaBloom {
  const { recordarMax, comprenderMin, aplicarOMasMin } = leerObjeto(texto);
  // Hubo un tiempo en que un mínimo podía ser de 100.
  const minimo = (valor: unknown) => (valor === 100 ? MINIMO_MAS_ALTO : valor);
  const cuota = { recordarMax, comprenderMin: minimo(comprenderMin), aplicarOMasMin: minimo(aplicarOMasMin) };
  return validarCuotaBloom(cuota) === null ? (cuota as CuotaBloom) : CUOTA_BLOOM_DE_FABRICA;
}
