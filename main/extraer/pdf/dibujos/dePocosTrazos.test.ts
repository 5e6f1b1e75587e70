/*
 * Builds tiny pages from strokes, boxes and words placed by coordinates, and counts the drawings
 * found in each. The expected arrays match the calls by position. Many of the rejected pages
 * change one thing in an accepted one, such as a word inside it or a missing stroke, so each pins
 * down one condition.
 */
import { expect, test } from "vitest";
import { dibujosDePocosTrazos } from "./dePocosTrazos.ts";
import type { Raya } from "./trazados.ts";

type Trazos = Parameters<typeof dibujosDePocosTrazos>[0] & {
  readonly rejas: Parameters<typeof dibujosDePocosTrazos>[2];
};

const tumbada = (x: number, fin: number, y: number): Raya => ({ x, fin, abajo: y, arriba: y });
const dePie = (x: number, abajo: number, arriba: number): Raya => ({ x, fin: x, abajo, arriba });
const hoja = (x: number, y = 400): Raya => ({ x, fin: x + 30, abajo: y, arriba: y + 30 });
const palabra = (x: number, y: number, texto = "agua") => ({ texto, x, y, ancho: 30, alto: 9 });

const cuantos = (
  { rejas = [], ...trazos }: Partial<Trazos>,
  ...escritos: readonly ReturnType<typeof palabra>[]
): number => {
  const pintado = { torcidos: [], rayas: [], cajas: [], inclinadas: [], tenidos: [], ...trazos };
  return dibujosDePocosTrazos(pintado, escritos, rejas).length;
};

/**
 * Five strokes of 20, each starting where the last ends, alternate between 400 and 412; four are
 * enough, and the step must stay between 2 and 20.
 */
const ESCALA = [0, 1, 2, 3, 4].map((i) => tumbada(100 + 20 * i, 120 + 20 * i, i % 2 ? 412 : 400));
const ASPA = [hoja(100), { ...hoja(100), baja: true }];
/** La misma, con las rayas cortas de una letra de LaTeX. */
const A_TROZOS = [0, 10, 20].flatMap((i) => [100 + i, 120 - i].map((x) => ({ x, y: 400 + i, ancho: 10, alto: 10 })));
/**
 * The curve spans 380 to 400 and closes the foot of two walls 40 apart; nothing crosses the top at
 * 560, which would make it a cell.
 */
const TUBO = {
  rayas: [dePie(100, 400, 560), dePie(140, 400, 560)],
  torcidos: [{ x: 100, y: 380, ancho: 40, alto: 20 }],
};
/**
 * Fifteen strokes each way, 4 apart, cover the same square of 56; a mesh needs twelve, less than 8
 * apart.
 */
const MILIMETROS = Array.from({ length: 15 }, (_, i) => [tumbada(100, 156, 400 + 4 * i), dePie(100 + 4 * i, 400, 456)]);
const celda = (x: number, abajo: number): Raya => ({ x, fin: x + 20, abajo, arriba: abajo + 20 });
const CUADROS = [
  { ...celda(100, 400), fin: 140, arriba: 440, celdas: [100, 120].flatMap((x) => [celda(x, 400), celda(x, 420)]) },
];
/**
 * It covers the centre of one cell in four; with none or all of them marked, the grid would not
 * count.
 */
const PINTADO = celda(100, 400);
const VIGA_SIN_CARGA = [tumbada(100, 200, 400), dePie(100, 320, 400), dePie(200, 320, 400)];
/**
 * The curve and the three strokes join into 100 by 90. That must fit within the area spanned by
 * the words, so a first word at 150 instead of 50 leaves the beam sticking out.
 */
const VIGA = { rayas: VIGA_SIN_CARGA, torcidos: [{ x: 100, y: 390, ancho: 100, alto: 20 }] };
const VASO = [dePie(100, 400, 480), tumbada(100, 160, 400), dePie(160, 400, 480)];

