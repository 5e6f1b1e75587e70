/*
 * Creates feynman, which stores each spoken explanation with its marks and comments, and two
 * triggers: one takes the course from the subject, the other limits the mark.
 */
import type { Migracion } from "./migracion.ts";

/**
 * tema_titulo is stored apart from tema_id because deleting the topic clears the id, and the title
 * must remain. A nota of 0 or 10 is accepted and 10.5 aborts the insert; NULL passes, so a row can
 * exist without a mark.
 */
export default {
  version: 20,
  nombre: "020_feynman",
  sql: `
CREATE TABLE feynman (
  id             INTEGER PRIMARY KEY,
  estudio_id     INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  asignatura_id  INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id        INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  tema_titulo    TEXT NOT NULL,
  transcripcion  TEXT NOT NULL,
  duracion_seg   INTEGER,
  nota           REAL,
  cobertura      TEXT,
  huecos         TEXT,
  errores        TEXT,
  claridad       TEXT,
  profundidad    TEXT,
  repregunta     TEXT,
  coste_centimos REAL,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_feynman_estudio ON feynman(estudio_id, creado_en DESC);
CREATE INDEX idx_feynman_tema ON feynman(tema_id, creado_en DESC);

CREATE TRIGGER trg_feynman_estudio AFTER INSERT ON feynman
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE feynman SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_feynman_nota BEFORE INSERT ON feynman WHEN NEW.nota < 0 OR NEW.nota > 10
BEGIN
  SELECT RAISE(ABORT, 'Una nota de Feynman va de 0 a 10');
END;
`,
} satisfies Migracion;
