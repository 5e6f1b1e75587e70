/*
 * Checks how hand-made text pieces and drawn lines become tables, given as rows of strings. Each
 * test lays out its page in PDF points with y growing upwards, and the exact coordinates carry the
 * case: a shift of a few points can change which line separates what. The tests that start from
 * lines or backgrounds go through leerPagina, which finds the tables first and then reads the rows
 * of each. Two tests instead hand filasConRayas a reja with its cells already built, so they
 * depend only on the reading step. The tests share no mutable state and can run in any order.
 */
import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { ponerEnSuCelda, type TrozoDeCelda } from "./enSuCelda.ts";
import { filasConRayas } from "./filasConRayas.ts";
import { lineasDentro, type Reja } from "./rejas.ts";
import { rejasDePagina } from "./rejasDePagina.ts";

/**
 * Gives one entry per reja found, so an empty array means that no table was recognised. Lines and
 * backgrounds are separate inputs: fondos reaches only rejasDePagina, while rayas is also passed
 * when the text is gathered into lines.
 */
function leerPagina(
  trozos: readonly TrozoDeCelda[],
  rayas: readonly Raya[],
  esDeTex?: boolean,
  fondos?: readonly Raya[],
) {
  // Handed over as a function because the text lines depend on the rejas: pieces are first
  // assigned to cells and only then joined, so a different set of candidate rejas can yield
  // different lines.
  const enLineas = (rejas: readonly Reja[]) => lineasDePaginaPdf(ponerEnSuCelda(trozos, rejas), undefined, rayas);
  const { rejas, lineas } = rejasDePagina(rayas, trozos, enLineas, esDeTex, fondos);
  // A line belongs to a reja when its horizontal middle, at y + tam / 4, falls inside, so one that
  // sticks out a little still counts. filasConRayas can give null, and that null stays in the
  // array instead of being dropped.
  return rejas.map((reja) => filasConRayas(reja, lineasDentro(reja, lineas)));
}

/**
 * Four rows by four columns with the header first. Several tests compare against it by value, so
 * changing a cell or the row count also changes their geometry, which is indexed by row and
 * column.
 */
const FILAS = [
  ["p", "q", "p y q", "p o q"],
  ["V", "F", "F", "V"],
  ["F", "F", "F", "F"],
  ["V", "V", "V", "V"],
] as const;

// The drawn lines give fewer columns than the text has, and the result must still have all four.
test("si una raya de pie separa sólo la primera columna, o los dos lados, las demás las separan los huecos", () => {
  const trozos = FILAS.flatMap((fila, i) =>
    fila.map((str, j) => {
      // Five points per character at size 10 is the width used throughout most of these tests, and
      // it decides where a piece ends and how wide the gap after it is.
      const width = 5 * str.length;
      // Each text is centred on its column. Baselines are 87, 70, 56 and 42: Math.sign(i) adds 3
      // points once, below the header, which leaves room for the line at y 81. Without it the
      // first data row would sit at 73 and its 10-point text would reach 83, over that line.
      return {
        str,
        width,
        transform: [10, 0, 0, 10, [25, 65, 105, 145][j]! - width / 2, 87 - 14 * i - 3 * Math.sign(i)],
      };
    }),
  );
  const leer = (alturas: readonly number[], dePie: readonly number[]) =>
    leerPagina(trozos, [
      ...alturas.map((y) => ({ x: 7, fin: 163, abajo: y, arriba: y })),
      ...dePie.map((x) => ({ x, fin: x, abajo: 36, arriba: 98 })),
    ]);
  // One upright at 45 plus the ends of the horizontal line, 7 and 163, make only two ruled
  // columns. The last three columns of text share the second one and have to be told apart by
  // their gaps.
  expect(leer([81], [45]), "bajo la cabecera y tras la primera").toEqual([FILAS]);
  // The upright at 85 is halfway between the centres 65 and 105, so each ruled half holds two
  // columns of text.
  expect(leer([98, 81, 36], [7, 85, 163]), "con marco, y una en medio").toEqual([FILAS]);
});

test("sin rayas de pie entre los nombres de las columnas, la fila que cruza la tabla por encima es su cabecera, y no su título", () => {
  // Only the outer uprights, where i % 4 is 0, climb to 120; the inner three stop at 85. The top
  // row is thus one cell four columns wide, which comoReja takes off the cells, leaving arriba at
  // 85 and techo at 120.
  const leer = (cabecera: readonly string[]) =>
    leerPagina(
      [cabecera, ...FILAS.slice(1)].flatMap((fila, i) =>
        fila.map((str, j) => ({
          str,
          width: 5 * str.length,
          transform: [10, 0, 0, 10, 10 + 40 * j, [100, 70, 50, 30][i]!],
        })),
      ),
      [
        ...[120, 85, 65, 45, 25].map((y) => ({ x: 5, fin: 165, abajo: y, arriba: y })),
        ...[5, 45, 85, 125, 165].map((x, i) => ({ x, fin: x, abajo: 25, arriba: i % 4 === 0 ? 120 : 85 })),
      ],
    );
  // Four texts, one over each column, bring the crossing row back as the header.
  expect(leer(FILAS[0])).toEqual([FILAS]);
  // With the same lines but a single text in that row, it is a title and stays out of the result.
  expect(leer(["Tabla de verdad"])).toEqual([FILAS.slice(1)]);
});

