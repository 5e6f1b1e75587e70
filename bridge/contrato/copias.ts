import { aviso, porConstruir } from "../canal.ts";

export const copias = {
  listar: porConstruir("copias:listar"),
  mirar: porConstruir("copias:mirar"),
  elegir: porConstruir("copias:elegir"),
  restaurar: porConstruir("copias:restaurar"),
  cifrado: porConstruir("copias:cifrado"),
  ponerFrase: porConstruir("copias:poner-frase"),
  quitarFrase: porConstruir("copias:quitar-frase"),
  comprobarFrase: porConstruir("copias:comprobar-frase"),
  /** No ha salido la copia de la semana; lleva la frase que lo explica. */
  alFallar: aviso<string>("copias:fallo"),
};
