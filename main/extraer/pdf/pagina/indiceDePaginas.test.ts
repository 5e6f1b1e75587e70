/*
 * Checks that indiceDePaginas finds where each page starts in the joined text when one table spans
 * three pages, despite repeated headers, equal cells and bold marks inside a cell.
 */
import { expect, test } from "vitest";
import { indiceDePaginas } from "./indiceDePaginas.ts";

test("la página que sigue una tabla empieza en su fila, y ninguna más allá del texto", () => {
  const filas = [
    ["Nombre", "Euros"],
    ["Ana", "10"],
    ["Luis", "10"],
    ["Eva la mayor", "25"],
    ["Pau", "10"],
  ] as const;
  const tabla = filas.map((celdas) => `| ${celdas.join(" | ")} |`).join("\n");
  const texto = `Lista\n\n${tabla}\n\nFin`.replace("Eva la", "Eva **la**");
  const pagina = (...cuales: readonly number[]) => cuales.flatMap((i) => filas[i]!.map((celda) => ({ texto: celda })));
  // La cabecera se repite en cada página.
  const paginas = [[{ texto: "Lista" }, ...pagina(0, 1, 2)], pagina(0, 3), [...pagina(0, 4), { texto: "Fin" }], []];
  const final = texto.indexOf("Fin");
  // Pages 2 and 3 are given the offset of «Fin» but are listed as moved, so their own rows are
  // searched for; the last offset overshoots by 2 and is clamped.
  const indice = indiceDePaginas(texto, [0, final, final, texto.length + 2], paginas, new Set([1, 2]));
  expect(indice.map(({ pagina: n, desde }) => [n, texto.slice(desde, desde + 5)])).toEqual([
    [1, "Lista"],
    [2, "| Eva"],
    [3, "| Pau"],
    [4, ""],
  ]);
  expect(indice.at(-1)!.desde).toBe(texto.length);
});
