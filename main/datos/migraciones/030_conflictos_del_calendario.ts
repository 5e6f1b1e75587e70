/*
 * Adds an optional text column to eventos, NULL in existing events.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 30,
  nombre: "030_conflictos_del_calendario",
  sql: `
ALTER TABLE eventos ADD COLUMN en_conflicto_desde TEXT;
`,
} satisfies Migracion;
