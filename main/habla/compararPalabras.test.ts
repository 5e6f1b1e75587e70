import { expect, test } from "vitest";
import { compararPalabras } from "./compararPalabras.ts";

test("se dice qué palabras se han oído bien, cuáles no y si se entiende la frase", () => {
  const casos: [esperado: string, oido: string, palabras: string, sobrantes: string, seEntiende: boolean][] = [
    ["I can't go", " I cant go. ", "I:bien can't:otra=cant go:bien", "", false],
    ["The cat sat on the mat", "the cat sat on mat", "The:bien cat:bien sat:bien on:bien the:faltó mat:bien", "", true],
    ["Hello - world!", "hello world", "Hello:bien world!:bien", "", true],
    ["the cat", "the the cat", "the:bien cat:bien", "the", true],
    ["Hi", "", "Hi:faltó", "", false],
    ["Don’t go", "don't go", "Don’t:bien go:bien", "", true],
    ["¿?", "hello", "", "hello", false],
  ];
  for (const [esperado, oido, palabras, sobrantes, seEntiende] of casos) {
    const comparacion = compararPalabras(esperado, oido);
    const dichas = comparacion.palabras.map(
      (una) => `${una.esperada}:${una.estado}${una.oida === "" ? "" : `=${una.oida}`}`,
    );
    expect([dichas.join(" "), comparacion.sobrantes.join(" "), comparacion.seTeEntiende], esperado).toEqual([
      palabras,
      sobrantes,
      seEntiende,
    ]);
  }
});
