/*
 * Adds an optional text column to sesiones_estudio, NULL in existing sessions.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 33,
  nombre: "033_la_actividad_de_la_sesion",
  sql: `
ALTER TABLE sesiones_estudio ADD COLUMN ultima_actividad TEXT;
`,
} satisfies Migracion;
