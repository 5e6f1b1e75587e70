/*
 * Adds an optional text column to feynman, NULL in existing rows.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 63,
  nombre: "063_la_cobertura_del_feynman",
  sql: `
ALTER TABLE feynman ADD COLUMN cobertura_secciones TEXT;
`,
} satisfies Migracion;
