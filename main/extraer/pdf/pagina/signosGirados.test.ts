/*
 * Checks when a rotated maths sign counts as part of an upright row, using fragments given by
 * text, position and rotation.
 */
import { expect, test } from "vitest";
import { haySignosGirados } from "./signosGirados.ts";

const DERECHO = [12, 0, 0, 12] as const;
const DEL_REVES = [-12, 0, 0, -12] as const;
const DE_LADO = [0, 12, -12, 0] as const;

type Trozo = readonly [str: string, x: number, y: number, giro: readonly number[]];
const hay = (...trozos: readonly Trozo[]) =>
  haySignosGirados(
    trozos.map(([str, x, y, giro]) => ({
      str,
      transform: [...giro, x, y],
      dir: "ltr",
      width: 10,
      height: 12,
      fontName: "",
      hasEOL: false,
    })),
  );

test("un signo puesto del revés en una fórmula no es el que se lee, y el de un rótulo escrito de lado sí", () => {
  // The sign is 30 across and 8 up from «f =», within the limits of 36 and 12 for size 12.
  expect(hay(["f =", 50, 700, DERECHO], ["∆", 80, 708, DEL_REVES], ["P", 84, 700, DERECHO])).toBe(true);
  expect(hay(["f =", 50, 700, DERECHO], ["∆", 70, 700, DERECHO], ["P", 84, 700, DERECHO])).toBe(false);
  // «log x» is now the preceding fragment, and it is not upright either.
  expect(hay(["20", 50, 700, DERECHO], ["log x", 40, 690, DE_LADO], ["−", 40, 715, DE_LADO])).toBe(false);
  expect(hay(["20", 50, 700, DERECHO], ["→", 300, 690, DE_LADO])).toBe(false);
});