// There are no uprights here, so comoReja gives null for these lines and the table has to be
// recognised by another route.
test("el fondo que cada renglón de un programa lleva por su cuenta no hace de él una tabla", () => {
  const trozos = FILAS.flatMap((fila, i) =>
    fila.map((str, j) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, 10 + 40 * j, 100 - 12 * i] })),
  );
  // The two calls differ only in esFondo. The lines are 12 points apart, the same step as the text
  // rows, so position alone cannot tell a ruled table from shaded program lines.
  const leer = (esFondo: boolean) =>
    leerPagina(
      trozos,
      [111, 99, 87, 75, 63].map((y) => ({ x: 5, fin: 165, abajo: y, arriba: y, esFondo })),
    );
  expect(leer(false)).toEqual([FILAS]);
  expect(leer(true)).toEqual([]);
});

// Numerator and denominator have baselines at 28 and 14 inside one ruled row that runs from 44 to
// 4, and must come back as a single text with a slash.
test("los quebrados de una tabla de dos filas no son otras dos: «P(X = k) | 1/4 | 1/2»", () => {
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  // Each bar is exactly 5 points long. buscarRejas keeps only lines longer than LARGO_DE_RAYA,
  // which is 5, so these never become row borders; a longer bar would rely on the later checks in
  // comoReja.
  const quebrados = [65, 105].map((x) => ({ x, fin: x + 5, abajo: 24, arriba: 24 }));
  const rayas = [
    ...[60, 44, 4].map((y) => ({ x: 0, fin: 130, abajo: y, arriba: y })),
    ...[0, 50, 90, 130].map((x) => ({ x, fin: x, abajo: 4, arriba: 60 })),
    ...quebrados,
  ];
  // The trailing space in \"4 \" is deliberate: it widens that piece to 10 points, past the end of
  // its bar at 70, and must not appear in the \"1/4\" expected.
  const trozos = [
    ...["k", "0", "1"].map((str, i) => escribir(str, [5, 65, 105][i]!, 48)),
    escribir("P(X=k)", 5, 21),
    ...quebrados.flatMap(({ x }, i) => [escribir("1", x, 28), escribir(["4 ", "2"][i]!, x, 14)]),
  ];
  expect(leerPagina(trozos, rayas)).toEqual([
    [
      ["k", "0", "1"],
      ["P(X=k)", "1/4", "1/2"],
    ],
  ]);
});

// Each mass is written once but must be repeated on every row of its ruled block.
test("lo que va escrito una vez, entre dos rayas, es de todas las medidas que tiene al lado, esté a la altura que esté", () => {
  const medidas = [
    ["100", ["0", "5", "9"]],
    ["150", ["0", "4", "7", "11"]],
  ] as const;
  // Builds the expected rows with the mass already repeated: three for 100 and four for 150. The
  // third column is the time with a 0 appended, so every row can be recognised.
  const filas = medidas.flatMap(([masa, tiempos]) => tiempos.map((tiempo) => [masa, tiempo, `${tiempo}0`]));
  const escribir = (str: string, x: number, i: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, 100 - 12 * i],
  });
  // The masses are written only on rows 2 and 5, at y 76 and 40. The first is the exact middle of
  // rows 1 to 3, but the second block has baselines 52, 40, 28 and 16, whose middle is 34. The
  // lines at 97, 61 and 13 must therefore decide the block, not the centring.
  const trozos = [["g", "s", "°C"], ...filas].flatMap(([masa = "", ...datos], i) => [
    ...([0, 2, 5].includes(i) ? [escribir(masa, 5, i)] : []),
    ...datos.map((dato, j) => escribir(dato, 45 + 40 * j, i)),
  ]);
  const rayas = [
    ...[110, 97, 61, 13].map((y) => ({ x: 0, fin: 120, abajo: y, arriba: y })),
    ...[0, 40, 80, 120].map((x) => ({ x, fin: x, abajo: 13, arriba: 110 })),
  ];
  expect(leerPagina(trozos, rayas)).toEqual([[["g", "s", "°C"], ...filas]]);
});

