import { porConstruir } from "../canal.ts";

export const glosario = {
  listar: porConstruir("glosario:listar"),
  cuantoCuesta: porConstruir("glosario:cuanto-cuesta"),
  completar: porConstruir("glosario:completar"),
};
