import { consultarTodas } from "../../datos/index.ts";

export interface FiltroDeExamen {
  /** Nada: de todo el curso. */
  readonly asignaturaId: number | null;
  /** Ninguno: de todos. */
  readonly temas: readonly number[];
  readonly cuantas: number;
}

/**
 * Al azar y por rondas: de cada tema sale una antes de que de ninguno salgan dos. Sólo preguntas de test, que son las
 * únicas que un examen sabe corregir.
 */
export function elegirPreguntas(curso: number, { asignaturaId, temas, cuantas }: FiltroDeExamen): number[] {
  const elegibles = consultarTodas<{ id: number; tema_id: number | null }>(
    `SELECT id, tema_id FROM preguntas
     WHERE estudio_id = @curso AND tipo = 'test' AND activa = 1 AND archivada_en IS NULL
       AND (@asignaturaId IS NULL OR asignatura_id = @asignaturaId)
       AND (@temas = '[]' OR tema_id IN (SELECT value FROM json_each(@temas)))
     ORDER BY RANDOM()`,
    { curso, asignaturaId, temas: JSON.stringify(temas) },
  );
  const grupos = [...Map.groupBy(elegibles, ({ tema_id }) => tema_id).values()];
  const rondas = Math.max(0, ...grupos.map((grupo) => grupo.length));
  return Array.from({ length: rondas }, (_, ronda) => grupos.flatMap((grupo) => grupo[ronda]?.id ?? []))
    .flat()
    .slice(0, cuantas);
}