test("en una tabla pequeña, los renglones de una celda que no cabían en el de encima no son otras filas", () => {
  // All the given lines of text fall in one ruled row under the header, between y 79 and 8 points
  // below the last baseline, so no drawn line says where one entry ends. The header is cut from
  // the result, and the call throws if no table is found.
  const leer = (...renglones: readonly (readonly [y: number, ...celdas: readonly string[]])[]) => {
    const trozos = [[87, "Aspecto", "Sistemas"] as const, ...renglones].flatMap(([y, ...celdas]) =>
      celdas.flatMap((str, i) => {
        // An empty string only holds the column position. No piece is created for it, so that cell
        // has no text at that height.
        return str ? [{ str, width: 5 * str.length, transform: [10, 0, 0, 10, [5, 70][i]!, y] }] : [];
      }),
    );
    const abajo = renglones.at(-1)![0] - 8;
    return leerPagina(trozos, [
      ...[100, 79, abajo].map((y) => ({ x: 0, fin: 170, abajo: y, arriba: y })),
      ...[0, 65, 170].map((x) => ({ x, fin: x, abajo, arriba: 100 })),
    ])[0]!.slice(1);
  };
  // Both columns continue 14 points further down, in lower case, and form one row.
  expect(leer([67, "Criterio de", "Polos en el otro"], [53, "estabilidad", "semiplano izquierdo"])).toEqual([
    ["Criterio de estabilidad", "Polos en el otro semiplano izquierdo"],
  ]);
  // The single-line name at y 60 lies halfway between the two lines beside it, 67 and 53, and must
  // not become a row of its own between them.
  const centrada = leer([67, "", "Polos en el otro"], [60, "Estabilidad"], [53, "", "semiplano izquierdo"]);
  expect(centrada).toEqual([["Estabilidad", "Polos en el otro semiplano izquierdo"]]);
  // The baselines are the same 67 and 53 as in the first case, so spacing cannot explain the
  // different result: only the texts differ, with the second column saying the same thing twice.
  expect(leer([67, "Comesol", "Compuesta de verbo"], [53, "desabastece", "Compuesta de verbo"])).toEqual([
    ["Comesol", "Compuesta de verbo"],
    ["desabastece", "Compuesta de verbo"],
  ]);
  // Con un píxel más o menos entre dos renglones, como los pone un navegador.
  const conMasSitio = leer(
    [67, "Placas de", "Se siembra la placa"],
    [53.2, "cultivo", "y se mide cuántos"],
    [39.9, "positivas", "microbios crecen"],
    [23, "Placas en", "Se dejan sin nada y"],
    [9.7, "blanco", "no debe crecer nada"],
  );
  // The gaps between baselines are 13.8, 13.3, 16.9 and 13.3. The half-point wobble must not split
  // an entry, while the step of 16.9 starts the second one.
  expect(conMasSitio).toEqual([
    ["Placas de cultivo positivas", "Se siembra la placa y se mide cuántos microbios crecen"],
    ["Placas en blanco", "Se dejan sin nada y no debe crecer nada"],
  ]);
});

// The uprights are drawn one piece per text line, and their cuts carry row information that the
// horizontal lines lack.
test("en LaTeX, donde se cortan las rayas de pie acaba una fila, y lo que va a media altura de dos es de las dos", () => {
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  const [alturas, lados] = [
    [72, 60, 48, 36, 24, 12, 0],
    [0, 60, 130, 200],
  ];
  const tumbada = (y: number, x = 0) => ({ x, fin: 200, abajo: y, arriba: y });
  // Each upright piece stops 0.2 points above the next, well within HOLGURA, so they still group
  // as one table. Between the lines at 72 and 48 the middle is 60, right at a cut, and it is the
  // half-point margin in hayRayaDePie that finds the upright. The piece at x 130 is left out of
  // the top row so that \"Nombre\" covers two columns.
  const rayas = [
    ...[72, 48, 0].map((y) => tumbada(y)),
    tumbada(24, 60),
    ...alturas
      .slice(1)
      .flatMap((abajo, i) =>
        lados.flatMap((x) => (i === 0 && x === 130 ? [] : [{ x, fin: x, abajo: abajo + 0.2, arriba: alturas[i]! }])),
      ),
  ];
  // \"binario\" at y 9 is midway between \"binary\" at 15 and \"dual\" at 3, so it belongs to both
  // rows. \"2\" is at 15, level with the first of them, and is therefore not repeated: the last
  // row starts with an empty cell.
  const trozos = [
    escribir("Base", 5, 63),
    escribir("Nombre", 110, 63),
    ...["cifras", "en español", "en inglés"].map((str, i) => escribir(str, lados[i]! + 5, 51)),
    ...["16", "8", "2"].map((str, i) => escribir(str, 45, 39 - 12 * i)),
    ...["hexadecimal", "octal"].map((str, i) => escribir(str, 65, 39 - 12 * i)),
    ...["hexadecimal", "octal"].map((str, i) => escribir(str, 135, 39 - 12 * i)),
    escribir("binario", 65, 9),
    escribir("binary", 135, 15),
    escribir("dual", 135, 3),
  ];
  expect(leerPagina(trozos, rayas, true)).toEqual([
    [
      ["Base", "Nombre", "Nombre"],
      ["cifras", "en español", "en inglés"],
      ["16", "hexadecimal", "hexadecimal"],
      ["8", "octal", "octal"],
      ["2", "binario", "binary"],
      ["", "binario", "dual"],
    ],
  ]);
  const animales = ["perro", "gato", "ballena"];
  // \"Mamífero\" is at 39, level with the middle one of the three animals at 51, 39 and 27, and no
  // horizontal line crosses the block between 60 and 24. It therefore goes with all three.
  const deUnGrupo = [
    escribir("Clase", 5, 63),
    escribir("Animal", 65, 63),
    escribir("Mamífero", 5, 39),
    ...animales.map((str, i) => escribir(str, 65, 51 - 12 * i)),
  ];
  const [arriba, debajo, final] = [72, 60, 24].map((y) => ({ ...tumbada(y), fin: 130 }));
  const dePie = alturas
    .slice(1, 5)
    .flatMap((abajo, i) => [0, 60, 130].map((x) => ({ x, fin: x, abajo: abajo + 0.2, arriba: alturas[i]! })));
  expect(leerPagina(deUnGrupo, [arriba!, debajo!, final!, ...dePie], true)).toEqual([
    [["Clase", "Animal"], ...animales.map((animal) => ["Mamífero", animal])],
  ]);
  // With the first and third animals removed, the cuts in the uprights still mark three rows, but
  // two hold no text. Those are just space around the entry and must not come out as empty rows.
  const conAire = deUnGrupo.filter(({ str }) => str !== "perro" && str !== "ballena");
  expect(leerPagina(conAire, [arriba!, debajo!, final!, ...dePie], true)).toEqual([
    [
      ["Clase", "Animal"],
      ["Mamífero", "gato"],
    ],
  ]);
  // Lo que no cabía en una celda, escrito en otra fila de LaTeX, es de la misma si entre las dos no hay raya.
  const colores = ["Colores", "Rojo", "naranja", "Verde"].map((str, k) => escribir(str, 5, 63 - 12 * k));
  // The empty string is not filtered out here, so a zero-width piece does reach the reader at y
  // 39. It must neither add text nor keep \"naranja\" from joining \"Rojo\".
  const valores = ["Valor", "24", "", "46"].map((str, k) => escribir(str, 65, 63 - 12 * k));
  const bajoElSegundo = { ...tumbada(36), fin: 130 };
  // The line at 36 separates \"naranja\" at 39 from \"Verde\" at 27, while nothing is drawn
  // between 51 and 39.
  expect(leerPagina([...colores, ...valores], [arriba!, debajo!, bajoElSegundo, final!, ...dePie], true)).toEqual([
    [
      ["Colores", "Valor"],
      ["Rojo naranja", "24"],
      ["Verde", "46"],
    ],
  ]);
  const datos = ["Valor", "cobre, plata,", "oro", "cinc"].map((str, k) => escribir(str, 65, 63 - 12 * k));
  const nombres = colores.map((trozo) => ({ ...trozo, str: trozo.str.replace("naranja", "Naranja") }));
  // Now both columns continue on the second line and \"Naranja\" has a capital, so a capital in
  // one column is not enough to start a new row.
  expect(leerPagina([...nombres, ...datos], [arriba!, debajo!, bajoElSegundo, final!, ...dePie], true)).toEqual([
    [
      ["Colores", "Valor"],
      ["Rojo Naranja", "cobre, plata, oro"],
      ["Verde", "cinc"],
    ],
  ]);
});

