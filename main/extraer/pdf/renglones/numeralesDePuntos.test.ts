/*
 * Feeds loose positioned pieces through the reader and compares the whole resulting text, so dot
 * counting is checked together with line and table layout.
 */
import { expect, test } from "vitest";
import { leer, type Trozo } from "../pagina/leerDePrueba.ts";

test("unos números escritos con puntos se cuentan, y los de una lista siguen siendo suyos", () => {
  // The two dots at x 100 are 3 apart, under 0.8 × 5, so they stack into one number; the lone dot
  // at y -30 has no multi-row number beside it and stays a bullet.
  expect(
    leer(
      ["•", 50, 1, 5],
      ["Uno", 60, 1e-9],
      ["•", 100, 3, 5],
      ["•", 100, 0, 5],
      ["Dos", 110, 0],
      ["• • • • •", 150, 3, 5],
      ["•", 150, 0, 5],
      ["Seis", 180, 0],
      ["•", 50, -30],
      ["Una lista", 60, -30],
    ),
  ).toBe("∙ Uno ∙∙ Dos ∙∙∙∙∙ ∙ Seis\n\n- Una lista");
});

test("cada número escrito con puntos va con su nombre en su celda, aunque sea un 1 y la última fila no se llene", () => {
  // Dots go from top to bottom, since stacking needs descending y: three at y 0 land on 6, 3 and
  // 0.
  const fila = (y: number, ...numeros: readonly (readonly [cuantos: number, nombre: string])[]) =>
    numeros.flatMap(([cuantos, nombre], i): readonly Trozo[] => [
      ...Array.from({ length: cuantos }, (_, j): Trozo => ["•", 50 + 90 * i, y + 3 * (cuantos - j - 1), 5]),
      [nombre, 75 + 90 * i, y],
    ]);
  expect(
    leer(
      ...fila(80, [1, "Uno"], [2, "Dos"], [3, "Tres"], [4, "Cuatro"]),
      ...fila(40, [2, "Dos"], [3, "Tres"], [4, "Cuatro"], [1, "Uno"]),
      ...fila(0, [3, "Tres"], [1, "Uno"], [2, "Dos"]),
    ),
  ).toBe(
    [
      "| ∙ Uno | ∙∙ Dos | ∙∙∙ Tres | ∙∙∙∙ Cuatro |",
      "| --- | --- | --- | --- |",
      "| ∙∙ Dos | ∙∙∙ Tres | ∙∙∙∙ Cuatro | ∙ Uno |",
      "| ∙∙∙ Tres | ∙ Uno | ∙∙ Dos |  |",
    ].join("\n"),
  );
});
