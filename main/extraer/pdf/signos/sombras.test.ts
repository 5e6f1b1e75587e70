/*
 * Checks that quitarSombras drops text drawn twice almost in the same place and keeps repetitions
 * that are really written. Pieces are placed by hand with 5 units per character, so the
 * coordinates say which letters fall on top of which.
 */
import { expect, test } from "vitest";
import { quitarSombras } from "./sombras.ts";

test("un rótulo con sombra se lee una vez, y dos letras, dos rayas o dos trozos de una raíz seguidos son dos", () => {
  const leer = (...trozos: readonly (readonly [string, number, number, tam?: number])[]) =>
    quitarSombras(trozos.map(([str, x, y, t = 10]) => ({ str, width: 5 * str.length, transform: [t, 0, 0, t, x, y] })))
      .map(({ str }) => str)
      .join(" ");
  expect(leer(["La célula", 52, 98], ["se divide", 52, 86], ["La célula", 50, 100], ["se divide", 50, 88])).toBe(
    "La célula se divide",
  );
  // The shadow may be split differently from the text: "extension" starts 4 characters in, at 70,
  // and its copy is at 72.
  expect(leer(["Lua", 52, 98], ["Lua extension", 50, 100], ["extension", 72, 98])).toBe("Lua extension");
  expect(leer(["La célula", 50, 100], ["célula se", 65, 100], ["esa", 110, 100])).toBe("La célula  se esa");
  const repasadas = [
    ["f", 50, 100],
    ["fb", 50.6, 100],
    ["b", 55, 100],
    ["bs", 55.6, 100],
    ["s", 60, 100],
  ] as const;
  // Just the repeated part of a piece goes, so "fb" and "bs" leave one "b".
  expect(leer(...repasadas)).toBe("fb s");
  expect(leer(["al", 50, 100], ["la", 60, 100], ["ll", 69, 100], ["lo", 78, 100])).toBe("al la ll lo");
  const conOtroTamano = leer(["de", 50, 100, 120], ["papel", 65, 100, 120], ["de", 52, 88, 120]);
  expect(conOtroTamano).toBe("de papel de");
  // Un PDF dañado puede no decir dónde va cada letra: están todas en el mismo sitio.
  const sinSitio = Array.from("cocoa", (str) => ({ str, width: 0, transform: [10, 0, 0, 10, 50, 100] }));
  // With every letter at the same point and no width, position proves nothing, and both "c" and
  // both "o" must stay.
  expect(quitarSombras(sinSitio)).toHaveLength(5);
  expect(leer(["HC –", 50, 100], ["–", 65, 100], ["– CH", 65, 98])).toBe("HC – – – CH");
  expect(leer(["1914", 50, 100], ["–", 72, 100], ["–", 72.3, 100])).toBe("1914 –");
  expect(leer(["es ¯", 50, 100], ["¯", 65, 100], ["x", 65, 100])).toBe("es ¯ ¯ x");
  expect(leer(["x", 50, 100], ["ˉ", 50.5, 100], ["ˉ", 50.2, 101])).toBe("x ˉ ˉ");
  // Equal pieces 2 units apart on the same baseline are kept, unlike a shadow that is also shifted
  // vertically.
  expect(leer(["l", 50, 100], ["l", 52, 100], ["−−−−", 60, 100], ["−−−−", 62, 100])).toBe("l l −−−− −−−−");
  expect(leer(["√", 50, 100], ["√", 50, 95], ["√", 50, 94.3])).toBe("√ √ √");
});
