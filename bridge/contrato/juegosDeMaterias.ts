import { porConstruir } from "../canal.ts";

export const juegosDeMaterias = {
  queSePuede: porConstruir("jugar-materia:que-se-puede"),
  empezar: porConstruir("jugar-materia:empezar"),
  responder: porConstruir("jugar-materia:responder"),
  solucion: porConstruir("jugar-materia:solucion"),
  simulacro: porConstruir("jugar-materia:simulacro"),
};
