import { expect, test } from "vitest";
import { CANALES, OPERACIONES } from "./canales.ts";

test("cada canal está una sola vez, también por su clave", () => {
  const nombres = OPERACIONES.map(({ entrada }) => entrada.nombre);
  expect(nombres.filter((nombre, i) => nombres.indexOf(nombre) !== i)).toEqual([]);
  expect(Object.keys(CANALES)).toHaveLength(nombres.length);
});
