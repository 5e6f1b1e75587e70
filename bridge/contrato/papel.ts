import { porConstruir } from "../canal.ts";

export const papel = {
  guardar: porConstruir("papel:guardar"),
  exportarMapa: porConstruir("papel:exportar-mapa"),
};
