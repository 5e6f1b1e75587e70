/*
 * Adds the answers behind each attempt, one row per question, while conRecuento checks that
 * attempts, cards and reviews stay as they were.
 */
import type { Migracion } from "./migracion.ts";
import { conRecuento, contar, entero, firmar, largo } from "./recuento.ts";

/**
 * No existing table is rebuilt here, so reconstruyeTablas is absent. The character check on
 * pregunta starts at position 3, just after a prefix such as 'p:', so 'p:1' passes with the
 * minimum length of 3. The same question can come back in another attempt, but only once within
 * each.
 */
export default {
  version: 71,
  nombre: "071_las_respuestas_de_la_oposicion",
  sql: conRecuento(
    "071",
    {
      intentos: contar("oposicion_intentos"),
      firma_intentos: firmar("oposicion_intentos", [
        "7 * aciertos",
        "11 * errores",
        "13 * blancos",
        entero("COALESCE(nota, 0) * 100"),
        largo("oposicion"),
        largo("que"),
      ]),
      tarjetas: contar("tarjetas"),
      repasos: contar("repasos"),
    },
    `
CREATE TABLE oposicion_respuestas (
  id         INTEGER PRIMARY KEY,
  intento_id INTEGER NOT NULL REFERENCES oposicion_intentos(id) ON DELETE CASCADE,
  pregunta   TEXT NOT NULL CHECK (
               length(pregunta) BETWEEN 3 AND 120
               AND (pregunta GLOB 'p:?*' OR pregunta GLOB 's:?*' OR pregunta GLOB 'e:?*:[1-9]*')
               AND substr(pregunta, 3) NOT GLOB '*[^A-Za-z0-9._:-]*'),
  tema       TEXT CHECK (
               tema IS NULL OR
               (length(tema) BETWEEN 2 AND 10 AND tema GLOB '[A-Z]*' AND tema NOT GLOB '*[^A-Za-z0-9]*')),
  como       TEXT NOT NULL CHECK (como IN ('bien', 'mal', 'blanco')),
  UNIQUE (intento_id, pregunta)
);
CREATE INDEX idx_oposicion_respuestas_tema ON oposicion_respuestas(tema, intento_id);
`,
  ),
} satisfies Migracion;
