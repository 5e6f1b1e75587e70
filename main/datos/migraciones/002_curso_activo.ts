/*
 * Links each course and subject to its predecessor, gives courses closing and summary columns, and
 * exposes through one view the course that the estudio_activo setting points to.
 */
import type { Migracion } from "./migracion.ts";

/**
 * curso_activo casts the stored text to a number, so '7' selects the estudios row with id 7. A
 * NULL from the subquery equals no id and leaves the view empty. OR IGNORE skips the row if it
 * would break a uniqueness constraint.
 */
export default {
  version: 2,
  nombre: "002_curso_activo",
  sql: `
ALTER TABLE estudios ADD COLUMN cerrado_en TEXT;
ALTER TABLE estudios ADD COLUMN resumen_final TEXT;
ALTER TABLE estudios ADD COLUMN estudio_anterior_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL;
CREATE INDEX idx_estudios_anterior ON estudios(estudio_anterior_id);

ALTER TABLE asignaturas ADD COLUMN asignatura_anterior_id INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL;
CREATE INDEX idx_asignaturas_anterior ON asignaturas(asignatura_anterior_id);

INSERT OR IGNORE INTO ajustes (clave, valor) VALUES ('estudio_activo', '');

CREATE VIEW curso_activo AS
  SELECT * FROM estudios
  WHERE id = (SELECT CAST(NULLIF(valor, '') AS INTEGER) FROM ajustes WHERE clave = 'estudio_activo');
`,
} satisfies Migracion;
