/*
 * Checks which words cut at a soft hyphen get a real hyphen back and which are joined. Each case
 * builds a joining function from the lines of a document, then passes it words holding U+00AD at
 * the cut. With no lines there is no vocabulary, so the spelling of the two halves decides; with
 * one line, the words found in it count too.
 */
import { expect, test } from "vitest";
import { guionesDelDocumento } from "./guiones.ts";

test("una palabra inglesa que siempre lleva su guion lo conserva al final del renglón, aunque no salga en otro sitio", () => {
  // Length alone does not settle it: "bi" and "two" both have at most three letters, but SE_PEGA
  // exempts "two", so only "bi" is glued to "dimensional".
  const casos = [
    ["error\u00adprone", "error-prone"],
    ["two\u00addimensional", "two-dimensional"],
    ["now\u00adstandard", "now-standard"],
    ["libeca\u00adconfig", "libeca-config"],
    ["compile\u00adtime", "compile-time"],
    ["top\u00addown", "top-down"],
    ["Sámi\u00adspeaking", "Sámi-speaking"],
    ["health\u00adrelated", "health-related"],
    ["metano\u00adetano", "metano-etano"],
    ["self\u00adconsistent", "self-consistent"],
    ["floating\u00adpoint", "floating-point"],
    // Estas son una sola.
    ["bi\u00addimensional", "bidimensional"],
    ["tetra\u00addimensional", "tetradimensional"],
    ["co\u00adefficient", "coefficient"],
    ["uncor\u00adrelated", "uncorrelated"],
    ["inter\u00adrelated", "interrelated"],
    ["half\u00adway", "halfway"],
    ["ciclo\u00adhexano", "ciclohexano"],
    ["life\u00adtime", "lifetime"],
    ["Datei\u00adformat", "Dateiformat"],
  ] as const;
  const unir = guionesDelDocumento([]);
  expect(casos.map(([partida]) => unir(partida))).toEqual(casos.map(([, entera]) => entera));
});

test("un guion entre dos palabras del documento es suyo, y no el de una partida, si juntas no hacen otra", () => {
  const unidas = (texto: string, ...partidas: readonly string[]) => {
    const unir = guionesDelDocumento([{ texto, x: 0, fin: 0, y: 0, tam: 10, paso: null, alLado: false }]);
    return partidas.map((partida) => unir(partida.replace("|", "\u00ad")));
  };
  const enEspanol = "los datos de la enseñanza, que no es el aprendizaje, y las fotos de la síntesis de un capital";
  expect(unidas(enEspanol, "enseñanza|aprendizaje", "foto|síntesis", "capital|mente", "capital|ista")).toEqual([
    "enseñanza-aprendizaje",
    "fotosíntesis",
    "capitalmente",
    "capitalista",
  ]);
  // "mech-," leaves "mech" as a loose word, yet "mechanism" is also written whole, and that keeps
  // the cut one joined.
  const enIngles =
    "the value was added to the program and the mechanism, and the other half of the mech-, a phrase, the rear, the ranges, foreign";
  expect(
    unidas(enIngles, "value|added", "some|times", "under|stand", "mech|anism", "rear|ranges", "foreign|phrase"),
  ).toEqual(["value-added", "sometimes", "understand", "mechanism", "rearranges", "foreignphrase"]);
  // En alemán, dos palabras hacen una.
  expect(unidas("die Teile und eine Weise der Archive", "teil|weise")).toEqual(["teilweise"]);
});

test("en francés y en portugués, el pronombre de detrás del verbo conserva su guion, y una sílaba igual no lo lleva", () => {
  const enteras = ["mettez-les", "avez-vous", "prenons-la", "donne-moi", "existe-t-il", "tornando-se", "fez-se"];
  const deUna = ["importan-te", "tornándo-se", "mesa-le", "cons-te", "Brem-se", "ner-vous", "serba-toi"];
  // The empty document matters: "importan" and "te" fit esPronombre, which counts only once more
  // than one hyphenated verb form has been found.
  const unir = guionesDelDocumento([]);
  // Only the first hyphen is replaced, so "existe-t-il" keeps its second, and "t" followed by "-"
  // is what restores the first.
  const partida = (palabra: string) => unir(palabra.replace("-", "\u00ad"));
  expect(enteras.map(partida)).toEqual(enteras);
  expect(deUna.map(partida)).toEqual(deUna.map((palabra) => palabra.replace("-", "")));
});
