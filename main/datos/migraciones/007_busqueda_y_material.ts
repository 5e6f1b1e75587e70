/*
 * Keeps busqueda as a searchable copy of the fuentes and of the apuntes with vigente = 1. The
 * table is emptied and refilled once, and from there six triggers repeat each insert, change and
 * delete. They delete the old entry before writing the new one, so a row does not end up indexed
 * twice. Some indexes for listing material and taking jobs in order come first.
 */
import type { Migracion } from "./migracion.ts";

/**
 * Entries are found by tipo and ref_id together, because fuente 5 and apunte 5 share the number.
 * The change trigger for apuntes deletes first and inserts only if vigente = 1, so setting vigente
 * to 0 takes the apunte out of the search. Change triggers fire only for the columns they list: a
 * new column that should be searchable has to be added there, in the insert triggers and in the
 * refill. An untitled fuente is indexed as 'Sin título', and its date falls back to creado_en.
 */
export default {
  version: 7,
  nombre: "007_busqueda_y_material",
  sql: `
CREATE INDEX idx_fuentes_asig_fecha ON fuentes(asignatura_id, fecha_material DESC);
CREATE INDEX idx_fuentes_estudio_fecha ON fuentes(estudio_id, fecha_material DESC);
CREATE INDEX idx_trabajos_cola ON trabajos(estado, prioridad, id);
CREATE INDEX idx_apuntes_vigente ON apuntes(estudio_id, vigente, creado_en DESC);
CREATE INDEX idx_apuntes_fuente_vigente ON apuntes(fuente_id, vigente);

DELETE FROM busqueda;
INSERT INTO busqueda (titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
SELECT COALESCE(titulo, 'Sin título'), COALESCE(texto_bruto, ''), 'fuente', id, asignatura_id, estudio_id,
  COALESCE(fecha_material, creado_en)
FROM fuentes;
INSERT INTO busqueda (titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
SELECT titulo, contenido_md, 'apunte', id, asignatura_id, estudio_id, creado_en FROM apuntes WHERE vigente = 1;

CREATE TRIGGER trg_busqueda_fuente_alta AFTER INSERT ON fuentes
BEGIN
  DELETE FROM busqueda WHERE tipo = 'fuente' AND ref_id = NEW.id;
  INSERT INTO busqueda (titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  SELECT COALESCE(titulo, 'Sin título'), COALESCE(texto_bruto, ''), 'fuente', id, asignatura_id, estudio_id,
    COALESCE(fecha_material, creado_en)
  FROM fuentes WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_fuente_cambio
AFTER UPDATE OF titulo, texto_bruto, asignatura_id, estudio_id, fecha_material ON fuentes
BEGIN
  DELETE FROM busqueda WHERE tipo = 'fuente' AND ref_id = NEW.id;
  INSERT INTO busqueda (titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  VALUES (COALESCE(NEW.titulo, 'Sin título'), COALESCE(NEW.texto_bruto, ''), 'fuente', NEW.id, NEW.asignatura_id,
    NEW.estudio_id, COALESCE(NEW.fecha_material, NEW.creado_en));
END;
CREATE TRIGGER trg_busqueda_fuente_baja AFTER DELETE ON fuentes
BEGIN
  DELETE FROM busqueda WHERE tipo = 'fuente' AND ref_id = OLD.id;
END;
CREATE TRIGGER trg_busqueda_apunte_alta AFTER INSERT ON apuntes WHEN NEW.vigente = 1
BEGIN
  DELETE FROM busqueda WHERE tipo = 'apunte' AND ref_id = NEW.id;
  INSERT INTO busqueda (titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  SELECT titulo, contenido_md, 'apunte', id, asignatura_id, estudio_id, creado_en FROM apuntes WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_apunte_cambio
AFTER UPDATE OF titulo, contenido_md, vigente, asignatura_id, estudio_id ON apuntes
BEGIN
  DELETE FROM busqueda WHERE tipo = 'apunte' AND ref_id = NEW.id;
  INSERT INTO busqueda (titulo, cuerpo, tipo, ref_id, asignatura_id, estudio_id, fecha)
  SELECT NEW.titulo, NEW.contenido_md, 'apunte', NEW.id, NEW.asignatura_id, NEW.estudio_id, NEW.creado_en
  WHERE NEW.vigente = 1;
END;
CREATE TRIGGER trg_busqueda_apunte_baja AFTER DELETE ON apuntes
BEGIN
  DELETE FROM busqueda WHERE tipo = 'apunte' AND ref_id = OLD.id;
END;
`,
} satisfies Migracion;
