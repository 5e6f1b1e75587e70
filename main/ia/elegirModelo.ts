import type { ProveedorIa, RutaIa } from "../../bridge/contrato/ia.ts";
import type { FuncionIa } from "../../comun/inteligencia/funciones.ts";
import { gastoDelMes, topeMensual } from "./gasto.ts";
import { modeloDe } from "./modelos.ts";
import { modeloDeLaFuncion } from "./rutas.ts";

export interface Eleccion extends Pick<RutaIa, "modelo" | "esfuerzo"> {
  readonly proveedor: ProveedorIa;
  /** El que le toca a la función mientras no se llegue al tope. */
  readonly modeloDeSiempre: string;
  readonly barato: string;
  /** El tope del mes la manda al barato. */
  readonly degradado: boolean;
  readonly gastadoCentimos: number;
  readonly topeCentimos: number;
}

/** Con qué modelo se hace ahora mismo una función. Al llegar al tope no se para: se sigue con el barato. */
export function elegirModelo(funcion: FuncionIa, proveedor: ProveedorIa): Eleccion {
  const { modelo: modeloDeSiempre, esfuerzo } = modeloDeLaFuncion(funcion, proveedor);
  const barato = modeloDe(proveedor, "rapido");
  const gastadoCentimos = gastoDelMes();
  const topeCentimos = topeMensual();
  const degradado = proveedor.clave !== "ollama" && gastadoCentimos >= topeCentimos && modeloDeSiempre !== barato;
  const conQue = degradado ? { modelo: barato, esfuerzo: "low" as const } : { modelo: modeloDeSiempre, esfuerzo };
  return { ...conQue, proveedor, modeloDeSiempre, barato, degradado, gastadoCentimos, topeCentimos };
}
