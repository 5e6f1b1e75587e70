import { expect, test } from "vitest";
import { hayLetrasEnBlanco } from "./signosEnBlanco.ts";

const hay = (...codigos: readonly number[]) =>
  hayLetrasEnBlanco(new Map([["f1", codigos.map((originalCharCode) => ({ unicode: " ", originalCharCode }))]]));

test("de unas letras que el documento da por espacios se avisa, y de los saltos que un programa deja escritos, no", () => {
  expect(hay(32, 32, 10, 160)).toBe(false);
  expect(hay(3, 32, 2)).toBe(false);
  expect(hay(3041, 3038)).toBe(true);
});
