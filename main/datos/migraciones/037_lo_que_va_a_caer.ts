/*
 * Stores exam forecasts by subject. They are deleted with the subject but outlive the study, which
 * is only unlinked. The index lists one subject's forecasts in date order, and the three counters
 * start at 0.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 37,
  nombre: "037_lo_que_va_a_caer",
  sql: `
CREATE TABLE previsiones_examen (
  id             INTEGER PRIMARY KEY,
  asignatura_id  INTEGER NOT NULL REFERENCES asignaturas(id) ON DELETE CASCADE,
  estudio_id     INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  resultado      TEXT NOT NULL,
  fuentes        INTEGER NOT NULL DEFAULT 0,
  avisos         INTEGER NOT NULL DEFAULT 0,
  citas_tiradas  INTEGER NOT NULL DEFAULT 0,
  modelo         TEXT,
  coste_centimos REAL,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_previsiones_asignatura ON previsiones_examen(asignatura_id, creado_en);
`,
} satisfies Migracion;
