/*
 * Checks that tables drawn with flat lines alone, and no upright ones, are read back as rows of
 * text. Each test lays out lines and pieces of text by hand, with y growing upwards. All but the
 * last pass them through leer, which goes from ponerLasDePie to filasConRayas and gives one list
 * of rows per table; the last stops at buscarRejas and looks at the edges. The coordinates matter,
 * because the distances between text and lines decide which rows and tables come out.
 */
import { expect, test } from "vitest";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { ponerLasDePie } from "./rayasDeCelda.ts";
import { ponerEnSuCelda } from "./enSuCelda.ts";
import { filasConRayas } from "./filasConRayas.ts";
import { buscarRejas, lineasDentro } from "./rejas.ts";

const COLUMNAS = [0, 80, 160, 240];

/** La raya de debajo de cada celda, como la pinta una página web; sin las de las columnas que siguen en la fila de debajo. */
const bajoCadaCelda = (y: number, siguen: readonly number[] = []) =>
  COLUMNAS.slice(1).flatMap((fin, i) => {
    // siguen holds columns counted from zero: with [2] the strokes stop at 160, and the third cell
    // runs on into the row below.
    return siguen.includes(i) ? [] : [{ x: COLUMNAS[i]!, fin, abajo: y, arriba: y + 0.8 }];
  });

const renglon = (y: number, ...textos: readonly string[]) =>
  textos.flatMap((str, i) => {
    // An empty text adds no piece but keeps its place, so a text given third starts at 165.
    return str ? [{ str, width: 5 * str.length, transform: [10, 0, 0, 10, COLUMNAS[i]! + 5, y] }] : [];
  });

/**
 * The pieces are put in their cells before lines are made of them, and lineasDePaginaPdf gets the
 * drawn lines, without the upright ones added.
 */
const leer = (rayas: ReturnType<typeof bajoCadaCelda>, trozos: ReturnType<typeof renglon>) =>
  buscarRejas(ponerLasDePie(rayas, trozos)).map((reja) =>
    filasConRayas(reja, lineasDentro(reja, lineasDePaginaPdf(ponerEnSuCelda(trozos, [reja]), undefined, rayas))),
  );

/**
 * «Física» is written once on the page but expected in both rows that its cell spans.
 */
const HORARIO = [
  ["Hora", "Lunes", "Martes"],
  ["8:30", "Lengua", "Física"],
  ["9:25", "Historia", "Física"],
  ["10:20", "Inglés", "Dibujo"],
];

test("una tabla de una página web se lee entera con sólo las rayas de debajo de sus celdas, aunque falten la primera o la última", () => {
  const trozos = [
    ...renglon(160, "El horario del grupo B no cambia en marzo."),
    ...renglon(110, "Hora", "Lunes", "Martes"),
    ...renglon(80, "8:30", "Lengua"),
    // Dura dos horas, y va a media altura de las dos.
    ...renglon(65, "", "", "Física"),
    ...renglon(50, "9:25", "Historia"),
    ...renglon(20, "10:20", "Inglés", "Dibujo"),
    ...renglon(-20, "Las prácticas se hacen en el edificio nuevo."),
  ];
  // Without the last line, «10:20» is still a row: it is 20 under the line at 40, as «8:30» is
  // under the one at 100, so its lower edge falls at 10. Without the one at 100, both «8:30» and
  // the header have to be found going up from 70.
  const casos = {
    "bajo todas": [bajoCadaCelda(100), bajoCadaCelda(70, [2]), bajoCadaCelda(40), bajoCadaCelda(10)],
    "menos bajo la última": [bajoCadaCelda(100), bajoCadaCelda(70, [2]), bajoCadaCelda(40)],
    "menos bajo la cabecera, que lleva su color": [bajoCadaCelda(70, [2]), bajoCadaCelda(40), bajoCadaCelda(10)],
  };
  for (const [caso, rayas] of Object.entries(casos)) expect(leer(rayas.flat(), trozos), caso).toEqual([HORARIO]);
});

