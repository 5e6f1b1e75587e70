/*
 * Builds small PDF pages out of positioned pieces of text and checks the Markdown that comes back,
 * mostly to settle when aligned text is a table and when it is a list, a formula or stretched
 * prose. A piece gives its text, x and y, optionally followed by a size, a style and a cell
 * number; y grows upwards, so later rows have smaller values. Most tests go through leer, while
 * those that need ruled lines or several pages call situar and hand its lines to
 * paginaPdfAMarkdown or quitarRepetidas. Coordinates are the substance of these tests: where a
 * test works out a width it counts five units per character, so changing a word can move an edge
 * or a gap. The tests share no state and can run in any order.
 */
import { expect, test } from "vitest";
import type { LineaDePdf } from "../renglones/linea.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";
import { quitarRepetidas } from "./repetidas.ts";
import { leer, situar, type Trozo } from "./leerDePrueba.ts";

test("una tabla guarda sus columnas aunque una celda tenga varios renglones, y una lista no es una tabla", () => {
  // The two-line cell sits at 86 and 74, so its middle is 80, the height of Ribosoma. Neither half
  // shares a baseline with the name, and the row has to be put together from vertical closeness.
  const tabla: Trozo[] = [
    ["Orgánulo", 50, 100],
    ["Función", 150, 100],
    ["Ribosoma", 50, 80],
    ["Hace las", 150, 86],
    ["proteínas", 150, 74],
    ["Núcleo", 50, 60],
    ["Guarda el ADN", 150, 60],
  ];
  expect(leer(...tabla)).toBe(
    "| Orgánulo | Función |\n| --- | --- |\n| Ribosoma | Hace las proteínas |\n| Núcleo | Guarda el ADN |",
  );
  // Geometrically this is two columns, at 50 and 70, with two rows. Only the content of the first
  // column, a run of numbers, makes it a list, so alignment alone cannot be the test for a table.
  expect(leer(["1.", 50, 24], ["Membrana", 70, 24], ["2.", 50, 12], ["Núcleo", 70, 12])).toBe("1. Membrana\n2. Núcleo");
  // El punto de Word no dice nada, y «✓» y «✗», sí.
  for (const [una, otra, leidos] of [
    ["\uf0b7", "\uf0b7", "- Membrana\n- Núcleo"],
    ["✓", "✗", "- ✓ Membrana\n- ✗ Núcleo"],
  ] as const) {
    expect(leer([una, 50, 24], ["Membrana", 70, 24], [otra, 50, 12], ["Núcleo", 70, 12])).toBe(leidos);
  }
  // The same ✓ and ✗ that open list items just above are cell values here, because a name stands
  // before them and they line up at 110 and 150 in both rows.
  const comparan = ["Luz", "Agua"].flatMap((nombre, i): Trozo[] => [
    [nombre, 50, 24 - 12 * i],
    ["✓", 110, 24 - 12 * i],
    ["✗", 150, 24 - 12 * i],
  ]);
  expect(leer(...comparan)).toBe("| Luz | ✓ | ✗ |\n| --- | --- | --- |\n| Agua | ✓ | ✗ |");
});

test("las páginas de una palabra de un índice no son una tabla, aunque sus renglones estirados las pongan en columnas", () => {
  // Gives three rows of three page numbers, 308, 328 and 348 in the first, at x 50, 110 and 170.
  // The columns are perfectly regular, so the refusal has to come from what the pieces say: bare
  // numbers followed by commas.
  const paginas = [308, 368, 428].flatMap((pagina, i) =>
    [0, 20, 40].map((mas, j): Trozo => [`${pagina + mas},`, 50 + 60 * j, 100 - 12 * i]),
  );
  expect(leer(...paginas)).not.toContain("|");
});

test("en una cuenta, la raya de encima de un total no lo pone a dividir", () => {
  // Amounts are aligned on the right: 25 and 75 start at 120 and 100 starts at 115, so with five
  // units per character they all end at 130. The rows fall at 100, 86.5 and 73.
  const filas = ["Caja", "Bancos", "Total"].flatMap((nombre, i): Trozo[] => [
    [nombre, 50, 100 - 13.5 * i],
    [["25", "75", "100"][i]!, i === 2 ? 115 : 120, 100 - 13.5 * i],
  ]);
  // The rule lies at 82.3, between Bancos at 86.5 and Total at 73, and spans 114 to 130, just the
  // width of the amounts. That is also how a fraction bar looks, with 75 above and 100 below, so
  // the expected text checks that both stay as separate rows.
  const { markdown } = paginaPdfAMarkdown(
    situar(filas, [{ x: 114, fin: 130, abajo: 82.3, arriba: 82.3 }]),
    new Map(),
    null,
  );
  expect(markdown).toBe("| Caja | 25 |\n| --- | --- |\n| Bancos | 75 |\n| Total | 100 |");
});

test("dos fórmulas separadas por un hueco ancho no son las celdas de una tabla, ni una sola fórmula", () => {
  // Three rows have a second piece at x 150, which would be enough for a column by position. The
  // expected text joins two complete formulas with a semicolon, but uses a plain space after
  // Intervalo:, since a label and its value are one statement.
  const puntos: Trozo[] = [
    ["• s = ab", 50, 60],
    ["z = 2s", 150, 60],
    ["Media y dispersión", 48, 40],
    ["• A = B", 50, 20],
    ["A ∩ C = ∅", 150, 20],
    ["• Intervalo:", 50, 8],
    ["b ± 2c", 150, 8],
  ];
  expect(leer(...puntos)).toBe("- s = ab; z = 2s\n\nMedia y dispersión\n\n- A = B; A ∩ C = ∅\n- Intervalo: b ± 2c");
  // A condition that starts with ∀ belongs to the formula before it, so this pair is joined by a
  // space and not by the semicolon that separates independent formulas.
  expect(leer(["p(x) = y", 50, 20], ["∀i = 0, 1", 150, 20])).toBe("p(x) = y ∀i = 0, 1");
  // The bracket opens in the first piece and closes in the third, so the wide gaps lie inside one
  // vector. Two such vectors are stacked to offer aligned columns, and they must still come out as
  // two formulas.
  const vector = (nombre: string, y: number): Trozo[] => [
    [`${nombre} = [0.31`, 50, y],
    ["−1.26", 110, y],
    ["0.12]", 150, y],
  ];
  expect(leer(...vector("x", 44), ...vector("g", 20))).toBe("x = [0.31 −1.26 0.12]\n\ng = [0.31 −1.26 0.12]");
  // LaTeX aparta de su número el signo del segundo, como si lo restara del primero.
  const conSigno = (x: number) => leer(["x = [0.3", 50, 20], ["−", x, 20], ["1.2]", x + 7, 20]);
  // The first piece ends at 90 and the number starts 2 units after the sign. At 92 the gaps on
  // both sides are 2, so the sign is a subtraction and keeps its spaces; at 98 the left gap is 8
  // and at 110 it is 20, so the sign sticks to its number.
  expect([conSigno(92), conSigno(98), conSigno(110)]).toEqual(["x = [0.3 − 1.2]", "x = [0.3 −1.2]", "x = [0.3 −1.2]"]);
  expect(leer(["γ ≈ 2z", 50, 20], ["β ≈ w", 150, 20])).toBe("γ ≈ 2z; β ≈ w");
});

