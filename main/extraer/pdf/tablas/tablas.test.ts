/*
 * Checks how separarTablas splits the placed lines of a page into tables and loose text, comparing
 * rows, blank cells and reading order. The pages are made by hand: each character is 5 wide, the
 * letter is 10 unless a test changes it, and y falls towards the foot of the page, so the gaps
 * between cells and rows are what decides each result. A few tests also pass ruled grids from
 * buscarRejas, and one calls colocar directly. Many tests pair a layout that is a table with a
 * near twin that is not, so moving a coordinate by a few units can change what is being tested.
 */
import { expect, test } from "vitest";
import type { LineaDePdf } from "../renglones/linea.ts";
import { colocar } from "./columnas.ts";
import { buscarRejas } from "./rejas.ts";
import { separarTablas } from "./tablas.ts";

/** Las celdas de un renglón, cada una donde empieza. */
const renglon = (y: number, ...celdas: readonly (readonly [texto: string, x: number])[]): LineaDePdf[] =>
  celdas.map(([texto, x], i) => ({ texto, tam: 10, x, fin: x + 5 * texto.length, y, alLado: i > 0, paso: null }));

/**
 * Reduces each element to what is compared: the rows of a table, as arrays, or the text of a loose
 * line. A typeof of "object" therefore means a table and "string" a loose line, which several
 * tests rely on. The arguments are those of separarTablas, so a grid can go second.
 */
const leer = (...args: Parameters<typeof separarTablas>) =>
  separarTablas(...args).map((elemento) => ("filas" in elemento ? elemento.filas : elemento.texto));

test("lo que empieza en el margen entre dos tablas no es de ninguna, ni una frase entera que empieza donde ellas", () => {
  // Rows are 13 apart and the columns start at 80 and 200; the phrase between two of these tables
  // has to be told apart by something other than its height.
  const tabla = (y: number, ...filas: readonly (readonly string[])[]) =>
    filas.flatMap(([nombre, dato], i) => renglon(y - 13 * i, [nombre!, 80], [dato!, 200]));
  const glandulas = [
    ["Glándula", "Hormona"],
    ["Páncreas", "Insulina"],
  ];
  const huesos = [
    ["Fémur", "Pierna"],
    ["Radio", "Brazo"],
  ];
  // The first phrase starts at 50, left of the column at 80. The second starts exactly at 80, but
  // its 36 characters reach 260, well past the start of the second column at 200.
  for (const [frase, x, otra] of [
    ["Las mismas, por orden alfabético:", 50, glandulas],
    ["Los huesos se nombran en otro sitio.", 80, huesos],
  ] as const) {
    // The heights are 100, 87, 74, 61 and 48, with the phrase at 74: one even step of 13 all the
    // way down, so the vertical spacing gives no hint of where a table ends.
    const lineas = [...tabla(100, ...glandulas), ...renglon(74, [frase, x]), ...tabla(61, ...otra)];
    expect(leer(lineas)).toEqual([glandulas, frase, otra]);
  }
});

test("una fila con dos renglones en cada celda es una sola si alguno sigue una frase, y dos si son respuestas", () => {
  // The two-line row sits at 80 and 67, with 20 between it and the rows above and below. Its cells
  // come column by column, both lines of one before the next, so the order of the lines is not
  // that of the rows.
  const filaDeDos = (...celdas: readonly (readonly [x: number, ...renglones: readonly string[]])[]) => [
    ...renglon(120, ["Propiedad", 50], ["Pregunta", 150], ["Cómo", 270]),
    ...renglon(100, ["Esterilidad", 50], ["¿Hay microbios?", 150], ["Se incuba unos días", 270]),
    ...celdas.flatMap(([x, ...textos]) => textos.flatMap((texto, i) => renglon(80 - 13 * i, [texto, x]))),
    ...renglon(47, ["Físicas", 50], ["pH, volumen", 150], ["Medida directa", 270]),
  ];
  // In each column the second line starts with a parenthesis or a small letter, and the question
  // stays open until «microbios?». The three pairs have to be joined with a space into one row.
  const partida = filaDeDos(
    [50, "Selectividad", "(inhibición)"],
    [150, "¿Frena a los otros", "microbios?"],
    [270, "Se siembra uno", "distinto"],
  );
  expect(leer(partida)[0]![2]).toEqual([
    "Selectividad (inhibición)",
    "¿Frena a los otros microbios?",
    "Se siembra uno distinto",
  ]);
  // Same heights as before, but now each second line starts with a capital and can stand alone, so
  // the lines at 80 and 67 come out as two rows.
  const respuestas = filaDeDos([50, "Color", "Olor"], [150, "Rojo", "Ninguno"], [270, "A simple vista", "De cerca"]);
  expect(leer(respuestas)[0]!.slice(2, 4)).toEqual([
    ["Color", "Rojo", "A simple vista"],
    ["Olor", "Ninguno", "De cerca"],
  ]);
});

test("el título de las primeras filas no separa de ellas una cabecera que no nombra su columna", () => {
  // The names of the rows are tried level with the title, at 50, and indented under it, at 60; the
  // result has to be the same.
  for (const sangria of [0, 10]) {
    // The header has nothing above the names at 50, which is why its first cell is expected to be
    // an empty string. The title is 18 from the header and 18 from the first row, so it is no
    // nearer to one than to the other.
    const pueblos = [
      ...renglon(100, ["Burgos", 200], ["León", 260]),
      ...renglon(82, ["Población en miles:", 50]),
      ...renglon(64, ["Hombres", 50 + sangria], ["10", 200], ["12", 260]),
      ...renglon(51, ["Mujeres", 50 + sangria], ["11", 200], ["13", 260]),
    ];
    // The title stays inside the table as a row with a single cell. Cutting the table there would
    // leave «Burgos» and «León» without the figures they head.
    expect(leer(pueblos)[0]!.slice(0, 3)).toEqual([
      ["", "Burgos", "León"],
      ["Población en miles:"],
      ["Hombres", "10", "12"],
    ]);
  }
});

test("si lo de al lado cambia de columna debajo de un título, es otra tabla", () => {
  const sistemas = [
    ["Capitalismo", "Socialismo"],
    ["Mercado", "Estado"],
  ];
  const verbos = [
    ["yo", "canto"],
    ["tú", "cantas"],
  ];
  // All five lines are 13 apart and the first column stays at 50. What changes below the title is
  // the second column, which moves from 250 to 100; in the test above it kept its place and the
  // title was a row.
  const filas = [
    ...sistemas.flatMap(([uno, otro], i) => renglon(100 - 13 * i, [uno!, 50], [otro!, 250])),
    ...renglon(74, ["Presente:", 50]),
    ...verbos.flatMap(([uno, otro], i) => renglon(61 - 13 * i, [uno!, 50], [otro!, 100])),
  ];
  expect(leer(filas)).toEqual([sistemas, "Presente:", verbos]);
});

test("una tabla dentro de una nube sigue siéndolo, y los rótulos de un dibujo van sueltos", () => {
  const verbos = [
    ["go", "went"],
    ["see", "saw"],
    ["eat", "ate"],
  ];
  // The same three pairs are laid out with a chosen distance between rows, and each line is marked
  // as being part of a drawing, so the distance is the one thing that varies.
  const enUnDibujo = (salto: number) =>
    verbos
      .flatMap(([presente, pasado], i) => renglon(200 - salto * i, [presente!, 50], [pasado!, 150]))
      .map((linea) => ({ ...linea, enUnDibujo: true }));
  // At 13 apart, with a letter of 10, the pairs are rows of a table. At 30 they are scattered
  // labels, and each pair comes out as one string with a space between its two words.
  expect(leer(enUnDibujo(13))).toEqual([verbos]);
  expect(leer(enUnDibujo(30))).toEqual(["go went", "see saw", "eat ate"]);
});

test("una celda que llega a la columna de al lado no le quita el sitio a la que hay en ella", () => {
  // The right-hand column is aligned by its end: all four cells finish at 300, while they start at
  // 280, 255, 185 and 285. The last name on the left reaches 230, beyond the 185 where the longest
  // cell of the right starts, so the two columns overlap when taken as whole spans.
  const ordenes = [
    ...renglon(100, ["deshacer", 50], ["undo", 280]),
    ...renglon(87, ["ver en tres dimensiones", 50], ["stereo on", 255]),
    ...renglon(74, ["abrir", 50], ["load data/test/pept.pdb", 185]),
    ...renglon(61, ["pasar del texto al dibujo de al lado", 50], ["Esc", 285]),
  ];
  expect(leer(ordenes)).toEqual([
    [
      ["deshacer", "undo"],
      ["ver en tres dimensiones", "stereo on"],
      ["abrir", "load data/test/pept.pdb"],
      ["pasar del texto al dibujo de al lado", "Esc"],
    ],
  ]);
});

test("en un balance, el importe se separa del concepto de al lado aunque unos lleven sangría y otros no", () => {
  // The first row brings «35.000 Pasivo corriente» as one text at 170. Seven characters of 5 put
  // «Pasivo» at 205, where «Patrimonio» and «TOTAL» start, while «Proveedores» and «Hacienda» are
  // indented to 212. The cut has to be found in spite of those two different starts.
  const balance = [
    ...renglon(100, ["Activo corriente", 50], ["35.000 Pasivo corriente", 170], ["20.000", 320]),
    ...renglon(87, ["Clientes", 57], ["29.000", 170], ["Proveedores", 212], ["18.000", 320]),
    ...renglon(74, ["Tesorería", 57], ["16.000", 170], ["Hacienda", 212], ["12.000", 320]),
    ...renglon(61, ["Existencias", 57], ["10.000", 170], ["Patrimonio", 205], ["10.000", 320]),
    ...renglon(48, ["TOTAL", 50], ["90.000", 170], ["TOTAL", 205], ["90.000", 320]),
  ];
  expect(leer(balance)[0]![0]).toEqual(["Activo corriente", "35.000", "Pasivo corriente", "20.000"]);
});

test("las partidas de una cuenta siguen en su tabla aunque unas lleven número y otras letra, como en un test", () => {
  // «1.», «4.», «A)» and «13.» look like the marks of questions and answers, but they neither
  // follow one another nor share a style, and each line has an amount at 250. The mark stays in
  // the cell with its name.
  const partidas = [
    ["1. Ventas", "95.000"],
    ["4. Compras", "−48.000"],
    ["A) RESULTADO", "47.000"],
    ["13. Intereses", "−7.000"],
  ] as const;
  const renglones = partidas.map(([nombre, importe], i) => renglon(100 - 13 * i, [nombre, 50], [importe, 250]));
  expect(leer(renglones.flat())).toEqual([partidas]);
});

test("un título en negrita, algo mayor que las dos tablas entre las que está, no es una fila", () => {
  // Each table has rows 13 apart, and the title at 70 is 17 from the row above, at 87, and 17 from
  // the one below, at 53.
  const tabla = (y: number) => [
    ...renglon(y, ["1789", 60], ["Bastilla", 90]),
    ...renglon(y - 13, ["1792", 60], ["Sans", 90]),
  ];
  // The title starts at 60, like the first column, and runs to 110, over the second one at 90. The
  // bold type and a size of 11 against 10 are what sets it apart.
  const titulo = renglon(70, ["Evaluación", 60]).map((linea) => ({ ...linea, tam: 11, enNegrita: true }));
  expect(leer([...tabla(100), ...titulo, ...tabla(53)]).map((uno) => typeof uno)).toEqual([
    "object",
    "string",
    "object",
  ]);
});

