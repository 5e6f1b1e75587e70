import { expect, test } from "vitest";
import { CANALES, OPERACIONES } from "./canales.ts";

test("el contrato tiene los 517 canales, cada uno una sola vez", () => {
  const clases = Object.groupBy(OPERACIONES, ({ entrada }) => entrada.clase);
  expect(new Set(OPERACIONES.map(({ entrada }) => entrada.nombre)).size).toBe(517);
  expect([clases.peticion?.length, clases.mensaje?.length, clases.aviso?.length]).toEqual([503, 3, 11]);
  expect(Object.keys(CANALES)).toHaveLength(517);
});
