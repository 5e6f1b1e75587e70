/*
 * Adds a flag to respuestas; answers already stored start at 0.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 38,
  nombre: "038_para_revisar",
  sql: `
ALTER TABLE respuestas ADD COLUMN para_revisar INTEGER NOT NULL DEFAULT 0;
`,
} satisfies Migracion;
