import { OPS } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { separarElevados } from "./devolverSignos.ts";
import { escribir, plumaDe } from "./plumaDePrueba.ts";

test("un exponente escrito en la misma letra a otra escala, como en un Mac, no se lee como parte del número", () => {
  const pluma = plumaDe();
  pluma.seguir(OPS.setFont, ["letra", 1], [1, 0, 0, 1, 0, 0]);
  const escribir = (texto: string, tam: number, x: number, y: number) => {
    const letras = Array.from(texto, (unicode) => ({ unicode, width: 500 }));
    pluma.seguir(OPS.setTextMatrix, [[tam, 0, 0, tam, x, y]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
    return x + (tam / 2) * letras.length;
  };
  // El final de una cabecera que no cabe en la hoja no cuenta, ni la raya de «A̅», un guion tan estirado que empieza fuera.
  escribir("ler", 10, 640, 780);
  const estirado = [600, 0, 0, 10, -100, 700] as const;
  pluma.seguir(OPS.setFont, ["letra", 1], estirado);
  pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, 0, 0]], estirado);
  pluma.seguir(OPS.showText, [[{ unicode: "–", originalCharCode: 0, width: 500 }]], estirado);
  // La raya de la «ū» se pinta aparte, y cuenta como otra letra.
  escribir("u\u0304", 10, 30, 700);
  const x = escribir(" o más", 10, escribir("38", 6, escribir("son 10", 10, 50, 700), 704), 700);
  const trozo = { str: "son 1038 o más", fontName: "letra", width: x - 50, transform: [10, 0, 0, 10, 50, 700] };
  const conRaya = { ...trozo, str: "u\u0304", width: 10, transform: trozo.transform.with(4, 30) };
  const separados = separarElevados([conRaya, trozo], pluma.elevados);
  expect(separados.map(({ str, transform }) => [str, transform[3], transform[5]])).toEqual([
    ["u\u0304", 10, 700],
    ["son 10", 10, 700],
    ["38", 6, 704],
    ["o más", 10, 700],
  ]);
});

test("el subíndice de un exponente, que ya no puede ser más pequeño, tampoco es parte de lo que lo sigue: «e^(σ_x s)»", () => {
  const pluma = plumaDe();
  pluma.seguir(OPS.setFont, ["letra", 6], [1, 0, 0, 1, 0, 0]);
  for (const [unicode, x, y] of [
    ["x", 50, 698.7],
    ["s", 53.5, 700.1],
    // La flecha de una letra no es un exponente de la de delante.
    ["\u20d7", 57, 702.1],
  ] as const) {
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, y]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
  }
  const trozo = { str: "x s", fontName: "letra", width: 6.5, transform: [6, 0, 0, 6, 50, 698.7] };
  // Lo que vuelve al renglón está justo a la altura de lo demás, aunque la pluma haga otra cuenta que el lector.
  const detras = { str: "=", fontName: "letra", width: 3, transform: [6, 0, 0, 6, 70, 700.1004] };
  expect(separarElevados([trozo, detras], pluma.elevados).map(({ str, transform }) => [str, transform[5]])).toEqual([
    ["x", 698.7],
    ["s", 700.1004],
    ["=", 700.1004],
  ]);
  expect(pluma.elevados).toHaveLength(1);
});

test("el subíndice de la letra más pequeña, que baja medio punto, no es otro factor: «k_γ»", () => {
  const separar = (tam: number) => {
    const pluma = plumaDe();
    pluma.seguir(OPS.setFont, ["letra", tam], [1, 0, 0, 1, 0, 0]);
    for (const [unicode, x, y] of [
      ["k", 50, 700],
      ["γ", 53, 700 - 0.1 * tam],
    ] as const) {
      pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, y]], [1, 0, 0, 1, 0, 0]);
      pluma.seguir(OPS.showText, [[{ unicode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
    }
    const trozo = { str: "kγ", fontName: "letra", width: 6, transform: [tam, 0, 0, tam, 50, 700] };
    return separarElevados([trozo], pluma.elevados).map(({ str }) => str);
  };
  expect(separar(5)).toEqual(["k", "γ"]);
  expect(separar(10)).toEqual(["kγ"]);
});

test("la llamada a una nota detrás de una cursiva no se le pega, aunque el documento llame igual a las dos letras", () => {
  const alturas = (redonda: string) => {
    const letras = new Map([
      ["cursiva", { name: "Serif" }],
      ["redonda", { name: redonda }],
    ]);
    const pluma = plumaDe(letras);
    for (const [letra, unicode, tam, x, y] of [
      ["cursiva", "a", 12, 50, 700],
      ["redonda", "1", 9.75, 56, 703],
    ] as const) {
      pluma.seguir(OPS.setFont, [letra, 1], [1, 0, 0, 1, 0, 0]);
      pluma.seguir(OPS.setTextMatrix, [[tam, 0, 0, tam, x, y]], [1, 0, 0, 1, 0, 0]);
      pluma.seguir(OPS.showText, [[{ unicode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
    }
    const trozo = { str: "a1", fontName: "cursiva", width: 11, transform: [12, 0, 0, 12, 50, 700] };
    return separarElevados([trozo], pluma.elevados).map(({ str, transform }) => [str, transform[5]]);
  };
  expect(alturas("Serif")).toEqual([
    ["a", 700],
    ["1", 703],
  ]);
  expect(alturas("Sans")).toEqual([["a1", 700]]);
});

test("lo que sigue a una suma está a su altura, aunque el lector lo dé en el trozo de ella, que va algo más arriba", () => {
  const pluma = plumaDe();
  for (const [letra, unicode, x, y] of [
    ["sumas", "∑", 50, 701.7],
    ["letras", "(", 61, 700],
    ["letras", "x", 64, 700],
  ] as const) {
    escribir(pluma, letra, [{ unicode, width: 500 }], [x, y]);
  }
  const trozo = { str: "∑ (x", fontName: "sumas", width: 19, transform: [10, 0, 0, 10, 50, 701.7] };
  expect(separarElevados([trozo], pluma.elevados).map(({ str, transform }) => [str, transform[5]])).toEqual([
    ["∑", 701.7],
    ["(x", 700],
  ]);
});

test("las letras de un rótulo inclinado van cada una más arriba que la anterior, y no son exponentes", () => {
  const pluma = plumaDe();
  pluma.seguir(OPS.setFont, ["letra", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.setTextMatrix, [[0.7, 0.7, -0.7, 0.7, 50, 100]], [1, 0, 0, 1, 0, 0]);
  const letras = Array.from("Abril", (unicode) => ({ unicode, width: 500 }));
  pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
  expect(pluma.elevados).toEqual([]);
});
