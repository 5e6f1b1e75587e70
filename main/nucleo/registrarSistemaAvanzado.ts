import { sistema } from "../../bridge/contrato/sistema.ts";
import {
  colaEntera,
  contarBusqueda,
  contarBusquedaDePreguntas,
  reconstruirBusqueda,
  ultimosFallos,
} from "../biblioteca/index.ts";
import { registrarCanal } from "./canales.ts";

export function registrarSistemaAvanzado(): void {
  registrarCanal(sistema.avanzado, () => ({
    cola: colaEntera(),
    fallos: ultimosFallos(),
    indice: { ...contarBusqueda(), preguntas: contarBusquedaDePreguntas() },
  }));
  registrarCanal(sistema.rehacerElIndice, reconstruirBusqueda);
}
