import { porConstruir } from "../canal.ts";

export const rumbo = {
  ver: porConstruir("rumbo:ver"),
  anteriores: porConstruir("rumbo:anteriores"),
  activar: porConstruir("rumbo:activar"),
  etapas: porConstruir("rumbo:etapas"),
  orientar: porConstruir("rumbo:orientar"),
  crear: porConstruir("rumbo:crear"),
  borrar: porConstruir("rumbo:borrar"),
  hitoEditar: porConstruir("rumbo:hito-editar"),
  hitoAnadir: porConstruir("rumbo:hito-anadir"),
  hitoBorrar: porConstruir("rumbo:hito-borrar"),
  hitoEnlazar: porConstruir("rumbo:hito-enlazar"),
};
