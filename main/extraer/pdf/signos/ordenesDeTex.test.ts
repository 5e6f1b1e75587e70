/*
 * Paints signs from three TeX fonts with a pen, then passes the matching text through
 * `quitarOrdenes`, `distinguirIguales` and `nombrarSignos` to get the real signs back. Painting
 * must come first, because the later steps use the `iguales` the pen gathers.
 */
import { expect, test } from "vitest";
import { distinguirIguales } from "./devolverSignos.ts";
import { quitarOrdenes } from "./ordenesDeTex.ts";
import { escribir, plumaDe } from "./plumaDePrueba.ts";
import { nombrarSignos } from "./signosSinNombre.ts";

test("con «mmap», un signo que llega por la orden con que se teclea es un signo", () => {
  const fuentes = new Map([
    ["signos", { name: "ABCDEF+CMSY10" }],
    ["letras", { name: "ABCDEF+CMMI10" }],
    ["texto", { name: "ABCDEF+CMR10" }],
  ]);
  const pluma = plumaDe(fuentes);
  const casos = [
    ["signos", "\\leq  - \\scrL \\cap ", "≤−ℒ∩", ["\\leq ", 0x14], [" - ", 0], ["\\scrL ", 0x4c], ["\\cap ", 0x5c]],
    ["letras", "\\alpha x", "αx", ["\\alpha ", 0x0b], ["x", 0x78]],
    ["texto", "\\Omega \\mathrm{s}", "Ωs", ["\\Omega ", 0x0a], ["\\mathrm{s}", 0x73]],
  ] as const;
  for (const [letra, , , ...signos] of casos) {
    const pintados = signos.map(([unicode, originalCharCode]) => ({ unicode, originalCharCode, width: 500 }));
    escribir(pluma, letra, pintados);
  }
  expect([...pluma.conOrdenes]).toEqual(["signos", "letras", "texto"]);
  // `quitarOrdenes` turns the first text into «¤−¤¤»: in CMSY10 the hyphen between spaces becomes
  // a minus before each order gives way to «¤». The plain «x» of the second text stays as it is.
  const trozos = casos.map(([fontName, str]) => ({
    fontName,
    str: quitarOrdenes(fuentes.get(fontName)!, str),
    width: 20,
    transform: [10, 0, 0, 10, 0, 0],
  }));
  const letras = Object.fromEntries(
    [...fuentes].map(([letra, { name }]) => [letra, { nombre: name, ascent: 0, descent: 0 }]),
  );
  const leidos = nombrarSignos(distinguirIguales(trozos, pluma.iguales), letras);
  expect(leidos.map(({ str }) => str)).toEqual(casos.map(([, , leido]) => leido));
});
