/*
 * Rebuilds tarjetas so that familia also accepts 'oposicion', then creates oposicion_intentos,
 * which keeps the totals of each attempt.
 */
import type { Migracion } from "./migracion.ts";
import { admitirFamilia } from "./reconstruirTarjetas.ts";

/**
 * An attempt needs at least one question: 0 right, 0 wrong and 3 blank is accepted, three zeros
 * are not. oposicion must start with a lowercase letter and go on with lowercase letters, digits
 * or underscores, 2 to 40 characters in all.
 */
export default {
  version: 70,
  nombre: "070_las_oposiciones",
  reconstruyeTablas: true,
  sql: `
${admitirFamilia("070", "oposicion", ["academica", "vocabulario", "verbos", "materia"])}
CREATE TABLE oposicion_intentos (
  id         INTEGER PRIMARY KEY,
  oposicion  TEXT NOT NULL
             CHECK (length(oposicion) BETWEEN 2 AND 40 AND oposicion GLOB '[a-z]*' AND oposicion NOT GLOB '*[^a-z0-9_]*'),
  que        TEXT NOT NULL CHECK (que IN ('tema', 'bloque', 'examen', 'simulacro', 'supuesto')),
  referencia TEXT,
  aciertos   INTEGER NOT NULL CHECK (aciertos >= 0),
  errores    INTEGER NOT NULL CHECK (errores >= 0),
  blancos    INTEGER NOT NULL CHECK (blancos >= 0),
  nota       REAL CHECK (nota IS NULL OR nota BETWEEN 0 AND 10),
  minutos    REAL CHECK (minutos IS NULL OR minutos >= 0),
  creado_en  TEXT NOT NULL DEFAULT (datetime('now')),
  CHECK (aciertos + errores + blancos > 0)
);
CREATE INDEX idx_oposicion_intentos_de ON oposicion_intentos(oposicion, que, referencia, creado_en);
`,
} satisfies Migracion;
