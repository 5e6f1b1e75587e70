/*
 * Adds study counters, a source apunte and an origin to tarjetas, plus a sin_revisar mark to
 * questions and to their batches.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Existing cards get the defaults, that is, counters at 0 and origen 'pregunta'. SQLite demands a
 * non-NULL default to add a NOT NULL column. The unique index works on the pair, so question 4 may
 * have one card for apunte 1 and another for apunte 2.
 */
export default {
  version: 15,
  nombre: "015_memoria",
  sql: `
ALTER TABLE tarjetas ADD COLUMN pasos_aprendizaje INTEGER NOT NULL DEFAULT 0;
ALTER TABLE tarjetas ADD COLUMN dias_programados INTEGER NOT NULL DEFAULT 0;
ALTER TABLE tarjetas ADD COLUMN dias_transcurridos INTEGER NOT NULL DEFAULT 0;
ALTER TABLE tarjetas ADD COLUMN apunte_id INTEGER REFERENCES apuntes(id) ON DELETE SET NULL;
ALTER TABLE tarjetas ADD COLUMN origen TEXT NOT NULL DEFAULT 'pregunta'
  CHECK (origen IN ('pregunta', 'fallo', 'glosario', 'ilvane'));

CREATE INDEX idx_tarjetas_vencen ON tarjetas(estudio_id, vence_en) WHERE suspendida = 0;
-- Con apunte_id vacío SQLite no ve iguales dos tarjetas de una pregunta, y este índice las dejaba pasar: lo arregla
-- la 017.
CREATE UNIQUE INDEX idx_tarjetas_una_por_pregunta ON tarjetas(pregunta_id, apunte_id) WHERE pregunta_id IS NOT NULL;

ALTER TABLE preguntas ADD COLUMN sin_revisar INTEGER NOT NULL DEFAULT 0;
CREATE INDEX idx_preguntas_sin_revisar ON preguntas(estudio_id) WHERE sin_revisar = 1;
ALTER TABLE lotes_preguntas ADD COLUMN sin_revisar INTEGER NOT NULL DEFAULT 0;
ALTER TABLE lotes_preguntas ADD COLUMN error_del_lote TEXT;
`,
} satisfies Migracion;
