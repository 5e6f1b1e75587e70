/*
 * Creates a table of pending links between a child row and a parent row, and indexes fuentes by
 * file path. Both tables are named as text, so no foreign key removes these rows.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 42,
  nombre: "042_lo_que_espera_a_colgar",
  sql: `
CREATE TABLE papelera_por_colgar (
  id              INTEGER PRIMARY KEY,
  hijo_tabla      TEXT NOT NULL,
  hijo            INTEGER NOT NULL,
  hijo_borrado_en TEXT NOT NULL,
  columna         TEXT NOT NULL,
  padre_tabla     TEXT NOT NULL,
  padre           INTEGER NOT NULL,
  en              TEXT NOT NULL
);
CREATE INDEX idx_papelera_por_colgar_hijo ON papelera_por_colgar(hijo_tabla, hijo, hijo_borrado_en);
CREATE INDEX idx_papelera_por_colgar_en ON papelera_por_colgar(en);

CREATE INDEX idx_fuentes_ruta ON fuentes(ruta_fichero);
`,
} satisfies Migracion;
