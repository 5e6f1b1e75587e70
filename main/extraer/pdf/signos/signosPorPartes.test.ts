import { expect, test } from "vitest";
import { ponerCifras } from "./devolverSignos.ts";
import { escribir, plumaDe } from "./plumaDePrueba.ts";
import { quitarPartes } from "./signosPorPartes.ts";
import { ponerTildes } from "./tildesAparte.ts";

type Signo = readonly [str: string, x: number, y: number, width?: number, numero?: number];

/** Cada signo con su número, que si no se dice es el de su letra: la fuente no la nombra. */
function leer(signos: readonly Signo[], name = "ABCDEF+NewCMMath-Book") {
  const pluma = plumaDe(new Map([["f", { name, composite: true }]]));
  for (const [unicode, x, y, width = 5, originalCharCode = unicode.charCodeAt(0)] of signos) {
    escribir(pluma, "f", [{ unicode, originalCharCode, width: 100 * width }], [x, y]);
  }
  const trozos = signos.map(([str, x, y, width = 5]) => ({
    str,
    fontName: "f",
    width,
    transform: [10, 0, 0, 10, x, y],
  }));
  const escrito = quitarPartes(ponerTildes(ponerCifras(trozos, pluma.cifras), pluma.tildes)).map(({ str }) => str);
  return [escrito.join(""), pluma.altos.map(({ str, abajo, arriba }) => [str, abajo, arriba])];
}

test("las partes sin nombre de un paréntesis alto, de una llave tumbada o de una flecha no son letras", () => {
  const matriz: Signo[] = [
    ["(", 50, 700, 5, 1],
    ["A", 50, 708],
    ["A", 50, 712],
    ["!", 50, 718],
    ["1", 55, 718],
  ];
  expect(leer(matriz)).toEqual(["(1", [["(", 700, 728]]]);
  expect(
    leer([
      ["⏟", 50, 700, 5, 1],
      ["T", 54, 700],
      ["U", 58, 700],
      ["V", 62, 700],
    ]),
  ).toEqual(["⏟", [["⏟", 700, 710]]]);
  expect(
    leer([
      ["\u20d7", 50, 700, 5, 1],
      ["Z", 54, 700],
      ["A", 50, 697, 5, 2],
    ])[0],
  ).toBe("→A");
  // El «0» de «x→0» puede tener su mismo número, y en un texto nada se hace de partes.
  expect(
    leer([
      ["→", 50, 700, 5, 1],
      ["0", 55, 700],
    ]),
  ).toEqual(["→0", []]);
  expect(leer(matriz, "ABCDEF+Arial")).toEqual(["(AA!1", []]);
});
