import { porConstruir } from "../canal.ts";

export const catalogo = {
  listar: porConstruir("catalogo:listar"),
  modelos: porConstruir("catalogo:modelos"),
  aplicar: porConstruir("catalogo:aplicar"),
};
