/*
 * Replaces a proper name used as a data value with 'a_mano' in sources, questions, cards and
 * tasks, and clears it from the profile setting. Sources, questions and tasks are rebuilt here:
 * the old table is renamed, a new one is created, the rows are copied with the value translated,
 * and the old table is dropped before indexes and triggers are created again. Cards go through a
 * shared function that receives the same translation. A final block counts what is left and stops
 * the script if the name survives in one of those places.
 */
import type { Migracion } from "./migracion.ts";
import { reconstruirTarjetas } from "./reconstruirTarjetas.ts";
import { conRecuento, contar } from "./recuento.ts";

/**
 * Translates one value and lets the rest through: 'ia' stays 'ia', and NULL falls into ELSE and
 * stays NULL. It reads a column called origen, so it only fits a SELECT over a table that has one.
 * Questions, tasks and the card rebuild share it, while sources keep the name in clasificada_por
 * and need a CASE of their own.
 */
const SIN_NOMBRE = "CASE origen WHEN 'ilvane' THEN 'a_mano' ELSE origen END";

/**
 * SQLite cannot change the CHECK of an existing column, hence the rebuild. The column list must
 * match in the table, the INSERT and the SELECT, because a column left out is lost with the old
 * table. Ids are copied, so links by id still fit, as do search entries, stored at id * 2: source
 * 21 is at rowid 42. Indexes wait for the DROP, since the old table holds their names until then.
 * Triggers come after the copy so that they neither fill empty studies nor reindex each source. An
 * unexpected clasificada_por breaks the new CHECK and stops the copy.
 */
const FUENTES = `
DROP TABLE IF EXISTS _fuentes_old;
ALTER TABLE fuentes RENAME TO _fuentes_old;
CREATE TABLE fuentes (
  id                      INTEGER PRIMARY KEY,
  asignatura_id           INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id                 INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  tipo                    TEXT NOT NULL,
  origen                  TEXT NOT NULL,
  titulo                  TEXT,
  ruta_fichero            TEXT,
  id_externo              TEXT UNIQUE,
  texto_bruto             TEXT,
  metadatos               TEXT,
  fecha_material          TEXT,
  estado                  TEXT NOT NULL DEFAULT 'nueva',
  error                   TEXT,
  creado_en               TEXT NOT NULL DEFAULT (datetime('now')),
  estudio_id              INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  hash_contenido          TEXT,
  bytes                   INTEGER,
  mime                    TEXT,
  duracion_seg            INTEGER,
  nombre_original         TEXT,
  favorito                INTEGER NOT NULL DEFAULT 0,
  texto_anterior          TEXT,
  error_visto             INTEGER NOT NULL DEFAULT 0,
  clasificada_por         TEXT CHECK (clasificada_por IS NULL OR clasificada_por IN ('ia', 'a_mano')),
  clasificacion_confianza REAL,
  clasificacion_motivo    TEXT,
  tiempos                 TEXT,
  automatico_en           TEXT,
  procedencia             TEXT,
  lecturas                TEXT
);
INSERT INTO fuentes (
  id, asignatura_id, tema_id, tipo, origen, titulo, ruta_fichero, id_externo, texto_bruto, metadatos, fecha_material,
  estado, error, creado_en, estudio_id, hash_contenido, bytes, mime, duracion_seg, nombre_original, favorito,
  texto_anterior, error_visto, clasificada_por, clasificacion_confianza, clasificacion_motivo, tiempos, automatico_en,
  procedencia, lecturas)
SELECT
  id, asignatura_id, tema_id, tipo, origen, titulo, ruta_fichero, id_externo, texto_bruto, metadatos, fecha_material,
  estado, error, creado_en, estudio_id, hash_contenido, bytes, mime, duracion_seg, nombre_original, favorito,
  texto_anterior, error_visto, CASE clasificada_por WHEN 'ilvane' THEN 'a_mano' ELSE clasificada_por END,
  clasificacion_confianza, clasificacion_motivo, tiempos, automatico_en, procedencia, lecturas
FROM _fuentes_old;
DROP TABLE _fuentes_old;

CREATE INDEX idx_fuentes_asig_fecha ON fuentes(asignatura_id, fecha_material DESC);
CREATE INDEX idx_fuentes_asig_orden ON fuentes(asignatura_id, creado_en DESC, id DESC);
CREATE INDEX idx_fuentes_asignatura ON fuentes(asignatura_id);
CREATE INDEX idx_fuentes_dudosas ON fuentes(estudio_id, clasificacion_confianza) WHERE clasificada_por = 'ia';
CREATE INDEX idx_fuentes_estado ON fuentes(estado);
CREATE INDEX idx_fuentes_estado_curso ON fuentes(estudio_id, estado);
CREATE INDEX idx_fuentes_estudio_fecha ON fuentes(estudio_id, fecha_material DESC);
CREATE INDEX idx_fuentes_estudio_orden ON fuentes(estudio_id, creado_en DESC, id DESC);
CREATE INDEX idx_fuentes_favorito_orden ON fuentes(estudio_id, creado_en DESC, id DESC) WHERE favorito = 1;
CREATE INDEX idx_fuentes_fecha ON fuentes(fecha_material);
CREATE UNIQUE INDEX idx_fuentes_hash_curso ON fuentes(estudio_id, hash_contenido) WHERE hash_contenido IS NOT NULL;
CREATE INDEX idx_fuentes_hash_fichero ON fuentes(hash_contenido);
CREATE INDEX idx_fuentes_ruta ON fuentes(ruta_fichero);
CREATE INDEX idx_fuentes_sin_clasificar_orden ON fuentes(estudio_id, creado_en DESC, id DESC)
  WHERE asignatura_id IS NULL;
CREATE INDEX idx_fuentes_tema ON fuentes(tema_id);

CREATE TRIGGER trg_fuentes_estudio AFTER INSERT ON fuentes WHEN NEW.estudio_id IS NULL
BEGIN
  UPDATE fuentes SET estudio_id = COALESCE(
    (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id),
    (SELECT id FROM curso_activo WHERE es_ejemplo = 0))
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_fuentes_estudio_u AFTER UPDATE OF asignatura_id ON fuentes WHEN NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE fuentes SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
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
CREATE TRIGGER trg_busqueda_fuente_baja AFTER DELETE ON fuentes
BEGIN
  DELETE FROM busqueda WHERE rowid = OLD.id * 2;
END;
`;

