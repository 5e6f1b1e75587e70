import { aviso, porConstruir } from "../canal.ts";

export const audio = {
  guion: porConstruir("audio:guion"),
  estado: porConstruir("audio:estado"),
  poner: porConstruir("audio:poner"),
  mandar: porConstruir("audio:mandar"),
  irAlTramo: porConstruir("audio:tramo"),
  ponerVelocidad: porConstruir("audio:velocidad"),
  guardar: porConstruir("audio:guardar"),
  alCambiar: aviso("audio:cambia"),
};