test("los casos de una función, cada uno detrás de su barra, no son las filas de una tabla", () => {
  // The bar is a real character of the page, in another style, repeated at x 50 with the cases at
  // 80.
  const casos = ["x = 1", "y = 2", "z = 3"].flatMap((caso, i): Trozo[] => [
    ["|", 50, 36 - 12 * i, 10, "f"],
    [caso, 80, 36 - 12 * i],
  ]);
  // The text itself contains bars, so looking for one would prove nothing; the dashes of a header
  // separator are what gives a Markdown table away.
  expect(leer(["fun x = 0", 50, 48], ...casos)).not.toContain("---");
});

test("los renglones justificados con pocas palabras no son las filas de una tabla", () => {
  // Justifies a phrase to a width of 250 by sharing the spare space between its words. The first
  // has 26 letters, 130 units, and six words, so its gaps are (250 − 130) / 5 = 24. The second
  // gets gaps of about 36.7 and the third of 41.25, as wide as those between columns. A phrase
  // needs at least two words, or the division is by zero.
  const estirar = (frase: string, y: number): Trozo[] => {
    const palabras = frase.split(" ");
    const hueco = (250 - 5 * palabras.join("").length) / (palabras.length - 1);
    return palabras.map((una, i) => [una, 50 + 5 * palabras.slice(0, i).join("").length + i * hueco, y]);
  };
  const frases = ["el pulso de los corredores baja", "comparado con quienes descansan", "un día entero y luego"];
  expect(leer(...frases.flatMap((frase, i) => estirar(frase, 36 - 12 * i)))).toBe(frases.join(" "));
});

test("la fila que llena todas sus columnas no es un renglón estirado", () => {
  // Counterpart of the justified lines: one-word pieces with wide gaps again, but these start at
  // the same four x positions in all three rows, which is what stretched prose does not do.
  const verbos = ["Presente amo amas ama", "Imperfecto amaba amabas sabía", "Futuro amaré amarás amará"].map((fila) =>
    fila.split(" "),
  );
  const filas = verbos.flatMap((fila, i): Trozo[] =>
    fila.map((texto, j) => [texto, [50, 112, 149, 191][j]!, 60 - 12 * i]),
  );
  // A string pattern makes replace change only the first line break, so the separator lands just
  // under the header and the remaining rows stay as they are.
  expect(leer(...filas)).toBe(
    `${verbos
      .map((fila) => `| ${fila.join(" | ")} |`)
      .join("\n")
      .replace("\n", "\n| --- | --- | --- | --- |\n")}`,
  );
});

test("una cuenta con su «=» y, debajo, su «≥» no es una tabla, y unos límites con su «≥» sí", () => {
  // Places the values in a fixed layout, names at 50 and values at 150, so the two checks below
  // differ only in the first value. The decision therefore rests on the symbols: = followed by ≥
  // reads as a calculation, while ≥ in both rows reads as a list of limits.
  const filas = (...valores: readonly string[]) =>
    leer(
      ...valores.flatMap((valor, i): Trozo[] => [
        [i ? "tramas" : "tensión", 50, 24 - 12 * i],
        [valor, 150, 24 - 12 * i],
      ]),
    );
  expect(filas("= 500 + 1", "≥ 251")).not.toContain("|");
  expect(filas("≥ 140", "≥ 251")).toContain("| tramas | ≥ 251 |");
});

test("«n» y «aₙ» con sus números debajo son una tabla, y el nombre de la segunda columna puede ir solo", () => {
  // The columns are very close: n ends at 55 and the next one starts at 67, a gap of 12. Numbers
  // under both headings are what supports reading this as a table.
  const numeros = ["n", "1", "2"].flatMap((n, i): Trozo[] => [
    [n, 50, 36 - 12 * i],
    [["s", "2", "2,667"][i]!, 67, 36 - 12 * i],
  ]);
  expect(leer(...numeros)).toBe("| n | s |\n| --- | --- |\n| 1 | 2 |\n| 2 | 2,667 |");
  const puntos: Trozo[] = [
    ["Puntos", 200, 36],
    ["Sube el examen", 50, 24],
    ["0,5 puntos", 200, 24],
    ["Hace una página", 50, 12],
    ["0,4 puntos", 200, 12],
  ];
  // With nothing above the first column, its header cell must come out empty. Dropping it would
  // move Puntos over the names.
  expect(leer(...puntos)).toMatch(/^\|  \| Puntos \|\n/);
});

test("una fórmula en letra menor sigue en su celda, y el final de un texto largo no es de la columna de al lado", () => {
  // Two pieces break the column edges on purpose. The small formula starts at 128, left of its
  // column at 150, and belongs to the cell above it. The 31 characters of the last text run from
  // 150 to 305, past the third column at 290, yet they stay in the second and leave the third
  // empty.
  const filas: Trozo[] = [
    ["Orgánulo", 50, 90],
    ["Función", 160, 90],
    ["Vegetal", 290, 90],
    ["Cloroplasto", 50, 70],
    ["Fotosíntesis:", 150, 70],
    ["6CO2+6H2O → C6H12O6+6O2", 128, 54, 6],
    ["Sí", 290, 70],
    ["Centríolo", 50, 38],
    ["Ayuda a que se divida la célula", 150, 38],
  ];
  expect(
    leer(...filas)
      .split("\n")
      .slice(2),
  ).toEqual([
    "| Cloroplasto | Fotosíntesis: 6CO2+6H2O → C6H12O6+6O2 | Sí |",
    "| Centríolo | Ayuda a que se divida la célula |  |",
  ]);
});

