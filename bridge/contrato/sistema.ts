import { porConstruir } from "../canal.ts";

export const sistema = {
  estado: porConstruir("sistema:estado"),
  abrirCarpetaDatos: porConstruir("sistema:abrir-carpeta"),
  avanzado: porConstruir("sistema:avanzado"),
  rehacerElIndice: porConstruir("sistema:rehacer-indice"),
};
