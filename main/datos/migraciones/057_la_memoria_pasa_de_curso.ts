/*
 * Links a card to the one it follows; the unique index lets each card have at most one successor.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 57,
  nombre: "057_la_memoria_pasa_de_curso",
  sql: `
ALTER TABLE tarjetas ADD COLUMN tarjeta_anterior_id INTEGER REFERENCES tarjetas(id) ON DELETE SET NULL;
CREATE UNIQUE INDEX idx_tarjetas_relevo ON tarjetas(tarjeta_anterior_id) WHERE tarjeta_anterior_id IS NOT NULL;
`,
} satisfies Migracion;