test("la escala de un plano, un aspa, un tubo de ensayo, un vaso, unas hojas en fila, una fracción y una viga son dibujos aunque tengan pocos trazos", () => {
  expect([
    cuantos({ rayas: ESCALA }, palabra(100, 380)),
    cuantos({ inclinadas: ASPA }),
    cuantos({ torcidos: A_TROZOS }),
    cuantos({ inclinadas: ASPA, cajas: [hoja(100)] }, palabra(100, 410)),
    cuantos(TUBO, palabra(105, 360)),
    cuantos({ rayas: VASO }, palabra(200, 440)),
    cuantos({ cajas: [hoja(100), hoja(140), hoja(180)] }, palabra(100, 440)),
    cuantos({ rayas: MILIMETROS.flat() }),
    cuantos({ rejas: CUADROS, tenidos: [PINTADO] }),
    cuantos(VIGA, palabra(50, 500), palabra(300, 200)),
  ]).toEqual([1, 1, 1, 1, 1, 1, 1, 1, 1, 1]);
});

test("los bordes de una tabla, una por rellenar, una palabra tachada, un recuadro con su texto y unas casillas por rellenar no son dibujos", () => {
  // A staircase can still be followed here, but the other strokes share its span and its two
  // heights, which rules it out.
  const celdas = [400, 412].flatMap((y) => [0, 1, 2, 3, 4].map((i) => tumbada(100 + 20 * i, 120 + 20 * i, y)));
  expect([
    cuantos({ rayas: celdas }),
    cuantos({ inclinadas: ASPA }, palabra(100, 410)),
    cuantos({ rayas: VASO }, palabra(110, 440)),
    cuantos({ rayas: [...VASO, tumbada(50, 300, 480)] }),
    cuantos({ cajas: [hoja(100), hoja(140), hoja(180)] }, palabra(60, 410)),
    cuantos({ cajas: [hoja(100), hoja(130), hoja(160)] }),
    cuantos(VIGA, palabra(50, 500), palabra(140, 350), palabra(300, 200)),
    cuantos(VIGA, palabra(150, 500), palabra(300, 200)),
    cuantos({ rejas: CUADROS }),
    cuantos({ rejas: CUADROS, tenidos: [PINTADO] }, palabra(105, 405)),
  ]).toEqual([0, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
});

test("unos símbolos en fila, sin nada escrito a su lado, son un dibujo", () => {
  // Each pair overlaps into a symbol of 30 by 30, just over the minimum of 28, and a row needs
  // three of them.
  const torcidos = [100, 160, 220].flatMap((x) => [
    { x, y: 400, ancho: 30, alto: 20 },
    { x, y: 410, ancho: 20, alto: 20 },
  ]);
  const [encima, debajo] = [palabra(50, 500), palabra(300, 200)];
  expect([
    cuantos({ torcidos }, encima, debajo),
    cuantos({ torcidos }, encima, palabra(60, 410), debajo),
    cuantos({ torcidos: torcidos.slice(2) }, encima, debajo),
  ]).toEqual([1, 0, 0]);
});

test("unos recuadros con su nombre, sueltos, son una figura si lo dice su pie", () => {
  const cajas = [hoja(100), hoja(150), hoja(100, 450), hoja(150, 450)];
  const nombres = cajas.map(({ x, abajo }) => ({ ...palabra(x, abajo + 10), ancho: 20 }));
  // The last word, from 436 to 445, falls between the two rows and inside no box, so the boxes
  // stop being a figure.
  expect([
    cuantos({ cajas }, ...nombres, palabra(100, 380, "Figura 2: Las partes")),
    cuantos({ cajas }, ...nombres, palabra(100, 380, "Tabla 2: Las partes")),
    cuantos({ cajas }, ...nombres, palabra(100, 380, "Figura 2: Las partes"), palabra(110, 436)),
  ]).toEqual([1, 0, 0]);
});

test("una barra en trozos, con una flecha que mide cada uno, es un dibujo, y sin flechas, una fila", () => {
  const cajas = [hoja(100), hoja(130), hoja(160)];
  const rayas = cajas.map(({ x, fin }) => tumbada(x + 2, fin - 2, 436));
  const torcidos = rayas.flatMap(({ x, fin }) =>
    [x, fin - 1].map((donde) => ({ x: donde, y: 434, ancho: 1, alto: 4 })),
  );
  const nombres = cajas.map(({ x }) => palabra(x, 410));
  expect([cuantos({ cajas, rayas, torcidos }, ...nombres), cuantos({ cajas, rayas }, ...nombres)]).toEqual([1, 0]);
  // One box is left without its measure, and a bar needs one for every part.
  expect(cuantos({ cajas, rayas: rayas.slice(1), torcidos }, ...nombres)).toBe(0);
});