// Here each upright piece spans a whole cell, so the three lines of text at 88, 76 and 64 are one
// row, even though both columns have text at each height and could pass for three.
test("en LaTeX, una celda entre dos tramos de raya es de una sola fila, también con otra a la par o más ancha que su columna", () => {
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  const alturas = [98, 62, 38, 14];
  const rayas = [
    ...alturas.map((y) => ({ x: 0, fin: 180, abajo: y, arriba: y })),
    ...alturas
      .slice(1)
      .flatMap((abajo, i) => [0, 60, 120, 180].map((x) => ({ x, fin: x, abajo: abajo + 0.2, arriba: alturas[i]! }))),
  ];
  // The web address has 24 characters, 120 points, and runs from 65 to 185: beyond its column,
  // which ends at 120, and beyond the table, which ends at 180. It must stay whole. The third
  // column holds no text of its own and is absent from the result.
  const trozos = [
    ...["Web", "Las", "Viki"].map((str, i) => escribir(str, 5, 88 - 12 * i)),
    ...["Dudas", "Listas", "Foro"].map((str, i) => escribir(str, 65, 88 - 12 * i)),
    ...["uno", "dos"].flatMap((str, i) => [escribir(str, 5, 52 - 12 * i), escribir(str, 65, 52 - 12 * i)]),
    escribir("http://www.ejemplo.com/a", 65, 28),
    escribir("fin", 5, 28),
  ];
  expect(leerPagina(trozos, rayas, true)).toEqual([
    [
      ["Web Las Viki", "Dudas Listas Foro"],
      ["uno dos", "uno dos"],
      ["fin", "http://www.ejemplo.com/a"],
    ],
  ]);
});

test("en LaTeX, la cabecera y los datos de debajo son dos filas aunque no lleven raya entre ellas, y un nombre en dos renglones, una", () => {
  // toSpliced removes the horizontal lines between the rows passed in. With two rows the heights
  // are 98, 82, 66, 50 and 34, and 82 goes, so both share one ruled block. The two numeric rows
  // keep their lines, give the table a body and are cut from the result.
  const leer = (...filas: readonly (readonly string[])[]) => {
    const alturas = Array.from({ length: filas.length + 3 }, (_, i) => 98 - 16 * i);
    const rayas = [
      ...alturas.toSpliced(1, filas.length - 1).map((y) => ({ x: 0, fin: 200, abajo: y, arriba: y })),
      ...alturas
        .slice(1)
        .flatMap((abajo, i) => [0, 100, 200].map((x) => ({ x, fin: x, abajo: abajo + 0.2, arriba: alturas[i]! }))),
    ];
    const trozos = [...filas, ["3", "5"], ["4", "7"]].flatMap((celdas, i) =>
      celdas.map((str, j) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, 5 + 100 * j, 86 - 16 * i] })),
    );
    return leerPagina(trozos, rayas, true)[0]!.slice(0, -2);
  };
  const [nombres, datos] = [
    ["Nombre", "Cargo"],
    ["Ana Ruiz", "Directora"],
  ];
  // This call and the next have identical geometry, so the texts alone decide: here both cells of
  // the second line begin with a capital, and below they continue in lower case.
  expect(leer(nombres!, datos!)).toEqual([nombres, datos]);
  expect(leer(["Espacio", "Tiempo de"], ["en disco", "búsqueda"])).toEqual([
    ["Espacio en disco", "Tiempo de búsqueda"],
  ]);
  // Three lines also join into one row, with the last beginning with a parenthesis.
  expect(leer(["Intervalo", "Frecuencia"], ["de edad", "absoluta"], ["(años)", "(%)"])).toEqual([
    ["Intervalo de edad (años)", "Frecuencia absoluta (%)"],
  ]);
});

