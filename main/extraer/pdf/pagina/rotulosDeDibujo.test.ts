/*
 * Sends painted page fragments down the whole label path and compares the texts that come out in
 * reading order. A helper splits the fragments between one fixed drawing and the running text,
 * reads each part and puts the labels back among the lines; the last two cases call the two halves
 * of that path directly. PDF coordinates grow upwards, and the order of a list is the order of
 * painting, which often differs from the order on the page.
 */
import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { renglonEn } from "./leerDePrueba.ts";
import { apartarRotulosDeDibujo, ponerRotulosDeDibujo } from "./rotulosDeDibujo.ts";

type Trozo = readonly [texto: string, x: number, y: number, tam?: number];

/**
 * Spans x 100 to 300 and y 400 to 550. A fragment belongs to it when its middle point falls
 * strictly inside.
 */
const sitio = { x: 100, y: 400, ancho: 200, alto: 150 };

function leer(trozos: readonly Trozo[], rayas: readonly Raya[] = []) {
  // Each character is half its size wide, so an «F» of size 10 at 170 ends at 175. The expected
  // groupings depend on these widths.
  const escritos = trozos.map(([str, x, y, tam = 10]) => ({
    str,
    width: 0.5 * tam * str.length,
    transform: [tam, 0, 0, tam, x, y],
  }));
  // The strokes serve twice: to group what lies on both sides of a fraction bar, and to read that
  // group as a fraction.
  const [deTexto, rotulos] = apartarRotulosDeDibujo(escritos, [{ sitio, rotulos: [] }], rayas, (suyos) =>
    lineasDePaginaPdf(suyos, undefined, rayas),
  );
  return ponerRotulosDeDibujo(lineasDePaginaPdf(deTexto), rotulos).map(({ texto }) => texto);
}

test("los números de un eje van seguidos, con su unidad, y ninguno es el exponente de lo que tiene al lado", () => {
  const eje = ["0", "1", "2", "3 km"].map((texto, i): Trozo => [texto, 120 + 40 * i, 420, 5]);
  // «(0,0)» ends at 120, just where the small «0» starts, and their heights overlap by 0.5, so
  // that «0» would hang from it as an exponent if its row were not recognised as an axis.
  expect(leer([...eje, ["(0,0)", 95, 412]])).toEqual(["0 1 2 3 km", "(0,0)"]);
  // These also stand in a row with equal sizes, but each starts 2 after its «x» ends and hangs
  // from it, so the row is not taken for an axis.
  const nombres = [1, 2, 3].flatMap((i): Trozo[] => [
    ["x", 120 + 40 * i, 420],
    [`${i},1`, 127 + 40 * i, 418, 7],
  ]);
  expect(leer(nombres)).toEqual(["x_(1,1)", "x_(2,1)", "x_(3,1)"]);
});

test("los puntos de una recta van seguidos, y no como opciones vacías; los de un triángulo, cada uno en su sitio", () => {
  const recta = ["A", "O", "B", "P"].map((texto, i): Trozo => [texto, 120 + 40 * i, 420]);
  expect(leer([...recta, ["12 cm", 160, 450]])).toEqual(["A O B P", "12 cm"]);
  // Only «A» and «B» share a height, and a run of two is too short to be joined.
  const triangulo: readonly Trozo[] = [
    ["A", 120, 420],
    ["B", 200, 420],
    ["C", 160, 500],
  ];
  expect(leer(triangulo)).toEqual(["A", "B", "C"]);
});

test("el punto que un dibujo pinta con una letra pequeñísima no es un rótulo", () => {
  // «b» is dropped because 3.6 is under 5 and under 0.4 × 10, the size of «A». The «n» of size 7
  // stays.
  expect(
    leer([
      ["A", 150, 450],
      ["b", 170, 440, 3.6],
      ["n", 200, 450, 7],
    ]),
  ).toEqual(["A", "n"]);
});

