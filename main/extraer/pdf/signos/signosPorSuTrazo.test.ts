/*
 * Builds minimal pages whose commonObjs map holds a font and one glyph outline, then asks which
 * sign that shape stands for. signoPorSuNumero decides by the proportions of the outline and the
 * advance width, and signoDelEditor by the rounded width and the height of the top. Outlines are
 * flat lists of numbers in which a 0 opens a part.
 */
import type { PDFPageProxy } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { signoDelEditor, signoPorSuNumero } from "./signosPorSuTrazo.ts";

test("los signos que un Mac da por su número se conocen por su trazado: una sola raya, o ninguno si son espacios", () => {
  const rectangulo = (ancho: number, alto: number) => [0, 0, 0, 1, ancho, 0, 1, ancho, alto, 1, 0, alto, 1, 0, 0, 4];
  const letras = { name: "ABCDEF+Calibri", type: "TrueType" };
  const leer = (unicode: string, width: number, path: readonly number[], fontChar = "\ue000", letra = letras) => {
    const pagina = { commonObjs: new Map(Object.entries({ letra, [`letra_path_${fontChar}`]: { path } })) };
    const signo = { unicode, originalCharCode: unicode.charCodeAt(0), width, fontChar };
    return signoPorSuNumero(pagina as unknown as PDFPageProxy, "letra", signo);
  };
  const [tumbada, derecha, igual] = [rectangulo(0.5, 0.06), rectangulo(0.06, 0.9), rectangulo(0.4, 0.05)];
  const exclamacion = [...rectangulo(0.1, 0.5), ...rectangulo(0.1, 0.1)];
  // At 0.5 by 0.06 the width is over three times the height, and an advance of 564 is not under
  // 400, so a minus comes out instead of a hyphen. The third outline has a second 0, which makes
  // its measures [0, 0].
  expect([tumbada, derecha, exclamacion].map((path) => leer("!", 564, path))).toEqual(["−", "|", undefined]);
  expect(leer("=", 306, rectangulo(0.24, 0.07))).toBe("-");
  expect(leer("=", 498, [...igual, ...igual])).toBeUndefined();
  // An upright stroke becomes "|" just for "!", so a real "l" stays.
  expect(leer("l", 229, derecha)).toBeUndefined();
  // El lector deja sin su sitio en la fuente el que no tiene trazado; en una que no viene en el documento, todos.
  expect(leer("#", 226, exclamacion, "#")).toBe(" ");
  expect(leer("#", 498, exclamacion, "#", { ...letras, name: "Calibri" })).toBeUndefined();
  expect(leer("Z", 478, [], "Z", { ...letras, name: "ABCDEE+Calibri" })).toBeUndefined();
});

test("el punto de una derivada y la flecha de un vector que un Mac da por «!» se conocen por lo que ocupan", () => {
  const leer = (width: number, abajo: number, arriba: number) => {
    const path = [0, 0, abajo, 1, 0.1, arriba, 4];
    const letras = { letra: { name: "ABCDEF+MT-Extra" }, letra_path_a: { path } };
    const pagina = { commonObjs: new Map(Object.entries(letras)) } as unknown as PDFPageProxy;
    return signoDelEditor(pagina, "letra", { unicode: "!", originalCharCode: 33, width, fontChar: "a" });
  };
  // Two signs share the width 333 and differ by their top, 0.62 or 0.76, with a tolerance of 0.02.
  // No entry is 500 wide.
  expect([leer(333, 0.52, 0.62), leer(333, -0.02, 0.76), leer(410, -0.07, 0.07), leer(500, 0, 0.6)]).toEqual([
    "˙",
    "⋮",
    "→",
    undefined,
  ]);
});
