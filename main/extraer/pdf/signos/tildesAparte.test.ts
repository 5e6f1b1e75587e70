/*
 * Checks that accents drawn apart from their letters end up behind the right one. Some cases pass
 * hand-made measurements to ponerTildes; others draw with a test pen first and feed it the marks
 * that pen collected. The two are paired by order: the nth mark in the text takes the nth entry.
 */
import { OPS } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { escribir, plumaDe } from "./plumaDePrueba.ts";
import { ponerTildes } from "./tildesAparte.ts";

test("la flecha que Writer estira hasta la segunda letra es de las dos, y la de una letra sola no", () => {
  const flecha = (ancho: number, letra: number) => ({ ancho, letra, vaDelante: true, letras: 0 });
  const trozos = ["\u20d7", "A B=", "\u20d7", "F r", "\u20d7", "m"].map((str) => ({
    str,
    fontName: "",
    width: 0,
    transform: [12, 0, 0, 12, 50, 700],
  }));
  // At size 12 an arrow covers two letters only if it is wider than 9 and than 1.4 times its
  // letter: 18 passes both (9.8), 7 fails the first, and 11 fails the second (14).
  const puestos = ponerTildes(trozos, [flecha(18, 7), flecha(7, 7), flecha(11, 10)]);
  expect(puestos.map(({ str }) => str)).toEqual(["AB\u20d7=", "F\u20d7 r", "m\u20d7"]);
  // Al lector le puede llegar alguna más de las que se pintan.
  const [deMas] = ponerTildes([{ ...trozos[0]!, str: "\u20d7\u0304F" }], [flecha(7, 7)]);
  // Only one entry was supplied, so the macron has no measurement and stays where it was, while
  // the arrow moves behind «F».
  expect(deMas!.str).toBe("\u0304F\u20d7");
});

test("la flecha de un vector se pinta delante de su letra y se lee detrás, y no la corre de su sitio", () => {
  const signos = { name: "GMJHRT+LMMathSymbols10-Regular", differences: new Map([[54, "negationslash"]]) };
  const pluma = plumaDe(new Map([["signos", signos]]));
  // La barra de un «≠» puede llegar como una tilde, y no cuenta entre ellas.
  pluma.seguir(OPS.setFont, ["signos", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.showText, [[{ unicode: "\u0338", originalCharCode: 54, width: 0 }]], [1, 0, 0, 1, 0, 0]);
  const letra = (unicode: string) => ({ unicode, originalCharCode: 0, width: 500 });
  const escribir = (x: number, ...que: readonly (string | number)[]) => {
    pluma.seguir(OPS.setFont, ["letra", 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, x < 50 ? 680 : 700]], [1, 0, 0, 1, 0, 0]);
    const letras = que.map((una) => (typeof una === "number" ? una : letra(una)));
    pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
  };
  // Numbers pull the pen back in thousandths of the size: the arrow spans 55 to 60, 500 goes back
  // 5, and «a» lands at 55, beneath it.
  escribir(50, "m", "\u20d7", 500, "a");
  escribir(70, "e", "\u0301", "s");
  escribir(90, "x", "\u0304");
  escribir(110, "s", "\u0304", "\u0304", 500, "y"); // la media de unas medias
  escribir(130, "t", "\u20d7", "\u20d7", 500, "z"); // una flecha hecha de dos
  escribir(150, "(", "\u20d7", 500, "r");
  escribir(162, ")"); // lo que la sigue, que el lector junta con ella, está donde dice
  // The hat ends at 175 and «3» starts at 167.5, so it covers 2 × 7.5 − 5 = 10, two digits of 5
  // each; «1» gets none.
  escribir(170, "\u0302", 750, "3", "6", "1"); // el gorro de un periodo, en medio de sus dos cifras
  escribir(20, "M"); // en el renglón de debajo
  const trozos = [
    ["m\u20d7", 50],
    ["a", 50],
    ["e\u0301s", 70],
    ["x\u0304", 90],
    ["s\u0304\u0304", 110],
    ["y", 110],
    ["t\u20d7\u20d7", 130],
    ["z", 130],
    ["(\u20d7", 150],
    ["r )", 150],
    ["\u0302361", 170],
    ["M", 20],
  ] as const;
  const puestos = ponerTildes(
    trozos.map(([str, x]) => ({ str, fontName: "letra", width: 5, transform: [10, 0, 0, 10, x, 700] })),
    pluma.tildes,
  );
  expect(puestos.map(({ str, transform }) => [str, transform[4]])).toEqual([
    ["m", 50],
    ["a\u20d7", 55],
    ["e\u0301s", 70],
    ["x\u0304", 90],
    ["s", 110],
    ["y\u0304\u0304", 120],
    ["t", 130],
    ["z\u20d7", 140],
    ["(", 150],
    ["r\u20d7)", 155],
    ["3\u03026\u03021", 170],
    ["M", 20],
  ]);
  // The arrow's 5 units shift «r» but not «)», which states its own position, so they come off the
  // width: 5 − 5 = 0.
  expect(puestos.find(({ str }) => str.startsWith("r"))!.width).toBe(0);
});

test("la tilde que otra fuente pinta tras una letra se cuenta aparte: «sea x̂» no es «seâ x»", () => {
  const letras = new Map([
    ["texto", { name: "HTDLRA+LMRoman10-Regular" }],
    ["signos", { name: "FUGMXX+LatinModernMath-Regular" }],
  ]);
  const pluma = plumaDe(letras);
  for (const [letra, unicode] of [
    ["texto", "a"],
    ["signos", "\u0302"],
    ["signos", "x"],
  ] as const) {
    escribir(pluma, letra, [{ unicode, originalCharCode: 1, width: 500 }]);
  }
  // The hat takes a position of its own instead of merging into «â», which leaves «x» at 2.
  expect(pluma.letras.map(({ escritas }) => escritas)).toEqual([0, 1, 2]);
});
