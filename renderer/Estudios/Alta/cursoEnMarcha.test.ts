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
  // Con algo escrito se queda, aunque le falte el nombre.
  for (const campo of ["profesorEmail", "profesorTutorias", "pesoExamen", "pesoPracticas", "notaMinima"]) {
    const asignaturas = [{ ...uno!, nombre: "", [campo]: "6" }];
    expect(anadirAsignatura({ ...curso, asignaturas }, []).asignaturas, campo).toEqual(asignaturas);
  }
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
    // Sin nada que diga cuál es la columna de los nombres, no se pierde ninguno.
    ["Lengua\tInglés\tFísica", ["Lengua", "Inglés", "Física"]],
    ["1.º curso\t2.º curso\nÁlgebra\tFísica\nCálculo\tQuímica", ["Álgebra", "Física", "Cálculo", "Química"]],
    ["Asignaturas\tLengua\tInglés", ["Lengua", "Inglés"]],
    ["1.\tLengua\n2.\tInglés\no\tFísica", ["Lengua", "Inglés", "Física"]],
    // Ni el profesor ni la materia pasan por la asignatura.
    ["Profesor\tAsignatura\nMaría Fernández\tÉtica\nJosé Antonio Ruiz\tArte", ["Ética", "Arte"]],
    ["Ética\tMaría Fernández\t6\nArte\tJosé Antonio Ruiz\t4,5", ["Ética", "Arte"]],
    ["Básica\tMAT101\tÁlgebra\nBásica\tMAT102\tCálculo", ["Álgebra", "Cálculo"]],
    ["Materia\tAsignatura\tECTS\tAsignatura\tECTS\nCiencias\tFísica\t6\tQuímica\t6", ["Física", "Química"]],
    ["25510 - Clínica I (9 ECTS)\n25511 Física 2, 6 créditos OB", ["Clínica I", "Física 2"]],
  ] as const;
  for (const [escrito, esperadas] of casos) {
    const { asignaturas } = anadirAsignatura({ ...empezarCurso(), porAnadir: escrito }, []);
    expect(asignaturas.map(({ nombre }) => nombre)).toEqual(esperadas);
  }
  // Muchos espacios seguidos no dejan la ventana parada.
  const antes = performance.now();
  anadirAsignatura({ ...empezarCurso(), porAnadir: `Lengua${" ".repeat(100_000)}Inglés` }, []);
  expect(performance.now() - antes).toBeLessThan(2000);
});

test("el temario traído conserva su estructura hasta que se toca el texto, y la recupera al deshacer", () => {
  const traido = { texto: "1. Uno\n  1.1. Dos", lineas: [{ titulo: "Como estaba", nivel: 0 }] } as const;
  expect(leerTemario({ temario: traido.texto, traido })).toBe(traido.lineas);
  expect(leerTemario({ temario: "1. Uno", traido })).toEqual([{ numero: "1", titulo: "Uno", nivel: 0 }]);
});
