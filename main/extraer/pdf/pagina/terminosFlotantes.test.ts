/*
 * Feeds repartirTerminos pieces in painting order and compares the order in which their strings
 * come back. Glossary terms must move in front of their definitions, while menus, tables and
 * columns must return untouched.
 */
import { expect, test } from "vitest";
import { repartirTerminos } from "./terminosFlotantes.ts";

/**
 * Size is fixed at 10 and width at 5 per letter, so row tolerances can be worked out by hand: a
 * term looks for its definition from its own height up to 9 points above.
 */
const leer = (...escritos: readonly (readonly [texto: string, x: number, y: number, fontName: string])[]) =>
  repartirTerminos(
    escritos.map(([str, x, y, fontName]) => ({
      str,
      fontName,
      width: 5 * str.length,
      transform: [10, 0, 0, 10, x, y],
    })),
  ).map(({ str }) => str);

test("cada término de un glosario que flota se lee delante de su definición, y un menú, entero", () => {
  const texto = [
    ["El menú no es del glosario.", 20, 700, "fina"],
    ["Orgánulo que da energía", 200, 660, "fina"],
    ["a la célula.", 200, 645, "fina"],
    ["Fabrica proteínas.", 200, 630, "fina"],
    ["Guarda agua.", 200, 615, "fina"],
  ] as const;
  // The jump from 606 up to 700 splits floating pieces from text. «libre» finds no row between 618
  // and 627, but joins «Ribosoma» by its small letter and font; «Vacuola» reaches its row at 606 +
  // 9 = 615.
  expect(
    leer(
      ["Inicio", 20, 740, "gruesa"],
      ["Mitocondria", 20, 660, "gruesa"],
      ["Ribosoma", 20, 630, "gruesa"],
      ["libre", 20, 618, "gruesa"],
      // No cabía debajo del de encima.
      ["Vacuola", 20, 606, "gruesa"],
      ...texto,
    ),
  ).toEqual([
    "Inicio",
    "El menú no es del glosario.",
    "Mitocondria",
    "Orgánulo que da energía",
    "a la célula.",
    "Ribosoma",
    "libre",
    "Fabrica proteínas.",
    "Vacuola",
    "Guarda agua.",
  ]);
  const menu = ["Inicio", "Temas", "Ayuda"].map((str, i) => [str, 20, 660 - 15 * i, "gruesa"] as const);
  // «Temas» lands beside «a la célula.», whose small first letter rules it out as a definition, so
  // the terms gathered so far are dropped.
  expect(leer(...menu, ...texto)).toEqual([...menu, ...texto].map(([str]) => str));
  const junto = ["Soberanía", "Imprenta", "Poderes", "Sufragio"].map(
    (str, i) => [str, 200, 660 - 15 * i, "fina"] as const,
  );
  // «Sufragio» carries the column on 15 points below the last match, under the limit of 30, which
  // marks a menu.
  expect(leer(...menu, ...junto)).toEqual([...menu, ...junto].map(([str]) => str));
  // Without that fourth row nothing follows the last match, so the same pieces are read as a
  // glossary.
  expect(leer(...menu, ...junto.slice(0, 3))).toEqual(menu.flatMap(([str], i) => [str, junto[i]![0]]));
  // En una tabla, lo que una celda lleva en otra letra no es un término, y no se pierde.
  const tabla = [
    ["o sube", 20, 660, "fina"],
    ["≥", 55, 660, "gruesa"],
    ["0,3", 65, 660, "cursiva"],
    ["mg", 20, 645, "fina"],
    ["Menos de 5", 200, 660, "fina"],
  ] as const;
  expect(leer(...tabla)).toEqual(tabla.map(([str]) => str));
  const centrada = [
    ["3", 20, 652, "gruesa"],
    ["Tres veces o", 60, 660, "gruesa"],
    ["más", 60, 645, "gruesa"],
    ["Menos de 5", 200, 660, "fina"],
  ] as const;
  // «3» claims the row at 660 from 652, but «Tres veces o» sits higher than it and shares that
  // definition, which discards the term.
  expect(leer(...centrada)).toEqual(centrada.map(([str]) => str));
  const conDosLetras = leer(
    ["Aparato", 20, 660, "gruesa"],
    ["Golgi", 60, 660, "cursiva"],
    ["Ribosoma", 20, 630, "gruesa"],
    ...texto,
  );
  // «Golgi» changes font but shares the row with «Aparato», so both travel as parts of one term.
  expect(conDosLetras.slice(0, 4)).toEqual([
    "El menú no es del glosario.",
    "Aparato",
    "Golgi",
    "Orgánulo que da energía",
  ]);
  // En dos columnas, los renglones de la primera también están a la altura de los de la segunda.
  const columna = [660, 630].flatMap((y) => [
    ["Género:", 20, y, "gruesa"] as const,
    ["los nombres", 60, y, "fina"] as const,
    ["y los adjetivos.", 20, y - 15, "fina"] as const,
  ]);
  expect(leer(...columna, ...texto)).toEqual([...columna, ...texto].map(([str]) => str));
  const larga = ["Un renglón de la columna, que es más largo que un término.", 20, 690, "fina"] as const;
  const rotulos = [660, 630].map((y) => ["Género", 20, y, "gruesa"] as const);
  // Both labels do find definitions; the long line, over 40 letters and in the definitions' font,
  // cancels them.
  expect(leer(larga, ...rotulos, ...texto)).toEqual([larga, ...rotulos, ...texto].map(([str]) => str));
});
