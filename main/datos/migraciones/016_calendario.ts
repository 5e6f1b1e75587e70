/*
 * Makes the database look after events and tasks: they inherit the course of their subject, an
 * event that ends before it starts is rejected, and completada_en follows the estado of the task.
 */
import type { Migracion } from "./migracion.ts";

/**
 * The date checks run BEFORE the write, and ABORT undoes the whole statement; a NULL fin passes,
 * because the comparison is not true. Completion is stamped only on the step into 'hecha', so
 * saving a finished task again keeps its time. Writing completada_en does not fire these triggers
 * again, as they watch estado.
 */
export default {
  version: 16,
  nombre: "016_calendario",
  sql: `
ALTER TABLE eventos ADD COLUMN recurrencia_de TEXT;
ALTER TABLE eventos ADD COLUMN pendiente_de_subir INTEGER NOT NULL DEFAULT 0;
CREATE INDEX idx_eventos_rango ON eventos(estudio_id, inicio) WHERE borrado_en IS NULL;
CREATE INDEX idx_eventos_por_subir ON eventos(pendiente_de_subir) WHERE pendiente_de_subir = 1;

CREATE TRIGGER trg_evento_estudio AFTER INSERT ON eventos
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE eventos SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_evento_fin_coherente BEFORE INSERT ON eventos
WHEN NEW.fin < NEW.inicio
BEGIN
  SELECT RAISE(ABORT, 'Un evento no puede terminar antes de empezar');
END;
CREATE TRIGGER trg_evento_fin_coherente_u BEFORE UPDATE OF inicio, fin ON eventos
WHEN NEW.fin < NEW.inicio
BEGIN
  SELECT RAISE(ABORT, 'Un evento no puede terminar antes de empezar');
END;

CREATE TRIGGER trg_tarea_estudio AFTER INSERT ON tareas
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE tareas SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarea_completada AFTER UPDATE OF estado ON tareas
WHEN NEW.estado = 'hecha' AND OLD.estado <> 'hecha'
BEGIN
  UPDATE tareas SET completada_en = datetime('now') WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarea_descompletada AFTER UPDATE OF estado ON tareas
WHEN NEW.estado <> 'hecha' AND OLD.estado = 'hecha'
BEGIN
  UPDATE tareas SET completada_en = NULL WHERE id = NEW.id;
END;
`,
} satisfies Migracion;