test("el título de dos columnas no corre las celdas de las filas a las que les falta una", () => {
  // The heading starts at 147, between the columns at 120 and 190, and covers both, so it is
  // repeated over each. The row for invt has nothing at 120, and its text at 190 must keep an
  // empty cell before it instead of sliding left.
  const filas: Trozo[] = [
    ["Función", 50, 100],
    ["Descripciones", 147, 100],
    ["invchisq", 50, 80],
    ["de Lancaster", 120, 80],
    ["ji cuadrado", 190, 80],
    ["invt", 50, 60],
    ["t inversa", 190, 60],
    ["sumlog", 50, 40],
    ["de Fisher", 120, 40],
    ["ji cuadrado", 190, 40],
  ];
  expect(leer(...filas)).toBe(
    "| Función | Descripciones | Descripciones |\n| --- | --- | --- |\n" +
      "| invchisq | de Lancaster | ji cuadrado |\n| invt |  | t inversa |\n| sumlog | de Fisher | ji cuadrado |",
  );
});

test("los términos con su explicación detrás no son una tabla, y una celda justificada no se parte por un punto", () => {
  // Each explanation begins 8 units after its own term ends: 85 to 93 in one case and 110 to 118
  // in the other. The start follows the length of the term, so there is no shared column edge.
  const definiciones: Trozo[] = [
    ["salida:", 50, 100],
    ["lo que escribe", 93, 100],
    ["control.txt:", 50, 80],
    ["cuántas veces sale cada", 118, 80],
    ["uno de ellos", 70, 68],
  ];
  expect(leer(...definiciones)).not.toContain("|");
  // Si los renglones llegan al margen, sus finales parecen los de una columna.
  const conFormulas: Trozo[] = [
    ["Suceso igual:", 50, 100],
    ["Diremos que A = B si tienen lo mismo", 125, 100],
    ["Suceso contrario:", 50, 80],
    ["El que no tiene nada de A: B = E", 145, 80],
    ["Suceso distinto:", 50, 60],
    ["El que no tiene lo mismo que otro", 140, 60],
  ];
  expect(leer(...conFormulas)).not.toContain("|");
  // The first sentence ends at 260 and the next starts at 275, a gap of 15 right after a full
  // stop. Nothing in the other row starts at 275, and the text goes on at 170 below, so all three
  // pieces are one cell.
  const parametros: Trozo[] = [
    ["clase", 50, 100],
    ["texto", 110, 100],
    ["La clase que sale.", 170, 100],
    ["Puede ser", 275, 100],
    ["una de las dos que siguen.", 170, 88],
    ["nombre", 50, 68],
    ["texto", 110, 68],
    ["El que lleva.", 170, 68],
  ];
  expect(leer(...parametros).split("\n")[0]).toBe(
    "| clase | texto | La clase que sale. Puede ser una de las dos que siguen. |",
  );
  // Here the stretched gap has no full stop: 31 de ends at 225 and diciembre, starts at 246. The
  // year then wraps to 200 on the next line, and it has to rejoin its date before the text of the
  // last column.
  const fechas: Trozo[] = [
    ["d:2002", 50, 100],
    ["1 de enero", 110, 100],
    ["31 de", 200, 100],
    ["diciembre,", 246, 100],
    ["2002", 200, 88],
    ["el año entero", 320, 100],
    ["d:mar", 50, 74],
    ["1 de marzo", 110, 74],
    ["31 de marzo", 200, 74],
    ["un mes", 320, 74],
  ];
  expect(leer(...fechas).split("\n")[0]).toBe("| d:2002 | 1 de enero | 31 de diciembre, 2002 | el año entero |");
});

test("en una división de Ruffini, la raíz va en su columna, y las fórmulas de debajo no son de la tabla", () => {
  const ruffini = [
    ["", "1", "−6", "11", "−6"],
    ["3", "", "3", "−9", "6"],
    ["", "1", "−3", "2", "0"],
  ];
  // Subtracting five units per character puts the right edge of column j at 60 + 20j, so −6 in
  // column 2 starts at 90 and ends at 100. Empty strings produce no piece at all; the expected
  // empty cells have to be deduced from the gaps.
  const escrita = ruffini.flatMap((fila, i) =>
    fila.flatMap((texto, j): Trozo[] => (texto ? [[texto, 60 + 20 * j - 5 * texto.length, 60 - 12 * i]] : [])),
  );
  // The two formulas are 28 units below the last row, while the rows are 12 apart, and they come
  // out as a paragraph joined by a semicolon.
  const formulas: Trozo[] = [
    ["P(0) = 6", 50, 8],
    ["P(1) = 0", 120, 8],
  ];
  const filas = ruffini.map((fila) => `| ${fila.join(" | ")} |`);
  expect(leer(...escrita, ...formulas)).toBe(
    [filas[0], "| --- | --- | --- | --- | --- |", ...filas.slice(1)].join("\n") + "\n\nP(0) = 6; P(1) = 0",
  );
});

test("la última fila, con sólo su nombre para rellenarla, es de la tabla", () => {
  const filas: Trozo[] = [100, 80, 60].flatMap((y, i): Trozo[] => [
    [["Pregunta", "Puntos", "Peso"][i]!, 50, y],
    [`${i + 1}`, 130, y],
    [`${i + 4}`, 180, y],
  ]);
  // Nota keeps the 20-unit step of the rows above and joins the table with two empty cells. The
  // closing sentence is 30 units further down and starts its own paragraph.
  const leida = leer(...filas, ["Nota", 50, 40], ["Suerte a todos.", 50, 10]);
  expect(leida.split("\n").slice(3)).toEqual(["| Peso | 3 | 6 |", "| Nota |  |  |", "", "Suerte a todos."]);
  // Bold type on a lone name must not turn it into a heading outside the table.
  expect(leer(...filas, ["Total", 50, 40, 10, "negrita"])).toContain("| Total |  |  |");
});

test("el nombre de la primera columna puede empezar en el renglón de encima de los demás", () => {
  const cuerpo: Trozo[] = [
    ["Indefinido", 50, 60],
    ["Sin límite", 130, 60],
    ["Temporal", 50, 40],
    ["Seis meses", 130, 40],
  ];
  const leido = "| Indefinido | Sin límite |\n| Temporal | Seis meses |";
  // Only the second half of the first heading shares a baseline with Duración. The half at 92 has
  // no neighbour, so it could be taken for a line of text above the table.
  expect(leer(["Tipo y clase", 50, 92], ["de contrato", 50, 80], ["Duración", 130, 80], ...cuerpo)).toBe(
    `| Tipo y clase de contrato | Duración |\n| --- | --- |\n${leido}`,
  );
});

