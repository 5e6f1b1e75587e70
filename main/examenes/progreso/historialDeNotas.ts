import type { NotaDelHistorial } from "../../../bridge/contrato/progreso.ts";
import { consultarTodas } from "../../datos/index.ts";

/** De la más vieja a la más reciente; las prácticas también cuentan. */
export const historialDeNotas = (curso: number, asignatura: number | null = null): NotaDelHistorial[] =>
  consultarTodas<NotaDelHistorial>(
    `SELECT id AS examen_id, titulo, terminado_en AS fecha, nota, asignatura_nombre FROM examenes
     WHERE estudio_id = @curso AND estado = 'corregido' AND nota IS NOT NULL
       AND (@asignatura IS NULL OR asignatura_id = @asignatura)
     ORDER BY terminado_en DESC, id DESC LIMIT 200`,
    { curso, asignatura },
  ).toReversed();
