import { porConstruir } from "../canal.ts";

export const preguntas = {
  listar: porConstruir("preguntas:listar"),
  obtener: porConstruir("preguntas:obtener"),
  cuantas: porConstruir("preguntas:cuantas"),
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
