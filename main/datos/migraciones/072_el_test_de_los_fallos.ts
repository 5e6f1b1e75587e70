/*
 * Rebuilds oposicion_intentos so that que also accepts 'fallos', since SQLite cannot alter a CHECK
 * in place. conRecuento measures attempts, answers, cards and reviews on both sides of the copy
 * and aborts if a number moves.
 */
import type { Migracion } from "./migracion.ts";
import { conRecuento, contar, entero, firmar, largo } from "./recuento.ts";

/**
 * oposicion_respuestas hangs from this table with ON DELETE CASCADE, so dropping it with foreign
 * keys on would take the answers along: that is why reconstruyeTablas is set and the answers are
 * signed too. Ids are copied as they are, or intento_id would point to other attempts. The index
 * comes last because its name is free only once the old table is gone. In the signature a nota of
 * 6.25 counts as 625, and a creado_en that strftime cannot read counts by its length.
 */
export default {
  version: 72,
  nombre: "072_el_test_de_los_fallos",
  reconstruyeTablas: true,
  sql: conRecuento(
    "072",
    {
      intentos: contar("oposicion_intentos"),
      firma_intentos: firmar("oposicion_intentos", [
        "7 * aciertos",
        "11 * errores",
        "13 * blancos",
        entero("COALESCE(nota, 0) * 100"),
        entero("COALESCE(minutos, 0) * 10"),
        largo("oposicion"),
        `3 * ${largo("que")}`,
        `5 * ${largo("referencia")}`,
        "COALESCE(CAST(strftime('%s', creado_en) AS INTEGER) % 100003, length(creado_en))",
      ]),
      respuestas: contar("oposicion_respuestas"),
      firma_respuestas: firmar(
        "oposicion_respuestas",
        ["3 * intento_id", largo("pregunta"), `7 * ${largo("tema")}`, `11 * ${largo("como")}`],
        991,
      ),
      tarjetas: contar("tarjetas"),
      repasos: contar("repasos"),
    },
    `
CREATE TABLE oposicion_intentos_072 (
  id         INTEGER PRIMARY KEY,
  oposicion  TEXT NOT NULL
             CHECK (length(oposicion) BETWEEN 2 AND 40 AND oposicion GLOB '[a-z]*' AND oposicion NOT GLOB '*[^a-z0-9_]*'),
  que        TEXT NOT NULL CHECK (que IN ('tema', 'bloque', 'examen', 'simulacro', 'supuesto', 'fallos')),
  referencia TEXT,
  aciertos   INTEGER NOT NULL CHECK (aciertos >= 0),
  errores    INTEGER NOT NULL CHECK (errores >= 0),
  blancos    INTEGER NOT NULL CHECK (blancos >= 0),
  nota       REAL CHECK (nota IS NULL OR nota BETWEEN 0 AND 10),
  minutos    REAL CHECK (minutos IS NULL OR minutos >= 0),
  creado_en  TEXT NOT NULL DEFAULT (datetime('now')),
  CHECK (aciertos + errores + blancos > 0)
);
INSERT INTO oposicion_intentos_072 (
  id, oposicion, que, referencia, aciertos, errores, blancos, nota, minutos, creado_en)
SELECT id, oposicion, que, referencia, aciertos, errores, blancos, nota, minutos, creado_en FROM oposicion_intentos;
DROP TABLE oposicion_intentos;
ALTER TABLE oposicion_intentos_072 RENAME TO oposicion_intentos;
CREATE INDEX idx_oposicion_intentos_de ON oposicion_intentos(oposicion, que, referencia, creado_en);
`,
  ),
} satisfies Migracion;
