/*
 * Adds escrita_por to tarjetas and notas_sueltas, left NULL in rows already stored.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 34,
  nombre: "034_quien_lo_escribio",
  sql: `
ALTER TABLE tarjetas ADD COLUMN escrita_por TEXT;
ALTER TABLE notas_sueltas ADD COLUMN escrita_por TEXT;
`,
} satisfies Migracion;
