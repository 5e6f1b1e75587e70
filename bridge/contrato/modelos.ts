import { porConstruir } from "../canal.ts";

export const modelos = {
  listar: porConstruir("modelos:listar"),
  crear: porConstruir("modelos:crear"),
  editar: porConstruir("modelos:editar"),
  borrar: porConstruir("modelos:borrar"),
};
