import type { Asignatura } from "../../bridge/contrato/asignaturas.ts";
import type { Tarea } from "../../bridge/contrato/tareas.ts";

export interface GrupoDeTareas {
  readonly asignaturaId: number | null;
  readonly nombre: string;
  readonly color: string | null;
  readonly tareas: readonly Tarea[];
}

/**
 * Cada asignatura con sus tareas, en el orden del curso. Detrás, las que ya no están en él, como las archivadas, y al
 * final lo que no es de ninguna.
 */
export function agruparPorAsignatura(
  tareas: readonly Tarea[],
  asignaturas: readonly Pick<Asignatura, "id" | "nombre" | "color">[],
): GrupoDeTareas[] {
  const delCurso = asignaturas.map(({ id, nombre, color }) => ({ asignaturaId: id, nombre, color }));
  const deFuera = new Map(
    tareas
      .filter(({ asignatura_id }) => asignatura_id !== null && !asignaturas.some(({ id }) => id === asignatura_id))
      .map(({ asignatura_id: asignaturaId, asignatura_nombre, asignatura_color: color }) => [
        asignaturaId,
        { asignaturaId, nombre: asignatura_nombre ?? "Otra asignatura", color },
      ]),
  );
  return [...delCurso, ...deFuera.values(), { asignaturaId: null, nombre: "Sin asignatura", color: null }]
    .map((grupo) => ({ ...grupo, tareas: tareas.filter(({ asignatura_id }) => asignatura_id === grupo.asignaturaId) }))
    .filter((grupo) => grupo.tareas.length > 0);
}
