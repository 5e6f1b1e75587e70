/*
 * Extends ingles_nivel with the previous level, whether a change was applied and the reply to it.
 * It also creates the level test, with one row per test and one per item, and items are deleted
 * with their test.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The unique index on (prueba_id, clave) keeps an item from appearing twice in a test, even in
 * different rounds. elegida and acertada stay NULL until something records an answer. An open test
 * has terminada_en NULL and abandonada 0, the pair that idx_ingles_prueba_abierta covers.
 */
export default {
  version: 48,
  nombre: "048_el_nivel_se_mide",
  sql: `
ALTER TABLE ingles_nivel ADD COLUMN nivel_anterior TEXT;
ALTER TABLE ingles_nivel ADD COLUMN aplicado INTEGER NOT NULL DEFAULT 0;
ALTER TABLE ingles_nivel ADD COLUMN automatico INTEGER NOT NULL DEFAULT 0;
ALTER TABLE ingles_nivel ADD COLUMN respuesta TEXT;
ALTER TABLE ingles_nivel ADD COLUMN respondido_en TEXT;
CREATE INDEX idx_ingles_nivel_aplicado ON ingles_nivel(aplicado, fecha);
CREATE INDEX idx_ingles_nivel_respuesta ON ingles_nivel(respuesta);

CREATE TABLE ingles_prueba (
  id               INTEGER PRIMARY KEY,
  empezada_en      TEXT NOT NULL DEFAULT (datetime('now')),
  terminada_en     TEXT,
  nivel_inicial    TEXT NOT NULL,
  nivel_ronda      TEXT NOT NULL,
  ronda            INTEGER NOT NULL DEFAULT 1,
  escalones_vistos TEXT NOT NULL DEFAULT '',
  nivel_resultado  TEXT,
  confianza        REAL,
  abandonada       INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX idx_ingles_prueba_abierta ON ingles_prueba(terminada_en, abandonada);

CREATE TABLE ingles_prueba_items (
  id            INTEGER PRIMARY KEY,
  prueba_id     INTEGER NOT NULL REFERENCES ingles_prueba(id) ON DELETE CASCADE,
  ronda         INTEGER NOT NULL,
  clave         TEXT NOT NULL,
  nivel         TEXT NOT NULL,
  area          TEXT NOT NULL,
  elegida       INTEGER,
  acertada      INTEGER,
  contestada_en TEXT
);
CREATE UNIQUE INDEX idx_prueba_item ON ingles_prueba_items(prueba_id, clave);
CREATE INDEX idx_prueba_item_ronda ON ingles_prueba_items(prueba_id, ronda);
`,
} satisfies Migracion;
