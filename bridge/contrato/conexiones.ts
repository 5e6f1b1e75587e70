import { aviso, porConstruir } from "../canal.ts";

export const conexiones = {
  parte: porConstruir("conexiones:parte"),
  avisos: porConstruir("conexiones:avisos"),
  visto: porConstruir("conexiones:visto"),
  alCambiar: aviso("conexiones:cambian"),
};
