import { expect, test } from "vitest";
import { repartirPreguntas } from "./preguntasAlMargen.ts";

type Escrito = readonly [texto: string, x: number, y: number];

const leer = (...escritos: readonly Escrito[]) =>
  repartirPreguntas(
    escritos.map(([str, x, y]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] })),
  ).map(({ str }) => str);

const recuadro = (numero: number, y: number): readonly Escrito[] => [
  ["Pregunta", 20, y],
  [String(numero), 65, y],
  ["Correcta", 20, y - 17],
];
const pregunta = (texto: string, x: number, y: number): readonly Escrito[] => [
  [texto, x, y],
  ["a. Sí", x, y - 20],
  ["b. No", x, y - 35],
];

test("en un cuestionario corregido, el recuadro de cada pregunta se lee delante de ella", () => {
  const textos = [...pregunta("¿Late?", 120, 695), ...pregunta("¿Respira?", 120, 595)];
  const [late, respira] = [textos.slice(0, 3), textos.slice(3)].map((suyos) => suyos.map(([texto]) => texto));
  const titulo: Escrito = ["Revisión", 20, 750];
  expect(leer(...recuadro(1, 700), ...recuadro(2, 600), titulo, ...textos)).toEqual([
    "Revisión",
    "Pregunta",
    "1",
    "Correcta",
    ...late!,
    "Pregunta",
    "2",
    "Correcta",
    ...respira!,
  ]);
  // El primero, partido entre dos páginas.
  expect(leer(["Correcta", 20, 780], ...recuadro(5, 600), ["¿Vive?", 120, 775], ...textos.slice(3))).toEqual([
    "Correcta",
    "¿Vive?",
    "Pregunta",
    "5",
    "Correcta",
    ...respira!,
  ]);
  // Un examen a dos columnas y un menú se leen como se pintan.
  const examen = [1, 2, 3, 4].flatMap((numero) =>
    recuadro(numero, numero % 2 === 1 ? 700 : 600).map(
      ([texto, x, y]) => [texto, numero > 2 ? x + 200 : x, y] as const,
    ),
  );
  expect(leer(...examen)).toEqual(examen.map(([texto]) => texto));
  const menu = [1, 2].flatMap((numero) => recuadro(numero, 800 - 100 * numero).slice(0, 2));
  expect(leer(...menu, ...textos)).toEqual([...menu, ...textos].map(([texto]) => texto));
});
