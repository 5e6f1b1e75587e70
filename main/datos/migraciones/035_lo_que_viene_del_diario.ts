/*
 * Adds a flag to conversaciones; conversations already stored take the value 0.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 35,
  nombre: "035_lo_que_viene_del_diario",
  sql: `
ALTER TABLE conversaciones ADD COLUMN del_diario INTEGER NOT NULL DEFAULT 0;
`,
} satisfies Migracion;
