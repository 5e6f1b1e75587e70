/*
 * Adds exam settings and the current position. Existing exams take 0 and the 'fija' penalty, and
 * any formula outside the three listed is rejected.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 53,
  nombre: "053_examinarse_de_verdad",
  sql: `
ALTER TABLE examenes ADD COLUMN sin_volver INTEGER NOT NULL DEFAULT 0;
ALTER TABLE examenes ADD COLUMN posicion INTEGER NOT NULL DEFAULT 0;
ALTER TABLE examenes ADD COLUMN formula_penalizacion TEXT NOT NULL DEFAULT 'fija'
  CHECK (formula_penalizacion IN ('ninguna', 'fija', 'opciones'));
ALTER TABLE examenes ADD COLUMN puntos_restados REAL;
ALTER TABLE lotes_preguntas ADD COLUMN cuota_bloom TEXT;
`,
} satisfies Migracion;
