/*
 * Checks that a circumflex or tilde counts as typed only when it lies beside the letters, not over
 * one of them.
 */
import { expect, test } from "vitest";
import { acentosTecleados } from "./acentos.ts";

test("un gorro o una virgulilla al lado de las letras son los del teclado; encima de una, son suyos", () => {
  const tecleados = (...pintadas: readonly (readonly [str: string, x: number])[]) => {
    const letras = pintadas.map(([str, x], escritas) => ({
      str,
      escritas,
      width: 5,
      transform: [10, 0, 0, 10, x, 700] as const,
    }));
    return Array.from(acentosTecleados(letras).values(), ([, tecla]) => tecla).join("");
  };
  expect(tecleados(["G", 50], ["ˆ", 55], ["A", 60])).toBe("^");
  expect(tecleados(["˜", 50], ["/", 55])).toBe("~");
  // Next to other loose accents, the circumflex is one more item of a list, so no key comes out.
  expect(tecleados(["´", 50], ["ˆ", 55], ["ˇ", 60])).toBe("");
  // The «o» is painted after its accent but starts at 55, before 55.5, so the pen went back to put
  // it underneath.
  expect(tecleados(["c", 50], ["ˆ", 55.5], ["o", 55])).toBe("");
  expect(tecleados(["o", 50], ["˜", 50.5], ["s", 55])).toBe("");
});
