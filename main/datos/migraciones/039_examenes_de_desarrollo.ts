/*
 * Creates the table of written exams, keeping questions, answers and corrections in text columns
 * of one row. Deleting the study, subject, topic or model only clears the link, so the exam itself
 * stays.
 */
import type { Migracion } from "./migracion.ts";

/**
 * asignatura_nombre and tema_titulo are plain text, so they keep their value after asignatura_id
 * and tema_id become NULL. A new exam starts 'en_curso' with '[]' as answers, out of 10 and with
 * 0.1 in por_falta, while nota stays NULL until something writes it.
 */
export default {
  version: 39,
  nombre: "039_examenes_de_desarrollo",
  sql: `
CREATE TABLE examenes_desarrollo (
  id                INTEGER PRIMARY KEY,
  estudio_id        INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id           INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  modelo_id         INTEGER REFERENCES modelos_examen(id) ON DELETE SET NULL,
  asignatura_nombre TEXT,
  tema_titulo       TEXT,
  titulo            TEXT NOT NULL,
  texto             TEXT,
  aviso             TEXT,
  preguntas         TEXT NOT NULL,
  respuestas        TEXT NOT NULL DEFAULT '[]',
  correcciones      TEXT,
  sobre             REAL NOT NULL DEFAULT 10,
  por_falta         REAL NOT NULL DEFAULT 0.1,
  nota              REAL,
  nota_ajustada     REAL,
  motivo_ajuste     TEXT,
  estado            TEXT NOT NULL DEFAULT 'en_curso' CHECK (estado IN ('en_curso', 'corregido', 'abandonado')),
  coste_centimos    REAL NOT NULL DEFAULT 0,
  degradado         INTEGER NOT NULL DEFAULT 0,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now')),
  corregido_en      TEXT
);
CREATE INDEX idx_desarrollo_asignatura ON examenes_desarrollo(asignatura_id, creado_en);
CREATE INDEX idx_desarrollo_estudio ON examenes_desarrollo(estudio_id, creado_en);
CREATE INDEX idx_desarrollo_tema ON examenes_desarrollo(tema_id);
CREATE INDEX idx_desarrollo_modelo ON examenes_desarrollo(modelo_id);
`,
} satisfies Migracion;
