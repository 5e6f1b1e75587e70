import { expect, test } from "vitest";
import { pasar, titular } from "./vistas.ts";

test("el título dice lo justo para saber de qué días se habla", () => {
  const casos = [
    ["mes", "2026-03-31", "marzo de 2026"],
    ["dia", "2026-03-30", "lunes, 30 de marzo"],
    ["semana", "2026-03-04", "2 – 8 de marzo"],
    ["semana", "2028-03-01", "28 de febrero – 5 de marzo"],
    ["semana", "2026-01-01", "29 de diciembre de 2025 – 4 de enero de 2026"],
  ] as const;
  for (const [vista, dia, titulo] of casos) expect(titular({ vista, dia })).toBe(titulo);
});

test("se pasa de mes, de semana y de día sin saltarse ninguno, también en los meses cortos y al cambiar la hora", () => {
  const casos = [
    ["mes", "2026-01-31", 1, "2026-02-01"],
    ["mes", "2026-03-31", -1, "2026-02-01"],
    ["mes", "2026-12-15", 1, "2027-01-01"],
    ["semana", "2026-10-22", 1, "2026-10-29"],
    ["dia", "2026-03-28", 1, "2026-03-29"],
    ["dia", "2026-01-01", -1, "2025-12-31"],
  ] as const;
  for (const [vista, dia, sentido, destino] of casos) expect(pasar(vista, dia, sentido)).toBe(destino);
});
