import { porConstruir } from "../canal.ts";

export const verbos = {
  estado: porConstruir("verbos:estado"),
  interruptor: porConstruir("verbos:interruptor"),
  atar: porConstruir("verbos:atar"),
  tope: porConstruir("verbos:tope"),
  conjugar: porConstruir("verbos:conjugar"),
  buscar: porConstruir("verbos:buscar"),
  teoria: porConstruir("verbos:teoria"),
  teoriaDeLaLengua: porConstruir("verbos:teoria-de-la-lengua"),
  practicar: porConstruir("verbos:practicar"),
  corregir: porConstruir("verbos:corregir"),
  terminar: porConstruir("verbos:terminar"),
  alRepaso: porConstruir("verbos:al-repaso"),
  deLaTarjeta: porConstruir("verbos:de-la-tarjeta"),
  apuntes: porConstruir("verbos:apuntes"),
  iaCuesta: porConstruir("verbos:ia-cuesta"),
  iaExplicar: porConstruir("verbos:ia-explicar"),
  iaCorregirTexto: porConstruir("verbos:ia-corregir-texto"),
  iaHuecos: porConstruir("verbos:ia-huecos"),
};
