/*
 * Draws small ruled tables as lists of horizontal and vertical rules, puts text at chosen
 * coordinates, and checks which rows and cells come out. Most cases take one path: the rules go to
 * buscarRejas, and filasConRayas turns each grid found, plus the text lines, into rows of strings,
 * or null when it gives the table up. Others stop earlier, at rejasEscritas, which keeps or drops
 * a grid by what is written in it, or at ponerEnSuCelda, which tags raw text pieces with a cell
 * number before they are built into lines. The coordinates carry the meaning: y grows upwards, and
 * a few units decide whether something belongs to a rule, a cell or a row.
 */
import { expect, test } from "vitest";
import { tablaMarkdown } from "../../markdown.ts";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { juntarRotas } from "./textoDeCelda.ts";
import { guionesDelDocumento } from "../renglones/guiones.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { ponerEnSuCelda } from "./enSuCelda.ts";
import { filasConRayas } from "./filasConRayas.ts";
import { buscarRejas } from "./rejas.ts";
import { rejasEscritas } from "./rejasEscritas.ts";
import { renglonEn as linea } from "../pagina/leerDePrueba.ts";

/**
 * A horizontal rule has no height, so abajo and arriba are the same y. By default it runs from 0
 * to 300, the full width of most tables here.
 */
const tumbada = (y: number, x = 0, fin = 300): Raya => ({ x, fin, abajo: y, arriba: y });
/**
 * A vertical rule has no width. The default height of 0 to 100 has to match the outermost
 * horizontal rules of the table, so shorter or taller tables pass their own limits.
 */
const dePie = (x: number, abajo = 0, arriba = 100): Raya => ({ x, fin: x, abajo, arriba });
/**
 * A raw piece of text, with its size in the first and fourth numbers of the matrix and its
 * position in the last two. The width is 20 whatever the string says, so cases where the real
 * extent matters overwrite it.
 */
const trozo = (str: string, x: number, y: number) => ({ str, width: 20, transform: [10, 0, 0, 10, x, y] });
/**
 * Gives one entry per grid found, and every grid is offered the same full list of lines. An entry
 * is null when the grid exists but its rows can't be settled, which is different from an empty
 * result, where no grid was found.
 */
const leer = (rayas: readonly Raya[], ...lineas: readonly LineaDePdf[]) =>
  buscarRejas(rayas).map((reja) => filasConRayas(reja, lineas));

test("las rayas de una tabla dicen dónde acaba cada celda, y su título no es la cabecera", () => {
  const rayas = [100, 80, 60, 30, 0].map((y) => tumbada(y));
  // The two inner verticals stop at 80, so the strip from 80 to 100 is undivided. It is the place
  // of a title, and the expected rows start below it, at «Criterio».
  const lados = [dePie(0), dePie(300), dePie(100, 0, 80), dePie(200, 0, 80)];
  const tabla = leer(
    [...rayas, ...lados],
    linea("Criterio", 5, 65),
    linea("Puntos", 105, 65),
    linea("Explica el ciclo", 5, 48),
    linea("del agua.", 5, 36),
    linea("3", 105, 42),
    linea("Presentación", 5, 12),
    linea("2", 205, 12),
  );
  // The lines at 48 and 36 both lie between the rules at 60 and 30, so they make one cell. A cell
  // with nothing written still holds its place as an empty string.
  expect(tabla).toEqual([
    [
      ["Criterio", "Puntos", ""],
      ["Explica el ciclo del agua.", "3", ""],
      ["Presentación", "", "2"],
    ],
  ]);
});

/** Dos columnas, con su cabecera y dos filas. */
const DE_DOS_COLUMNAS = [...[80, 60, 30, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 80))];

test("la raya de un quebrado que toca el borde de su celda no la parte en dos filas", () => {
  // The bar at 45 lies inside the row from 30 to 60 and runs from 2 to 12 in a column 150 wide. It
  // starts just 2 units from the border, so nearness to a side can't be enough to make a rule a
  // row border.
  const tabla = leer(
    [...DE_DOS_COLUMNAS, tumbada(45, 2, 12)],
    linea("Función", 5, 65),
    linea("Derivada", 155, 65),
    linea("1/x", 2, 42),
    linea("−1/x^2", 155, 42),
    linea("x", 5, 12),
    linea("1", 155, 12),
  );
  expect(tabla).toEqual([
    [
      ["Función", "Derivada"],
      ["1/x", "−1/x^2"],
      ["x", "1"],
    ],
  ]);
});

test("un programa escrito en una celda guarda sus renglones y sus sangrías, y una orden que no cabía en uno, varios números seguidos o dos nombres centrados no lo son", () => {
  const rayas = [...[140, 120, 80, 40, 20, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 140))];
  // The step is the width of one character, 5 units. The code reader needs it to turn a horizontal
  // offset into a number of spaces.
  const codigo = (texto: string, x: number, y: number) => ({ ...linea(texto, x, y), paso: 5 });
  const [tabla] = leer(
    rayas,
    linea("Tema", 5, 125),
    linea("Programa", 155, 125),
    linea("Bucles", 5, 105),
    codigo("while x > 0:", 155, 105),
    codigo("x = x - 1", 175, 90),
    linea("Copias", 5, 65),
    codigo("copiar los apuntes de mates", 155, 65),
    codigo("en otra carpeta", 155, 50),
    linea("Ejes", 5, 25),
    ...[155, 175, 195].map((x, i) => codigo(String(i), x, 25)),
    linea("Cuentas", 5, 5),
    { ...codigo("sumar", 155, 12), fin: 185 },
    { ...codigo("a", 165, 2), fin: 175 },
  );
  // The second line of the loop starts at 175 and the first at 155: 20 units at 5 a character give
  // four non-breaking spaces. «sumar» runs from 155 to 185 and «a» from 165 to 175, both centred
  // on 170, so that offset is centring and not indentation, and the two are joined with a plain
  // space.
  expect(tablaMarkdown(tabla!)).toBe(
    [
      "| Tema | Programa |",
      "| --- | --- |",
      "| Bucles | while x > 0:<br>\u00a0\u00a0\u00a0\u00a0x = x - 1 |",
      "| Copias | copiar los apuntes de mates en otra carpeta |",
      "| Ejes | 0 1 2 |",
      "| Cuentas | sumar a |",
    ].join("\n"),
  );
});

test("un enlace subrayado que casi toca el borde de su celda no la parte en dos filas", () => {
  // Both underlines lie 2 units below their text and start 2 units from the left border, but end
  // at 102 and 92, well short of the column's end at 150.
  const tabla = leer(
    [...DE_DOS_COLUMNAS, tumbada(40, 2, 102), tumbada(10, 2, 92)],
    linea("Página", 5, 65),
    linea("Visitas", 155, 65),
    linea("www.biologia.ejemplo", 2, 42),
    linea("498", 155, 42),
    linea("www.fisica.ejemplo", 2, 12),
    linea("78", 155, 12),
  );
  expect(tabla).toEqual([
    [
      ["Página", "Visitas"],
      ["www.biologia.ejemplo", "498"],
      ["www.fisica.ejemplo", "78"],
    ],
  ]);
});