/**
 * Follows the same steps as the sources, with origen now limited to 'ia', 'a_mano' and
 * 'importada'. Keeping the ids matters twice: pregunta_gemela_id points to this same table, and
 * busqueda_preguntas uses the question's id as its rowid. Its insert trigger does not delete
 * first, so creating it before the copy would try to add entries that are already there. A new
 * question takes its study from its subject; with no subject it stays without one, unlike a
 * source, which can fall back on the active course. The search triggers repeat those of migration
 * 050, because dropping a table drops its triggers too.
 */
const PREGUNTAS = `
DROP TABLE IF EXISTS _preguntas_old;
ALTER TABLE preguntas RENAME TO _preguntas_old;
CREATE TABLE preguntas (
  id                 INTEGER PRIMARY KEY,
  asignatura_id      INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id         INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  tema_id            INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  apunte_id          INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  fuente_id          INTEGER REFERENCES fuentes(id) ON DELETE SET NULL,
  tipo               TEXT NOT NULL DEFAULT 'test'
                     CHECK (tipo IN ('test', 'vf', 'rellenar', 'abierta', 'emparejar', 'orden')),
  enunciado          TEXT NOT NULL,
  opciones           TEXT,
  correcta           TEXT NOT NULL,
  explicacion        TEXT NOT NULL,
  cita_origen        TEXT,
  nivel_bloom        TEXT CHECK (nivel_bloom IS NULL OR
                       nivel_bloom IN ('recordar', 'comprender', 'aplicar', 'analizar', 'evaluar', 'crear')),
  dificultad         INTEGER NOT NULL DEFAULT 3 CHECK (dificultad BETWEEN 1 AND 5),
  origen             TEXT NOT NULL DEFAULT 'ia' CHECK (origen IN ('ia', 'a_mano', 'importada')),
  revisada           INTEGER NOT NULL DEFAULT 0,
  revisada_en        TEXT,
  revisor_modelo     TEXT,
  revisor_nota       TEXT,
  activa             INTEGER NOT NULL DEFAULT 1,
  reportada          INTEGER NOT NULL DEFAULT 0,
  motivo_reporte     TEXT,
  veces_usada        INTEGER NOT NULL DEFAULT 0,
  veces_acertada     INTEGER NOT NULL DEFAULT 0,
  idioma             TEXT NOT NULL DEFAULT 'es' CHECK (idioma IN ('es', 'en')),
  pregunta_gemela_id INTEGER REFERENCES preguntas(id) ON DELETE SET NULL,
  archivada_en       TEXT,
  creado_en          TEXT NOT NULL DEFAULT (datetime('now')),
  veredicto          TEXT CHECK (veredicto IS NULL OR veredicto IN ('aceptar', 'corregir', 'descartar')),
  lote_id            INTEGER,
  sin_revisar        INTEGER NOT NULL DEFAULT 0,
  editada_en         TEXT,
  enunciado_en       TEXT,
  opciones_en        TEXT,
  en_techo           TEXT,
  en_revision        TEXT,
  en_estado          TEXT CHECK (en_estado IS NULL OR en_estado IN ('dentro', 'por_encima', 'aceptada')),
  en_escrita_en      TEXT
);
INSERT INTO preguntas (
  id, asignatura_id, estudio_id, tema_id, apunte_id, fuente_id, tipo, enunciado, opciones, correcta, explicacion,
  cita_origen, nivel_bloom, dificultad, origen, revisada, revisada_en, revisor_modelo, revisor_nota, activa, reportada,
  motivo_reporte, veces_usada, veces_acertada, idioma, pregunta_gemela_id, archivada_en, creado_en, veredicto, lote_id,
  sin_revisar, editada_en, enunciado_en, opciones_en, en_techo, en_revision, en_estado, en_escrita_en)
SELECT
  id, asignatura_id, estudio_id, tema_id, apunte_id, fuente_id, tipo, enunciado, opciones, correcta, explicacion,
  cita_origen, nivel_bloom, dificultad, ${SIN_NOMBRE}, revisada, revisada_en, revisor_modelo, revisor_nota, activa,
  reportada, motivo_reporte, veces_usada, veces_acertada, idioma, pregunta_gemela_id, archivada_en, creado_en,
  veredicto, lote_id, sin_revisar, editada_en, enunciado_en, opciones_en, en_techo, en_revision, en_estado,
  en_escrita_en
FROM _preguntas_old;
DROP TABLE _preguntas_old;

CREATE INDEX idx_preguntas_apunte ON preguntas(apunte_id);
CREATE INDEX idx_preguntas_asignatura ON preguntas(asignatura_id, activa, revisada);
CREATE INDEX idx_preguntas_banco ON preguntas(estudio_id, asignatura_id, activa) WHERE archivada_en IS NULL;
CREATE INDEX idx_preguntas_cuarentena ON preguntas(estudio_id, veredicto) WHERE veredicto = 'descartar';
CREATE INDEX idx_preguntas_estudio ON preguntas(estudio_id);
CREATE INDEX idx_preguntas_fuente ON preguntas(fuente_id);
CREATE INDEX idx_preguntas_gemela ON preguntas(pregunta_gemela_id);
CREATE INDEX idx_preguntas_idioma ON preguntas(asignatura_id, idioma, activa);
CREATE INDEX idx_preguntas_lote ON preguntas(lote_id);
CREATE INDEX idx_preguntas_sin_revisar ON preguntas(estudio_id) WHERE sin_revisar = 1;
CREATE INDEX idx_preguntas_suyas ON preguntas(estudio_id, origen);
CREATE INDEX idx_preguntas_tema ON preguntas(tema_id);

CREATE TRIGGER trg_pregunta_estudio AFTER INSERT ON preguntas
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE preguntas SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_pregunta_alta AFTER INSERT ON preguntas
BEGIN
  INSERT INTO busqueda_preguntas (rowid, enunciado, explicacion, opciones)
  SELECT id, enunciado, COALESCE(explicacion, ''), COALESCE(opciones, '') FROM preguntas WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_pregunta_cambio AFTER UPDATE OF enunciado, explicacion, opciones ON preguntas
BEGIN
  DELETE FROM busqueda_preguntas WHERE rowid = NEW.id;
  INSERT INTO busqueda_preguntas (rowid, enunciado, explicacion, opciones)
  SELECT id, enunciado, COALESCE(explicacion, ''), COALESCE(opciones, '') FROM preguntas WHERE id = NEW.id;
END;
CREATE TRIGGER trg_busqueda_pregunta_baja AFTER DELETE ON preguntas
BEGIN
  DELETE FROM busqueda_preguntas WHERE rowid = OLD.id;
END;
`;

