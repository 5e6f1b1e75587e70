import { conexiones } from "../../bridge/contrato/conexiones.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { avisosDeConexion, marcarAvisoVisto } from "./avisosDeConexion.ts";
import { estadoDeLasConexiones } from "./estadoDeLasConexiones.ts";
import { parteDeConexiones } from "./parteDeConexiones.ts";

export function registrarConexiones(): void {
  registrarCanal(conexiones.parte, () => estadoDeLasConexiones(parteDeConexiones()));
  registrarCanal(conexiones.avisos, avisosDeConexion);
  registrarCanal(conexiones.visto, (_emisor, servicio) => marcarAvisoVisto(servicio));
}
