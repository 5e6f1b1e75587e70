import type { Examen } from "../../../bridge/contrato/examenes.ts";
import type { NotaDelHistorial } from "../../../bridge/contrato/progreso.ts";

/** Las notas de los exámenes corregidos, de la más antigua a la última; las prácticas, sólo si se piden. */
export const sacarSerieDeNotas = (examenes: readonly Examen[], soloExamenes: boolean): NotaDelHistorial[] =>
  examenes
    .flatMap(({ id, titulo, modo, estado, nota, terminado_en, creado_en, asignatura_nombre }) =>
      estado === "corregido" && nota !== null && (modo === "examen" || !soloExamenes)
        ? [{ examen_id: id, titulo, fecha: terminado_en ?? creado_en, nota, asignatura_nombre }]
        : [],
    )
    .toSorted((a, b) => (a.fecha < b.fecha ? -1 : a.fecha > b.fecha ? 1 : a.examen_id - b.examen_id));
