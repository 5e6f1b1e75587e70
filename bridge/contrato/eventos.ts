import { aviso, canal, porConstruir } from "../canal.ts";

export interface ProximoExamen {
  readonly eventoId: number;
  readonly titulo: string;
  readonly dia: string;
  readonly dias: number;
  /** «hoy», «mañana» o «en 12 días». */
  readonly cuando: string;
  readonly asignatura_nombre: string | null;
  readonly asignatura_color: string | null;
}

export const eventos = {
  entre: porConstruir("eventos:entre"),
  proximos: porConstruir("eventos:proximos"),
  crear: porConstruir("evento:crear"),
  editar: porConstruir("evento:editar"),
  borrar: porConstruir("evento:borrar"),
  resolverConflicto: porConstruir("evento:resolver-conflicto"),
  huecos: porConstruir("eventos:huecos"),
  loDelExamen: porConstruir("evento:lo-del-examen"),
  proximoExamen: canal<() => ProximoExamen | null>("eventos:proximo-examen"),
  curso: porConstruir("eventos:curso"),
  alCambiar: aviso("eventos:cambian"),
};
