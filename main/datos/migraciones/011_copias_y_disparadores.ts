/*
 * Replaces three search triggers so that they copy the row as it is stored in the table and not
 * the NEW values. The apunte insert trigger already read the table, so it stays as it was. An
 * index on papelera by borrado_en is added too.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Say fuente 7 arrives without a course and another trigger gives it course 2: the change trigger
 * writes rowid 14 with 2, and the insert trigger, if it runs later, deletes and rewrites that
 * entry. With NEW it would put back the empty course.
 */
export default {
  version: 11,
  nombre: "011_copias_y_disparadores",
  sql: `
-- Los valores del disparador son los de antes de que otro le ponga el curso a la fila: se copia la fila guardada.
DROP TRIGGER IF EXISTS trg_busqueda_fuente_alta;
DROP TRIGGER IF EXISTS trg_busqueda_fuente_cambio;
DROP TRIGGER IF EXISTS trg_busqueda_apunte_cambio;
CREATE TRIGGER trg_busqueda_fuente_alta AFTER INSERT ON fuentes
BEGIN
  DELETE FROM busqueda WHERE rowid = NEW.id * 2;
  INSERT INTO busqueda (rowid, titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  SELECT id * 2, COALESCE(titulo, 'Sin título'), COALESCE(texto_bruto, ''), 'fuente', id, asignatura_id, estudio_id,
    COALESCE(fecha_material, creado_en)
  FROM fuentes WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_fuente_cambio
AFTER UPDATE OF titulo, texto_bruto, asignatura_id, estudio_id, fecha_material ON fuentes
BEGIN
  DELETE FROM busqueda WHERE rowid = NEW.id * 2;
  INSERT INTO busqueda (rowid, titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  SELECT id * 2, COALESCE(titulo, 'Sin título'), COALESCE(texto_bruto, ''), 'fuente', id, asignatura_id, estudio_id,
    COALESCE(fecha_material, creado_en)
  FROM fuentes WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_apunte_cambio
AFTER UPDATE OF titulo, contenido_md, vigente, asignatura_id, estudio_id ON apuntes
BEGIN
  DELETE FROM busqueda WHERE rowid = NEW.id * 2 + 1;
  INSERT INTO busqueda (rowid, titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  SELECT id * 2 + 1, titulo, contenido_md, 'apunte', id, asignatura_id, estudio_id, creado_en
  FROM apuntes WHERE id = NEW.id AND vigente = 1;
END;

CREATE INDEX idx_papelera_borrado ON papelera(borrado_en);
`,
} satisfies Migracion;