test("las fórmulas de una celda, una en cada renglón, no parecen un producto", () => {
  const raya = (x: number, fin: number, abajo: number, arriba: number) => ({ x, fin, abajo, arriba });
  // The lines at 0, 40 and 60 make a top row 20 high and a bottom row 40 high, and the verticals
  // make two columns, from 50 to 120 and from 120 to 250.
  const rejas = buscarRejas([
    ...[0, 40, 60].map((y) => raya(50, 250, y, y)),
    ...[50, 120, 250].map((x) => raya(x, x, 0, 60)),
  ]);
  const celdas = [...renglon(45, ["MRU", 55], ["x = vt", 125]), ...renglon(25, ["MRUA", 55], ["v = v0 + at", 125])];
  // The heights 25 and 10 both fall in the bottom row, so its second cell holds two formulas. They
  // are joined with «; » because a plain space would leave «at x», which reads as a
  // multiplication.
  expect(leer([...celdas, ...renglon(10, ["x = at^2", 125])], rejas)).toEqual([
    [
      ["MRU", "x = vt"],
      ["MRUA", "v = v0 + at; x = at^2"],
    ],
  ]);
});

test("dos tablas seguidas con la misma cabecera no son una", () => {
  // Rows are 13 apart inside each table and 24 apart between the two, from 74 to 50. The header
  // text is identical, and the second column moves from 120 to 180.
  const tabla = (y: number, x: number) => [
    ...renglon(y, ["Magnitud", 50], ["Unidad", x]),
    ...renglon(y - 13, ["Fuerza", 50], ["newton", x]),
    ...renglon(y - 26, ["Masa", 50], ["kilogramo", x]),
  ];
  expect(leer([...tabla(100, 120), ...tabla(50, 180)])).toHaveLength(2);
});

test("dos matrices sin paréntesis, una debajo de otra, no son una tabla", () => {
  const arriba = [
    ["1", "0", "0"],
    ["0", "cos", "sin"],
    ["0", "−sin a", "cos a"],
  ] as const;
  const abajo = [
    ["cos b", "sin b", "0"],
    ["−sin b", "cos b", "0"],
    ["0", "0", "1"],
  ] as const;
  // Each cell is centred: half its width is 2.5 per character, so «−sin a», with six, starts 15 to
  // the left of its centre. The starts in a column therefore differ although its centres agree.
  const matriz = (filas: typeof arriba | typeof abajo, y: number, centros: readonly number[]) =>
    filas.flatMap((fila, i) =>
      renglon(y - 14 * i, ...fila.map((celda, j) => [celda, centros[j]! - 2.5 * celda.length] as const)),
    );
  // Rows are 14 apart within a matrix and 22 between the two, from 72 to 50. Both have three
  // columns, but the centres change from 65, 97 and 137 to 78, 120 and 148, so merging them would
  // mix unrelated entries.
  expect(leer([...matriz(arriba, 100, [65, 97, 137]), ...matriz(abajo, 50, [78, 120, 148])])).toEqual([arriba, abajo]);
});

test("el primer nombre de una tabla no sigue el título numerado que tiene encima", () => {
  // The title is larger, 14.4 against 10, and its number is a separate piece at 50. The «k» below
  // it is a small letter, which on its own could pass for the rest of the phrase.
  const titulo = renglon(124, ["4", 50], ["Completa la tabla", 74]).map((linea) => ({ ...linea, tam: 14.4 }));
  const filas = [
    ["k", "a", "b"],
    ["0", "1,8", "2"],
  ] as const;
  const renglones = filas.map(([k, a, b], i) => renglon(100 - 13 * i, [k, 84], [a, 110], [b, 140])).flat();
  expect(leer([...titulo, ...renglones])).toEqual(["4 Completa la tabla", filas]);
});

test("una tabla y su título van en su sitio, aunque se pinten al final de la página", () => {
  const raya = (x: number, fin: number, abajo: number, arriba: number) => ({ x, fin, abajo, arriba });
  // The grid goes from 40 to 80, with rows 20 high, so the texts at 65 and 45 fall one in each
  // row.
  const rejas = buscarRejas([
    ...[40, 60, 80].map((y) => raya(50, 250, y, y)),
    ...[50, 150, 250].map((x) => raya(x, x, 40, 80)),
  ]);
  const tabla = [...renglon(65, ["hold", 55], ["Espera", 155]), ...renglon(45, ["put", 55], ["Deja", 155])];
  // The lines arrive as table, foot of the page and title, at heights 65 to 45, 10 and 90. The
  // result has to follow the height and not the order of arrival.
  const pintadas = [...tabla, ...renglon(10, ["Página 1", 120]), ...renglon(90, ["Órdenes", 50])];
  expect(leer(pintadas, rejas)).toEqual([
    "Órdenes",
    [
      ["hold", "Espera"],
      ["put", "Deja"],
    ],
    "Página 1",
  ]);
  // Now the table arrives last, although the grid lies between the lines at 90 and 25. It has to
  // come out between them and not after both.
  const alFinal = [...renglon(90, ["Órdenes", 55]), ...renglon(25, ["Otras órdenes", 55]), ...tabla];
  expect(leer(alFinal, rejas).map((elemento) => typeof elemento)).toEqual(["string", "object", "string"]);
  // La casilla de la nota se pinta entre el número de una pregunta y lo que dice.
  const pregunta = [...renglon(70, ["3.", 10]), ...tabla, ...renglon(70, ["Órdenes", 22])];
  // «3.» and «Órdenes» share the height 70 but have the whole table between them in the order of
  // arrival. They still have to be joined into one line, which here comes after the table.
  expect(leer(pregunta, rejas).at(-1)).toBe("3. Órdenes");
});

test("unas teclas con lo que hace cada una son una tabla, y unas respuestas con su letra no", () => {
  // Each character of the string becomes the key of a row, at 50, with the same word at 70. The
  // geometry is equal for any string, so the letters alone decide between table and list.
  const conLetras = (letras: string) =>
    Array.from(letras, (letra, i) => renglon(100 - 13 * i, [letra, 50], ["alinea", 70])).flat();
  // This line keeps the step of 13 below the last key, at 74, but starts at 60, between the two
  // columns, and has to be left out of the table.
  const debajo = renglon(61, ["Las columnas van seguidas.", 60]);
  expect(leer([...conLetras("lcr"), ...debajo])).toEqual([
    [
      ["l", "alinea"],
      ["c", "alinea"],
      ["r", "alinea"],
    ],
    "Las columnas van seguidas.",
  ]);
  // «a», «b» and «c» follow one another as the letters of answers do, whereas «l», «c» and «r» do
  // not, so here each line is kept as text.
  expect(leer(conLetras("abc"))).toEqual(["a alinea", "b alinea", "c alinea"]);
  // The underscores at 200 are a blank to write in. They line up on both rows, and even so each
  // has to stay on the line of its sentence.
  const paraContestar = ["a) La casa es grande.", "b) Llegamos tarde."];
  expect(leer(paraContestar.flatMap((frase, i) => renglon(100 - 13 * i, [frase, 50], ["____", 200])))).toEqual(
    paraContestar.map((frase) => `${frase} ____`),
  );
});

test("una fila con dos renglones en todas sus celdas es una sola si alguno queda a medias", () => {
  // The last row has lines at 60 and 48, 12 apart, while rows are 20 apart. «De rumbo (el» leaves
  // its parenthesis open, so that cell has to be joined, and this carries along «Transcurrente»
  // and «Desgarre», which could each have been a name by itself.
  const filas = [
    ...renglon(100, ["Falla", 50], ["Régimen", 150]),
    ...renglon(80, ["Inversa", 50], ["Compresivo", 150]),
    ...[60, 48].flatMap((y, i) => renglon(y, [["Transcurrente", "Desgarre"][i]!, 50])),
    ...[60, 48].flatMap((y, i) => renglon(y, [["De rumbo (el", "del valle)"][i]!, 150])),
  ];
  expect(leer(filas)).toEqual([
    [
      ["Falla", "Régimen"],
      ["Inversa", "Compresivo"],
      ["Transcurrente Desgarre", "De rumbo (el del valle)"],
    ],
  ]);
});

test("las filas con quebrados son de la misma tabla por separadas que vayan, si cada celda está debajo de la suya", () => {
  const filas = [
    ["cos α", "√3/2", "√2/2"],
    ["tan α", "√3/3", "1"],
  ];
  // Rows are 33 apart, more than three times the letter, and the cells start at exactly 50, 110
  // and 170 in both.
  const lineas = filas.flatMap((fila, i) =>
    renglon(100 - 33 * i, ...fila.map((texto, j) => [texto, 50 + 60 * j] as const)),
  );
  // Each line gets one piece that covers it whole, and esQuebrado is set where the text has a
  // slash. Both rows have such a piece, even though the last cell of the second is a plain «1».
  const conQuebrados = lineas.map((linea) => {
    const { texto, tam, x, fin, y } = linea;
    return { ...linea, piezas: [{ texto, tam, x, fin, y, fija: false, esQuebrado: texto.includes("/") }] };
  });
  expect(leer(conQuebrados)).toEqual([filas]);
});

test("las filas que van más separadas que su cabecera siguen en la tabla si cada celda empieza justo debajo de la suya", () => {
  const filas = [
    ["Caso", "Singular", "Plural"],
    ["Acusativo", "-um", "-os"],
    ["Genitivo", "-i", "-orum"],
    ["Dativo", "-o", "-is"],
  ];
  // The header is 20 above the first row and the other rows are 34 apart. Judging by the first gap
  // alone would cut the table after «Acusativo».
  const alturas = [200, 180, 146, 112];
  const leidas = leer(
    filas.flatMap((fila, i) => renglon(alturas[i]!, ...fila.map((t, j) => [t, 50 + 80 * j] as const))),
  );
  expect(leidas).toEqual([filas]);
  // Los rótulos de un esquema también van a la par, pero con flechas entre ellos.
  const esquema = [100, 66, 32].flatMap((y) => renglon(y, ["Filtro", 50], ["→", 130], ["Suma", 210]));
  // The diagram repeats the 34 between rows and the exact starts of the table, with an arrow in
  // the middle column. It has to give three separate lines, so alignment is not enough by itself.
  expect(leer(esquema)).toEqual(Array(3).fill("Filtro → Suma"));
});

