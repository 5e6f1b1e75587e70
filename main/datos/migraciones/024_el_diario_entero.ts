/*
 * Adds two text columns to diario and the diario_preguntas setting.
 */
import type { Migracion } from "./migracion.ts";

/**
 * OR IGNORE keeps the stored value if the clave already exists.
 */
export default {
  version: 24,
  nombre: "024_el_diario_entero",
  sql: `
ALTER TABLE diario ADD COLUMN guiada TEXT;
ALTER TABLE diario ADD COLUMN comentada_en TEXT;
INSERT OR IGNORE INTO ajustes (clave, valor) VALUES ('diario_preguntas', '1');
`,
} satisfies Migracion;
