/*
 * Adds idioma_paso and runs the shared SQL for answers in English.
 */
import type { Migracion } from "./migracion.ts";
import { DECIDIR_LAS_RESPUESTAS_EN_INGLES } from "./respuestasEnIngles.ts";

/**
 * The setting changes only if it is still '10'; another value is kept.
 */
export default {
  version: 55,
  nombre: "055_ante_la_duda_ni_suma_ni_resta",
  sql: `
ALTER TABLE respuestas ADD COLUMN idioma_paso TEXT
  CHECK (idioma_paso IS NULL OR idioma_paso IN ('en_espanol', 'sin_comprobar'));
UPDATE ajustes SET valor = '0' WHERE clave = 'ingles_examen_porcentaje' AND valor = '10';
${DECIDIR_LAS_RESPUESTAS_EN_INGLES}`,
} satisfies Migracion;
