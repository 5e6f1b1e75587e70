import { aviso, porConstruir } from "../canal.ts";

export const actualizaciones = {
  estado: porConstruir("actualizaciones:estado"),
  comprobar: porConstruir("actualizaciones:comprobar"),
  descargar: porConstruir("actualizaciones:descargar"),
  instalar: porConstruir("actualizaciones:instalar"),
  abrirLaPagina: porConstruir("actualizaciones:abrir-pagina"),
  compruebaSola: porConstruir("actualizaciones:comprueba-sola"),
  alCambiar: aviso("actualizaciones:cambian"),
};
