/*
 * Builds table lines by hand, from the top of the page down, and checks where one row ends and the
 * next begins. Only the number of rows, or of lines in each, is compared.
 */
import { expect, test } from "vitest";
import { filasPorColumnas, leerFilas } from "./filasDeRenglones.ts";

test("unas cuentas, cada una en su fila, no se juntan de dos en dos porque una raíz o un quebrado muevan su renglón", () => {
  // Drops of 17.84, 11.45, 13.65 and 11.96: only 11.45 is short enough to pair two lines, but
  // 11.96 does not exceed 11.45 + 2, so that split is discarded.
  const cuentas = [
    ["((1/2)^3)^0", 699.6, 132],
    ["(6x + 5) ÷ (3x − 1)", 681.76, 186.5],
    ["√39x · x", 670.31, 111.8],
    ["3/4 = 9/?", 656.66, 95.7],
    ["log(100) − log(10)", 644.7, 149.2],
  ] as const;
  const renglones = cuentas.map(([texto, y, fin]) => {
    return { y, tam: 10, abajo: y, arriba: y, letra: "", tramos: [{ x: 71, fin, texto }] };
  });
  const columnas = [
    { x: 71, fin: 192 },
    { x: 445, fin: 504 },
  ];
  const filas = leerFilas({ renglones, x: 71, fin: 504, abajo: 640, arriba: 715 }, columnas);
  // Null passes too: leerFilas may give up, but not pair lines.
  expect(filas?.map((fila) => fila.renglones.length) ?? []).not.toContain(2);
});

test("una fila que acaba en «de», entre otras muchas sin huecos, no sigue en la de debajo", () => {
  // All lowercase and under four words, so sonPalabras keeps «de» from counting as an unfinished
  // phrase.
  const palabras = ["evitar", "lograr", "darse cuenta de", "ofrecer", "pertenecer", "subir", "ganar", "perdonar"];
  const columnas = [
    { x: 50, fin: 90 },
    { x: 110, fin: 185 },
  ];
  const renglones = palabras.map((texto, i) => {
    const y = 700 - 14 * i;
    const tramos = [
      { x: 50, fin: 90, texto: `verb${"abcdefgh"[i]}` },
      { x: 110, fin: 110 + 5 * texto.length, texto },
    ];
    return { y, tam: 10, abajo: y, arriba: y, letra: "", tramos };
  });
  expect(leerFilas({ renglones, x: 50, fin: 185, abajo: 590, arriba: 712 }, columnas)).toHaveLength(palabras.length);
});

test("una cifra con su nombre, debajo de otra, es de otra fila aunque le falte la de la columna más llena", () => {
  const filas = [
    ["Eslovaquia", "4", "6"],
    ["Eslovenia", "1,4", "1,9"],
    ["Asistencia", "", "0,87"],
  ];
  const renglones = filas.map((fila, i) => {
    const y = 700 - 14 * i;
    // An empty cell leaves no span, yet j keeps the place: «0,87» starts at 170, right under
    // «1,9», and that overlap starts its row.
    const tramos = fila.flatMap((texto, j) =>
      texto ? [{ x: 50 + 60 * j, fin: 50 + 60 * j + 5 * texto.length, texto }] : [],
    );
    return { y, tam: 10, abajo: y, arriba: y, letra: "", tramos };
  });
  const banda = { renglones, x: 50, fin: 230, abajo: 660, arriba: 712 };
  expect(filasPorColumnas(banda, [{ x: 108, fin: 140 }])).toHaveLength(filas.length);
});