test("en una tabla de enlaces subrayados, el más largo, que casi llega a la celda de al lado, tampoco la parte", () => {
  const rayas = [...[60, 30, 0].map((y) => tumbada(y)), ...[0, 100, 200, 300].map((x) => dePie(x, 0, 60))];
  // The middle underline goes from 102 to 197 in a column from 100 to 200, so it nearly touches
  // both sides, and the next one begins at 202. Seen end to end they look much like a broken row
  // rule, yet the rows must stay whole.
  const subrayados = [34, 4].flatMap((y) => [tumbada(y, 2, 32), tumbada(y, 102, 197), tumbada(y, 202, 227)]);
  const filas = [
    ["Átomos", "Enlaces covalentes", "Gases"],
    ["Masa", "Números de oxidación", "Moles"],
  ];
  const escritas = filas.flatMap((fila, i) => fila.map((texto, j) => linea(texto, 2 + 100 * j, 37 - 30 * i)));
  expect(leer([...rayas, ...subrayados], ...escritas)).toEqual([filas]);
});

test("un dibujo que casi toca un lado de la tabla no le pone otra columna", () => {
  // The table ends at 300 and the foreign rules start at 302. If that gap were bridged, a third
  // column would appear, and the rule at 45 could also cut the row between 60 and 30.
  const tabla = leer(
    [...DE_DOS_COLUMNAS, tumbada(45, 302, 390), tumbada(1, 302, 390)],
    linea("Campo", 5, 65),
    linea("Clase", 155, 65),
    linea("edad", 5, 42),
    linea("nombre", 5, 12),
    linea("texto", 155, 12),
  );
  expect(tabla).toEqual([
    [
      ["Campo", "Clase"],
      ["edad", ""],
      ["nombre", "texto"],
    ],
  ]);
});

test("si a una tabla le faltan rayas entre sus filas, las ponen los renglones a la par, y si no los hay no mandan las que tiene", () => {
  // There is no rule between 80 and 30, where three rows are written, while the last row, from 30
  // to 0, is properly closed.
  const rayas = [tumbada(100), tumbada(80), tumbada(30), tumbada(0), dePie(0), dePie(100), dePie(300)];
  const cabecera = [linea("Mes", 5, 85), linea("Gasto", 105, 85)];
  const filas = [65, 50, 35].flatMap((y, i) => [linea(`mes ${i}`, 5, y), linea(`${i} €`, 105, y)]);
  // The last row has two lines on the left, at 17 and 5, but one on the right, at 17. With no
  // partner at 5, the lower line is a continuation, and the result is «mes 3 o 4».
  const ultima = [linea("mes 3", 5, 17), linea("o 4", 5, 5), linea("3 €", 105, 17)];
  expect(leer(rayas, ...cabecera, ...filas, ...ultima)).toEqual([
    [
      ["Mes", "Gasto"],
      ["mes 0", "0 €"],
      ["mes 1", "1 €"],
      ["mes 2", "2 €"],
      ["mes 3 o 4", "3 €"],
    ],
  ]);
  // One more value at 5 pairs both lines of the last row, so a ruled row now looks like two. The
  // rules and the text disagree, and the whole table comes back as null instead of as a guess.
  expect(leer(rayas, ...cabecera, ...filas, ...ultima, linea("4 €", 105, 5))).toEqual([null]);
});

test("tres renglones a la par son tres filas, aunque alguno no cupiera en el de encima, si no son los de una frase", () => {
  const rayas = [
    tumbada(100, 0, 130),
    tumbada(80, 0, 130),
    tumbada(30, 0, 130),
    ...[0, 60, 130].map((x) => dePie(x, 30)),
  ];
  // Places text by its right edge, counting 5 units a character: «lbf» ending at 55 starts at 40.
  // The end is then set explicitly so that right-aligned cells share exactly the same edge.
  const aLaDerecha = (texto: string, fin: number, y: number) => ({ ...linea(texto, fin - 5 * texto.length, y), fin });
  // Takes one writer for each column and drops the header from the result. The position is chosen
  // by comparing the writer with linea itself: linea gets a left edge, 5 or 65, and anything else
  // gets a right edge, 55 or 125. A wrapper round linea would therefore be placed as if it were
  // right-aligned.
  const leerFilas = (poner: typeof linea, otra: typeof linea, ...filas: readonly (readonly [string, string])[]) =>
    leer(
      rayas,
      linea("Signo", 5, 85),
      linea("Unidad", 65, 85),
      ...filas.flatMap(([signo, unidad], i) => [
        poner(signo, poner === linea ? 5 : 55, 65 - 10 * i),
        otra(unidad, otra === linea ? 65 : 125, 65 - 10 * i),
      ]),
    )[0]!.slice(1);
  const unidades = [
    ["N", "Newton"],
    ["lbf", "libra fuerza"],
    ["dyn", "dina"],
    ["kip", "kip"],
  ] as const;
  // The four lines, at 65, 55, 45 and 35, share a single ruled band from 80 to 30, so the rows
  // come from the paired text alone.
  expect(leerFilas(aLaDerecha, linea, ...unidades)).toEqual(unidades);
  const cuentas = [
    ["2,5·10^6", "2.500.000 m"],
    ["1,5·10^0", "1,5 m"],
    ["1,2·10^4", "12.000 m"],
  ] as const;
  expect(leerFilas(linea, aLaDerecha, ...cuentas)).toEqual(cuentas);
  // The same geometry with phrases that read on downwards, such as «ver cifras», «o», «ver
  // letras», must give one row. Pairing by height isn't enough; what is written also counts.
  expect(
    leerFilas(linea, linea, ["ver cifras", "Pulsar arriba"], ["o", "cambia entre"], ["ver letras", "los dos modos"]),
  ).toEqual([["ver cifras o ver letras", "Pulsar arriba cambia entre los dos modos"]]);
});

test("con raya entre casi todas las filas, la que lleva dos renglones a la par es una sola", () => {
  // Nine rules make eight rows of 20 units, and seven of them hold a single line per cell. That
  // regularity is what lets the eighth keep its two paired lines together.
  const rayas = [
    ...Array.from({ length: 9 }, (_, i) => tumbada(160 - 20 * i)),
    ...[0, 100, 300].map((x) => dePie(x, 0, 160)),
  ];
  const filas = Array.from({ length: 7 }, (_, i) => [
    linea(`Grupo ${i}`, 5, 145 - 20 * i),
    linea("LEER", 105, 145 - 20 * i),
  ]);
  // Both columns have lines at 11 and 3, the same pattern that makes two rows where rules are
  // missing. Here the result must be one row.
  const doble = [linea("Grupo", 5, 11), linea("último", 5, 3), linea("PONER,", 105, 11), linea("QUITAR", 105, 3)];
  const [tabla] = leer(rayas, ...filas.flat(), ...doble);
  expect(tabla?.at(-1)).toEqual(["Grupo último", "PONER, QUITAR"]);

  // The same rule on a smaller table: four rows of 20 units and a last one of 30 that holds the
  // split text.
  const pocas = [
    ...[0, 30, 50, 70, 90, 110].map((y) => tumbada(y)),
    ...[0, 100, 200, 300].map((x) => dePie(x, 0, 110)),
  ];
  const cortas = [95, 75, 55, 35].flatMap((y) =>
    ["Nombre", "Valor", "D"].map((texto, i) => linea(texto, 5 + 100 * i, y)),
  );
  const partida = [linea("Otro", 5, 17), linea("nombre", 5, 5), linea("Uno,", 105, 17), linea("dos", 105, 5)];
  // The third cell has «D» at 17 and nothing at 5, so one column doesn't take part in the second
  // line, and the row stays whole.
  expect(leer(pocas, ...cortas, ...partida, linea("D", 205, 17))[0]?.at(-1)).toEqual(["Otro nombre", "Uno, dos", "D"]);
});

