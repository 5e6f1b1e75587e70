/*
 * Checks that continuation arrows painted after a whole wrapped line move back, in order, behind
 * the text at their own height.
 */
import { expect, test } from "vitest";
import { subirFlechas } from "./flechasDetras.ts";

test("las flechas de un renglón que ocupa tres, pintadas detrás de todo él, van cada una con el suyo", () => {
  const escritos = [
    ["# Un comentario que", 50, 700],
    ["no cabe en su", 70, 688],
    ["renglón", 70, 676],
    ["↪", 52, 688],
    ["→", 53, 688],
    ["↪", 52, 676],
    ["→", 53, 676],
    ["sale(x)", 50, 664],
  ] as const;
  const trozos = escritos.map(([str, x, y]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] }));
  const leidos = subirFlechas(trozos).map(({ str }) => str);
  // The arrows at 676 stay put, since what precedes them is already at that height.
  expect(leidos).toEqual(["# Un comentario que", "no cabe en su", "↪", "→", "renglón", "↪", "→", "sale(x)"]);
});
