import { canal, porConstruir } from "../canal.ts";
import { leerIdOpcional } from "../comprobadores.ts";

export const preguntas = {
  listar: porConstruir("preguntas:listar"),
  obtener: porConstruir("preguntas:obtener"),
  /** Las del banco del curso activo; con un examen a medias, ninguna. */
  cuantas: canal<(asignatura?: number | null) => number>("preguntas:cuantas", leerIdOpcional("Asignatura")),
  fabricar: porConstruir("preguntas:fabricar"),
  estimar: porConstruir("preguntas:estimar"),
  editar: porConstruir("preguntas:editar"),
  reportar: porConstruir("preguntas:reportar"),
  eliminar: porConstruir("preguntas:eliminar"),
  lotes: porConstruir("preguntas:lotes"),
  cuantasEnTemas: porConstruir("preguntas:cuantas-en-temas"),
  loQueSeLePide: porConstruir("preguntas:lo-que-se-le-pide"),
  ingles: porConstruir("preguntas:ingles"),
  inglesEstimar: porConstruir("preguntas:ingles-estimar"),
  inglesEscribir: porConstruir("preguntas:ingles-escribir"),
  inglesAceptar: porConstruir("preguntas:ingles-aceptar"),
  inglesQuitar: porConstruir("preguntas:ingles-quitar"),
};
