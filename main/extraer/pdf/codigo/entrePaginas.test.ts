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
  return textos
    .map((texto, i) => texto + (siguen.has(i) ? "\n" : "\n\n"))
    .slice(1)
    .join("")
    .trimEnd();
}

test("un programa que no cabe en una página llena va en un solo bloque con lo que sigue en las demás", () => {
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
  expect(leerSeguidas(...dos)).not.toContain("```\n\n```");
  const casos = [
    [programa(PRIMER_RENGLON, "a = 1;", "b = 2;"), dos[1]],
    [dos[0], programa(alPie, "c = 3;", "d = 4;")],
    [dos[0], numerado(PRIMER_RENGLON, 1, "c = 3;", "d = 4;")],
  ];
  for (const caso of casos) expect(leerSeguidas(...caso)).toContain("```\n\n```");
});
