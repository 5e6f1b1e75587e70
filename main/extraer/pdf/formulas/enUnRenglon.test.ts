import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";

const raya = (x: number, fin: number, y: number): Raya => ({ x, fin, abajo: y, arriba: y });

test("una fórmula puesta en un renglón no dice otra cantidad", () => {
  const casos: readonly (readonly [string, readonly Raya[], ...Trozo[]])[] = [
    // Lo que se divide y lo que divide, en pequeño a los lados de una barra inclinada.
    [
      "por (−1)/(a cos t) da",
      [],
      ["por", 50, 0],
      ["−1", 70, 1.6, 7],
      ["/", 77, 0],
      ["a cos t", 82, 0, 7],
      ["da", 112, 0],
    ],
    ["son (a+b)/c y", [], ["son", 50, 0], ["a+b", 70, 3.6, 7], ["/", 81, 0], ["c", 86, 0, 7], ["y", 94, 0]],
    // Unos paréntesis ya puestos bastan.
    ["son 1/(a+b) y", [], ["son", 50, 0], ["1", 70, 3.6, 7], ["/", 75, 0], ["(a+b)", 80, 0, 7], ["y", 104, 0]],
    // La flecha volada que sigue a una palabra no es la de un vector, ni el número que cuelga de ella es de su nombre.
    ["de id^(→ p. 3)", [], ["de", 38, 0], ["id", 50, 0], ["→", 60.1, 3.6, 7], ["p. 3", 65, 3.6, 7]],
    ["la masa_1 y el H2", [], ["la masa", 50, 0], ["1", 85, -2, 7], ["y el H", 91, 0], ["2", 121, -2, 7]],
    // Un número detrás de un quebrado no lo divide.
    [
      "(1/g) X = 1/2 t",
      [raya(51, 55, 2.5), raya(91, 95, 2.5)],
      ["1", 50.5, 7],
      ["g", 50.5, -7],
      ["X =", 56, 0],
      ["1", 90.5, 7],
      ["2", 90.5, -7],
      ["t", 96, 0],
    ],
    ["U = (U/L) 100", [raya(68, 75, 2.5)], ["U =", 50, 0], ["U", 69, 7], ["L", 69, -7], ["100", 76, 0]],
    // De una premisa se deduce su conclusión, aunque la raya deje una letra a cada lado.
    ["(Γ ⊢ P)/(Γ ⊢ ∀x P) (x ∉ Γ)", [raya(40, 100, 2.5)], ["Γ ⊢ P", 50, 9], ["Γ ⊢ ∀x P", 50, -9], ["(x ∉ Γ)", 110, 0]],
    // La raíz es sólo de la primera.
    ["2√g t", [raya(55, 60, 8)], ["2", 45, 0], ["√", 50, 8, 10, "x10"], ["g", 55, 0], ["t", 60, 0]],
    // La flecha de una página web es corta, y está en medio de las dos letras.
    ["AB\u20d7 = 2", [], ["AB", 50, 0], ["\u20d7", 53, 2, 8], ["= 2", 63, 0]],
    // La frase sigue pegada a la fila más larga.
    [
      "Si f = {x si x < 0; x + 1 si x < 2; 3 si x > 2}, calcula a",
      [],
      ["Si f =", 50, 0],
      ["{", 83, 29, 10, "x52"],
      ["x", 90, 18],
      ["si x < 0", 120, 18],
      ["x + 1", 90, 0],
      ["si x < 2", 120, 0],
      ["3", 90, -18],
      ["si x > 2", 120, -18],
      [", calcula a", 161, 0],
    ],
    // Los casos favorables, entre los posibles: no son dos igualdades que se suman.
    [
      "p = ({i : x = 1})/({i : y = 1})",
      [raya(70, 125, 2.5)],
      ["p =", 50, 0],
      ["{i : x = 1}", 70, 7],
      ["{i : y = 1}", 70, -7],
    ],
    // El último paréntesis sólo tiene cerca quebrados pequeños, y es tan grande como el que abre.
    [
      "v = 9/(1/2 (1/2)^2+1/2 (1/2)^2)",
      [raya(72, 114, 2.5), ...[72, 80, 95, 103].map((x) => raya(x, x + 2.5, -7.5))],
      ["v =", 50, 0],
      ["9", 93, 7],
      ...[72, 95]
        .flatMap((x): Trozo[] => [
          ["1", x, -6, 5],
          ["2", x, -12, 5],
          ["(", x + 3, -10],
          ["1", x + 8, -6, 5],
          ["2", x + 8, -12, 5],
          [")", x + 11, -10],
          ["2", x + 16, -5, 5],
        ])
        .toSpliced(7, 0, ["+", 91, -9.5, 7]),
    ],
    // LibreOffice pinta la integral como una letra más.
    ["∫ 1/x dx", [raya(55, 60, 2.5)], ["∫", 47, 0], ["1", 55, 7], ["x", 55, -7], ["dx", 63, 0]],
  ];
  for (const [leido, rayas, ...trozos] of casos) {
    expect(paginaPdfAMarkdown(situar(trozos, rayas), new Map(), null).markdown).toBe(leido);
  }
});

test("la raya de una suma de reacciones no es la de un quebrado, ni cubre el resultado", () => {
  const [zinc, cobre, suma] = ["Zn ⇌ A + 2e", "(B + e ⇌ Cu)·2", "Zn + B ⇌ A + Cu"];
  const leer = (deLaSuma: Raya) =>
    paginaPdfAMarkdown(
      situar(
        [
          [zinc, 50, 28],
          [cobre, 50, 14],
          [suma, 50, 0],
        ],
        [deLaSuma],
      ),
      new Map(),
      null,
    ).markdown;
  const casos = [raya(50, 125, 10), { ...raya(50, 125, 9), cubre: true }];
  expect(casos.map(leer)).toEqual(casos.map(() => [zinc, cobre, suma].join("\n\n")));
});
