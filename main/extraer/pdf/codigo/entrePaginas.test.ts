/*
 * Checks how programs split across pages are joined, mostly by running laid-out pages through the
 * Markdown conversion and then the joiner. A helper puts a full page of text in front, which fixes
 * the bottom and top edges the joiner measures against, and drops it from the result. The last two
 * tests also hand the joiner ready-written Markdown.
 */
import { expect, test } from "vitest";
import { situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { juntarProgramas } from "./entrePaginas.ts";

const PRIMER_RENGLON = 700;
const renglones = (letra: string, desde: number, textos: readonly string[]): Trozo[] =>
  textos.map((texto, i) => [texto, 50, desde - 12 * i, 10, letra]);
const programa = (desde: number, ...textos: readonly string[]) => renglones("f", desde, textos);
const numerado = (desde: number, primero: number, ...textos: readonly string[]): Trozo[] =>
  programa(desde, ...textos).flatMap(([texto, x, y], i): Trozo[] => [
    [`${primero + i}`, x - 20, y, 6],
    [texto, x, y, 10, "f"],
  ]);
/** Una página entera, que dice hasta dónde llegan. */
const llena = renglones(
  "",
  PRIMER_RENGLON,
  Array<string>(20).fill("Un renglón de texto que llega de un margen a otro"),
);

function leerSeguidas(...paginas: readonly (readonly Trozo[])[]): string {
  const lineas = [llena, ...paginas].map((trozos) => situar(trozos));
  const escritas = lineas.map((suyas) => paginaPdfAMarkdown(suyas, new Map(), null).markdown);
  const { textos, siguen } = juntarProgramas(lineas, escritas);
  // A page in siguen has lost its closing fence and the next one its opening fence, so a single
  // line break rejoins the code; the others keep a blank line between them.
  return textos
    .map((texto, i) => texto + (siguen.has(i) ? "\n" : "\n\n"))
    .slice(1)
    .join("")
    .trimEnd();
}

test("un programa que no cabe en una página llena va en un solo bloque con lo que sigue en las demás", () => {
  // Twenty rows from 700, 12 apart, end at 472; starting at 484 makes a two-line program finish on
  // that same last row.
  const alPie = PRIMER_RENGLON - 12 * 18;
  const lleno = Array.from({ length: 20 }, (_, i) => `x = f(${i})`);
  expect(
    leerSeguidas(
      programa(alPie, "a = 1;", "b = 2;"),
      programa(PRIMER_RENGLON, ...lleno),
      programa(PRIMER_RENGLON, "c = 3;", "d = 4;"),
    ),
  ).toBe(["```", "a = 1;", "b = 2;", ...lleno, "c = 3;", "d = 4;", "```"].join("\n"));
  // Los números de uno y otro lado quedan a la misma altura.
  expect(leerSeguidas(numerado(alPie, 8, "a = 1;", "b = 2;"), numerado(PRIMER_RENGLON, 10, "c = 3;", "d = 4;"))).toBe(
    "```\n 8  a = 1;\n 9  b = 2;\n10  c = 3;\n11  d = 4;\n```",
  );
});

test("son dos programas si el primero no llega al pie, si el otro no empieza arriba o si vuelve a contar sus renglones", () => {
  const alPie = PRIMER_RENGLON - 12 * 18;
  const dos = [programa(alPie, "a = 1;", "b = 2;"), programa(PRIMER_RENGLON, "c = 3;", "d = 4;")] as const;
  // This pair does join. Each case below changes one thing: the first program ends at 688, far
  // above 472; the second starts at 484, far below 700; the third counts from 1 again.
  expect(leerSeguidas(...dos)).not.toContain("```\n\n```");
  const casos = [
    [programa(PRIMER_RENGLON, "a = 1;", "b = 2;"), dos[1]],
    [dos[0], programa(alPie, "c = 3;", "d = 4;")],
    [dos[0], numerado(PRIMER_RENGLON, 1, "c = 3;", "d = 4;")],
  ];
  for (const caso of casos) expect(leerSeguidas(...caso)).toContain("```\n\n```");
});

test("ni las notas al pie, ni una figura, ni una página a medias parten un programa que aún no ha acabado", () => {
  const alPie = PRIMER_RENGLON - 12 * 18;
  const nota: Trozo = ["∗Con permiso de su autora.", 50, alPie - 24, 8];
  expect(
    leerSeguidas([...programa(alPie, "a = 1;", "b = 2;"), nota], programa(PRIMER_RENGLON, "c = 3;", "d = 4;")),
  ).toBe("∗Con permiso de su autora.\n\n```\na = 1;\nb = 2;\nc = 3;\nd = 4;\n```");
  const conFigura = (pie: string, ...codigo: readonly string[]) =>
    leerSeguidas(programa(alPie, ...codigo), [[pie, 50, PRIMER_RENGLON - 60], ...programa(500, "c = 3;", "}")]);
  // The brace opened on the first page is still unclosed, so the caption may be lifted above the
  // program. With balanced code, or a plain sentence in place of the caption, the two stay apart.
  expect(conFigura("Figura 2: El puerto", "si (a) {", "b = 2;")).toBe(
    "Figura 2: El puerto\n\n```\nsi (a) {\nb = 2;\nc = 3;\n}\n```",
  );
  expect(conFigura("Figura 2: El puerto", "a = 1;", "b = 2;")).toContain("b = 2;\n```\n\nFigura 2");
  expect(conFigura("Y también se puede escribir así:", "si (a) {", "b = 2;")).toContain("b = 2;\n```\n\nY también");
  // Row 3 follows row 2, and that is enough to join them although the first stops high up and the
  // second starts low down.
  const aMedias = [numerado(PRIMER_RENGLON, 1, "a = 1;", "b = 2;"), numerado(alPie, 3, "c = 3;", "d = 4;")];
  expect(leerSeguidas(...aMedias)).toBe("```\n1  a = 1;\n2  b = 2;\n3  c = 3;\n4  d = 4;\n```");
});

test("un programa de tres páginas sigue entero aunque la de en medio lleve una nota, con sus números a la misma altura", () => {
  const alPie = PRIMER_RENGLON - 12 * 18;
  const nota: Trozo = ["∗Con permiso de su autora.", 50, alPie - 24, 8];
  const enMedio = numerado(PRIMER_RENGLON, 10, ...Array<string>(19).fill("y = 0;"));
  const leido = leerSeguidas(
    numerado(alPie, 8, "a = 1;", "b = 2;"),
    [...enMedio, nota],
    numerado(PRIMER_RENGLON, 29, "c = 3;", "d = 4;"),
  );
  // Allowing no backtick in the middle proves there is one block. The numbers 8 and 9 gain a
  // leading space to line up with 10.
  expect(leido).toMatch(
    /^∗Con permiso de su autora\.\n\n```\n 8 {2}a = 1;\n 9 {2}b = 2;\n10 {2}y = 0;\n[^`]*\n29 {2}c = 3;\n30 {2}d = 4;\n```$/,
  );
  // La imagen de debajo no es una nota suya.
  const conImagen = juntarProgramas(
    [llena, programa(alPie, "a = 1;"), programa(PRIMER_RENGLON, "c = 3;")].map((trozos) => situar(trozos)),
    ["", "```\na = 1;\n```\n\n[imagen]", "```\nc = 3;\n```"],
  );
  // An image does not count as a note, so the page does not end in a fence and its text comes back
  // untouched.
  expect(conImagen.textos[1]).toBe("```\na = 1;\n```\n\n[imagen]");
});

test("el pie en negrita de un programa no es una nota, y el de la página siguiente es otro", () => {
  const alPie = PRIMER_RENGLON - 12 * 18;
  const pie: Trozo = ["Figura 2. El puerto", 50, alPie - 12, 8];
  const lineas = [llena, [...programa(alPie, "a = 1;"), pie], programa(PRIMER_RENGLON, "c = 3;")];
  const escritas = ["", "```\na = 1;\n```\n\n**Figura 2.** El puerto", "```\nc = 3;\n```"];
  // The bold marks keep the caption from counting as a note, so the program stays closed above it
  // and nothing is joined.
  expect(
    juntarProgramas(
      lineas.map((trozos) => situar(trozos)),
      escritas,
    ).textos,
  ).toEqual(escritas);
});
