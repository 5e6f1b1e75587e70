import type { Evento } from "../../bridge/contrato/eventos.ts";
import type { Tarea } from "../../bridge/contrato/tareas.ts";
import { ahoraLocalIso, diaDeUnaFecha, horaLocal } from "../../comun/tiempo/fechas.ts";
import { horaDeMinutos, minutosDelDia } from "../../comun/tiempo/horas.ts";
import { enTransaccionDeLaBase } from "../datos/index.ts";
import { crearEvento, obtenerEvento } from "./eventos.ts";
import { enlazarTareaConEvento } from "./tareas.ts";

interface RatoDeEstudio extends Pick<Evento, "titulo" | "descripcion" | "asignatura_id" | "estudio_id"> {
  readonly dia: string;
  readonly desde: string;
  readonly minutos: number;
}

/** Pone un rato de estudio en el calendario. Si es para una tarea, queda enlazada con él. */
export function apartarRato({ dia, desde, minutos, ...evento }: RatoDeEstudio, tarea: number | null): number {
  const hasta = horaDeMinutos(minutosDelDia(desde) + minutos);
  return enTransaccionDeLaBase(() => {
    const id = crearEvento({
      ...evento,
      tipo: "estudio",
      inicio: ahoraLocalIso(new Date(`${dia}T${desde}`)),
      fin: ahoraLocalIso(new Date(`${dia}T${hasta}`)),
    });
    if (tarea !== null) enlazarTareaConEvento(tarea, id);
    return id;
  });
}

/** El rato que la tarea ya tiene en el calendario. Uno que ya ha pasado no vale: la tarea sigue sin hacer. */
export function ratoDeLaTarea({ evento_id }: Pick<Tarea, "evento_id">, ahora: Date): Evento | null {
  const evento = evento_id === null ? null : obtenerEvento(evento_id);
  if (!evento) return null;
  const acaba = evento.fin ?? evento.inicio;
  return `${diaDeUnaFecha(acaba)}T${horaLocal(acaba)}` > ahoraLocalIso(ahora).slice(0, 16) ? evento : null;
}
