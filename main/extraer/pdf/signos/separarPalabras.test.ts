import { expect, test } from "vitest";
import { separarPalabras } from "./separarPalabras.ts";

const trozo = (str: string, x: number, width: number) => ({
  str,
  width,
  fontName: "f",
  transform: [10, 0, 0, 10, x, 0],
});

test("cada palabra de una fórmula va donde están sus letras, también si alguna es una ligadura", () => {
  const casos = [
    ["u v", [trozo("u", 0, 5), trozo("v", 30, 5)], [0, 30]],
    ["fi xy", [trozo("fi", 0, 5), trozo("x", 20, 5), trozo("y", 25, 5)], [0, 20]],
    ["u v", [trozo("u", 0, 5)], [0]],
  ] as const;
  for (const [texto, letras, sitios] of casos) {
    expect(separarPalabras(trozo(texto, 0, 35), letras).map(({ transform }) => transform[4])).toEqual(sitios);
  }
});
