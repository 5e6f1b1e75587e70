import { expect, test } from "vitest";
import { juntarLetras } from "./letrasSeparadas.ts";

test("un título con las letras separadas se lee con sus palabras, y una fórmula o un programa se quedan como están", () => {
  const leer = (escrito: string, ...trozos: readonly (readonly [string, string])[]) =>
    juntarLetras(
      trozos.map(([str, fontName]) => ({ str, fontName, width: 50, transform: [10, 0, 0, 10, 0, 0] })),
      escrito,
      (letra) => letra === "codigo",
    ).map(({ str }) => str);
  const titulo = [
    ["En la suma.", "texto"],
    ["F i g u r a 8 . 5 . M i t o s i s y", "titulo"],
    ["s u m a", "titulo"],
    ["PA R A G UAY", "titulo"],
  ] as const;
  expect(leer("En la suma.Figura 8.5. Mitosis y sumaPARAGUAY", ...titulo)).toEqual([
    "En la suma.",
    "Figura 8.5. Mitosis y",
    "suma",
    "PARAGUAY",
  ]);
  expect(leer("a b c d e f g", ["a b c d e f g", "titulo"])).toEqual(["a b c d e f g"]);
  expect(leer("resultado", ["r e s u l t a d o", "codigo"])).toEqual(["r e s u l t a d o"]);
});
