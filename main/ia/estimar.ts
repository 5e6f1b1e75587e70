import type { FuncionIa } from "../../comun/inteligencia/funciones.ts";
import { loQueSueleEscribir } from "./gasto.ts";
import { limiteDeSalida } from "./llamada.ts";
import type { PeticionIa } from "./peticion.ts";
import { costeEnCentimos } from "./precios.ts";
import { proveedorActual } from "./proveedores.ts";
import { modeloDeLaFuncion } from "./rutas.ts";

const CARACTERES_POR_TOKEN = 2;
const TOKENS_FIJOS = 500;

interface TamanoDePeticion {
  readonly funcion: FuncionIa;
  /** Los de las instrucciones y todos los bloques. */
  readonly caracteres: number;
  readonly maxTokens?: number | undefined;
  /** Tokens de entrada que aún no se conocen: lo que escriba la llamada anterior, por ejemplo. */
  readonly tokensDeMas?: number;
}

/** Céntimos que costará como mucho: nada sale de la caché y el modelo escribe hasta su límite. */
export function estimarPorTamano({ funcion, caracteres, maxTokens, tokensDeMas = 0 }: TamanoDePeticion): number {
  const proveedor = proveedorActual();
  const { modelo } = modeloDeLaFuncion(funcion, proveedor);
  const mandado = Math.ceil(caracteres / CARACTERES_POR_TOKEN) + TOKENS_FIJOS + tokensDeMas;
  const salida = limiteDeSalida(proveedor, modelo, maxTokens);
  return costeEnCentimos(modelo, { entrada: 0, salida, cacheLectura: 0, cacheEscritura: mandado }, proveedor);
}

/** En español, un token son de tres a cuatro caracteres. */
export const tokensDe = (caracteres: number): number => Math.ceil(caracteres / 3.6);

/** Céntimos que suele costar una llamada, con los tokens que entran y los que salen. */
export const costeProbable = (funcion: FuncionIa, entrada: number, salida: number): number =>
  costeEnCentimos(modeloDeLaFuncion(funcion).modelo, { entrada, salida, cacheLectura: 0, cacheEscritura: 0 });

/**
 * Para lo que escribe más cuanto más lee. `deFabrica` son los tokens que se le suponen mientras no se ha hecho unas cuantas
 * veces: cada modelo piensa lo suyo antes de escribir, y eso también se paga.
 */
export function costeSegunLoDeAntes(funcion: FuncionIa, entrada: number, deFabrica: number, comoMucho: number): number {
  const porToken = loQueSueleEscribir(funcion, modeloDeLaFuncion(funcion).modelo);
  const salida = porToken === null ? deFabrica : Math.ceil(porToken * entrada);
  return costeProbable(funcion, entrada, Math.min(comoMucho, salida));
}

export const estimarCoste = (peticion: PeticionIa, tokensDeMas = 0): number =>
  estimarPorTamano({ ...peticion, caracteres: contarCaracteres(peticion), tokensDeMas });

/** Lo que se manda: las instrucciones y todos los bloques. */
export const contarCaracteres = ({ sistema, bloques }: PeticionIa): number =>
  bloques.reduce((suma, { texto }) => suma + texto.length, sistema.length);
