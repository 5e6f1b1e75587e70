/*
 * Creates a table that pairs an old row number with a new one, which may be NULL, and indexes it
 * in both directions.
 */
import type { Migracion } from "./migracion.ts";

/**
 * SQLite uses the index on (enlaces IS NULL) only when a query writes that same expression.
 */
export default {
  version: 41,
  nombre: "041_los_numeros_de_la_papelera",
  sql: `
CREATE TABLE papelera_numeros (
  id         INTEGER PRIMARY KEY,
  tabla      TEXT NOT NULL,
  viejo      INTEGER NOT NULL,
  nuevo      INTEGER,
  borrado_en TEXT NOT NULL,
  en         TEXT NOT NULL
);
CREATE INDEX idx_papelera_numeros_viejo ON papelera_numeros(tabla, viejo, borrado_en);
CREATE INDEX idx_papelera_numeros_nuevo ON papelera_numeros(tabla, nuevo, en);
CREATE INDEX idx_papelera_numeros_en ON papelera_numeros(borrado_en);

CREATE INDEX idx_papelera_lote_borrado ON papelera(lote, borrado_en, (enlaces IS NULL));
CREATE INDEX idx_papelera_fila ON papelera(tabla, fila_id, borrado_en, lote);
`,
} satisfies Migracion;