test("con raya entre las filas, unas listas con distintos renglones son una sola, y dos renglones con lo mismo, dos", () => {
  const rayas = [
    ...[110, 90, 60, 30, 15, 0].map((y) => tumbada(y)),
    ...[0, 100, 200, 300].map((x) => dePie(x, 0, 110)),
  ];
  // Each row has one, two and three lines in its cells, with steps of 8 and 6 units, so the lines
  // of the lists don't face one another. They can't be rows, and the items are joined with a
  // semicolon.
  const listas = [75, 45].flatMap((y) => [
    linea("Ranura", 5, y),
    ...["ENTRA", "SALE"].map((texto, i) => linea(texto, 105, y - 8 * i)),
    ...["LEER", "PONER", "QUITAR"].map((texto, i) => linea(texto, 205, y - 6 * i)),
  ]);
  const demas = [95, 18, 3].flatMap((y) =>
    ["Sitio", "Camino", "Puede"].map((texto, i) => linea(texto, 5 + 100 * i, y)),
  );
  expect(leer(rayas, ...listas, ...demas)[0]?.[1]).toEqual(["Ranura", "ENTRA; SALE", "LEER; PONER; QUITAR"]);

  // Una cifra debajo de otra es de otra fila, aunque encima lleven su título.
  const conTitulo = [75, 45].flatMap((y) => [
    ...["Norte", "Burgos", "León"].map((texto, i) => linea(texto, 5, y - 6 * i)),
    ...["357", "448"].map((texto, i) => linea(texto, 105, y - 6 - 6 * i)),
    ...["12", "15"].map((texto, i) => linea(texto, 205, y - 6 - 6 * i)),
  ]);
  // In the first column the title takes the top line, and the two names below it stand level with
  // the two figures, at 69 and 63 in the upper row. Stacked figures tell of separate rows the
  // rules don't show, so the table is given up.
  expect(leer(rayas, ...conTitulo, ...demas)).toEqual([null]);

  const deDos = [...[80, 60, 30, 0].map((y) => tumbada(y, 0, 130)), ...[0, 100, 130].map((x) => dePie(x, 0, 80))];
  const funciones = ["avanza(x,y,zeta)", "avanza(n,x,y,z)", "vuelve(x,y,zeta)", "vuelve(n,x,y,z)"].flatMap(
    (texto, i) => {
      // Two functions fall in the row from 60 to 30, at 47 and 35, and two in the row from 30 to
      // 0, at 17 and 5.
      const y = [47, 35, 17, 5][i]!;
      return [linea(texto, 5, y), linea(i < 2 ? "hos" : "fos", 105, y)];
    },
  );
  const [tabla] = leer(deDos, linea("Función", 5, 65), linea("Modo", 105, 65), ...funciones);
  // The mode is repeated beside each function, «hos» twice and «fos» twice. A value written again
  // on the next line marks a new row, so two ruled rows become four, plus the header.
  expect(tabla?.map((fila) => fila[1])).toEqual(["Modo", "hos", "hos", "fos", "fos"]);
});

test("en una tabla pequeña, la fila en la que todas las celdas siguen en otro renglón es una sola", () => {
  const rayas = [...[80, 60, 30, 0].map((y) => tumbada(y)), ...[0, 55, 180, 300].map((x) => dePie(x, 0, 80))];
  // The last number is the height of the line. 46 and 34 both lie in the row from 60 to 30, and 12
  // is in the one below.
  const filas = [
    ["Dónde", "En las células de todo", "En las que hacen los", 46],
    ["ocurre", "el cuerpo", "gametos", 34],
    ["Hijas", "Dos", "Cuatro", 12],
  ] as const;
  const escritas = filas.flatMap(([a, b, c, y]) => [linea(a, 5, y), linea(b, 58, y), linea(c, 185, y)]);
  const [tabla] = leer(rayas, linea("Mitosis", 58, 65), linea("Meiosis", 185, 65), ...escritas);
  // All three cells go on at 34, so pairing alone would give two rows. The lower lines finish what
  // the upper ones begin, and the row is read as one. The header has no text over the first
  // column, which still counts as a column.
  expect(tabla).toEqual([
    ["", "Mitosis", "Meiosis"],
    ["Dónde ocurre", "En las células de todo el cuerpo", "En las que hacen los gametos"],
    ["Hijas", "Dos", "Cuatro"],
  ]);
});

test("LaTeX pinta las rayas de pie renglón a renglón, y en una celda con dos siguen separándola de la de al lado", () => {
  // Each vertical comes in four pieces of 20 units, listed out of order: the one from 40 to 60
  // follows the one from 20 to 40. They have to act as one side from 0 to 80 whatever their order
  // in the list.
  const dePieEnDos = [0, 60, 120].flatMap((x) => [
    dePie(x, 60, 80),
    dePie(x, 20, 40),
    dePie(x, 40, 60),
    dePie(x, 0, 20),
  ]);
  const rayas = [...[80, 60, 20, 0].map((y) => tumbada(y, 0, 120)), ...dePieEnDos];
  const filas = [
    ["1.ª", "2.ª", 65],
    ["M-P", "P-M", 45],
    ["S-M", "", 25],
    ["S-P", "", 5],
  ] as const;
  const escritas = filas.flatMap(([a, b, y]) => [linea(a, 20, y), ...(b ? [linea(b, 80, y)] : [])]);
  // The row from 60 to 20 is crossed by a joint between two pieces, at 40. Both cells must still
  // be separate, with the two lines on the left joined.
  expect(leer(rayas, ...escritas)[0]?.[1]).toEqual(["M-P S-M", "P-M"]);
});

test("un tabulador dentro de algunas celdas no deshace la tabla, y un hueco en todas, o en la cabecera, es de otra columna", () => {
  const rayas = [...[100, 80, 60, 40, 20, 0].map((y) => tumbada(y)), ...[0, 120, 300].map((x) => dePie(x))];
  const nombres = ["Acceso", "v[i]", "m[i]", "Suma", "Resta"];
  // Builds the same five-row table with a second text at 70 in the rows whose indexes are given.
  // Row 0 is the header. The column runs from 0 to 120, so the added text is in the same ruled
  // cell as the name.
  const tabla = (conHueco: readonly number[]) =>
    leer(
      rayas,
      ...nombres.flatMap((nombre, i) => [
        linea(nombre, 5, 85 - 20 * i),
        ...(conHueco.includes(i) ? [linea("v(i)", 70, 85 - 20 * i)] : []),
        linea("Sí", 125, 85 - 20 * i),
      ]),
    )[0];
  // Two of the four body rows have the gap, so it is taken as spacing inside the cell, and the two
  // texts are joined.
  expect(tabla([1, 2])?.map(([celda]) => celda)).toEqual(["Acceso", "v[i] v(i)", "m[i] v(i)", "Suma", "Resta"]);
  // A gap that reaches the header, or that appears in all four body rows, points to a column with
  // no rule of its own. Joining the texts would mix two columns, so the answer is null.
  expect([tabla([0, 1]), tabla([1, 2, 3, 4])]).toEqual([null, null]);
  // Debajo de un nombre que va de lado a lado de todos los huecos, no es de otra, por pocas filas que tenga.
  const cabecera = [linea("Bloque de datos", 10, 25), linea("Qué es", 155, 25)];
  // The single body row has the gap, which by itself would mean another column. The header text
  // starts at 10 and spans the gap above it, so both pieces belong under one name.
  const bloques = [...cabecera, linea("Primero: 6", 5, 5), linea("xxxx", 70, 5)];
  const deBloques = [...[40, 20, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 40))];
  expect(leer(deBloques, ...bloques, linea("El voltaje", 155, 5))[0]?.[1]).toEqual(["Primero: 6 xxxx", "El voltaje"]);
  // Ni «€», si no lleva nada debajo; pero con dos cifras en una celda también faltan las rayas de sus filas.
  const paises = ["País", "Malta", "Chipre", "Letonia", "Hungría", "Rumanía", "Bulgaria", "Estonia", "Polonia"];
  // The rules fall at 0 and then every 20 units from 40 to 200. The bottom row is thus 40 high,
  // double the others, which leaves room for a second line in it.
  const deImportes = [
    ...[0, ...paises.map((_, i) => 40 + 20 * i)].map((y) => tumbada(y)),
    ...[0, 120, 300].map((x) => dePie(x, 0, 200)),
  ];
  const importes = paises.flatMap((pais, i) => [
    linea(pais, 5, 185 - 20 * i),
    linea(i === 0 ? "Total" : `${i},5`, 125, 185 - 20 * i),
  ]);
  const conSuMoneda = [...importes, linea("€", 200, 185)];
  // The currency sign stands apart in the header at 200, but no body row has anything beneath it,
  // so it joins «Total».
  expect(leer(deImportes, ...conSuMoneda)[0]?.[0]).toEqual(["País", "Total €"]);
  // «Polonia» is at 25, and this adds another name and figure at 8, in the same ruled row. Two
  // figures in one cell show that a row rule is absent, and the table is rejected.
  expect(leer(deImportes, ...conSuMoneda, linea("Ayuda", 5, 8), linea("0,8", 125, 8))[0]).toBeNull();
  // En «−2,  2», lo que gana cada jugador, tampoco lo es.
  const deUnJuego = [...[40, 20, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 40))];
  const pagos = [
    linea("−2,", 40, 25),
    linea("2", 70, 25),
    linea("0, 3", 190, 25),
    linea("3, −4", 40, 5),
    linea("1, 1", 190, 5),
  ];
  // «−2,» and «2» are separate pieces at 40 and 70, while the other payoffs arrive whole. The
  // comma left hanging shows that the pair is one value.
  expect(leer(deUnJuego, ...pagos)[0]).toEqual([
    ["−2, 2", "0, 3"],
    ["3, −4", "1, 1"],
  ]);
});