test("cada rótulo de un dibujo se lee entero y aparte de los demás, donde está el dibujo", () => {
  const [antes, despues]: [Trozo, Trozo] = [
    ["Halla la fuerza que actúa sobre la carga:", 50, 600],
    ["Explica el resultado.", 50, 350],
  ];
  // Gaps decide most of these. With size 10, consecutive words join below 4.5, so «q», ending at
  // 155, stays apart from «F» at 170. Numbers that do not keep growing one way join only when
  // evenly spaced by less than 35: 25 in the Pascal row, 60 between the boxes. The optional third
  // element holds the strokes of the case.
  const casos: readonly (readonly [rotulos: readonly Trozo[], leidos: readonly string[], rayas?: readonly Raya[]])[] = [
    // A la misma altura, uno al lado de otro.
    [
      [
        ["q", 150, 450],
        ["F", 170, 450],
        ["2", 175, 448, 7],
        ["A", 200, 450],
      ],
      ["q", "F2", "A"],
    ],
    // La caja de un diagrama se pinta antes que lo que entra en ella.
    [
      [
        ["Horno", 180, 450],
        ["Masa", 120, 450],
        ["Pan", 250, 450],
      ],
      ["Masa", "Horno", "Pan"],
    ],
    // El de una jerarquía, desde la caja de abajo.
    [
      [
        ["Mamífero", 170, 440],
        ["Animal", 175, 490],
      ],
      ["Animal", "Mamífero"],
    ],
    // El subíndice que se pinta antes que su letra, y el «+» y el «−» de una pila.
    [
      [
        ["7", 155, 448, 7],
        ["p", 150, 450],
      ],
      ["p7"],
    ],
    [
      [
        ["+", 150, 462],
        ["v", 150, 450],
        ["−", 150, 438],
      ],
      ["+", "v", "−"],
    ],
    [
      [
        ["V", 150, 457],
        ["R", 150, 443],
        ["I", 180, 450],
      ],
      ["V/R", "I"],
      [{ x: 149, fin: 156, abajo: 452.5, arriba: 452.5 }],
    ],
    // La tilde que se pinta aparte, delante de su letra y encima de ella.
    [
      [
        ["Gracia y redenci´", 120, 450],
        ["on", 200, 450],
        ["Trabajo", 220, 420],
      ],
      ["Gracia y redención", "Trabajo"],
    ],
    // Una fila del triángulo de Pascal, y los números de unas cajas, que van más separados.
    [
      [
        ["1", 120, 450],
        ["3", 145, 450],
        ["3", 170, 450],
        ["1", 195, 450],
      ],
      ["1 3 3 1"],
    ],
    [
      [
        ["7", 120, 450],
        ["3", 180, 450],
        ["9", 240, 450],
      ],
      ["7", "3", "9"],
    ],
    // Los números de un eje van seguidos; los de un conjunto, no.
    [
      [
        ["0", 110, 405],
        ["5", 150, 405],
        ["10", 190, 405],
      ],
      ["0 5 10"],
    ],
    [
      [
        ["12", 110, 450],
        ["7", 190, 450],
        ["5", 150, 450],
      ],
      ["12", "5", "7"],
    ],
    [
      [
        ["energía de la", 120, 450],
        ["biomasa", 135, 438],
        ["Sol", 230, 450],
      ],
      ["energía de la", "biomasa", "Sol"],
    ],
  ];
  for (const [rotulos, leidos, rayas] of casos) {
    // Both sentences are painted after the labels, yet these must come out between them: place on
    // the page decides, not painting order.
    expect(leer([...rotulos, antes, despues], rayas)).toEqual([antes[0], ...leidos, despues[0]]);
  }
});

test("un adorno que cae encima del texto no se lleva ninguno de sus renglones", () => {
  const textos: readonly Trozo[] = [
    ["Cada uno elige, y lo que elige tiene sus con-", 110, 405],
    ["secuencias.", 110, 393],
  ];
  const escritos = textos.map(([str, x, y]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] }));
  // The first row has its middle at height 407.75, inside the drawing, and the second at 395.75,
  // outside. The second is 12 lower and continues the word cut at «con-», so the drawing is
  // discarded and both fragments go back to the text.
  const [deTexto, rotulos] = apartarRotulosDeDibujo(escritos, [{ sitio, rotulos: [] }], [], lineasDePaginaPdf);
  expect([deTexto.length, rotulos.size]).toEqual([2, 0]);
});

test("el rótulo de una imagen que se pinta al final de la página va con los demás que tiene alrededor", () => {
  // Three labels are the minimum for a loose line to be counted among them. Their heights run from
  // 300 to 500.
  const rotulos = new Map(
    [
      ["Bolas", 60, 500],
      ["Tiempo", 400, 480],
      ["Salida", 200, 300],
    ].map(([texto, x, y]) => [
      { x: Number(x), y: Number(y), ancho: 60, alto: 15 },
      [renglonEn(String(texto), Number(x), Number(y))],
    ]),
  );
  const [antes, despues] = [renglonEn("La pantalla del juego", 50, 600), renglonEn("Otras teclas del juego", 50, 200)];
  const leidas = (suelto: LineaDePdf) =>
    ponerRotulosDeDibujo([antes, despues, suelto], rotulos).map(({ texto }) => texto);
  // «Tu bola», at 400, is painted after a line at 200, and that jump back up within the labels'
  // range makes it one of them. «Página 5», at 100, is below the range and stays last.
  expect(leidas(renglonEn("Tu bola", 250, 400)).at(-1)).toBe("Otras teclas del juego");
  expect(leidas(renglonEn("Página 5", 250, 100)).at(-1)).toBe("Página 5");
});
