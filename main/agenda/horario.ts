import type { ClaseDelHorario, FranjaDelHorario } from "../../bridge/contrato/horario.ts";
import { consultarTodas, consultarUna, insertarFila } from "../datos/index.ts";

/** Las horas del día en que se busca sitio para estudiar. */
export const DIA_DE_ESTUDIO = { desde: "08:00", hasta: "22:00" } as const;

export const horarioDelCurso = (curso: number): ClaseDelHorario[] =>
  consultarTodas(
    `SELECT h.id, h.asignatura_id, h.dia, h.desde, h.hasta, h.aula, a.nombre AS asignatura, a.color
     FROM horario h JOIN asignaturas a ON a.id = h.asignatura_id
     WHERE h.estudio_id = ? ORDER BY h.dia, h.desde, a.nombre`,
    curso,
  );

export const crearClaseDelHorario = (franja: FranjaDelHorario & { readonly estudio_id: number }): number =>
  insertarFila("horario", { ...franja });

export const contarClasesDelHorario = (curso: number): number =>
  consultarUna<{ n: number }>("SELECT COUNT(*) AS n FROM horario WHERE estudio_id = ?", curso)!.n;
