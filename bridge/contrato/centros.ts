import { porConstruir } from "../canal.ts";

export const centros = {
  listar: porConstruir("centros:listar"),
  crear: porConstruir("centros:crear"),
};
