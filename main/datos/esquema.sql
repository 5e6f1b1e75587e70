-- El esquema entero, como queda después de la última migración. Está para leerlo: lo crean las migraciones, y
-- esquema.test.ts comprueba que las dos cosas dicen lo mismo.

CREATE TABLE migraciones (
  version     INTEGER PRIMARY KEY,
  nombre      TEXT NOT NULL,
  aplicada_en TEXT NOT NULL DEFAULT (datetime('now'))
);

CREATE TABLE ajustes (
  clave          TEXT PRIMARY KEY,
  valor          TEXT NOT NULL,
  actualizado_en TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE TRIGGER trg_estudio_activo_valido BEFORE UPDATE OF valor ON ajustes
WHEN NEW.clave = 'estudio_activo' AND NEW.valor <> ''
  AND NOT EXISTS (SELECT 1 FROM estudios WHERE id = CAST(NEW.valor AS INTEGER))
BEGIN
  SELECT RAISE(ABORT, 'estudio_activo apunta a un estudio que no existe');
END;

CREATE TABLE papelera (
  id         INTEGER PRIMARY KEY,
  tabla      TEXT NOT NULL,
  fila_id    INTEGER NOT NULL,
  datos_json TEXT NOT NULL,
  motivo     TEXT,
  borrado_en TEXT NOT NULL DEFAULT (datetime('now')),
  lote       INTEGER,
  enlaces    TEXT
);
CREATE INDEX idx_papelera_tabla ON papelera(tabla, borrado_en);
CREATE INDEX idx_papelera_borrado ON papelera(borrado_en);
CREATE INDEX idx_papelera_lote ON papelera(lote, tabla, fila_id);
CREATE INDEX idx_papelera_lote_borrado ON papelera(lote, borrado_en, (enlaces IS NULL));
CREATE INDEX idx_papelera_fila ON papelera(tabla, fila_id, borrado_en, lote);

CREATE TABLE papelera_numeros (
  id         INTEGER PRIMARY KEY,
  tabla      TEXT NOT NULL,
  viejo      INTEGER NOT NULL,
  nuevo      INTEGER,
  borrado_en TEXT NOT NULL,
  en         TEXT NOT NULL
);
CREATE INDEX idx_papelera_numeros_viejo ON papelera_numeros(tabla, viejo, borrado_en);
CREATE INDEX idx_papelera_numeros_nuevo ON papelera_numeros(tabla, nuevo, en);
CREATE INDEX idx_papelera_numeros_en ON papelera_numeros(borrado_en);

CREATE TABLE papelera_por_colgar (
  id              INTEGER PRIMARY KEY,
  hijo_tabla      TEXT NOT NULL,
  hijo            INTEGER NOT NULL,
  hijo_borrado_en TEXT NOT NULL,
  columna         TEXT NOT NULL,
  padre_tabla     TEXT NOT NULL,
  padre           INTEGER NOT NULL,
  en              TEXT NOT NULL
);
CREATE INDEX idx_papelera_por_colgar_hijo ON papelera_por_colgar(hijo_tabla, hijo, hijo_borrado_en);
CREATE INDEX idx_papelera_por_colgar_en ON papelera_por_colgar(en);

CREATE TABLE centros (
  id          INTEGER PRIMARY KEY,
  nombre      TEXT NOT NULL,
  tipo        TEXT,
  ciudad      TEXT,
  notas       TEXT,
  creado_en   TEXT NOT NULL DEFAULT (datetime('now')),
  nombre_norm TEXT
);
CREATE INDEX idx_centros_norm ON centros(nombre_norm);

CREATE TABLE estudios (
  id                  INTEGER PRIMARY KEY,
  centro_id           INTEGER REFERENCES centros(id) ON DELETE SET NULL,
  nombre              TEXT NOT NULL,
  nivel               TEXT,
  curso_academico     TEXT,
  fecha_inicio        TEXT,
  fecha_fin           TEXT,
  activo              INTEGER NOT NULL DEFAULT 1,
  color               TEXT,
  creado_en           TEXT NOT NULL DEFAULT (datetime('now')),
  cerrado_en          TEXT,
  resumen_final       TEXT,
  estudio_anterior_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  meta_en             TEXT,
  meta_nombre         TEXT,
  es_ejemplo          INTEGER NOT NULL DEFAULT 0 CHECK (es_ejemplo IN (0, 1))
);
CREATE INDEX idx_estudios_centro ON estudios(centro_id);
CREATE INDEX idx_estudios_anterior ON estudios(estudio_anterior_id);
CREATE TRIGGER trg_estudio_borrado AFTER DELETE ON estudios
WHEN OLD.id = (SELECT CAST(NULLIF(valor, '') AS INTEGER) FROM ajustes WHERE clave = 'estudio_activo')
BEGIN
  UPDATE ajustes SET valor = '' WHERE clave = 'estudio_activo';
END;
CREATE TRIGGER trg_un_solo_ejemplo BEFORE INSERT ON estudios
WHEN NEW.es_ejemplo = 1 AND EXISTS (SELECT 1 FROM estudios WHERE es_ejemplo = 1)
BEGIN
  SELECT RAISE(ABORT, 'Ya hay un curso de ejemplo');
END;
CREATE TRIGGER trg_un_solo_ejemplo_u BEFORE UPDATE OF es_ejemplo ON estudios
WHEN NEW.es_ejemplo = 1 AND EXISTS (SELECT 1 FROM estudios WHERE es_ejemplo = 1 AND id <> NEW.id)
BEGIN
  SELECT RAISE(ABORT, 'Ya hay un curso de ejemplo');
END;
CREATE TRIGGER trg_ejemplo_no_se_cierra BEFORE UPDATE OF cerrado_en ON estudios
WHEN NEW.es_ejemplo = 1 AND NEW.cerrado_en IS NOT NULL
BEGIN
  SELECT RAISE(ABORT, 'El curso de ejemplo no se cierra');
END;
CREATE TRIGGER trg_ejemplo_no_se_cierra_al_nacer BEFORE INSERT ON estudios
WHEN NEW.es_ejemplo = 1 AND NEW.cerrado_en IS NOT NULL
BEGIN
  SELECT RAISE(ABORT, 'El curso de ejemplo no se cierra');
END;

CREATE TABLE profesores (
  id                   INTEGER PRIMARY KEY,
  nombre               TEXT NOT NULL,
  email                TEXT,
  despacho             TEXT,
  tutorias             TEXT,
  criterios_correccion TEXT,
  manias               TEXT,
  notas                TEXT,
  creado_en            TEXT NOT NULL DEFAULT (datetime('now')),
  nombre_norm          TEXT
);
CREATE INDEX idx_profesores_norm ON profesores(nombre_norm);

CREATE TABLE asignaturas (
  id                     INTEGER PRIMARY KEY,
  estudio_id             INTEGER NOT NULL REFERENCES estudios(id) ON DELETE CASCADE,
  profesor_id            INTEGER REFERENCES profesores(id) ON DELETE SET NULL,
  nombre                 TEXT NOT NULL,
  codigo                 TEXT,
  creditos               REAL,
  color                  TEXT,
  icono                  TEXT,
  peso_examen            REAL,
  peso_practicas         REAL,
  nota_minima            REAL NOT NULL DEFAULT 5,
  objetivo_nota          REAL,
  archivada              INTEGER NOT NULL DEFAULT 0,
  creado_en              TEXT NOT NULL DEFAULT (datetime('now')),
  asignatura_anterior_id INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  idioma_materia         TEXT
);
CREATE INDEX idx_asignaturas_estudio ON asignaturas(estudio_id);
CREATE INDEX idx_asignaturas_profesor ON asignaturas(profesor_id);
CREATE INDEX idx_asignaturas_anterior ON asignaturas(asignatura_anterior_id);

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
  creado_en     TEXT NOT NULL DEFAULT (datetime('now')),
  estado_en     TEXT
);
CREATE INDEX idx_temas_asignatura ON temas(asignatura_id, orden);
CREATE INDEX idx_temas_padre ON temas(padre_id);
CREATE INDEX idx_temas_estudio ON temas(estudio_id);
CREATE TRIGGER trg_tema_estudio AFTER INSERT ON temas WHEN NEW.estudio_id IS NULL
BEGIN
  UPDATE temas SET estudio_id = COALESCE(
    (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id),
    (SELECT id FROM curso_activo WHERE es_ejemplo = 0))
  WHERE id = NEW.id;
