import { expect, test } from "vitest";
import { leerDeDerechaAIzquierda } from "./deDerechaAIzquierda.ts";

test("el árabe que un navegador pinta letra a letra de izquierda a derecha se lee al derecho, con sus vocales y sus paréntesis", () => {
  const leer = (...trozos: readonly (readonly [str: string, x: number, width: number, y?: number])[]) =>
    leerDeDerechaAIzquierda(
      trozos.map(([str, x, width, y = 0]) => ({ str, width, transform: [10, 0, 0, 10, x, y] })),
    ).map(({ str }) => str);
  const [fatha, kasra] = ["\u064e", "\u0650"];
  expect(leer(["raíz (", 0, 30], ["ب", 30, 9], ["ت", 39, 4], ["ك", 43, 6], [")", 49, 3])).toEqual([
    "raíz (",
    "كتب",
    ")",
  ]);
  // El lector da un hueco cada vez que cree volver atrás, y junta alguna vocal con su letra.
  expect(
    leer(
      [fatha, 1, 0, 1],
      [" ", 0, 0],
      ["ب", 0, 9],
      [kasra, 9, 0, -1],
      [" ", 9, 0],
      ["ت", 9, 4],
      [`ك${fatha}`, 13, 6, 2],
    ),
  ).toEqual([`ك${fatha}ت${kasra}ب${fatha}`]);
  expect(leer(["د", 0, 5], ["(", 5, 3], ["ج", 8, 5], [")", 13, 3], ["ب", 19, 5], ["-", 24, 3], ["ا", 27, 3])).toEqual([
    "ا-ب (ج)د",
  ]);
  // LaTeX las pinta de derecha a izquierda, y el lector da el punto de cada una delante de ella.
  expect(leer(["\u05bcב", 40, 6], ["ר", 34, 6], ["א", 28, 6], ["א", 18, 6], ["ת", 12, 6])).toEqual(["ב\u05bcרא את"]);
  // Una palabra de una sola letra, pintada detrás de su vocal, no va seguida de la que tiene a su izquierda.
  expect(leer(["\u064e", 30, 4], ["و", 32, 5], ["لا", 22, 6])).toEqual(["و\u064e", "لا"]);
  // Dos celdas de una tabla se quedan como están.
  expect(leer(["كتب", 0, 15], ["درس", 60, 15], ["uno", 90, 15])).toEqual(["كتب", "درس", "uno"]);
});
