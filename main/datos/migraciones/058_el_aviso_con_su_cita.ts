/*
 * Lets a loose note cite a source, with a quote and a second. Deleting the source clears fuente_id
 * but leaves the quote.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 58,
  nombre: "058_el_aviso_con_su_cita",
  sql: `
ALTER TABLE notas_sueltas ADD COLUMN fuente_id INTEGER REFERENCES fuentes(id) ON DELETE SET NULL;
ALTER TABLE notas_sueltas ADD COLUMN cita TEXT;
ALTER TABLE notas_sueltas ADD COLUMN cita_segundo INTEGER;
CREATE INDEX idx_notas_sueltas_fuente ON notas_sueltas(fuente_id) WHERE fuente_id IS NOT NULL;
`,
} satisfies Migracion;
