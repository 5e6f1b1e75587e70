import { porConstruir } from "../canal.ts";

export const busqueda = {
  buscar: porConstruir("busqueda:buscar"),
};
