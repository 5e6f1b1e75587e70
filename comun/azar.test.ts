import { expect, test } from "vitest";
import { barajarCon } from "./azar.ts";

test("barajar con una fuente sembrada repite el orden y no toca la lista", () => {
  const lista = [1, 2, 3, 4];
  expect(barajarCon(lista, () => 0)).toEqual([2, 3, 4, 1]);
  expect(barajarCon(lista, () => 1).toSorted((a, b) => a - b)).toEqual(lista);
  expect(lista).toEqual([1, 2, 3, 4]);
});
