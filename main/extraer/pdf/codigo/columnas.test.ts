/*
 * Lays out small columns at chosen heights, passes them to the sorter in painted order and
 * compares the texts that come out. Three rows, 12 apart, are enough for a column to be moved.
 */
import { expect, test } from "vitest";
import { renglonEn } from "../pagina/leerDePrueba.ts";
import { ordenarColumnasDeCodigo } from "./columnas.ts";

test("un programa en dos columnas se lee por la izquierda aunque se pintara antes la otra; si no van a la par, son dos", () => {
  const columna = (texto: string, x: number, y: number, paso: number | null = 5) =>
    [0, 1, 2].map((i) => ({ ...renglonEn(`${texto}${i}`, x, y - 12 * i), paso }));
  const leer = (...columnas: readonly ReturnType<typeof columna>[]) =>
    ordenarColumnasDeCodigo(columnas.flat())
      .map(({ texto }) => texto)
      .join(" ");
  const [encima, derecha] = [columna("x", 50, 800), columna("c", 200, 700)];
  expect(leer(encima, derecha, columna("a", 50, 700))).toBe("x0 x1 x2 a0 a1 a2 c0 c1 c2");
  // The left column starts at 730 and the right at 700: not level, so the painted order stays.
  expect(leer(derecha, columna("a", 50, 730))).toBe("c0 c1 c2 a0 a1 a2");
  expect(leer(derecha, columna("a", 50, 700, null))).toBe("c0 c1 c2 a0 a1 a2");
  // Pegadas no son dos columnas.
  expect(leer(columna("c", 60, 700), columna("a", 50, 700))).toBe("c0 c1 c2 a0 a1 a2");
});
