import { expect, test } from "vitest";
import { juntarLetrasSueltas } from "./letrasSueltas.ts";

test("las letras de un programa escrito por columnas se juntan, y las palabras de la misma página no", () => {
  const trozos = ["h a l l a r", "L, a y b. L es el tono", "a b c d"].map((str, i) => ({
    str,
    transform: [10, 0, 0, 10, 50, 0],
    width: (i < 2 ? 5 : 8) * str.replaceAll(" ", "").length,
  }));
  expect(juntarLetrasSueltas(trozos).map(({ str }) => str)).toEqual(["hallar", "L, a y b. L es el tono", "a b c d"]);
});
