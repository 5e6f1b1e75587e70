import type { BloqueAceptado } from "../../../bridge/contrato/plan.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { diaDeUnaFecha, hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { minutosDelDia } from "../../../comun/tiempo/horas.ts";
import { leerPlanSemana } from "../../../comun/tiempo/planSemana.ts";
import {
  apartarRato,
  huecosDelDia,
  minutosDeEstudioDelDia,
  obtenerEvento,
  obtenerTarea,
  paraPrepararlo,
  ratoDeLaTarea,
  tituloDePreparacion,
} from "../../agenda/index.ts";
import { leerAjuste } from "../../datos/index.ts";
import { DIAS_DEL_PLAN } from "./proponerSemana.ts";

type LoQueSeEstudia = Pick<Parameters<typeof apartarRato>[0], "titulo" | "descripcion" | "asignatura_id">;

/** El primer bloque de hoy empieza ya: sin un rato para leer la propuesta, casi nunca se podría aceptar. */
const MINUTOS_PARA_DECIDIRSE = 15;

/** Lo apunta en el calendario. Desde que se propuso ha podido cambiar todo, así que se vuelve a mirar. */
export function aceptarBloque(curso: number, bloque: BloqueAceptado, ahora = new Date()): number {
  const { dia, desde, minutos, tareaId, eventoId } = bloque;
  if (dia < hoy(ahora) || dia >= sumarDias(hoy(ahora), DIAS_DEL_PLAN)) {
    throw new ErrorDeUso("Ese bloque ya no está en esta semana. Vuelve a pedir la propuesta.");
  }
  if ((tareaId === null) === (eventoId === null)) throw new ErrorDeUso("Ese bloque no dice de dónde sale.");
  exigirQueQuepa(curso, bloque, ahora);
  const estudio = tareaId === null ? paraPreparar(curso, eventoId!, dia) : paraLaTarea(curso, tareaId, minutos, ahora);
  return apartarRato({ ...estudio, dia, desde, minutos, estudio_id: curso }, tareaId);
}

/** El tope es el que se ve en la propuesta o el que haya puesto, el que sea menor. */
function exigirQueQuepa(curso: number, { dia, desde, minutos, minutosAlDia }: BloqueAceptado, ahora: Date): void {
  const tope = Math.min(minutosAlDia, leerPlanSemana(leerAjuste("plan_semana")).minutosAlDia);
  const puestos = minutosDeEstudioDelDia(curso, dia);
  if (puestos + minutos > tope) {
    throw new ErrorDeUso(
      `Ese día ya tienes ${puestos} min de estudio apuntados: con estos ${minutos} pasarías de los ${tope} que quieres. ` +
        "Vuelve a pedir la propuesta.",
    );
  }
  const empieza = minutosDelDia(desde);
  const alProponerlo = new Date(ahora.getTime() - MINUTOS_PARA_DECIDIRSE * 60_000);
  const cabe = huecosDelDia(curso, dia, alProponerlo).huecos.some(
    (hueco) => minutosDelDia(hueco.desde) <= empieza && empieza + minutos <= minutosDelDia(hueco.hasta),
  );
  if (!cabe) {
    throw new ErrorDeUso(
      "Ese rato ya no está libre entero: se ha apuntado algo encima o ya ha pasado. Vuelve a pedir la propuesta.",
    );
  }
}

function paraLaTarea(curso: number, id: number, minutos: number, ahora: Date): LoQueSeEstudia {
  const tarea = obtenerTarea(id);
  if (tarea?.estudio_id !== curso) throw new ErrorDeUso("Esa tarea no es de este curso.");
  if (tarea.estado === "hecha" || tarea.estado === "descartada") {
    throw new ErrorDeUso("Esa tarea ya no está pendiente.");
  }
  if (tarea.minutos_estimados !== minutos) {
    throw new ErrorDeUso("Has cambiado lo que dura esa tarea. Vuelve a pedir la propuesta.");
  }
  if (ratoDeLaTarea(tarea, ahora)) throw new ErrorDeUso("Esa tarea ya tiene su hueco en el calendario.");
  return {
    titulo: tarea.titulo,
    descripcion: "Bloque de la semana que te propuso ORVELA para esta tarea, y que aceptaste.",
    asignatura_id: tarea.asignatura_id,
  };
}

function paraPreparar(curso: number, id: number, dia: string): LoQueSeEstudia {
  const evento = obtenerEvento(id);
  if (evento?.estudio_id !== curso) throw new ErrorDeUso("Ese examen ya no está en tu calendario.");
  const { titulo, tipo, inicio, asignatura_id, asignatura_nombre } = evento;
  if (tipo !== "examen" && tipo !== "entrega") {
    throw new ErrorDeUso("Ese bloque no prepara ningún examen ni ninguna entrega.");
  }
  if (diaDeUnaFecha(inicio) <= dia) {
    throw new ErrorDeUso("Ese bloque ya no va antes del examen. Vuelve a pedir la propuesta.");
  }
  return {
    titulo: tituloDePreparacion({ tipo, titulo, asignatura_nombre }),
    descripcion: paraPrepararlo(titulo),
    asignatura_id,
  };
}
