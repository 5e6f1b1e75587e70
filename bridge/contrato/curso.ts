import { porConstruir } from "../canal.ts";

export const curso = {
  elegir: porConstruir("curso:elegir"),
  importar: porConstruir("curso:importar"),
};