test("en LaTeX, un nombre a la altura de la segunda de tres filas lo es de las tres", () => {
  const alturas = [100, 84, 68, 52, 36, 20, 4];
  const rayas = [
    ...[100, 84, 68, 20, 4].map((y) => ({ x: 0, fin: 200, abajo: y, arriba: y })),
    ...alturas
      .slice(1)
      .flatMap((abajo, i) => [0, 100, 200].map((x) => ({ x, fin: x, abajo: abajo + 0.2, arriba: alturas[i]! }))),
  ];
  const palabras = ["Palabra", "camión", "pájaro", "música", "brújula", "árbol"];
  const tipos = ["Tipo", "Aguda", "", "Esdrújula", "", "Llana"];
  const trozos = [tipos, palabras].flatMap((columna, j) =>
    columna.flatMap((str, i) => {
      return str ? [{ str, width: 5 * str.length, transform: [10, 0, 0, 10, 5 + 100 * j, 89.5 - 16 * i] }] : [];
    }),
  );
  // The fallback fills the two blanks beside \"Esdrújula\"; \"Aguda\" and \"Llana\" have blocks of
  // their own and are not spread.
  expect(leerPagina(trozos, rayas, true)).toEqual([palabras.map((palabra, i) => [tipos[i] || "Esdrújula", palabra])]);
});

test("en LaTeX, una fila sin raya encima a la que le falta el nombre o algún dato no se junta con la de antes", () => {
  // Heights 68 and 36 get no horizontal line, so rows 1 and 2 share a block, and so do rows 3 and
  // 4. Unlike a name centred in its block, the text here is level with the first row of each.
  const leer = (...filas: readonly (readonly string[])[]) => {
    const alturas = [...filas.keys(), filas.length].map((fila) => 100 - 16 * fila);
    const rayas = [
      ...alturas.filter((_, i) => i !== 2 && i !== 4).map((y) => ({ x: 0, fin: 200, abajo: y, arriba: y })),
      ...alturas
        .slice(1)
        .flatMap((abajo, i) => [0, 100, 200].map((x) => ({ x, fin: x, abajo: abajo + 0.2, arriba: alturas[i]! }))),
    ];
    const trozos = filas.flatMap((fila, i) =>
      fila.flatMap((str, j) => {
        return str ? [{ str, width: 5 * str.length, transform: [10, 0, 0, 10, 5 + 100 * j, 89.5 - 16 * i] }] : [];
      }),
    );
    return leerPagina(trozos, rayas, true)[0];
  };
  const animales = [
    ["Clase", "Animal"],
    ["Aves", "gallo"],
    ["", "pato"],
    ["Mamíferos", "perro"],
    ["", "gato"],
  ];
  const tareas = [
    ["Tarea", "Hecho"],
    ["Leer", "sí"],
    ["Escribir", ""],
    ["Sumar", "sí"],
    ["Restar", ""],
  ];
  // The blanks must come back as empty strings: neither filled from the row above nor used as a
  // reason to merge the two rows.
  for (const filas of [animales, tareas]) expect(leer(...filas)).toEqual(filas);
});

test("dos tablas de una página web, con raya sólo bajo la cabecera, son dos, y las listas de su fila no se mezclan con el dato que va a media altura", () => {
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  // Each table has just one rule, under its header, in three pieces. The first list is at y + 78,
  // 66, 54 and 42 and the second at y + 72, 60 and 48, so their lines alternate every 6 points,
  // and \"4 GB\" at y + 60 is level with a line of the second list only.
  const tabla = (y: number, segunda: number) => {
    const lados = [0, segunda, 220, 260];
    return {
      // El navegador las pinta de derecha a izquierda.
      rayas: [2, 1, 0].map((i) => ({ x: lados[i]!, fin: lados[i + 1]!, abajo: y + 92, arriba: y + 92.8 })),
      trozos: [
        ...["Programa", "Pantalla", "RAM"].map((str, i) => escribir(str, lados[i]! + 5, y + 100)),
        ...["- Lector de", "imágenes", "- Lector de", "sonidos"].map((str, i) => escribir(str, 5, y + 78 - 12 * i)),
        ...["- En color", "- De más de", "diez pulgadas"].map((str, i) => escribir(str, segunda + 5, y + 72 - 12 * i)),
        escribir("4 GB", 225, y + 60),
      ],
    };
  };
  const [una, otra] = [tabla(160, 110), tabla(0, 90)];
  // The paragraph at y 170 lies between the first table, whose last line is at 202, and the header
  // of the second at 100. It must end the first table without joining either.
  const parrafo = escribir("Con menos memoria se cierra al abrir un libro.", 0, 170);
  const filas = [
    ["Programa", "Pantalla", "RAM"],
    ["- Lector de imágenes - Lector de sonidos", "- En color - De más de diez pulgadas", "4 GB"],
  ];
  expect(leerPagina([...una.trozos, parrafo, ...otra.trozos], [...una.rayas, ...otra.rayas])).toEqual([filas, filas]);
});

