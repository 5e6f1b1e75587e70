import { aviso, porConstruir } from "../canal.ts";

export const sesion = {
  enMarcha: porConstruir("sesion:en-marcha"),
  empezar: porConstruir("sesion:empezar"),
  parar: porConstruir("sesion:parar"),
  cambiarAsignatura: porConstruir("sesion:cambiar-asignatura"),
  alCambiar: aviso("sesiones:cambian"),
};
