/*
 * Rebuilds notas_sueltas and temas to give them CHECK rules, which SQLite cannot add to an
 * existing column. Each table is renamed to an _old name, created again, refilled from the old
 * rows and indexed only after the old one is dropped, because index names are shared by the whole
 * database and stay taken until then. The insert triggers come after the refill, so copying rows
 * does not fire them. From then on they fill in a missing estudio_id and copy names or the topic
 * id into rows that arrive without them. Last, colours stored as hex values in asignaturas become
 * slot names.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The copies turn values the new CHECKs would reject into the default: an unknown or NULL tipo
 * becomes 'nota', and any entra_examen other than 0, NULL included, becomes 1. The LEFT JOINs keep
 * notes with no subject or teacher, whose name stays NULL. The stored names outlive a deleted
 * subject, since ON DELETE SET NULL clears only the id. For a missing estudio_id the subject's
 * course wins and curso_activo is the fallback. Colours are compared in lower case, so '#0E6E6B'
 * gives 'a2'; an unlisted hex gives 'a1', and a value not starting with # is left alone.
 */
export default {
  version: 5,
  nombre: "005_avisos_y_guardas",
  reconstruyeTablas: true,
  sql: `
DROP TABLE IF EXISTS notas_sueltas_old;
ALTER TABLE notas_sueltas RENAME TO notas_sueltas_old;
CREATE TABLE notas_sueltas (
  id                INTEGER PRIMARY KEY,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id           INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  profesor_id       INTEGER REFERENCES profesores(id) ON DELETE SET NULL,
  estudio_id        INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  asignatura_nombre TEXT,
  profesor_nombre   TEXT,
  tipo              TEXT NOT NULL DEFAULT 'nota' CHECK (tipo IN ('nota', 'aviso_profesor', 'duda', 'idea')),
  texto             TEXT NOT NULL,
  resuelta          INTEGER NOT NULL DEFAULT 0,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now'))
);
INSERT INTO notas_sueltas (
  id, asignatura_id, tema_id, profesor_id, estudio_id, asignatura_nombre, profesor_nombre, tipo, texto, resuelta,
  creado_en)
SELECT
  n.id, n.asignatura_id, n.tema_id, n.profesor_id, n.estudio_id, a.nombre, p.nombre,
  CASE WHEN n.tipo IN ('aviso_profesor', 'duda', 'idea') THEN n.tipo ELSE 'nota' END, n.texto, n.resuelta, n.creado_en
FROM notas_sueltas_old n
LEFT JOIN asignaturas a ON a.id = n.asignatura_id
LEFT JOIN profesores p ON p.id = n.profesor_id;
DROP TABLE notas_sueltas_old;
CREATE INDEX idx_notas_asignatura ON notas_sueltas(asignatura_id, resuelta);
CREATE INDEX idx_notas_tema ON notas_sueltas(tema_id);
CREATE INDEX idx_notas_profesor ON notas_sueltas(profesor_id, resuelta);
CREATE INDEX idx_notas_estudio ON notas_sueltas(estudio_id);

DROP TABLE IF EXISTS temas_old;
ALTER TABLE temas RENAME TO temas_old;
CREATE TABLE temas (
  id            INTEGER PRIMARY KEY,
  asignatura_id INTEGER NOT NULL REFERENCES asignaturas(id) ON DELETE CASCADE,
  padre_id      INTEGER REFERENCES temas(id) ON DELETE CASCADE,
  estudio_id    INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  numero        TEXT,
  titulo        TEXT NOT NULL,
  descripcion   TEXT,
  orden         INTEGER NOT NULL DEFAULT 0,
  estado        TEXT NOT NULL DEFAULT 'pendiente' CHECK (estado IN ('pendiente', 'en_curso', 'dado', 'dominado')),
  entra_examen  INTEGER NOT NULL DEFAULT 1 CHECK (entra_examen IN (0, 1)),
  creado_en     TEXT NOT NULL DEFAULT (datetime('now'))
);
INSERT INTO temas (
  id, asignatura_id, padre_id, estudio_id, numero, titulo, descripcion, orden, estado, entra_examen, creado_en)
SELECT
  id, asignatura_id, padre_id, estudio_id, numero, titulo, descripcion, orden,
  CASE WHEN estado IN ('en_curso', 'dado', 'dominado') THEN estado ELSE 'pendiente' END,
  CASE entra_examen WHEN 0 THEN 0 ELSE 1 END, creado_en
FROM temas_old;
DROP TABLE temas_old;
CREATE INDEX idx_temas_asignatura ON temas(asignatura_id, orden);
CREATE INDEX idx_temas_padre ON temas(padre_id);
CREATE INDEX idx_temas_estudio ON temas(estudio_id);

ALTER TABLE profesores ADD COLUMN nombre_norm TEXT;
ALTER TABLE centros ADD COLUMN nombre_norm TEXT;
CREATE INDEX idx_profesores_norm ON profesores(nombre_norm);
CREATE INDEX idx_centros_norm ON centros(nombre_norm);

CREATE TRIGGER trg_tema_estudio AFTER INSERT ON temas WHEN NEW.estudio_id IS NULL
BEGIN
  UPDATE temas SET estudio_id = COALESCE(
    (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id), (SELECT id FROM curso_activo))
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_nota_estudio AFTER INSERT ON notas_sueltas WHEN NEW.estudio_id IS NULL
BEGIN
  UPDATE notas_sueltas SET estudio_id = COALESCE(
    (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id), (SELECT id FROM curso_activo))
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_nota_snapshot AFTER INSERT ON notas_sueltas
WHEN NEW.asignatura_nombre IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE notas_sueltas SET
    asignatura_nombre = (SELECT nombre FROM asignaturas WHERE id = NEW.asignatura_id),
    profesor_nombre = COALESCE(NEW.profesor_nombre, (SELECT nombre FROM profesores WHERE id = NEW.profesor_id))
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_examen_snapshot_nombre AFTER INSERT ON examenes
WHEN NEW.asignatura_nombre IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE examenes SET asignatura_nombre = (SELECT nombre FROM asignaturas WHERE id = NEW.asignatura_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_calificacion_snapshot_nombre AFTER INSERT ON calificaciones
WHEN NEW.asignatura_nombre IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE calificaciones SET asignatura_nombre = (SELECT nombre FROM asignaturas WHERE id = NEW.asignatura_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_respuesta_snapshot_tema AFTER INSERT ON respuestas
WHEN NEW.tema_id_snapshot IS NULL AND NEW.pregunta_id IS NOT NULL
BEGIN
  UPDATE respuestas SET tema_id_snapshot = (SELECT tema_id FROM preguntas WHERE id = NEW.pregunta_id)
  WHERE id = NEW.id;
END;

-- Los colores sueltos pasan a ser ranuras, que cada tema de la interfaz pinta a su manera.
UPDATE asignaturas SET color = CASE lower(color)
  WHEN '#b82c63' THEN 'a1'
  WHEN '#0e6e6b' THEN 'a2'
  WHEN '#7a4bbd' THEN 'a3'
  WHEN '#9e5d0b' THEN 'a4'
  WHEN '#2563a8' THEN 'a5'
  WHEN '#a3323a' THEN 'a6'
  WHEN '#3f7d20' THEN 'a7'
  WHEN '#7c5a2e' THEN 'a8'
  ELSE 'a1' END
WHERE color LIKE '#%';
`,
} satisfies Migracion;
