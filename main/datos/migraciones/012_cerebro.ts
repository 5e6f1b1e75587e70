/*
 * Records in fuentes who classified each one, with what confidence and why, and adds datos and
 * modelo to apuntes.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Fuentes that already had a subject are marked as not classified by 'ia', so idx_fuentes_dudosas
 * starts empty; the rest stay NULL.
 */
export default {
  version: 12,
  nombre: "012_cerebro",
  sql: `
ALTER TABLE fuentes ADD COLUMN error_visto INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fuentes ADD COLUMN clasificada_por TEXT
  CHECK (clasificada_por IS NULL OR clasificada_por IN ('ia', 'ilvane'));
ALTER TABLE fuentes ADD COLUMN clasificacion_confianza REAL;
ALTER TABLE fuentes ADD COLUMN clasificacion_motivo TEXT;
UPDATE fuentes SET clasificada_por = 'ilvane' WHERE asignatura_id IS NOT NULL;

ALTER TABLE apuntes ADD COLUMN datos TEXT;
ALTER TABLE apuntes ADD COLUMN modelo TEXT;

CREATE INDEX idx_fuentes_dudosas ON fuentes(estudio_id, clasificacion_confianza) WHERE clasificada_por = 'ia';
CREATE INDEX idx_fuentes_estado_curso ON fuentes(estudio_id, estado);
`,
} satisfies Migracion;
