/*
 * Stamps finished tasks in local time and converts the times already stored.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Two hours ahead of UTC, 23:30 becomes 01:30 of the next day. Running it twice would shift the
 * times twice. COALESCE keeps text that datetime cannot read.
 */
export default {
  version: 19,
  nombre: "019_hechas_hoy",
  sql: `
-- «Hechas hoy» se cuenta por el día de quien estudia, no por el de Greenwich.
DROP TRIGGER IF EXISTS trg_tarea_completada;
CREATE TRIGGER trg_tarea_completada AFTER UPDATE OF estado ON tareas
WHEN NEW.estado = 'hecha' AND OLD.estado <> 'hecha'
BEGIN
  UPDATE tareas SET completada_en = datetime('now', 'localtime') WHERE id = NEW.id;
END;
UPDATE tareas SET completada_en = COALESCE(datetime(completada_en, 'localtime'), completada_en)
WHERE completada_en IS NOT NULL;
`,
} satisfies Migracion;
