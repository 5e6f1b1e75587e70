import { expect, test } from "vitest";
import { adelantarPuntos } from "./puntosDetras.ts";

test("el punto de una lista que se pinta detrás de su párrafo va delante de él, y los demás se quedan en su sitio", () => {
  const leer = (...trozos: readonly (readonly [str: string, x: number, y: number])[]) =>
    adelantarPuntos(trozos.map(([str, x, y]) => ({ str, width: 5, transform: [10, 0, 0, 10, x, y] })))
      .map(({ str }) => str)
      .join(" ");
  expect(leer(["Antes", 50, 100], ["Uno", 62, 88], ["y más", 62, 76], ["•", 52, 88], ["Dos", 62, 64])).toBe(
    "Antes • Uno y más Dos",
  );
  expect(leer(["•", 52, 88], ["Uno", 62, 88], ["y más", 62, 76], ["•", 52, 64], ["Dos", 62, 64])).toBe(
    "• Uno y más • Dos",
  );
  // El de «a · b» va entre los dos, y el de otra columna, lejos.
  expect(leer(["a", 50, 88], ["b", 70, 88], ["abajo", 50, 70], ["·", 60, 88])).toBe("a b abajo ·");
  expect(leer(["Uno", 150, 88], ["y más", 150, 76], ["•", 52, 88], ["Dos", 62, 88])).toBe("Uno y más • Dos");
});
