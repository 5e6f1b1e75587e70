/*
 * Creates the table of goals, each with a target, a measure and a span of dates, and adds
 * estado_en to temas. Deleting a study deletes its goals, while deleting a subject only unlinks
 * them.
 */
import type { Migracion } from "./migracion.ts";

/**
 * A goal may start and end on the same day, since hasta only has to be no earlier than desde.
 * Progress starts at 0 and has no upper limit, so hecho can pass objetivo.
 */
export default {
  version: 31,
  nombre: "031_las_metas",
  sql: `
CREATE TABLE metas (
  id            INTEGER PRIMARY KEY,
  estudio_id    INTEGER REFERENCES estudios(id) ON DELETE CASCADE,
  titulo        TEXT NOT NULL,
  clase         TEXT NOT NULL CHECK (clase IN ('estudio', 'personal')),
  medida        TEXT NOT NULL
                CHECK (medida IN ('a_mano', 'minutos_estudio', 'temas_dados', 'tarjetas_repasadas', 'examenes_hechos')),
  asignatura_id INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  objetivo      REAL NOT NULL CHECK (objetivo > 0),
  unidad        TEXT NOT NULL,
  hecho         REAL NOT NULL DEFAULT 0 CHECK (hecho >= 0),
  desde         TEXT NOT NULL,
  hasta         TEXT NOT NULL,
  conseguida_en TEXT,
  archivada_en  TEXT,
  nota          TEXT,
  creada_en     TEXT NOT NULL DEFAULT (datetime('now')),
  CHECK (hasta >= desde)
);
CREATE INDEX idx_metas_vivas ON metas(archivada_en, conseguida_en, hasta);
CREATE INDEX idx_metas_estudio ON metas(estudio_id);

ALTER TABLE temas ADD COLUMN estado_en TEXT;
`,
} satisfies Migracion;