test("con un solo renglón en casi todas las celdas de una fila, los dos de las demás no son de dos filas", () => {
  const rayas = [...[60, 40, 0].map((y) => tumbada(y)), ...[0, 60, 120, 180, 240, 300].map((x) => dePie(x, 0, 60))];
  const enFila = (y: number, ...textos: readonly string[]) => textos.map((texto, i) => linea(texto, 5 + 60 * i, y));
  // The last row has a second line at 12 in two of its five columns, and those two lines do face
  // each other. The other three cells have a single line, which outweighs the pairing.
  const tabla = leer(
    rayas,
    ...enFila(45, "Orden", "Bloques", "Letras", "Bloque", "Qué es"),
    ...enFila(25, "K!", "2", "30", "!Kxx", "Número"),
    linea("!¶", 185, 12),
    linea("Final", 245, 12),
  );
  // The check stops before the fifth column, so it leaves open how the two texts there are joined.
  expect(tabla[0]?.[1]?.slice(0, 4)).toEqual(["K!", "2", "30", "!Kxx !¶"]);
});

test("el número que multiplica a una matriz, a la altura de su fila de en medio, no es de otra columna", () => {
  const rayas = [...[100, 80, 40, 0].map((y) => tumbada(y)), ...[0, 100, 300].map((x) => dePie(x))];
  // The lines of a matrix are 12 units apart, starting from the given height: 65, 53 and 41 for
  // the first one, which just fits in the row from 80 to 40.
  const matriz = (y: number, ...filas: readonly string[]) => filas.map((texto, i) => linea(texto, 105, y - 12 * i));
  const tabla = leer(
    rayas,
    linea("Eje", 5, 85),
    linea("Tensor", 105, 85),
    linea("xx", 5, 65),
    ...matriz(65, "1 0 -1", "0 0 0", "-1 0 1"),
    linea("* 1/2", 160, 53),
    linea("xy", 5, 27),
    ...matriz(27, "0 1 0", "0 0 0", "0 -1 0"),
    linea("* i/2", 160, 15),
  );
  // The factors stand at 53 and 15, level with the middle line of each matrix. They appear in both
  // body rows, the pattern that elsewhere means another column, but here each must follow its
  // matrix, now closed in parentheses with its lines split by semicolons.
  expect(tabla).toEqual([
    [
      ["Eje", "Tensor"],
      ["xx", "(1 0 -1; 0 0 0; -1 0 1) * 1/2"],
      ["xy", "(0 1 0; 0 0 0; 0 -1 0) * i/2"],
    ],
  ]);
});

test("una palabra que no cabe en su columna no deshace la tabla, ni una cabecera en varios renglones", () => {
  // The first row is 40 high and the others 20, which gives the header room for its two lines at
  // 85 and 70.
  const rayas = [...[100, 60, 40, 20].map((y) => tumbada(y)), ...[0, 60, 200].map((x) => dePie(x, 20))];
  const cabecera = [linea("Teclas", 5, 85), linea("(Linux)", 5, 70), linea("Lo", 65, 85), linea("que hacen", 65, 70)];
  // The long name crosses the rule at 60, and its neighbour starts at 75 instead of 65 to make
  // room. The text that runs over must stay in the first cell, where it begins.
  const filas = [linea("CONTROL_ALT_F", 5, 45), linea("Sale.", 75, 45), linea("F1", 5, 25), linea("Ayuda.", 65, 25)];
  expect(leer(rayas, ...cabecera, ...filas)).toEqual([
    [
      ["Teclas (Linux)", "Lo que hacen"],
      ["CONTROL_ALT_F", "Sale."],
      ["F1", "Ayuda."],
    ],
  ]);
  const horario = [linea("RESPUESTA", 6, 85), linea("S", 23, 70), linea("Masa", 66, 85), linea("m", 66, 70)];
  // A lone «S» under «RESPUESTA» is the end of the same word, so it is joined without a space. «m»
  // under «Masa» is a separate symbol and keeps its space.
  expect(leer(rayas, ...horario, ...filas)[0]?.[0]).toEqual(["RESPUESTAS", "Masa m"]);
});

test("los números de varias filas, en una celda tan alta como ellas, van cada uno con la suya", () => {
  // The rule at 20 starts at x 50, so the first column has one cell from 40 to 0 while the others
  // have two.
  const rayas = [
    tumbada(60),
    tumbada(40),
    tumbada(20, 50),
    tumbada(0),
    ...[0, 50, 150, 300].map((x) => dePie(x, 0, 60)),
  ];
  const cabecera = ["N.º", "Prueba", "Nota"].map((texto, i) => linea(texto, [5, 55, 155][i]!, 45));
  const filas = [linea("1", 5, 25), linea("2", 5, 5), linea("Oral", 55, 25), linea("Escrita", 55, 5)];
  // The numbers 1 and 2 are both inside that tall cell, at 25 and 5. They are shared out by the
  // heights of the rows beside them, 40 to 20 and 20 to 0; otherwise the first row would hold
  // both.
  expect(leer(rayas, ...cabecera, ...filas, linea("7", 155, 25), linea("8", 155, 5))).toEqual([
    [
      ["N.º", "Prueba", "Nota"],
      ["1", "Oral", "7"],
      ["2", "Escrita", "8"],
    ],
  ]);
});

