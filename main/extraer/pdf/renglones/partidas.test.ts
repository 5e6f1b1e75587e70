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

test("en francés y en portugués, el pronombre de detrás del verbo conserva su guion, y una sílaba igual no lo lleva", () => {
  const enteras = ["mettez-les", "avez-vous", "prenons-la", "donne-moi", "existe-t-il", "tornando-se", "fez-se"];
  const deUna = ["importan-te", "tornándo-se", "mesa-le", "cons-te", "Brem-se", "ner-vous", "serba-toi"];
  const unir = guionesDelDocumento([]);
  const partida = (palabra: string) => unir(palabra.replace("-", "\u00ad"));
  expect(enteras.map(partida)).toEqual(enteras);
  expect(deUna.map(partida)).toEqual(deUna.map((palabra) => palabra.replace("-", "")));
});
