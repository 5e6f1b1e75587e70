import { porConstruir } from "../canal.ts";

export const temas = {
  listar: porConstruir("temas:listar"),
  crear: porConstruir("temas:crear"),
  actualizar: porConstruir("temas:actualizar"),
  estadoRama: porConstruir("temas:estado-rama"),
  reordenar: porConstruir("temas:reordenar"),
  importar: porConstruir("temas:importar"),
  eliminar: porConstruir("temas:eliminar"),
};