test("de dos cuentas una al lado de otra, la más larga sigue en su columna; una fórmula sola debajo no es de ellas", () => {
  // The left column has three equations and the right one two, all 16 apart, so the line at 68 has
  // nothing beside it.
  const cuentas = [
    ...renglon(100, ["x + 3 = y", 50], ["x + 3 = −1", 180]),
    ...renglon(84, ["2y = 2 + x", 50], ["x = −4", 180]),
    ...renglon(68, ["2y − x = 2", 50]),
  ];
  const filas = [
    ["x + 3 = y", "x + 3 = −1"],
    ["2y = 2 + x", "x = −4"],
  ];
  // With another lone equation at 52, the column goes on for two more lines and both are rows of
  // one cell. Without it, the single line at 68 is left outside the table.
  expect(leer([...cuentas, ...renglon(52, ["y = −1", 50])])).toEqual([[...filas, ["2y − x = 2"], ["y = −1"]]]);
  expect(leer(cuentas)).toEqual([filas, "2y − x = 2"]);
});

test("la descomposición de un número en sus factores acaba en su «1»; el de debajo de otra tabla no es de ella", () => {
  // The figures on the left end at 60, with «5» and «1» starting at 55. The one thing that varies
  // is the last factor, on the same row as the «5».
  const leida = (ultima: string) =>
    leer([
      ...renglon(100, ["30", 50], ["2", 80]),
      ...renglon(87, ["15", 50], ["3", 80]),
      ...renglon(74, ["5", 55], [ultima, 80]),
      ...renglon(61, ["1", 55]),
    ]);
  const filas = [
    ["30", "2"],
    ["15", "3"],
  ];
  // 30 / 2 is 15, 15 / 3 is 5 and 5 / 5 is 1, so with «5» the last line completes the sums and is
  // a row. With «7», 5 / 7 does not give 1, and the same «1» at the same place is loose text.
  expect([leida("5"), leida("7")]).toEqual([[[...filas, ["5", "5"], ["1"]]], [[...filas, ["5", "7"]], "1"]]);
});

test("la «V» y la «F» de encima de unas casillas son su cabecera", () => {
  const preguntas = ["Los hongos son plantas.", "La taiga está al norte."];
  const casillas = preguntas.flatMap((texto, i) => renglon(87 - 13 * i, [texto, 50], ["□", 200], ["□", 222]));
  // The letters at 200 and 222 start exactly where the boxes do. Nothing is written above the
  // questions, so the header has an empty first cell to keep «V» and «F» over their own boxes.
  expect(leer([...renglon(100, ["V", 200], ["F", 222]), ...casillas])).toEqual([
    [["", "V", "F"], ...preguntas.map((texto) => [texto, "□", "□"])],
  ]);
});

test("en una tabla de variación, el signo de un intervalo va entre sus extremos", () => {
  // The values of x are at 80, 140 and 190 and the signs at 112 and 167, in the gaps between them.
  // Together with the names they need six columns, though no row fills all six.
  const filas = [
    ...renglon(100, ["x", 50], ["−∞", 80], ["1", 140], ["+∞", 190]),
    ...renglon(87, ["f′(x)", 45], ["+", 112], ["0", 140], ["−", 167]),
    ...renglon(74, ["f(x)", 45], ["↗", 112], ["3", 140], ["↘", 167]),
  ];
  // Blanks are kept where something follows them, as before «+», but not at the end: the second
  // and third rows stop at their fifth cell. The expected arrays depend on this throughout the
  // tests.
  expect(leer(filas)).toEqual([
    [
      ["x", "−∞", "", "1", "", "+∞"],
      ["f′(x)", "", "+", "0", "−"],
      ["f(x)", "", "↗", "3", "↘"],
    ],
  ]);
});

test("un problema de optimización no es una tabla: cada restricción va en su renglón", () => {
  // The third constraint starts at 100, under the other expressions, and has nothing in the left
  // column. In a table it would be a row with a blank or a continuation of the cell above; here it
  // must be a line by itself.
  const problema = [
    ...renglon(100, ["máx", 60], ["3x + 2y", 100]),
    ...renglon(87, ["s.a.", 57], ["x + y ≤ 4", 100]),
    ...renglon(74, ["x, y ≥ 0", 100]),
  ];
  expect(leer(problema)).toEqual(["máx 3x + 2y", "s.a. x + y ≤ 4", "x, y ≥ 0"]);
  // Here the sign of deduction is part of the first text on each line; in the case after it, the
  // arrow is a piece of its own at 60, which adds a third aligned column. Neither may become a
  // table.
  const deduccion = [
    ...renglon(100, ["⟹ x = 2", 60], ["con y = 1", 120]),
    ...renglon(87, ["⟹ z = 3", 60], ["con t = 0", 120]),
  ];
  expect(leer(deduccion)).toEqual(["⟹ x = 2 con y = 1", "⟹ z = 3 con t = 0"]);
  const conSuFlecha = [
    ...renglon(100, ["⇒", 60], ["x = 2n,", 80], ["n ∈ Z", 130]),
    ...renglon(87, ["⇒", 60], ["z = 3n,", 80], ["n ∈ Z", 130]),
  ];
  expect(leer(conSuFlecha)).toEqual(["⇒ x = 2n, n ∈ Z", "⇒ z = 3n, n ∈ Z"]);
  // «S.A.» differs from the «s.a.» of the first case by its capitals, and the columns are again
  // near 60 and 100. With an amount beside each name, this one is a table.
  const sociedades = [...renglon(100, ["S.L.", 60], ["3.000 €", 100]), ...renglon(87, ["S.A.", 60], ["60.000 €", 100])];
  expect(leer(sociedades)).toEqual([
    [
      ["S.L.", "3.000 €"],
      ["S.A.", "60.000 €"],
    ],
  ]);
});

test("en un horario sin rayas, la clase de dos horas está en las dos, y el recreo en todos los días", () => {
  // Rows are 20 apart and «Dibujo», at 90, is 10 from both 100 and 80. It arrives before the
  // subjects to its right, so neither its height nor its order gives it a single row.
  const horario = [
    ...renglon(120, ["Hora", 0], ["Lunes", 60], ["Martes", 115], ["Jueves", 200]),
    ...renglon(100, ["8:30", 0]),
    ...renglon(90, ["Dibujo", 60]), // a media altura de las dos, y antes que lo que tiene a su derecha
    ...renglon(100, ["Lengua", 115], ["Física", 200]),
    ...renglon(80, ["9:25", 0], ["Inglés", 115], ["Latín", 200]),
    ...renglon(60, ["10:20", 0], ["Recreo", 130]), // en medio de los tres
    ...renglon(40, ["11:15", 0], ["Latín", 60], ["Inglés", 115], ["Lengua", 200]),
  ];
  // «Recreo» takes 130 to 160 and its middle is 145, the same as that of the three days, which
  // span 60 to 230. It touches just «Martes», from 115 to 145, so the overlap alone would put it
  // in one day and not in three.
  expect(leer(horario)).toEqual([
    [
      ["Hora", "Lunes", "Martes", "Jueves"],
      ["8:30", "Dibujo", "Lengua", "Física"],
      ["9:25", "Dibujo", "Inglés", "Latín"],
      ["10:20", "Recreo", "Recreo", "Recreo"],
      ["11:15", "Latín", "Inglés", "Lengua"],
    ],
  ]);
});

test("la letra que no cabe en una columna estrecha no es otra palabra, tampoco sin rayas", () => {
  // «Matemática» ends at 110 and the next column starts at 126. The «s» is 12 below it while rows
  // are at least 20 apart, and it has to be joined without a space.
  const horario = [
    ...renglon(100, ["Hora", 0], ["Lunes", 60], ["Martes", 126]),
    ...renglon(80, ["8:30", 0], ["Matemática", 60]),
    ...renglon(68, ["s", 60]),
    ...renglon(80, ["Lengua", 126]),
    ...renglon(48, ["9:25", 0], ["Historia", 60], ["Física", 126]),
  ];
  expect(leer(horario)[0]![1]).toEqual(["8:30", "Matemáticas", "Lengua"]);
});

test("el nombre de varias filas va en la primera, y el título suelto de detrás no es de la tabla", () => {
  // «Norte» is level with «Mineral», the second of its three rows at 87, 74 and 61, and arrives
  // before them. It has to move up to the first one, and the other two keep a blank instead of
  // repeating it.
  const abonos = [
    ...renglon(100, ["Parcela", 50], ["Abono", 120], ["Trigo", 200]),
    ...renglon(74, ["Norte", 50]), // a media altura de sus tres filas
    ...renglon(87, ["Orgánico", 120], ["134", 200]),
    ...renglon(74, ["Mineral", 120], ["129", 200]),
    ...renglon(61, ["Ninguno", 120], ["77", 200]),
    ...renglon(36, ["Lo que llovió", 120]),
    ...renglon(11, ["Enero", 120], ["12", 200]),
  ];
  // «Lo que llovió» starts at 120, exactly in the second column, but is 25 below the last row
  // while rows are 13 apart. What comes after it is not compared.
  expect(leer(abonos).slice(0, 2)).toEqual([
    [
      ["Parcela", "Abono", "Trigo"],
      ["Norte", "Orgánico", "134"],
      ["", "Mineral", "129"],
      ["", "Ninguno", "77"],
    ],
    "Lo que llovió",
  ]);
});

test("las preguntas que siguen en la columna de al lado, desde arriba, no son más filas de la misma tabla", () => {
  // Called with 50 and 250, it gives two blocks at the same heights, 100 and 87, the second
  // arriving after the first is complete. Joining by height would give two rows of six cells, and
  // joining by order, four rows of three.
  const preguntas = (x: number) => [
    ...renglon(100, ["La Luna brilla", x], ["V", x + 90], ["F", x + 110]),
    ...renglon(87, ["El Sol se apaga", x], ["V", x + 90], ["F", x + 110]),
  ];
  const filas = [
    ["La Luna brilla", "V", "F"],
    ["El Sol se apaga", "V", "F"],
  ];
  expect(leer([...preguntas(50), ...preguntas(250)])).toEqual([filas, filas]);
});

test("una tabla de números no es una lista, y una celda justificada no gana columnas por sus huecos", () => {
  // The faces of the die count 1, 2, 3 at the start of each line, as the numbers of a list would.
  // A header over both columns and a figure beside each number make it a table.
  const dado = [
    renglon(100, ["Cara", 50], ["Veces", 80]),
    ...[15, 18, 16].map((veces, i) => renglon(87 - 13 * i, [`${i + 1}`, 55], [`${veces}`, 85])),
  ].flat();
  expect(leer(dado)).toEqual([
    [
      ["Cara", "Veces"],
      ["1", "15"],
      ["2", "18"],
      ["3", "16"],
    ],
  ]);
  // Figures in parentheses at the start of a line can also look like the marks of a list, and this
  // table has no header to help.
  const errores = [renglon(100, ["(0.138)", 50], ["(0.269)", 107]), renglon(87, ["(0.091)", 50], ["(0.421)", 107])];
  expect(leer(errores.flat())).toEqual([
    [
      ["(0.138)", "(0.269)"],
      ["(0.091)", "(0.421)"],
    ],
  ]);
  // «Reforma», «del» and «art.» have gaps of 9 between them, from 85 to 94 and from 109 to 118,
  // almost a whole letter. No other row has anything at 94 or 118, so they belong to one cell,
  // which goes on with «168» below.
  const mayorias = [
    ...renglon(100, ["Investidura", 50], ["Absoluta", 160]),
    ...renglon(87, ["Reforma", 50], ["del", 94], ["art.", 118]),
    ...renglon(74, ["168", 50]),
    ...renglon(87, ["Dos tercios de cada", 160]),
    ...renglon(74, ["Cámara", 160]),
  ];
  expect(leer(mayorias)).toEqual([
    [
      ["Investidura", "Absoluta"],
      ["Reforma del art. 168", "Dos tercios de cada Cámara"],
    ],
  ]);
});

