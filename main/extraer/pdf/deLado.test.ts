/*
 * Checks that sideways or slanted text comes out as upright fragments that can be read along with
 * the rest of the page. The fragments are given as raw matrices, where the first two numbers say
 * which way the writing runs and the last two where it starts.
 */
import { expect, test } from "vitest";
import { tumbarLoDeLado } from "./deLado.ts";

test("lo que está escrito de lado en una página derecha no pisa lo que tiene a su derecha", () => {
  const trozos = [
    { str: "F(", width: 10, transform: [0, 10, -10, 0, 50, 100] },
    { str: "x)", width: 10, transform: [0, 10, -10, 0, 50, 110] },
    { str: "Uso y coste", width: 60, transform: [0, -10, 10, 0, 80, 160] },
    { str: "al lado", width: 35, transform: [10, 0, 0, 10, 100, 100] },
  ];
  // The two upward pieces touch at 110 and come out as one. It ends at x 50, its old baseline,
  // since its letters stood to the left of it; the downward one starts at 80, its own baseline.
  // Both take the height of their lower end, 100.
  expect(tumbarLoDeLado(trozos)).toEqual([
    { str: "F(x)", width: 6, transform: [10, 0, 0, 10, 44, 100] },
    { str: "Uso y coste", width: 6, transform: [10, 0, 0, 10, 80, 100] },
    trozos[3],
  ]);
});

test("el rótulo girado de un eje guarda sus exponentes y sus subíndices, suba o baje", () => {
  const leer = (lado: 1 | -1) => {
    // A positive «sube» moves a piece towards the top of its letters, which is to the left when
    // the text runs up and to the right when it runs down.
    const trozo = (str: string, desde: number, sube = 0, tam = 10) => ({
      str,
      width: (tam / 2) * str.length,
      transform: [0, lado * tam, -lado * tam, 0, 50 - lado * sube, 100 + lado * desde],
    });
    const rotulo = [trozo("v", 0), trozo("x", 5, -1.5, 7), trozo(" ", 8.5), trozo("(m s", 13), trozo("−2", 33, 3.6, 7)];
    return tumbarLoDeLado([...rotulo, trozo(")", 40)]).map(({ str }) => str);
  };
  expect(leer(1)).toEqual(["v_x (m s^(−2))"]);
  expect(leer(-1)).toEqual(["v_x (m s^(−2))"]);
});

test("los nombres inclinados de las barras de un gráfico van a la altura a la que tocan su eje, y cada uno en su sitio", () => {
  const [subiendo, bajando] = [
    [6, 8, -8, 6],
    [6, -8, 8, 6],
  ];
  const trozos = [
    { str: "Enero", width: 25, transform: [...subiendo!, 50, 100] },
    { str: "Feb", width: 15, transform: [...subiendo!, 76, 108] },
    { str: "Marzo", width: 25, transform: [...bajando!, 90, 120] },
    // Más largo que la barra, sin llegar al de la siguiente; lo que lo continúa sí lo toca.
    { str: "Septiembre", width: 50, transform: [...subiendo!, 150, 80] },
    { str: "Octu", width: 20, transform: [...subiendo!, 171, 92] },
    { str: "bre", width: 15, transform: [...subiendo!, 183, 108] },
  ];
  // Each height is that of the upper end: «Enero» climbs 25 × 0.8 from 100 to 120, and «Marzo»
  // already starts there. Widths are the horizontal part, 25 × 0.6 = 15, but «Septiembre» would
  // take 30 and run past 171, so it is left at 18.
  expect(tumbarLoDeLado(trozos).map(({ width, transform }) => [...transform, width])).toEqual([
    [10, 0, 0, 10, 50, 120, 15],
    [10, 0, 0, 10, 76, 120, 9],
    [10, 0, 0, 10, 90, 120, 15],
    [10, 0, 0, 10, 150, 120, 18],
    [10, 0, 0, 10, 171, 108, 12],
    [10, 0, 0, 10, 183, 120, 9],
  ]);
});

test("una marca de agua que cruza la página no se lee entre sus renglones, y un título o una nota inclinados sí", () => {
  const marca = { str: "BORRADOR", width: 300, transform: [35, 35, -35, 35, 100, 300] };
  const texto = [350, 400, 450].map((y) => ({ str: "Un renglón", width: 50, transform: [10, 0, 0, 10, 150, y] }));
  // The mark climbs from 300 to about 512, across the heights of the three lines, and is dropped.
  // Alone on the page it has nothing to cross and stays.
  expect(tumbarLoDeLado([marca, ...texto])).toEqual(texto);
  expect(tumbarLoDeLado([marca]).map(({ str }) => str)).toEqual(["BORRADOR"]);
  // Four parallel lines with the same slant, each starting lower than the one before, have to
  // survive in their order.
  const nota = [0, 1, 2, 3].map((i) => ({
    str: `Renglón ${i}`,
    width: 600 - 80 * i,
    transform: [38, -12, 12, 38, 100 + 35 * i, 500 - 60 * i],
  }));
  expect(tumbarLoDeLado(nota).map(({ str }) => str)).toEqual(nota.map(({ str }) => str));
});
