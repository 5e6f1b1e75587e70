import { porConstruir } from "../canal.ts";

export const perfil = {
  foto: porConstruir("perfil:foto"),
  elegirFoto: porConstruir("perfil:elegir-foto"),
  quitarFoto: porConstruir("perfil:quitar-foto"),
};