test("un renglón justificado no parte su celda, por anchos que sean sus huecos", () => {
  const rayas = [...[100, 80, 40, 0].map((y) => tumbada(y)), ...[0, 100, 200, 300].map((x) => dePie(x))];
  // The first cell is written as three pieces at 5, 47 and 74 on one line. The gaps come from
  // stretching the line to the margin, and the whole text fits between 0 and 100, so no column is
  // opened.
  const tabla = leer(
    rayas,
    ...["Cuenta", "Sube", "Baja"].map((texto, i) => linea(texto, 5 + 100 * i, 85)),
    linea("Ahorro", 5, 62),
    linea("del", 47, 62),
    linea("banco", 74, 62),
    linea("(largo)", 5, 48),
    linea("600 €", 105, 62),
    linea("Casa", 5, 22),
    linea("300 €", 205, 22),
  );
  expect(tabla).toEqual([
    [
      ["Cuenta", "Sube", "Baja"],
      ["Ahorro del banco (largo)", "600 €", ""],
      ["Casa", "", "300 €"],
    ],
  ]);
});

test("una tabla para rellenar lo es por su cabecera, y un papel cuadriculado con cuatro letras no", () => {
  // A grid of eight rows and six columns, 48 cells, used for the next three checks. The same rules
  // are accepted or refused depending only on what is written in them.
  const rejas = buscarRejas([
    ...Array.from({ length: 9 }, (_, i) => tumbada(100 - 12 * i)),
    ...Array.from({ length: 7 }, (_, i) => dePie(50 * i, 4)),
  ]);
  // The four units form a block of two by two, at x 55 and 105 in the top two rows. Together they
  // read as a header, though they fill just 4 of the 48 cells.
  const cabecera = ["dm³", "cm³", "L", "mL"].map((texto, i) => trozo(texto, 55 + 50 * (i % 2), i < 2 ? 90 : 78));
  expect(rejasEscritas(rejas, cabecera)).toHaveLength(1);
  // Also four texts, but along a diagonal that skips every other row. They name neither a row nor
  // a column, so the grid is taken as squared paper.
  const letras = ["A", "B", "C", "D"].map((texto, i) => trozo(texto, 5 + 50 * i, 90 - 24 * i));
  expect(rejasEscritas(rejas, letras)).toHaveLength(0);
  // Here the names go down the first column, in six rows one after another, so row labels can also
  // justify a nearly blank table.
  const casos = ["Nom.", "Voc.", "Ac.", "Gen.", "Dat.", "Abl."].map((texto, i) => trozo(texto, 5, 90 - 12 * i));
  expect(rejasEscritas(rejas, [...casos, trozo("poeta", 55, 90)])).toHaveLength(1);
  const deUna = buscarRejas([...[40, 20, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 40))]);
  expect(rejasEscritas(deUna, [trozo("n", 5, 25), trozo("m[g]", 155, 25), trozo("1", 5, 5)])).toHaveLength(1);
  // Two names over a blank row are enough in a table this small, with no data written at all.
  expect(rejasEscritas(deUna, [trozo("Presente", 5, 25), trozo("Pasado", 155, 25)])).toHaveLength(1);
  // Un subíndice hace la cabecera algo más alta que la fila en blanco, y baja de su renglón.
  const conUnidades = buscarRejas([
    ...[40, 18, 0].map((y) => tumbada(y)),
    ...[0, 150, 300].map((x) => dePie(x, 0, 40)),
  ]);
  const medidas = [trozo("l", 5, 26), trozo("(m)", 9, 22), trozo("T", 155, 26), trozo("(s)", 159, 22)];
  expect(rejasEscritas(conUnidades, medidas)).toHaveLength(1);
  // Con muchas columnas, sus nombres y los de las filas no llegan a la cuarta parte; y varios vienen en un solo trozo.
  const ancha = buscarRejas([
    ...Array.from({ length: 7 }, (_, i) => tumbada(100 - 16 * i)),
    ...Array.from({ length: 13 }, (_, i) => dePie(25 * i, 4)),
  ]);
  // The first piece carries three column names at once, and nine more follow, which makes twelve
  // names for twelve columns.
  const nombres = ["Pos. I Vab", ...Array.from({ length: 9 }, (_, i) => `R${i}`)];
  // The first piece runs from 5 to 70 and so covers the three columns up to 75; the others start
  // at 80 and advance by 25. With the five row numbers, 17 of the 72 cells count as written, just
  // under the 18 that would be a quarter.
  const hoja = [
    ...nombres.map((texto, i) => ({ ...trozo(texto, i === 0 ? 5 : 55 + 25 * i, 90), width: i === 0 ? 65 : 10 })),
    ...["1", "2", "3", "4", "5"].map((texto, i) => trozo(texto, 5, 74 - 16 * i)),
  ];
  expect(rejasEscritas(ancha, hoja)).toHaveLength(1);
  // Without that piece the first three columns have no name. The header is no longer complete, and
  // the sheet is dropped.
  expect(rejasEscritas(ancha, hoja.slice(1))).toHaveLength(0);
});

test("una orden o una dirección partidas por donde se acaba la celda siguen siendo una palabra", () => {
  const rayas = [...[60, 40, 0].map((y) => tumbada(y, 0, 200)), ...[0, 112, 200].map((x) => dePie(x, 0, 60))];
  const filas = leer(
    rayas,
    linea("Orden", 5, 45),
    linea("Qué hace", 117, 45),
    linea("objeto.instance_varia", 5, 25),
    linea("bles_get(:uno)", 5, 12),
    linea("Da su valor", 117, 25),
  );
  expect(filas[0]![1]).toEqual(["objeto.instance_variables_get(:uno)", "Da su valor"]);
  // Una palabra lo es si el documento la escribe entera.
  const [filasConRota] = leer(
    [...[60, 40, 0].map((y) => tumbada(y, 0, 200)), ...[0, 66, 200].map((x) => dePie(x, 0, 60))],
    linea("Nota", 5, 45),
    linea("Qué hace", 75, 45),
    linea("Mitocondri", 5, 25),
    linea("ales", 5, 12),
    linea("Da su valor", 75, 25),
  );
  // Reads the same broken cell against a document made of one given line. The cell text leaves the
  // joint undecided, and guionesDelDocumento settles it once the rest of the document is known, so
  // the order matters: cells first, words afterwards.
  const leida = (texto: string) => guionesDelDocumento([linea(texto, 0, 0)])(filasConRota![1]![0]!);
  expect(leida("Dos Mitocondriales de una nota")).toBe("Mitocondriales");
  expect(leida("Una nota")).toBe("Mitocondri ales");
  // O si acaba como tantas.
  const enSuCelda = (...renglones: readonly string[]) =>
    leer(
      [...[70, 50, 0].map((y) => tumbada(y, 0, 200)), ...[0, 52, 200].map((x) => dePie(x, 0, 70))],
      linea("Tema", 5, 55),
      linea("Qué es", 57, 55),
      ...renglones.map((texto, i) => linea(texto, 5, 37 - 13 * i)),
      linea("Da su valor", 57, 37),
    )[0]![1]![0];
  // La que se sale de su celda está entera.
  const [larga, otra] = [linea("objeto.instance_variable", 5, 37), linea("otra", 5, 24)];
  // The cell is set to end 20 units before the first line does. A line that already runs past its
  // cell wasn't broken to fit in it, so the next one can't be the rest of its last word.
  const [junta] = juntarRotas({ lineas: [larga, otra], x: 0, fin: larga.fin - 20 });
  // Accepts the first line alone, or followed by the other with a space and at most one mark
  // between them. What it rules out is the two words stuck together.
  expect(junta!.texto).toMatch(/variable(?:$|\S? otra)/u);
  expect(enSuCelda("Finalid", "ad de la", "vida")).toBe("Finalidad de la vida");
  expect(enSuCelda("Castellan", "a")).toBe("Castellana");
  expect(enSuCelda("Resultad", "o")).toBe("Resultado");
  expect(enSuCelda("Abreviatur", "a")).toBe("Abreviatura");
  expect(enSuCelda("Direccio", "nalidad")).toBe("Direccionalidad");
  expect(enSuCelda("Integrado", "r")).toBe("Integrador");
  expect(enSuCelda("Presencia", "l")).toBe("Presencial");
  expect(enSuCelda("Enterococ", "os (mEA)")).toBe("Enterococos (mEA)");
  // Three lines, with a break after a whole word and then one inside a word. The pattern looks
  // just at the end, so it says nothing about the joint after «Sistemas».
  expect(enSuCelda("Sistemas", "operativ", "os")).toMatch(/operativos$/);
  expect(enSuCelda("Matemáti", "cas")).toBe("Matemáticas");
  expect(enSuCelda("PR_AUTO", "_FORWARD")).toBe("PR_AUTO_FORWARD");
  expect(enSuCelda("Authentic", "ation")).toBe("Authentication");
  expect(enSuCelda("(Eavesdroppe", "d keys)")).toBe("(Eavesdropped keys)");
  expect(enSuCelda("ds:RetrivalM", "ethod")).toBe("ds:RetrivalMethod");
  const conElResto = guionesDelDocumento([
    linea("La norma WS-XMLDSig pide un SecurityToken, y Security lleva su Token", 0, 0),
  ]);
  // The document has «WS-XMLDSig» whole and neither half on its own, so the cell is joined.
  expect(conElResto(enSuCelda("WS-XMLD", "Sig")!)).toBe("WS-XMLDSig");
  // The document has «SecurityToken», but also «Security» and «Token» by themselves. Both readings
  // are possible, and the space stays.
  expect(conElResto(enSuCelda("Security", "Token")!)).toBe("Security Token");
  // The optional character before the space allows for a mark left at the joint, since this cell
  // hasn't been compared with a document.
  expect(enSuCelda("Derecho", "civil")).toMatch(/^Derecho\S? civil$/);
  // Y no si son dos palabras, o una y el nombre de lo que dice.
  for (const [una, otra] of [
    ["Producto", "cantidad"],
    ["Precio", "unidad"],
    ["Moléculas", "iones"],
    ["Coeficiente", "a"],
    ["Vector", "a"],
    ["Parámetro", "b"],
    ["Conjunto", "S"],
    ["Espacio", "s (m)"],
    ["Altitude", "d (m)"],
    ["Aspect", "ratio"],
    ["Security", "action"],
  ] as const) {
    // A doubtful joint may still carry a soft hyphen, which is taken out before comparing. The
    // space must be there in every pair; single letters such as «a» or «S» are symbols here,
    // though «Castellan» and «a» above do make one word.
    expect(enSuCelda(una, otra)?.replace("\u00ad", "")).toBe(`${una} ${otra}`);
  }
});

