import { expect, test } from "vitest";
import { leer, type Trozo } from "../pagina/leerDePrueba.ts";

test("el nombre que cada sustancia de una reacción lleva debajo es de toda ella, y no del renglón ni de un trozo suyo", () => {
  const casos: readonly (readonly [string, ...Trozo[]])[] = [
    [
      "Solución: (CH3–COOH)_(ácido acético) + 2 (H2O)_agua → X",
      ["Solución: ", 50, 0],
      ["CH3–COOH", 100, 0],
      ["ácido acético", 97.25, -10, 7],
      ["+ 2 H", 145, 0],
      ["2", 170, -1.5, 7],
      ["O", 173.5, 0],
      ["agua", 164.75, -10, 7],
      ["→", 184, 0],
      ["X", 194, 0],
    ],
    // El nombre de una página web puede pintarse a trozos, entre las letras de la reacción.
    [
      "(O2)_oxígeno ⇌ (H3O^+)_ion",
      ["oxí", 50, -8, 7],
      ["O", 58, 0],
      ["⇌", 82, 0],
      ["geno", 60.5, -8, 7],
      ["2", 63, -1.5, 7],
      ["H", 98, 0],
      ["3", 103, -1.5, 7],
      ["O", 106.5, 0],
      ["+", 111.5, 4, 7],
      ["ion", 101.25, -8, 7],
    ],
    [
      "X → (H2O)_(36g) + C_(s)",
      ["X", 50, 0],
      ["→", 62, 0],
      ["H", 80, 0],
      ["2", 85, -1.5, 7],
      ["O", 88.5, 0],
      ["36g", 81.5, -8, 7],
      ["+", 101, 0],
      ["C", 114, 0],
      ["(s)", 111.25, -8, 7],
    ],
    // En la letra de la reacción, cada uno se pinta detrás de su sustancia; todos seguidos son otro renglón.
    [
      "(CO2)_gas + (CaO)_cal → X",
      ["CO2", 50, 0],
      ["gas", 50, -14],
      ["+", 70, 0],
      ["CaO", 80, 0],
      ["cal", 80, -14],
      ["→", 100, 0],
      ["X", 110, 0],
    ],
    [
      "CO2 + CaO → X gas cal",
      ["CO2", 50, 0],
      ["+", 70, 0],
      ["CaO", 80, 0],
      ["→", 100, 0],
      ["X", 110, 0],
      ["gas", 50, -14],
      ["cal", 80, -14],
    ],
    // Lo que no cae debajo de ninguna sustancia es otra cosa.
    [
      "S → Y es de D^n .",
      ["S", 50, 0],
      ["→", 58, 0],
      ["Y", 70, 0],
      ["es", 78, 0],
      ["de", 50, -13],
      ["D", 64.5, -13],
      ["n", 69.5, -9, 7],
      [".", 76, -13],
    ],
    ["CO + O2 → CO2 sin humo, pero sin aire", ["CO + O2 → CO2", 50, 0], ["sin humo, pero sin aire", 50, -11, 7]],
    // Ni el exponente del renglón de debajo, aunque «V» también sea el vanadio.
    [
      "T : V → W es lineal, y T^(−1)(Y)",
      ["T :", 35, 0],
      ["V", 54, 0],
      ["→", 65, 0],
      ["W es lineal,", 80, 0],
      ["y T", 35, -14],
      ["−1", 52, -10, 7],
      ["(Y)", 60, -14],
    ],
  ];
  for (const [esperado, ...trozos] of casos) expect(leer(...trozos)).toBe(esperado);
});
