/*
 * Keeps vocabulary cards out of any course: the trigger no longer gives them their subject's
 * course.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The last UPDATE clears the course from the vocabulary cards that already had one.
 */
export default {
  version: 22,
  nombre: "022_el_vocabulario_no_es_del_curso",
  sql: `
DROP TRIGGER IF EXISTS trg_tarjeta_estudio;
CREATE TRIGGER trg_tarjeta_estudio AFTER INSERT ON tarjetas
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL AND NEW.familia <> 'vocabulario'
BEGIN
  UPDATE tarjetas SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
UPDATE tarjetas SET estudio_id = NULL WHERE familia = 'vocabulario';
`,
} satisfies Migracion;