test("las ventajas y los inconvenientes, en dos celdas de media página, no son un solo texto; y muchas filas sin raya, no son una celda", () => {
  const rayas = [...[400, 380, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 400))];
  const cabecera = [trozo("Ventajas", 5, 385), trozo("Inconvenientes", 155, 385)];
  // Fills the two large cells with 30 lines each, always level with one another, and changes
  // nothing but their width.
  const leerCon = (width: number) => {
    const renglones = Array.from({ length: 30 }, (_, i) =>
      [5, 155].map((x) => ({ ...trozo("es barato y no cansa", x, 365 - 12 * i), width })),
    );
    return rejasEscritas(buscarRejas(rayas), [...cabecera, ...renglones.flat()]);
  };
  // In a column of 150 units, lines of 140 fill the cell from side to side, as running text does,
  // so two long cells are credible.
  expect(leerCon(140)).toHaveLength(1);
  // Lines of 70 leave half the column free, so each pair looks like a row with no rule under it,
  // and the grid isn't kept.
  expect(leerCon(70)).toHaveLength(0);
  // Cada función, con lo que hace: dos renglones llenos y uno que acaba antes.
  const explicadas = Array.from({ length: 18 }, (_, i) => [
    ...(i % 3 === 0 ? [{ ...trozo(`estima${i}()`, 5, 365 - 12 * i), width: 60 }] : []),
    { ...trozo("ajusta un modelo con", 155, 365 - 12 * i), width: i % 3 === 2 ? 50 : 140 },
  ]);
  // The right column has widths of 140, 140 and 50 in turn, and a name stands on the left at the
  // start of every three lines. Nearly full lines aren't enough here: the short ones and the names
  // show six separate rows.
  expect(rejasEscritas(buscarRejas(rayas), [...cabecera, ...explicadas.flat()])).toHaveLength(0);
});

test("una pila de casillas iguales es una tabla de una columna con sus huecos, y unas frases enmarcadas no", () => {
  const rayas = [...[80, 60, 40, 20, 0].map((y) => tumbada(y, 0, 90)), ...[0, 90].map((x) => dePie(x, 0, 80))];
  const [pila] = buscarRejas(rayas);
  expect(rejasEscritas([pila!], [trozo("0x05", 5, 45), trozo("0x02", 5, 5)])).toHaveLength(1);
  // The boxes are 20 units high, so 45 falls in the second and 5 in the fourth. The blank ones are
  // kept as rows, because in a stack the position of a value is part of what it says.
  expect(filasConRayas(pila!, [linea("0x05", 5, 45), linea("0x02", 5, 5)])).toEqual([[""], ["0x05"], [""], ["0x02"]]);
  // The same boxes and heights with sentences inside. With a single column, the shape of the grid
  // can't decide, so the kind of text does.
  expect(rejasEscritas([pila!], [trozo("La primera frase", 5, 45), trozo("Y la segunda", 5, 5)])).toHaveLength(0);
});

test("el recuadro de un programa y la raya que lo sigue, algo más corta, no hacen una tabla de una columna", () => {
  // Each side has two verticals 4 units apart, the double edge of a frame. The strips between them
  // are too narrow to be columns with text.
  const rayas = [...[90, 60, 40, 20].map((y) => tumbada(y)), ...[0, 4, 296, 300].map((x) => dePie(x, 20, 90))];
  const escrito = [trozo("Se instala así:", 4, 72), trozo("make install", 4, 46), trozo("y ya está", 4, 26)];
  const rejas = buscarRejas(rayas);
  // The rules do form a grid, and it is found. It is dropped in the next step, once the text is
  // taken into account.
  expect(rejas).toHaveLength(1);
  expect(rejasEscritas(rejas, escrito)).toHaveLength(0);
});

