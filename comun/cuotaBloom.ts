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
  if (!entero(comprenderMin, 99) || !entero(aplicarOMasMin, 99)) return "Cada mínimo va de 0 a 99, sin decimales.";
  if (Number(comprenderMin) + Number(aplicarOMasMin) > 100) {
    return "Los dos mínimos suman más de 100 %: ningún lote podría cumplirlos.";
  }
  return null;
}