test("en el libro diario, el segundo asiento no sigue la celda de encima si el documento dice que es otra", () => {
  // Each line gets a different celda, which is how the document says that they are separate cells.
  // All the rows are 16 apart and «a Proveedores» starts with a small letter, so by its look it
  // could be the rest of «Compras de mercaderías».
  const diario = [
    ...renglon(100, ["3.630,00", 50], ["Compras de mercaderías", 110]),
    ...renglon(84, ["a Proveedores", 130], ["3.630,00", 260]),
    ...renglon(68, ["6.050,00", 50], ["Bancos", 110]),
    ...renglon(52, ["a Ventas", 130], ["6.050,00", 260]),
  ].map((linea, celda) => ({ ...linea, celda }));
  // «a Proveedores» starts at 130 and «Compras de mercaderías» at 110, and both go in the second
  // column: the indent of the credit side must not open a column of its own.
  expect(leer(diario)).toEqual([
    [
      ["3.630,00", "Compras de mercaderías"],
      ["", "a Proveedores", "3.630,00"],
      ["6.050,00", "Bancos"],
      ["", "a Ventas", "6.050,00"],
    ],
  ]);
});

test("el hueco de detrás de un punto no hace una tabla de dos renglones justificados", () => {
  // Both sentences have 58 characters and end at 340, and what follows starts at 348, so the gap
  // of 8 coincides exactly on the two lines. The full lines below, with 80 characters, go from 50
  // to 450 with no gap.
  const parrafo = [
    ...renglon(100, ["Los renglones de este párrafo llegan todos al mismo sitio.", 50], ["Los huecos de detrás", 348]),
    ...renglon(87, ["de un punto son más anchos y a veces coinciden en la hoja.", 50], ["Es así en los libros", 348]),
    ...[74, 61, 48].flatMap((y) => renglon(y, ["a".repeat(79) + "b", 48 + 2])),
  ].map((linea) => (linea.fin > 400 ? { ...linea, fin: 450 } : linea));
  // Any table at all makes this fail. The pieces on the right would end at 448 by their length;
  // they are set to 450 so that the whole paragraph shares its right edge.
  expect(leer(parrafo).some((elemento) => typeof elemento !== "string")).toBe(false);
});

test("una definición que sigue debajo, con sangría, no es una fila de una tabla", () => {
  // The second line starts at 70, between the term at 50 and the definition at 150, and completes
  // a word cut by a hyphen. It lines up with neither column, and no line may become part of a
  // table.
  const definicion = (y: number, termino: string) => [
    ...renglon(y, [termino, 50], ["Suma entera de dos poli-", 150]),
    ...renglon(y - 12, ["nomios.", 70]),
  ];
  const leidas = leer([...definicion(100, "sumar(a,b)"), ...definicion(72, "suma_2(a,b)")]);
  expect(leidas.every((elemento) => typeof elemento === "string")).toBe(true);
});

test("una tabla con nombres en letra de máquina junto a explicaciones de dos renglones no se parte", () => {
  // The lines of both rows fall at 100, 88, 76 and 64, always 12 apart, so the spacing does not
  // show where a row ends. The name arrives after the two lines of the explanation, and is
  // therefore not marked as being beside them.
  const fila = (y: number, nombre: string) => [
    ...renglon(y, ["Media onda de", 50]),
    ...renglon(y - 12, ["un seno", 50]),
    ...renglon(y, ["", 0], [nombre, 200], ["p. 36", 300])
      .slice(1)
      .map((linea, i) => ({ ...linea, alLado: i > 0, paso: i ? null : 5 })),
  ];
  // The name has a fixed step of 5 and its neighbours have none. That change of type within a row
  // must not split it: three cells are expected, with the explanation joined into one.
  const filas = ["halfsine", "fullsine"].map((nombre) => ["Media onda de un seno", nombre, "p. 36"]);
  expect(leer([...fila(100, "halfsine"), ...fila(76, "fullsine")])).toEqual([filas]);
});

test("una orden que sigue, sangrada, en el renglón de debajo queda al lado de su comentario", () => {
  const orden = (y: number, texto: string, x = 50) => renglon(y, [texto, x]).map((linea) => ({ ...linea, paso: 5 }));
  // alLado is passed by hand because it depends on the order of arrival: the first comment follows
  // its order directly, while the second arrives after the continuation at 74, although it is
  // level with the line at 86.
  const comentario = (y: number, texto: string, alLado: boolean) =>
    renglon(y, [texto, 250]).map((linea) => ({ ...linea, alLado }));
  // «jotfid)» starts at 65, indented from 50, and closes the parenthesis opened on the line above.
  // It has to be joined to that order, and the comment at 86 must stay beside it.
  const ordenes = [
    ...orden(100, "dbopen,'PTL'"),
    ...comentario(100, ";Abre la lista", true),
    ...orden(86, "lista = dbfind('U=U,6000 <"),
    ...orden(74, "jotfid')", 65),
    ...comentario(86, ";Busca en ella", false),
  ];
  expect(leer(ordenes)).toEqual([
    [
      ["dbopen,'PTL'", ";Abre la lista"],
      ["lista = dbfind('U=U,6000 < jotfid')", ";Busca en ella"],
    ],
  ]);
});

test("el título de entre dos tablas que empiezan igual no es una fila, aunque las suyas vayan muy separadas", () => {
  // The rows of each table are 25 apart, and the title is 30 below one table and 28 above the
  // next, so the distance barely separates it. It also starts at 50, like the first column.
  const tabla = (y: number, media: string) => [
    ...renglon(y, ["Función:", 50], ["f(x)", 150]),
    ...renglon(y - 25, ["Esperanza:", 50], [media, 150]),
  ];
  const leidas = leer([...tabla(200, "np"), ...renglon(145, ["Poisson", 50]), ...tabla(117, "λ")]);
  // The second element being the bare text proves that the table above ended before it; a title
  // taken as a row would be inside an array.
  expect(leidas[1]).toBe("Poisson");
});

// The two formulas have 45 and 46 characters and end at 275 and 280. From 50 they run over the
// columns at 150 and 250 and stop before the one at 350.
test.each(["sen²(x)+cos²(x)+sen²(y)+cos²(y) = ln(e)+ln(e)", "(x+1)(x−2)(x+3)(x−4)xy − 2(x+5)(x−6)(x+7)(x−8)"])(
  "una fórmula centrada sobre varias columnas se escribe una vez: %s",
  (larga) => {
    const formulas = [
      ...renglon(100, ["x = y", 50], ["a = b", 150], ["u = v", 250], ["uno", 350]),
      ...renglon(87, ["x = z", 50], ["a = c", 150], ["u = w", 250], ["dos", 350]),
      ...renglon(74, [larga, 50], ["tres", 350]),
    ];
    // The formula is written in the column where it starts and the two it runs over are left
    // blank, which keeps «tres» in the fourth. Repeating it in each column would turn one formula
    // into three.
    expect(leer(formulas)).toEqual([
      [
        ["x = y", "a = b", "u = v", "uno"],
        ["x = z", "a = c", "u = w", "dos"],
        [larga, "", "", "tres"],
      ],
    ]);
  },
);

test("un nombre que llega a la columna de al lado, que no lleva nada, se escribe una vez; lo que va en medio de las dos vale para ellas", () => {
  // «Lengua castellana» starts at 50, with its column, and reaches 135, past the 100 where the
  // next one starts. «Recreo» goes from 75 to 105, and its middle, 90, is that of both days, which
  // span 50 to 130. So the first belongs to one day and the second to both.
  const horario = [
    ...renglon(100, ["Lunes", 50], ["Martes", 100], ["Aula", 150]),
    ...renglon(87, ["Dibujo", 50], ["Música", 100], ["12", 150]),
    ...renglon(74, ["Lengua castellana", 50], ["14", 150]),
    ...renglon(61, ["Recreo", 75], ["Patio", 150]),
    ...renglon(48, ["Física", 50], ["Inglés", 100], ["15", 150]),
  ];
  expect(leer(horario)).toEqual([
    [
      ["Lunes", "Martes", "Aula"],
      ["Dibujo", "Música", "12"],
      ["Lengua castellana", "", "14"],
      ["Recreo", "Recreo", "Patio"],
      ["Física", "Inglés", "15"],
    ],
  ]);
  // The third column exists because of one cell, «solo» at 140. «Pasa a otra celda» runs from 100
  // to 185 over that place, so the last row needs a blank there for «15» to stay in the fourth
  // column.
  const teclas = [
    ...renglon(100, ["Alt", 50], ["Abre", 100], ["12", 200]),
    ...renglon(87, ["Ctrl", 50], ["Cierra", 100], ["13", 200]),
    ...renglon(74, ["Esc", 50], ["Sale", 100], ["solo", 140], ["14", 200]),
    ...renglon(61, ["Tab", 50], ["Pasa a otra celda", 100], ["15", 200]),
  ];
  expect(leer(teclas)[0]!.at(-1)).toEqual(["Tab", "Pasa a otra celda", "", "15"]);
});

test("el segundo renglón de un nombre centrado, que empieza más adentro, no es de otra fila", () => {
  // Takes the centre of the column and not its start. «Intensidad» goes from 55 to 105 and «(mA)»
  // from 70 to 90: the second line starts 15 further in without being indented.
  const centrada = (x: number, y: number, ...textos: readonly string[]) =>
    textos.flatMap((texto, i) => renglon(y - 13 * i, [texto, x - 2.5 * texto.length]));
  const lineas = [
    ...renglon(100, ["Magnitud", 60], ["Calculada", 138], ["Medida", 225]),
    ...centrada(80, 82, "Intensidad", "(mA)"),
    ...centrada(160, 82, "3.89 mA"),
    ...centrada(240, 82, "3.8926", "mA"),
  ];
  // The middle cell has one line and its neighbours two, so the row cannot be cut in two by
  // heights: the line at 69 has nothing in the second column.
  expect(leer(lineas)).toEqual([
    [
      ["Magnitud", "Calculada", "Medida"],
      ["Intensidad (mA)", "3.89 mA", "3.8926 mA"],
    ],
  ]);
});

test("los huecos de un nombre estrecho y justificado no son de otra columna si lo de al lado se pinta después de él", () => {
  // The explanation is made apart so that it can be inserted after «colores», the last line of the
  // name, with alLado set to false. Its height is still 87, that of the first line of the name.
  const [explicacion] = renglon(87, ["Cambia los colores.", 105]);
  // «Usar» ends at 70 and «Los» starts at 80, a gap as wide as the letter is tall, which would be
  // enough to suggest a column. The real second column starts at 105.
  const menu = [
    ...renglon(100, ["Guardar", 50], ["Guarda la tabla.", 105]),
    ...renglon(87, ["Usar", 50], ["Los", 80]),
    ...renglon(75, ["colores", 50]),
    { ...explicacion!, alLado: false },
    ...renglon(62, ["Salir", 50], ["Cierra la ventana.", 105]),
  ];
  expect(leer(menu)).toEqual([
    [
      ["Guardar", "Guarda la tabla."],
      ["Usar Los colores", "Cambia los colores."],
      ["Salir", "Cierra la ventana."],
    ],
  ]);
});

