/*
 * Adds two optional text columns to estudios, NULL in existing studies.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 28,
  nombre: "028_la_fecha_que_importa",
  sql: `
ALTER TABLE estudios ADD COLUMN meta_en TEXT;
ALTER TABLE estudios ADD COLUMN meta_nombre TEXT;
`,
} satisfies Migracion;
