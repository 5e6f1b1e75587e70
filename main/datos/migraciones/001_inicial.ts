import type { Migracion } from "./migracion.ts";

export default {
  version: 1,
  nombre: "001_inicial",
  sql: `
CREATE TABLE centros (
  id        INTEGER PRIMARY KEY,
  nombre    TEXT NOT NULL,
  tipo      TEXT,
  ciudad    TEXT,
  notas     TEXT,
  creado_en TEXT NOT NULL DEFAULT (datetime('now'))
);

CREATE TABLE estudios (
  id              INTEGER PRIMARY KEY,
  centro_id       INTEGER REFERENCES centros(id) ON DELETE SET NULL,
  nombre          TEXT NOT NULL,
  nivel           TEXT,
  curso_academico TEXT,
  fecha_inicio    TEXT,
  fecha_fin       TEXT,
  activo          INTEGER NOT NULL DEFAULT 1,
  color           TEXT,
  creado_en       TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_estudios_centro ON estudios(centro_id);

CREATE TABLE profesores (
  id                   INTEGER PRIMARY KEY,
  nombre               TEXT NOT NULL,
  email                TEXT,
  despacho             TEXT,
  tutorias             TEXT,
  criterios_correccion TEXT,
  manias               TEXT,
  notas                TEXT,
  creado_en            TEXT NOT NULL DEFAULT (datetime('now'))
);

CREATE TABLE asignaturas (
  id             INTEGER PRIMARY KEY,
  estudio_id     INTEGER NOT NULL REFERENCES estudios(id) ON DELETE CASCADE,
  profesor_id    INTEGER REFERENCES profesores(id) ON DELETE SET NULL,
  nombre         TEXT NOT NULL,
  codigo         TEXT,
  creditos       REAL,
  color          TEXT,
  icono          TEXT,
  peso_examen    REAL,
  peso_practicas REAL,
  nota_minima    REAL NOT NULL DEFAULT 5,
  objetivo_nota  REAL,
  archivada      INTEGER NOT NULL DEFAULT 0,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_asignaturas_estudio ON asignaturas(estudio_id);
CREATE INDEX idx_asignaturas_profesor ON asignaturas(profesor_id);

CREATE TABLE temas (
  id            INTEGER PRIMARY KEY,
  asignatura_id INTEGER NOT NULL REFERENCES asignaturas(id) ON DELETE CASCADE,
  padre_id      INTEGER REFERENCES temas(id) ON DELETE CASCADE,
  numero        TEXT,
  titulo        TEXT NOT NULL,
  descripcion   TEXT,
  orden         INTEGER NOT NULL DEFAULT 0,
  estado        TEXT NOT NULL DEFAULT 'pendiente',
  entra_examen  INTEGER NOT NULL DEFAULT 1,
  creado_en     TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_temas_asignatura ON temas(asignatura_id, orden);
CREATE INDEX idx_temas_padre ON temas(padre_id);

CREATE TABLE fuentes (
  id             INTEGER PRIMARY KEY,
  asignatura_id  INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id        INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  tipo           TEXT NOT NULL,
  origen         TEXT NOT NULL,
  titulo         TEXT,
  ruta_fichero   TEXT,
  id_externo     TEXT UNIQUE,
  texto_bruto    TEXT,
  metadatos      TEXT,
  fecha_material TEXT,
  estado         TEXT NOT NULL DEFAULT 'nueva',
  error          TEXT,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_fuentes_asignatura ON fuentes(asignatura_id);
CREATE INDEX idx_fuentes_tema ON fuentes(tema_id);
CREATE INDEX idx_fuentes_estado ON fuentes(estado);
CREATE INDEX idx_fuentes_fecha ON fuentes(fecha_material);

CREATE TABLE apuntes (
  id                 INTEGER PRIMARY KEY,
  fuente_id          INTEGER REFERENCES fuentes(id) ON DELETE SET NULL,
  asignatura_id      INTEGER REFERENCES asignaturas(id) ON DELETE CASCADE,
  tema_id            INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  tipo               TEXT NOT NULL,
  titulo             TEXT NOT NULL,
  contenido_md       TEXT NOT NULL,
  formato            TEXT NOT NULL DEFAULT 'markdown',
  version            INTEGER NOT NULL DEFAULT 1,
  editado_por_ilvane INTEGER NOT NULL DEFAULT 0,
  favorito           INTEGER NOT NULL DEFAULT 0,
  creado_en          TEXT NOT NULL DEFAULT (datetime('now')),
  actualizado_en     TEXT
);
CREATE INDEX idx_apuntes_asignatura ON apuntes(asignatura_id);
CREATE INDEX idx_apuntes_tema ON apuntes(tema_id);
CREATE INDEX idx_apuntes_fuente ON apuntes(fuente_id);

CREATE TABLE notas_sueltas (
  id            INTEGER PRIMARY KEY,
  asignatura_id INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id       INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  profesor_id   INTEGER REFERENCES profesores(id) ON DELETE SET NULL,
  tipo          TEXT NOT NULL DEFAULT 'nota',
  texto         TEXT NOT NULL,
  resuelta      INTEGER NOT NULL DEFAULT 0,
  creado_en     TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_notas_asignatura ON notas_sueltas(asignatura_id, resuelta);

CREATE TABLE preguntas (
  id             INTEGER PRIMARY KEY,
  asignatura_id  INTEGER REFERENCES asignaturas(id) ON DELETE CASCADE,
  tema_id        INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  apunte_id      INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  fuente_id      INTEGER REFERENCES fuentes(id) ON DELETE SET NULL,
  tipo           TEXT NOT NULL DEFAULT 'test',
  enunciado      TEXT NOT NULL,
  opciones       TEXT,
  correcta       TEXT NOT NULL,
  explicacion    TEXT NOT NULL,
  cita_origen    TEXT,
  nivel_bloom    TEXT,
  dificultad     INTEGER NOT NULL DEFAULT 3,
  origen         TEXT NOT NULL DEFAULT 'ia',
  revisada       INTEGER NOT NULL DEFAULT 0,
  activa         INTEGER NOT NULL DEFAULT 1,
  reportada      INTEGER NOT NULL DEFAULT 0,
  motivo_reporte TEXT,
  veces_usada    INTEGER NOT NULL DEFAULT 0,
  veces_acertada INTEGER NOT NULL DEFAULT 0,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_preguntas_asignatura ON preguntas(asignatura_id, activa, revisada);
CREATE INDEX idx_preguntas_tema ON preguntas(tema_id);

CREATE TABLE examenes (
  id                INTEGER PRIMARY KEY,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE CASCADE,
  titulo            TEXT NOT NULL,
  modo              TEXT NOT NULL DEFAULT 'practica',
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
  estado            TEXT NOT NULL DEFAULT 'creado',
  creado_en         TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_examenes_asig_fecha ON examenes(asignatura_id, creado_en DESC);

CREATE TABLE respuestas (
  id          INTEGER PRIMARY KEY,
  examen_id   INTEGER NOT NULL REFERENCES examenes(id) ON DELETE CASCADE,
  pregunta_id INTEGER REFERENCES preguntas(id) ON DELETE CASCADE,
  orden       INTEGER,
  respuesta   TEXT,
  correcta    INTEGER,
  segundos    INTEGER,
  confianza   INTEGER,
  creado_en   TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_respuestas_examen ON respuestas(examen_id, orden);
CREATE INDEX idx_respuestas_pregunta ON respuestas(pregunta_id);

CREATE TABLE tarjetas (
  id            INTEGER PRIMARY KEY,
  pregunta_id   INTEGER REFERENCES preguntas(id) ON DELETE CASCADE,
  asignatura_id INTEGER REFERENCES asignaturas(id) ON DELETE CASCADE,
  tema_id       INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  anverso       TEXT,
  reverso       TEXT,
  estado        TEXT NOT NULL DEFAULT 'nueva',
  estabilidad   REAL,
  dificultad    REAL,
  vence_en      TEXT,
  ultimo_repaso TEXT,
  repeticiones  INTEGER NOT NULL DEFAULT 0,
  lapsos        INTEGER NOT NULL DEFAULT 0,
  suspendida    INTEGER NOT NULL DEFAULT 0,
  creado_en     TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_tarjetas_pregunta ON tarjetas(pregunta_id);
CREATE INDEX idx_tarjetas_vence ON tarjetas(vence_en);

CREATE TABLE repasos (
  id                 INTEGER PRIMARY KEY,
  tarjeta_id         INTEGER NOT NULL REFERENCES tarjetas(id) ON DELETE CASCADE,
  valoracion         INTEGER NOT NULL,
  estado_previo      TEXT,
  estabilidad_previa REAL,
  dificultad_previa  REAL,
  intervalo_dias     INTEGER,
  segundos           INTEGER,
  creado_en          TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_repasos_tarjeta ON repasos(tarjeta_id);
CREATE INDEX idx_repasos_creado ON repasos(creado_en);

CREATE TABLE eventos (
  id                INTEGER PRIMARY KEY,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  google_id         TEXT UNIQUE,
  calendario_google TEXT,
  titulo            TEXT NOT NULL,
  descripcion       TEXT,
  lugar             TEXT,
  inicio            TEXT NOT NULL,
  fin               TEXT,
  todo_el_dia       INTEGER NOT NULL DEFAULT 0,
  tipo              TEXT NOT NULL DEFAULT 'evento',
  origen            TEXT NOT NULL DEFAULT 'orvela',
  sincronizado_en   TEXT,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_eventos_inicio ON eventos(inicio);
CREATE INDEX idx_eventos_asignatura ON eventos(asignatura_id);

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
  origen            TEXT NOT NULL DEFAULT 'ilvane',
  completada_en     TEXT,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_tareas_vence ON tareas(vence_en, estado);
CREATE INDEX idx_tareas_asignatura ON tareas(asignatura_id);
CREATE INDEX idx_tareas_evento ON tareas(evento_id);

CREATE TABLE diario (
  id             INTEGER PRIMARY KEY,
  fecha          TEXT NOT NULL UNIQUE,
  titulo         TEXT,
  texto          TEXT NOT NULL,
  animo          INTEGER,
  energia        INTEGER,
  sueno_horas    REAL,
  etiquetas      TEXT,
  privada        INTEGER NOT NULL DEFAULT 1,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now')),
  actualizado_en TEXT
);

CREATE TABLE sesiones_estudio (
  id             INTEGER PRIMARY KEY,
  asignatura_id  INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id        INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  tipo           TEXT,
  inicio         TEXT NOT NULL,
  fin            TEXT,
  minutos        INTEGER,
  interrupciones INTEGER NOT NULL DEFAULT 0,
  valoracion     INTEGER,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_sesiones_inicio ON sesiones_estudio(inicio);
CREATE INDEX idx_sesiones_asignatura ON sesiones_estudio(asignatura_id, inicio);
CREATE INDEX idx_sesiones_tema ON sesiones_estudio(tema_id);

CREATE TABLE conversaciones (
  id            INTEGER PRIMARY KEY,
  titulo        TEXT,
  asignatura_id INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  creado_en     TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_conversaciones_asig ON conversaciones(asignatura_id);

CREATE TABLE mensajes (
  id              INTEGER PRIMARY KEY,
  conversacion_id INTEGER NOT NULL REFERENCES conversaciones(id) ON DELETE CASCADE,
  rol             TEXT NOT NULL,
  contenido       TEXT NOT NULL,
  modelo          TEXT,
  tokens_entrada  INTEGER,
  tokens_salida   INTEGER,
  coste_centimos  REAL,
  creado_en       TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_mensajes_conversacion ON mensajes(conversacion_id);

CREATE TABLE trabajos (
  id           INTEGER PRIMARY KEY,
  tipo         TEXT NOT NULL,
  carga        TEXT NOT NULL,
  estado       TEXT NOT NULL DEFAULT 'pendiente',
  intentos     INTEGER NOT NULL DEFAULT 0,
  error        TEXT,
  prioridad    INTEGER NOT NULL DEFAULT 5,
  creado_en    TEXT NOT NULL DEFAULT (datetime('now')),
  empezado_en  TEXT,
  terminado_en TEXT
);
CREATE INDEX idx_trabajos_estado ON trabajos(estado, prioridad);

CREATE TABLE ajustes (
  clave          TEXT PRIMARY KEY,
  valor          TEXT NOT NULL,
  actualizado_en TEXT NOT NULL DEFAULT (datetime('now'))
);

CREATE TABLE gasto_ia (
  id                   INTEGER PRIMARY KEY,
  fecha                TEXT NOT NULL,
  funcion              TEXT NOT NULL,
  modelo               TEXT NOT NULL,
  tokens_entrada       INTEGER,
  tokens_salida        INTEGER,
  tokens_cache_lectura INTEGER,
  coste_centimos       REAL NOT NULL,
  creado_en            TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_gasto_fecha ON gasto_ia(fecha);

CREATE VIRTUAL TABLE busqueda USING fts5(
  titulo, cuerpo, tipo UNINDEXED, ref_id UNINDEXED, asignatura_id UNINDEXED,
  tokenize = 'unicode61 remove_diacritics 2'
);

INSERT INTO ajustes (clave, valor) VALUES
  ('tema', 'porcelana'),
  ('intensidad_relieve', '1'),
  ('animaciones', 'completas'),
  ('perfil_nombre', 'Ilvane'),
  ('mensajes_intensidad', 'normal'),
  ('tope_gasto_mensual_eur', '25'),
  ('repaso_tope_diario', '120'),
  ('esquema_creado_en', datetime('now'));
`,
} satisfies Migracion;