test("un nombre que llega a la columna de al lado, o que parece un número romano, no se sale de su tabla", () => {
  const filas = [
    ["abrir", "Abre lo que se elija."],
    ["guardar_con_otro_nombre", "Guarda una copia en la misma carpeta, sin cerrar el original."],
    ["deshacer_todo_a_mano", "Vuelve a lo que había."],
    ["cc", "Copia lo elegido."],
    ["cerrar", "Cierra sin guardar."],
  ] as const;
  // The name in the second row has 23 characters and runs from 50 to 165, beyond the column start
  // at 156. Its description is also 0.2 lower, so pieces of one row cannot be required to have
  // exactly the same y.
  const trozos = filas.flatMap(([orden, hace], i): Trozo[] => [
    [orden, 50, 100 - 14 * i],
    [hace, 156, 100 - 14 * i - (i === 1 ? 0.2 : 0)],
  ]);
  const tabla = filas.map((fila) => `| ${fila.join(" | ")} |`);
  expect(leer(...trozos)).toBe([tabla[0], "| --- | --- |", ...tabla.slice(1)].join("\n"));

  // En medio de la fila, lo que hay debajo de la columna siguiente, sin nada delante, también dice dónde empieza.
  const llamadas = leer(
    ...(["Abrir", "abrir_todo", "buscar_los_aparatos", "cargar"] as const).map((texto, i): Trozo => {
      return [texto, [50, 120, 200, 299][i]!, 100];
    }),
    ["contar", 299, 88],
    ["elegir", 299, 76],
    ["Cerrar", 50, 62],
    ["cerrar_todo", 120, 62],
    ["soltar", 200, 62],
    ["parar", 299, 62],
  );
  // The third piece ends at 295 and the fourth starts at 299, which is narrower than a space at
  // five units per character. The lines at 299 underneath, with nothing to their left, show that a
  // column begins there.
  expect(llamadas.split("\n")[0]).toBe("| Abrir | abrir_todo | buscar_los_aparatos | cargar contar elegir |");

  const siglas = [
    ["RA", "Radar"],
    ["LC", "Loran C"],
    ["SD", "Sonda"],
  ] as const;
  const apretados = siglas.flatMap(([sigla, nombre], i): Trozo[] => [
    [sigla, 50, 100 - 14 * i],
    [nombre, 80, 100 - 14 * i],
  ]);
  // LC consists only of letters that also serve as Roman numerals, yet it has to stay a name in
  // the first column and not become the marker of a list item.
  expect(leer(...apretados)).toBe("| RA | Radar |\n| --- | --- |\n| LC | Loran C |\n| SD | Sonda |");
});

test("el último renglón de una celda no abre otra columna por el hueco de un punto o de una viñeta", () => {
  // Keeps the cell under test between a first row and a known last one, so the only thing that
  // varies is the lines inside it.
  const leerCelda = (...renglones: readonly Trozo[]) =>
    leer(["Suma", 50, 100], ...renglones, ["Resta", 50, 60], ["Quita lo que se diga.", 150, 60]);
  const tabla = (texto: string) => `| Suma | ${texto} |\n| --- | --- |\n| Resta | Quita lo que se diga. |`;
  const [larga, corta, final] = [
    "Junta en uno los dos números que se le den, sea cual sea",
    "Si hay más, sigue.",
    "Si sólo hay uno, lo deja como está.",
  ] as const;
  // Moves the last sentence so that it ends where the long line does. With 56 and 35 characters it
  // starts at 150 + 5 × 21 = 255 and ends at 430. The short sentence before it ends at 240, which
  // leaves a gap of 15 that must not open a third column.
  const hastaElBorde = 150 + 5 * (larga.length - final.length);
  expect(leerCelda([larga, 150, 100], [corta, 150, 88], [final, hastaElBorde, 88], ["Nunca falla.", 150, 76])).toBe(
    tabla(`${larga} ${corta} ${final} Nunca falla.`),
  );
  // Bullets inside a cell are kept as characters: a Markdown list does not fit in a table row, and
  // a column made only of bullets would split the cell.
  expect(leerCelda(["•", 150, 100], ["Números", 165, 100], ["•", 150, 88], ["Listas", 165, 88])).toBe(
    tabla("• Números • Listas"),
  );
  // Lo que no cabe puede seguir debajo del nombre, con sangría.
  expect(leerCelda([larga, 150, 100], ["su signo, y también los que vayan detrás", 60, 88])).toBe(
    tabla(`${larga} su signo, y también los que vayan detrás`),
  );
});

test("dos teclas con lo que hace cada una son dos filas, por juntas que vayan, y dos frases seguidas, una celda", () => {
  // Cuts off the header, its separator and the last row, leaving just the rows made from the
  // pieces in between. The fixed rows around them supply the two columns.
  const filas = (...deEnMedio: readonly Trozo[]) =>
    leer(
      ["Tecla", 50, 100],
      ["Para qué", 150, 100],
      ...deEnMedio,
      ["Mayús", 50, 56],
      ["Escribe en mayúsculas lo que se teclee", 150, 56],
    )
      .split("\n")
      .slice(2, -1);
  expect(
    filas(
      ["Inicio", 50, 82],
      ["Fin", 50, 70],
      ["Va al principio del texto", 150, 82],
      ["Va al final del texto", 150, 70],
    ),
  ).toEqual(["| Inicio | Va al principio del texto |", "| Fin | Va al final del texto |"]);
  // Same positions as the case before, 82 and 70 in both columns, but one row is expected instead
  // of two. The words decide: two full sentences about a short and a long option form one entry.
  expect(
    filas(
      ["-l", 50, 82],
      ["--lista", 50, 70],
      ["Dice cuáles hay en la carpeta.", 150, 82],
      ["No los dice si no se pide.", 150, 70],
    ),
  ).toEqual(["| -l --lista | Dice cuáles hay en la carpeta. No los dice si no se pide. |"]);
  // The gap before the second piece is 10 for the first phrase and 5 for the second. The quoted
  // one checks that a full stop still ends a sentence when a closing quotation mark follows it.
  for (const frase of ["Cierra la ventana.", "Cierra «la actual.»"]) {
    expect(filas(["Esc", 50, 78], [frase, 150, 78], ["Si es la última, acaba", 250, 78])).toEqual([
      `| Esc | ${frase} Si es la última, acaba |`,
    ]);
  }
});