test("lo de dos celdas que llega en un solo trozo se parte por la raya", () => {
  const rejas = buscarRejas([
    ...[40, 20, 0].map((y) => tumbada(y, 0, 100)),
    ...[0, 50, 100].map((x) => dePie(x, 0, 40)),
  ]);
  // The piece goes from 25 to 63 and crosses the rule at 50. Spread evenly, its eight characters
  // take 4.75 units each, so «10» would start at about 53.5, just past the rule.
  const total = { str: "Total 10", width: 38, transform: [10, 0, 0, 10, 25, 5], celda: undefined };
  const partido = ponerEnSuCelda([total], rejas);
  // The bottom cells are −3 on the left and −4 on the right. The space at the cut belongs to
  // neither piece.
  expect(partido.map(({ str, celda }) => `${str} ${celda}`)).toEqual(["Total -3", "10 -4"]);
  expect(partido[1]!.transform[4]).toBeGreaterThan(50);
  // El final de una fórmula que no cabe empieza antes de la raya; lo de la celda de al lado, en ella.
  const enLaRaya = [trozo("10", 49.7, 5), trozo("Sí", 50, 5)].map((uno) => ({ ...uno, celda: undefined }));
  // A piece that starts at 49.7 stays on the left and one that starts at 50 goes to the right. The
  // margin is a fraction of a unit, so rounding the positions would change the cell.
  expect(ponerEnSuCelda(enLaRaya, rejas).map(({ celda }) => celda)).toEqual([-3, -4]);
  // Un paréntesis alto de LaTeX se pinta desde arriba, casi en la raya.
  const abre = {
    str: "(",
    width: 4,
    transform: [10, 0, 0, 10, 5, 19],
    alto: { arriba: 19, abajo: 1 },
    celda: undefined,
  };
  // Its position, 19, is 1 unit below the rule at 20, and its drawn extent goes down to 1. The
  // extent is what shows it belongs to the bottom row.
  expect(ponerEnSuCelda([abre], rejas)[0]!.celda).toBe(-3);
  // El exponente de un numerador asoma por encima de la raya.
  const apretada = [
    ["a)", 5, 6, 10],
    ["e", 55, 12, 7],
    ["2", 59, 19, 5],
    ["+ 1", 63, 12, 7],
  ] as const;
  // The size goes into the matrix, so the heights of these pieces differ. The «2», at 19 with size
  // 5, rises above the rule at 20, but it must stay in the bottom row with «e» and «+ 1», at 12.
  const trozos = apretada.map(([str, x, y, tam]) => {
    return { str, width: 4, transform: [tam, 0, 0, tam, x, y], celda: undefined };
  });
  expect(ponerEnSuCelda(trozos, rejas).map(({ celda }) => celda)).toEqual([-3, -4, -4, -4]);
});

test("el punto de una lista que cae al otro lado de la raya es de la celda de su lista, y el de una columna de puntos, de la suya", () => {
  // Puts a mark across the rule at the given x, from 5 units before it to 2 after, with a word
  // just beyond. Any texts in deAntes go in the left cell. The result is the cell of every piece,
  // in the order they were given.
  const celdasDe = (raya: number, punto = "•", ...deAntes: readonly string[]) => {
    const rejas = buscarRejas([
      ...[40, 20, 0].map((y) => tumbada(y, 0, 200)),
      ...[0, raya, 200].map((x) => dePie(x, 0, 40)),
    ]);
    const suyo = { ...trozo(punto, raya - 5, 5), width: 7 };
    const trozos = [...deAntes.map((texto) => trozo(texto, 5, 5)), suyo, trozo("aguda", raya + 5, 5)];
    const sueltos = trozos.map((uno) => ({ ...uno, celda: undefined }));
    return ponerEnSuCelda(sueltos, rejas).map(({ celda }) => celda);
  };
  // In a wide left column with nothing else on that line, the bullet goes with the word to its
  // right.
  expect(celdasDe(100)).toEqual([-4, -4]);
  // The left column is 10 units wide, just enough for marks. The same bullet is now the content of
  // that column and stays there.
  expect(celdasDe(10)).toEqual([-3, -4]);
  // A number is less clear than a bullet. With «Mezcla» already in the left cell it is the start
  // of the list on the right, but alone, as in the next check, it is what the left cell says.
  expect(celdasDe(100, "1.", "Mezcla")).toEqual([-3, -4, -4]);
  expect(celdasDe(100, "1.")).toEqual([-3, -4]);
  // The bullet starts at −5, outside the table, whose left side is at 0. It still gets the cell of
  // «Oda» instead of being left without one.
  const fuera = [trozo("•", -5, 5), trozo("Oda", 5, 5)].map((uno) => ({ ...uno, celda: undefined }));
  const reja = buscarRejas([
    ...[40, 20, 0].map((y) => tumbada(y, 0, 200)),
    ...[0, 90, 200].map((x) => dePie(x, 0, 40)),
  ]);
  expect(ponerEnSuCelda(fuera, reja).map(({ celda }) => celda)).toEqual([-3, -3]);
  const rayas = [...[80, 60, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 80))];
  // «• Oda» comes as one line that starts at 140, 10 units before the rule. There is no earlier
  // step to assign cells here, so filasConRayas has to put it in the second column by itself.
  const lineas = [linea("Narrativo", 5, 65), linea("Lírico", 155, 65), linea("Novela", 5, 45), linea("• Oda", 140, 45)];
  expect(leer(rayas, ...lineas)).toEqual([
    [
      ["Narrativo", "Lírico"],
      ["Novela", "• Oda"],
    ],
  ]);
  // En letra pequeña queda más lejos de lo suyo que dos palabras.
  const conPunto = [
    ["Narrativo", 5, 65],
    ["Lírico", 155, 65],
    ["Novela", 5, 45],
    ["•", 145, 45],
    ["Oda", 157, 45],
  ] as const;
  const sueltos = conPunto.map(([str, x, y]) => ({ ...trozo(str, x, y), width: str === "•" ? 3 : 20 }));
  // The full path: pieces get their cell, then become lines, then rows. The bullet ends at 148 and
  // its word starts at 157, a gap of 9 units with the rule in between, so the cell must be known
  // before the lines are built.
  expect(leer(rayas, ...lineasDePaginaPdf(ponerEnSuCelda(sueltos, buscarRejas(rayas))))).toEqual([
    [
      ["Narrativo", "Lírico"],
      ["Novela", "• Oda"],
    ],
  ]);
});

test("las listas de dos celdas no son filas a las que les falte la raya", () => {
  const rayas = [...[80, 60, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 80))];
  const opcion = (x: number) =>
    ["Cuestiones:", "a) La Mesta.", "b) La Inquisición."].map((texto, i) => linea(texto, x, 45 - 15 * i));
  const suya = "Cuestiones: a) La Mesta. b) La Inquisición.";
  // Both lists have lines at 45, 30 and 15, exactly level, in one ruled row. Their own markers,
  // «a)» and «b)», show that each is read downwards within its cell.
  expect(leer(rayas, linea("Opción A", 5, 65), linea("Opción B", 155, 65), ...opcion(5), ...opcion(155))).toEqual([
    [
      ["Opción A", "Opción B"],
      [suya, suya],
    ],
  ]);
});

test("una tabla para completar, sin raya entre sus filas, deja cada hueco en su sitio", () => {
  const rayas = [...[100, 80, 0].map((y) => tumbada(y)), ...[0, 100, 200, 300].map((x) => dePie(x))];
  // Row i goes at 85 − 20·i and column j at 5 + 100·j. An empty string writes no line at all, so a
  // blank reaches the reader just as absence of text.
  const escribir = (filas: readonly (readonly string[])[]) =>
    filas.flatMap((fila, i) => fila.flatMap((texto, j) => (texto ? [linea(texto, 5 + 100 * j, 85 - 20 * i)] : [])));
  const conHuecos = [
    ["x", "n", "N"],
    ["0", "80", ""],
    ["1", "", "190"],
    ["2", "130", ""],
    ["", "", "410"],
  ];
  // Four rows share the band from 80 to 0. The last has nothing but «410» in the third column, and
  // must still be a row with two blanks before it.
  expect(leer(rayas, ...escribir(conHuecos))).toEqual([conHuecos]);
  const frases = [
    ["Medio", "A favor", "En contra"],
    ["Autobús", "Es barato y llega", "Tarda"],
    ["", "", "más."],
    ["", "a todas partes.", ""],
  ];
  // Texts also fall at separate heights here, «más.» at 45 and «a todas partes.» at 25, but they
  // complete the sentences above. They are gathered into one row, with each column read on its
  // own.
  expect(leer(rayas, ...escribir(frases))).toEqual([
    [frases[0], ["Autobús", "Es barato y llega a todas partes.", "Tarda más."]],
  ]);
});

