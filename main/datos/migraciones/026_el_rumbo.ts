/*
 * Stores a long-term goal in rumbos and its ordered steps in hitos. Steps are deleted with their
 * goal, but deleting a linked study only clears estudio_id, so the step and its grade remain.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The index on (rumbo_id, orden) returns the steps of one goal already sorted. It is not unique,
 * so two steps may share a position.
 */
export default {
  version: 26,
  nombre: "026_el_rumbo",
  sql: `
CREATE TABLE rumbos (
  id             INTEGER PRIMARY KEY,
  meta           TEXT NOT NULL,
  porque         TEXT,
  destino        TEXT,
  resumen        TEXT,
  activo         INTEGER NOT NULL DEFAULT 1,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now', 'localtime')),
  actualizado_en TEXT
);

CREATE TABLE hitos (
  id         INTEGER PRIMARY KEY,
  rumbo_id   INTEGER NOT NULL REFERENCES rumbos(id) ON DELETE CASCADE,
  orden      INTEGER NOT NULL,
  nombre     TEXT NOT NULL,
  etapa      TEXT,
  que        TEXT,
  meses      INTEGER NOT NULL DEFAULT 12,
  ademas     TEXT,
  fuente     TEXT,
  estado     TEXT NOT NULL DEFAULT 'pendiente',
  estudio_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  hecho_en   TEXT,
  nota       REAL,
  nota_texto TEXT,
  creado_en  TEXT NOT NULL DEFAULT (datetime('now', 'localtime'))
);
CREATE INDEX idx_hitos_rumbo ON hitos(rumbo_id, orden);
CREATE INDEX idx_hitos_estudio ON hitos(estudio_id);
`,
} satisfies Migracion;