test("en un formulario, la fecha que va debajo de «Fecha:» no es la respuesta de lo que hay a su lado", () => {
  const escrito = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  // The frame has one row of two cells, so comoReja counts two row borders and would reject it
  // with the default menosFilas of 2. Finding it takes a lower minimum.
  const leer = (...textos: readonly [string, string, string, string]) =>
    leerPagina(
      textos.map((str, i) => escrito(str, [10, 170][i % 2]!, i < 2 ? 80 : 60)),
      [
        ...[95, 50].map((y) => ({ x: 5, fin: 260, abajo: y, arriba: y })),
        ...[5, 165, 260].map((x) => ({ x, fin: x, abajo: 50, arriba: 95 })),
      ],
    );
  // Texts join downwards within their own cell, so \"21 de mayo\" completes \"Fecha:\" above it
  // instead of answering \"Número:\" on its left.
  expect(leer("Nombre: Ada", "Fecha:", "Número:", "21 de mayo")).toEqual([
    [["Nombre: Ada Número:", "Fecha: 21 de mayo"]],
  ]);
  // With the same frame but every label already followed by its value, no table is expected.
  expect(leer("Nombre: Ada", "Fecha: hoy", "Número: 7", "Grupo: B")).toEqual([]);
});

test("unos totales sin raya entre sus nombres van cada uno con su importe; un nombre largo es de todas sus filas", () => {
  // The lines at 60 and 40 cover only the amounts, from x 100 to 150, so comoReja makes the left
  // cell three rows tall. salto sets the distance between names, while the amounts stay at 66, 46
  // and 26.
  const leer = (nombres: readonly string[], salto: number, tam = 10) => {
    const escribir = (str: string, x: number, y: number) => ({
      str,
      width: (tam / 2) * str.length,
      transform: [tam, 0, 0, tam, x, y],
    });
    const importes = ["10 €", "2 €", "12 €"];
    return leerPagina(
      [
        escribir("Regla", 5, 86),
        escribir("10 €", 105, 86),
        ...nombres.map((nombre, i) => escribir(nombre, 5, 66 - salto * i)),
        ...importes.map((importe, i) => escribir(importe, 105, 66 - 20 * i)),
      ],
      [
        ...[100, 80, 20].map((y) => ({ x: 0, fin: 150, abajo: y, arriba: y })),
        ...[60, 40].map((y) => ({ x: 100, fin: 150, abajo: y, arriba: y })),
        ...[0, 100, 150].map((x) => ({ x, fin: x, abajo: 20, arriba: 100 })),
      ],
    );
  };
  const totales = ["Subtotal", "IVA", "Total"];
  const tabla = [
    [
      ["Regla", "10 €"],
      ["Subtotal", "10 €"],
      ["IVA", "2 €"],
      ["Total", "12 €"],
    ],
  ];
  // With a step of 20 each name is level with its own amount, which splits the tall cell into
  // three rows.
  expect(leer(totales, 20)).toEqual(tabla);
  expect(leer(totales, 20, 14), "tan juntos como los renglones de una frase").toEqual(tabla);
  // With a step of 12 the names fall at 66, 54 and 42, and only the first matches an amount. They
  // are one wrapped name, shown here beside the first of its amounts.
  expect(leer(["Lo que hay que", "pagar al acabar", "el trimestre"], 12)[0]?.[1]).toEqual([
    "Lo que hay que pagar al acabar el trimestre",
    "10 €",
  ]);
});

test("unas rayas hechas de pedazos, en una tabla con muchas filas entre dos de ellas, no la parten en columnas", () => {
  const [lados, nombres] = [
    [0, 100, 140, 180, 220],
    ["Alumnado", "Público", "Privado", "Profesorado", "Titulación"],
  ];
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  // Piece i goes from lados[desde + i] to the next border. Starting at 1, the line at 316 skips
  // the first column, which is why \"Dato\" covers both header rows and \"Años\" spreads over the
  // other three.
  const pedazos = (y: number, desde: number) =>
    lados.slice(desde + 1).map((fin, i) => ({ x: lados[desde + i]!, fin, abajo: y, arriba: y }));
  const filas = Array.from({ length: 20 }, (_, i) => [nombres[i % 5]!, `${i}.1`, `${i}.2`, `${i}.3`]);
  // Twenty rows, from 288 down to 60, fall between the lines at 300 and 40 with nothing drawn
  // among them. The pieces end at the column borders but must not be taken for separate columns.
  const escritas = [["Dato", "1", "2", "3"], ...filas].flatMap((fila, i) =>
    fila.map((str, j) => escribir(str, [2, 110, 150, 190][j]!, 305 - 12 * i - 5 * Math.sign(i))),
  );
  const leidas = leerPagina(
    [escribir("Años", 150, 320), ...escritas],
    [...pedazos(332, 0), ...pedazos(316, 1), ...pedazos(300, 0), ...pedazos(40, 0)],
  );
  expect(leidas).toEqual([[["Dato", "Años", "Años", "Años"], ["Dato", "1", "2", "3"], ...filas]]);
});

