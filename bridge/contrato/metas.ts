import { porConstruir } from "../canal.ts";

export const metas = {
  enMarcha: porConstruir("metas:en-marcha"),
  conseguidas: porConstruir("metas:conseguidas"),
  archivadas: porConstruir("metas:archivadas"),
  crear: porConstruir("metas:crear"),
  actualizar: porConstruir("metas:actualizar"),
  apuntar: porConstruir("metas:apuntar"),
  archivar: porConstruir("metas:archivar"),
  reabrir: porConstruir("metas:reabrir"),
  eliminar: porConstruir("metas:eliminar"),
};
