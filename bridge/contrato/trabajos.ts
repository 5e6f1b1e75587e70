import { aviso, porConstruir } from "../canal.ts";

export const trabajos = {
  cola: porConstruir("trabajos:cola"),
  carga: porConstruir("trabajos:carga"),
  reintentar: porConstruir("trabajos:reintentar"),
  descartar: porConstruir("trabajos:descartar"),
  alCambiar: aviso("trabajos:cambian"),
};