test("un nombre que apenas se sale de su celda no se junta con el dato de al lado", () => {
  const trozos = [
    ...renglon(80, "Filtro", "Sitio"),
    ...renglon(50, "Grosor del filtro"),
    ...renglon(20, "Color", "424"),
  ];
  // The name ends at 81.5, past the edge at 80 but within the 2.5 that size 10 allows, so the
  // upright line is still put there.
  const conDato = [
    { ...trozos[2]!, width: 76.5 },
    { ...trozos[1]!, str: "422", transform: [10, 0, 0, 10, 85, 50] },
  ];
  const rayas = [100, 70, 40, 10].flatMap((y) => bajoCadaCelda(y));
  expect(leer(rayas, trozos.toSpliced(2, 1, ...conDato))[0]![1]).toEqual(["Grosor del filtro", "422"]);
});

test("un título de la página en letra mucho mayor no deja fuera la cabecera de dos renglones", () => {
  // The header's texts are 8 apart, far less than the 30 between rows, so they stay together as
  // one row.
  const trozos = [
    { str: "Las escalas", width: 120, transform: [20, 0, 0, 20, 5, 190] },
    ...renglon(126, "", "Tercera"),
    ...renglon(118, "Escala", "", "Uso"),
    ...renglon(110, "", "clave"),
    ...renglon(80, "Mayor", "Mayor", "Alegre"),
    ...renglon(50, "Menor", "Menor", "Triste"),
    ...renglon(20, "Blues", "Las dos", "Exótico"),
  ];
  expect(
    leer(
      [70, 40, 10].flatMap((y) => bajoCadaCelda(y)),
      trozos,
    ),
  ).toEqual([
    [
      ["Escala", "Tercera clave", "Uso"],
      ["Mayor", "Mayor", "Alegre"],
      ["Menor", "Menor", "Triste"],
      ["Blues", "Las dos", "Exótico"],
    ],
  ]);
});

test("una fórmula en letra mayor que la de la tabla no deja fuera la última fila, que no lleva raya", () => {
  // cuerpo makes «10⁵» count as size 10 though it is drawn at 12. «Torr» is 15 under the last
  // line, like the rows above under theirs.
  const trozos = [
    ...renglon(110, "Unidad", "Pascal", "Bar"),
    ...renglon(80, "Atmósfera", "", "1,01"),
    { str: "10⁵", width: 15, transform: [12, 0, 0, 12, 85, 80], cuerpo: 10 },
    ...renglon(50, "Torr", "133", "0,001"),
    { str: "Principio de Pascal", width: 105, transform: [11.8, 0, 0, 11.8, 5, 0] },
    ...renglon(-30, "La presión se transmite igual en todas las direcciones."),
  ];
  expect(
    leer(
      [125, 95, 65].flatMap((y) => bajoCadaCelda(y)),
      trozos,
    ),
  ).toEqual([
    [
      ["Unidad", "Pascal", "Bar"],
      ["Atmósfera", "10⁵", "1,01"],
      ["Torr", "133", "0,001"],
    ],
  ]);
});

test("la última fila de una hoja por rellenar, sin raya debajo, no se queda fuera con sólo su nombre", () => {
  const hoja = (...debajo: ReturnType<typeof renglon>) =>
    leer(
      [95, 65, 35].flatMap((y) => bajoCadaCelda(y)),
      [...renglon(110, "Largo", "Tiempo", "Periodo"), ...renglon(80, "20 cm"), ...renglon(50, "40 cm"), ...debajo],
    )[0]!.map(([nombre]) => nombre);
  // «60 cm» is 15 under the line at 35 and closes its row at 5. The sentence is again 15 under
  // that edge, but a lone name is measured from the last drawn line, so it adds no row.
  expect(hoja(...renglon(20, "60 cm"), ...renglon(-10, "Con estos datos se calcula la gravedad."))).toEqual([
    "Largo",
    "20 cm",
    "40 cm",
    "60 cm",
  ]);
  // At 15 it is 20 under the line, 5 more than the other names, and size 10 allows less than 3.
  expect(hoja(...renglon(15, "Contesta")), "lo de debajo").toEqual(["Largo", "20 cm", "40 cm"]);
});