test("las columnas que se tocan se separan si el documento dice sus celdas, y un título no entra en la tabla de encima", () => {
  // The last number says which cell the piece belongs to. It is needed because nosotros ends at
  // 90, exactly where cantamos starts, so there is no gap to go by. Cell 4 appears on two lines,
  // which must be merged.
  const celda = (texto: string, x: number, y: number, cual: number): Trozo => [texto, x, y, 10, "", cual];
  const verbos = [
    celda("nosotros", 50, 60, 1),
    celda("cantamos", 90, 60, 2),
    celda("vosotros", 50, 48, 3),
    celda("cantáis y", 90, 48, 4),
    celda("reís", 90, 36, 4),
  ];
  const tabla = "| nosotros | cantamos |\n| --- | --- |\n| vosotros | cantáis y reís |";
  expect(leer(...verbos, ["Verbos en pasado", 50, 20])).toBe(`${tabla}\n\nVerbos en pasado`);

  // Both tables use the same two columns, so position alone would join them. Comida, larger and
  // alone between them, has to end the first table and leave the second with its own header.
  const sueltas: Trozo[] = [
    ["Pez", 50, 84],
    ["fish", 150, 84],
    ["Gato", 50, 72],
    ["cat", 150, 72],
    ["Comida", 50, 50, 14],
    ["Pan", 50, 34],
    ["bread", 150, 34],
    ["Sal", 50, 22],
    ["salt", 150, 22],
  ];
  expect(leer(...sueltas).split("\n\n")).toEqual([
    "| Pez | fish |\n| --- | --- |\n| Gato | cat |",
    "Comida",
    "| Pan | bread |\n| --- | --- |\n| Sal | salt |",
  ]);
});

test("las celdas pegadas de una tabla apretada se separan si caen alineadas, y un rótulo ancho no se parte", () => {
  const fila = (y: number, ...textos: readonly string[]): Trozo[] =>
    textos.flatMap((texto, i): Trozo[] => (texto ? [[texto, 50 + 60 * i, y]] : []));
  // Columns start at 50, 110 and 170. In the joined piece Vegetariano 5,20 the price begins at
  // character 12, so at 50 + 60 = 110, right on the second column, and it can be split there. The
  // long text of the last row runs from 110 to 205 with no break at 170, so it is repeated in both
  // columns.
  const precios: Trozo[] = [
    ["Menú", 50, 60],
    ["Lunes      Martes", 110, 60],
    ...fila(48, "Básico", "4,50", "4,80"),
    ["Vegetariano 5,20", 50, 36],
    ["5,40", 170, 36],
    ...fila(24, "Sin gluten", "6,00", "6,20"),
    ...fila(12, "Infantil", "Pregunta en tu cole"),
  ];
  expect(
    leer(...precios)
      .split("\n")
      .slice(2),
  ).toEqual([
    "| Básico | 4,50 | 4,80 |",
    "| Vegetariano | 5,20 | 5,40 |",
    "| Sin gluten | 6,00 | 6,20 |",
    "| Infantil | Pregunta en tu cole | Pregunta en tu cole |",
  ]);
});

