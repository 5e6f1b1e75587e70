import { porConstruir } from "../canal.ts";

export const ingles = {
  estado: porConstruir("ingles:estado"),
  traducir: porConstruir("ingles:traducir"),
  traducirEstimar: porConstruir("ingles:traducir-estimar"),
  documento: porConstruir("ingles:documento"),
  documentoParte: porConstruir("ingles:documento-parte"),
  lectura: porConstruir("ingles:lectura"),
  pronunciar: porConstruir("ingles:pronunciar"),
  nivel: porConstruir("ingles:nivel"),
  pruebaEmpezar: porConstruir("ingles:prueba-empezar"),
  pruebaEstado: porConstruir("ingles:prueba-estado"),
  pruebaResponder: porConstruir("ingles:prueba-responder"),
  pruebaCerrarRonda: porConstruir("ingles:prueba-cerrar-ronda"),
  pruebaAbandonar: porConstruir("ingles:prueba-abandonar"),
  recalibrar: porConstruir("ingles:recalibrar"),
  responderPropuesta: porConstruir("ingles:responder-propuesta"),
  ponerNivel: porConstruir("ingles:poner-nivel"),
  dictar: porConstruir("ingles:dictar"),
  loQueSeResiste: porConstruir("ingles:lo-que-se-resiste"),
};
