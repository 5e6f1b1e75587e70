import { porConstruir } from "../canal.ts";

export const datos = {
  exportar: porConstruir("datos:exportar"),
  queSeBorra: porConstruir("datos:que-se-borra"),
  borrarTodo: porConstruir("datos:borrar-todo"),
};
