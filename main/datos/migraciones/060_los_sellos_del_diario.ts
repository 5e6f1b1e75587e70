/*
 * Adds an optional text column to diario, NULL in existing entries.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 60,
  nombre: "060_los_sellos_del_diario",
  sql: `
ALTER TABLE diario ADD COLUMN sellos TEXT;
`,
} satisfies Migracion;
