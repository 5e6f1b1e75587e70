import { porConstruir } from "../canal.ts";

export const avisos = {
  estado: porConstruir("avisos:estado"),
  poner: porConstruir("avisos:poner"),
};
