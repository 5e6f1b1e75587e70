/*
 * Attaches photos to a diary day. They follow the entry if its date changes, and id breaks ties
 * between photos with equal orden.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 65,
  nombre: "065_las_fotos_del_diario",
  sql: `
CREATE TABLE IF NOT EXISTS diario_fotos (
  id        INTEGER PRIMARY KEY,
  fecha     TEXT NOT NULL REFERENCES diario(fecha) ON DELETE CASCADE ON UPDATE CASCADE,
  fichero   TEXT NOT NULL UNIQUE,
  orden     INTEGER NOT NULL DEFAULT 0,
  creado_en TEXT NOT NULL DEFAULT (datetime('now', 'localtime'))
);
CREATE INDEX IF NOT EXISTS idx_diario_fotos_dia ON diario_fotos(fecha, orden, id);
`,
} satisfies Migracion;
