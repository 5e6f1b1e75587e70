/*
 * Adds an optional text column to apuntes, NULL in existing notes.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 47,
  nombre: "047_cuando_lo_editaste",
  sql: `
ALTER TABLE apuntes ADD COLUMN editado_en TEXT;
`,
} satisfies Migracion;
