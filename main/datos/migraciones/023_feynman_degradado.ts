/*
 * Adds a degradado mark to feynman, 0 in existing rows.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 23,
  nombre: "023_feynman_degradado",
  sql: `
ALTER TABLE feynman ADD COLUMN degradado INTEGER NOT NULL DEFAULT 0;
`,
} satisfies Migracion;