test("el título de unas filas, con una sola raya de lado a lado, no parte la tabla", () => {
  const trozos = [
    ...renglon(110, "Asignatura", "Créditos", "Clase"),
    ...renglon(90, "Derecho", "6", "Básica"),
    ...renglon(70, "Segundo curso"),
    ...renglon(50, "Penal", "9", "Optativa"),
  ];
  // The line at 65 has no cuts. It is held until the one at 45, cut at 80 and 160 like those
  // above, brings it into the same table.
  const rayas = [105, 85, 65, 45].flatMap((y) =>
    y === 65 ? [{ x: 0, fin: 240, abajo: y, arriba: y }] : bajoCadaCelda(y),
  );
  expect(leer(rayas, trozos)).toEqual([
    [
      ["Asignatura", "Créditos", "Clase"],
      ["Derecho", "6", "Básica"],
      ["Segundo curso", "", ""],
      ["Penal", "9", "Optativa"],
    ],
  ]);
});

test("el título de entre dos tablas con las mismas columnas, o el pie de la primera, no es una fila", () => {
  const trozos = (titulo: string) => [
    ...renglon(110, "Nombre", "Tipo", "Valor"),
    ...renglon(90, "repeat", "UInt8", "1"),
    ...renglon(60, titulo),
    ...renglon(40, "Nombre", "Tipo", "Valor"),
    ...renglon(20, "data", "UInt24", "2"),
  ];
  const rayas = [125, 105, 85, 55, 35, 15].flatMap((y) => bajoCadaCelda(y));
  // Both stand in a gap of 30, more than 1.3 times the 20 of the row above. The first runs to 175,
  // across the cut at 80; the second ends at 75, inside the first column, so it depends on the PIE
  // pattern.
  for (const titulo of ["Para una letra suelta, sin repetir", "Tabla 1: letra"]) {
    expect(leer(rayas, trozos(titulo)), titulo).toEqual([
      [
        ["Nombre", "Tipo", "Valor"],
        ["repeat", "UInt8", "1"],
      ],
      [
        ["Nombre", "Tipo", "Valor"],
        ["data", "UInt24", "2"],
      ],
    ]);
  }
});

test("dos tablas seguidas no son una por empezar con la primera columna igual de ancha", () => {
  const bajo = (lados: readonly number[], y: number) =>
    lados.slice(1).map((fin, i) => ({ x: lados[i]!, fin, abajo: y, arriba: y + 0.8 }));
  // The gap between the tables is 40, like the one just above it, so distance does not part them.
  // They share the cut at 80, but each has another of its own, 160 or 150, and they end at 240 and
  // 220.
  const rayas = [
    ...[105, 85, 45].flatMap((y) => bajo([0, 80, 160, 240], y)),
    ...[5, -15, -55].flatMap((y) => bajo([0, 80, 150, 220], y)),
  ];
  const trozos = [
    ...renglon(90, "+", "0", "1"),
    ...renglon(70, "0", "0", "1"),
    ...renglon(50, "1", "1", "0"),
    ...renglon(20, "Tabla del producto"),
    ...renglon(-10, "·", "0", "1"),
    ...renglon(-30, "0", "0", "0"),
    ...renglon(-50, "1", "0", "1"),
  ];
  const lados = buscarRejas(ponerLasDePie(rayas, trozos), 1).map(({ arriba, abajo, fin }) => [arriba, abajo, fin]);
  expect(lados).toEqual([
    [105, 45, 240],
    [5, -55, 220],
  ]);
});
