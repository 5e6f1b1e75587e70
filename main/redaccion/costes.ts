import { costeEnCentimos, modeloDeLaFuncion, type PeticionIa } from "../ia/index.ts";

/** En español, un token son unos cuatro caracteres. */
export const tokensDe = (caracteres: number): number => Math.ceil(caracteres / 4);

/** Lo que suele costar una llamada, en céntimos; lo más que puede costar lo dice `estimarCoste`. */
export const costeProbable = (funcion: PeticionIa["funcion"], entrada: number, salida: number): number =>
  costeEnCentimos(modeloDeLaFuncion(funcion).modelo, { entrada, salida, cacheLectura: 0, cacheEscritura: 0 });

export const sumar = (numeros: readonly number[]): number => numeros.reduce((suma, numero) => suma + numero, 0);
