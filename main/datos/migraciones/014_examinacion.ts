/*
 * Gives questions a verdict and a batch, creates lotes_preguntas with the counts of each batch,
 * and widens what respuestas copies from its question. Options, explanation, quote and topic title
 * are stored with the answer, so later changes to the question do not alter them. Old answers are
 * filled once, and the trigger does it for new ones.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Old answers take the title from tema_id_snapshot, the topic recorded with the answer, not from
 * the question's present topic. The trigger acts only if enunciado_snapshot is NULL, and then
 * writes all six columns from a single lookup; its LEFT JOIN keeps a question without a topic,
 * leaving just the title NULL. lote_id has no REFERENCES, so deleting a batch leaves the number in
 * its questions. Unreviewed questions keep a NULL veredicto.
 */
export default {
  version: 14,
  nombre: "014_examinacion",
  sql: `
ALTER TABLE preguntas ADD COLUMN veredicto TEXT
  CHECK (veredicto IS NULL OR veredicto IN ('aceptar', 'corregir', 'descartar'));
ALTER TABLE preguntas ADD COLUMN lote_id INTEGER;
UPDATE preguntas SET veredicto = 'aceptar' WHERE revisada = 1;

CREATE TABLE lotes_preguntas (
  id             INTEGER PRIMARY KEY,
  apunte_id      INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  asignatura_id  INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id     INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  pedidas        INTEGER NOT NULL,
  escritas       INTEGER NOT NULL DEFAULT 0,
  aceptadas      INTEGER NOT NULL DEFAULT 0,
  corregidas     INTEGER NOT NULL DEFAULT 0,
  descartadas    INTEGER NOT NULL DEFAULT 0,
  tiradas        TEXT,
  parte_recordar REAL,
  nota_del_lote  TEXT,
  modelo_a4      TEXT,
  modelo_a5      TEXT,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_lotes_estudio ON lotes_preguntas(estudio_id, creado_en DESC);

ALTER TABLE respuestas ADD COLUMN opciones_snapshot TEXT;
ALTER TABLE respuestas ADD COLUMN explicacion_snapshot TEXT;
ALTER TABLE respuestas ADD COLUMN cita_snapshot TEXT;
ALTER TABLE respuestas ADD COLUMN tema_titulo_snapshot TEXT;
UPDATE respuestas SET
  (opciones_snapshot, explicacion_snapshot, cita_snapshot) =
    (SELECT p.opciones, p.explicacion, p.cita_origen FROM preguntas p WHERE p.id = pregunta_id),
  tema_titulo_snapshot = (SELECT t.titulo FROM temas t WHERE t.id = tema_id_snapshot);

DROP TRIGGER IF EXISTS trg_respuesta_snapshot;
CREATE TRIGGER trg_respuesta_snapshot AFTER INSERT ON respuestas
WHEN NEW.enunciado_snapshot IS NULL AND NEW.pregunta_id IS NOT NULL
BEGIN
  UPDATE respuestas SET
    (enunciado_snapshot, correcta_snapshot, opciones_snapshot, explicacion_snapshot, cita_snapshot,
      tema_titulo_snapshot) =
    (SELECT p.enunciado, p.correcta, p.opciones, p.explicacion, p.cita_origen, t.titulo
      FROM preguntas p LEFT JOIN temas t ON t.id = p.tema_id WHERE p.id = NEW.pregunta_id)
  WHERE id = NEW.id;
END;

CREATE INDEX idx_preguntas_banco ON preguntas(estudio_id, asignatura_id, activa) WHERE archivada_en IS NULL;
CREATE INDEX idx_preguntas_cuarentena ON preguntas(estudio_id, veredicto) WHERE veredicto = 'descartar';
CREATE INDEX idx_preguntas_lote ON preguntas(lote_id);
CREATE INDEX idx_examenes_asignatura ON examenes(asignatura_id, terminado_en DESC) WHERE estado = 'corregido';
`,
} satisfies Migracion;
