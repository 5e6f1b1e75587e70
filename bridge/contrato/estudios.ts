import { porConstruir } from "../canal.ts";

export const estudios = {
  listar: porConstruir("estudios:listar"),
  activo: porConstruir("estudios:activo"),
  activar: porConstruir("estudios:activar"),
  crear: porConstruir("estudios:crear"),
  actualizar: porConstruir("estudios:actualizar"),
  resumen: porConstruir("estudios:resumen"),
  cerrar: porConstruir("estudios:cerrar"),
  reabrir: porConstruir("estudios:reabrir"),
  traspasoPrevio: porConstruir("estudios:traspaso-previo"),
  traspasar: porConstruir("estudios:traspasar"),
  estadoDelBanco: porConstruir("estudios:estado-del-banco"),
  ajustesDeEstudio: porConstruir("estudios:ajustes-de-estudio"),
  queSeLleva: porConstruir("estudios:que-se-lleva"),
  eliminar: porConstruir("estudios:eliminar"),
};

export const cuentaAtras = porConstruir("estudios:cuenta-atras");
