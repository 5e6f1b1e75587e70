import { porConstruir } from "../canal.ts";

export const plan = {
  constancia: porConstruir("plan:constancia"),
  ahora: porConstruir("plan:ahora"),
  mensajeDelDia: porConstruir("plan:mensaje-del-dia"),
  estado: porConstruir("plan:estado"),
  estimar: porConstruir("plan:estimar"),
  delDia: porConstruir("plan:del-dia"),
  tareasDeLaSemana: porConstruir("plan:tareas-de-la-semana"),
  evolucion: porConstruir("plan:evolucion"),
  ultimaClase: porConstruir("plan:ultima-clase"),
  semana: porConstruir("plan:semana"),
  aceptarBloque: porConstruir("plan:aceptar-bloque"),
};
