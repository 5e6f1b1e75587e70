import type { PlanDeLaSemana } from "../../../bridge/contrato/plan.ts";
import { diaDeUnaFecha, hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { DIAS_DE_PREPARACION } from "../../../comun/tiempo/horas.ts";
import {
  estudiablesDeVariosDias,
  estudioDeVariosDias,
  examenesYEntregasProximos,
  listarTareas,
  ratoDeLaTarea,
} from "../../agenda/index.ts";
import { type DatosDeLaSemana, planificarSemana } from "./planificarSemana.ts";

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
  return {
    dias: estudiablesDeVariosDias(curso, primero, ultimo, ahora).map(({ dia, huecos }, i) => ({
      dia,
      huecos,
      yaPuesto: estudio[i]!.titulos,
      yaEstudiado: estudio[i]!.minutos,
    })),
    tareas: listarTareas(curso, "pendientes", null, ahora).map((tarea) => ({
      ...tarea,
      conHueco: ratoDeLaTarea(tarea, ahora) !== null,
    })),
    examenes: examenesYEntregasProximos(curso, ahora, DIAS_DE_PREPARACION).map((evento) => ({
      ...evento,
      dia: diaDeUnaFecha(evento.inicio),
    })),
  };
}
