/*
 * Checks which margins columnaDe gives a formula when short titles lie between it and the nearest
 * long line.
 */
import { expect, test } from "vitest";
import { medir } from "./ordenDeFormula.ts";
import { columnaDe } from "./sitioDeFormula.ts";

const escribir = (str: string, x: number, y: number, width: number) =>
  medir({ str, width, transform: [10, 0, 0, 10, x, y] });

test("la columna de una fórmula es la de los puntos de su lista, aunque en medio haya un título corto que empieza antes", () => {
  const formula = escribir("S", 70, 400, 60);
  const renglones = [
    escribir("Conexiones", 50, 380, 50),
    escribir("La tensión de cada fase es la de la línea", 70, 360, 200),
    escribir("En la otra columna sigue otra cosa distinta", 320, 400, 200),
  ];
  // The list line is the only long one starting before 110; the title crosses its margin at 70, so
  // x drops to 50.
  expect(columnaDe(formula, renglones)).toEqual({ x: 50, fin: 270 });
});

test("una fórmula centrada es de la columna de la cita que tiene más arriba, aunque un título corto la separe de ella", () => {
  const renglones = [
    escribir("y di si la función es continua", 50, 600, 200),
    escribir("Nota: el determinante vale dos y la matriz tiene inversa.", 80, 500, 240),
    escribir("Se despeja:", 50, 430, 60),
  ];
  // The first line ends at 250, short of 290; the title sits above the formula, so it doesn't
  // widen the column.
  expect(columnaDe(escribir("x = 3", 290, 400, 30), renglones)).toMatchObject({ x: 80, fin: 320 });
});
