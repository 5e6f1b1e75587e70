/*
 * Adds a flag and its date to vocabulario; the partial index lists only flagged words, latest date
 * first.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 62,
  nombre: "062_el_ingles_como_herramienta",
  sql: `
ALTER TABLE vocabulario ADD COLUMN se_resiste INTEGER NOT NULL DEFAULT 0;
ALTER TABLE vocabulario ADD COLUMN se_resiste_en TEXT;
CREATE INDEX idx_vocab_se_resiste ON vocabulario(se_resiste_en DESC) WHERE se_resiste = 1;
`,
} satisfies Migracion;
