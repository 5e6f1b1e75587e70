import { join } from "node:path";
import { expect, test } from "vitest";
import { sitioDelTurno } from "./instancia.ts";

test("en un Mac el turno está con los datos, salvo que la ruta no quepa", () => {
  const corta = "/Users/ana/Library/Application Support/ORVELA";
  expect(sitioDelTurno(corta, "darwin")).toBe(join(corta, "turno.sock"));
  const conAcentos = `/Users/ana/${"ñ".repeat(45)}`;
  expect(sitioDelTurno(conAcentos, "darwin")).toMatch(/orvela-[0-9a-f]{16}\.sock$/);
});
