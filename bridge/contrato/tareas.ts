import { porConstruir } from "../canal.ts";

export const tareas = {
  listar: porConstruir("tareas:listar"),
  resumen: porConstruir("tareas:resumen"),
  obtener: porConstruir("tarea:obtener"),
  crear: porConstruir("tarea:crear"),
  editar: porConstruir("tarea:editar"),
  estado: porConstruir("tarea:estado"),
  borrar: porConstruir("tarea:borrar"),
  bloquear: porConstruir("tarea:bloquear"),
  propuestas: porConstruir("tareas:propuestas"),
  aceptarPropuesta: porConstruir("tarea:aceptar-propuesta"),
  descartarPropuesta: porConstruir("tarea:descartar-propuesta"),
};
