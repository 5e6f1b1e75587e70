/*
 * Renames a column of apuntes to editado_a_mano, leaving its values untouched.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 66,
  nombre: "066_la_columna_no_lleva_un_nombre_propio",
  sql: `
ALTER TABLE apuntes RENAME COLUMN editado_por_ilvane TO editado_a_mano;
`,
} satisfies Migracion;