test("varios nombres seguidos con una sola explicación siguen en su tabla si van más juntos que las filas, y no un título", () => {
  // The rows are 20 apart, and paso is the distance between the three names that share one
  // explanation. The explanation is level with the last name, so the first two have nothing beside
  // them.
  const opciones = (paso: number) => [
    ...renglon(200, ["-a", 50], ["Lo enseña todo.", 150]),
    ...renglon(180, ["-h", 50], ["Lo explica.", 150]),
    ...renglon(160, ["-o", 50]),
    ...renglon(160 - paso, ["--out", 50]),
    ...renglon(160 - 2 * paso, ["--output", 50], ["Dónde lo escribe.", 150]),
    ...renglon(140 - 2 * paso, ["-q", 50], ["No dice nada.", 150]),
  ];
  // With 12 the names are clearly closer than the rows, and each one without an explanation is a
  // row of one cell. With 19 they are about as far apart as the rows, and «--out» is loose text.
  expect(leer(opciones(12))[0]!.slice(2, 5)).toEqual([["-o"], ["--out"], ["--output", "Dónde lo escribe."]]);
  expect(leer(opciones(19))).toContain("--out");
});

test("con tabuladores, lo que no cabe en la última columna sigue en el margen y es de su celda, pero un párrafo no", () => {
  // The sentence of the second row is unfinished at 83, and what follows is 12 below it and 17
  // above the next row. The text and its start are the two things that vary.
  const sentidos = (sigue: string, x: number) =>
    leer([
      ...renglon(100, ["Vista", 80], ["Distingue los colores.", 150]),
      ...renglon(83, ["Oído", 80], ["Oye y mantiene el equilibrio de todo el", 150]),
      ...renglon(71, [sigue, x]),
      ...renglon(54, ["Tacto", 80], ["Nota el frío.", 150]),
    ]);
  // The continuation is tried at the margin, at 50, and at 80, under the first column. In both it
  // belongs to the sentence at 150 and not to «Oído», although it is nowhere near that column.
  for (const x of [50, 80]) {
    expect(sentidos("cuerpo.", x)).toEqual([
      [
        ["Vista", "Distingue los colores."],
        ["Oído", "Oye y mantiene el equilibrio de todo el cuerpo."],
        ["Tacto", "Nota el frío."],
      ],
    ]);
  }
  // Same place as the continuation at the margin, but it starts with a capital and announces
  // something with a colon, so it is a sentence of its own and has to come out as loose text.
  expect(sentidos("Y los otros dos sentidos:", 50)).toContain("Y los otros dos sentidos:");
  // «perímetros,» is alone on its line and the cell above it ends in a comma, but it starts in the
  // first column like the other names and keeps the step of 13. It stays a row and is not added to
  // the volumes.
  const lista = [
    ...renglon(100, ["sumas,", 50], ["restas de dos números,", 150]),
    ...renglon(87, ["áreas,", 50], ["volúmenes de cuerpos,", 150]),
    ...renglon(74, ["perímetros,", 50]),
    ...renglon(61, ["ángulos,", 50], ["distancias a una recta.", 150]),
  ];
  expect(leer(lista)[0]![2]).toEqual(["perímetros,"]);
  // Here the definition goes back to 50, where its term starts, as a paragraph with its first word
  // set apart would do. «vuelve.» is 12 below and completes the sentence, but it must be loose
  // text and not end up in a cell.
  const definiciones = ["Arteria", "Venilla"].flatMap((termino, i) => [
    ...renglon(100 - 30 * i, [termino, 50], ["Lleva la sangre por todo el cuerpo y", 100]),
    ...renglon(88 - 30 * i, ["vuelve.", 50]),
  ]);
  expect(leer(definiciones)).toContain("vuelve.");
  // There are three columns, at 50, 65 and 110, and the sentence of the third goes on for two
  // lines at 65, under the year. The parenthesis opened before «primero» is not closed until
  // «Zaragoza)», so both lines belong to the third cell.
  const conSangria = [
    ...renglon(100, ["–", 50], ["1808", 65], ["Empieza la guerra (primero en Madrid, y", 110]),
    ...renglon(88, ["luego en Bailén y en las demás ciudades, con", 65]),
    ...renglon(76, ["Zaragoza)", 65]),
    ...renglon(59, ["–", 50], ["1812", 65], ["Las Cortes de Cádiz", 110]),
    ...renglon(42, ["–", 50], ["1814", 65], ["Vuelve Fernando VII", 110]),
  ];
  expect(leer(conSangria)[0]![0]).toEqual([
    "–",
    "1808",
    "Empieza la guerra (primero en Madrid, y luego en Bailén y en las demás ciudades, con Zaragoza)",
  ]);
});

test("lo que queda de una pregunta encima de sus respuestas no es la cabecera de una tabla", () => {
  // The answers are tried with small letters and with capitals, since both are used as marks.
  for (const escritas of ["a) 9 b) 3 c) 5 d) 1 e) 0", "A) 9 B) 3 C) 5 D) 1 E) 0"]) {
    // The string is cut at the spaces that have a digit before them, so «a) 9 b) 3» gives «a) 9»
    // and «b) 3», and the space inside each answer stays. They are placed 54 apart.
    const respuestas = escritas.split(/(?<=\d) /).map((texto, i) => [texto, 50 + 54 * i] as const);
    const trozos = [
      ...renglon(100, ["{x = 1; y = 2}", 50], ["Se concluye que x + 2y es igual a", 135]),
      ...renglon(72, ...respuestas),
    ];
    // The upper line has a gap of 15, from 120 to 135, and the answers are 28 below it. Both lines
    // have to come out as plain text, with the answers put together again exactly as they were in
    // the string.
    expect(leer(trozos)).toEqual(["{x = 1; y = 2} Se concluye que x + 2y es igual a", escritas]);
  }
});

test("las preguntas de verdadero o falso que van en dos columnas no se mezclan, aunque una quede algo más baja", () => {
  // Each question has its «V» 80 and its «F» 95 to the right of its start, so both halves of the
  // page have the same shape.
  const pregunta = (texto: string, x: number, y: number) => renglon(y, [texto, x], ["V", x + 80], ["F", x + 95]);
  // The right half is 0.1 lower than the left, at 99.9 against 100. The heights are practically
  // the same but not equal, so a comparison that needs exact equality would treat this page
  // differently from one that is level.
  const columnas = [
    ...pregunta("a) 1 + 1 = 2", 50, 100),
    ...pregunta("b) 3 + 0 = 0", 50, 85),
    ...pregunta("c) 3 × 3 = 9", 200, 99.9),
    ...pregunta("d) 0 : 3 = 1", 200, 84.9),
  ];
  expect(leer(columnas)).toEqual([
    [
      ["a) 1 + 1 = 2", "V", "F"],
      ["b) 3 + 0 = 0", "V", "F"],
    ],
    [
      ["c) 3 × 3 = 9", "V", "F"],
      ["d) 0 : 3 = 1", "V", "F"],
    ],
  ]);
});

test("una tabla de doble entrada con casillas en blanco deja cada cifra en su columna", () => {
  // Puts the same header, with «I» and «J» but nothing over the names, above the given rows, and
  // returns the first element alone.
  const conCabecera = (...filas: readonly LineaDePdf[][]) =>
    leer([...renglon(100, ["I", 83], ["J", 113]), ...filas.flat()])[0];
  // The last row is a total: it has no name, and its «100», at 138, is beyond both headings. It
  // needs a blank in front and a fourth column that the header does not have.
  expect(
    conCabecera(
      renglon(87, ["A", 50], ["10", 80]),
      renglon(74, ["B", 50], ["50", 80]),
      renglon(61, ["60", 80], ["40", 110], ["100", 138]),
    ),
  ).toEqual([
    ["", "I", "J"],
    ["A", "10"],
    ["B", "50"],
    ["", "60", "40", "100"],
  ]);
  // Nothing is written under «J», so its column exists thanks to the header alone. Without it
  // «0,5» would move one place to the left. The «1» at 143 is centred under the figures at 138 and
  // needs three blanks before it.
  expect(
    conCabecera(
      renglon(87, ["A", 50], ["0,2", 78], ["0,5", 138]),
      renglon(74, ["B", 50], ["0,6", 138]),
      renglon(61, ["1", 143]),
    ),
  ).toEqual([
    ["", "I", "J"],
    ["A", "0,2", "", "0,5"],
    ["B", "", "", "0,6"],
    ["", "", "", "1"],
  ]);
});

test("lo que mide cada cosa de una tabla estrecha va en su columna, aunque sea negativo y quede más cerca", () => {
  // The letters are at 63, under «Disolución», which goes from 40 to 90. Two measures start at 112
  // and the negative one at 97, so the space after its letter shrinks from 44 to 29, and it must
  // still be a cell apart.
  const filas = [
    renglon(100, ["Disolución", 40], ["∆V", 113]),
    ...["0,08", "0,44", "−0,9"].map((medida, i) => renglon(87 - 13 * i, ["ABC"[i]!, 63], [medida, i < 2 ? 112 : 97])),
  ];
  expect(leer(filas.flat())).toEqual([
    [
      ["Disolución", "∆V"],
      ["A", "0,08"],
      ["B", "0,44"],
      ["C", "−0,9"],
    ],
  ]);
});

test("en una tabla de signos, el guion es uno más y no el punto de una lista", () => {
  // The hyphen has 17 between its start and that of its text, as the mark of a list could have.
  // Because the other rows have «+» and «#» in that place, it is read as one more value.
  const filas = [
    ["+", "Pública"],
    ["-", "Privada"],
    ["#", "Protegida"],
  ];
  expect(leer(filas.flatMap(([signo, texto], i) => renglon(100 - 13 * i, [signo!, 50], [texto!, 67])))).toEqual([
    filas,
  ]);
  // The geometry is that of the table above with a hyphen on all three rows, and then it is a
  // list: each mark stays on the line of its text.
  const lista = ["Uno", "Dos", "Tres"].flatMap((texto, i) => renglon(100 - 13 * i, ["-", 50], [texto, 67]));
  expect(leer(lista)).toEqual(["- Uno", "- Dos", "- Tres"]);
});

