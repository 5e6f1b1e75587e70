import { expect, test } from "vitest";
import { idiomaDelParrafo, pareceIngles, proporcionDeIngles } from "./proporcionDeIngles.ts";

const FRASE = "The heart has four chambers and it pumps blood around the body.";

test("un texto es inglés por sus palabras corrientes, y de uno muy corto no se dice nada", () => {
  const palabras19 = "the cat ".repeat(9) + "the";
  expect([proporcionDeIngles(palabras19), proporcionDeIngles(`${palabras19} cat`)]).toEqual([0, 1]);
  expect(pareceIngles(FRASE.repeat(3))).toBe(true);
  expect(pareceIngles("El corazón tiene cuatro cavidades y bombea la sangre por todo el cuerpo. ".repeat(3))).toBe(
    false,
  );
  expect(pareceIngles("casa ".repeat(4000) + FRASE.repeat(900))).toBe(false);
});

test("un párrafo suelto se sabe en qué idioma está aunque sea corto o comparta palabras con el otro", () => {
  const casos = [
    [FRASE, "en"],
    ["It is the powerhouse (la mitocondria) of the cell.", "en"],
    ["Now you try.", "en"],
    ["No, es un animal.", "es"],
    ["No me falta una.", "es"],
    ["Así está en el control normal.", "es"],
    ["$$E = mc^2$$", null],
    ["", null],
  ] as const;
  for (const [parrafo, idioma] of casos) expect(idiomaDelParrafo(parrafo), parrafo).toBe(idioma);
});
