import { porConstruir } from "../canal.ts";

export const portada = {
  imagen: porConstruir("portada:imagen"),
  elegir: porConstruir("portada:elegir"),
  quitar: porConstruir("portada:quitar"),
  soltar: porConstruir("portada:soltar"),
};
