import { aviso, porConstruir } from "../canal.ts";

export const plaud = {
  estado: porConstruir("plaud:estado"),
  instalar: porConstruir("plaud:instalar"),
  entrar: porConstruir("plaud:entrar"),
  activar: porConstruir("plaud:activar"),
  minutos: porConstruir("plaud:minutos"),
  sondear: porConstruir("plaud:sondear"),
  alLlegar: aviso("plaud:nuevas"),
};
