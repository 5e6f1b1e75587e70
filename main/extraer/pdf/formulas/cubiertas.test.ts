/*
 * Checks that a raya goes only to the signs it covers, at two stages. Formula pieces pass through
 * juntarRecortadas, and their joined text shows a combining mark after what is covered; whole
 * trozos pass through cortarPorSusRayas, which must split them at the ends of the raya or return
 * them intact. Letters are of size 10, so a raya 8 above the baseline is at 0.8 of a letter,
 * comparable with the fractions of tam in the code.
 */
import { expect, test } from "vitest";
import { cortarPorSusRayas } from "./cubiertas.ts";
import { juntarRecortadas } from "./recortadas.ts";

type Escrito = readonly [texto: string, x: number, fin: number, sube?: number];
type Pintada = readonly [x: number, fin: number, sube: number, grosor?: number];

/** Como llega una fórmula de una página web: las letras de cada signo, juntas. */
const leer = (escritos: readonly Escrito[], rayas: readonly Pintada[] = []) =>
  juntarRecortadas(
    escritos.map(([texto, x, fin, sube = 0]) => ({ texto, x, fin, y: 700 + sube, tam: 10, fija: false, cuerpo: 10 })),
    rayas.map(([x, fin, sube, grosor = 0.5]) => ({ x, fin, abajo: 700 + sube, arriba: 700 + sube + grosor })),
    [],
  )
    .map(({ texto }) => texto)
    .join("");

test("en una página web, la raya de unas cifras o de unas letras es sólo de ellas, y cada negación tiene la suya", () => {
  // «0.36» is 17.5 wide and counts as three and a half digits, 5 each, so a raya from 57.5 to 67.5
  // covers the last two. In «−2,16» the minus and the comma add two digits to the three, again 5
  // each, and 70 to 75 is one. At −2 the raya is below the baseline and covers nothing.
  const casos: readonly (readonly [string, readonly Escrito[], (readonly Pintada[])?])[] = [
    ["0.3\u03056\u0305", [["0.36", 50, 67.5]], [[57.5, 67.5, 8]]],
    ["−2,16\u0305", [["−2,16", 50, 75]], [[70, 75, 8]]],
    ["0.36", [["0.36", 50, 67.5]], [[57.5, 67.5, -2]]],
    ["A\u0304B", [["AB", 50, 65]], [[50, 57.5, 8.5]]],
    ["AB\u0304C", [["ABC", 50, 72.5]], [[57.5, 65, 8.5]]],
    // La de una sola letra o una sola cifra es un guion, pintado detrás de lo que la sigue.
    [
      "5.3\u0304=",
      [
        ["5.3", 50, 62.5],
        ["=", 65, 73],
        ["–", 57.5, 62.5, 6],
      ],
    ],
    [
      "xy\u0304=x",
      [
        ["xy", 50, 60],
        ["=", 63, 71],
        ["–", 55, 60, 4],
        ["x", 74, 79],
      ],
    ],
    [
      "z\u0304\u0304=z",
      [
        ["–", 50, 55, 4],
        ["–", 50, 55, 6],
        ["z", 50, 55],
        ["=", 58, 66],
        ["z", 69, 74],
      ],
    ],
    [
      "((A+B)\u0304)\u0304",
      [
        ["A", 50, 57],
        ["+", 57, 64],
        ["B", 64, 71],
      ],
      [
        [50, 71, 8.5],
        [50, 71, 11.5],
      ],
    ],
    [
      "((A\u0304)\u0304)\u0304",
      [["A", 50, 57]],
      [
        [50, 57, 8.5],
        [50, 57, 11.5],
        [50, 57, 14.5],
      ],
    ],
    // Una raya con sus dos bordes pintados aparte es una.
    [
      "z\u0304",
      [["z", 50, 55]],
      [
        [50, 55, 6],
        [50, 55, 6, 0],
        [50, 55, 6.5, 0],
      ],
    ],
  ];
  expect(casos.map(([, ...pintado]) => leer(...pintado))).toEqual(casos.map(([leido]) => leido));
});

test("de «a < b», que llega de una vez, se corta lo que cubre una raya, si es sólo de eso", () => {
  const cortar = (str: string, ...rayas: readonly Pintada[]) => {
    const trozo = { str, width: 5 * str.length, fontName: "f", transform: [10, 0, 0, 10, 50, 700] };
    const letras = Array.from(str, (letra, i) => ({
      ...trozo,
      str: letra,
      width: 5,
      transform: trozo.transform.with(4, 50 + 5 * i),
    }));
    const pintadas = rayas.map(([x, fin, sube]) => ({ x, fin, abajo: 700 + sube, arriba: 700.5 + sube }));
    // A trozo is cut only if it has as many letters as signs that are not blank, three in «a < b»,
    // so the spaces are left out here.
    return cortarPorSusRayas(
      [trozo],
      pintadas,
      letras.filter((letra) => letra.str !== " "),
    ).map((parte) => [parte.str, parte.transform[4], parte.width]);
  };
  const entero = (str: string) => [[str, 50, 5 * str.length]];
  // In «a<b,c» the signs start every 5 from 50, so the two rayas cut before and after «b» and
  // before «c», giving four parts. The raya from 50 to 75 cuts only at both ends, which leaves one
  // part, and the one ending at 53 is 2 away from the end of «a», beyond the margin of 1.
  expect([
    cortar("a < b", [50, 55, 6]),
    cortar("a<b,c", [60, 65, 8], [70, 75, 6]),
    // La de un quebrado que la lleva debajo, la de un subrayado, la que acaba a media letra y la de una palabra.
    cortar("a < b", [50, 75, 6]),
    cortar("a < b", [50, 55, -2]),
    cortar("a < b", [50, 53, 6]),
    cortar("tapa < b", [50, 55, 6]),
  ]).toEqual([
    [
      ["a", 50, 5],
      ["< b", 60, 15],
    ],
    [
      ["a<", 50, 10],
      ["b", 60, 5],
      [",", 65, 5],
      ["c", 70, 5],
    ],
    entero("a < b"),
    entero("a < b"),
    entero("a < b"),
    entero("tapa < b"),
  ]);
  // La de «2, 13», en el renglón de encima de un índice, llega a «6, 70».
  const enFila = (str: string, y: number) => ({ str, width: 25, transform: [10, 0, 0, 10, 50, y] });
  // The raya is 7 above «6, 70», within the range of one that covers it, and its ends match «70».
  // It is discarded because «2, 13» stands just 1.6 above its top, less than the 3.5 that marks it
  // as an underline.
  const indice = [enFila("2, 13", 709), enFila("6, 70", 700)];
  const letras = Array.from("6,70", (str, i) => ({ str, width: 5, transform: [10, 0, 0, 10, 50 + 5 * i, 700] }));
  expect(cortarPorSusRayas(indice, [{ x: 60, fin: 70, abajo: 707, arriba: 707.4 }], letras)).toEqual(indice);
});
