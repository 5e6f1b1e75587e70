/*
 * Adds an optional text column to fuentes, NULL in existing sources.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 44,
  nombre: "044_los_minutos_de_la_clase",
  sql: `
ALTER TABLE fuentes ADD COLUMN tiempos TEXT;
`,
} satisfies Migracion;
