/*
 * Creates the table of exam models and lets each exam point to one. A model may belong to a study,
 * a subject, both or neither. With foreign keys enforced, deleting the study or subject deletes
 * its models, whereas deleting a model only empties modelo_id in the exams that used it.
 */
import type { Migracion } from "./migracion.ts";

/**
 * SQLite accepts a REFERENCES column in ADD COLUMN when its default is NULL, so exams already
 * stored start without a model.
 */
export default {
  version: 25,
  nombre: "025_modelo_de_examen",
  sql: `
CREATE TABLE modelos_examen (
  id             INTEGER PRIMARY KEY,
  estudio_id     INTEGER REFERENCES estudios(id) ON DELETE CASCADE,
  asignatura_id  INTEGER REFERENCES asignaturas(id) ON DELETE CASCADE,
  nombre         TEXT NOT NULL,
  formato        TEXT NOT NULL DEFAULT 'test',
  cuantas        INTEGER,
  opciones       INTEGER,
  minutos        INTEGER,
  penaliza       REAL,
  nota_corte     REAL,
  instrucciones  TEXT,
  estructura     TEXT,
  fuente         TEXT,
  verificado_en  TEXT,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now', 'localtime')),
  actualizado_en TEXT
);
CREATE INDEX idx_modelos_estudio ON modelos_examen(estudio_id);
CREATE INDEX idx_modelos_asignatura ON modelos_examen(asignatura_id);

ALTER TABLE examenes ADD COLUMN modelo_id INTEGER REFERENCES modelos_examen(id) ON DELETE SET NULL;
CREATE INDEX idx_examenes_modelo ON examenes(modelo_id);
`,
} satisfies Migracion;
