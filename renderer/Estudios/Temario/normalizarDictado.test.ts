import { expect, test } from "vitest";
import { temarioDesdeTexto } from "../../../comun/curso/temario.ts";
import { normalizarDictado } from "./normalizarDictado.ts";

test("lo dictado de un tirón queda en un tema por línea, con los subtemas sangrados", () => {
  const casos: readonly (readonly [dictado: string, ...lineas: string[]])[] = [
    ["tema uno la célula punto y aparte tema dos los tejidos", "Tema 1. La célula", "Tema 2. Los tejidos"],
    ["tema tres punto dos la membrana", "  3.2. La membrana"],
    ["unidad cuarenta y dos repaso general", "Unidad 42. Repaso general"],
    ["módulo veintidós la red", "Módulo 22. La red"],
    ["capítulo 12 final", "Capítulo 12. Final"],
    [
      "tema uno la célula subtema la membrana subtema los orgánulos",
      "Tema 1. La célula",
      "  La membrana",
      "  Los orgánulos",
    ],
    ["Tema uno, la célula. Nueva línea. Tema dos: los tejidos", "Tema 1. La célula", "Tema 2. Los tejidos"],
    ["Tema tres. La célula", "Tema tres. La célula"],
    ["lección quinta el verbo", "Lección quinta el verbo"],
    // Como lo deja escrito la transcripción: con sus puntos y sus cifras.
    [
      "Tema 1. La célula. Tema 2. Los tejidos. Tema 2.1. La piel.",
      "Tema 1. La célula",
      "Tema 2. Los tejidos",
      "  2.1. La piel",
    ],
    ["Tema cuarenta y dos. Fin. Tema cincuenta. Otro.", "Tema cuarenta y dos. Fin", "Tema cincuenta. Otro"],
    ["el siglo veinte, unidad didáctica", "El siglo veinte, unidad didáctica"],
    [" \n "],
    ["."],
  ];
  for (const [dictado, ...lineas] of casos) expect(normalizarDictado(dictado)).toBe(lineas.join("\n"));
});

test("lo que sale se lee luego como temario", () => {
  const dictado = "Tema uno, la célula. Subtema, la membrana. Tema dos punto uno, los tejidos.";
  expect(temarioDesdeTexto(normalizarDictado(dictado))).toEqual([
    { numero: "1", titulo: "La célula", nivel: 0 },
    { titulo: "La membrana", nivel: 1 },
    { numero: "2.1", titulo: "Los tejidos", nivel: 1 },
  ]);
});
