/*
 * Creates three tables that tie local data to Drive ids: folders by path, uploaded sources and
 * media split into parts.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The unique indexes allow one upload per source and one row per part of a sello, so a repeated
 * upload has to update its row. Deleting a source removes its upload record here, not the file in
 * Drive.
 */
export default {
  version: 61,
  nombre: "061_las_conexiones",
  sql: `
CREATE TABLE IF NOT EXISTS drive_carpetas (
  id        INTEGER PRIMARY KEY,
  ruta      TEXT NOT NULL UNIQUE,
  drive_id  TEXT NOT NULL,
  creada_en TEXT NOT NULL DEFAULT (datetime('now')),
  vista_en  TEXT
);

CREATE TABLE IF NOT EXISTS drive_subidas (
  id        INTEGER PRIMARY KEY,
  fuente_id INTEGER NOT NULL REFERENCES fuentes(id) ON DELETE CASCADE,
  drive_id  TEXT NOT NULL,
  ruta      TEXT NOT NULL,
  bytes     INTEGER NOT NULL DEFAULT 0,
  subido_en TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE UNIQUE INDEX IF NOT EXISTS idx_drive_subidas_fuente ON drive_subidas(fuente_id);

CREATE TABLE IF NOT EXISTS drive_medios (
  id        INTEGER PRIMARY KEY,
  sello     TEXT NOT NULL,
  parte     INTEGER NOT NULL,
  partes    INTEGER NOT NULL,
  nombre    TEXT NOT NULL,
  drive_id  TEXT NOT NULL,
  bytes     INTEGER NOT NULL DEFAULT 0,
  ficheros  INTEGER NOT NULL DEFAULT 0,
  cifrada   INTEGER NOT NULL DEFAULT 0,
  subida_en TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE UNIQUE INDEX IF NOT EXISTS idx_drive_medios_parte ON drive_medios(sello, parte);
`,
} satisfies Migracion;