/**
 * The default of origen is part of the table definition, so the rebuild is what leaves 'a_mano' as
 * the value for new tasks; this column has no CHECK. Two triggers keep completada_en in step with
 * estado: going from 'pendiente' to 'hecha' writes the local time, and going back sets it to NULL.
 * Saving 'hecha' over 'hecha' changes nothing, so the first time is kept. Both write only
 * completada_en and listen only to estado, so they do not set each other off. A task inserted
 * already as 'hecha' gets no time from them.
 */
const TAREAS = `
DROP TABLE IF EXISTS _tareas_old;
ALTER TABLE tareas RENAME TO _tareas_old;
CREATE TABLE tareas (
  id                INTEGER PRIMARY KEY,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  evento_id         INTEGER REFERENCES eventos(id) ON DELETE SET NULL,
  titulo            TEXT NOT NULL,
  detalle           TEXT,
  vence_en          TEXT,
  prioridad         INTEGER NOT NULL DEFAULT 2,
  estado            TEXT NOT NULL DEFAULT 'pendiente',
  minutos_estimados INTEGER,
  origen            TEXT NOT NULL DEFAULT 'a_mano',
  completada_en     TEXT,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now')),
  estudio_id        INTEGER REFERENCES estudios(id) ON DELETE SET NULL
);
INSERT INTO tareas (
  id, asignatura_id, evento_id, titulo, detalle, vence_en, prioridad, estado, minutos_estimados, origen, completada_en,
  creado_en, estudio_id)
SELECT
  id, asignatura_id, evento_id, titulo, detalle, vence_en, prioridad, estado, minutos_estimados, ${SIN_NOMBRE},
  completada_en, creado_en, estudio_id
FROM _tareas_old;
DROP TABLE _tareas_old;

CREATE INDEX idx_tareas_asignatura ON tareas(asignatura_id);
CREATE INDEX idx_tareas_estudio ON tareas(estudio_id, estado, vence_en);
CREATE INDEX idx_tareas_evento ON tareas(evento_id);
CREATE INDEX idx_tareas_vence ON tareas(vence_en, estado);

CREATE TRIGGER trg_tarea_estudio AFTER INSERT ON tareas
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE tareas SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarea_completada AFTER UPDATE OF estado ON tareas
WHEN NEW.estado = 'hecha' AND OLD.estado <> 'hecha'
BEGIN
  UPDATE tareas SET completada_en = datetime('now', 'localtime') WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarea_descompletada AFTER UPDATE OF estado ON tareas
WHEN NEW.estado <> 'hecha' AND OLD.estado = 'hecha'
BEGIN
  UPDATE tareas SET completada_en = NULL WHERE id = NEW.id;
END;
`;

