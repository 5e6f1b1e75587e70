import { porConstruir } from "../canal.ts";

export const ajustes = {
  escribir: porConstruir("ajustes:escribir"),
  escribirVarios: porConstruir("ajustes:escribir-varios"),
  todos: porConstruir("ajustes:todos"),
};
