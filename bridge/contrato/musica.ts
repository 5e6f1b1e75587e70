import { aviso, porConstruir } from "../canal.ts";

export const musica = {
  estado: porConstruir("musica:estado"),
  orden: porConstruir("musica:orden"),
  listas: porConstruir("musica:listas"),
  ponerLista: porConstruir("musica:poner-lista"),
  caratula: porConstruir("musica:caratula"),
  abrirPermisos: porConstruir("musica:abrir-permisos"),
  reintentar: porConstruir("musica:reintentar"),
  alCambiar: aviso("musica:cambia"),
};
