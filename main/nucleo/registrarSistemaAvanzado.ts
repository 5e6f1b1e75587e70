import { sistema } from "../../bridge/contrato/sistema.ts";
import { reconstruirBusqueda } from "../biblioteca/index.ts";
import { registrarCanal } from "./canales.ts";

export function registrarSistemaAvanzado(): void {
  registrarCanal(sistema.rehacerElIndice, reconstruirBusqueda);
}
