import { expect, test } from "vitest";
import { leer, type Trozo } from "../pagina/leerDePrueba.ts";

test("unos cálculos en dos columnas se leen uno detrás de otro", () => {
  const casos: readonly (readonly [string, ...Trozo[]])[] = [
    [
      "N = ?|n = 2|N = 6n|= 6 · 2|= 12",
      ["N = ?", 50, 700],
      ["N = 6n", 120, 700],
      ["n = 2", 50, 685],
      ["= 6 · 2", 130, 684],
      ["= 12", 130, 668],
    ],
    // Un quebrado puede pintarse entre los renglones de la otra columna.
    [
      "m = 4|V = 2|d = m/V|= 2",
      ["m = 4", 50, 700],
      ["d =", 120, 693],
      ["V = 2", 50, 686],
      ["m/V", 137, 693],
      ["= 2", 130, 675],
    ],
    [
      "n = 6|= 2 · 3|m = 9|= 3 · 3|con x = 2",
      ["n = 6", 50, 700],
      ["m = 9", 120, 700],
      ["= 2 · 3", 60, 685],
      ["= 3 · 3", 130, 685],
      ["con x = 2", 50, 665],
    ],
    // Lo que sigue a unas fórmulas centradas no es otra columna.
    ["n = 6 · 2 = 12|x = 2", ["n = 6 · 2", 200, 700], ["= 12", 210, 685], ["x = 2", 50, 665]],
  ];
  for (const [leido, ...trozos] of casos) expect(leer(...trozos).replace(/\s*\n\s*/g, "|")).toBe(leido);
});
