/*
 * Records completed topics. tema_id is the primary key, so a topic has at most one row, deleted
 * with the topic or its study.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 64,
  nombre: "064_los_temas_completados",
  sql: `
CREATE TABLE IF NOT EXISTS temas_completados (
  tema_id    INTEGER PRIMARY KEY REFERENCES temas(id) ON DELETE CASCADE,
  estudio_id INTEGER NOT NULL REFERENCES estudios(id) ON DELETE CASCADE,
  dia_local  TEXT NOT NULL,
  sembrado   INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX IF NOT EXISTS idx_temas_completados_estudio ON temas_completados(estudio_id);
`,
} satisfies Migracion;
