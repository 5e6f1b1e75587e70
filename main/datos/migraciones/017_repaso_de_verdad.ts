/*
 * Leaves one live card per question by archiving the others, and then lets a unique index enforce
 * it. It also makes room in repasos for the card's state before each review and for the local day.
 */
import type { Migracion } from "./migracion.ts";

/**
 * If cards 3, 5 and 8 share a question and have 2, 4 and 4 reviews, 8 stays and 3 and 5 are
 * archived. Archiving must come first, or the unique index could not be created. Archived cards
 * fall outside it.
 */
export default {
  version: 17,
  nombre: "017_repaso_de_verdad",
  sql: `
-- De las tarjetas vivas de una misma pregunta sigue la que más se ha repasado; a igualdad, la última.
UPDATE tarjetas SET archivada_en = datetime('now') WHERE id IN (
  SELECT id FROM (
    SELECT t.id, row_number() OVER (
      PARTITION BY t.pregunta_id
      ORDER BY (SELECT count(*) FROM repasos r WHERE r.tarjeta_id = t.id) DESC, t.id DESC
    ) AS puesto
    FROM tarjetas t WHERE t.pregunta_id IS NOT NULL AND t.archivada_en IS NULL
  ) WHERE puesto > 1
);
DROP INDEX IF EXISTS idx_tarjetas_una_por_pregunta;
CREATE UNIQUE INDEX idx_tarjetas_una_por_pregunta ON tarjetas(pregunta_id)
  WHERE pregunta_id IS NOT NULL AND archivada_en IS NULL;

ALTER TABLE repasos ADD COLUMN vence_en_previo TEXT;
ALTER TABLE repasos ADD COLUMN ultimo_repaso_previo TEXT;
ALTER TABLE repasos ADD COLUMN repeticiones_previas INTEGER;
ALTER TABLE repasos ADD COLUMN lapsos_previos INTEGER;
ALTER TABLE repasos ADD COLUMN pasos_previos INTEGER;
ALTER TABLE repasos ADD COLUMN dias_programados_previos INTEGER;
ALTER TABLE repasos ADD COLUMN dias_transcurridos_previos INTEGER;
ALTER TABLE repasos ADD COLUMN dia_local TEXT;
UPDATE repasos SET dia_local = date(creado_en);
CREATE INDEX idx_repasos_dia_local ON repasos(dia_local);

DROP INDEX IF EXISTS idx_tarjetas_pregunta;
DROP INDEX IF EXISTS idx_tarjetas_estudio;
`,
} satisfies Migracion;
