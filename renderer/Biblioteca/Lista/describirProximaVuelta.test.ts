import { expect, test } from "vitest";
import { describirProximaVuelta } from "./describirProximaVuelta.ts";

test("la próxima vuelta de una conexión se dice en la medida que se entiende", () => {
  const ahora = Date.parse("2026-03-02T10:00:00Z");
  const casos = [
    [-5, "En cuanto pueda"],
    [1, "Dentro de 1 minuto"],
    [59, "Dentro de 59 minutos"],
    [60, "Dentro de 1 hora"],
    [47 * 60, "Dentro de 47 horas"],
    [48 * 60, "Dentro de 2 días"],
  ] as const;
  for (const [minutos, frase] of casos) {
    expect(describirProximaVuelta(new Date(ahora + minutos * 60_000).toISOString(), ahora)).toBe(frase);
  }
});