test("las listas de una página web, con cada punto lejos de lo suyo, no parten su fila", () => {
  const rayas = [60, 40, 0].map((y) => tumbada(y)).concat([0, 150, 300].map((x) => dePie(x, 0, 60)));
  const lista = (x: number, ...puntos: string[]) =>
    puntos.flatMap((texto, i) => [linea("•", x, 25 - 15 * i), linea(texto, x + 14, 25 - 15 * i)]);
  const nombres = [linea("Unos", 5, 45), linea("Otros", 155, 45)];
  expect(leer(rayas, ...nombres, ...lista(10, "Obreros", "Campo"), ...lista(160, "Iglesia", "Falange"))).toEqual([
    [
      ["Unos", "Otros"],
      ["• Obreros • Campo", "• Iglesia • Falange"],
    ],
  ]);
  // «1.» and «4.» have the same gap of 14 as the bullets, but neither is the text of the other:
  // they are two answers side by side.
  const soluciones = [linea("1.", 10, 25), linea("4.", 24, 25), linea("2.", 160, 25)];
  // Checks that both numbers come out together and in order, and leaves the arrangement of the
  // rows open. A rejected table would give an empty text and fail.
  expect(
    leer(rayas, ...nombres, ...soluciones)
      .flat(2)
      .join(" "),
  ).toContain("1. 4.");
});

test("las listas de Word, con un signo de otra letra como punto, tampoco la parten", () => {
  const rayas = [...[60, 40, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 60))];
  const lista = (x: number, punto: string, ...puntos: string[]) =>
    puntos.flatMap((texto, i) => [linea(punto, x, 28 - 12 * i), linea(texto, x + 18, 28 - 12 * i)]);
  const tabla = leer(
    rayas,
    linea("Debilidades", 5, 45),
    linea("Amenazas", 155, 45),
    ...lista(5, "\uf0a7", "Poca experiencia", "Local alquilado", "Sin ahorros"),
    ...lista(155, "o", "Dos bares cerca", "Sube el café"),
  );
  // The letter «o» used as a marker is rewritten as a bullet, while the other sign is kept as it
  // came. The lists have three and two items, so the last line on the left has no partner.
  expect(tabla[0]?.[1]).toEqual([
    "\uf0a7 Poca experiencia \uf0a7 Local alquilado \uf0a7 Sin ahorros",
    "• Dos bares cerca • Sube el café",
  ]);
});

test("dos listas de la misma altura, cada una en su celda, no se emparejan renglón a renglón", () => {
  const rayas = [100, 80, 0].map((y) => tumbada(y)).concat([0, 150, 300].map((x) => dePie(x)));
  const vendedor = ["Entregar la cosa", "Sanear en caso de:", "– evicción"];
  const comprador = ["Pagar el precio", "Recibir la cosa", "Pagar la escritura"];
  const celdas = [vendedor, comprador].flatMap((celda, j) => celda.map((t, i) => linea(t, 5 + 150 * j, 65 - 12 * i)));
  // Both lists have lines at 65, 53 and 41. On the left the colon and the dash tie the lines
  // together, so they are joined with spaces; on the right each line is a complete item, and
  // semicolons keep them apart.
  expect(leer(rayas, linea("Vendedor", 5, 85), linea("Comprador", 155, 85), ...celdas)).toEqual([
    [
      ["Vendedor", "Comprador"],
      [vendedor.join(" "), comprador.join("; ")],
    ],
  ]);
});

test("un renglón que no cabía en el de encima sigue en su frase, aunque empiece por mayúscula y la celda lleve otras cosas", () => {
  const rayas = [...[80, 60, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x, 0, 80))];
  const leerCelda = (...textos: readonly string[]) =>
    leer(
      rayas,
      linea("Año", 5, 65),
      linea("Qué pasó", 155, 65),
      linea("1812", 5, 45),
      ...textos.map((texto, i) => linea(texto, 155, 45 - 12 * i)),
    )[0]?.[1]?.[1];
  // Two names on their own lines are two items. «toda» can't end a phrase, so «Europa» continues
  // it in spite of its capital, and an open parenthesis holds the cell together until it is
  // closed.
  expect([
    leerCelda("Trafalgar", "Bailén"),
    leerCelda("Se firma la paz con toda", "Europa", "Wellington"),
    leerCelda("Bailén (19 de julio", "1808)"),
  ]).toEqual(["Trafalgar; Bailén", "Se firma la paz con toda Europa Wellington", "Bailén (19 de julio 1808)"]);
  expect(leerCelda("Olho do", "GNOME"), "detrás de una preposición de otra lengua").toBe("Olho do GNOME");
});

test("dos órdenes, cada una en su renglón de la celda, no son una; lo que sigue en el de debajo, sí", () => {
  const rayas = [...[80, 60, 0].map((y) => tumbada(y)), ...[0, 60, 300].map((x) => dePie(x, 0, 80))];
  // The step marks these lines as fixed-width text, as in the case of the program, so they are
  // judged as commands and not as prose.
  const leerCelda = (...textos: readonly string[]) =>
    leer(
      rayas,
      linea("Sistema", 5, 65),
      linea("Órdenes", 65, 65),
      linea("Debian", 5, 45),
      ...textos.map((texto, i) => ({ ...linea(texto, 65, 45 - 12 * i), paso: 5 })),
    )[0]?.[1]?.[1];
  // The second line starts a new command with the same first word, so a semicolon separates them.
  // In the other cell the comma and the open parenthesis show that the call isn't finished.
  expect([leerCelda("apt update", "apt install git"), leerCelda("suma(uno,", "dos tres)")]).toEqual([
    "apt update; apt install git",
    "suma(uno, dos tres)",
  ]);
});

test("unos recuadros en filas y columnas se leen por filas, aunque haya sitio entre ellos", () => {
  // Each column is its own set of four boxes, 90 units wide. The next one starts 95 further on, so
  // 5 units separate them and no horizontal rule crosses from one to another.
  const columna = (x: number) => [
    ...[100, 80, 60, 40, 20].map((y) => tumbada(y, x, x + 90)),
    ...[x, x + 90].map((lado) => dePie(lado, 20)),
  ];
  const colores = [90, 70, 50, 30].map((y, i) => [0, 1, 2].map((j) => linea(`color ${i}-${j}`, 10 + 95 * j, y - 3)));
  const [tabla, otra] = leer([0, 95, 190].flatMap(columna), ...colores.flat());
  // A second entry would mean that the columns were read as separate tables, and their colours
  // would come out by columns.
  expect(otra).toBeUndefined();
  expect(tabla).toEqual(colores.map((fila) => fila.map(({ texto }) => texto)));
});

test("el último renglón de una celda apretada que cae en su raya no pasa a la fila de debajo", () => {
  const rayas = [...[100, 60, 20, 0].map((y) => tumbada(y)), ...[0, 150, 300].map((x) => dePie(x))];
  // The lines of the upper cell go down by 11, at 90, 79 and 68, and the closing quote follows at
  // 57. That is 3 units below the rule at 60, but it keeps the step of its cell and is far from
  // the next text, at 40.
  const trozos = [
    trozo("formato", 5, 80),
    ...["Escribe", "lo que", "dice '"].map((texto, i) => trozo(texto, 155, 90 - 11 * i)),
    trozo("'", 155, 57),
    trozo("orden", 5, 40),
    trozo("Lo ordena", 155, 40),
    trozo("fin", 5, 8),
    trozo("Acaba", 155, 8),
  ];
  const [reja] = buscarRejas(rayas);
  // The cell is assigned while the pieces are still loose, and the lines keep it. Judged by height
  // alone, the quote would be put in front of «Lo ordena».
  expect(filasConRayas(reja!, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja!])))).toEqual([
    ["formato", "Escribe lo que dice ' '"],
    ["orden", "Lo ordena"],
    ["fin", "Acaba"],
  ]);
});