END;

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
  creado_en         TEXT NOT NULL DEFAULT (datetime('now')),
  estudio_nombre    TEXT,
  escrita_por       TEXT,
  fuente_id         INTEGER REFERENCES fuentes(id) ON DELETE SET NULL,
  cita              TEXT,
  cita_segundo      INTEGER
);
CREATE INDEX idx_notas_asignatura ON notas_sueltas(asignatura_id, resuelta);
CREATE INDEX idx_notas_tema ON notas_sueltas(tema_id);
CREATE INDEX idx_notas_profesor ON notas_sueltas(profesor_id, resuelta);
CREATE INDEX idx_notas_estudio ON notas_sueltas(estudio_id);
CREATE INDEX idx_notas_sueltas_fuente ON notas_sueltas(fuente_id) WHERE fuente_id IS NOT NULL;
CREATE TRIGGER trg_nota_estudio AFTER INSERT ON notas_sueltas WHEN NEW.estudio_id IS NULL
BEGIN
  UPDATE notas_sueltas SET estudio_id = COALESCE(
    (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id),
    (SELECT id FROM curso_activo WHERE es_ejemplo = 0))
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
CREATE TRIGGER trg_calificacion_snapshot_nombre AFTER INSERT ON calificaciones
WHEN NEW.asignatura_nombre IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE calificaciones SET asignatura_nombre = (SELECT nombre FROM asignaturas WHERE id = NEW.asignatura_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_calificacion_estudio AFTER INSERT ON calificaciones
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE calificaciones SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id)
  WHERE id = NEW.id;
END;

CREATE TABLE rumbos (
  id             INTEGER PRIMARY KEY,
  meta           TEXT NOT NULL,
  porque         TEXT,
  destino        TEXT,
  resumen        TEXT,
  activo         INTEGER NOT NULL DEFAULT 1,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now', 'localtime')),
  actualizado_en TEXT
);

CREATE TABLE hitos (
  id         INTEGER PRIMARY KEY,
  rumbo_id   INTEGER NOT NULL REFERENCES rumbos(id) ON DELETE CASCADE,
  orden      INTEGER NOT NULL,
  nombre     TEXT NOT NULL,
  etapa      TEXT,
  que        TEXT,
  meses      INTEGER NOT NULL DEFAULT 12,
  ademas     TEXT,
  fuente     TEXT,
  estado     TEXT NOT NULL DEFAULT 'pendiente',
  estudio_id INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  hecho_en   TEXT,
  nota       REAL,
  nota_texto TEXT,
  creado_en  TEXT NOT NULL DEFAULT (datetime('now', 'localtime'))
);
CREATE INDEX idx_hitos_rumbo ON hitos(rumbo_id, orden);
CREATE INDEX idx_hitos_estudio ON hitos(estudio_id);

CREATE TABLE temas_completados (
  tema_id    INTEGER PRIMARY KEY REFERENCES temas(id) ON DELETE CASCADE,
  estudio_id INTEGER NOT NULL REFERENCES estudios(id) ON DELETE CASCADE,
  dia_local  TEXT NOT NULL,
  sembrado   INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX idx_temas_completados_estudio ON temas_completados(estudio_id);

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
  editado_a_mano     INTEGER NOT NULL DEFAULT 0,
  favorito           INTEGER NOT NULL DEFAULT 0,
  idioma             TEXT NOT NULL DEFAULT 'es' CHECK (idioma IN ('es', 'en')),
  apunte_gemelo_id   INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  nivel_mcer         TEXT,
  archivado_en       TEXT,
  creado_en          TEXT NOT NULL DEFAULT (datetime('now')),
  actualizado_en     TEXT,
  datos              TEXT,
  modelo             TEXT,
  apunte_origen_id   INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  hecho_solo         INTEGER NOT NULL DEFAULT 0,
  esquema_solo_en    TEXT,
  preguntas_solas_en TEXT,
  editado_en         TEXT
);
CREATE INDEX idx_apuntes_asignatura ON apuntes(asignatura_id);
CREATE INDEX idx_apuntes_tema ON apuntes(tema_id);
CREATE INDEX idx_apuntes_fuente ON apuntes(fuente_id);
CREATE INDEX idx_apuntes_estudio ON apuntes(estudio_id, actualizado_en);
CREATE INDEX idx_apuntes_gemelo ON apuntes(apunte_gemelo_id);
CREATE INDEX idx_apuntes_vigente ON apuntes(estudio_id, vigente, creado_en DESC);
CREATE INDEX idx_apuntes_fuente_vigente ON apuntes(fuente_id, vigente);
CREATE INDEX idx_apuntes_origen ON apuntes(apunte_origen_id, vigente);
CREATE INDEX idx_apuntes_anterior ON apuntes(apunte_anterior_id);
CREATE TRIGGER trg_apunte_estudio AFTER INSERT ON apuntes
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE apuntes SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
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
  SELECT id * 2 + 1, titulo, contenido_md, 'apunte', id, asignatura_id, estudio_id, creado_en
  FROM apuntes WHERE id = NEW.id AND vigente = 1;
