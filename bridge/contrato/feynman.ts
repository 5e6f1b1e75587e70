import { porConstruir } from "../canal.ts";

export const feynman = {
  sesiones: porConstruir("feynman:sesiones"),
  obtener: porConstruir("feynman:obtener"),
  anterior: porConstruir("feynman:anterior"),
  evaluar: porConstruir("feynman:evaluar"),
  borrar: porConstruir("feynman:borrar"),
  estimarEnIngles: porConstruir("feynman:estimar-en-ingles"),
  evaluarEnIngles: porConstruir("feynman:evaluar-en-ingles"),
};
