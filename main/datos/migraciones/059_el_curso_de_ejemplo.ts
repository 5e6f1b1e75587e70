/*
 * Marks one study as the example course and has the database guard its rules: there can be only
 * one, and it cannot be closed. It also redefines how sources, topics and loose notes inserted
 * without a study get theirs.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The update trigger skips the row itself with id <> NEW.id, so saving the flag again on the
 * example is allowed. For the study, the subject's comes first, then the active course unless it
 * is the example, and otherwise it stays NULL. The three triggers are dropped first because their
 * names are reused.
 */
export default {
  version: 59,
  nombre: "059_el_curso_de_ejemplo",
  sql: `
ALTER TABLE estudios ADD COLUMN es_ejemplo INTEGER NOT NULL DEFAULT 0 CHECK (es_ejemplo IN (0, 1));

CREATE TRIGGER trg_un_solo_ejemplo BEFORE INSERT ON estudios
WHEN NEW.es_ejemplo = 1 AND EXISTS (SELECT 1 FROM estudios WHERE es_ejemplo = 1)
BEGIN
  SELECT RAISE(ABORT, 'Ya hay un curso de ejemplo');
END;
CREATE TRIGGER trg_un_solo_ejemplo_u BEFORE UPDATE OF es_ejemplo ON estudios
WHEN NEW.es_ejemplo = 1 AND EXISTS (SELECT 1 FROM estudios WHERE es_ejemplo = 1 AND id <> NEW.id)
BEGIN
  SELECT RAISE(ABORT, 'Ya hay un curso de ejemplo');
END;
CREATE TRIGGER trg_ejemplo_no_se_cierra BEFORE UPDATE OF cerrado_en ON estudios
WHEN NEW.es_ejemplo = 1 AND NEW.cerrado_en IS NOT NULL
BEGIN
  SELECT RAISE(ABORT, 'El curso de ejemplo no se cierra');
END;
CREATE TRIGGER trg_ejemplo_no_se_cierra_al_nacer BEFORE INSERT ON estudios
WHEN NEW.es_ejemplo = 1 AND NEW.cerrado_en IS NOT NULL
BEGIN
  SELECT RAISE(ABORT, 'El curso de ejemplo no se cierra');
END;

-- Lo que entra sin asignatura con el ejemplo abierto se queda sin curso: es del estudiante, no del ejemplo.
DROP TRIGGER IF EXISTS trg_fuentes_estudio;
CREATE TRIGGER trg_fuentes_estudio AFTER INSERT ON fuentes WHEN NEW.estudio_id IS NULL
BEGIN
  UPDATE fuentes SET estudio_id = COALESCE(
    (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id),
    (SELECT id FROM curso_activo WHERE es_ejemplo = 0))
  WHERE id = NEW.id;
END;
DROP TRIGGER IF EXISTS trg_tema_estudio;
CREATE TRIGGER trg_tema_estudio AFTER INSERT ON temas WHEN NEW.estudio_id IS NULL
BEGIN
  UPDATE temas SET estudio_id = COALESCE(
    (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id),
    (SELECT id FROM curso_activo WHERE es_ejemplo = 0))
  WHERE id = NEW.id;
END;
DROP TRIGGER IF EXISTS trg_nota_estudio;
CREATE TRIGGER trg_nota_estudio AFTER INSERT ON notas_sueltas WHEN NEW.estudio_id IS NULL
BEGIN
  UPDATE notas_sueltas SET estudio_id = COALESCE(
    (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id),
    (SELECT id FROM curso_activo WHERE es_ejemplo = 0))
  WHERE id = NEW.id;
END;
`,
} satisfies Migracion;
