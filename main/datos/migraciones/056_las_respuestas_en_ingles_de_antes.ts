/*
 * Runs the same shared SQL that closes migration 055, with nothing added.
 */
import type { Migracion } from "./migracion.ts";
import { DECIDIR_LAS_RESPUESTAS_EN_INGLES } from "./respuestasEnIngles.ts";

export default {
  version: 56,
  nombre: "056_las_respuestas_en_ingles_de_antes",
  sql: DECIDIR_LAS_RESPUESTAS_EN_INGLES,
} satisfies Migracion;
