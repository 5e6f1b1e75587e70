import type { Mensaje } from "../../bridge/canal.ts";
import { ventana } from "../../bridge/contrato/ventana.ts";
import type { Pagina } from "../anfitrion/index.ts";

const ATIENDEN: readonly (readonly [Mensaje, (pagina: Pagina) => Promise<void>])[] = [
  [ventana.minimizar, (pagina) => pagina.minimizar()],
  [ventana.maximizar, (pagina) => pagina.alternarMaximizada()],
  [ventana.cerrar, (pagina) => pagina.cerrar()],
];

/** Los mensajes de ventana no esperan respuesta y valen también con la aplicación bloqueada. */
export function atenderMensaje(canal: string, pagina: Pagina): void {
  const [, atender] = ATIENDEN.find(([mensaje]) => mensaje.nombre === canal) ?? [];
  atender?.(pagina).catch((fallo: unknown) => console.error(`[ipc] ${canal} falló:`, fallo));
}
