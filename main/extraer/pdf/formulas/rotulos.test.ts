/*
 * Lays out small pages by hand, as text with a position and a letter size, and compares what is
 * read from them with the expected text. The first test goes through leer and covers both labels
 * that must join a formula and small text that must stay apart. The second calls lineasDePaginaPdf
 * directly, because it needs to set width and cuerpo itself.
 */
import { expect, test } from "vitest";
import { leer, type Trozo } from "../pagina/leerDePrueba.ts";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";

// The last two cases fall within the height allowed for a label below, but their letters are too
// small for what is above: «Vale la pena» drops 18/20 = 0.9 letters, inside 0.55 to 1.15, yet its
// size 10 is under 0.6 × 20 = 12.
test("lo que un elemento lleva justo encima o justo debajo es suyo, y no un exponente de la letra de al lado ni otro renglón", () => {
  const casos: readonly (readonly [string, ...Trozo[]])[] = [
    [
      "HA_ácido + B_base ⇌ (A^−)_(base conjugada)",
      ["HA", 57.5, 0],
      ["ácido", 53.75, -6.6, 7],
      ["+", 75, 0],
      ["B", 88.5, 0],
      ["base", 84, -6.6, 7],
      ["⇌", 102, 0],
      ["A", 137, 0],
      ["−", 142, 4, 7],
      ["base conjugada", 116.75, -6.6, 7],
    ],
    [
      "H^(+1)N^(+5)(O3)^(−2) + Cu^0SO4",
      ["+1", 50, 8.7, 7],
      ["H", 51, 0],
      ["+5", 57, 8.7, 7],
      ["N", 58, 0],
      ["−2", 65, 8.7, 7],
      ["O", 64, 0],
      ["3", 69, -1.5, 7],
      ["+", 78, 0],
      ["0", 91.25, 8.7, 7],
      ["CuSO", 88, 0],
      ["4", 108, -1.5, 7],
    ],
    // La flecha de una página web puede llevar lo suyo muy arriba.
    ["A ⇌^(H^+) B", ["A", 50, 0], ["⇌", 62, 0], ["H", 61, 10.5, 7], ["+", 64.5, 13.5, 5], ["B", 76, 0]],
    // Los puntos llevan cuántas veces, más arriba que un exponente o a su altura.
    [
      "La potencia a · a (· · ·)⏞^n a",
      ["La potencia", 0, 0],
      ["a · a", 60, 0],
      ["n", 97.75, 6.4, 7],
      ["· · ·", 87, 0],
      ["a", 114, 0],
    ],
    ["a (. . .)⏞^n a", ["a", 60, 0], ["n", 75, 3.9, 7], [")", 78.5, 3.9, 7], [". . .", 67, 0], ["a", 94, 0]],
    ["print p . . .", ["print", 50, 9, 7], ["p", 50, 0], [". . .", 57.5, 0]],
    // El exponente del renglón de debajo cuelga de su letra, y el subtítulo no es de lo que tiene encima.
    ["a + b\n\nx^2 = c", ["a + b", 50, 12], ["x", 58, 0], ["2", 63, 4, 7], ["= c", 72, 0]],
    ["Tema\n\n(II)", ["Tema", 50, 0, 14], ["(II)", 57, -14, 7]],
    ["INSTITUTO\n\nVale la pena", ["INSTITUTO", 50, 0, 20], ["Vale la pena", 57, -18, 10]],
  ];
  // The first mismatch throws, so the cases after it do not run.
  for (const [esperado, ...trozos] of casos) expect(leer(...trozos)).toBe(esperado);
});

test("en una página web, el nombre de una columna, «jugadas N(a)», no es el rótulo de la fórmula que tiene debajo", () => {
  const trozo = (str: string, x: number, width: number, y: number, tam: number, cuerpo?: number) => ({
    str,
    width,
    transform: [tam, 0, 0, tam, x, y],
    cuerpo,
  });
  // «jugada» spans 200 to 228, so its middle, 214, falls inside «(», and it sits (570 − 559) / 10
  // = 1.1 letters up, within the 0.62 to 1.2 of a label above. What tells them apart is cuerpo,
  // which only the formula's letters carry.
  const celda = [
    trozo("N", 203, 8, 559, 10, 9),
    trozo("(", 212, 4, 559, 10, 9),
    trozo("a", 216, 5, 559, 10, 9),
    trozo(")", 221, 4, 559, 10, 9),
    trozo("jugada", 200, 28, 570, 8.2),
  ];
  // The formula comes first although «jugada» is higher on the page, as in celda.
  expect(lineasDePaginaPdf(celda).map(({ texto }) => texto)).toEqual(["N(a)", "jugada"]);
});