test("«↑», «=» y «baja» son lo que compara una tabla, y «x | = | 2», unas cuentas", () => {
  // Empty texts are not placed, but the others keep the position of their column, 100 apart, so a
  // blank in the data is a real blank on the page.
  const escribir = (filas: readonly (readonly string[])[]) =>
    leer(
      filas.flatMap((fila, i) =>
        renglon(100 - 13 * i, ...fila.flatMap((texto, j) => (texto ? [[texto, 50 + 100 * j] as const] : []))),
      ),
    );
  // The equals sign appears in different columns and shares them with words and arrows, so it is a
  // value of the table and not a sign between the two sides of an equation.
  const vasos = [
    ["Vaso", "Presión", "Flujo"],
    ["Arteria", "sube", "="],
    ["Vena", "=", "↓"],
    ["Capilar", "baja", "="],
  ];
  expect(escribir(vasos)).toEqual([vasos]);
  // Now the equals sign fills the middle column on both rows, under a blank in the header, and
  // each line reads as an equation. It has to be kept as one text.
  const cuentas = [
    ["Datos", "", "Valor"],
    ["masa", "=", "2 kg"],
    ["fuerza", "=", "4 N"],
  ];
  expect(escribir(cuentas)).toContain("masa = 2 kg");
});

test("el programa numerado que va debajo de lo que hace una orden no se mete en su celda", () => {
  // The code starts at 150, exactly under the description, and 12 below it, as a continuation
  // would. Its two lines carry consecutive numbers, 8 and 9 in the first order, 10 and 11 in the
  // second.
  const orden = (y: number, nombre: string, queHace: string, numero: string) => [
    ...renglon(y, [nombre, 50], [queHace, 150]),
    ...renglon(y - 12, [`\\def${nombre}{%`, 150]).map((linea) => ({ ...linea, numero })),
    ...renglon(y - 24, ["}", 150]).map((linea) => ({ ...linea, numero: `${Number(numero) + 1}` })),
  ];
  const leidas = leer([
    ...orden(200, "\\ordenar", "Ordena los ficheros", "8"),
    ...orden(160, "\\borrar", "Los borra", "10"),
  ]);
  // Cells and loose lines are flattened together, and none may have the code stuck behind other
  // text with a space. The check after it makes sure that the code has not simply been lost.
  expect(leidas.flat(2).filter((texto) => /\S \\def/.test(texto))).toEqual([]);
  expect(leidas).toContain("\\def\\borrar{%");
});

test("una página con miles de rótulos, unos en su recuadro y otros no, se lee entera", () => {
  // The labels all start at 50 and are 30 apart, and every other one starts a box of its own. With
  // 10,000 of them, a step that compared each with all the others would need about a hundred
  // million comparisons.
  const rotulos = Array.from({ length: 10_000 }, (_, i) => ({
    ...renglon(-30 * i, ["Valle", 50])[0]!,
    ...(i % 2 === 0 && { enSuCaja: "empieza" as const }),
  }));
  // One element for each label means that none was joined to another or dropped.
  expect(leer(rotulos)).toHaveLength(rotulos.length);
});

test("el nombre que no cabe en su columna lleva lo suyo debajo, en la misma fila, y un párrafo con algo sangrado debajo no", () => {
  // The second name is alone at 82 and its explanation is alone at 70, in the column at 90. The 12
  // between them is less than the 18 between the other rows, but they share no height.
  const ordenes = (segunda: string, explica: string) =>
    leer([
      ...renglon(100, ["gt", 50], ["Pasa de hoja.", 90]),
      ...renglon(82, [segunda, 50]),
      ...renglon(70, [explica, 90]),
      ...renglon(52, ["q", 50], ["Sale del programa.", 90]),
      ...renglon(34, ["u", 50], ["Deshace lo último.", 90]),
    ]);
  // «AvPág, C-f» goes from 50 to 100 and so invades the column at 90, which is why its explanation
  // had to go below. The two lines make one row.
  expect(ordenes("AvPág, C-f", "Avanza una página.")).toEqual([
    [
      ["gt", "Pasa de hoja."],
      ["AvPág, C-f", "Avanza una página."],
      ["q", "Sale del programa."],
      ["u", "Deshace lo último."],
    ],
  ]);
  // Each of these nine names has 14 characters and reaches 120, past the 90 of the explanations,
  // and has its own 12 below. The two short ones at 130 and 115 are the only rows with both cells
  // level, and the total is 2 + 9 = 11.
  const largas = Array.from({ length: 9 }, (_, i) => [
    ...renglon(100 - 30 * i, [`OPCIÓN_LARGA_${i}`, 50]),
    ...renglon(88 - 30 * i, ["Lo que hace.", 90]),
  ]);
  const cortas = [130, 115].flatMap((y) => renglon(y, ["OP", 50], ["Lo que hace.", 90]));
  expect(leer([...cortas, ...largas.flat()])[0], "aunque casi todos sean largos").toHaveLength(11);
  // The first text is a whole sentence that ends in a colon and the second starts with a bullet.
  // They have the same places as the long name and its explanation, yet the second stays loose.
  expect(ordenes("Las que no están aquí se explican en su sitio, más abajo:", "• Las de copiar.")).toContain(
    "• Las de copiar.",
  );
});

test("el nombre que sigue debajo, con sangría y sus datos a esa altura, es de una fila, y el título de varias no", () => {
  const filas = (...saltos: readonly number[]) => {
    // Each height is 200 less all the jumps up to that line: 0, 13 and 11 give 200, 187 and 176.
    const alturas = saltos.map((_, i) => 200 - saltos.slice(0, i + 1).reduce((suma, salto) => suma + salto));
    return [
      ...renglon(alturas[0]!, ["Génesis", 50], ["Gn", 200], ["50", 280]),
      ...renglon(alturas[1]!, ["Evangelio", 50]),
      ...renglon(alturas[2]!, ["según Mateo", 55], ["Mt", 200], ["28", 280]),
      ...renglon(alturas[3]!, ["Carta", 50]),
      ...renglon(alturas[4]!, ["a los gálatas", 55], ["Ga", 200], ["6", 280]),
      ...renglon(alturas[5]!, ["Apocalipsis", 50], ["Ap", 200], ["22", 280]),
    ];
  };
  // The second line of a name is 11 below the first, and names are 13 apart. The data are level
  // with the second line, at 55, so the first one would otherwise be a row with nothing beside it.
  expect(leer(filas(0, 13, 11, 13, 11, 13))).toEqual([
    [
      ["Génesis", "Gn", "50"],
      ["Evangelio según Mateo", "Mt", "28"],
      ["Carta a los gálatas", "Ga", "6"],
      ["Apocalipsis", "Ap", "22"],
    ],
  ]);
  // With the same texts and the same indent but 13 everywhere, nothing ties «Evangelio» to the
  // line below more than to the one above, and it stays as a row of one cell.
  expect(leer(filas(0, 13, 13, 13, 13, 13))[0]).toContainEqual(["Evangelio"]);
});

test("lo que sigue en otro renglón de una columna de en medio es de la fila de encima, si está a medias o más cerca que las filas", () => {
  // All the lines are 12 apart, so the distance does not help; «lanzadera,» ends in a comma, and
  // that leaves its cell unfinished.
  const requisitos = [
    ...renglon(100, ["Orden", 50], ["Necesita", 150], ["Gasta", 250]),
    ...renglon(88, ["abandonar", 50], ["lanzadera,", 150], ["nada", 250]),
    ...renglon(76, ["transportador", 150]),
    ...renglon(64, ["capturar", 50], ["radio", 150], ["tiempo", 250]),
  ];
  expect(leer(requisitos)[0]![1]).toEqual(["abandonar", "lanzadera, transportador", "nada"]);
  // «Conmutador» is 11 below «Servidor,», and paso is the distance to each of the following rows.
  const estados = (paso: number) =>
    leer([
      ...renglon(200, ["Servidor,", 50], ["Entra", 110], ["AUSENTE", 160], ["Aviso", 250]),
      ...renglon(189, ["Conmutador", 50]),
      ...renglon(189 - paso, ["Placa", 50], ["Sale", 110], ["ACTIVO", 160], ["Aviso", 250]),
      ...renglon(189 - 2 * paso, ["Fuente", 50], ["Sale", 110], ["ACTIVO", 160], ["Aviso", 250]),
    ])[0]![0];
  // With 20 the second line is clearly nearer to its row than the rows are to each other, and it
  // is joined. With 11 everything is evenly spaced and it is not, in spite of the comma: unlike
  // «transportador», it is in the first column.
  expect(estados(20)).toEqual(["Servidor, Conmutador", "Entra", "AUSENTE", "Aviso"]);
  expect(estados(11)).toEqual(["Servidor,", "Entra", "AUSENTE", "Aviso"]);
  // The second line is 11 below the first, nearer than the 19 between the other rows, but it has
  // two texts, one in each column. Joining them would make one animal out of two.
  const animales = [
    ...renglon(100, ["Mamíferos", 50], ["gato montés", 110], ["wild cat", 180]),
    ...renglon(89, ["rata común", 110], ["mouse", 180]),
    ...renglon(70, ["Aves", 50], ["gorrión", 110], ["sparrow", 180]),
    ...renglon(51, ["Peces", 50], ["trucha", 110], ["trout", 180]),
  ];
  expect(leer(animales)[0]![1], "dos nombres no son uno").toEqual(["", "rata común", "mouse"]);
});

test("dos renglones estirados con sus igualdades son una frase, y no una tabla", () => {
  // The equals sign of the first line is at 134, and those of the second at 63 and 156, so the
  // wide gaps do not fall in the same places. Each line has to be read straight through.
  const frase = [
    ...renglon(100, ["es la hélice x", 50], ["=", 134], ["cos(2z),", 152]),
    ...renglon(87, ["y", 50], ["=", 63], ["sen(2z), con z", 77], ["=", 156], ["[0, 2].", 170]),
  ];
  expect(leer(frase)).toEqual(["es la hélice x = cos(2z),", "y = sen(2z), con z = [0, 2]."]);
});

test("los pasos de una deducción, alineados por su signo, no son una tabla", () => {
  // The signs line up at 110 and the right-hand sides at 140 on all three lines, while the
  // left-hand sides start at 60, 50 and 75. The alignment is as good as that of a table, so it is
  // the sign in the middle that has to decide.
  const pasos = [
    ...renglon(100, ["A ∩ B", 60], ["⊆", 110], ["A", 140]),
    ...renglon(85, ["(A ∩ B) ∪ C", 50], ["⊆", 110], ["A ∪ C", 140]),
    ...renglon(70, ["C", 75], ["⊆", 110], ["A ∪ C", 140]),
  ];
  expect(leer(pasos)).toEqual(["A ∩ B ⊆ A", "(A ∩ B) ∪ C ⊆ A ∪ C", "C ⊆ A ∪ C"]);
});

test("dos renglones de fórmulas centrados, o una igualdad que sigue en la columna de al lado, no son una tabla", () => {
  // The starts do not agree between the lines, 100 and 160 against 120 and 175. The two formulas
  // on each line are joined with «; » so that they do not read as one.
  const centradas = [
    ...renglon(100, ["v = at", 100], ["x = vt + at^2", 160]),
    ...renglon(85, ["F = ma", 120], ["p = mv", 175]),
  ];
  expect(leer(centradas)).toEqual(["v = at; x = vt + at^2", "F = ma; p = mv"]);
  // The same four formulas, now starting at 100 and 160 on both lines, are a table.
  const enColumnas = [
    ...renglon(100, ["v = at", 100], ["x = vt + at^2", 160]),
    ...renglon(85, ["F = ma", 100], ["p = mv", 160]),
  ];
  expect(leer(enColumnas)).toEqual([
    [
      ["v = at", "x = vt + at^2"],
      ["F = ma", "p = mv"],
    ],
  ]);
  // The columns agree here too, but the second piece starts with a plus sign and needs what comes
  // before it. It is joined with a space and not with «; », since it is a single equation.
  const alineada = [...renglon(100, ["r = ai", 100], ["+ bj", 190]), ...renglon(85, ["r = 2ti", 100], ["+ 3tj", 190])];
  expect(leer(alineada)).toEqual(["r = ai + bj", "r = 2ti + 3tj"]);
});

