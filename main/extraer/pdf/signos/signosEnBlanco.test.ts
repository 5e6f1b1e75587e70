/*
 * Checks that blanks count as lost letters only when their codes vary, by feeding one font's
 * glyphs straight to the detector.
 */
import { expect, test } from "vitest";
import { hayLetrasEnBlanco } from "./signosEnBlanco.ts";

const hay = (...codigos: readonly number[]) =>
  hayLetrasEnBlanco(new Map([["f1", codigos.map((originalCharCode) => ({ unicode: " ", originalCharCode }))]]));

test("de unas letras que el documento da por espacios se avisa, y de los saltos que un programa deja escritos, no", () => {
  expect(hay(32, 32, 10, 160)).toBe(false);
  expect(hay(3, 32, 2)).toBe(false);
  // En una letra de texto, uno de otro ancho no es de ninguna fórmula.
  const texto = Array.from("abcdefghij".repeat(10), (unicode) => ({
    unicode,
    originalCharCode: unicode.charCodeAt(0),
  }));
  const espacios = [32, 32, 24].map((originalCharCode) => ({ unicode: " ", originalCharCode }));
  // The commonest code, 32, is discounted, leaving one blank against a limit of 10.3 for 103
  // glyphs.
  expect(hayLetrasEnBlanco(new Map([["f1", [...texto, ...espacios]]]))).toBe(false);
  // Neither code repeats, so one blank remains, above 0.1 × 2.
  expect(hay(3041, 3038)).toBe(true);
});
