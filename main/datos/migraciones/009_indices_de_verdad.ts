/*
 * Makes a content hash unique within each course instead of relying on idx_fuentes_hash, and adds
 * indexes that list fuentes newest first.
 */
import type { Migracion } from "./migracion.ts";

/**
 * idx_fuentes_hash_fichero leads with the hash, so a file can be looked up across courses.
 */
export default {
  version: 9,
  nombre: "009_indices_de_verdad",
  sql: `
-- El mismo fichero puede estar en dos cursos; repetido, sólo dentro de uno se rechaza.
DROP INDEX IF EXISTS idx_fuentes_hash;
CREATE UNIQUE INDEX idx_fuentes_hash_curso ON fuentes(estudio_id, hash_contenido) WHERE hash_contenido IS NOT NULL;
CREATE INDEX idx_fuentes_hash_fichero ON fuentes(hash_contenido);
CREATE INDEX idx_fuentes_asig_orden ON fuentes(asignatura_id, creado_en DESC);
CREATE INDEX idx_fuentes_estudio_orden ON fuentes(estudio_id, creado_en DESC);
`,
} satisfies Migracion;
