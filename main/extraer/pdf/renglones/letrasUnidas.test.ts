/*
 * Runs LetrasUnidas in its required order: apartar on the fragments of each page, then poner on
 * all the pages together, since the evidence for a letter may lie on another page.
 */
import { expect, test } from "vitest";
import { LetrasUnidas } from "./letrasUnidas.ts";
import { lineasDePaginaPdf } from "./lineas.ts";

test("las letras sin nombre se conocen por las palabras del documento, y de las demás se cuenta cuántas faltan", () => {
  const unidas = new LetrasUnidas();
  const leer = (fontName: string, ...textos: readonly string[]) => ({
    sinLetra: 0,
    lineas: lineasDePaginaPdf(
      unidas.apartar(
        textos.map((str, i) => ({ str, fontName, width: 5 * str.length, transform: [10, 0, 0, 10, 50, 700 - 30 * i] })),
      ),
    ),
  });
  const paginas = unidas.poner([
    leer("otra", "figura", "definir", "afluente", "influir"),
    leer("una", "la \ue005\ue006gura", "de\ue005\ue006nir", "el \ue005\ue006n", "\ue007or"),
    leer("cursiva", "a\ue005\ue006uente", "in\ue005\ue006uir"),
  ]);
  // The same two signs give "fi" in one font and "fl" in the other, each backed by two words.
  // "flor" appears nowhere, so its sign comes back unchanged and counts as missing.
  expect(paginas.map(({ lineas }) => lineas.map(({ texto }) => texto)).slice(1)).toEqual([
    ["la figura", "definir", "el fin", "\ue007or"],
    ["afluente", "influir"],
  ]);
  expect(paginas.map(({ sinLetra }) => sinLetra)).toEqual([0, 1, 0]);
});
