/*
 * Checks that indented outlines come out as nested Markdown lists, and that rows which merely look
 * like points stay loose. `temario` places each row 12 below the previous one, shifted right by
 * its number, and `leer` returns the resulting Markdown. The offsets matter as much as the texts,
 * because `abrir` compares them in letter sizes. The worked figures below take a letter size of
 * 10.
 */
import { expect, test } from "vitest";
import { leer, type Trozo } from "./leerDePrueba.ts";

/** Cada renglón, con lo que entra. */
const temario = (...renglones: readonly (readonly [texto: string, x: number])[]) =>
  leer(...renglones.map(([texto, x], i): Trozo => [texto, 50 + x, 700 - 12 * i]));

test("en un temario, cada punto va en su renglón y dentro del suyo, aunque el de encima llegue al margen o no lleve marca", () => {
  // «viii.» starts 11 left of «i.», which is 1.1 letters and under `ENTRE_MARCAS`, so it stays on
  // that level. «Segunda parte» hangs from nothing, yet being indented it is skipped without
  // closing the list, and «2.» still follows «1.».
  expect(
    temario(
      ["1. LA CÉLULA", 0],
      ["(a) Introducción (1 h)", 17],
      ["i. Procariotas", 43],
      ["viii. Teoría celular, con sus postulados y límites", 32],
      ["(b) Orgánulos (3 h)", 16],
      ["i. De doble membrana, en animales y plantas", 43],
      ["Mitocondria", 73],
      ["Cloroplasto", 73],
      ["Tilacoides", 83],
      ["ii. Sin membrana", 40],
      ["Segunda parte", 120],
      ["2. LOS TEJIDOS", 0],
    ),
  ).toBe(
    [
      "1. LA CÉLULA",
      "   - (a) Introducción (1 h)",
      "     - i. Procariotas",
      "     - viii. Teoría celular, con sus postulados y límites",
      "   - (b) Orgánulos (3 h)",
      "     - i. De doble membrana, en animales y plantas",
      "       - Mitocondria",
      "       - Cloroplasto",
      "         - Tilacoides",
      "     - ii. Sin membrana",
      "",
      "Segunda parte",
      "",
      "2. LOS TEJIDOS",
    ].join("\n"),
  );
});

test("las opciones de un test y unos autores centrados siguen siendo renglones sueltos, y lo que no cabe en un punto no es otro", () => {
  // Only two levels deep, so `tieneVarios` rejects it.
  expect(temario(["1. ¿Qué es la célula?", 0], ["a) Un órgano", 17], ["b) Un ser vivo", 17])).toBe(
    "1. ¿Qué es la célula?\n\na) Un órgano\n\nb) Un ser vivo",
  );
  // «P.» does not come right after «M.», nor can it open an inner level, so each author starts a
  // separate list of one point.
  expect(temario(["M. Gil, Burgos.", 0], ["P. Ruiz, León.", 20], ["L. Soto, Soria.", 40])).not.toContain("- ");
  expect(
    temario(
      ["(a) La célula", 0],
      ["i. Su membrana", 20],
      ["ii. Su núcleo, que es lo que tienen dentro todas", 20],
      ["(b) El tejido", 0],
    ),
  ).toBe("(a) La célula\n\ni. Su membrana\n\nii. Su núcleo, que es lo que tienen dentro todas\n\n(b) El tejido");
  // «tiene alrededor» enters 1.2 letters, short of `ENTRA_SIN_MARCA`, so it gets no level and «i.»
  // still opens the third.
  expect(
    temario(
      ["1. LA CÉLULA", 0],
      ["a) La membrana que separa la célula de lo que", 17],
      ["tiene alrededor", 29],
      ["i. Lípidos", 43],
    ),
  ).toBe("1. LA CÉLULA\n   - a) La membrana que separa la célula de lo que tiene alrededor\n     - i. Lípidos");
});

test("lo que cuelga sin marca de varios puntos va dentro de cada uno, y el renglón que empieza por un nombre, no", () => {
  // Two levels are enough here: «Matrices» and «Límites» each hang unmarked from a marked point,
  // reaching `CON_ALGO_SIN_MARCA`.
  expect(
    temario(["1. Álgebra", 0], ["Matrices", 25], ["Espacios", 25], ["2. Cálculo", 0], ["Límites", 25], ["Series", 25]),
  ).toBe("1. Álgebra\n   - Matrices\n   - Espacios\n2. Cálculo\n   - Límites\n   - Series");
  // The comma ending the first row marks «Alemania» as its continuation, despite the capital and
  // the indent. Two points are needed, since a single hanging row would not make a list anyway.
  const conMarcaAparte = ["1.", "2."].flatMap((marca, i): Trozo[] => [
    [marca, 50, 100 - 36 * i],
    ["El tratado lo firman, después de la guerra,", 80, 100 - 36 * i, 10],
    ["Alemania y los aliados, que se reúnen en", 80, 88 - 36 * i],
    ["Versalles.", 80, 76 - 36 * i],
  ]);
  expect(leer(...conMarcaAparte)).not.toContain("- ");
});

test("«la ec.» y, debajo, «1.62. La densidad» son de la misma frase, y no otro nivel de la lista", () => {
  // Read as a mark, «1.» would open a third level inside «a)» and turn everything into a list.
  expect(
    temario(
      ["6. La célula", 0],
      ["a) Calcular lo que mide la célula de un tejido, con la ec.", 17],
      ["1.62. La densidad es la del agua.", 30],
      ["b) Calcular lo que pesa.", 17],
    ),
  ).toBe(
    "6. La célula\n\na) Calcular lo que mide la célula de un tejido, con la ec. 1.62. La densidad es la del agua.\n\nb) Calcular lo que pesa.",
  );
});

test("los números romanos que van dentro de un punto no cortan la lista", () => {
  // Three numerals between «1.» and «2.» are the minimum for `LLEVA_ROMANOS`, which accepts this
  // list with just two levels.
  expect(
    temario(["1. Volcanes", 0], ["I. Teide", 30], ["II. Timanfaya", 30], ["III.Chinyero", 30], ["2. Ríos", 0]),
  ).toBe("1. Volcanes\n   - I. Teide\n   - II. Timanfaya\n   - III.Chinyero\n2. Ríos");
});
