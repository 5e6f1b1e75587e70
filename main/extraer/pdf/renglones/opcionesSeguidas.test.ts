/*
 * Checks which answer on a one-line question gets marked as the right one. A small notation
 * describes the styling. The helper turns it into a positioned line, which carries the bold, and a
 * matching list of drawn glyphs, which carries the colour, because destacarSeguida reads both.
 */
import { expect, test } from "vitest";
import { escribirDestacado } from "../../destacado.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { destacarSeguida } from "./opcionesSeguidas.ts";

/** Lo que va entre corchetes, en negrita o, entre llaves, en un color. */
function leer(escrito: string): string {
  let x = 50;
  const trozos = escrito.split(/(?=[[{])|(?<=[\]}])/).map((trozo) => {
    const texto = trozo.replace(/[[\]{}]/g, "");
    x += 5 * texto.length;
    return { texto, x: x - 5 * texto.length, negrita: trozo.startsWith("["), enColor: trozo.startsWith("{") };
  });
  const [linea] = situar(trozos.map((uno): Trozo => [uno.texto, uno.x, 700, 10, uno.negrita ? "negrita" : ""]));
  // One glyph per character, 5 apart like the pieces: destacarSeguida returns the line untouched
  // unless non-blank glyphs and characters match in number.
  const letras = trozos.flatMap(({ texto, x: desde, enColor }) =>
    Array.from(texto, (str, i) => ({ str, width: 5, enColor, transform: [10, 0, 0, 10, desde + 5 * i, 700] })),
  );
  const dibujado = { letras, rayas: [], fondos: [] } as unknown as Dibujado;
  return escribirDestacado(destacarSeguida(linea!, dibujado).texto);
}

test("de las respuestas que van en un mismo renglón se marca la única que se distingue", () => {
  // In the third case two options are bold, so neither stands out; the last has no options.
  const casos = [
    ["a) Lyon [b) París] c) Niza", "a) Lyon b) **París** c) Niza"],
    ["a) Lyon b) París {c) Niza}", "a) Lyon b) París c) **Niza**"],
    ["[a) Lyon b) París] c) Niza", "a) Lyon b) París c) Niza"],
    ["1. El Sol es una estrella ([V] / F)", "1. El Sol es una estrella (**V** / F)"],
    ["¿Verdadero o falso? Verdadero / {Falso}", "¿Verdadero o falso? Verdadero / **Falso**"],
    ["La [fuerza] se mide en N", "La fuerza se mide en N"],
  ] as const;
  for (const [escrito, leido] of casos) expect(leer(escrito)).toBe(leido);
});
