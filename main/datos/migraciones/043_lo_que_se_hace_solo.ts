/*
 * Adds columns for automatic work; the partial index holds only the gasto_ia rows whose
 * automatico_dia is set.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 43,
  nombre: "043_lo_que_se_hace_solo",
  sql: `
ALTER TABLE apuntes ADD COLUMN hecho_solo INTEGER NOT NULL DEFAULT 0;
ALTER TABLE gasto_ia ADD COLUMN automatico_dia TEXT;
CREATE INDEX idx_gasto_automatico ON gasto_ia(automatico_dia) WHERE automatico_dia IS NOT NULL;
`,
} satisfies Migracion;
