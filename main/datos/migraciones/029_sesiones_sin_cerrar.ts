/*
 * Adds a flag that starts at 0 and sets it on past sessions of exactly 480 minutes, not 479 or
 * 481.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 29,
  nombre: "029_sesiones_sin_cerrar",
  sql: `
-- Ocho horas justas era lo que se apuntaba a una sesión que nadie había parado.
ALTER TABLE sesiones_estudio ADD COLUMN cerrada_sola INTEGER NOT NULL DEFAULT 0;
UPDATE sesiones_estudio SET cerrada_sola = 1 WHERE minutos = 480;
`,
} satisfies Migracion;
