import type { FiltroDeTareas } from "../../bridge/contrato/tareas.ts";

interface Filtro {
  readonly valor: FiltroDeTareas;
  readonly titulo: string;
  /** Lo que se dice cuando no hay ninguna. */
  readonly vacia: string;
}

export const filtrosDeTareas: readonly Filtro[] = [
  { valor: "hoy", titulo: "Hoy", vacia: "Hoy no tienes nada pendiente" },
  { valor: "semana", titulo: "Esta semana", vacia: "Esta semana no tienes nada pendiente" },
  { valor: "pendientes", titulo: "Todas las pendientes", vacia: "No te queda nada pendiente" },
  { valor: "todas", titulo: "Todas", vacia: "No hay tareas" },
];
