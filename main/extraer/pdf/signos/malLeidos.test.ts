/*
 * Drives a test pen with page operators and checks what it gathers: signs that arrive as blanks,
 * and different signs that arrive as one same character. Those lists then go to ponerPerdidos,
 * ponerUnidas or distinguirIguales, which return the text pieces with the signs in place. Each
 * test shares one pen across its steps, so what is written accumulates and the order of the calls
 * matters.
 */
import { OPS } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { distinguirIguales, ponerPerdidos, ponerUnidas } from "./devolverSignos.ts";
import { escribir, plumaDe } from "./plumaDePrueba.ts";

test("las barras altas de LaTeX que el lector toma por espacios vuelven a su sitio, y las sumas que da por paréntesis lo son", () => {
  const nombres = new Map([
    ["signos", { name: "EAAZZM+CMEX10" }],
    ["letras", { name: "CZDMXB+CMMI10" }],
    ["cuentas", { name: "GMJHRT+CMSY10" }],
    ["euler", { name: "QFHUFF+EUEX10" }],
  ]);
  const pluma = plumaDe(nombres);
  const escribir = (letra: string, x: number, unicode: string, originalCharCode = 0) => {
    pluma.seguir(OPS.setFont, [letra, 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, 700]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode, originalCharCode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
  };
  for (const [letra, x, unicode] of [
    ["letras", 50, "a"],
    ["signos", 56, "\f"],
    ["letras", 62, "b"],
  ] as const) {
    escribir(letra, x, unicode);
  }
  // A width of 500 thousandths at size 10 is 5 units, so the last letter, placed at 62, ends at
  // 67.
  expect(pluma.fin).toBe(67);
  const trozo = (str: string, x: number) => ({ str, fontName: "letras", width: 5, transform: [10, 0, 0, 10, x, 700] });
  const puestos = ponerPerdidos([trozo("a", 50), trozo("b", 62)], pluma.perdidos);
  expect(puestos.map(({ str, transform }) => [str, transform[4]])).toEqual([
    ["a", 50],
    ["\f", 56],
    ["b", 62],
  ]);

  // El «⊖» está en el sitio del tabulador.
  escribir("cuentas", 68, "\t");
  expect(pluma.perdidos.at(-1)).toMatchObject({ str: "\t", fontName: "cuentas" });
  // Y una llave de las de Euler, en el del salto de línea.
  escribir("euler", 69, "\n");
  expect(pluma.perdidos.at(-1)).toMatchObject({ str: "\n", fontName: "euler" });

  // Both signs arrive as \0 and differ only in their code, so they share one key and are told
  // apart by order: 0x5a comes back as Z and 0x58 as X. The «a» between them has another font and
  // uses up neither.
  escribir("signos", 70, "\0", 0x5a);
  escribir("signos", 80, "\0", 0x58);
  const [integral, , suma] = distinguirIguales(
    ["\0", "a", "\0"].map((str) => ({ str, fontName: str === "a" ? "letras" : "signos" })),
    pluma.iguales,
  );
  expect([integral!.str, suma!.str]).toEqual(["Z", "X"]);
});

test("la «fi» de una fuente dibujada de TeX vuelve a su hueco, y de la «β» que hay en el mismo sitio se avisa", () => {
  const dibujada = { isType3Font: true, fontMatrix: [0.01, 0, 0, 0.01, 0, 0] };
  const letras = new Map([
    ["texto", dibujada],
    ["formulas", dibujada],
  ]);
  const pluma = plumaDe(letras);
  pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, 50, 700]], [1, 0, 0, 1, 0, 0]);
  for (const [letra, escrito] of [
    ["texto", ["speci\fed", -300, "\fle", -300, "o\v"]],
    ["formulas", ["\f", -50, "x"]],
  ] as const) {
    const signos = escrito.flatMap<unknown>((parte) =>
      typeof parte === "number" ? parte : Array.from(parte, (unicode) => ({ unicode, width: 50 })),
    );
    escribir(pluma, letra, signos);
  }
  const trozo = (str: string, x: number, fontName = "texto") => ({
    str,
    fontName,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, 700],
  });
  const trozos = [trozo("speci ed", 50), trozo(" ", 90), trozo("le o", 98), trozo("x", 126.5, "formulas")];
  // Each letter takes 5 units and -300 moves the pen 3 more: eight letters from 50 end at 90, so
  // the second \f falls at 93 and «le» at 98. A sign inside a piece fills its blank there; one at
  // the edge of a piece becomes a piece of its own.
  expect(ponerUnidas(trozos, pluma.unidas).map(({ str, transform }) => [str, transform[3], transform[4]])).toEqual([
    ["speci\fed", 10, 50],
    [" ", 10, 90],
    ["\f", 10, 93],
    ["le o", 10, 98],
    ["\v", 10, 116],
    ["\u0001", 10, 121],
    ["x", 10, 126.5],
  ]);
});
