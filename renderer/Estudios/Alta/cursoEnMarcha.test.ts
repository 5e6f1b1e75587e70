import "../../../pruebas/puenteDePrueba.ts";
import { expect, test } from "vitest";
import {
  anadirAsignatura,
  type CursoEnMarcha,
  empezarCurso,
  hayAlgoQuePerder,
  leerTemario,
  ponerAsignaturas,
} from "./cursoEnMarcha.ts";

test("sólo se pregunta antes de salir si se pierde algo escrito", () => {
  const casos: readonly (readonly [Partial<CursoEnMarcha>, boolean])[] = [
    [{}, false],
    [{ empieza: "2026-09-10", centroCiudad: "Palencia", paso: 3 }, false],
    [{ nombre: "  " }, false],
    [{ nombre: "Grado" }, true],
    [{ nivel: "Grado" }, true],
    [{ centroNombre: "IES" }, true],
    [anadirAsignatura({ ...empezarCurso(), porAnadir: "Biología" }, []), true],
  ];
  for (const [escrito, esperado] of casos) {
    expect(hayAlgoQuePerder({ ...empezarCurso(), ...escrito }), JSON.stringify(escrito)).toBe(esperado);
  }
});

test("cada asignatura toma el color siguiente y vuelve a empezar, y un nombre en blanco no añade nada", () => {
  let curso = empezarCurso();
  for (const porAnadir of ["Uno", "  Dos ", "   ", "Tres"]) {
    curso = { ...curso, ...anadirAsignatura({ ...curso, porAnadir }, ["a1", "a2"]) };
  }
  expect(curso.porAnadir).toBe("");
  const puestas = () => curso.asignaturas.map(({ nombre, color }) => `${nombre} ${color}`);
  expect(puestas()).toEqual(["Uno a1", "Dos a2", "Tres a1"]);
  const [uno, ...otras] = curso.asignaturas;
  const sinNombre = { ...curso, asignaturas: [{ ...uno!, nombre: " " }, ...otras] };
  expect(anadirAsignatura(sinNombre, []).asignaturas).toEqual(otras);
  // Las del catálogo se ponen igual, sin repetir ninguna ni perder lo que se esté escribiendo.
  curso = { ...curso, porAnadir: "Cin" };
  curso = { ...curso, ...ponerAsignaturas(curso, ["DOS", "Cuatro"], ["a1", "a2"]) };
  expect([...puestas(), curso.porAnadir]).toEqual(["Uno a1", "Dos a2", "Tres a1", "Cuatro a2", "Cin"]);
});

test("una lista de asignaturas se separa, venga como venga, y un nombre con su coma no", () => {
  const casos = [
    ["- Lengua\n- Inglés\n", ["Lengua", "Inglés"]],
    ["1. Física, Química\r\n2. Historia, Geografía, Arte", ["Física, Química", "Historia, Geografía, Arte"]],
    ["Derecho Romano, Historia del Derecho, y Economía", ["Derecho Romano", "Historia del Derecho", "Economía"]],
    ["Lengua; Inglés", ["Lengua", "Inglés"]],
    ["Biología, Geología y Ciencias Ambientales", ["Biología, Geología y Ciencias Ambientales"]],
    ["  ", []],
    [
      "2.º CURSO\nCódigo\tAsignatura\tCréditos\tTipo\n255\tÉtica\t6\tObligatoria\n256\tSalud mental\t6\tObligatoria\n",
      ["Ética", "Salud mental"],
    ],
    ["25510 - Clínica I (9 ECTS)\n25511 Física 2, 6 créditos OB", ["Clínica I", "Física 2"]],
  ] as const;
  for (const [escrito, esperadas] of casos) {
    const { asignaturas } = anadirAsignatura({ ...empezarCurso(), porAnadir: escrito }, []);
    expect(asignaturas.map(({ nombre }) => nombre)).toEqual(esperadas);
  }
});

test("el temario traído conserva su estructura hasta que se toca el texto, y la recupera al deshacer", () => {
  const traido = { texto: "1. Uno\n  1.1. Dos", lineas: [{ titulo: "Como estaba", nivel: 0 }] } as const;
  expect(leerTemario({ temario: traido.texto, traido })).toBe(traido.lineas);
  expect(leerTemario({ temario: "1. Uno", traido })).toEqual([{ numero: "1", titulo: "Uno", nivel: 0 }]);
});
