/*
 * Text boxes and formulas that come last among a page's lines have to return to the place where
 * they are read. Each case puts lines at an x and a y, with y growing upwards, draws boxes around
 * some of them and compares the resulting order. In the text box cases a line of the text shows as
 * its index and a line from a box as -1.
 */
import { expect, test } from "vitest";
import type { LineaDePdf } from "../renglones/linea.ts";
import { subirCuadros, subirFormulas } from "./cuadrosFlotantes.ts";
import { renglonEn as linea } from "./leerDePrueba.ts";

test("un cuadro de texto, que Word pinta al final, se lee en su hueco o detrás del párrafo que tiene al lado", () => {
  const texto = [
    linea("Lee el cuadro y contesta a las preguntas", 0, 300),
    linea("que tienes debajo.", 0, 288),
    linea("1. ¿Qué es un gen?", 0, 200),
    linea("2. ¿Y un alelo?", 0, 188),
  ];
  // Below the bottom of the first box, 230, the first text line is index 2. For the second it is
  // index 1, since 288 is under 292, and the place moves on to 2 so that the paragraph is not
  // split.
  const [enElHueco, alLado] = [linea("Un gen es un trozo de ADN.", 10, 250), linea("Recuerda", 310, 300)];
  const cajas = [
    { x: 0, fin: 200, abajo: 230, arriba: 270 },
    { x: 300, fin: 400, abajo: 292, arriba: 315 },
  ];
  const leer = (...lineas: readonly LineaDePdf[]) => subirCuadros(lineas, cajas).map((una) => texto.indexOf(una));
  expect(leer(...texto, enElHueco!)).toEqual([0, 1, -1, 2, 3]);
  expect(leer(...texto, alLado!)).toEqual([0, 1, -1, 2, 3]);
  expect(leer(...texto.toReversed(), enElHueco!)).toEqual([3, 2, 1, 0, -1]);
});

test("en dos columnas, un cuadro de texto se lee en la suya, y lo que va debajo de todos los de un esquema, al final", () => {
  const leer = (texto: readonly LineaDePdf[], ...cuadros: readonly LineaDePdf[]) => {
    const cajas = cuadros.map(({ x, fin, y }) => ({ x: x - 5, fin: fin + 5, abajo: y - 8, arriba: y + 15 }));
    return subirCuadros([...texto, ...cuadros], cajas).map((una) => texto.indexOf(una));
  };
  const titulo = { ...linea("El gen", 0, 260), enNegrita: true };
  const columnas = [
    linea("Todo lo que está vivo tiene genes.", 0, 300),
    titulo,
    linea("Un gen es un trozo de ADN.", 300, 300),
    linea("Lo copia la célula.", 300, 260),
    linea("1. ¿Qué es un gen?", 0, 150),
  ];
  // The bold title at index 1 is the last line above the box in its column, but a title keeps the
  // line that follows it, so the place is 3 and not 2.
  expect(leer(columnas, linea("¿Sabías que hay veinte mil?", 10, 220))).toEqual([0, 1, 2, -1, 3, 4]);
  expect(leer(columnas, linea("Recuerda lo que copia.", 300, 220))).toEqual([0, 1, 2, 3, -1, 4]);
  // Only two lower-case words are followed by a space, one short of a quote, and there is no
  // closing stop, so the order stays as painted.
  expect(leer(columnas, linea("Genes de cada célula", 10, 220))).toEqual([0, 1, 2, 3, 4, -1]);
  expect(leer(columnas, linea("«Si fallas diez, tira once»", 10, 220))).toEqual([0, 1, 2, -1, 3, 4]);
  const cuadros = [0, 200, 400].map((x) => linea("Un reino de los que hay.", x, 250));
  // Three boxes outnumber two lines of text, so they move only because they hold sentences and no
  // text lies between heights 242 and 265.
  expect(leer([linea("Los reinos", 0, 300), linea("Cópialos.", 0, 150)], ...cuadros)).toEqual([0, -1, -1, -1, 1]);
});

test("las fórmulas que Writer pinta al final de la hoja se leen debajo de lo que las anuncia", () => {
  const [modelo, error, pie] = [linea("Modelo lineal", 0, 300), linea("Función de error", 0, 200), linea("1", 0, 20)];
  const [recta, cuadrado] = [linea("z = wx + b", 100, 250), linea("e = (z − y)^2", 100, 150)];
  const recortes = [250, 150].map((y) => ({ x: 95, fin: 180, abajo: y - 10, arriba: y + 15 }));
  const leer = (...lineas: readonly LineaDePdf[]) => subirFormulas(lineas, recortes);
  expect(leer(modelo, error, pie, recta, cuadrado)).toEqual([modelo, recta, error, cuadrado, pie]);
  // En dos columnas, una altura no dice en cuál va.
  expect(leer(error, modelo, recta)).toEqual([error, modelo, recta]);
});
