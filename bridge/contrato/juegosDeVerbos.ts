import { porConstruir } from "../canal.ts";

export const juegosDeVerbos = {
  queSePuede: porConstruir("jugar-verbos:que-se-puede"),
  empezar: porConstruir("jugar-verbos:empezar"),
  responder: porConstruir("jugar-verbos:responder"),
  solucion: porConstruir("jugar-verbos:solucion"),
  apartado: porConstruir("jugar-verbos:apartado"),
};
