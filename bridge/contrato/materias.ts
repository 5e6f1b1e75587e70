import { porConstruir } from "../canal.ts";

export const materias = {
  estado: porConstruir("materias:estado"),
  interruptor: porConstruir("materias:interruptor"),
  atar: porConstruir("materias:atar"),
  tope: porConstruir("materias:tope"),
  temario: porConstruir("materias:temario"),
  examenes: porConstruir("materias:examenes"),
  corregir: porConstruir("materias:corregir"),
  puntuar: porConstruir("materias:puntuar"),
  terminar: porConstruir("materias:terminar"),
  tarjetas: porConstruir("materias:tarjetas"),
  alRepaso: porConstruir("materias:al-repaso"),
  reverso: porConstruir("materias:reverso"),
  iaCuesta: porConstruir("materias:ia-cuesta"),
  iaCorregir: porConstruir("materias:ia-corregir"),
};
