import type { Evento } from "../../../bridge/contrato/eventos.ts";
import type { PlanDeLaSemana } from "../../../bridge/contrato/plan.ts";
import { diaDeUnaFecha, hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { DIAS_DE_PREPARACION } from "../../../comun/tiempo/horas.ts";
import {
  estudiablesDeVariosDias,
  estudioDeVariosDias,
  examenesYEntregasProximos,
  listarTareas,
  paraPrepararlo,
  ratoDeLaTarea,
} from "../../agenda/index.ts";
import { type DatosDeLaSemana, planificarSemana, tituloDePreparacion } from "./planificarSemana.ts";

/** Hoy y los seis siguientes. */
export const DIAS_DEL_PLAN = 7;

/** Nada de esto se guarda: cada vez se calcula con lo que haya en el calendario. */
export const proponerSemana = (
  curso: number,
  minutosAlDia: number,
  bloque: number,
  ahora = new Date(),
): PlanDeLaSemana => planificarSemana({ ...loDeLaSemana(curso, ahora), minutosAlDia, bloque });

function loDeLaSemana(curso: number, ahora: Date): Omit<DatosDeLaSemana, "minutosAlDia" | "bloque"> {
  const [primero, ultimo] = [hoy(ahora), sumarDias(hoy(ahora), DIAS_DEL_PLAN - 1)];
  const estudio = estudioDeVariosDias(curso, primero, ultimo);
  const examenes = examenesYEntregasProximos(curso, ahora, DIAS_DE_PREPARACION);
  return {
    dias: estudiablesDeVariosDias(curso, primero, ultimo, ahora).map(({ dia, huecos }, i) => ({
      dia,
      huecos,
      yaPuesto: loQueSeEstudia(estudio[i]!.eventos, examenes),
      yaEstudiado: estudio[i]!.minutos,
    })),
    tareas: listarTareas(curso, "pendientes", null, ahora).map((tarea) => ({
      ...tarea,
      conHueco: ratoDeLaTarea(tarea, ahora) !== null,
    })),
    examenes: examenes.map((evento) => ({
      ...evento,
      dia: diaDeUnaFecha(evento.inicio),
    })),
  };
}

/** El rato aceptado para un examen sigue siendo suyo aunque la asignatura se llame ya de otra manera. */
const loQueSeEstudia = (
  ratos: readonly Evento[],
  examenes: ReturnType<typeof examenesYEntregasProximos>,
): readonly string[] =>
  ratos.flatMap(({ titulo, descripcion, asignatura_id }) => [
    titulo,
    ...examenes
      .filter((examen) => examen.asignatura_id === asignatura_id && paraPrepararlo(examen.titulo) === descripcion)
      .map(tituloDePreparacion),
  ]);
