import { porConstruir } from "../canal.ts";

export const asignaturas = {
  listar: porConstruir("asignaturas:listar"),
  obtener: porConstruir("asignaturas:obtener"),
  crear: porConstruir("asignaturas:crear"),
  actualizar: porConstruir("asignaturas:actualizar"),
  eliminar: porConstruir("asignaturas:eliminar"),
  dependencias: porConstruir("asignaturas:dependencias"),
  colores: porConstruir("asignaturas:colores"),
  prediccion: porConstruir("asignaturas:prediccion"),
  prevision: porConstruir("asignaturas:prevision"),
  estimarPrevision: porConstruir("asignaturas:estimar-prevision"),
  prever: porConstruir("asignaturas:prever"),
  previsionSola: porConstruir("asignaturas:prevision-sola"),
  previsionesSolas: porConstruir("asignaturas:previsiones-solas"),
  resumen: porConstruir("asignaturas:resumen"),
};