test("los renglones justificados de un párrafo no son una tabla, aunque dos huecos caigan casi en el mismo sitio", () => {
  // The gaps go from 280 to 295 and from 275 to 290: both are 15 wide and they are displaced by
  // just 5. The two lines end at 355, as those of a justified paragraph do.
  const parrafo = [
    ...renglon(100, ["Para que vaya más deprisa, prueba la opción -S", 50], ["si los datos", 295]),
    ...renglon(87, ["de tu fichero, o casi todos los demás, llevan", 50], ["muchos huecos", 290]),
  ];
  expect(leer(parrafo).every((elemento) => typeof elemento === "string")).toBe(true);
});

test("en una factura, «Base imponible» va una vez, al lado de su importe, y no en las columnas por las que pasa", () => {
  // «Base imponible» goes from 140 to 210, over both «Cantidad», from 120 to 160, and «Precio»,
  // from 180 to 210. It is expected in the first of them, with a blank in the other so that
  // «13,00» stays under «Importe».
  const factura = [
    ...renglon(100, ["Concepto", 50], ["Cantidad", 120], ["Precio", 180], ["Importe", 230]),
    ...renglon(87, ["Lápices", 50], ["10", 150], ["0,50", 190], ["5,00", 245]),
    ...renglon(74, ["Gomas", 50], ["4", 155], ["2,00", 190], ["8,00", 245]),
    ...renglon(61, ["Base imponible", 140], ["13,00", 240]),
  ];
  expect(leer(factura)[0]![3]).toEqual(["", "Base imponible", "", "13,00"]);
  // Lo que no cae en ninguna columna no detiene la lectura.
  const celdas = [10, 200, 300].map((x) => ({ x, fin: x + 20, lineas: renglon(50, ["otra", x]) }));
  // The single column goes from 0 to 50, so of the three cells, at 10, 200 and 300, the last two
  // are outside it. The row is also the only one in the list that is passed, and the result must
  // still have three elements.
  const fila = { celdas, arriba: 50, abajo: 50 };
  expect(colocar(fila, [{ x: 0, fin: 50 }], [fila])).toHaveLength(3);
});

test("las opciones de una opción, con lo que hace cada una al lado, son filas y no siguen su frase", () => {
  const opciones = [
    ["ancho", "Lo que ocupa, contando desde el margen y hasta el otro lado.", ""],
    ["sitio", "Dónde va cada cosa de las que lleva escritas.", ""],
    ["", "t", "pegado arriba"],
    ["", "b", "pegado abajo"],
    ["letra", "La que lleva dentro de cada una de las celdas que tiene.", ""],
    ["", "n", "Negrita."],
    ["", "c", "Cursiva."],
  ];
  // The rows without a name start at 110, in the column of the descriptions, and put their own
  // text at 170. The long descriptions run over that place, so the third column is visible only in
  // the inner rows.
  const lineas = opciones.flatMap(([nombre, texto, dentro], i) =>
    nombre ? renglon(200 - 17 * i, [nombre, 50], [texto!, 110]) : renglon(200 - 17 * i, [texto!, 110], [dentro!, 170]),
  );
  expect(leer(lineas)).toEqual([opciones]);
  // «2=bien,» is 80 away from the end of «1=otra,», as in a line stretched to the margin, but
  // there is nothing beside either of them in the other columns and the sentence above ends in a
  // colon.
  const estirada = [
    ...renglon(200, ["-a", 50], ["entero", 110], ["Lo que se le dice al servidor:", 170]),
    ...renglon(187, ["1=otra,", 170], ["2=bien,", 285]),
    ...renglon(174, ["3=mal", 170]),
    ...renglon(161, ["-p", 50], ["entero", 110], ["Los segundos que espera antes.", 170]),
  ];
  // The pattern requires the values to follow the sentence in its own cell and in order, but
  // leaves open what separates one value from the next.
  expect(leer(estirada).join()).toMatch(/servidor: 1=otra.*2=bien.*3=mal/);
});

test("dos fichas seguidas que no empiezan en el mismo sitio no pierden su primera fila", () => {
  // The second record starts 7 to the right of the first in both columns and 19 below its last
  // row, while rows are 13 apart.
  const fichas = ["Dirección:", "Direcciones:"].map((nombre) => [
    [nombre, "http://www.ejemplo.es"],
    ["Archivos:", "palabras.gz"],
    ["Notas:", "con su licencia"],
  ]);
  const lineas = fichas.flatMap((ficha, i) =>
    ficha.flatMap(([nombre, dato], j) => renglon(200 - 45 * i - 13 * j, [nombre!, 50 + 7 * i], [dato!, 130 + 7 * i])),
  );
  // A single table with six rows is expected. The first row of the second record is the one at
  // risk, because its small shift and larger gap could make it pass for something else.
  expect(leer(lineas)).toEqual([fichas.flat()]);
});

test("«Valor de ejemplo», en una columna tan estrecha que separa sus palabras, es el nombre de una sola", () => {
  // «Valor» ends at 255 and «de» starts at 270, a gap of 15 that no row below repeats. «ejemplo»
  // goes on at 230 in the next line, so the three words are one heading.
  const lineas = [
    ...renglon(200, ["Propiedad", 50], ["Tipo", 150], ["Valor", 230], ["de", 270]),
    ...renglon(187, ["ejemplo", 230]),
    ...[["cuerpo", "Real", "2.4"] as const, ["estrofa", "Texto", "dos"] as const].flatMap(([nombre, tipo, valor], i) =>
      renglon(172 - 15 * i, [nombre, 50], [tipo, 150], [valor, 230]),
    ),
  ];
  expect(leer(lineas)).toEqual([
    [
      ["Propiedad", "Tipo", "Valor de ejemplo"],
      ["cuerpo", "Real", "2.4"],
      ["estrofa", "Texto", "dos"],
    ],
  ]);
});

test("dos órdenes que siguen en otro renglón de su celda no parten la tabla en la que están", () => {
  const orden = (y: number, ...celdas: Parameters<typeof renglon>[1][]) =>
    renglon(y, ...celdas).map((linea) => ({ ...linea, paso: 5 }));
  // All the heights are 13 apart and the split cells arrive column by column. The brace and the
  // parenthesis opened at 174 are closed at 161, which shows that the two lines are one row
  // although both columns have text on each.
  const lineas = [
    ...renglon(200, ["Antes", 50], ["Ahora", 170]),
    ...orden(187, ["\\nota uno", 50], ["(nota uno)", 170]),
    ...orden(174, ["\\nota { uno", 50]),
    ...orden(161, ["dos }", 50]),
    ...orden(174, ["(nota uno", 170]),
    ...orden(161, ["dos)", 170]),
    ...orden(148, ["\\letra", 50], ["#:letra", 170]),
  ];
  expect(leer(lineas)).toEqual([
    [
      ["Antes", "Ahora"],
      ["\\nota uno", "(nota uno)"],
      ["\\nota { uno dos }", "(nota uno dos)"],
      ["\\letra", "#:letra"],
    ],
  ]);
});

test("la última fila de una matriz, debajo de unos puntos suspensivos, va en las columnas de las demás", () => {
  const matriz = [
    [":", "c1", "c2", "...", "cn"],
    ["f1", "a1", "b1", "...", "z1"],
    ["", "...."],
    ["fm", "am", "bm", "...", "zm"],
  ];
  // The columns are 22 apart and the empty texts are skipped. The dots go from 72 to 92 and are
  // alone on their line, so they could be taken for the end of the table, and the last row would
  // then lose its columns.
  const lineas = matriz.flatMap((fila, i) =>
    renglon(200 - 13 * i, ...fila.flatMap((texto, j) => (texto ? [[texto, 50 + 22 * j] as const] : []))),
  );
  expect(leer(lineas)).toEqual([matriz]);
});

test("una orden que llena su columna no se pega a lo que hace, que empieza justo donde lo de las demás", () => {
  const pieza = (texto: string, x: number, fija: boolean) => ({
    texto,
    x,
    fin: x + 5 * texto.length,
    y: 88,
    tam: 10,
    fija,
  });
  // «quotation» has nine letters and ends at 95, exactly where its explanation starts. There is no
  // gap to cut at, and the text of the line comes already stuck together; what marks the border is
  // the start of the second piece, which agrees with the other rows.
  const piezas = [pieza("quotation", 50, true), pieza("Una cita larga", 95, false)];
  const [orden] = renglon(88, ["quotationUna cita larga", 50]);
  const lineas = [
    ...renglon(100, ["quote", 50], ["Una cita", 95]),
    { ...orden!, piezas },
    ...renglon(76, ["verse", 50], ["Unos versos", 95]),
    ...renglon(64, ["center", 50], ["En medio", 95]),
  ];
  expect(leer(lineas)).toEqual([
    [
      ["quote", "Una cita"],
      ["quotation", "Una cita larga"],
      ["verse", "Unos versos"],
      ["center", "En medio"],
    ],
  ]);
  // Lo que cierra una orden puede ir en la misma pieza que lo que abre la de al lado.
  const pegada = renglon(88, ["it{texto}{\\it texto}", 50])[0]!;
  // The third piece goes from 90 to 115 and the column starts at 95, after its first character. So
  // the cut has to fall inside the piece: the closing brace stays on the left and the opening one
  // goes to the right.
  const suyas = [
    pieza("it{", 50, true),
    pieza("texto", 65, false),
    pieza("}{\\it", 90, true),
    pieza("texto}", 120, false),
  ];
  const ordenes = [
    ...renglon(100, ["bf{a}", 50], ["{\\bf a}", 95]),
    { ...pegada, piezas: suyas },
    ...renglon(76, ["sc{a}", 50], ["{\\sc a}", 95]),
    ...renglon(64, ["sl{a}", 50], ["{\\sl a}", 95]),
  ];
  expect(leer(ordenes).flat()).toContainEqual(["it{texto}", "{\\it texto}"]);
  // Sus piezas pueden no llegar en orden.
  const [revuelta] = renglon(88, ["quotationUna cita larga, y otra", 50]);
  // The piece at 150 arrives before the one at 95, and the pieces together do not spell the text
  // of the line, since «, y otra» is in none of them. The full text has to survive whole instead
  // of being rebuilt from them.
  const conTres = [
    ...renglon(100, ["quote", 50], ["Una cita", 95], ["Una", 150]),
    { ...revuelta!, piezas: [pieza("quo", 50, true), pieza("tation", 150, true), pieza("Una cita larga", 95, false)] },
    ...renglon(76, ["verse", 50], ["Unos versos", 95], ["Dos", 150]),
  ];
  expect(leer(conTres).flat(2).join(" ")).toContain(revuelta!.texto);
});

