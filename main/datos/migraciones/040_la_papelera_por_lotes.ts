/*
 * Adds two optional columns to papelera and an index for finding rows by lote.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 40,
  nombre: "040_la_papelera_por_lotes",
  sql: `
ALTER TABLE papelera ADD COLUMN lote INTEGER;
ALTER TABLE papelera ADD COLUMN enlaces TEXT;
CREATE INDEX idx_papelera_lote ON papelera(lote, tabla, fila_id);
`,
} satisfies Migracion;
