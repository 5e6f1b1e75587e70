import { porConstruir } from "../canal.ts";
import { sinComprobar } from "../comprobadores.ts";
import type { Grabacion } from "./voz.ts";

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
  dictar: porConstruir<(grabacion: Grabacion) => { readonly texto: string }>("ingles:dictar", sinComprobar),
  loQueSeResiste: porConstruir("ingles:lo-que-se-resiste"),
};