test("de unas diapositivas quedan las enteras, sin el menú de su lado, y de una tabla o de las copias de un examen no falta nada", () => {
  const paginas = (cuantas: number, trozos: (i: number) => Trozo[]) =>
    Array.from({ length: cuantas }, (_, i) => situar(trozos(i)));
  // Turns each page into one string. A page with everything removed gives an empty string and
  // keeps its place, so the results can be read by page number.
  const textos = (unas: readonly (readonly LineaDePdf[])[]) =>
    quitarRepetidas(unas, 10).map((lineas) => lineas.map(({ texto }) => texto).join(" "));

  const pasos = ["Mitosis", "Profase", "Metafase"];
  const porPasos = paginas(3, (i) => pasos.slice(0, i + 1).map((texto, j) => [texto, 50, 100 - 30 * j]));
  // Page by page the content grows by one word, so the earlier pages are contained in the last one
  // and only that one survives.
  expect(textos(porPasos)).toEqual(["", "", "Mitosis Profase Metafase"]);
  // Con uno solo no se sabe si el punto dibujado es de una lista.
  const alPrimero = [
    situar([["Mitosis", 60, 100]]),
    situar([
      ["• Mitosis", 50, 100],
      ["• Meiosis", 50, 88],
    ]),
  ];
  // The bullet and its space take ten units, so Mitosis starts at 60 on both pages. The first page
  // counts as repeated even though its text lacks the bullet.
  expect(textos(alPrimero)).toEqual(["", "• Mitosis • Meiosis"]);

  // Lo centrado sube cuando aparece algo debajo.
  const centrados = paginas(2, (i) => [
    ["Mitosis", 50, 200],
    ["Profase", 50, 100 + 6 * i],
    ["Metafase", 50, 88 + 6 * i],
    ...(i ? [["Fin", 50, 70] as const] : []),
  ]);
  // The two lower lines rise 6 units when Fin appears, while the title stays put. Comparing pages
  // by exact position would keep the first one.
  expect(textos(centrados)).toEqual(["", "Mitosis Profase Metafase Fin"]);
  const crece = paginas(2, (i) => [
    ["Tiempos", 50, 200],
    [i ? "¿Cuál llega antes? La moto." : "¿Cuál llega antes?", 50, 100],
  ]);
  // A page can also be an earlier step when one of its lines is only the beginning of the same
  // line on the next.
  expect(textos(crece)).toEqual(["", "Tiempos ¿Cuál llega antes? La moto."]);
  const conPie = paginas(5, (i) => [
    [`La diapositiva número ${i} con su texto`, 50, 60],
    ["UCA", 90, 20, 5],
  ]);
  // A small footer is kept on its first page, so the information is not lost, and dropped from the
  // other four.
  expect(textos(conPie).map((texto) => texto.endsWith("UCA"))).toEqual([true, false, false, false, false]);

  const conMenu = paginas(8, (i) => [
    ["Otro", 10, 90],
    ["Uno", 10, 60],
    ["Dos", 10, 48],
    ["•", 70, 55],
    [`La diapositiva número ${i} con su texto`, 100, 55],
    ["Fin", 10, 20],
  ]);
  // The bullet is repeated on all eight pages just like the menu, but it shares the baseline of
  // the text at 55 and belongs to it. It must survive while the four menu entries at x 10 go,
  // including the two just above and below that height.
  expect(textos(conMenu)[3]).toBe("• La diapositiva número 3 con su texto");
  // El título de todas, a un lado y en muy pequeño, ya lo dice la portada.
  const conTitulo = paginas(8, (i) => [
    ["animal", 10, 90, 5],
    [i ? `La diapositiva número ${i} con su texto` : "La célula animal", 100, 55],
  ]);
  expect(textos(conTitulo)[0]).toBe("La célula animal");
  // «Argumentos:» es de lo que lleva debajo.
  const manual = paginas(8, (i) => [
    [`Función ${"abcdefgh"[i]}`, 50, 95],
    ["Argumentos:", 50, 83],
    [`El dato ${"abcdefgh"[i]}`, 50, 71],
  ]);
  expect(textos(manual)[3]).toBe("Función d Argumentos: El dato d");
  // En pocas, sólo si es una barra: en una ficha, lo que se repite va delante de cada dato.
  const apartados = ["Mitosis", "Profase", "Metafase", "Anafase", "Telofase"];
  const conBarra = (x: number, baja: number) =>
    paginas(4, (i) =>
      apartados.flatMap((texto, j): Trozo[] => [
        [texto, 300, 90 - 12 * j],
        [`Dato ${i}${j}`, x, 90 - 12 * j - baja],
      ]),
    );
  // The repeated names stand to the right of the data and 5 units off their baselines, so they act
  // as a side bar and go. In the next check they come before the data, only 1 unit off, and are
  // kept as labels.
  expect(textos(conBarra(10, 5))[3]).toBe("Dato 30 Dato 31 Dato 32 Dato 33 Dato 34");
  expect(textos(conBarra(400, 1))[3]).toContain("Profase");
  // From page 5 on, the menu opens two more entries, which pushes Dos from 81 down to 63 and Tres
  // from 72 to 54. The menu must still be recognised after moving. The new entries stay on page 5,
  // where they first appear, and go from pages 6 and 7.
  const abierto = (i: number) => ["Uno", ...(i > 4 ? ["Su parte", "La otra"] : []), "Dos", "Tres"];
  const queSeAbre = paginas(8, (i) => [
    ...abierto(i).map((texto, j): Trozo => [texto, 300, 90 - 9 * j, 5]),
    [`La diapositiva número ${i} con su texto`, 10, 40],
  ]);
  expect(textos(queSeAbre).slice(5)).toEqual([
    "Su parte La otra La diapositiva número 5 con su texto",
    "La diapositiva número 6 con su texto",
    "La diapositiva número 7 con su texto",
  ]);

  const tablas = paginas(8, (i) => [
    [`Mes ${i}`, 10, 90],
    ["2025", 100, 90],
    ["2026", 150, 90],
    ["1", 10, 78],
    [`${10 + i}`, 100, 78],
    [`${20 + i}`, 150, 78],
    ["2", 10, 66],
    [`${30 + i}`, 100, 66],
    [`${40 + i}`, 150, 66],
  ]);
  // The years and row numbers are identical on all eight pages, but they name the figures beside
  // and below them. Removing them would leave numbers without meaning.
  expect(textos(tablas)[3]).toBe("Mes 3 2025 2026 1 13 23 2 33 43");

  const copias = paginas(8, (i) => [
    [`Alumno ${i}`, 50, 100],
    ["1. Deriva la función", 50, 88],
    ["2. Integra la función", 50, 76],
    [`Modelo ${i}`, 50, 64],
  ]);
  expect(textos(copias)[7]).toBe("Alumno 7 1. Deriva la función 2. Integra la función Modelo 7");
  // En unas fichas, las mismas preguntas pueden ir encima, entre lo que cambia o al final.
  const deCadaFicha = ["¿Quién habla?", "Resume lo que pasa en el texto.", "¿Te ha gustado?"] as const;
  // Runs with three pages and with eight, because the number of pages affects how repetition is
  // judged and the questions have to survive in both cases.
  for (const cuantas of [3, 8]) {
    const fichas = paginas(cuantas, (i) => [
      [deCadaFicha[0], 50, 780],
      [`Texto ${"abcdefgh"[i]} de la lectura, que es largo`, 50, 740],
      [deCadaFicha[1], 50, 700],
      [`Otro texto ${"abcdefgh"[i]} de la misma lectura`, 50, 660],
      [deCadaFicha[2], 50, 620],
    ]);
    for (const suyo of deCadaFicha) expect(textos(fichas)[2]).toContain(suyo);
  }
});

test("dos nombres muy juntos en la cabecera no unen sus columnas", () => {
  // In the header, tamaño ends at 150 and descripción starts at 157, a gap of 7. In the rows below
  // the gap is at least 17, so the column edge has to be taken from them.
  const paquetes: Trozo[] = [
    ["paquete", 50, 36],
    ["tamaño", 120, 36],
    ["descripción", 157, 36],
    ["mc", 50, 24],
    ["1482", 120, 24],
    ["Un gestor de ficheros a pantalla completa", 157, 24],
    ["vim", 50, 12],
    ["20", 120, 12],
    ["Un editor de texto para los que programan", 157, 12],
  ];
  expect(leer(...paquetes).split("\n")[0]).toBe("| paquete | tamaño | descripción |");
});

test("una tabla con filas sin rellenar es una sola", () => {
  const organulos = ["Núcleo", "Ribosoma", "Lisosoma", "Vacuola", "Mitocondria", "Cloroplasto", "Membrana"];
  // Only the first and last of the seven names have a second cell. The five lines in between could
  // pass for plain text and break the table in two; nine output lines mean a header, a separator
  // and all seven rows.
  const tabla = organulos.flatMap((nombre, i): Trozo[] => {
    const suya: Trozo = [nombre, 50, 90 - 12 * i];
    return i === 0 || i === 6 ? [suya, ["La protege", 180, 90 - 12 * i]] : [suya];
  });
  const leida = leer(["Orgánulo", 50, 102], ["Función", 180, 102], ...tabla).split("\n");
  expect(leida).toHaveLength(9);
  expect(leida[4]).toBe("| Lisosoma |  |");
});

