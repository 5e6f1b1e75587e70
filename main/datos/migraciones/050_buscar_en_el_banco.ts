/*
 * Builds a full-text index of the questions, fills it with those already stored and keeps it
 * current through three triggers. Each entry uses the question's id as its rowid, so a match leads
 * straight to its question.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Accents are ignored, so 'celula' finds 'célula'. The update trigger watches only the three
 * indexed columns, so changing a counter does not reindex.
 */
export default {
  version: 50,
  nombre: "050_buscar_en_el_banco",
  sql: `
CREATE VIRTUAL TABLE busqueda_preguntas USING fts5(
  enunciado, explicacion, opciones, tokenize = 'unicode61 remove_diacritics 2'
);
INSERT INTO busqueda_preguntas (rowid, enunciado, explicacion, opciones)
SELECT id, enunciado, COALESCE(explicacion, ''), COALESCE(opciones, '') FROM preguntas;

CREATE TRIGGER trg_busqueda_pregunta_alta AFTER INSERT ON preguntas
BEGIN
  INSERT INTO busqueda_preguntas (rowid, enunciado, explicacion, opciones)
  SELECT id, enunciado, COALESCE(explicacion, ''), COALESCE(opciones, '') FROM preguntas WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_pregunta_cambio AFTER UPDATE OF enunciado, explicacion, opciones ON preguntas
BEGIN
  DELETE FROM busqueda_preguntas WHERE rowid = NEW.id;
  INSERT INTO busqueda_preguntas (rowid, enunciado, explicacion, opciones)
  SELECT id, enunciado, COALESCE(explicacion, ''), COALESCE(opciones, '') FROM preguntas WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_pregunta_baja AFTER DELETE ON preguntas
BEGIN
  DELETE FROM busqueda_preguntas WHERE rowid = OLD.id;
END;
`,
} satisfies Migracion;
