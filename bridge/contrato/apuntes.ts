import { porConstruir } from "../canal.ts";

export const apuntes = {
  deFuente: porConstruir("apuntes:de-fuente"),
  deAsignatura: porConstruir("apuntes:de-asignatura"),
  obtener: porConstruir("apuntes:obtener"),
  hacer: porConstruir("apuntes:hacer"),
  esquema: porConstruir("apuntes:esquema"),
  estimar: porConstruir("apuntes:estimar"),
  estimarEsquema: porConstruir("apuntes:estimar-esquema"),
  guardar: porConstruir("apuntes:guardar"),
  exportarMd: porConstruir("apuntes:exportar-md"),
  eliminar: porConstruir("apuntes:eliminar"),
};
