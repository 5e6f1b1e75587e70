/*
 * Makes study history outlive the subjects, questions and terms it came from. It first stamps rows
 * with the course of their subject, then rebuilds five tables whose links now become NULL on
 * deletion, copying names and texts into exams, answers and cards on the way. Triggers created at
 * the end do much of the same work for rows inserted later. The order matters: the columns and
 * views come before the code that reads them, and the triggers come after the rebuilds, since
 * dropping a table also drops its triggers.
 */
import type { Migracion } from "./migracion.ts";

export default {
  version: 4,
  nombre: "004_historico_intocable",
  reconstruyeTablas: true,
  sql: `
-- El curso de cada cosa, tomado de su asignatura.
ALTER TABLE fuentes ADD COLUMN estudio_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL;
ALTER TABLE notas_sueltas ADD COLUMN estudio_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL;
ALTER TABLE eventos ADD COLUMN estudio_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL;
ALTER TABLE tareas ADD COLUMN estudio_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL;
ALTER TABLE sesiones_estudio ADD COLUMN estudio_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL;
ALTER TABLE conversaciones ADD COLUMN estudio_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL;
ALTER TABLE temas ADD COLUMN estudio_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL;

UPDATE fuentes SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id);
UPDATE notas_sueltas SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id);
UPDATE eventos SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id);
UPDATE tareas SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id);
UPDATE sesiones_estudio SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id);
UPDATE conversaciones SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id);
UPDATE temas SET estudio_id = (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id);

CREATE INDEX idx_notas_estudio ON notas_sueltas(estudio_id);
CREATE INDEX idx_eventos_estudio ON eventos(estudio_id, inicio);
CREATE INDEX idx_tareas_estudio ON tareas(estudio_id, estado, vence_en);
CREATE INDEX idx_sesiones_estudio_id ON sesiones_estudio(estudio_id, inicio);
CREATE INDEX idx_conv_estudio ON conversaciones(estudio_id);
CREATE INDEX idx_temas_estudio ON temas(estudio_id);

ALTER TABLE eventos ADD COLUMN etag TEXT;
ALTER TABLE eventos ADD COLUMN borrado_en TEXT;
ALTER TABLE eventos ADD COLUMN actualizado_en TEXT;

ALTER TABLE fuentes ADD COLUMN hash_contenido TEXT;
ALTER TABLE fuentes ADD COLUMN bytes INTEGER;
ALTER TABLE fuentes ADD COLUMN mime TEXT;
ALTER TABLE fuentes ADD COLUMN duracion_seg INTEGER;
CREATE UNIQUE INDEX idx_fuentes_hash ON fuentes(hash_contenido) WHERE hash_contenido IS NOT NULL;

ALTER TABLE gasto_ia ADD COLUMN tokens_cache_escritura INTEGER;
ALTER TABLE gasto_ia ADD COLUMN trabajo_id INTEGER;
ALTER TABLE gasto_ia ADD COLUMN ok INTEGER NOT NULL DEFAULT 1;
ALTER TABLE gasto_ia ADD COLUMN ms INTEGER;

CREATE TABLE calificaciones (
  id                INTEGER PRIMARY KEY,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id        INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  asignatura_nombre TEXT,
  concepto          TEXT NOT NULL,
  tipo              TEXT NOT NULL DEFAULT 'parcial'
                    CHECK (tipo IN ('parcial', 'final', 'practica', 'trabajo', 'recuperacion')),
  nota              REAL,
  sobre             REAL NOT NULL DEFAULT 10,
  peso              REAL,
  convocatoria      TEXT,
  fecha             TEXT,
  prediccion_previa REAL,
  prediccion_banda  REAL,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_calificaciones_asig ON calificaciones(asignatura_id, fecha);
CREATE INDEX idx_calificaciones_estudio ON calificaciones(estudio_id);

CREATE TABLE predicciones (
  id                INTEGER PRIMARY KEY,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id        INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  tema_id           INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  clase             TEXT NOT NULL CHECK (clase IN ('caera', 'nota')),
  valor             REAL,
  banda             REAL,
  minutos_sugeridos INTEGER,
  justificacion     TEXT,
  citas             TEXT,
  modelo            TEXT,
  acierto           INTEGER,
  verificada_en     TEXT,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_predicciones_asig ON predicciones(asignatura_id, creado_en);
CREATE INDEX idx_predicciones_estudio ON predicciones(estudio_id);
CREATE INDEX idx_predicciones_tema ON predicciones(tema_id);

CREATE TABLE papelera (
  id         INTEGER PRIMARY KEY,
  tabla      TEXT NOT NULL,
  fila_id    INTEGER NOT NULL,
  datos_json TEXT NOT NULL,
  motivo     TEXT,
  borrado_en TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_papelera_tabla ON papelera(tabla, borrado_en);

DROP TABLE busqueda;
CREATE VIRTUAL TABLE busqueda USING fts5(
  titulo, cuerpo, tipo UNINDEXED, ref_id UNINDEXED, asignatura_id UNINDEXED, estudio_id UNINDEXED, fecha UNINDEXED,
  tokenize = 'unicode61 remove_diacritics 2'
);

DROP VIEW curso_activo;
CREATE VIEW curso_activo AS
  SELECT * FROM estudios
  WHERE id = (SELECT CAST(NULLIF(valor, '') AS INTEGER) FROM ajustes WHERE clave = 'estudio_activo');
CREATE VIEW v_asignaturas_curso AS
  SELECT * FROM asignaturas WHERE estudio_id IN (SELECT id FROM curso_activo);

CREATE TRIGGER trg_estudio_activo_valido BEFORE UPDATE OF valor ON ajustes
WHEN NEW.clave = 'estudio_activo' AND NEW.valor <> ''
  AND NOT EXISTS (SELECT 1 FROM estudios WHERE id = CAST(NEW.valor AS INTEGER))
BEGIN
  SELECT RAISE(ABORT, 'estudio_activo apunta a un estudio que no existe');
END;
CREATE TRIGGER trg_estudio_borrado AFTER DELETE ON estudios
WHEN OLD.id = (SELECT CAST(NULLIF(valor, '') AS INTEGER) FROM ajustes WHERE clave = 'estudio_activo')
BEGIN
  UPDATE ajustes SET valor = '' WHERE clave = 'estudio_activo';
END;

-- Cinco tablas que se llevaba por delante borrar una asignatura o una pregunta. Las listas de valores pasan a estar
-- vigiladas: lo que se saliera de ellas toma el valor de partida, para que nadie se quede sin poder abrir sus datos.
DROP TABLE IF EXISTS _apuntes_old;
ALTER TABLE apuntes RENAME TO _apuntes_old;
CREATE TABLE apuntes (
  id                 INTEGER PRIMARY KEY,
  fuente_id          INTEGER REFERENCES fuentes(id) ON DELETE SET NULL,
  asignatura_id      INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id         INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  tema_id            INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  tipo               TEXT NOT NULL
                     CHECK (tipo IN ('resumen', 'esquema', 'mapa', 'glosario', 'cronologia', 'formulario', 'manual')),
  titulo             TEXT NOT NULL,
  contenido_md       TEXT NOT NULL,
  formato            TEXT NOT NULL DEFAULT 'markdown' CHECK (formato IN ('markdown', 'markmap', 'mermaid')),
  version            INTEGER NOT NULL DEFAULT 1,
  apunte_anterior_id INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  vigente            INTEGER NOT NULL DEFAULT 1,
  editado_por_ilvane INTEGER NOT NULL DEFAULT 0,
  favorito           INTEGER NOT NULL DEFAULT 0,
  idioma             TEXT NOT NULL DEFAULT 'es' CHECK (idioma IN ('es', 'en')),
  apunte_gemelo_id   INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  nivel_mcer         TEXT,
  archivado_en       TEXT,
  creado_en          TEXT NOT NULL DEFAULT (datetime('now')),
  actualizado_en     TEXT
);
INSERT INTO apuntes (
  id, fuente_id, asignatura_id, estudio_id, tema_id, tipo, titulo, contenido_md, formato, version,
  editado_por_ilvane, favorito, idioma, apunte_gemelo_id, nivel_mcer, creado_en, actualizado_en)
SELECT
  id, fuente_id, asignatura_id, (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id), tema_id,
  CASE WHEN tipo IN ('resumen', 'esquema', 'mapa', 'glosario', 'cronologia', 'formulario') THEN tipo ELSE 'manual' END,
  titulo, contenido_md, CASE WHEN formato IN ('markmap', 'mermaid') THEN formato ELSE 'markdown' END, version,
  editado_por_ilvane, favorito, CASE idioma WHEN 'en' THEN 'en' ELSE 'es' END, apunte_gemelo_id, nivel_mcer,
  creado_en, actualizado_en
FROM _apuntes_old;
DROP TABLE _apuntes_old;
CREATE INDEX idx_apuntes_asignatura ON apuntes(asignatura_id);
CREATE INDEX idx_apuntes_tema ON apuntes(tema_id);
CREATE INDEX idx_apuntes_fuente ON apuntes(fuente_id);
CREATE INDEX idx_apuntes_estudio ON apuntes(estudio_id, actualizado_en);
CREATE INDEX idx_apuntes_gemelo ON apuntes(apunte_gemelo_id);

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
  origen             TEXT NOT NULL DEFAULT 'ia' CHECK (origen IN ('ia', 'ilvane', 'importada')),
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
  creado_en          TEXT NOT NULL DEFAULT (datetime('now'))
);
INSERT INTO preguntas (
  id, asignatura_id, estudio_id, tema_id, apunte_id, fuente_id, tipo, enunciado, opciones, correcta, explicacion,
  cita_origen, nivel_bloom, dificultad, origen, revisada, activa, reportada, motivo_reporte, veces_usada,
  veces_acertada, idioma, pregunta_gemela_id, creado_en)
SELECT
  id, asignatura_id, (SELECT a.estudio_id FROM asignaturas a WHERE a.id = asignatura_id), tema_id, apunte_id,
  fuente_id, CASE WHEN tipo IN ('vf', 'rellenar', 'abierta', 'emparejar', 'orden') THEN tipo ELSE 'test' END,
  enunciado, opciones, correcta, explicacion, cita_origen,
  CASE WHEN nivel_bloom IN ('recordar', 'comprender', 'aplicar', 'analizar', 'evaluar', 'crear') THEN nivel_bloom END,
  CASE WHEN dificultad BETWEEN 1 AND 5 THEN dificultad ELSE 3 END,
  CASE WHEN origen IN ('ilvane', 'importada') THEN origen ELSE 'ia' END, revisada, activa, reportada, motivo_reporte,
  veces_usada, veces_acertada, CASE idioma WHEN 'en' THEN 'en' ELSE 'es' END, pregunta_gemela_id, creado_en
FROM _preguntas_old;
DROP TABLE _preguntas_old;
CREATE INDEX idx_preguntas_asignatura ON preguntas(asignatura_id, activa, revisada);
CREATE INDEX idx_preguntas_estudio ON preguntas(estudio_id);
CREATE INDEX idx_preguntas_tema ON preguntas(tema_id);
CREATE INDEX idx_preguntas_apunte ON preguntas(apunte_id);
CREATE INDEX idx_preguntas_fuente ON preguntas(fuente_id);
CREATE INDEX idx_preguntas_idioma ON preguntas(asignatura_id, idioma, activa);
CREATE INDEX idx_preguntas_gemela ON preguntas(pregunta_gemela_id);

DROP TABLE IF EXISTS _examenes_old;
ALTER TABLE examenes RENAME TO _examenes_old;
CREATE TABLE examenes (
  id                INTEGER PRIMARY KEY,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id        INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  asignatura_nombre TEXT,
  titulo            TEXT NOT NULL,
  modo              TEXT NOT NULL DEFAULT 'practica'
                    CHECK (modo IN ('practica', 'examen', 'repaso_flaquezas', 'simulacro')),
  temas             TEXT,
  n_preguntas       INTEGER NOT NULL,
  tiempo_limite_seg INTEGER,
  penaliza_fallo    REAL NOT NULL DEFAULT 0,
  iniciado_en       TEXT,
  terminado_en      TEXT,
  duracion_seg      INTEGER,
  aciertos          INTEGER,
  fallos            INTEGER,
  en_blanco         INTEGER,
  nota              REAL,
  estado            TEXT NOT NULL DEFAULT 'creado'
                    CHECK (estado IN ('creado', 'en_curso', 'corregido', 'abandonado')),
  creado_en         TEXT NOT NULL DEFAULT (datetime('now'))
);
INSERT INTO examenes (
  id, asignatura_id, estudio_id, asignatura_nombre, titulo, modo, temas, n_preguntas, tiempo_limite_seg,
  penaliza_fallo, iniciado_en, terminado_en, duracion_seg, aciertos, fallos, en_blanco, nota, estado, creado_en)
SELECT
  e.id, e.asignatura_id, a.estudio_id, a.nombre, e.titulo,
  CASE WHEN e.modo IN ('examen', 'repaso_flaquezas', 'simulacro') THEN e.modo ELSE 'practica' END, e.temas,
  e.n_preguntas, e.tiempo_limite_seg, e.penaliza_fallo, e.iniciado_en, e.terminado_en, e.duracion_seg, e.aciertos,
  e.fallos, e.en_blanco, e.nota,
  CASE WHEN e.estado IN ('en_curso', 'corregido', 'abandonado') THEN e.estado ELSE 'creado' END, e.creado_en
FROM _examenes_old e LEFT JOIN asignaturas a ON a.id = e.asignatura_id;
DROP TABLE _examenes_old;
CREATE INDEX idx_examenes_asig_fecha ON examenes(asignatura_id, creado_en DESC);
CREATE INDEX idx_examenes_estudio ON examenes(estudio_id, creado_en DESC);

DROP TABLE IF EXISTS _respuestas_old;
ALTER TABLE respuestas RENAME TO _respuestas_old;
CREATE TABLE respuestas (
  id                 INTEGER PRIMARY KEY,
  examen_id          INTEGER NOT NULL REFERENCES examenes(id) ON DELETE CASCADE,
  pregunta_id        INTEGER REFERENCES preguntas(id) ON DELETE SET NULL,
  enunciado_snapshot TEXT,
  correcta_snapshot  TEXT,
  tema_id_snapshot   INTEGER,
  orden              INTEGER,
  respuesta          TEXT,
  correcta           INTEGER,
  segundos           INTEGER,
  confianza          INTEGER,
  fallo_idioma       INTEGER NOT NULL DEFAULT 0,
  creado_en          TEXT NOT NULL DEFAULT (datetime('now'))
);
INSERT INTO respuestas (
  id, examen_id, pregunta_id, enunciado_snapshot, correcta_snapshot, tema_id_snapshot, orden, respuesta, correcta,
  segundos, confianza, fallo_idioma, creado_en)
SELECT
  r.id, r.examen_id, r.pregunta_id, p.enunciado, p.correcta, p.tema_id, r.orden, r.respuesta, r.correcta, r.segundos,
  r.confianza, r.fallo_idioma, r.creado_en
FROM _respuestas_old r LEFT JOIN preguntas p ON p.id = r.pregunta_id;
DROP TABLE _respuestas_old;
CREATE INDEX idx_respuestas_examen ON respuestas(examen_id, orden);
CREATE INDEX idx_respuestas_pregunta ON respuestas(pregunta_id);
CREATE INDEX idx_respuestas_tema ON respuestas(tema_id_snapshot, correcta);

DROP TABLE IF EXISTS _tarjetas_old;
ALTER TABLE tarjetas RENAME TO _tarjetas_old;
CREATE TABLE tarjetas (
  id             INTEGER PRIMARY KEY,
  pregunta_id    INTEGER REFERENCES preguntas(id) ON DELETE SET NULL,
  vocabulario_id INTEGER REFERENCES vocabulario(id) ON DELETE SET NULL,
  asignatura_id  INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id     INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  tema_id        INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  familia        TEXT NOT NULL DEFAULT 'academica' CHECK (familia IN ('academica', 'vocabulario')),
  modo           TEXT,
  anverso        TEXT,
  reverso        TEXT,
  estado         TEXT NOT NULL DEFAULT 'nueva' CHECK (estado IN ('nueva', 'aprendiendo', 'repaso', 'reaprendiendo')),
  estabilidad    REAL,
  dificultad     REAL,
  vence_en       TEXT,
  ultimo_repaso  TEXT,
  repeticiones   INTEGER NOT NULL DEFAULT 0,
  lapsos         INTEGER NOT NULL DEFAULT 0,
  suspendida     INTEGER NOT NULL DEFAULT 0,
  archivada_en   TEXT,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
INSERT INTO tarjetas (
  id, pregunta_id, vocabulario_id, asignatura_id, estudio_id, tema_id, familia, modo, anverso, reverso, estado,
  estabilidad, dificultad, vence_en, ultimo_repaso, repeticiones, lapsos, suspendida, creado_en)
SELECT
  t.id, t.pregunta_id, t.vocabulario_id, t.asignatura_id,
  (SELECT a.estudio_id FROM asignaturas a WHERE a.id = t.asignatura_id), t.tema_id,
  CASE t.familia WHEN 'vocabulario' THEN 'vocabulario' ELSE 'academica' END, t.modo,
  COALESCE(t.anverso, p.enunciado, v.termino_es), COALESCE(t.reverso, p.explicacion, v.termino_en),
  CASE WHEN t.estado IN ('aprendiendo', 'repaso', 'reaprendiendo') THEN t.estado ELSE 'nueva' END,
  t.estabilidad, t.dificultad, t.vence_en, t.ultimo_repaso, t.repeticiones, t.lapsos, t.suspendida, t.creado_en
FROM _tarjetas_old t
LEFT JOIN preguntas p ON p.id = t.pregunta_id
LEFT JOIN vocabulario v ON v.id = t.vocabulario_id;
DROP TABLE _tarjetas_old;
CREATE INDEX idx_tarjetas_pregunta ON tarjetas(pregunta_id);
CREATE INDEX idx_tarjetas_vocab ON tarjetas(vocabulario_id);
CREATE INDEX idx_tarjetas_estudio ON tarjetas(estudio_id);
CREATE INDEX idx_tarjetas_tema ON tarjetas(tema_id);
CREATE INDEX idx_tarjetas_asignatura ON tarjetas(asignatura_id, vence_en);
CREATE INDEX idx_tarjetas_familia ON tarjetas(familia, vence_en) WHERE suspendida = 0;
CREATE INDEX idx_tarjetas_vence ON tarjetas(vence_en) WHERE suspendida = 0;

-- Lo que entra sin curso toma el de su asignatura.
CREATE TRIGGER trg_fuentes_estudio AFTER INSERT ON fuentes WHEN NEW.estudio_id IS NULL
BEGIN
  UPDATE fuentes SET estudio_id = COALESCE(
    (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id), (SELECT id FROM curso_activo))
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_fuentes_estudio_u AFTER UPDATE OF asignatura_id ON fuentes WHEN NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE fuentes SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_apunte_estudio AFTER INSERT ON apuntes
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE apuntes SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_pregunta_estudio AFTER INSERT ON preguntas
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE preguntas SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_examen_estudio AFTER INSERT ON examenes
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE examenes SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarjeta_estudio AFTER INSERT ON tarjetas
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE tarjetas SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;

-- Y guarda copia de lo que se preguntó, por si un día se borra.
CREATE TRIGGER trg_respuesta_snapshot AFTER INSERT ON respuestas
WHEN NEW.enunciado_snapshot IS NULL AND NEW.pregunta_id IS NOT NULL
BEGIN
  UPDATE respuestas SET (enunciado_snapshot, correcta_snapshot) =
    (SELECT enunciado, correcta FROM preguntas WHERE id = NEW.pregunta_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarjeta_texto_pregunta AFTER INSERT ON tarjetas
WHEN NEW.anverso IS NULL AND NEW.pregunta_id IS NOT NULL
BEGIN
  UPDATE tarjetas SET (anverso, reverso) = (SELECT enunciado, explicacion FROM preguntas WHERE id = NEW.pregunta_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarjeta_texto_vocabulario AFTER INSERT ON tarjetas
WHEN NEW.anverso IS NULL AND NEW.vocabulario_id IS NOT NULL
BEGIN
  UPDATE tarjetas SET (anverso, reverso) = (SELECT termino_es, termino_en FROM vocabulario WHERE id = NEW.vocabulario_id)
  WHERE id = NEW.id;
END;
`,
} satisfies Migracion;
