/*
 * Checks when a row that arrives as one piece of text is split into cells, and when it must stay
 * whole. The main helper lays out each table letter by letter, then hands separarCeldasJuntas one
 * piece per row together with the loose letters and the rules, so the columns can be told only by
 * position. The last test places its pieces by hand, because there the cells already arrive apart.
 */
import { expect, test } from "vitest";
import { separarCeldasJuntas } from "./celdasJuntas.ts";

/** Como lo pinta LaTeX: cada fila en un solo trozo, con las columnas a 2,8 puntos y las palabras a 3. Los miles, a 1,5. */
function pintar(filas: readonly (readonly string[])[], cabeceras = 1) {
  // At size 10, two cells need a gap of 2.5 points: the 2.8 between columns passes, but so does
  // the 3 between words, and only the 1.5 of the thousands falls short. Width alone cannot tell a
  // column from a word.
  const anchoDe = (signo: string) => (signo === " " ? 3 : signo === "\u2009" ? 1.5 : 5);
  const medir = (texto: string) => Array.from(texto).reduce((suma, signo) => suma + anchoDe(signo), 0);
  // With two header rows the first is not measured, since its text may run over several columns.
  const anchos = filas[0]!.map((_, i) => Math.max(...filas.slice(cabeceras - 1).map((fila) => medir(fila[i]!))));
  const situar = (str: string, width: number, x: number, y: number) => ({
    str,
    width,
    fontName: "f",
    transform: [10, 0, 0, 10, x, y],
  });
  const letras = filas.map((fila, i) =>
    fila.flatMap((celda, j) => {
      // The first row under the top one decides for the whole column: if it starts with a digit,
      // everything is set to the right. «12 430» measures 26.5 in a column of 43, so it starts
      // 16.5 further in.
      const sobra = /^\d/.test(filas[1]?.[j] ?? "") ? anchos[j]! - medir(celda) : 0;
      let x = anchos.slice(0, j).reduce((suma, ancho) => suma + ancho + 2.8, sobra);
      return Array.from(celda).flatMap((signo) => {
        x += anchoDe(signo);
        // Spaces move x forward but leave no letter; x has already advanced, hence the 5 taken
        // away.
        return /\s/.test(signo) ? [] : [situar(signo, 5, x - 5, 100 - 12 * i)];
      });
    }),
  );
  const trozos = filas.map((fila, i) => {
    const [primera, ultima] = [letras[i]![0]!.transform[4]!, letras[i]!.at(-1)!.transform[4]!];
    // Thin spaces become ordinary ones and empty cells vanish, so the string gives no hint of
    // where a cell ends.
    return situar(
      fila.filter(Boolean).join(" ").replaceAll("\u2009", " "),
      ultima + 5 - primera,
      primera,
      100 - 12 * i,
    );
  });
  const fin = anchos.reduce((suma, ancho) => suma + ancho + 2.8);
  const bajoLaCabecera = Array.from({ length: cabeceras }, (_, i) => 98 - 12 * i);
  // One rule on top, one under each header row and one at the foot. With a single header that
  // makes three, the fewest accepted as a table.
  const rayas = [110, ...bajoLaCabecera, 108 - 12 * filas.length].map((y) => ({ x: 0, fin, abajo: y, arriba: y }));
  return separarCeldasJuntas(trozos, { letras: letras.flat(), rayas }).map(({ str }) => str);
}

test("con las columnas tan juntas como las palabras, cada celda sigue siendo una", () => {
  const tablas = [
    [
      ["Grafo", "Nodos", "Aristas"],
      ["Murcia", "12\u2009430", "31\u2009002"],
      ["España", "2\u2009105\u2009331", "5\u2009210\u2009887"],
      ["Europa", "18\u2009010\u2009173", "42\u2009188\u2009664"],
    ],
    [
      ["Modelo", "Acierto", "Error"],
      ["Base", "0,71 ± 0,02", "0,29 ± 0,02"],
      ["Con memoria", "0,75 ± 0,01", "0,25 ± 0,01"],
      ["Entero", "0,81 ± 0,01", "0,19 ± 0,01"],
    ],
    [
      ["Método", "Tiempo total", "Memoria"],
      ["Pila", "12 ms", "3 GB"],
      ["Cola", "7 ms", "12 GB"],
      ["Montículo", "140 ms", "7 GB"],
    ],
    [
      ["N.º", "Pregunta", "Responde"],
      ["P1", "Es fácil de usar", "casi siempre"],
      ["P2", "Se entiende lo que hace", "nunca"],
      ["P3", "La volvería a usar", "a veces"],
    ],
    // La última palabra de una sola fila cae debajo de la última del nombre.
    [
      ["Día", "Plan\u2009final"],
      ["Lunes", "Ver"],
      ["Martes", "Ir a casa"],
      ["Jueves", "Oír"],
    ],
  ];
  for (const filas of tablas) {
    expect(pintar(filas)).toEqual(filas.flat().map((celda) => celda.replaceAll("\u2009", " ")));
  }
});

test("las palabras de un texto entre dos rayas no son celdas, aunque dejen algún hueco limpio", () => {
  // A single column, but its words are 3 points apart, enough to pass for a gap between cells.
  const filas = [["Aviso"], ["Sólo se puede"], ["Este día está"], ["Hoy, ya se ha"], ["Así que no lo"]];
  expect(pintar(filas)).toEqual(filas.flat());
});

test("lo que nombra varias columnas, encima de sus nombres y con su raya, no se reparte entre ellas", () => {
  // The second band is one line and the body is several, so the first band is left out of the
  // table and its piece comes back untouched.
  const filas = [
    ["T 3.", "", "", "", "Pilas"],
    ["k", "x1", "m", "n", "total"],
    ["5", "14", "2", "2", "11028"],
    ["6", "16", "5", "5", "11104"],
    ["7", "10", "6", "3", "11114"],
  ];
  expect(pintar(filas, 2)[0]).toBe("T 3. Pilas");
});

test("«Grupo A», encima de unos nombres, no se parte para que «A» vaya con la «Nota» de al lado", () => {
  const escribir = (str: string, x: number, i: number) => ({
    str,
    width: 5 * str.length,
    fontName: "f",
    transform: [10, 0, 0, 10, x, 100 - 12 * i],
  });
  const filas = [
    ["Grupo A", "Nota"],
    ["Marta", "8"],
    ["Luis", "6"],
    ["Sara", "9"],
  ] as const;
  // Names start at 0 and the second column ends at 70, whatever its length.
  const trozos = filas.flatMap(([nombre, nota], i) => [
    escribir(nombre, 0, i),
    escribir(nota, 70 - 5 * nota.length, i),
  ]);
  // The row number is recovered from the height: 88 gives row 1.
  const letras = trozos.flatMap(({ str, transform }) =>
    Array.from(str).flatMap((letra, j) =>
      letra === " " ? [] : [escribir(letra, transform[4]! + 5 * j, (100 - transform[5]!) / 12)],
    ),
  );
  const rayas = [110, 98, 60].map((y) => ({ x: -5, fin: 75, abajo: y, arriba: y }));
  // «A Nota» would end at 70 just as «Nota» does, so both ways of sharing out the header align
  // perfectly. What decides is the small extra cost, 0.1 at this size, of parting words that came
  // in the same piece.
  expect(separarCeldasJuntas(trozos, { letras, rayas }).map(({ str }) => str)).toEqual(filas.flat());
});
