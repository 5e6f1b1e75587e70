import { porConstruir } from "../canal.ts";

export const telegram = {
  estado: porConstruir("telegram:estado"),
  guardarToken: porConstruir("telegram:guardar-token"),
  olvidarToken: porConstruir("telegram:olvidar-token"),
  activar: porConstruir("telegram:activar"),
  probar: porConstruir("telegram:probar"),
  vincular: porConstruir("telegram:vincular"),
};