test("en la primera fila, el hueco de detrás de un punto tampoco es de otra columna si la frase sigue debajo", () => {
  // The first sentence ends at 215 and the second starts at 225, a gap of 10. No other row has
  // anything there, and the second sentence goes on at 130, where the first one started, so both
  // are the same cell.
  const lineas = [
    ...renglon(100, ["editor", 50], ["Quién la publica.", 130], ["No hace falta si son", 225]),
    ...renglon(88, ["conocidas.", 130]),
    ...renglon(76, ["autor", 50], ["Quién la escribe.", 130]),
    ...renglon(64, ["título", 50], ["Cómo se llama.", 130]),
  ];
  expect(leer(lineas)[0]).toEqual([
    ["editor", "Quién la publica. No hace falta si son conocidas."],
    ["autor", "Quién la escribe."],
    ["título", "Cómo se llama."],
  ]);
});

test("lo que se teclea en medio de dos frases, una debajo de otra, no las hace una tabla, y lo que explica cada orden, sí", () => {
  // Gives a fixed step of 5 to the second cell of the line, the one that is typed, and leaves the
  // others as they are.
  const conOrden = (y: number, ...celdas: Parameters<typeof renglon>[1][]) =>
    renglon(y, ...celdas).map((linea, i) => (i === 1 ? { ...linea, paso: 5 } : linea));
  // The gaps on both sides of the typed name are 8.5 on the two lines: 135 to 143.5 and 213.5 to
  // 222 on the first. The last pieces agree at 222 by chance, and the typed ones, at 143.5 and
  // 163.5, do not.
  const frases = [
    ...conOrden(120, ["• Abre el paquete", 50], ["apuntes.tar.xz", 143.5], ["en una carpeta.", 222]),
    ...conOrden(97, ["• Entra en la carpeta", 50], ["apuntes-19", 163.5], ["y teclea esto", 222]),
  ];
  expect(leer(frases)).toEqual([
    "• Abre el paquete apuntes.tar.xz en una carpeta.",
    "• Entra en la carpeta apuntes-19 y teclea esto",
  ]);
  // Here the orders start at 118.5 and the explanations at 137 on both lines. «Ir a otra» ends at
  // 95 and leaves 23.5 before its order, a gap that comes from the column and not from a space
  // between words.
  const tabla = [
    ...conOrden(120, ["Ver la lista", 50], ["ls", 118.5], ["la de aquí", 137]),
    ...conOrden(107, ["Ir a otra", 50], ["cd", 118.5], ["la que digas", 137]),
  ];
  expect(leer(tabla)).toHaveLength(1);
});

test("la cabecera en letra de máquina es de su tabla, y dos renglones de una cita con huecos no son otra", () => {
  const nombres = ["dia", "hora", "sala"];
  // The three names arrive as one line, with runs of spaces between them, and the pieces give the
  // real places, 48, 98 and 148. The data start 5 or 7 further to the right, at 53, 105 and 155.
  const cabecera = {
    ...renglon(112, ["dia  hora     sala", 48])[0]!,
    paso: 5,
    piezas: [48, 98, 148].map((x, i) => ({
      texto: nombres[i]!,
      x,
      fin: x + 5 * nombres[i]!.length,
      y: 112,
      tam: 10,
      fija: true,
    })),
  } as LineaDePdf;
  const filas = [100, 88].flatMap((y) => renglon(y, ["1", 53], ["9", 105], ["A", 155]));
  expect(leer([cabecera, ...filas])).toEqual([[nombres, ["1", "9", "A"], ["1", "9", "A"]]]);
  const entera = "x".repeat(47);
  // The three full lines end at 305, and the two stretched ones are set to end there too. Their
  // second halves agree at 185, so each looks like a row with two cells.
  const cita = [
    ...[0, 1, 2].flatMap((i) => renglon(160 - 12 * i, [`[${i}] ${entera}`, 50])),
    ...renglon(124, ["lo que dice su autor.", 65], ["Madrid, 2017, con otros", 185]),
    ...renglon(112, ["en otro de sus textos.", 65], ["También está en la web,", 185]),
  ].map((linea) => (linea.x === 185 ? { ...linea, fin: 305 } : { ...linea, fin: linea.x === 50 ? 305 : linea.fin }));
  // Five elements for five lines: none is joined to another, and the last two do not make a table.
  expect(leer(cita)).toHaveLength(5);
});

test("los títulos de un currículum, aunque empiecen donde la segunda columna, no son filas de lo que tienen encima ni debajo", () => {
  const datos = (y: number, ...filas: readonly (readonly string[])[]) =>
    filas.flatMap((fila, i) => renglon(y - 13 * i, ...fila.map((texto, j) => [texto, 50 + 90 * j] as const)));
  const titulo = (y: number, texto: string, x: number, tam: number) =>
    renglon(y, [texto, x]).map((una) => ({ ...una, tam }));
  const estudios = [
    ["2015", "Grado"],
    ["2019", "Máster"],
  ];
  const idiomas = [
    ["Inglés", "Alto", "Oral"],
    ["Francés", "Bajo", "Escrito"],
  ];
  // Three titles start at 140, where the second column does, with a letter of 13; «Otros» starts
  // at 50, in the first column, and is just slightly larger than the text, with 11. Each of them
  // is nearer to the table below than to the one above.
  const curriculum = [
    ...titulo(320, "Estudios", 140, 13),
    ...datos(300, ...estudios),
    ...titulo(260, "Idiomas", 140, 13),
    ...datos(240, ...idiomas),
    ...titulo(200, "Publicaciones", 140, 13),
    ...datos(180, ...estudios),
    ...titulo(144, "Otros", 50, 11),
    ...datos(128, ...estudios),
  ];
  const leidos = ["Estudios", estudios, "Idiomas", idiomas, "Publicaciones", estudios, "Otros", estudios];
  expect(leer(curriculum)).toEqual(leidos);
});

test("la fila que tiene en blanco su primera celda no se pega a la de encima, si cabía en ella", () => {
  // Rows are 12 apart with no difference between them. «.» takes 5 of a column in which «Sirve
  // para separar» takes 90, so «~» would have fitted beside it and is not there for lack of room.
  const signos = [
    ["Espacio", "Sirve para separar"],
    ["Punto", "."],
    ["", "~"],
    ["Coma", ","],
    ["Raya", "—"],
    ["Barra", "/"],
    ["Guion", "-"],
  ];
  const escribir = (filas: readonly (readonly string[])[]) =>
    filas.flatMap(([nombre, dato], i) => {
      // An empty text is not placed at all, and the other one keeps its own start, so a row
      // without a name has its text at 150.
      return renglon(
        100 - 12 * i,
        ...(
          [
            [nombre!, 50],
            [dato!, 150],
          ] as const
        ).filter(([texto]) => texto),
      );
    });
  expect(leer(escribir(signos))).toEqual([signos]);
  // Lo que no cabía sigue siendo de su fila.
  const partida = signos.with(1, ["Punto", "Cierra una frase,"]).with(2, ["", "y no más"]);
  // «Cierra una frase,» is nearly as long as the widest cell and ends in a comma, so the line
  // below is its continuation and the table has one row less. The calls to with return copies,
  // which leaves signos as it was.
  expect(leer(escribir(partida))[0]).toHaveLength(signos.length - 1);
});

test("una tabla de órdenes con lo que da cada una no se deshace por otra más estrecha que lleva pegada debajo", () => {
  const orden = (y: number, texto: string, x: number) => ({ ...renglon(y, [texto, x])[0]!, paso: 5 });
  // Each order takes two lines: the typed one, with a fixed step, and what it prints, 40 to the
  // right. hueco is the distance from one pair to the next.
  const fila = (y: number, x: number, hueco: number, ...ordenes: readonly string[]) =>
    ordenes.flatMap((texto, i) => {
      const donde = x + hueco * i;
      return [
        { ...orden(y, `\\${texto}`, donde), alLado: i > 0 },
        { ...renglon(y, [texto, donde + 40])[0]!, alLado: true },
      ];
    });
  const ancha = [
    ["sen", "cos", "tan"],
    ["log", "exp", "det"],
    ["max", "min", "sup"],
  ].map((ordenes, i) => fila(100 - 13 * i, 50, 90, ...ordenes));
  // The narrow table is 14 below the last row of the wide one, almost the 13 between rows. Its
  // columns start at 74, 114, 189 and 229, and those of the wide one at 50, 90, 140, 180, 230 and
  // 270.
  const estrecha = [
    ["inf", "lim"],
    ["gcd", "dim"],
  ].map((ordenes, i) => fila(60 - 13 * i, 74, 115, ...ordenes));
  const leidas = leer([...ancha, ...estrecha].flat());
  // Each table keeps its own rows, three and two. The check after it makes sure that the wide one
  // still has its six columns.
  expect(leidas.map((tabla) => tabla.length)).toEqual([3, 2]);
  expect(leidas[0]![0]).toEqual(["\\sen", "sen", "\\cos", "cos", "\\tan", "tan"]);
});

test("ni el hueco de una frase ni las páginas de un índice que viene de otra página hacen una tabla, y unos ejercicios numerados sí", () => {
  // The gap in the sentence goes from 215 to 226, and what the line above has on the right starts
  // at 320. They do not agree, so there is no second column.
  const ficha = [
    ...renglon(100, ["Federico García Lorca", 50], ["FGL", 320]),
    ...renglon(85, ["Nació en 1898 en Fuente Vaqueros,", 50], ["y murió en 1936 en Víznar.", 226]),
  ];
  expect(leer(ficha)).not.toContainEqual(expect.any(Array));
  // Si otra fila tiene algo ahí debajo, aunque no sea la de al lado, es una celda.
  const colores = [
    ...renglon(100, ["Cálidos", 50], ["rojo, naranja,", 110], ["parecen cerca", 193]),
    ...renglon(88, ["amarillo", 110]),
    ...renglon(70, ["Fríos", 50], ["azul, verde", 110], ["parecen lejos", 193]),
  ];
  expect(leer(colores)[0]).toContainEqual(["Cálidos", "rojo, naranja, amarillo", "parecen cerca"]);
  // Each line has a numbered title at 50 and a page at 300, and the bold type is the one
  // difference between the two calls: with it the three lines stay loose, and without it they are
  // one table.
  const indice = (enNegrita: boolean) =>
    ["10 Los límites", "11 La licencia", "12 Los autores"].flatMap((titulo, i) =>
      renglon(100 - 20 * i, [titulo, 50], [`${30 + i}`, 300]).map((linea) => ({ ...linea, enNegrita })),
    );
  expect(leer(indice(true))).toHaveLength(3);
  expect(leer(indice(false))).toHaveLength(1);
  // The rows are 38 and 18 apart and the numbers go across, 1 and 2, then 3 and 4. The uneven
  // distances must not cut off the first row.
  const ejercicios = [100, 62, 44].flatMap((y, i) =>
    renglon(y, [`${2 * i + 1}) 2x = 4`, 50], [`${2 * i + 2}) 3x = 6`, 200]),
  );
  expect(leer(ejercicios)).toHaveLength(1);
});