test("«Año:» es el nombre de una fila, y no la letra de un apartado", () => {
  // A short word with a colon at the start of a line resembles a list marker, and this one is on
  // the last row, where losing it would cut the table short without leaving a gap.
  const ficha = [
    ["Autor:", "Miguel Delibes"],
    ["Género:", "Novela"],
    ["Año:", "1950"],
  ].flatMap((fila, i) => fila.map((texto, j): Trozo => [texto, 50 + 60 * j, 60 - 12 * i]));
  expect(
    leer(...ficha)
      .split("\n")
      .at(-1),
  ).toBe("| Año: | 1950 |");
});

test("el hueco de una fórmula no parte en dos la columna de una tabla de derivadas", () => {
  const filas = [
    ["Función", "Derivada"],
    ["sen(2x + 1)", "2 cos(2x + 1)"],
    ["cos(2x + 1)", "−2 sen(2x + 1)"],
    ["tan(3x + 5)", "3 + 3 tan²(3x + 5)"],
  ].flatMap(([funcion, derivada], i): Trozo[] => [
    [funcion!, 50, 60 - 12 * i],
    [derivada!, 150, 60 - 12 * i],
  ]);
  // The last derivative arrives as two pieces, at 150 and 170, with a gap of 15. None of the rows
  // above has anything starting at 170, so both pieces stay in the second column.
  const tabla = leer(...filas, ["√x", 50, 12], ["1", 150, 12], ["2√x", 170, 12]).split("\n");
  expect(tabla[3]).toBe("| cos(2x + 1) | −2 sen(2x + 1) |");
  expect(tabla.at(-1)).toBe("| √x | 1 2√x |");
});

test("dos recuadros con su lista, uno al lado de otro encima de un pie en varias partes, no son una tabla", () => {
  // The titles share a baseline and the bullets nearly do, at 151.6 and 152.5 for example, so the
  // boxes look like rows of two cells. The wrapped lines and the footer in three parts add more
  // false alignment.
  const trozos: Trozo[] = [
    ["AG · Audio Gateway", 10, 168, 12],
    ["• Smartphone o módulo telefónico del coche.", 20, 151.6, 8],
    ["• Stack clásico completo; rol HFP AG y servidor", 20, 138.2, 8],
    ["• Encamina la voz entre el módem celular y el", 20, 124.7, 8],
    ["Bluetooth.", 30, 115.3, 8],
    ["• Normalmente maestro de la piconet.", 20, 101.8, 8],
    ["HF · Hands-Free", 235.4, 168, 12],
    ["• Kit de coche o auricular.", 245.7, 152.5, 8],
    ["• Rol HFP HF; HSP como respaldo.", 245.7, 139, 8],
    ["• Micrófono, altavoz, cancelación de eco/ruido y", 245.7, 125.6, 8],
    ["botones.", 255.4, 116.1, 8],
    ["• Normalmente esclavo; puede haber varios HF por", 245.7, 102.7, 8],
    ["AG.", 255.4, 93.2, 8],
    ["Perfiles comunes: GAP · SDP · SPP · HFP", 61, 68.1, 8],
    ["—", 223.9, 68.1, 8],
    ["Opcionales: PBAP · MAP · A2DP/AVRCP", 240.8, 68.1, 8],
  ];
  expect(leer(...trozos)).not.toContain("|");
  // Items a to c and d to f have exactly the same heights in both columns, and the reactions below
  // repeat the pattern. The lettered markers show that these are two lists side by side.
  const compuestos: Trozo[] = [
    ["a) CH3 – CH2 – CHO", 50, 736],
    ["b) ácido butanoico", 50, 724],
    ["c) CH3 – CO – CH3", 50, 712],
    ["d) but-2-eno", 250, 736],
    ["e) Ca(NO3)2", 250, 724],
    ["f) óxido de cromo", 250, 712],
    ["CaCO3 ⟶ CaO + CO2", 60, 690],
    ["SO4 + Ba ⟶ BaSO4", 250, 690],
  ];
  expect(leer(...compuestos)).not.toContain("|");
  // Numerals are aligned on the right, so their starts drift from 160 to 156.5 and 153.3, and iv
  // and v share baselines with i and iii. The block repeats three times, which makes its false
  // columns look regular.
  const apartados = ["1.", "2.", "3."].flatMap((numero, i): Trozo[] => [
    [numero, 137, 658.4 - 52 * i],
    ["i) 1 ∈ A Verdadero.", 160, 658.4 - 52 * i],
    ["ii) {1} ⊆ A Verdadero.", 156.5, 644.4 - 52 * i],
    ["iii) {2, 1} ⊆ A Verdadero.", 153.3, 630.4 - 52 * i],
    ["iv) {1, 3} ∈ A Falso.", 318, 658.4 - 52 * i],
    ["v) {2} ∈ A Falso.", 321, 630.4 - 52 * i],
  ]);
  expect(leer(...apartados)).not.toContain("|");
});

test("la composición «◦», sola al final de su frase, no es la viñeta de un punto vacío", () => {
  // Here ◦ is followed by a full stop and finishes the sentence above; in the next check it is the
  // symbol being defined. Treating either as a bullet would delete part of the mathematics.
  expect(leer(["3. Una composición de morfismos", 50, 712], ["◦.", 64, 700])).toContain("◦.");
  expect(leer(["con una operación", 50, 712], ["◦ : G × G → G", 50, 700])).not.toContain("- :");
});

test("cada apartado con su número romano va en su renglón, también tras una fórmula", () => {
  const renglones = [
    "i) Luego, A ∩ B es igual a lo que se pedía:",
    "{1, −2, 7, 3} ∩ {1, 3, 10} = {1, 3}",
    "ii) A ∩ C = {1}",
  ];
  expect(
    leer(...renglones.map((texto, i): Trozo => [texto, 50, 700 - 12 * i]))
      .split("\n")
      .at(-1),
  ).toBe("ii) A ∩ C = {1}");
});

