/*
 * Adds indexes on columns that hold the id of a row in another table, or in the same one for
 * apunte_anterior_id.
 */
import type { Migracion } from "./migracion.ts";

/**
 * An index only helps a lookup by its leading columns: idx_horario_curso begins with estudio_id,
 * so finding the rows of a subject needs an index of its own. IF NOT EXISTS compares names, not
 * columns.
 */
export default {
  version: 36,
  nombre: "036_indices_de_las_claves",
  sql: `
-- Sin índice en la columna que apunta, borrar una fila recorre enteras las tablas que podrían señalarla.
CREATE INDEX IF NOT EXISTS idx_apuntes_anterior ON apuntes(apunte_anterior_id);
CREATE INDEX IF NOT EXISTS idx_tarjetas_fk_pregunta ON tarjetas(pregunta_id);
CREATE INDEX IF NOT EXISTS idx_tarjetas_apunte ON tarjetas(apunte_id);
CREATE INDEX IF NOT EXISTS idx_lotes_preguntas_asignatura ON lotes_preguntas(asignatura_id);
CREATE INDEX IF NOT EXISTS idx_lotes_preguntas_apunte ON lotes_preguntas(apunte_id);
CREATE INDEX IF NOT EXISTS idx_feynman_asignatura ON feynman(asignatura_id);
CREATE INDEX IF NOT EXISTS idx_horario_asignatura ON horario(asignatura_id);
CREATE INDEX IF NOT EXISTS idx_metas_asignatura ON metas(asignatura_id);
CREATE INDEX IF NOT EXISTS idx_partidas_estudio ON partidas(estudio_id);
CREATE INDEX IF NOT EXISTS idx_partidas_asignatura ON partidas(asignatura_id);
CREATE INDEX IF NOT EXISTS idx_partidas_tema ON partidas(tema_id);
CREATE INDEX IF NOT EXISTS idx_respuestas_de_partida_pregunta ON respuestas_de_partida(pregunta_id);
`,
} satisfies Migracion;
