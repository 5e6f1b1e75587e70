import { ventana } from "../../bridge/contrato/ventana.ts";
import type { Pagina } from "../anfitrion/index.ts";

const ORDENES: Readonly<Record<string, (pagina: Pagina) => Promise<void>>> = {
  [ventana.minimizar.nombre]: (pagina) => pagina.minimizar(),
  [ventana.maximizar.nombre]: (pagina) => pagina.alternarMaximizada(),
  [ventana.cerrar.nombre]: (pagina) => pagina.cerrar(),
};

/** Los botones de la ventana no esperan respuesta y valen también con la aplicación bloqueada. */
export function atenderMensaje(canal: string, emisor: Pagina): void {
  ORDENES[canal]?.(emisor).catch((fallo: unknown) => console.error(`[ipc] ${canal} falló:`, fallo));
}
