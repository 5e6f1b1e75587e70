import { expect, test } from "vitest";
import { graficasDeRayas } from "./graficasDeRayas.ts";
import type { Raya } from "./trazados.ts";

type Escrito = readonly [texto: string, x: number, y: number];

const escribir = (escritos: readonly Escrito[]) =>
  escritos.map(([str, x, y]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] }));
const tumbada = (x: number, fin: number, y: number): Raya => ({ x, fin, abajo: y, arriba: y });
const dePie = (x: number, abajo: number, arriba: number): Raya => ({ x, fin: x, abajo, arriba });
const barra = (x: number, alto: number): Raya => ({ x, fin: x + 20, abajo: 400, arriba: 400 + alto });

/** Los bordes de cada celda, pintados uno a uno. */
const celdas = [0, 1, 2, 3].flatMap((columna) =>
  [0, 1, 2, 3].flatMap((fila) => {
    const [x, y] = [100 + 40 * columna, 400 + 14 * fila];
    return [tumbada(x, x + 40, y), tumbada(x, x + 40, y + 14), dePie(x, y, y + 14), dePie(x + 40, y, y + 14)];
  }),
);

test("las gráficas y los árboles que sólo llevan rayas derechas se conocen por sus barras, sus ejes o sus ramas, y una tabla no lo es", () => {
  const ejes = [
    tumbada(100, 300, 400),
    dePie(100, 400, 600),
    ...[110, 200, 290].map((x) => dePie(x, 395, 400)),
    ...[410, 500, 590].map((y) => tumbada(95, 100, y)),
  ];
  const numeros: readonly Escrito[] = [
    ...[110, 200, 290].map((x): Escrito => ["10", x - 5, 383]),
    ...[410, 500, 590].map((y): Escrito => ["10", 82, y - 3]),
  ];
  const casos: readonly (readonly [
    que: string,
    esGrafica: boolean,
    cajas: readonly Raya[],
    rayas: readonly Raya[],
    escritos: readonly Escrito[],
  ])[] = [
    ["barras", true, [barra(120, 90), barra(145, 60), barra(170, 30)], [dePie(100, 400, 500)], [["abc", 122, 388]]],
    ["cajas con nombre", false, [barra(120, 90), barra(145, 60), barra(170, 30)], [], [["abc", 122, 430]]],
    ["barras iguales", false, [barra(120, 90), barra(145, 90), barra(170, 90)], [], []],
    ["histograma", true, [], [10, 25, 60, 40, 15].map((alto, i) => dePie(100 + 8 * i, 400, 400 + alto)), []],
    ["curva escalonada", true, [], [...ejes, tumbada(100, 200, 450), dePie(200, 450, 500)], numeros],
    ["ejes sin números", false, [], ejes, []],
    [
      "árbol",
      true,
      [],
      [
        dePie(100, 400, 460),
        tumbada(100, 130, 460),
        tumbada(100, 160, 400),
        dePie(130, 440, 480),
        tumbada(130, 160, 440),
        tumbada(130, 160, 480),
      ],
      [],
    ],
    [
      "dendrograma con cada rama por su cuenta",
      true,
      [],
      [
        tumbada(130, 160, 480),
        dePie(130, 440, 480),
        tumbada(160, 200, 480),
        dePie(200, 400, 480),
        tumbada(115, 130, 440),
        dePie(115, 400, 440),
        tumbada(130, 145, 440),
        dePie(145, 400, 440),
      ],
      [],
    ],
    // Dos palabras en su recuadro, en dos renglones seguidos.
    [
      "recuadros",
      false,
      [],
      [
        [100, 412.8, 80],
        [130, 400, 90],
      ].flatMap(([x = 0, y = 0, ancho = 0]) => [
        tumbada(x, x + ancho, y),
        tumbada(x, x + ancho, y + 12),
        dePie(x, y, y + 12),
        dePie(x + ancho, y, y + 12),
      ]),
      [],
    ],
    [
      "tabla",
      false,
      [],
      celdas,
      [0, 1, 2, 3].flatMap((i) => [0, 1, 2, 3].map((j) => ["10", 115 + 40 * i, 403 + 14 * j])),
    ],
  ];
  for (const [que, esGrafica, cajas, rayas, escritos] of casos) {
    expect(graficasDeRayas(cajas, rayas, escribir(escritos)), que).toHaveLength(Number(esGrafica));
  }
});
