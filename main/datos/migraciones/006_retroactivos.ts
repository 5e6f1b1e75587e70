/*
 * Fills in old rows that the insert triggers of 005 could not reach: estudio_id comes from the
 * subject, and the subject and teacher names from their own tables. It then adds estudio_nombre to
 * the notes, with triggers that complete new notes and grades in the same way.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Rows with no subject find nothing in the subquery and stay NULL. trg_nota_profesor_nombre covers
 * a note with a teacher but no subject, which trg_nota_snapshot skips. trg_nota_estudio_nombre
 * listens to updates of estudio_id, so it runs when trg_nota_estudio writes the course into a new
 * note.
 */
export default {
  version: 6,
  nombre: "006_retroactivos",
  sql: `
UPDATE temas SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id)
WHERE estudio_id IS NULL;
UPDATE notas_sueltas SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id)
WHERE estudio_id IS NULL;
UPDATE calificaciones SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id)
WHERE estudio_id IS NULL;

UPDATE notas_sueltas SET asignatura_nombre = (SELECT a.nombre FROM asignaturas a WHERE a.id = asignatura_id)
WHERE asignatura_nombre IS NULL;
UPDATE notas_sueltas SET profesor_nombre = (SELECT p.nombre FROM profesores p WHERE p.id = profesor_id)
WHERE profesor_nombre IS NULL;
UPDATE calificaciones SET asignatura_nombre = (SELECT a.nombre FROM asignaturas a WHERE a.id = asignatura_id)
WHERE asignatura_nombre IS NULL;

ALTER TABLE notas_sueltas ADD COLUMN estudio_nombre TEXT;

CREATE TRIGGER trg_nota_profesor_nombre AFTER INSERT ON notas_sueltas
WHEN NEW.profesor_nombre IS NULL AND NEW.profesor_id IS NOT NULL
BEGIN
  UPDATE notas_sueltas SET profesor_nombre = (SELECT nombre FROM profesores WHERE id = NEW.profesor_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_nota_estudio_nombre AFTER UPDATE OF estudio_id ON notas_sueltas
WHEN NEW.estudio_nombre IS NULL AND NEW.estudio_id IS NOT NULL
BEGIN
  UPDATE notas_sueltas SET estudio_nombre = (SELECT nombre FROM estudios WHERE id = NEW.estudio_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_calificacion_estudio AFTER INSERT ON calificaciones
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE calificaciones SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id)
  WHERE id = NEW.id;
END;
`,
} satisfies Migracion;