test("una tabla de mil números, todos entre rayas, se lee en un momento", () => {
  // The expression for y is the integer part of i / 20 written without rounding: for i = 45 it
  // gives 2.25 − 0.25 = 2, so the number sits at x 150 and y 676. That makes 50 rows of 20.
  const celdas = Array.from({ length: 1000 }, (_, i): Trozo => [
    String(i),
    50 + 20 * (i % 20),
    700 - 12 * (i / 20 - (i % 20) / 20),
  ]);
  // Fifty rows need 51 rules to be closed above and below. The first is at 709, over the row at
  // 700, and the next at 697, under it.
  const rayas = Array.from({ length: 51 }, (_, i) => ({
    x: 48,
    fin: 450,
    abajo: 709 - 12 * i,
    arriba: 709.4 - 12 * i,
  }));
  // Counting words checks that no number was lost or glued to its neighbour. The time limit in
  // milliseconds is part of the test: work that grows too fast with the number of pieces and rules
  // would exceed it.
  expect(situar(celdas, rayas).flatMap(({ texto }) => texto.split(" "))).toHaveLength(1000);
}, 20_000);

test("en una lista con un solo apartado en cada punto, los números y las letras no son columnas", () => {
  const punto = (marca: string, x: number, texto: string, y: number): readonly Trozo[] => [
    [marca, x, y, 12],
    [texto, x + 24, y, 12],
  ];
  // Points and subpoints alternate, with markers at 84 and 120 and texts at 108 and 144, so four
  // column starts repeat at a regular step. The marker is also passed as the message, to tell
  // which of the four failed.
  for (const marca of ["–", "o", "a.", "a)"]) {
    const leido = leer(
      ...punto("3.", 84, "1792: Abolición de la monarquía", 208),
      ...punto(marca, 120, "Proclamación de la República", 192),
      ...punto("4.", 84, "1793: Ejecución de Luis XVI", 176),
      ...punto(marca, 120, "Guillotina en la plaza", 160),
      ...punto("5.", 84, "1794: El Terror", 144),
      ...punto(marca, 120, "Robespierre y el Comité", 128),
    );
    expect(leido, marca).not.toContain("|");
  }
});

test("unos puntos que llevan a dos cifras o más son de una tabla; a una sola, de un índice", () => {
  // The dots fill the name up to a constant 41 characters, so the leader ends at 205 on each row
  // and the figures start at 230. Only the number of figures differs between the two uses.
  const fila = (nombre: string, y: number, ...cifras: readonly string[]): readonly Trozo[] => [
    [`${nombre} ${".".repeat(40 - nombre.length)}`, 0, y],
    ...cifras.map((cifra, i): Trozo => [cifra, 230 + 50 * i, y]),
  ];
  const leido = leer(...fila("Ventas", 100, "1.200", "1.500"), ...fila("Compras", 88, "800", "750"));
  expect(leido).toBe("| Ventas | 1.200 | 1.500 |\n| --- | --- | --- |\n| Compras | 800 | 750 |");
  expect(leer(...fila("La célula", 100, "12"), ...fila("Los tejidos", 88, "15"))).not.toContain("|");
  const regla = (y: number, ...celdas: readonly string[]) =>
    celdas.map((texto, i): Trozo => [texto, [0, 70, 120][i]!, y]);
  const gramatica = leer(
    ...regla(100, "orden", "o", "valor"),
    ...regla(88, "lista", "o", "......"),
    ...regla(76, "final", "o", "nada"),
  );
  // Six dots alone in a cell are its content, not a leader towards a number, so they must not be
  // stripped. The pattern accepts four or more and does not depend on the exact count.
  expect(gramatica, "lo que dice una celda").toMatch(/\| lista \| o \| \.{4,} \|/);
});

test("«Plural», en medio de dos columnas, es de las dos aunque quepa en una", () => {
  const fila = (y: number, ...celdas: readonly string[]): readonly Trozo[] =>
    celdas.map((texto, i) => [texto, [0, 50, 200, 260][i]!, y]);
  // The heading is 30 units wide and would fit in one column, but its middle is 252.5, the same as
  // that of the two columns together, which run from 200 to 305. Centring is what makes it cover
  // both.
  const leido = leer(
    ["Singular", 50, 100],
    ["Plural", 237.5, 100],
    ...fila(88, "Caso", "1.ª", "1.ª", "2.ª"),
    ...fila(76, "Nom.", "rosa", "rosae", "domini"),
    ...fila(64, "Gen.", "rosae", "rosarumqu", "dominorum"),
    ...fila(52, "Dat.", "rosae", "rosis", "dominis"),
  );
  expect(leido.split("\n")[0]).toBe("|  | Singular | Plural | Plural |");
});

test("«Pasivo», en medio de sus cuentas y de sus importes, es de las dos columnas aunque sólo pise la primera", () => {
  const fila = (y: number, ...celdas: readonly string[]): readonly Trozo[] =>
    celdas.map((texto, i) => [texto, [0, 70, 130, 210][i]!, y]);
  // Pasivo runs from 167.5 to 197.5, over Proveedores and short of the amounts at 210. Its middle,
  // 182.5, is that of the span from 130 to 235. Overlap would assign it to one column, so the
  // centre has to count.
  const leido = leer(
    ["Activo", 32.5, 100],
    ["Pasivo", 167.5, 100],
    ...fila(88, "Caja", "1.200", "Proveedores", "3.400"),
    ...fila(76, "Clientes", "5.600", "Préstamo", "8.000"),
    ...fila(64, "Local", "9.000", "Capital", "4.400"),
  );
  expect(leido.split("\n")[0]).toBe("| Activo | Activo | Pasivo | Pasivo |");
});

test("lo que se le da a una rutina, debajo de lo que se da a las demás, va en su celda", () => {
  // The arguments line up at 130 and 190 like real columns, but the parentheses opened in the
  // first piece close in a later one. The style marks those pieces as one call, separate from the
  // description at 300.
  const rutinas = [
    ["rota ( N,", "X, Y,", "C )", "Gira un plano"],
    ["suma ( N,", "X, Y )", "", "Suma dos vectores"],
    ["norma( N,", "X )", "", "Mide un vector"],
  ].flatMap((fila, i) =>
    fila.flatMap((texto, j): Trozo[] =>
      texto ? [[texto, [50, 130, 190, 300][j]!, 100 - 12 * i, 10, j < 3 ? "f" : ""]] : [],
    ),
  );
  // The empty slot skips the separator row. Runs of spaces are then reduced to one, because the
  // test is about which cell the arguments land in and not about how much of their alignment is
  // kept.
  const [primera, , ...demas] = leer(...rutinas).split("\n");
  expect([primera, ...demas].map((fila) => fila!.replace(/ +/g, " "))).toEqual([
    "| rota ( N, X, Y, C ) | Gira un plano |",
    "| suma ( N, X, Y ) | Suma dos vectores |",
    "| norma( N, X ) | Mide un vector |",
  ]);
});
