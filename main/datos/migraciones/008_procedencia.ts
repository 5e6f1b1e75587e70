/*
 * Adds nombre_original, favorito and texto_anterior to fuentes, and copies the current title into
 * nombre_original for the rows already there.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Both indexes are partial: SQLite uses them only for queries that repeat their WHERE condition.
 */
export default {
  version: 8,
  nombre: "008_procedencia",
  sql: `
ALTER TABLE fuentes ADD COLUMN nombre_original TEXT;
ALTER TABLE fuentes ADD COLUMN favorito INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fuentes ADD COLUMN texto_anterior TEXT;
UPDATE fuentes SET nombre_original = titulo;

CREATE INDEX idx_fuentes_favorito_orden ON fuentes(estudio_id, creado_en DESC) WHERE favorito = 1;
CREATE INDEX idx_fuentes_sin_clasificar_orden ON fuentes(estudio_id, creado_en DESC) WHERE asignatura_id IS NULL;
`,
} satisfies Migracion;
