/*
 * Checks that conSusNotas moves an arrow note onto the program line at its left and leaves a note
 * beside ordinary text in its own row.
 */
import { expect, test } from "vitest";
import { situar } from "../pagina/leerDePrueba.ts";
import { conSusNotas } from "./notasAlLado.ts";

test("lo que una flecha explica de un renglón de un programa va en él, y lo que señala otra cosa se queda donde estaba", () => {
  // The first note's second row sits 9 below and further in, so it travels too.
  const lineas = situar([
    ["mira(a)", 50, 100, 10, "f"],
    ["sigue(b)", 50, 88, 10, "f"],
    ["El ratón", 50, 40],
    ["← aquí no acaba, porque falta", 150, 87, 8],
    ["lo de después", 160, 78, 8],
    ["← aquí sí", 120, 99, 8],
    ["← es un animal", 120, 40, 8],
  ]);
  expect(conSusNotas(lineas).map(({ texto }) => texto)).toEqual([
    "mira(a)  ← aquí sí",
    "sigue(b)  ← aquí no acaba, porque falta lo de después",
    "El ratón",
    "← es un animal",
  ]);
});