/**
 * The temporary table works as an assertion: quedan accepts only 0, so inserting another count
 * makes the script fail. If two cards kept the old origin, the row ('tarjetas', 2) would break the
 * CHECK. The profile setting is cleared first because it is one of the five places counted. Each
 * count looks at the column that held the name, which is clasificada_por in sources and origen in
 * questions, cards and tasks. A new place that may hold the name needs its own row here.
 */
const NADA_CON_NOMBRE = `
UPDATE ajustes SET valor = '' WHERE clave = 'perfil_nombre' AND valor = 'Ilvane';

CREATE TEMP TABLE _sin_nombre_067 (que TEXT PRIMARY KEY, quedan INTEGER NOT NULL CHECK (quedan = 0));
INSERT INTO _sin_nombre_067 (que, quedan) VALUES
  ('fuentes', (${contar("fuentes", "clasificada_por = 'ilvane'")})),
  ('preguntas', (${contar("preguntas", "origen = 'ilvane'")})),
  ('tarjetas', (${contar("tarjetas", "origen = 'ilvane'")})),
  ('tareas', (${contar("tareas", "origen = 'ilvane'")})),
  ('ajustes', (${contar("ajustes", "clave = 'perfil_nombre' AND valor = 'Ilvane'")}));
DROP TABLE _sin_nombre_067;
`;

/**
 * The blocks run in the order of the list, and the check has to be last, since before the rebuilds
 * its counts could still find the old value. They are joined without a separator because each
 * block written here ends its last statement with a semicolon and a new line. conRecuento receives
 * that script together with a full count for each of the four rebuilt tables, so a table added to
 * the rebuild also needs an entry there. reconstruyeTablas marks the migration as one that
 * replaces tables. This matters in SQLite, where dropping a table with foreign keys enforced
 * applies the ON DELETE actions of the rows that point to it.
 */
export default {
  version: 67,
  nombre: "067_ningun_dato_lleva_un_nombre_propio",
  reconstruyeTablas: true,
  sql: conRecuento(
    "067",
    {
      fuentes: contar("fuentes"),
      preguntas: contar("preguntas"),
      tarjetas: contar("tarjetas"),
      tareas: contar("tareas"),
    },
    [FUENTES, PREGUNTAS, reconstruirTarjetas(["academica", "vocabulario"], SIN_NOMBRE), TAREAS, NADA_CON_NOMBRE].join(
      "",
    ),
  ),
} satisfies Migracion;
