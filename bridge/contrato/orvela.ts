import { porConstruir } from "../canal.ts";

export const orvela = {
  conversaciones: porConstruir("orvela:conversaciones"),
  mensajes: porConstruir("orvela:mensajes"),
  nueva: porConstruir("orvela:nueva"),
  borrar: porConstruir("orvela:borrar"),
  cuantoHistorial: porConstruir("orvela:cuanto-historial"),
  borrarTodoElHistorial: porConstruir("orvela:borrar-historial"),
  contexto: porConstruir("orvela:contexto"),
  asignar: porConstruir("orvela:asignar"),
  cita: porConstruir("orvela:cita"),
  preguntar: porConstruir("orvela:preguntar"),
  confirmar: porConstruir("orvela:confirmar"),
  descartar: porConstruir("orvela:descartar"),
};
