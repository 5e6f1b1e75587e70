/*
 * Adds editada_en to preguntas and an index to filter a study's questions by origin.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 49,
  nombre: "049_la_pregunta_que_arreglaste",
  sql: `
ALTER TABLE preguntas ADD COLUMN editada_en TEXT;
CREATE INDEX idx_preguntas_suyas ON preguntas(estudio_id, origen);
`,
} satisfies Migracion;
