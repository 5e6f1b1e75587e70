/*
 * Builds databases as they were at an old version, fills them with rows, opens them with the
 * current program and checks what the migrations made of them. carpetaEnLaVersion prepares the
 * folder, and ponerAlDia opens it, runs the checks common to all versions and leaves the database
 * open, so that the leer calls after it see the migrated data. A test that needs a second database
 * calls cerrarBase first. The last test applies a broken step by hand to see how a failure is
 * undone.
 */
import { mkdirSync, mkdtempSync, readdirSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import Database from "better-sqlite3";
import { afterEach, expect, test } from "vitest";
import { abrirBase, cerrarBase, obtenerBase } from "./base.ts";
import { contarFilas } from "./copiaComprobada.ts";
import { LISTA_DE_MIGRACIONES } from "./migraciones/lista.ts";
import { aplicarMigracion, aplicarMigraciones } from "./migrar.ts";

/**
 * Temporary folders created by the current test, waiting to be deleted.
 */
const carpetas: string[] = [];
afterEach(() => {
  // Closing goes first: on Windows a file that is still open cannot be deleted.
  cerrarBase();
  // splice(0) hands over the folders and empties the list at once, so the next test does not try
  // to delete them again.
  for (const carpeta of carpetas.splice(0)) rmSync(carpeta, { recursive: true });
});

/** Una carpeta de datos como la dejó el programa que llegaba hasta esa versión, con lo que el estudiante tenía. */
function carpetaEnLaVersion(version: number, filas: string): string {
  const carpeta = mkdtempSync(join(tmpdir(), "orvela-vieja-"));
  carpetas.push(carpeta);
  mkdirSync(join(carpeta, "copias"));
  const base = new Database(join(carpeta, "orvela.db"));
  // The cut is by position: 3 applies 001 to 003, and 0 applies none, which leaves the whole list
  // for abrirBase.
  aplicarMigraciones(base, carpeta, LISTA_DE_MIGRACIONES.slice(0, version));
  // Copies made while building the old database are removed, so that the one ponerAlDia finds
  // later can only come from the update.
  for (const copia of readdirSync(join(carpeta, "copias"))) rmSync(join(carpeta, "copias", copia));
  // The rows go in with the old schema, so they can hold values that later versions no longer
  // accept.
  base.exec(filas);
  base.close();
  return carpeta;
}

/**
 * raw() returns each row as an array in column order, which is why the expectations are lists of
 * lists. It needs a database opened with abrirBase.
 */
const leer = (sql: string) => obtenerBase().prepare(sql).raw().all();
/**
 * The text of each definition is compared, not just its name, so a migrated table must read
 * exactly like a new one. Names starting with sqlite_ belong to SQLite itself.
 */
const leerEsquema = () => leer("SELECT name, sql FROM sqlite_master WHERE name NOT LIKE 'sqlite_%' ORDER BY name");

/** La pone al día y comprueba lo que vale para todas: el mismo esquema que una nueva, sano y sin perder una fila. */
function ponerAlDia(version: number, filas: string): void {
  // The reference schema comes from running the whole list from zero, with no rows in between.
  abrirBase(carpetaEnLaVersion(0, ""));
  const nuevo = leerEsquema();
  cerrarBase();

  const carpeta = carpetaEnLaVersion(version, filas);
  abrirBase(carpeta);
  expect(leerEsquema()).toEqual(nuevo);
  expect(leer("PRAGMA integrity_check")).toEqual([["ok"]]);
  expect(leer("PRAGMA foreign_key_check")).toEqual([]);

  const [copia, ...otras] = readdirSync(join(carpeta, "copias"));
  // Exactly one copy must exist, named after the version the database had before the update: from
  // 16 it starts with antes_v16_.
  expect([copia, otras]).toEqual([expect.stringMatching(`^antes_v${version}_`), []]);
  const antes = new Database(join(carpeta, "copias", copia!), { readonly: true });
  // Left out are the tables whose names start with busqueda or migraciones, and ajustes itself:
  // updating can add rows to them. The $ applies only to ajustes, so a longer name that starts
  // that way would still be compared.
  const deAntes = [...contarFilas(antes)].filter(([tabla]) => !/^(busqueda|migraciones|ajustes$)/.test(tabla));
  antes.close();
  const ahora = contarFilas(obtenerBase());
  // Goes through the tables of the copy: one that has disappeared gives undefined and fails, while
  // tables added by later versions are not looked at.
  expect(deAntes.map(([tabla]) => [tabla, ahora.get(tabla)])).toEqual(deAntes);
}

/**
 * The tests refer to these ids: study 1, with subject 1 (Física) and subject 2 (Química).
 */
const UN_CURSO = `
INSERT INTO estudios (id, nombre) VALUES (1, 'Grado');
INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Física'), (2, 1, 'Química');`;

// Several rows are wrong on purpose: a state that does not exist, an entra_examen of 7, a
// dificultad of 9 and an event that ends before it starts. The update has to settle them without
// failing.
test("desde la 3: borrar ya no se lleva el historial, y lo que no cuadraba no impide abrir", () => {
  ponerAlDia(
    3,
    `${UN_CURSO}
    UPDATE asignaturas SET color = '#0E6E6B' WHERE id = 1;
    UPDATE asignaturas SET color = '#123456' WHERE id = 2;
    INSERT INTO centros (nombre) VALUES ('IES  Peñón');
    INSERT INTO profesores (id, nombre) VALUES (1, 'José Muñoz');
    INSERT INTO temas (id, asignatura_id, titulo, estado, entra_examen) VALUES (1, 1, 'Óptica', 'dado', 1), (2, 1, 'Ondas', 'a saber', 7);
    INSERT INTO fuentes (id, asignatura_id, tipo, origen, titulo, texto_bruto) VALUES (1, 1, 'pdf', 'arrastrar', 'Lentes', 'La refracción');
    INSERT INTO apuntes (id, asignatura_id, tipo, titulo, contenido_md) VALUES (1, 1, 'otra cosa', 'Resumen', 'La reflexión');
    INSERT INTO notas_sueltas (asignatura_id, profesor_id, tipo, texto) VALUES (1, 1, 'aviso_profesor', 'Cae seguro');
    INSERT INTO preguntas (id, asignatura_id, tema_id, enunciado, opciones, correcta, explicacion, dificultad, revisada) VALUES (1, 1, 1, '¿Cuál?', '["a","b"]', '1', 'Porque sí', 9, 1);
    INSERT INTO examenes (id, asignatura_id, titulo, n_preguntas) VALUES (1, 1, 'Parcial', 1);
    INSERT INTO respuestas (examen_id, pregunta_id, respuesta) VALUES (1, 1, '0');
    INSERT INTO vocabulario (id, termino_en, termino_es) VALUES (1, 'lens', 'lente');
    INSERT INTO tarjetas (id, pregunta_id, vocabulario_id, asignatura_id, familia) VALUES (1, 1, NULL, 1, 'academica'), (2, NULL, 1, 1, 'vocabulario');
    INSERT INTO repasos (tarjeta_id, valoracion, creado_en) VALUES (1, 3, '2024-05-01 10:00:00');
    INSERT INTO eventos (id, asignatura_id, titulo, inicio, fin) VALUES (1, 1, 'Al revés', '2024-05-02T10:00:00.000Z', '2024-05-01T10:00:00.000Z');`,
  );
  expect(leer("SELECT color FROM asignaturas")).toEqual([["a2"], ["a1"]]);
  // 'IES  Peñón' loses its capitals, its accents and its double space.
  expect(leer("SELECT nombre_norm FROM centros UNION SELECT nombre_norm FROM profesores")).toEqual([
    ["ies penon"],
    ["jose munoz"],
  ]);
  // The unknown state 'a saber' becomes 'pendiente' and the 7 becomes 1. Both topics take the
  // study of their subject.
  expect(leer("SELECT estado, entra_examen, estudio_id FROM temas")).toEqual([
    ["dado", 1, 1],
    ["pendiente", 1, 1],
  ]);
  expect(leer("SELECT tipo, estudio_id FROM apuntes")).toEqual([["manual", 1]]);
  expect(leer("SELECT asignatura_nombre, profesor_nombre FROM notas_sueltas")).toEqual([["Física", "José Muñoz"]]);
  // The 9 comes down to 3, and the question marked as revisada receives the verdict 'aceptar'.
  expect(leer("SELECT dificultad, veredicto FROM preguntas")).toEqual([[3, "aceptar"]]);
  // The milliseconds and the Z go, but the reversed start and end stay as they were written.
  expect(leer("SELECT inicio, fin FROM eventos")).toEqual([["2024-05-02T10:00:00", "2024-05-01T10:00:00"]]);
  expect(leer("SELECT dia_local FROM repasos")).toEqual([["2024-05-01"]]);
  // Each card takes its text from its question or its word. The vocabulary one ends up without a
  // study although it was inserted with a subject.
  expect(leer("SELECT anverso, estudio_id FROM tarjetas")).toEqual([
    ["¿Cuál?", 1],
    ["lente", null],
  ]);
  // Capitals without accents must still find 'refracción' and 'reflexión'.
  expect(
    leer("SELECT rowid, estudio_id FROM busqueda WHERE busqueda MATCH 'REFRACCION OR reflexion' ORDER BY 1"),
  ).toEqual([
    [2, 1],
    [3, 1],
  ]);

  // With the questions and the subject gone, the exam and its answer must still be there and keep
  // the names and texts they had copied.
  obtenerBase().exec("DELETE FROM preguntas; DELETE FROM asignaturas WHERE id = 1");
  expect(leer("SELECT asignatura_nombre FROM examenes")).toEqual([["Física"]]);
  expect(leer("SELECT enunciado_snapshot, opciones_snapshot, tema_titulo_snapshot FROM respuestas")).toEqual([
    ["¿Cuál?", '["a","b"]', "Óptica"],
  ]);
});

test("desde la 16: de las tarjetas repetidas sigue la más repasada, y las horas del calendario quedan como son", () => {
  // Writes the VALUES rows for the reviews: repasos(2, 3) gives '(2, 3), (2, 3), (2, 3)', where
  // the second number inside each pair is the valoracion.
  const repasos = (tarjeta: number, veces: number) => Array.from({ length: veces }, () => `(${tarjeta}, 3)`).join(", ");
  ponerAlDia(
    16,
    `${UN_CURSO}
    INSERT INTO preguntas (id, enunciado, correcta, explicacion) VALUES (1, 'a', '0', 'x'), (2, 'b', '0', 'x');
    INSERT INTO vocabulario (id, termino_en, termino_es) VALUES (1, 'lens', 'lente');
    INSERT INTO tarjetas (id, pregunta_id) VALUES (1, 1), (2, 1), (3, 2), (4, 2);
    INSERT INTO tarjetas (id, vocabulario_id, asignatura_id, familia) VALUES (5, 1, 1, 'vocabulario');
    INSERT INTO repasos (tarjeta_id, valoracion) VALUES ${repasos(1, 5)}, ${repasos(2, 3)}, ${repasos(3, 1)}, ${repasos(4, 1)};
    INSERT INTO eventos (id, titulo, inicio, fin, todo_el_dia, origen) VALUES
      (1, 'Clase', '2024-03-10T09:00:00.000Z', '2024-03-10T10:00:00Z', 0, 'orvela'),
      (2, 'Puente', '2024-05-01', '2024-05-04', 1, 'google'),
      (3, 'Mío', '2024-05-01', '2024-05-04', 1, 'orvela');
    INSERT INTO tareas (titulo, estado, completada_en) VALUES ('t', 'hecha', '2024-06-01 23:30:00'), ('u', 'hecha', 'ayer');
    INSERT INTO sesiones_estudio (inicio, minutos) VALUES ('x', 480), ('y', 479);`,
  );
  // Cards 1 and 2 share a question, and 1 stays because it has 5 reviews against 3. Cards 3 and 4
  // are tied at one each, and the one with the higher id stays. GLOB gives NULL for a card that is
  // not archived and 1 for a date in the expected format.
  expect(leer("SELECT id, archivada_en GLOB '????-??-??T??:??:??Z' FROM tarjetas")).toEqual([
    [1, null],
    [2, 1],
    [3, 1],
    [4, null],
    [5, null],
  ]);
  expect(leer("SELECT estudio_id FROM tarjetas WHERE familia = 'vocabulario'")).toEqual([[null]]);
  // The clock time stays the same when the Z is dropped. For the all-day event from google the end
  // moves from the 4th to the 3rd, while the same dates with origen 'orvela' do not change.
  expect(leer("SELECT inicio, fin FROM eventos")).toEqual([
    ["2024-03-10T09:00:00", "2024-03-10T10:00:00"],
    ["2024-05-01", "2024-05-03"],
    ["2024-05-01", "2024-05-04"],
  ]);
  // The expected time is worked out by SQLite with 'localtime', so the test does not depend on the
  // time zone of the machine. 'ayer' is not a date and is kept as it is.
  expect(leer("SELECT completada_en IN (datetime('2024-06-01 23:30:00', 'localtime'), 'ayer') FROM tareas")).toEqual([
    [1],
    [1],
  ]);
  // The limit is 480 minutes, included: 480 is marked and 479 is not.
  expect(leer("SELECT cerrada_sola FROM sesiones_estudio")).toEqual([[1], [0]]);
});

test("desde la 45: lo que ya se hizo solo no se repite, y cada charla encuentra su asignatura si está clara", () => {
  ponerAlDia(
    45,
    `${UN_CURSO}
    INSERT INTO estudios (id, nombre) VALUES (2, 'Otro');
    INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (3, 2, 'Latín');
    INSERT INTO fuentes (id, tipo, origen, texto_anterior) VALUES (1, 'pdf', 'manual', 'lo de antes'), (2, 'pdf', 'manual', ''), (3, 'pdf', 'manual', NULL);
    INSERT INTO apuntes (id, fuente_id, tipo, titulo, contenido_md, hecho_solo, apunte_origen_id) VALUES (1, 2, 'resumen', 'a', 'x', 1, NULL), (2, NULL, 'esquema', 'b', 'x', 1, 1), (3, NULL, 'resumen', 'c', 'x', 0, NULL);
    INSERT INTO trabajos (tipo, carga, estado) VALUES ('apuntes_solos', '{"fuente_id":1}', 'hecho'), ('apuntes_solos', '{"fuente_id":3}', 'pendiente'), ('apuntes_solos', 'roto', 'error'), ('preguntas_solas', '{"apunte_id":3}', 'error');
    INSERT INTO conversaciones (id, titulo, estudio_id, del_diario) VALUES (1, 'Dudas de Física', 1, 0), (2, 'Física y Química', 1, 0), (3, NULL, 1, 0), (4, 'Física', 1, 1), (5, 'Lo que sea', 2, 0), (6, 'Física', 1, 0), (7, 'Metafísica', 1, 0);
    INSERT INTO mensajes (conversacion_id, rol, contenido) VALUES (3, 'usuario', '¿Qué es un mol?'), (3, 'usuario', 'De «Química», digo'), (7, 'orvela', 'Física');
    INSERT INTO ajustes (clave, valor) VALUES ('telegram.conversacion', '6');`,
  );
  // Source 1 has a finished job and source 2 an apunte with hecho_solo. Source 3 has only a
  // pending job, so it stays unmarked. The job whose carga is not JSON must not stop the update.
  expect(leer("SELECT automatico_en IS NOT NULL FROM fuentes")).toEqual([[1], [1], [0]]);
  // Apunte 1 counts because an outline with hecho_solo comes from it. Apunte 3 counts through its
  // question job even though that one ended in error.
  expect(leer("SELECT esquema_solo_en IS NOT NULL, preguntas_solas_en IS NOT NULL FROM apuntes")).toEqual([
    [1, 0],
    [0, 0],
    [0, 1],
  ]);
  // In order: the title names Física; it names two subjects, so neither is chosen; the student's
  // second message names Química; it belongs to the diary; its study has a single subject; it is
  // the one stored in telegram.conversacion; and 'Metafísica' is another word, while the message
  // that says Física was not written by the student.
  expect(leer("SELECT asignatura_id FROM conversaciones ORDER BY id").flat()).toEqual([
    1,
    null,
    2,
    null,
    3,
    null,
    null,
  ]);
  // Only the first source is looked at: its earlier text has moved into the lecturas list and the
  // old column is left NULL.
  const [[lecturas, anterior]] = leer("SELECT lecturas, texto_anterior FROM fuentes") as [[string, null]];
  expect([anterior, JSON.parse(lecturas)]).toEqual([
    null,
    [
      {
        id: 1,
        texto: "lo de antes",
        metadatos: {},
        procedencia: expect.objectContaining({ version: 1, ocr: false, fecha: null }),
      },
    ],
  ]);
});

test("desde la 54: en inglés sólo suma o resta lo que se comprobó en español", () => {
  ponerAlDia(
    54,
    `INSERT INTO examenes (id, titulo, n_preguntas, estado) VALUES (1, 'e', 6, 'corregido'), (2, 'f', 1, 'en_curso');
    INSERT INTO respuestas (examen_id, idioma, correcta_snapshot, respuesta, respuesta_es, correcta) VALUES
      (1, 'en', '1', '1', '1', 0), (1, 'en', '1', '0', '1', 0), (1, 'en', '1', '1', '0', 1), (1, 'en', '1', '0', NULL, 0),
      (1, 'en', '1', NULL, NULL, 0), (1, 'es', '1', '0', NULL, 0), (2, 'en', '1', '0', '0', 1);`,
  );
  // Row by row: right in both languages, counts as right; right only in Spanish, a language slip
  // that does not count; wrong in Spanish, counts as wrong even with the English one right; not
  // checked in Spanish, does not count; left unanswered, does not count; asked in Spanish,
  // untouched. The last one belongs to an exam still in progress, so it gets its verdict but
  // correcta keeps its 1.
  expect(leer("SELECT idioma_paso, idioma_veredicto, fallo_idioma, correcta FROM respuestas")).toEqual([
    ["en_espanol", null, 0, 1],
    ["en_espanol", "idioma", 1, null],
    ["en_espanol", "contenido", 0, 0],
    ["sin_comprobar", null, 0, null],
    [null, null, 0, null],
    [null, null, 0, 0],
    ["en_espanol", "contenido", 0, 1],
  ]);
  expect(leer("SELECT valor FROM ajustes WHERE clave = 'ingles_examen_porcentaje'")).toEqual([["0"]]);
});

/**
 * Card 1 has a full memory and two reviews. Card 2 has NULLs and a date that cannot be read, the
 * cases in which a signature without COALESCE would stop noticing changes.
 */
const TARJETAS = `
INSERT INTO tarjetas (id, asignatura_id, estudio_id, modo, anverso, estado, estabilidad, dificultad, vence_en, repeticiones)
  VALUES (1, 1, 1, NULL, 'frente', 'repaso', 12.345, 5.5, '2025-01-01T08:00:00.000Z', 7), (2, 2, 1, NULL, NULL, 'nueva', NULL, NULL, 'no se lee', 0);
INSERT INTO repasos (tarjeta_id, valoracion) VALUES (1, 3), (1, 4);`;
/**
 * Same column order as LEER_TARJETAS. The unreadable date has to come back letter by letter.
 */
const TARJETAS_DESPUES = [
  [1, null, "frente", "repaso", 12.345, 5.5, "2025-01-01T08:00:00.000Z", 7],
  [2, null, null, "nueva", null, null, "no se lee", 0],
];
/**
 * Limited to 'academica' so that the cards of other families a test adds do not enter the
 * comparison.
 */
const LEER_TARJETAS = `SELECT id, modo, anverso, estado, estabilidad, dificultad, vence_en, repeticiones FROM tarjetas
  WHERE familia = 'academica'`;

test("desde la 66: ningún dato lleva ya un nombre propio, y las tarjetas conservan su memoria", () => {
  ponerAlDia(
    66,
    `${UN_CURSO} ${TARJETAS}
    UPDATE tarjetas SET origen = 'ilvane' WHERE id = 2;
    INSERT INTO fuentes (tipo, origen, clasificada_por) VALUES ('pdf', 'manual', 'ilvane'), ('pdf', 'manual', 'ia'), ('pdf', 'manual', NULL);
    INSERT INTO preguntas (enunciado, correcta, explicacion, origen) VALUES ('a', '0', 'x', 'ilvane'), ('b', '0', 'x', 'importada');
    INSERT INTO tareas (titulo, origen) VALUES ('a', 'ilvane'), ('b', 'ia');`,
  );
  expect(leer(LEER_TARJETAS)).toEqual(TARJETAS_DESPUES);
  // Card 1 keeps the default origen, and only the replaced value turns into 'a_mano'. The same
  // holds for the sources, questions and tasks below, where the other values stay as they were.
  expect(leer("SELECT origen FROM tarjetas").flat()).toEqual(["pregunta", "a_mano"]);
  expect(leer("SELECT clasificada_por FROM fuentes").flat()).toEqual(["a_mano", "ia", null]);
  expect(leer("SELECT origen FROM preguntas").flat()).toEqual(["a_mano", "importada"]);
  expect(leer("SELECT origen FROM tareas").flat()).toEqual(["a_mano", "ia"]);
  expect(leer("SELECT valor FROM ajustes WHERE clave = 'perfil_nombre'")).toEqual([[""]]);
});

test("desde la 69 y la 71: ni tarjetas, ni repasos, ni intentos de una oposición se pierden por el camino", () => {
  // These families exist only from 68 and 69 on, so an older starting version would reject the
  // rows. modo is the key that their unique indexes watch.
  const otrasFamilias =
    "INSERT INTO tarjetas (familia, modo) VALUES ('verbos', 'es:ser:presente'), ('materia', 'bio:1.1:pregunta:x');";
  ponerAlDia(69, `${UN_CURSO} ${TARJETAS} ${otrasFamilias}`);
  expect(leer(LEER_TARJETAS)).toEqual(TARJETAS_DESPUES);

  // ponerAlDia left the first database open, and the second call opens others.
  cerrarBase();
  // From 71 the attempts already have answers hanging from them, so this goes through the rebuild
  // in 072 with something to lose.
  ponerAlDia(
    71,
    `${UN_CURSO} ${TARJETAS} ${otrasFamilias}
    INSERT INTO oposicion_intentos (id, oposicion, que, aciertos, errores, blancos, nota) VALUES (1, 'auxiliar', 'tema', 1, 1, 0, 5), (2, 'auxiliar', 'bloque', 1, 0, 0, NULL);
    INSERT INTO oposicion_respuestas (intento_id, pregunta, como) VALUES (1, 'p:1', 'bien'), (1, 'p:2', 'mal'), (2, 'p:1', 'bien');`,
  );
  // 'p:1' appears twice because a question is unique within an attempt, not across them.
  expect(leer("SELECT intento_id, pregunta FROM oposicion_respuestas")).toEqual([
    [1, "p:1"],
    [1, "p:2"],
    [2, "p:1"],
  ]);
  // Shows that the answers still hang from the rebuilt table: deleting attempt 1 takes its two
  // answers and leaves the one of attempt 2.
  obtenerBase().exec("DELETE FROM oposicion_intentos WHERE id = 1");
  expect(leer("SELECT intento_id FROM oposicion_respuestas")).toEqual([[2]]);
});

test("un paso que falla se deshace entero, dice cuál es y dónde está la copia, y el siguiente arranque sigue desde ahí", () => {
  const carpeta = carpetaEnLaVersion(70, "INSERT INTO estudios (nombre) VALUES ('Grado')");
  const base = new Database(join(carpeta, "orvela.db"));
  // Switched on before the failure so that it can be checked afterwards that the setting was put
  // back.
  base.pragma("foreign_keys = ON");
  // Study 99 does not exist. With reconstruyeTablas the insert itself goes through, because
  // foreign keys are off meanwhile, and the failure comes from the check at the end.
  const rota = {
    version: 71,
    nombre: "071_rota",
    reconstruyeTablas: true,
    sql: `
    INSERT INTO asignaturas (estudio_id, nombre) VALUES (99, 'De nadie')`,
  } as const;
  expect(() => aplicarMigracion(base, rota)).toThrow("[bd] 071_rota dejó claves foráneas rotas: [");
  // Through the list, the error also names the step and the copy, made at version 70.
  expect(() => aplicarMigraciones(base, carpeta, [rota])).toThrow(/«071_rota».*antes_v70_/);
  expect(base.pragma("foreign_keys", { simple: true })).toBe(1);
  // The subject without a study must be gone after both attempts: the insert is undone together
  // with the step.
  expect(base.prepare("SELECT count(*) FROM asignaturas").pluck().get()).toBe(0);
  base.close();

  // The folder is still at version 70, so the real 071 and 072 are applied on top of it.
  abrirBase(carpeta);
  // The number is written by hand, so it has to go up with each step added to the list.
  expect(leer("SELECT max(version) FROM migraciones")).toEqual([[72]]);
});
