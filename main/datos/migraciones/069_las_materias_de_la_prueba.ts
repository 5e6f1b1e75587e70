/*
 * Rebuilds tarjetas so that familia also accepts 'materia', then creates materia_respuestas, where
 * an answer can be stored before it has points.
 */
import type { Migracion } from "./migracion.ts";
import { admitirFamilia } from "./reconstruirTarjetas.ts";

/**
 * puntos is either NULL or between 0 and maximo, both included: with maximo 2, a 0 passes and a
 * 2.5 is rejected.
 */
export default {
  version: 69,
  nombre: "069_las_materias_de_la_prueba",
  reconstruyeTablas: true,
  sql: `
${admitirFamilia("069", "materia", ["academica", "vocabulario", "verbos"])}
CREATE TABLE materia_respuestas (
  id          INTEGER PRIMARY KEY,
  materia     TEXT NOT NULL,
  pregunta    TEXT NOT NULL,
  respuesta   TEXT NOT NULL,
  maximo      REAL NOT NULL CHECK (maximo > 0),
  puntos      REAL CHECK (puntos IS NULL OR (puntos >= 0 AND puntos <= maximo)),
  creado_en   TEXT NOT NULL DEFAULT (datetime('now')),
  puntuado_en TEXT
);
CREATE INDEX idx_materia_respuestas_pregunta ON materia_respuestas(materia, pregunta, creado_en);
`,
} satisfies Migracion;