test("en una hoja de cálculo, lo que no cabe en su celda no se pega a lo de la siguiente", () => {
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  const rayas = [
    ...[0, 15, 30, 45].map((y) => ({ x: 0, fin: 200, abajo: y, arriba: y })),
    ...[0, 80, 200].map((x) => ({ x, fin: x, abajo: 0, arriba: 45 })),
  ];
  // The long piece has 19 characters and runs from 2 to 97, past the border at 80. Its digits
  // begin at 2 + 15 * 5 = 77, near that border, so the piece is split there and \"2165\" goes in
  // front of \"Princeton\".
  const escritos = [
    [escribir("Nombre", 2, 34), escribir("Calle", 82, 34)],
    [escribir("Matías y Elisab2165", 2, 19), escribir("Princeton", 102, 19)],
    [escribir("Ana", 2, 4), escribir("Mayor", 82, 4)],
  ];
  expect(leerPagina(escritos.flat(), rayas)).toEqual([
    [
      ["Nombre", "Calle"],
      ["Matías y Elisab", "2165 Princeton"],
      ["Ana", "Mayor"],
    ],
  ]);
});

test("una fila de color y otra en blanco, sin rayas, dicen cuál es el nombre de dos renglones que rodea a sus cifras", () => {
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  const fila = (y: number, nombre: string, ...cifras: readonly string[]) => [
    escribir(nombre, 2, y),
    ...cifras.map((cifra, i) => escribir(cifra, 120 + 50 * i, y)),
  ];
  // The title has twice the text size and sits above the first band, so it must stay out. The
  // two-line name has baselines at 90 and 76, and its figures are at 83, exactly between them.
  const trozos = [
    { ...escribir("Juzgados de la provincia", 2, 190), transform: [20, 0, 0, 20, 2, 190] },
    ...fila(143, "Año", "2010", "2011"),
    ...fila(113, "Casos", "217", "197"),
    escribir("Personas", 2, 90),
    escribir("287", 120, 83),
    escribir("242", 170, 83),
    escribir("Condenadas", 2, 76),
    ...fila(53, "Absueltas", "148", "107"),
    ...fila(23, "Recursos", "12", "9"),
  ];
  // The bands cover 130 to 160, 70 to 100 and 10 to 40. The white strips between them are also 30
  // points high and count as rows, so the band from 70 to 100 is what holds the two-line name
  // together.
  const fondos = [160, 100, 40].map((arriba) => ({ x: 0, fin: 210, abajo: arriba - 30, arriba }));
  expect(leerPagina(trozos, [], false, fondos)).toEqual([
    [
      ["Año", "2010", "2011"],
      ["Casos", "217", "197"],
      ["Personas Condenadas", "287", "242"],
      ["Absueltas", "148", "107"],
      ["Recursos", "12", "9"],
    ],
  ]);
  // The added row lies below the last band, where no background marks its limits. \"ellos\" is 16
  // points lower, at the x of the last column, and has to complete \"9 de\" instead of opening
  // another row.
  const conMasAire = [...trozos, ...fila(0, "Archivados", "5", "9 de"), escribir("ellos", 170, -16)];
  expect(leerPagina(conMasAire, [], false, fondos)[0]?.at(-1)).toEqual(["Archivados", "5", "9 de ellos"]);
});

test("el pie de la página que pasa por encima de una tabla no es de una columna en la que no cabe nada", () => {
  const filas = Array.from({ length: 8 }, (_, i) => [`sfp${i}`, `Puerto ${i}`, `192.168.${i}`]);
  const trozos = filas.flatMap((fila, i) =>
    fila.map((str, j) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, 10 + 80 * j, 109 - 14 * i] })),
  );
  // The first column is only 6 points wide, and the real texts start at x 10, 90 and 170, so it
  // stays empty in a proper table.
  const lados = [0, 6, 86, 166, 246];
  const celdas = filas.flatMap((_, fila) =>
    lados.slice(1).map((fin, columna) => {
      const sitio = { x: lados[columna]!, fin, abajo: 105 - 14 * fila, arriba: 119 - 14 * fila };
      return { ...sitio, fila, columna, ancho: 1, alto: 1 };
    }),
  );
  const reja = { x: 0, fin: 246, abajo: 7, arriba: 119, celdas, deUnaFila: true };
  const leer = (...escritos: readonly TrozoDeCelda[]) =>
    filasConRayas(reja, lineasDePaginaPdf(ponerEnSuCelda(escritos, [reja])));
  expect(leer(...trozos)).toHaveLength(filas.length);
  // The footer goes from x 1 to 66 at y 50, starting in the narrow column and crossing its border
  // at 6. The expected answer is null for the whole reja, not a table with one odd row.
  expect(leer(...trozos, { str: "Hecho por Ana", width: 65, transform: [8, 0, 0, 8, 1, 50] })).toBeNull();
});

test("el título de una tabla, que cruza las rayas de sus columnas, no es un nombre que no cabe en la suya", () => {
  const lados = [0, 80, 400];
  const celdas = Array.from({ length: 12 }, (_, fila) =>
    [0, 1].map((columna) => {
      const sitio = { x: lados[columna]!, fin: lados[columna + 1]!, abajo: 186 - 14 * fila, arriba: 200 - 14 * fila };
      return { ...sitio, fila, columna, ancho: 1, alto: 1 };
    }),
  ).flat();
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  // The two cells of the top row are skipped, leaving that row free for the title.
  const filas = celdas.slice(2).map(({ x, abajo, fila }) => escribir(`Centro ${fila}`, x + 4, abajo + 4));
  const leer = (x: number) =>
    filasConRayas(
      { x: 0, fin: 400, abajo: 32, arriba: 200, celdas },
      lineasDePaginaPdf([escribir("Direcciones de los centros a los que se envía la solicitud", x, 190), ...filas]),
    );
  // The title is 58 characters, 290 points. From x 84 it ends at 374, inside the second column, so
  // the row is an ordinary one with an empty first cell.
  expect(leer(84)).toHaveLength(12);
  // From x 4 it ends at 294 and crosses the border at 80, so filasConRayas gives up on the whole
  // reja.
  expect(leer(4)).toBeNull();
});

