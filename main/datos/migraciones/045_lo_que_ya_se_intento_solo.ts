/*
 * Adds three optional columns that stay NULL until the automatic attempt each one stands for is
 * marked.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 45,
  nombre: "045_lo_que_ya_se_intento_solo",
  sql: `
ALTER TABLE fuentes ADD COLUMN automatico_en TEXT;
ALTER TABLE apuntes ADD COLUMN esquema_solo_en TEXT;
ALTER TABLE apuntes ADD COLUMN preguntas_solas_en TEXT;
`,
} satisfies Migracion;
