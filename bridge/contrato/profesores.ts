import { porConstruir } from "../canal.ts";

export const profesores = {
  listar: porConstruir("profesores:listar"),
  obtener: porConstruir("profesores:obtener"),
  crear: porConstruir("profesores:crear"),
  actualizar: porConstruir("profesores:actualizar"),
  eliminar: porConstruir("profesores:eliminar"),
  enUso: porConstruir("profesores:en-uso"),
};
