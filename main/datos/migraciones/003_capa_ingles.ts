/*
 * Adds the storage for English learning: a bilingual vocabulary, a dated record of levels, and
 * recurring errors with their individual cases. It then ties existing study data to it, so that
 * cards can point to a term, and questions and notes carry a language and a link to a twin row.
 * The default settings go in last, with OR IGNORE so that a conflicting row is skipped instead of
 * failing the script.
 */
import type { Migracion } from "./migracion.ts";

/**
 * A term is unique by its English and Spanish pair regardless of ASCII case: 'Bank'/'banco'
 * collides with 'bank'/'Banco', while 'bank'/'orilla' is a separate row. SQLite's built-in lower()
 * leaves accented capitals alone, so 'Árbol' and 'árbol' count as different.
 */
export default {
  version: 3,
  nombre: "003_capa_ingles",
  sql: `
CREATE TABLE vocabulario (
  id                INTEGER PRIMARY KEY,
  termino_en        TEXT NOT NULL,
  termino_es        TEXT NOT NULL,
  tipo              TEXT NOT NULL DEFAULT 'general',
  categoria         TEXT,
  fonetica          TEXT,
  registro          TEXT,
  ejemplo_en        TEXT,
  ejemplo_es        TEXT,
  nota_uso          TEXT,
  nivel_mcer        TEXT,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  fuente_id         INTEGER REFERENCES fuentes(id) ON DELETE SET NULL,
  apunte_id         INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  contexto_original TEXT,
  estudio_id        INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  favorito          INTEGER NOT NULL DEFAULT 0,
  activo            INTEGER NOT NULL DEFAULT 1,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE UNIQUE INDEX idx_vocab_unico ON vocabulario(lower(termino_en), lower(termino_es));
CREATE INDEX idx_vocab_asignatura ON vocabulario(asignatura_id, tipo);
CREATE INDEX idx_vocab_nivel ON vocabulario(nivel_mcer);
CREATE INDEX idx_vocab_estudio ON vocabulario(estudio_id);
CREATE INDEX idx_vocab_apunte ON vocabulario(apunte_id);
CREATE INDEX idx_vocab_fuente ON vocabulario(fuente_id);

CREATE TABLE ingles_nivel (
  id        INTEGER PRIMARY KEY,
  fecha     TEXT NOT NULL,
  nivel     TEXT NOT NULL,
  subnivel  TEXT,
  confianza REAL,
  origen    TEXT NOT NULL,
  detalle   TEXT,
  creado_en TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_ingles_nivel_fecha ON ingles_nivel(fecha);

CREATE TABLE ingles_errores (
  id           INTEGER PRIMARY KEY,
  patron       TEXT NOT NULL,
  titulo       TEXT NOT NULL,
  explicacion  TEXT,
  ejemplo_mal  TEXT,
  ejemplo_bien TEXT,
  veces        INTEGER NOT NULL DEFAULT 1,
  ultima_vez   TEXT,
  superado     INTEGER NOT NULL DEFAULT 0,
  creado_en    TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE UNIQUE INDEX idx_errores_patron ON ingles_errores(patron);

CREATE TABLE ingles_errores_casos (
  id             INTEGER PRIMARY KEY,
  error_id       INTEGER NOT NULL REFERENCES ingles_errores(id) ON DELETE CASCADE,
  texto_original TEXT NOT NULL,
  correccion     TEXT NOT NULL,
  contexto       TEXT,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_errores_casos ON ingles_errores_casos(error_id);

ALTER TABLE tarjetas ADD COLUMN familia TEXT NOT NULL DEFAULT 'academica';
ALTER TABLE tarjetas ADD COLUMN modo TEXT;
ALTER TABLE tarjetas ADD COLUMN vocabulario_id INTEGER REFERENCES vocabulario(id) ON DELETE CASCADE;
CREATE INDEX idx_tarjetas_vocab ON tarjetas(vocabulario_id);

ALTER TABLE preguntas ADD COLUMN idioma TEXT NOT NULL DEFAULT 'es';
ALTER TABLE preguntas ADD COLUMN pregunta_gemela_id INTEGER REFERENCES preguntas(id) ON DELETE SET NULL;
CREATE INDEX idx_preguntas_idioma ON preguntas(asignatura_id, idioma, activa);

ALTER TABLE apuntes ADD COLUMN idioma TEXT NOT NULL DEFAULT 'es';
ALTER TABLE apuntes ADD COLUMN apunte_gemelo_id INTEGER REFERENCES apuntes(id) ON DELETE SET NULL;
ALTER TABLE apuntes ADD COLUMN nivel_mcer TEXT;

ALTER TABLE respuestas ADD COLUMN fallo_idioma INTEGER NOT NULL DEFAULT 0;
ALTER TABLE asignaturas ADD COLUMN idioma_materia TEXT;

INSERT OR IGNORE INTO ajustes (clave, valor) VALUES
  ('idioma_modo', 'bilingue_suave'),
  ('ingles_nivel_actual', ''),
  ('ingles_objetivo', 'B2'),
  ('ingles_mensajes_bilingues', '1'),
  ('ingles_examen_porcentaje', '10'),
  ('ingles_repaso_tope_diario', '30'),
  ('ingles_subida_automatica', '1');
`,
} satisfies Migracion;
