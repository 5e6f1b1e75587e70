/*
 * Adds no_antes_de to trabajos and rebuilds the queue index with it right after estado.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Deleting an apunte only clears apunte_origen_id in those that point to it.
 */
export default {
  version: 13,
  nombre: "013_la_cola_espera",
  sql: `
ALTER TABLE trabajos ADD COLUMN no_antes_de TEXT;
DROP INDEX IF EXISTS idx_trabajos_cola;
CREATE INDEX idx_trabajos_cola ON trabajos(estado, no_antes_de, prioridad, id);

ALTER TABLE apuntes ADD COLUMN apunte_origen_id INTEGER REFERENCES apuntes(id) ON DELETE SET NULL;
CREATE INDEX idx_apuntes_origen ON apuntes(apunte_origen_id, vigente);
`,
} satisfies Migracion;