END;
CREATE TRIGGER trg_busqueda_apunte_baja AFTER DELETE ON apuntes
BEGIN
  DELETE FROM busqueda WHERE rowid = OLD.id * 2 + 1;
END;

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
  terminado_en TEXT,
  definitivo   INTEGER NOT NULL DEFAULT 0,
  rescates     INTEGER NOT NULL DEFAULT 0,
  no_antes_de  TEXT
);
CREATE INDEX idx_trabajos_estado ON trabajos(estado, prioridad);
CREATE INDEX idx_trabajos_cola ON trabajos(estado, no_antes_de, prioridad, id);

CREATE VIRTUAL TABLE busqueda USING fts5(
  titulo, cuerpo, tipo UNINDEXED, ref_id UNINDEXED, asignatura_id UNINDEXED, estudio_id UNINDEXED, fecha UNINDEXED,
  tokenize = 'unicode61 remove_diacritics 2'
);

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
  nivel_bloom        TEXT
                     CHECK (nivel_bloom IS NULL OR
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

CREATE VIRTUAL TABLE busqueda_preguntas USING fts5(
  enunciado, explicacion, opciones,
  tokenize = 'unicode61 remove_diacritics 2'
);

CREATE TABLE lotes_preguntas (
  id             INTEGER PRIMARY KEY,
  apunte_id      INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  asignatura_id  INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id     INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  pedidas        INTEGER NOT NULL,
  escritas       INTEGER NOT NULL DEFAULT 0,
  aceptadas      INTEGER NOT NULL DEFAULT 0,
  corregidas     INTEGER NOT NULL DEFAULT 0,
  descartadas    INTEGER NOT NULL DEFAULT 0,
  tiradas        TEXT,
  parte_recordar REAL,
  nota_del_lote  TEXT,
  modelo_a4      TEXT,
  modelo_a5      TEXT,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now')),
  sin_revisar    INTEGER NOT NULL DEFAULT 0,
  error_del_lote TEXT,
  cuota_bloom    TEXT
);
CREATE INDEX idx_lotes_estudio ON lotes_preguntas(estudio_id, creado_en DESC);
CREATE INDEX idx_lotes_preguntas_asignatura ON lotes_preguntas(asignatura_id);
CREATE INDEX idx_lotes_preguntas_apunte ON lotes_preguntas(apunte_id);

CREATE TABLE modelos_examen (
  id             INTEGER PRIMARY KEY,
  estudio_id     INTEGER REFERENCES estudios(id) ON DELETE CASCADE,
  asignatura_id  INTEGER REFERENCES asignaturas(id) ON DELETE CASCADE,
  nombre         TEXT NOT NULL,
  formato        TEXT NOT NULL DEFAULT 'test',
  cuantas        INTEGER,
  opciones       INTEGER,
  minutos        INTEGER,
  penaliza       REAL,
  nota_corte     REAL,
  instrucciones  TEXT,
  estructura     TEXT,
  fuente         TEXT,
  verificado_en  TEXT,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now', 'localtime')),
  actualizado_en TEXT
);
CREATE INDEX idx_modelos_estudio ON modelos_examen(estudio_id);
CREATE INDEX idx_modelos_asignatura ON modelos_examen(asignatura_id);

CREATE TABLE examenes (
  id                   INTEGER PRIMARY KEY,
  asignatura_id        INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id           INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  asignatura_nombre    TEXT,
  titulo               TEXT NOT NULL,
  modo                 TEXT NOT NULL DEFAULT 'practica'
                       CHECK (modo IN ('practica', 'examen', 'repaso_flaquezas', 'simulacro')),
  temas                TEXT,
  n_preguntas          INTEGER NOT NULL,
  tiempo_limite_seg    INTEGER,
  penaliza_fallo       REAL NOT NULL DEFAULT 0,
  iniciado_en          TEXT,
  terminado_en         TEXT,
  duracion_seg         INTEGER,
  aciertos             INTEGER,
  fallos               INTEGER,
  en_blanco            INTEGER,
  nota                 REAL,
  estado               TEXT NOT NULL DEFAULT 'creado'
                       CHECK (estado IN ('creado', 'en_curso', 'corregido', 'abandonado')),
  creado_en            TEXT NOT NULL DEFAULT (datetime('now')),
  modelo_id            INTEGER REFERENCES modelos_examen(id) ON DELETE SET NULL,
  sin_volver           INTEGER NOT NULL DEFAULT 0,
  posicion             INTEGER NOT NULL DEFAULT 0,
  formula_penalizacion TEXT NOT NULL DEFAULT 'fija' CHECK (formula_penalizacion IN ('ninguna', 'fija', 'opciones')),
  puntos_restados      REAL
);
CREATE INDEX idx_examenes_asig_fecha ON examenes(asignatura_id, creado_en DESC);
CREATE INDEX idx_examenes_estudio ON examenes(estudio_id, creado_en DESC);
CREATE INDEX idx_examenes_asignatura ON examenes(asignatura_id, terminado_en DESC) WHERE estado = 'corregido';
CREATE INDEX idx_examenes_modelo ON examenes(modelo_id);
CREATE TRIGGER trg_examen_estudio AFTER INSERT ON examenes
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE examenes SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_examen_snapshot_nombre AFTER INSERT ON examenes
WHEN NEW.asignatura_nombre IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE examenes SET asignatura_nombre = (SELECT nombre FROM asignaturas WHERE id = NEW.asignatura_id)
  WHERE id = NEW.id;
END;

CREATE TABLE respuestas (
  id                    INTEGER PRIMARY KEY,
  examen_id             INTEGER NOT NULL REFERENCES examenes(id) ON DELETE CASCADE,
  pregunta_id           INTEGER REFERENCES preguntas(id) ON DELETE SET NULL,
  enunciado_snapshot    TEXT,
  correcta_snapshot     TEXT,
  tema_id_snapshot      INTEGER,
  orden                 INTEGER,
  respuesta             TEXT,
  correcta              INTEGER,
  segundos              INTEGER,
  confianza             INTEGER,
  fallo_idioma          INTEGER NOT NULL DEFAULT 0,
  creado_en             TEXT NOT NULL DEFAULT (datetime('now')),
  opciones_snapshot     TEXT,
  explicacion_snapshot  TEXT,
  cita_snapshot         TEXT,
  tema_titulo_snapshot  TEXT,
  para_revisar          INTEGER NOT NULL DEFAULT 0,
  idioma                TEXT NOT NULL DEFAULT 'es' CHECK (idioma IN ('es', 'en')),
  enunciado_es_snapshot TEXT,
  opciones_es_snapshot  TEXT,
  respuesta_es          TEXT,
  idioma_veredicto      TEXT CHECK (idioma_veredicto IS NULL OR idioma_veredicto IN ('idioma', 'contenido')),
  idioma_paso           TEXT CHECK (idioma_paso IS NULL OR idioma_paso IN ('en_espanol', 'sin_comprobar'))
);
CREATE INDEX idx_respuestas_examen ON respuestas(examen_id, orden);
CREATE INDEX idx_respuestas_pregunta ON respuestas(pregunta_id);
CREATE INDEX idx_respuestas_tema ON respuestas(tema_id_snapshot, correcta);
CREATE INDEX idx_respuestas_fallo_idioma ON respuestas(fallo_idioma, creado_en) WHERE fallo_idioma = 1;
CREATE TRIGGER trg_respuesta_snapshot AFTER INSERT ON respuestas
WHEN NEW.enunciado_snapshot IS NULL AND NEW.pregunta_id IS NOT NULL
BEGIN
  UPDATE respuestas SET
    (enunciado_snapshot, correcta_snapshot, opciones_snapshot, explicacion_snapshot, cita_snapshot,
      tema_titulo_snapshot) =
    (SELECT p.enunciado, p.correcta, p.opciones, p.explicacion, p.cita_origen, t.titulo
      FROM preguntas p LEFT JOIN temas t ON t.id = p.tema_id WHERE p.id = NEW.pregunta_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_respuesta_snapshot_tema AFTER INSERT ON respuestas
WHEN NEW.tema_id_snapshot IS NULL AND NEW.pregunta_id IS NOT NULL
BEGIN
  UPDATE respuestas SET tema_id_snapshot = (SELECT tema_id FROM preguntas WHERE id = NEW.pregunta_id)
  WHERE id = NEW.id;
END;

CREATE TABLE examenes_desarrollo (
  id                INTEGER PRIMARY KEY,
  estudio_id        INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id           INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  modelo_id         INTEGER REFERENCES modelos_examen(id) ON DELETE SET NULL,
  asignatura_nombre TEXT,
  tema_titulo       TEXT,
  titulo            TEXT NOT NULL,
  texto             TEXT,
  aviso             TEXT,
  preguntas         TEXT NOT NULL,
  respuestas        TEXT NOT NULL DEFAULT '[]',
  correcciones      TEXT,
  sobre             REAL NOT NULL DEFAULT 10,
  por_falta         REAL NOT NULL DEFAULT 0.1,
  nota              REAL,
  nota_ajustada     REAL,
  motivo_ajuste     TEXT,
  estado            TEXT NOT NULL DEFAULT 'en_curso' CHECK (estado IN ('en_curso', 'corregido', 'abandonado')),
  coste_centimos    REAL NOT NULL DEFAULT 0,
  degradado         INTEGER NOT NULL DEFAULT 0,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now')),
  corregido_en      TEXT
);
CREATE INDEX idx_desarrollo_asignatura ON examenes_desarrollo(asignatura_id, creado_en);
CREATE INDEX idx_desarrollo_estudio ON examenes_desarrollo(estudio_id, creado_en);
CREATE INDEX idx_desarrollo_tema ON examenes_desarrollo(tema_id);
CREATE INDEX idx_desarrollo_modelo ON examenes_desarrollo(modelo_id);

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

CREATE TABLE gasto_ia (
  id                     INTEGER PRIMARY KEY,
  fecha                  TEXT NOT NULL,
  funcion                TEXT NOT NULL,
  modelo                 TEXT NOT NULL,
  tokens_entrada         INTEGER,
  tokens_salida          INTEGER,
  tokens_cache_lectura   INTEGER,
  coste_centimos         REAL NOT NULL,
  creado_en              TEXT NOT NULL DEFAULT (datetime('now')),
  tokens_cache_escritura INTEGER,
  trabajo_id             INTEGER,
  ok                     INTEGER NOT NULL DEFAULT 1,
  ms                     INTEGER,
  automatico_dia         TEXT
);
CREATE INDEX idx_gasto_fecha ON gasto_ia(fecha);
CREATE INDEX idx_gasto_automatico ON gasto_ia(automatico_dia) WHERE automatico_dia IS NOT NULL;

CREATE TABLE previsiones_examen (
  id             INTEGER PRIMARY KEY,
  asignatura_id  INTEGER NOT NULL REFERENCES asignaturas(id) ON DELETE CASCADE,
  estudio_id     INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  resultado      TEXT NOT NULL,
  fuentes        INTEGER NOT NULL DEFAULT 0,
  avisos         INTEGER NOT NULL DEFAULT 0,
  citas_tiradas  INTEGER NOT NULL DEFAULT 0,
  modelo         TEXT,
  coste_centimos REAL,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now')),
  hecha_sola     INTEGER NOT NULL DEFAULT 0,
  evento_id      INTEGER
);
CREATE INDEX idx_previsiones_asignatura ON previsiones_examen(asignatura_id, creado_en);
CREATE INDEX idx_previsiones_evento ON previsiones_examen(evento_id) WHERE evento_id IS NOT NULL;

CREATE TABLE tarjetas (
  id                  INTEGER PRIMARY KEY,
  pregunta_id         INTEGER REFERENCES preguntas(id) ON DELETE SET NULL,
  vocabulario_id      INTEGER REFERENCES vocabulario(id) ON DELETE SET NULL,
  asignatura_id       INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  estudio_id          INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  tema_id             INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  familia             TEXT NOT NULL DEFAULT 'academica'
                      CHECK (familia IN ('academica', 'vocabulario', 'verbos', 'materia', 'oposicion')),
  modo                TEXT,
  anverso             TEXT,
  reverso             TEXT,
  estado              TEXT NOT NULL DEFAULT 'nueva'
                      CHECK (estado IN ('nueva', 'aprendiendo', 'repaso', 'reaprendiendo')),
  estabilidad         REAL,
  dificultad          REAL,
  vence_en            TEXT,
  ultimo_repaso       TEXT,
  repeticiones        INTEGER NOT NULL DEFAULT 0,
  lapsos              INTEGER NOT NULL DEFAULT 0,
  suspendida          INTEGER NOT NULL DEFAULT 0,
  archivada_en        TEXT,
  creado_en           TEXT NOT NULL DEFAULT (datetime('now')),
  pasos_aprendizaje   INTEGER NOT NULL DEFAULT 0,
  dias_programados    INTEGER NOT NULL DEFAULT 0,
  dias_transcurridos  INTEGER NOT NULL DEFAULT 0,
  apunte_id           INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  origen              TEXT NOT NULL DEFAULT 'pregunta' CHECK (origen IN ('pregunta', 'fallo', 'glosario', 'a_mano')),
  escrita_por         TEXT,
  tarjeta_anterior_id INTEGER REFERENCES tarjetas(id) ON DELETE SET NULL
);
CREATE INDEX idx_tarjetas_apunte ON tarjetas(apunte_id);
CREATE INDEX idx_tarjetas_asignatura ON tarjetas(asignatura_id, vence_en);
CREATE INDEX idx_tarjetas_familia ON tarjetas(familia, vence_en) WHERE suspendida = 0;
CREATE INDEX idx_tarjetas_fk_pregunta ON tarjetas(pregunta_id);
CREATE UNIQUE INDEX idx_tarjetas_relevo ON tarjetas(tarjeta_anterior_id) WHERE tarjeta_anterior_id IS NOT NULL;
CREATE INDEX idx_tarjetas_tema ON tarjetas(tema_id);
CREATE UNIQUE INDEX idx_tarjetas_una_por_pregunta ON tarjetas(pregunta_id)
  WHERE pregunta_id IS NOT NULL AND archivada_en IS NULL;
CREATE INDEX idx_tarjetas_vence ON tarjetas(vence_en) WHERE suspendida = 0;
CREATE INDEX idx_tarjetas_vencen ON tarjetas(estudio_id, vence_en) WHERE suspendida = 0 AND archivada_en IS NULL;
CREATE INDEX idx_tarjetas_vocab ON tarjetas(vocabulario_id);
CREATE UNIQUE INDEX idx_tarjetas_un_verbo ON tarjetas(modo) WHERE familia = 'verbos' AND archivada_en IS NULL;
CREATE UNIQUE INDEX idx_tarjetas_una_materia ON tarjetas(modo) WHERE familia = 'materia' AND archivada_en IS NULL;
CREATE UNIQUE INDEX idx_tarjetas_una_oposicion ON tarjetas(modo) WHERE familia = 'oposicion' AND archivada_en IS NULL;
CREATE TRIGGER trg_tarjeta_texto_pregunta AFTER INSERT ON tarjetas
WHEN NEW.anverso IS NULL AND NEW.pregunta_id IS NOT NULL
BEGIN
  UPDATE tarjetas SET (anverso, reverso) = (SELECT enunciado, explicacion FROM preguntas WHERE id = NEW.pregunta_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarjeta_texto_vocabulario AFTER INSERT ON tarjetas
WHEN NEW.anverso IS NULL AND NEW.vocabulario_id IS NOT NULL
BEGIN
  UPDATE tarjetas SET (anverso, reverso) =
    (SELECT termino_es, termino_en FROM vocabulario WHERE id = NEW.vocabulario_id)
  WHERE id = NEW.id;
END;
CREATE TRIGGER trg_tarjeta_estudio AFTER INSERT ON tarjetas
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
  AND NEW.familia NOT IN ('vocabulario', 'verbos', 'materia', 'oposicion')
BEGIN
  UPDATE tarjetas SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;

CREATE TABLE repasos (
  id                         INTEGER PRIMARY KEY,
  tarjeta_id                 INTEGER NOT NULL REFERENCES tarjetas(id) ON DELETE CASCADE,
  valoracion                 INTEGER NOT NULL,
  estado_previo              TEXT,
  estabilidad_previa         REAL,
  dificultad_previa          REAL,
  intervalo_dias             INTEGER,
  segundos                   INTEGER,
  creado_en                  TEXT NOT NULL DEFAULT (datetime('now')),
  vence_en_previo            TEXT,
  ultimo_repaso_previo       TEXT,
  repeticiones_previas       INTEGER,
  lapsos_previos             INTEGER,
  pasos_previos              INTEGER,
  dias_programados_previos   INTEGER,
  dias_transcurridos_previos INTEGER,
  dia_local                  TEXT
);
CREATE INDEX idx_repasos_tarjeta ON repasos(tarjeta_id);
CREATE INDEX idx_repasos_creado ON repasos(creado_en);
CREATE INDEX idx_repasos_dia_local ON repasos(dia_local);

CREATE TABLE conversaciones (
  id            INTEGER PRIMARY KEY,
  titulo        TEXT,
  asignatura_id INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  creado_en     TEXT NOT NULL DEFAULT (datetime('now')),
  estudio_id    INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  del_diario    INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX idx_conversaciones_asig ON conversaciones(asignatura_id);
CREATE INDEX idx_conv_estudio ON conversaciones(estudio_id);

CREATE TABLE mensajes (
  id              INTEGER PRIMARY KEY,
  conversacion_id INTEGER NOT NULL REFERENCES conversaciones(id) ON DELETE CASCADE,
  rol             TEXT NOT NULL,
  contenido       TEXT NOT NULL,
  modelo          TEXT,
  tokens_entrada  INTEGER,
  tokens_salida   INTEGER,
  coste_centimos  REAL,
  creado_en       TEXT NOT NULL DEFAULT (datetime('now')),
  contexto        TEXT,
  citas           TEXT
);
CREATE INDEX idx_mensajes_conversacion ON mensajes(conversacion_id);

CREATE TABLE feynman (
  id                  INTEGER PRIMARY KEY,
  estudio_id          INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  asignatura_id       INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id             INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  tema_titulo         TEXT NOT NULL,
  transcripcion       TEXT NOT NULL,
  duracion_seg        INTEGER,
  nota                REAL,
  cobertura           TEXT,
  huecos              TEXT,
  errores             TEXT,
  claridad            TEXT,
  profundidad         TEXT,
  repregunta          TEXT,
  coste_centimos      REAL,
  creado_en           TEXT NOT NULL DEFAULT (datetime('now')),
  degradado           INTEGER NOT NULL DEFAULT 0,
  idioma              TEXT NOT NULL DEFAULT 'es' CHECK (idioma IN ('es', 'en')),
  idioma_nota         TEXT,
  cobertura_secciones TEXT
);
CREATE INDEX idx_feynman_estudio ON feynman(estudio_id, creado_en DESC);
CREATE INDEX idx_feynman_tema ON feynman(tema_id, creado_en DESC);
CREATE INDEX idx_feynman_asignatura ON feynman(asignatura_id);
CREATE TRIGGER trg_feynman_estudio AFTER INSERT ON feynman
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE feynman SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_feynman_nota BEFORE INSERT ON feynman WHEN NEW.nota < 0 OR NEW.nota > 10
BEGIN
  SELECT RAISE(ABORT, 'Una nota de Feynman va de 0 a 10');
END;

CREATE TABLE eventos (
  id                 INTEGER PRIMARY KEY,
  asignatura_id      INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  google_id          TEXT UNIQUE,
  calendario_google  TEXT,
  titulo             TEXT NOT NULL,
  descripcion        TEXT,
  lugar              TEXT,
  inicio             TEXT NOT NULL,
  fin                TEXT,
  todo_el_dia        INTEGER NOT NULL DEFAULT 0,
  tipo               TEXT NOT NULL DEFAULT 'evento',
  origen             TEXT NOT NULL DEFAULT 'orvela',
  sincronizado_en    TEXT,
  creado_en          TEXT NOT NULL DEFAULT (datetime('now')),
  estudio_id         INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  etag               TEXT,
  borrado_en         TEXT,
  actualizado_en     TEXT,
  recurrencia_de     TEXT,
  pendiente_de_subir INTEGER NOT NULL DEFAULT 0,
  en_conflicto_desde TEXT,
  prevision_sola_en  TEXT
);
CREATE INDEX idx_eventos_asignatura ON eventos(asignatura_id);
CREATE INDEX idx_eventos_estudio ON eventos(estudio_id, inicio);
CREATE INDEX idx_eventos_rango ON eventos(estudio_id, inicio) WHERE borrado_en IS NULL;
CREATE INDEX idx_eventos_por_subir ON eventos(pendiente_de_subir) WHERE pendiente_de_subir = 1;
CREATE TRIGGER trg_evento_estudio AFTER INSERT ON eventos
WHEN NEW.estudio_id IS NULL AND NEW.asignatura_id IS NOT NULL
BEGIN
  UPDATE eventos SET estudio_id = (SELECT estudio_id FROM asignaturas WHERE id = NEW.asignatura_id) WHERE id = NEW.id;
END;
CREATE TRIGGER trg_evento_fin_coherente BEFORE INSERT ON eventos
WHEN julianday(NEW.fin) < julianday(NEW.inicio)
BEGIN
  SELECT RAISE(ABORT, 'Un evento no puede terminar antes de empezar');
END;
CREATE TRIGGER trg_evento_fin_coherente_u BEFORE UPDATE OF inicio, fin ON eventos
WHEN julianday(NEW.fin) < julianday(NEW.inicio)
BEGIN
  SELECT RAISE(ABORT, 'Un evento no puede terminar antes de empezar');
END;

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

CREATE TABLE sesiones_estudio (
  id               INTEGER PRIMARY KEY,
  asignatura_id    INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id          INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  tipo             TEXT,
  inicio           TEXT NOT NULL,
  fin              TEXT,
  minutos          INTEGER,
  interrupciones   INTEGER NOT NULL DEFAULT 0,
  valoracion       INTEGER,
  creado_en        TEXT NOT NULL DEFAULT (datetime('now')),
  estudio_id       INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  cerrada_sola     INTEGER NOT NULL DEFAULT 0,
  ultima_actividad TEXT
);
CREATE INDEX idx_sesiones_inicio ON sesiones_estudio(inicio);
CREATE INDEX idx_sesiones_asignatura ON sesiones_estudio(asignatura_id, inicio);
CREATE INDEX idx_sesiones_tema ON sesiones_estudio(tema_id);
CREATE INDEX idx_sesiones_estudio_id ON sesiones_estudio(estudio_id, inicio);

CREATE TABLE horario (
  id            INTEGER PRIMARY KEY,
  estudio_id    INTEGER NOT NULL REFERENCES estudios(id) ON DELETE CASCADE,
  asignatura_id INTEGER NOT NULL REFERENCES asignaturas(id) ON DELETE CASCADE,
  dia           INTEGER NOT NULL CHECK (dia BETWEEN 1 AND 7),
  desde         TEXT NOT NULL,
  hasta         TEXT NOT NULL,
  aula          TEXT,
  creado_en     TEXT NOT NULL DEFAULT (datetime('now')),
  CHECK (hasta > desde)
);
CREATE INDEX idx_horario_curso ON horario(estudio_id, dia, desde);
CREATE INDEX idx_horario_asignatura ON horario(asignatura_id);

CREATE TABLE metas (
  id            INTEGER PRIMARY KEY,
  estudio_id    INTEGER REFERENCES estudios(id) ON DELETE CASCADE,
  titulo        TEXT NOT NULL,
  clase         TEXT NOT NULL CHECK (clase IN ('estudio', 'personal')),
  medida        TEXT NOT NULL
                CHECK (medida IN ('a_mano', 'minutos_estudio', 'temas_dados', 'tarjetas_repasadas', 'examenes_hechos')),
  asignatura_id INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  objetivo      REAL NOT NULL CHECK (objetivo > 0),
  unidad        TEXT NOT NULL,
  hecho         REAL NOT NULL DEFAULT 0 CHECK (hecho >= 0),
  desde         TEXT NOT NULL,
  hasta         TEXT NOT NULL,
  conseguida_en TEXT,
  archivada_en  TEXT,
  nota          TEXT,
  creada_en     TEXT NOT NULL DEFAULT (datetime('now')),
  CHECK (hasta >= desde)
);
CREATE INDEX idx_metas_vivas ON metas(archivada_en, conseguida_en, hasta);
CREATE INDEX idx_metas_estudio ON metas(estudio_id);
CREATE INDEX idx_metas_asignatura ON metas(asignatura_id);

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
  actualizado_en TEXT,
  guiada         TEXT,
  comentada_en   TEXT,
  sellos         TEXT
);

CREATE TABLE diario_fotos (
  id        INTEGER PRIMARY KEY,
  fecha     TEXT NOT NULL REFERENCES diario(fecha) ON DELETE CASCADE ON UPDATE CASCADE,
  fichero   TEXT NOT NULL UNIQUE,
  orden     INTEGER NOT NULL DEFAULT 0,
  creado_en TEXT NOT NULL DEFAULT (datetime('now', 'localtime'))
);
CREATE INDEX idx_diario_fotos_dia ON diario_fotos(fecha, orden, id);

CREATE TABLE drive_carpetas (
  id        INTEGER PRIMARY KEY,
  ruta      TEXT NOT NULL UNIQUE,
  drive_id  TEXT NOT NULL,
  creada_en TEXT NOT NULL DEFAULT (datetime('now')),
  vista_en  TEXT
);

CREATE TABLE drive_subidas (
  id        INTEGER PRIMARY KEY,
  fuente_id INTEGER NOT NULL REFERENCES fuentes(id) ON DELETE CASCADE,
  drive_id  TEXT NOT NULL,
  ruta      TEXT NOT NULL,
  bytes     INTEGER NOT NULL DEFAULT 0,
  subido_en TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE UNIQUE INDEX idx_drive_subidas_fuente ON drive_subidas(fuente_id);

CREATE TABLE drive_medios (
  id        INTEGER PRIMARY KEY,
  sello     TEXT NOT NULL,
  parte     INTEGER NOT NULL,
  partes    INTEGER NOT NULL,
  nombre    TEXT NOT NULL,
  drive_id  TEXT NOT NULL,
  bytes     INTEGER NOT NULL DEFAULT 0,
  ficheros  INTEGER NOT NULL DEFAULT 0,
  cifrada   INTEGER NOT NULL DEFAULT 0,
  subida_en TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE UNIQUE INDEX idx_drive_medios_parte ON drive_medios(sello, parte);

CREATE TABLE vocabulario (
  id                INTEGER PRIMARY KEY,
  termino_en        TEXT NOT NULL,
  termino_es        TEXT NOT NULL,
  tipo              TEXT NOT NULL DEFAULT 'general',
  categoria         TEXT,
  fonetica          TEXT,
  registro          TEXT,
  ejemplo_en        TEXT,
  ejemplo_es        TEXT,
  nota_uso          TEXT,
  nivel_mcer        TEXT,
  asignatura_id     INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  fuente_id         INTEGER REFERENCES fuentes(id) ON DELETE SET NULL,
  apunte_id         INTEGER REFERENCES apuntes(id) ON DELETE SET NULL,
  contexto_original TEXT,
  estudio_id        INTEGER REFERENCES estudios(id) ON DELETE SET NULL,
  favorito          INTEGER NOT NULL DEFAULT 0,
  activo            INTEGER NOT NULL DEFAULT 1,
  creado_en         TEXT NOT NULL DEFAULT (datetime('now')),
  se_resiste        INTEGER NOT NULL DEFAULT 0,
  se_resiste_en     TEXT
);
CREATE UNIQUE INDEX idx_vocab_unico ON vocabulario(lower(termino_en), lower(termino_es));
CREATE INDEX idx_vocab_asignatura ON vocabulario(asignatura_id, tipo);
CREATE INDEX idx_vocab_nivel ON vocabulario(nivel_mcer);
CREATE INDEX idx_vocab_estudio ON vocabulario(estudio_id);
CREATE INDEX idx_vocab_apunte ON vocabulario(apunte_id);
CREATE INDEX idx_vocab_fuente ON vocabulario(fuente_id);
CREATE INDEX idx_vocab_se_resiste ON vocabulario(se_resiste_en DESC) WHERE se_resiste = 1;

CREATE TABLE ingles_nivel (
  id             INTEGER PRIMARY KEY,
  fecha          TEXT NOT NULL,
  nivel          TEXT NOT NULL,
  subnivel       TEXT,
  confianza      REAL,
  origen         TEXT NOT NULL,
  detalle        TEXT,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now')),
  nivel_anterior TEXT,
  aplicado       INTEGER NOT NULL DEFAULT 0,
  automatico     INTEGER NOT NULL DEFAULT 0,
  respuesta      TEXT,
  respondido_en  TEXT
);
CREATE INDEX idx_ingles_nivel_fecha ON ingles_nivel(fecha);
CREATE INDEX idx_ingles_nivel_aplicado ON ingles_nivel(aplicado, fecha);
CREATE INDEX idx_ingles_nivel_respuesta ON ingles_nivel(respuesta);

CREATE TABLE ingles_errores (
  id           INTEGER PRIMARY KEY,
  patron       TEXT NOT NULL,
  titulo       TEXT NOT NULL,
  explicacion  TEXT,
  ejemplo_mal  TEXT,
  ejemplo_bien TEXT,
  veces        INTEGER NOT NULL DEFAULT 1,
  ultima_vez   TEXT,
  superado     INTEGER NOT NULL DEFAULT 0,
  creado_en    TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE UNIQUE INDEX idx_errores_patron ON ingles_errores(patron);

CREATE TABLE ingles_errores_casos (
  id             INTEGER PRIMARY KEY,
  error_id       INTEGER NOT NULL REFERENCES ingles_errores(id) ON DELETE CASCADE,
  texto_original TEXT NOT NULL,
  correccion     TEXT NOT NULL,
  contexto       TEXT,
  creado_en      TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_errores_casos ON ingles_errores_casos(error_id);

CREATE TABLE ingles_prueba (
  id               INTEGER PRIMARY KEY,
  empezada_en      TEXT NOT NULL DEFAULT (datetime('now')),
  terminada_en     TEXT,
  nivel_inicial    TEXT NOT NULL,
  nivel_ronda      TEXT NOT NULL,
  ronda            INTEGER NOT NULL DEFAULT 1,
  escalones_vistos TEXT NOT NULL DEFAULT '',
  nivel_resultado  TEXT,
  confianza        REAL,
  abandonada       INTEGER NOT NULL DEFAULT 0
);
CREATE INDEX idx_ingles_prueba_abierta ON ingles_prueba(terminada_en, abandonada);

CREATE TABLE ingles_prueba_items (
  id            INTEGER PRIMARY KEY,
  prueba_id     INTEGER NOT NULL REFERENCES ingles_prueba(id) ON DELETE CASCADE,
  ronda         INTEGER NOT NULL,
  clave         TEXT NOT NULL,
  nivel         TEXT NOT NULL,
  area          TEXT NOT NULL,
  elegida       INTEGER,
  acertada      INTEGER,
  contestada_en TEXT
);
CREATE UNIQUE INDEX idx_prueba_item ON ingles_prueba_items(prueba_id, clave);
CREATE INDEX idx_prueba_item_ronda ON ingles_prueba_items(prueba_id, ronda);

CREATE TABLE partidas (
  id            INTEGER PRIMARY KEY,
  juego         TEXT NOT NULL,
  estudio_id    INTEGER REFERENCES estudios(id) ON DELETE CASCADE,
  asignatura_id INTEGER REFERENCES asignaturas(id) ON DELETE SET NULL,
  tema_id       INTEGER REFERENCES temas(id) ON DELETE SET NULL,
  sesion_id     INTEGER REFERENCES sesiones_estudio(id) ON DELETE SET NULL,
  jugadores     TEXT NOT NULL DEFAULT '[]',
  empezada_en   TEXT NOT NULL DEFAULT (datetime('now')),
  terminada_en  TEXT
);
CREATE INDEX idx_partidas_empezada ON partidas(empezada_en);
CREATE INDEX idx_partidas_sesion ON partidas(sesion_id);
CREATE INDEX idx_partidas_tema ON partidas(tema_id);
CREATE INDEX idx_partidas_asignatura ON partidas(asignatura_id);
CREATE INDEX idx_partidas_estudio ON partidas(estudio_id);

CREATE TABLE respuestas_de_partida (
  id          INTEGER PRIMARY KEY,
  partida_id  INTEGER NOT NULL REFERENCES partidas(id) ON DELETE CASCADE,
  pregunta_id INTEGER REFERENCES preguntas(id) ON DELETE SET NULL,
  jugador     INTEGER NOT NULL DEFAULT 0,
  resultado   TEXT NOT NULL CHECK (resultado IN ('bien', 'a_medias', 'mal')),
  segundos    INTEGER,
  creado_en   TEXT NOT NULL DEFAULT (datetime('now'))
);
CREATE INDEX idx_respuestas_partida ON respuestas_de_partida(partida_id);
CREATE INDEX idx_respuestas_de_partida_pregunta ON respuestas_de_partida(pregunta_id);

CREATE TABLE materia_respuestas (
  id          INTEGER PRIMARY KEY,
  materia     TEXT NOT NULL,
  pregunta    TEXT NOT NULL,
  respuesta   TEXT NOT NULL,
  maximo      REAL NOT NULL CHECK (maximo > 0),
  puntos      REAL CHECK (puntos IS NULL OR (puntos >= 0 AND puntos <= maximo)),
  creado_en   TEXT NOT NULL DEFAULT (datetime('now')),
  puntuado_en TEXT
);
CREATE INDEX idx_materia_respuestas_pregunta ON materia_respuestas(materia, pregunta, creado_en);

CREATE TABLE oposicion_intentos (
  id         INTEGER PRIMARY KEY,
  oposicion  TEXT NOT NULL
             CHECK (length(oposicion) BETWEEN 2 AND 40
               AND oposicion GLOB '[a-z]*' AND oposicion NOT GLOB '*[^a-z0-9_]*'),
  que        TEXT NOT NULL CHECK (que IN ('tema', 'bloque', 'examen', 'simulacro', 'supuesto', 'fallos')),
  referencia TEXT,
  aciertos   INTEGER NOT NULL CHECK (aciertos >= 0),
  errores    INTEGER NOT NULL CHECK (errores >= 0),
  blancos    INTEGER NOT NULL CHECK (blancos >= 0),
  nota       REAL CHECK (nota IS NULL OR nota BETWEEN 0 AND 10),
  minutos    REAL CHECK (minutos IS NULL OR minutos >= 0),
  creado_en  TEXT NOT NULL DEFAULT (datetime('now')),
  CHECK (aciertos + errores + blancos > 0)
);
CREATE INDEX idx_oposicion_intentos_de ON oposicion_intentos(oposicion, que, referencia, creado_en);

CREATE TABLE oposicion_respuestas (
  id         INTEGER PRIMARY KEY,
  intento_id INTEGER NOT NULL REFERENCES oposicion_intentos(id) ON DELETE CASCADE,
  pregunta   TEXT NOT NULL
             CHECK (length(pregunta) BETWEEN 3 AND 120
               AND (pregunta GLOB 'p:?*' OR pregunta GLOB 's:?*' OR pregunta GLOB 'e:?*:[1-9]*')
               AND substr(pregunta, 3) NOT GLOB '*[^A-Za-z0-9._:-]*'),
  tema       TEXT
             CHECK (tema IS NULL OR
               (length(tema) BETWEEN 2 AND 10 AND tema GLOB '[A-Z]*' AND tema NOT GLOB '*[^A-Za-z0-9]*')),
  como       TEXT NOT NULL CHECK (como IN ('bien', 'mal', 'blanco')),
  UNIQUE (intento_id, pregunta)
);
CREATE INDEX idx_oposicion_respuestas_tema ON oposicion_respuestas(tema, intento_id);

CREATE VIEW curso_activo AS
  SELECT * FROM estudios
  WHERE id = (SELECT CAST(NULLIF(valor, '') AS INTEGER) FROM ajustes WHERE clave = 'estudio_activo');

CREATE VIEW v_asignaturas_curso AS
  SELECT * FROM asignaturas WHERE estudio_id IN (SELECT id FROM curso_activo);
