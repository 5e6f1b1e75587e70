import { porConstruir } from "../canal.ts";

export const ejemplo = {
  estado: porConstruir("ejemplo:estado"),
  ver: porConstruir("ejemplo:ver"),
  borrar: porConstruir("ejemplo:borrar"),
};
