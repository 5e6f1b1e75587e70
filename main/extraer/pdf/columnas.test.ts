/*
 * Checks when the spaces between letters are dropped as mere column gaps and when they are kept as
 * real ones. Each case gives text and widths at size 10, and the result depends on how many
 * columns the width can hold.
 */
import { expect, test } from "vitest";
import { DE_COLUMNAS, ponerEnColumnas } from "./columnas.ts";

/** Lo que pone, lo que ocupa, en qué renglón está y con qué letra. */
type Escrito = readonly [texto: string, ancho: number, renglon?: number, letra?: string];

const leer = (...escritos: readonly Escrito[]) =>
  ponerEnColumnas(
    escritos.map(([str, width, renglon = 0, fontName = "normal"]) => ({
      str,
      width,
      fontName,
      transform: [10, 0, 0, 10, 50, 700 - 12 * renglon],
    })),
    (letra) => letra === "fija",
  );
const textos = (trozos: readonly { readonly str: string }[]) => trozos.map(({ str }) => str);

test("un programa escrito por columnas en letra corriente es código, y lo que tiene encima y debajo no", () => {
  const trozos = leer(
    ["El programa suma los números", 126, 0],
    ["r e s u l t a d o", 52, 1],
    ["= 0 ;", 21, 1],
    ["}", 5, 2],
    ["w h i l e", 27, 3],
    ["( a & b ) {", 52, 3],
    ["Programa 1: una suma", 90, 4],
  );
  // The longest word sets the column: 52 / (9 - 0.45), about 6.1. The condition then fits 9
  // columns but has 11 characters, so two spaces go, those inside the parentheses first.
  expect(textos(trozos).slice(1, -1)).toEqual(["resultado", "= 0;", "}", "while", "(a & b) {"]);
  // The lone brace proves nothing by itself; it counts as code because the line next to it does.
  expect(trozos.map(({ fontName }) => fontName === DE_COLUMNAS)).toEqual([false, true, true, true, true, true, false]);
});

test("en letra de ancho fijo, los espacios que no caben en sus columnas no lo son", () => {
  const palabras = ["read", "verilog", "memory"].map((texto): Escrito => [texto, 6 * texto.length - 1, 0, "fija"]);
  const trozos = leer(...palabras, ["-", 5, 0, "fija"], ["- top", 23, 0, "fija"], ["a b", 17, 0, "fija"]);
  // Letters measure 5 and columns 6. A width of 23 holds 4 columns, so «- top» has one space too
  // many, while 17 holds the 3 of «a b».
  expect(textos(trozos).slice(-2)).toEqual(["-top", "a b"]);
});

test("las letras sueltas de un rótulo se juntan, y las de una frase no", () => {
  const trozos = leer(["h a l l a r", 30], ["L, a y b. L es el tono", 85], ["a b c d", 32]);
  expect(textos(trozos)).toEqual(["hallar", "L, a y b. L es el tono", "a b c d"]);
});