test("en una hoja de cálculo sin rayas, cada nota es de la columna que acaba en ella, y no del nombre que tiene más cerca", () => {
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  const [lados, filas] = [
    [0, 102, 162, 222, 272],
    [
      ["Alumna", "Examen", "Trabajo", "Media", "Nota"],
      ["Ana", "7", "9", "8", ""],
      ["Berta", "4", "", "", "Falta un trabajo"],
      ["Carla", "10", "8", "9", ""],
    ],
  ];
  const trozos = filas.flatMap((fila, i) =>
    fila.flatMap((texto, j) => {
      // Figures are right-aligned, ending 2 points before the next border, and other texts are
      // left-aligned. The \"7\" under \"Examen\" goes from 155 to 160: 23 points after that
      // heading ends at 132, but only 2 before \"Trabajo\" starts at 162. Choosing the nearest
      // heading would put it in the wrong column.
      const x = /^\d/.test(texto) ? lados[j + 1]! - 2 - 5 * texto.length : lados[j]!;
      return texto ? [escribir(texto, x, 100 - 13 * i)] : [];
    }),
  );
  expect(leerPagina(trozos, [])).toEqual([filas]);
  // The first five pieces are the headings. Only the fourth number of their transform changes,
  // from 10 to 7, and that is enough for no table to be expected.
  const subindices = trozos.map((trozo, i) => (i < 5 ? { ...trozo, transform: trozo.transform.with(3, 7) } : trozo));
  expect(leerPagina(subindices, []), "los subíndices de una matriz").toEqual([]);
  // The first four headings are widened to end 4 points before the next one, as evenly spaced
  // words would. \"Alumna\" then ends at 98 and \"Examen\" starts at 102.
  const renglon = trozos.map((trozo, i) => (i < 4 ? { ...trozo, width: lados[i + 1]! - lados[i]! - 4 } : trozo));
  expect(leerPagina(renglon, []), "las palabras de un renglón justificado").toEqual([]);
  // The three numbers start at 104, 120 and 136, all within the single column from 102 to 162,
  // which does not fit one value per column.
  const eje = ["0", "5", "10"].map((numero, i) => escribir(numero, 104 + 16 * i, 48));
  expect(leerPagina([...trozos, ...eje], []), "unas gráficas en fila").toEqual([]);
  // The row at 48 is left blank and the total comes at 35. \"21\" ends at 160, the right edge of
  // the \"Examen\" figures, so it belongs there in spite of the gap.
  const total = [escribir("Total", 0, 35), escribir("21", 150, 35)];
  expect(leerPagina([...trozos, ...total], [])[0]?.at(-1), "tras una en blanco").toEqual(["Total", "21", "", "", ""]);
  // The extra empty row makes concat yield five heights, from 110 to 58, which close the four rows
  // above and below.
  const conRayas = [
    ...filas.concat([[]]).map((_, i) => ({ x: -2, fin: 360, abajo: 110 - 13 * i, arriba: 110 - 13 * i })),
    ...[...lados, 362].map((x) => ({ x: x - 1, fin: x - 1, abajo: 58, arriba: 110 })),
  ];
  // The name ends at 112, past the upright at 101, but the \"4\" of the next cell does not begin
  // until 155. It must stay whole in the first column, without being cut at the border.
  const largo = { ...escribir("Berta Fernández de Castro", 0, 74), width: 112 };
  const conLargo = trozos.map((trozo) => (trozo.str === "Berta" ? largo : trozo));
  expect(leerPagina(conLargo, conRayas)[0]?.[2], "un nombre que no cabe").toEqual([largo.str, ...filas[2]!.slice(1)]);
});

test("las notas de toda una clase, con las cuatro rayas de cada celda pintadas por separado, siguen en su tabla", () => {
  // Fifty rows of eight cells with four lines each make 1600 lines, and neighbouring cells draw
  // their shared side twice. If they reach buscarRejas unmerged, RAYAS_DE_UNA_PAGINA must not be
  // lower than that or no reja is found. distintos reduces the repeated sides to 9 column borders
  // and 51 row borders, within COLUMNAS and FILAS.
  const filas = Array.from({ length: 50 }, (_, i) => Array.from({ length: 8 }, (_, j) => `${i}.${j}`));
  const rayas = filas.flatMap((fila, i) =>
    fila.flatMap((_, j) => {
      const [x, fin, abajo, arriba] = [40 * j, 40 * j + 40, 700 - 14 * i, 714 - 14 * i];
      return [
        { x, fin: x, abajo, arriba },
        { x: fin, fin, abajo, arriba },
        { x, fin, abajo, arriba: abajo },
        { x, fin, abajo: arriba, arriba },
      ];
    }),
  );
  const trozos = filas.flatMap((fila, i) =>
    fila.map((str, j) => ({ str, width: 20, transform: [10, 0, 0, 10, 40 * j + 5, 704 - 14 * i] })),
  );
  expect(leerPagina(trozos, rayas)).toEqual([filas]);
});
