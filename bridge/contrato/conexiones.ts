import type { ClaveDeServicio } from "../../comun/servicios.ts";
import { aviso, porConstruir } from "../canal.ts";

/** Una conexión que sólo el estudiante puede arreglar: caducó la sesión, no vale el testigo o falta permiso. */
export interface AvisoDeServicio {
  readonly cual: ClaveDeServicio;
  readonly clase: "sesion" | "token" | "permiso";
  readonly motivo: string;
  readonly desde: string;
  readonly ultimo: string;
  /** Fallos seguidos de esta clase. */
  readonly intentos: number;
  readonly visto: boolean;
}

export const conexiones = {
  parte: porConstruir("conexiones:parte"),
  avisos: porConstruir("conexiones:avisos"),
  visto: porConstruir("conexiones:visto"),
  alCambiar: aviso("conexiones:cambian"),
};
