/*
 * Creates the weekly timetable, whose rows vanish with their study or subject.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The check on hasta compares text, so hours need two digits: '09:00' to '10:00' passes, but
 * '9:00' to '10:00' is rejected.
 */
export default {
  version: 27,
  nombre: "027_el_horario",
  sql: `
CREATE TABLE horario (
  id            INTEGER PRIMARY KEY,
  estudio_id    INTEGER NOT NULL REFERENCES estudios(id) ON DELETE CASCADE,
  asignatura_id INTEGER NOT NULL REFERENCES asignaturas(id) ON DELETE CASCADE,
  dia           INTEGER NOT NULL CHECK (dia BETWEEN 1 AND 7),
  desde         TEXT NOT NULL,
  hasta         TEXT NOT NULL,
  aula          TEXT,
  creado_en     TEXT NOT NULL DEFAULT (datetime('now')),
  CHECK (hasta > desde)
);
CREATE INDEX idx_horario_curso ON horario(estudio_id, dia, desde);
`,
} satisfies Migracion;
