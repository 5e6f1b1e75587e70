/*
 * Adds English versions of questions, and the language and Spanish copies of answers. Rows already
 * in respuestas and feynman become 'es' through the column default.
 */
import type { Migracion } from "./migracion.ts";

/**
 * en_estado and idioma_veredicto may be NULL, meaning no value has been given yet. The partial
 * index contains only answers with fallo_idioma = 1, so a query has to include that condition to
 * use it.
 */
export default {
  version: 54,
  nombre: "054_el_ingles_dentro_del_estudio",
  sql: `
ALTER TABLE preguntas ADD COLUMN enunciado_en TEXT;
ALTER TABLE preguntas ADD COLUMN opciones_en TEXT;
ALTER TABLE preguntas ADD COLUMN en_techo TEXT;
ALTER TABLE preguntas ADD COLUMN en_revision TEXT;
ALTER TABLE preguntas ADD COLUMN en_estado TEXT
  CHECK (en_estado IS NULL OR en_estado IN ('dentro', 'por_encima', 'aceptada'));
ALTER TABLE preguntas ADD COLUMN en_escrita_en TEXT;

ALTER TABLE respuestas ADD COLUMN idioma TEXT NOT NULL DEFAULT 'es' CHECK (idioma IN ('es', 'en'));
ALTER TABLE respuestas ADD COLUMN enunciado_es_snapshot TEXT;
ALTER TABLE respuestas ADD COLUMN opciones_es_snapshot TEXT;
ALTER TABLE respuestas ADD COLUMN respuesta_es TEXT;
ALTER TABLE respuestas ADD COLUMN idioma_veredicto TEXT
  CHECK (idioma_veredicto IS NULL OR idioma_veredicto IN ('idioma', 'contenido'));
CREATE INDEX idx_respuestas_fallo_idioma ON respuestas(fallo_idioma, creado_en) WHERE fallo_idioma = 1;

ALTER TABLE feynman ADD COLUMN idioma TEXT NOT NULL DEFAULT 'es' CHECK (idioma IN ('es', 'en'));
ALTER TABLE feynman ADD COLUMN idioma_nota TEXT;
`,
} satisfies Migracion;
