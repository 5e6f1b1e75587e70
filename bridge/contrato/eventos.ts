import { aviso, porConstruir } from "../canal.ts";

export const eventos = {
  entre: porConstruir("eventos:entre"),
  proximos: porConstruir("eventos:proximos"),
  crear: porConstruir("evento:crear"),
  editar: porConstruir("evento:editar"),
  borrar: porConstruir("evento:borrar"),
  resolverConflicto: porConstruir("evento:resolver-conflicto"),
  huecos: porConstruir("eventos:huecos"),
  loDelExamen: porConstruir("evento:lo-del-examen"),
  proximoExamen: porConstruir("eventos:proximo-examen"),
  curso: porConstruir("eventos:curso"),
  alCambiar: aviso("eventos:cambian"),
};
