import { expect, test } from "vitest";
import { distinguirLimites } from "./limites.ts";

const trozo = (str: string, x: number, y: number, width: number) => ({
  str,
  width,
  fontName: "",
  transform: [10, 0, 0, 10, x, y],
});

test("un límite subrayado es el inferior, y la flecha que lleva otro debajo es suya y no del renglón siguiente", () => {
  const leer = (...trozos: readonly ReturnType<typeof trozo>[]) =>
    distinguirLimites(trozos, [{ x: 50, fin: 64, arriba: 698, abajo: 697.6 }]).map(({ str }) => str);
  const lim = trozo("lim", 80, 700, 14);
  expect(leer(trozo("lim", 50, 700, 14), trozo("x", 70, 700, 5))).toEqual(["lim inf", "x"]);
  expect(
    leer(lim, trozo("", 80, 695, 0), trozo("−", 80, 695, 8), trozo("→", 84, 695, 10), trozo("x", 96, 700, 5)),
  ).toEqual(["lim_→", "x"]);
  expect(leer(lim, trozo("←", 80, 695, 10), trozo("−", 86, 695, 8))).toEqual(["lim_←"]);
  expect(leer(lim, trozo("→", 96, 700, 10))).toEqual(["lim", "→"]);
});
