/*
 * Rebuilds the search index so that the rowid itself tells which row an entry belongs to, and
 * rewrites the six triggers to delete by rowid. The old triggers go first, then busqueda is
 * emptied, refilled with the computed rowids and given its new triggers. The listing indexes of
 * fuentes are also rebuilt with id as a tie-breaker, and trabajos gains two columns that start at
 * 0.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Fuente 5 lives in rowid 10 and apunte 5 in rowid 11: even numbers are fuentes and odd ones
 * apuntes, so they cannot collide. The refill and the triggers must use the same formula, or a
 * delete would miss its entry or hit another one. Emptying the table is necessary because the old
 * entries had rowids with no relation to the id. Only fuentes and apuntes with vigente = 1 are
 * written back. The indexes are dropped before being created because they reuse their names; id
 * DESC gives rows with the same creado_en a fixed order.
 */
export default {
  version: 10,
  nombre: "010_indice_por_rowid",
  sql: `
-- Buscar por tipo y ref_id recorría el índice entero en cada cambio: la fila de una fuente es ahora la 2 × id y la de
-- un apunte la 2 × id + 1.
DROP TRIGGER IF EXISTS trg_busqueda_fuente_alta;
DROP TRIGGER IF EXISTS trg_busqueda_fuente_cambio;
DROP TRIGGER IF EXISTS trg_busqueda_fuente_baja;
DROP TRIGGER IF EXISTS trg_busqueda_apunte_alta;
DROP TRIGGER IF EXISTS trg_busqueda_apunte_cambio;
DROP TRIGGER IF EXISTS trg_busqueda_apunte_baja;

DELETE FROM busqueda;
INSERT INTO busqueda (rowid, titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
SELECT id * 2, COALESCE(titulo, 'Sin título'), COALESCE(texto_bruto, ''), 'fuente', id, asignatura_id, estudio_id,
  COALESCE(fecha_material, creado_en)
FROM fuentes;
INSERT INTO busqueda (rowid, titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
SELECT id * 2 + 1, titulo, contenido_md, 'apunte', id, asignatura_id, estudio_id, creado_en
FROM apuntes WHERE vigente = 1;

CREATE TRIGGER trg_busqueda_fuente_alta AFTER INSERT ON fuentes
BEGIN
  DELETE FROM busqueda WHERE rowid = NEW.id * 2;
  INSERT INTO busqueda (rowid, titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  VALUES (NEW.id * 2, COALESCE(NEW.titulo, 'Sin título'), COALESCE(NEW.texto_bruto, ''), 'fuente', NEW.id,
    NEW.asignatura_id, NEW.estudio_id, COALESCE(NEW.fecha_material, NEW.creado_en));
END;
CREATE TRIGGER trg_busqueda_fuente_cambio
AFTER UPDATE OF titulo, texto_bruto, asignatura_id, estudio_id, fecha_material ON fuentes
BEGIN
  DELETE FROM busqueda WHERE rowid = NEW.id * 2;
  INSERT INTO busqueda (rowid, titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  VALUES (NEW.id * 2, COALESCE(NEW.titulo, 'Sin título'), COALESCE(NEW.texto_bruto, ''), 'fuente', NEW.id,
    NEW.asignatura_id, NEW.estudio_id, COALESCE(NEW.fecha_material, NEW.creado_en));
END;
CREATE TRIGGER trg_busqueda_fuente_baja AFTER DELETE ON fuentes
BEGIN
  DELETE FROM busqueda WHERE rowid = OLD.id * 2;
END;
-- Primero se borra: si el apunte acaba de tomar su curso, el otro disparador ya lo ha metido en el índice.
CREATE TRIGGER trg_busqueda_apunte_alta AFTER INSERT ON apuntes WHEN NEW.vigente = 1
BEGIN
  DELETE FROM busqueda WHERE rowid = NEW.id * 2 + 1;
  INSERT INTO busqueda (rowid, titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  SELECT id * 2 + 1, titulo, contenido_md, 'apunte', id, asignatura_id, estudio_id, creado_en
  FROM apuntes WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_apunte_cambio
AFTER UPDATE OF titulo, contenido_md, vigente, asignatura_id, estudio_id ON apuntes
BEGIN
  DELETE FROM busqueda WHERE rowid = NEW.id * 2 + 1;
  INSERT INTO busqueda (rowid, titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  SELECT NEW.id * 2 + 1, NEW.titulo, NEW.contenido_md, 'apunte', NEW.id, NEW.asignatura_id, NEW.estudio_id,
    NEW.creado_en
  WHERE NEW.vigente = 1;
END;
CREATE TRIGGER trg_busqueda_apunte_baja AFTER DELETE ON apuntes
BEGIN
  DELETE FROM busqueda WHERE rowid = OLD.id * 2 + 1;
END;

-- Dos ficheros soltados a la vez tienen la misma hora: sin el id cambiaban de sitio entre página y página.
DROP INDEX IF EXISTS idx_fuentes_asig_orden;
DROP INDEX IF EXISTS idx_fuentes_estudio_orden;
DROP INDEX IF EXISTS idx_fuentes_favorito_orden;
DROP INDEX IF EXISTS idx_fuentes_sin_clasificar_orden;
CREATE INDEX idx_fuentes_asig_orden ON fuentes(asignatura_id, creado_en DESC, id DESC);
CREATE INDEX idx_fuentes_estudio_orden ON fuentes(estudio_id, creado_en DESC, id DESC);
CREATE INDEX idx_fuentes_favorito_orden ON fuentes(estudio_id, creado_en DESC, id DESC) WHERE favorito = 1;
CREATE INDEX idx_fuentes_sin_clasificar_orden ON fuentes(estudio_id, creado_en DESC, id DESC)
  WHERE asignatura_id IS NULL;

ALTER TABLE trabajos ADD COLUMN definitivo INTEGER NOT NULL DEFAULT 0;
ALTER TABLE trabajos ADD COLUMN rescates INTEGER NOT NULL DEFAULT 0;
`,
} satisfies Migracion;
