import type { PrevisionDeExamen } from "../../../bridge/contrato/asignaturas.ts";
import { consultarTodas, consultarUna } from "../../datos/index.ts";

/** El número de un examen borrado se vuelve a dar: lo guardado antes de que existiera es de otro. */
const DE_SU_EXAMEN = `p.hecha_sola = 1 AND p.asignatura_id = e.asignatura_id AND p.creado_en >= e.creado_en`;

/** `desde` es un momento UTC como los que guarda la base: AAAA-MM-DD HH:MM:SS. */
export const hayPrevisionDesde = (asignatura: number, desde: string): boolean =>
  consultarUna("SELECT 1 FROM previsiones_examen WHERE asignatura_id = ? AND creado_en >= ?", asignatura, desde) !==
  null;

export const previsionSolaHecha = (evento: number): boolean =>
  consultarUna(
    `SELECT 1 FROM eventos e JOIN previsiones_examen p ON p.evento_id = e.id WHERE e.id = ? AND ${DE_SU_EXAMEN}`,
    evento,
  ) !== null;

/** Los exámenes de un curso que ya tienen la suya, hecha sin pedirla; la más reciente, primero. */
export const previsionesSolas = (curso: number): PrevisionDeExamen[] =>
  consultarTodas(
    `SELECT p.evento_id AS eventoId, p.asignatura_id AS asignaturaId, MAX(p.creado_en) AS creadoEn
     FROM previsiones_examen p JOIN eventos e ON e.id = p.evento_id
     WHERE p.estudio_id = ? AND ${DE_SU_EXAMEN}
     GROUP BY p.evento_id, p.asignatura_id ORDER BY creadoEn DESC, eventoId LIMIT 50`,
    curso,
  );
