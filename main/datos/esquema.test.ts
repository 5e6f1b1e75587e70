import { readFileSync } from "node:fs";
import Database from "better-sqlite3";
import { expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { obtenerBase } from "./base.ts";
import { consultarTodas, ejecutar, enTransaccionDeLaBase } from "./consultas.ts";
import { LISTA_DE_MIGRACIONES, VERSION_DEL_ESQUEMA } from "./migraciones/lista.ts";

nucleoDePrueba();

interface Objeto {
  readonly type: string;
  readonly name: string;
  readonly tbl_name: string;
  readonly sql: string | null;
}

const sinEspacios = (texto: string) => texto.replaceAll(/[\s"]+/g, "");

/** Las condiciones CHECK de una tabla, estén en su columna o al final: lo que va entre paréntesis que casan. */
function leerCondiciones(sql: string): string[] {
  return [...sql.matchAll(/\bCHECK\s*\(/g)].map(({ index, 0: { length } }) => {
    const desde = index + length;
    let [hasta, abiertos] = [desde, 1];
    for (; abiertos > 0; hasta += 1) abiertos += sql[hasta] === "(" ? 1 : sql[hasta] === ")" ? -1 : 0;
    return sinEspacios(sql.slice(desde, hasta - 1));
  });
}

/** Todo lo que distingue un esquema de otro, sin importar en cuántos pasos se hizo cada tabla. */
function describir(base: Database.Database): Record<string, unknown> {
  const objetos = base
    .prepare("SELECT type, name, tbl_name, sql FROM sqlite_master WHERE name NOT LIKE 'sqlite_%' ORDER BY name")
    .all() as Objeto[];
  const describirTabla = ({ name, sql }: Objeto) => ({
    columnas: base.prepare("SELECT name, type, [notnull], dflt_value, pk FROM pragma_table_xinfo(?)").all(name),
    referencias: base
      .prepare(`SELECT "from", "table", "to", on_delete, on_update FROM pragma_foreign_key_list(?) ORDER BY "from"`)
      .all(name),
    unicas: base
      .prepare(
        `SELECT (SELECT group_concat(name) FROM pragma_index_info(i.name)) AS columnas
         FROM pragma_index_list(?) i WHERE origin = 'u' ORDER BY 1`,
      )
      .all(name),
    condiciones: leerCondiciones(sql ?? "").toSorted(),
  });
  return Object.fromEntries(
    objetos.map((objeto) => [
      `${objeto.type} ${objeto.name}`,
      objeto.type === "table" && !objeto.sql?.startsWith("CREATE VIRTUAL")
        ? describirTabla(objeto)
        : sinEspacios(objeto.sql ?? ""),
    ]),
  );
}

test("las migraciones dejan el esquema que dice esquema.sql, sin nada de más", () => {
  const escrito = new Database(":memory:");
  escrito.exec(readFileSync(new URL("esquema.sql", import.meta.url), "utf8"));

  expect(describir(obtenerBase())).toEqual(describir(escrito));
  expect(obtenerBase().pragma("integrity_check")).toEqual([{ integrity_check: "ok" }]);
  expect(VERSION_DEL_ESQUEMA).toBe(72);
  expect(consultarTodas("SELECT version, nombre FROM migraciones")).toEqual(
    LISTA_DE_MIGRACIONES.map(({ nombre }, i) => ({ version: i + 1, nombre })),
  );
});

const PREPARAR = `
INSERT INTO estudios (id, nombre, es_ejemplo) VALUES (1, 'Curso A', 0), (2, 'Curso B', 0), (3, 'Ejemplo', 1);
INSERT INTO profesores (id, nombre) VALUES (1, 'Ana');
INSERT INTO asignaturas (id, estudio_id, nombre) VALUES (1, 1, 'Física'), (2, 2, 'Química');
INSERT INTO temas (id, asignatura_id, titulo) VALUES (1, 1, 'Óptica');
UPDATE ajustes SET valor = '2' WHERE clave = 'estudio_activo';
INSERT INTO preguntas (id, asignatura_id, tema_id, enunciado, opciones, correcta, explicacion, cita_origen)
  VALUES (1, 1, 1, 'Enunciado', '["a","b"]', '1', 'Porque sí', 'cita');
INSERT INTO vocabulario (id, termino_en, termino_es) VALUES (1, 'run out', 'agotarse');
INSERT INTO examenes (id, asignatura_id, titulo, n_preguntas) VALUES (1, 1, 'E', 1);`;

const ABRIR_EL_EJEMPLO = "UPDATE ajustes SET valor = '3' WHERE clave = 'estudio_activo';";
const FUENTE =
  "INSERT INTO fuentes (id, tipo, origen, asignatura_id, texto_bruto) VALUES (1, 'pdf', 'manual', 1, 'canción');";
const FUENTE_SUELTA = "INSERT INTO fuentes (id, tipo, origen) VALUES (1, 'pdf', 'manual');";
const APUNTE =
  "INSERT INTO apuntes (id, tipo, titulo, contenido_md, asignatura_id) VALUES (1, 'resumen', 'Apunte', 'canción', 1);";
const INDICE = "SELECT rowid, titulo, tipo, ref_id, asignatura_id, estudio_id FROM busqueda ORDER BY rowid";

/** Con lo de arriba guardado: qué pasa si…, y lo que contesta la consulta. */
const QUEDA: readonly (readonly [que: string, cambio: string, consulta: string, ...filas: unknown[][]])[] = [
  [
    "cerrar el curso abierto",
    "UPDATE ajustes SET valor = '' WHERE clave = 'estudio_activo'",
    "SELECT count(*) FROM curso_activo",
    [0],
  ],
  [
    "borrar el curso abierto",
    "DELETE FROM estudios WHERE id = 2",
    "SELECT valor FROM ajustes WHERE clave = 'estudio_activo'",
    [""],
  ],
  [
    "borrar otro curso",
    "DELETE FROM estudios WHERE id = 1",
    "SELECT valor FROM ajustes WHERE clave = 'estudio_activo'",
    ["2"],
  ],
  ["el curso abierto y sus asignaturas", "", "SELECT c.id, a.id FROM curso_activo c, v_asignaturas_curso a", [2, 2]],
  [
    "volver a marcar el ejemplo",
    "UPDATE estudios SET es_ejemplo = 1 WHERE id = 3",
    "SELECT count(*) FROM estudios WHERE es_ejemplo",
    [1],
  ],
  ["el tema toma el curso de su asignatura", "", "SELECT estudio_id FROM temas", [1]],
  [
    "la nota suelta, el curso abierto y su nombre",
    "INSERT INTO notas_sueltas (texto) VALUES ('n')",
    "SELECT estudio_id, estudio_nombre FROM notas_sueltas",
    [2, "Curso B"],
  ],
  [
    "la nota que trae su curso no apunta el nombre",
    "INSERT INTO notas_sueltas (texto, estudio_id) VALUES ('n', 1)",
    "SELECT estudio_nombre FROM notas_sueltas",
    [null],
  ],
  [
    "nada suelto entra en el ejemplo",
    `${ABRIR_EL_EJEMPLO} ${FUENTE_SUELTA} INSERT INTO notas_sueltas (texto) VALUES ('n')`,
    "SELECT n.estudio_id, f.estudio_id FROM notas_sueltas n, fuentes f",
    [null, null],
  ],
  [
    "el aviso recuerda a su profesora",
    "INSERT INTO notas_sueltas (texto, asignatura_id, profesor_id) VALUES ('n', 1, 1); DELETE FROM profesores",
    "SELECT estudio_id, asignatura_nombre, profesor_nombre, profesor_id FROM notas_sueltas",
    [1, "Física", "Ana", null],
  ],
  [
    "también sin asignatura",
    "INSERT INTO notas_sueltas (texto, profesor_id) VALUES ('n', 1)",
    "SELECT profesor_nombre FROM notas_sueltas",
    ["Ana"],
  ],
  [
    "la calificación toma curso y nombre",
    "INSERT INTO calificaciones (asignatura_id, concepto) VALUES (1, 'c')",
    "SELECT asignatura_nombre, estudio_id FROM calificaciones",
    ["Física", 1],
  ],
  ["la fuente entra en el índice con su curso", FUENTE, INDICE, [2, "Sin título", "fuente", 1, 1, 1]],
  [
    "y lo sigue si cambia de asignatura",
    `${FUENTE} UPDATE fuentes SET asignatura_id = 2, titulo = 'T'`,
    INDICE,
    [2, "T", "fuente", 1, 2, 2],
  ],
  ["la fuente sin asignatura va al curso abierto", FUENTE_SUELTA, INDICE, [2, "Sin título", "fuente", 1, null, 2]],
  ["la fuente borrada sale del índice", `${FUENTE} DELETE FROM fuentes`, INDICE],
  [
    "se busca sin acentos ni mayúsculas",
    `${FUENTE} ${APUNTE}`,
    "SELECT count(*) FROM busqueda WHERE busqueda MATCH 'CANCION'",
    [2],
  ],
  ["el apunte vigente entra con su curso", APUNTE, INDICE, [3, "Apunte", "apunte", 1, 1, 1]],
  ["el que deja de serlo sale", `${APUNTE} UPDATE apuntes SET vigente = 0`, INDICE],
  [
    "el que nace sin serlo no entra",
    "INSERT INTO apuntes (tipo, titulo, contenido_md, vigente) VALUES ('resumen', 'A', 't', 0)",
    INDICE,
  ],
  ["el apunte borrado sale", `${APUNTE} DELETE FROM apuntes`, INDICE],
  [
    "la pregunta sigue en su índice al cambiar",
    "UPDATE preguntas SET explicacion = 'Otra'",
    "SELECT p.estudio_id, b.rowid, b.enunciado, b.explicacion FROM preguntas p, busqueda_preguntas b",
    [1, 1, "Enunciado", "Otra"],
  ],
  ["la pregunta borrada sale", "DELETE FROM preguntas", "SELECT count(*) FROM busqueda_preguntas", [0]],
  ["el examen toma curso y nombre", "", "SELECT estudio_id, asignatura_nombre FROM examenes", [1, "Física"]],
  [
    "la respuesta guarda lo que se preguntó",
    "INSERT INTO respuestas (examen_id, pregunta_id) VALUES (1, 1); DELETE FROM preguntas",
    "SELECT pregunta_id, enunciado_snapshot, correcta_snapshot, opciones_snapshot, explicacion_snapshot, cita_snapshot, tema_titulo_snapshot, tema_id_snapshot FROM respuestas",
    [null, "Enunciado", "1", '["a","b"]', "Porque sí", "cita", "Óptica", 1],
  ],
  [
    "salvo que ya lo traiga",
    "INSERT INTO respuestas (examen_id, pregunta_id, enunciado_snapshot) VALUES (1, 1, 'mío')",
    "SELECT enunciado_snapshot, correcta_snapshot, tema_id_snapshot FROM respuestas",
    ["mío", null, 1],
  ],
  [
    "la tarjeta copia su pregunta",
    "INSERT INTO tarjetas (pregunta_id, asignatura_id) VALUES (1, 1)",
    "SELECT anverso, reverso, estudio_id FROM tarjetas",
    ["Enunciado", "Porque sí", 1],
  ],
  [
    "o su palabra, que no es de ningún curso",
    "INSERT INTO tarjetas (vocabulario_id, asignatura_id, familia) VALUES (1, 1, 'vocabulario')",
    "SELECT anverso, reverso, estudio_id FROM tarjetas",
    ["agotarse", "run out", null],
  ],
  [
    "verbos, materias y oposiciones tampoco",
    "INSERT INTO tarjetas (asignatura_id, familia, modo) VALUES (1, 'verbos', 'v'), (1, 'materia', 'm'), (1, 'oposicion', 'o')",
    "SELECT count(*), max(estudio_id) FROM tarjetas",
    [3, null],
  ],
  [
    "el Feynman toma su curso",
    "INSERT INTO feynman (asignatura_id, tema_titulo, transcripcion) VALUES (1, 't', 'x')",
    "SELECT estudio_id FROM feynman",
    [1],
  ],
  [
    "el evento toma su curso",
    "INSERT INTO eventos (asignatura_id, titulo, inicio) VALUES (1, 'e', '2025-03-10')",
    "SELECT estudio_id FROM eventos",
    [1],
  ],
  [
    "la tarea apunta cuándo se hizo, y lo olvida si se deshace",
    "INSERT INTO tareas (asignatura_id, titulo) VALUES (1, 't'), (NULL, 'u'); UPDATE tareas SET estado = 'hecha'; UPDATE tareas SET estado = 'pendiente' WHERE titulo = 'u'",
    "SELECT estudio_id, completada_en = datetime('now', 'localtime') FROM tareas",
    [1, 1],
    [null, null],
  ],
];

const SE_RECHAZA: readonly (readonly [cambio: string, porque: string])[] = [
  [
    "UPDATE ajustes SET valor = '999' WHERE clave = 'estudio_activo'",
    "estudio_activo apunta a un estudio que no existe",
  ],
  [
    "INSERT INTO ajustes (clave, valor) VALUES ('estudio_activo', '999') ON CONFLICT DO UPDATE SET valor = excluded.valor",
    "estudio_activo apunta",
  ],
  ["INSERT INTO estudios (nombre, es_ejemplo) VALUES ('x', 1)", "Ya hay un curso de ejemplo"],
  ["UPDATE estudios SET es_ejemplo = 1 WHERE id = 1", "Ya hay un curso de ejemplo"],
  ["UPDATE estudios SET cerrado_en = '2025-01-01' WHERE id = 3", "El curso de ejemplo no se cierra"],
  [
    "DELETE FROM estudios WHERE id = 3; INSERT INTO estudios (nombre, es_ejemplo, cerrado_en) VALUES ('x', 1, 'x')",
    "El curso de ejemplo no se cierra",
  ],
  [
    "INSERT INTO feynman (tema_titulo, transcripcion, nota) VALUES ('t', 'x', 10.5)",
    "Una nota de Feynman va de 0 a 10",
  ],
  [
    "INSERT INTO eventos (titulo, inicio, fin) VALUES ('e', '2025-03-10T10:00', '2025-03-10T09:00')",
    "Un evento no puede terminar antes de empezar",
  ],
  [
    "INSERT INTO eventos (titulo, inicio, fin) VALUES ('e', '2025-03-10T10:00', 'no se lee'); UPDATE eventos SET fin = '2025-03-09'",
    "Un evento no puede terminar antes de empezar",
  ],
  [
    "INSERT INTO tarjetas (familia, modo, archivada_en) VALUES ('verbos', 'v', 'x'), ('verbos', 'v', NULL), ('verbos', 'v', NULL)",
    "UNIQUE",
  ],
  ["INSERT INTO vocabulario (termino_en, termino_es) VALUES ('Run Out', 'AGOTARSE')", "UNIQUE"],
  [
    "INSERT INTO oposicion_intentos (oposicion, que, aciertos, errores, blancos) VALUES ('abc', 'tema', 0, 0, 0)",
    "CHECK",
  ],
  ["INSERT INTO diario_fotos (fecha, fichero) VALUES ('2025-01-01', 'f')", "FOREIGN KEY"],
];

/** Prueba sobre la misma base y no deja rastro. */
function probar(cambio: string, mirar: () => void): void {
  const seDeshace = new Error("se deshace");
  try {
    enTransaccionDeLaBase(() => {
      obtenerBase().exec(PREPARAR + cambio);
      mirar();
      throw seDeshace;
    });
  } catch (fallo) {
    if (fallo !== seDeshace) throw fallo;
  }
}

test.each(QUEDA.map(([que, cambio, consulta, ...filas]) => ({ que, cambio, consulta, filas })))(
  "$que",
  ({ cambio, consulta, filas }) => {
    probar(cambio, () => expect(obtenerBase().prepare(consulta).raw().all()).toEqual(filas));
  },
);

test.each(SE_RECHAZA)("%s → %s", (cambio, porque) => {
  expect(() => probar(cambio, () => {})).toThrow(porque);
});

test("una base nueva trae sus diecisiete ajustes", () => {
  ejecutar("DELETE FROM ajustes WHERE clave = 'esquema_creado_en' AND valor GLOB '????-??-?? ??:??:??'");
  expect(Object.fromEntries(obtenerBase().prepare("SELECT clave, valor FROM ajustes").raw().all() as [])).toEqual({
    tema: "porcelana",
    intensidad_relieve: "1",
    animaciones: "completas",
    perfil_nombre: "",
    mensajes_intensidad: "normal",
    tope_gasto_mensual_eur: "25",
    repaso_tope_diario: "120",
    estudio_activo: "",
    idioma_modo: "bilingue_suave",
    ingles_nivel_actual: "",
    ingles_objetivo: "B2",
    ingles_mensajes_bilingues: "1",
    ingles_examen_porcentaje: "0",
    ingles_repaso_tope_diario: "30",
    ingles_subida_automatica: "1",
    diario_preguntas: "1",
  });
});
