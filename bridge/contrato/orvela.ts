import type { TipoDeCita } from "../../comun/texto/citas.ts";
import { porConstruir } from "../canal.ts";
import { exigirId, sinComprobar } from "../comprobadores.ts";

/** Adónde hay que ir para ver lo citado, o por qué ya no se puede. */
export type SitioDeLaCita =
  | { readonly fuenteId: number; readonly apunteId: number | null }
  | { readonly motivo: string };

export const orvela = {
  conversaciones: porConstruir("orvela:conversaciones"),
  mensajes: porConstruir("orvela:mensajes"),
  nueva: porConstruir("orvela:nueva"),
  borrar: porConstruir("orvela:borrar"),
  cuantoHistorial: porConstruir("orvela:cuanto-historial"),
  borrarTodoElHistorial: porConstruir("orvela:borrar-historial"),
  contexto: porConstruir("orvela:contexto"),
  asignar: porConstruir("orvela:asignar"),
  cita: porConstruir<(tipo: TipoDeCita, id: number) => SitioDeLaCita>("orvela:cita", sinComprobar, exigirId("Cita")),
  preguntar: porConstruir("orvela:preguntar"),
  confirmar: porConstruir("orvela:confirmar"),
  descartar: porConstruir("orvela:descartar"),
};
