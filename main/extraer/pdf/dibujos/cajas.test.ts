import { OPS } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { cajasDe } from "./cajas.ts";

test("un recuadro lo es también con las esquinas redondas; un círculo, una raya o un rombo, no", () => {
  const verCajas = (...pasos: readonly number[]) => cajasDe([OPS.stroke, [pasos]], [1, 0, 0, 1, 0, 0]);
  const caja = { x: 0, fin: 90, abajo: 0, arriba: 30 };
  expect(verCajas(0, 0, 0, 1, 90, 0, 1, 90, 30, 1, 0, 30, 4)).toEqual([caja]);
  const esquinas = [
    [0, 4, 0, 1, 86, 0, 2, 88, 0, 90, 2, 90, 4],
    [1, 90, 26, 2, 90, 28, 88, 30, 86, 30],
    [1, 4, 30, 2, 2, 30, 0, 28, 0, 26],
    [1, 0, 4, 2, 0, 2, 2, 0, 4, 0, 4],
  ].flat();
  expect(verCajas(...esquinas)).toEqual([caja]);
  const arcos = [
    0, 0, 15, 2, 0, 23, 7, 30, 15, 30, 2, 23, 30, 30, 23, 30, 15, 2, 30, 7, 23, 0, 15, 0, 2, 7, 0, 0, 7, 0, 15,
  ];
  for (const otra of [arcos, [0, 0, 0, 1, 90, 0], [0, 0, 15, 1, 45, 30, 1, 90, 15, 1, 45, 0, 4]]) {
    expect(verCajas(...otra)).toEqual([]);
  }
});
