import { expect, test } from "vitest";
import { guionesDelDocumento } from "./partidas.ts";

test("una palabra inglesa que siempre lleva su guion lo conserva al final del renglón, aunque no salga en otro sitio", () => {
  const casos = [
    ["error\u00adprone", "error-prone"],
    ["two\u00addimensional", "two-dimensional"],
    ["now\u00adstandard", "now-standard"],
    ["libeca\u00adconfig", "libeca-config"],
    ["compile\u00adtime", "compile-time"],
    ["top\u00addown", "top-down"],
    // Estas son una sola.
    ["bi\u00addimensional", "bidimensional"],
    ["tetra\u00addimensional", "tetradimensional"],
    ["co\u00adefficient", "coefficient"],
    ["life\u00adtime", "lifetime"],
    ["Datei\u00adformat", "Dateiformat"],
  ] as const;
  const unir = guionesDelDocumento([]);
  expect(casos.map(([partida]) => unir(partida))).toEqual(casos.map(([, entera]) => entera));
});
