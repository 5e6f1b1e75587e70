import { porConstruir } from "../canal.ts";

export const jugar = {
  empezar: porConstruir("jugar:empezar"),
  responder: porConstruir("jugar:responder"),
  terminar: porConstruir("jugar:terminar"),
  cuantasHay: porConstruir("jugar:cuantas-hay"),
  queSePuede: porConstruir("jugar:que-se-puede"),
  historial: porConstruir("jugar:historial"),
};
