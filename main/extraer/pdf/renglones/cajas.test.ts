/*
 * Checks how separarCajas groups or splits text lines according to the rectangles drawn around
 * them. Most cases place text by coordinates, pass it through separarCajas and compare the
 * Markdown that paginaPdfAMarkdown then yields, so they cover both steps together. The table-cell
 * case looks directly at the enSuCaja marks instead.
 */
import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { separarCajas } from "./cajas.ts";

const leer = (cajas: readonly Raya[], ...trozos: readonly Trozo[]) =>
  paginaPdfAMarkdown(separarCajas(situar(trozos), cajas), new Map(), null).markdown;

test("en un esquema, lo de cada recuadro va junto y aparte de lo de los demás, aunque estén en filas", () => {
  const cajas = [0, 1].flatMap((fila) =>
    [0, 1, 2].map((columna) => {
      // Boxes are 120 wide every 150, and 35 high every 60, so gaps of 30 and 25 keep them from
      // counting as touching table cells.
      const [x, abajo] = [50 + 150 * columna, 500 - 60 * fila];
      return { x, fin: x + 120, abajo, arriba: abajo + 35 };
    }),
  );
  const obras = [
    ["Descartes 1637", "Geometría analítica"],
    ["Grassmann 1844", "Álgebra de extensión"],
    ["Clifford 1878", "Producto geométrico"],
    ["¿Es mayor", "que cinco?"],
    ["nombre", "apellidos"],
    ["Gibbs", "Análisis vectorial"],
  ] as const;
  const trozos = obras.flatMap(([autor, obra], i): Trozo[] => {
    const { x, abajo } = cajas[i]!;
    return [
      [autor, x + 60 - 2.5 * autor.length, abajo + 20],
      [obra, x + 60 - 2.5 * obra.length, abajo + 8],
    ];
  });
  // Only «que cinco?» continues its phrase, being lowercase after a capitalised start, so it joins
  // with a space. «apellidos» is lowercase too, but follows the lowercase «nombre», and keeps its
  // own line.
  const separados = obras.map(([autor, obra], i) => `${autor}${i === 3 ? " " : "  \n"}${obra}`);
  expect(leer(cajas, ...trozos)).toBe(separados.join("\n\n"));
});

test("las respuestas de una pregunta, cada una en su botón, no se leen seguidas, y los números de una serie sí", () => {
  const leerFila = (...textos: readonly string[]) => {
    // A gap of 8 between buttons exceeds ENTRE_CELDAS, so vanEnFila sees separate boxes in a row
    // rather than cells.
    const botones = textos.map((_, i) => ({ x: 50 + 128 * i, fin: 170 + 128 * i, abajo: 490, arriba: 520 }));
    return leer(botones, ...textos.map((texto, i): Trozo => [texto, 90 + 128 * i, 500]));
  };
  const acordes = ["G, B, F#", "Gb, B, D", "G, Bb, D", "G, C, D"];
  expect(leerFila(...acordes)).toBe(acordes.join("\n\n"));
  expect(leerFila("3", "5", "8", "12")).toBe("3 5 8 12");
  // El número de un paso va con él, aunque cada uno tenga su recuadro.
  const [deSuNumero, delPaso] = [50, 90].map((x, i) => ({ x, fin: x + 20 + 200 * i, abajo: 490, arriba: 520 }));
  expect(leer([deSuNumero!, delPaso!], ["1", 56, 500], ["Abrir el libro", 110, 500])).toBe("1 Abrir el libro");
});

test("una tabla pequeña sigue siéndolo en un recuadro, o en una diapositiva, que lo es entera", () => {
  const verbos = [
    ["Presente", "Pasado"],
    ["go", "went"],
    ["see", "saw"],
    ["eat", "ate"],
  ];
  const trozos = verbos.flatMap((fila, i) => fila.map((texto, j): Trozo => [texto, 60 + 70 * j, 500 - 13 * i]));
  const filas = verbos.map((fila) => `| ${fila.join(" | ")} |`);
  expect(leer([{ x: 50, fin: 400, abajo: 400, arriba: 520 }], ...trozos)).toBe(
    filas.toSpliced(1, 0, "| --- | --- |").join("\n"),
  );
});

test("los recuadros de unos apuntes, de dos en dos, se leen cada uno entero, y no como las celdas de una tabla", () => {
  const cuadros = ["La recta", "La curva", "El punto", "El plano"].map((titulo, i) => {
    // Frames sit 6 apart sideways, just over the 4 that estanAlLado needs to take them as
    // neighbouring cards.
    const [x, arriba] = [50 + 244 * (i % 2), 500 - 88 * Math.floor(i / 2)];
    const renglones = [
      "Se dibuja de una sola vez, sin levantar",
      "la mano del papel, y después se mide con",
      ...(i % 2 ? ["una regla."] : ["una regla que mida lo que hay que medir", "en cada caso."]),
    ];
    // The inner box starts 16 below the frame's top, so the title falls only in the frame and the
    // body in the smaller box. Its sides are inset by 1, within HOLGURA, which lets esSuMarco tie
    // both to one card.
    return {
      marco: { x, fin: x + 238, abajo: arriba - 83, arriba },
      dentro: { x: x + 1, fin: x + 237, abajo: arriba - 82, arriba: arriba - 16 },
      escritos: [
        [titulo, x + 16, arriba - 12],
        ...renglones.map((texto, j): Trozo => [texto, x + 16, arriba - 30 - 13 * j]),
      ] satisfies Trozo[],
      leido: `${titulo}\n\n${renglones.join(" ")}`,
    };
  });
  const cajas = cuadros.flatMap(({ marco, dentro }) => [marco, dentro]);
  expect(leer(cajas, ...cuadros.flatMap(({ escritos }) => escritos))).toBe(
    cuadros.map(({ leido }) => leido).join("\n\n"),
  );
});

test("la celda de dos renglones de una fila con fondo no es un recuadro, aunque la de al lado esté en blanco", () => {
  // Neighbouring cells share an edge and the same top and bottom, so esDeUnaFila recognises the
  // row even though the middle cell has no text.
  const celdas = [50, 100, 150].map((x) => ({ x, fin: x + 50, abajo: 500, arriba: 535 }));
  const fila = situar([
    ["11–", 55, 520],
    ["12 h", 55, 508],
    ["Física", 155, 514],
  ]);
  expect(separarCajas(fila, celdas).filter(({ enSuCaja }) => enSuCaja)).toEqual([]);
  // With a single cell nothing touches it, and its two short lines are marked as a label.
  expect(separarCajas(fila, celdas.slice(0, 1)).filter(({ enSuCaja }) => enSuCaja)).toHaveLength(2);
  // Con una fila sí y otra no de color, la que no lo lleva sólo está en el marco de la tabla.
  const marco = { x: 50, fin: 200, abajo: 440, arriba: 560 };
  // The uncoloured lines at 520 and 508 lie only in the frame. The coloured cell, which holds text
  // and starts at the same x, makes esFondoDeFila true and stops them from being grouped.
  const rayada = [...celdas.map((celda) => ({ ...celda, abajo: 450, arriba: 480 })), marco];
  const deColor = situar([["12–13 h", 55, 462]]);
  expect(separarCajas([...fila.slice(0, 2), ...deColor], rayada).filter(({ enSuCaja }) => enSuCaja)).toEqual([]);
});

test("el fondo de un rotulador no parte un párrafo, ni el de cada uno de sus renglones, ni lo que no cabe en su caja", () => {
  const frase: Trozo[] = [
    ["La célula es la unidad anatómica y funcional de", 50, 100],
    ["todo ser vivo, y tiene la capacidad de realizar por", 50, 88],
    ["sí sola las tres funciones vitales.", 50, 76],
  ];
  const entera = frase.map(([texto]) => texto).join(" ");
  // With letters of size 10 a box must be taller than 13 to count: 12 is ignored, while 14 is
  // accepted. The accepted strips overlap by 2, as 97–111 and 85–99 do, so sonDelMismoFondo keeps
  // the paragraph whole.
  const renglon = (y: number, alto: number) => ({ x: 48, fin: 310, abajo: y - 3, arriba: y - 3 + alto });
  expect(leer([renglon(88, 12)], ...frase)).toBe(entera);
  expect(
    leer(
      [100, 88, 76].map((y) => renglon(y, 14)),
      ...frase,
    ),
  ).toBe(entera);
  // This box starts at 100 but the lines start at 50, so none of them is inside.
  expect(leer([{ x: 100, fin: 310, abajo: 80, arriba: 110 }], ...frase)).toBe(entera);
});

test("el punto de una lista, que va fuera del recuadro de lo que dice, no lo parte en dos", () => {
  const trozos: Trozo[] = [
    ["•", 50, 100],
    ["Los planes de obra, que firma quien dirige la empresa,", 62, 100],
    ["contratos y permisos", 62, 88],
  ];
  // The bullet at 50 is outside the box that starts at 61. For a line made of bullet and text,
  // sinSuPunto measures from the text at 62, keeping it in the same box as the next line.
  expect(leer([{ x: 61, fin: 340, abajo: 84, arriba: 110 }], ...trozos)).toBe(
    "- Los planes de obra, que firma quien dirige la empresa, contratos y permisos",
  );
});

test("la frase de una tarjeta estrecha no se corta porque el texto de la página llegue más lejos", () => {
  // Text starts 10 inside the card, so conSuBorde takes 210 as its right edge, not the far end of
  // the page-wide line above.
  const tarjeta = { x: 40, fin: 220, abajo: 570, arriba: 660 };
  const pagina: Trozo[] = [
    ["Un texto que va de lado a lado de la página y enseña hasta dónde llega el papel.", 40, 700],
    ["Monera", 50, 640, 12],
    ["Bacterias y cianobacterias, sin", 50, 620],
    ["núcleo, que viven en todas", 50, 608],
    ["partes, y también aquí dentro:", 50, 596],
    ["en la boca y en la piel.", 50, 584],
  ];
  const [texto, titulo, ...suyas] = pagina.map(([escrito]) => escrito);
  expect(leer([tarjeta], ...pagina).replace("\u00ad", "")).toBe([texto, titulo, suyas.join(" ")].join("\n\n"));
});

test("en una tarjeta ancha, cada nombre de una lista va en su renglón", () => {
  const nombres = [
    "Autores",
    "Federico García Lorca",
    "Rafael Alberti",
    "Luis Cernuda",
    "Concha Méndez",
    "Jorge Guillén",
  ];
  const trozos = nombres.map((texto, i): Trozo => [texto, 50, 650 - 12 * i, 10, i === 0 ? "negrita" : ""]);
  // Six lines are too many for esRotulo, so conSuBorde decides. With the edge at 240, capitalised
  // lines that all end before 180, which is 40 + 0.7 × 200, are names and stay separate.
  const leida = leer([{ x: 40, fin: 250, abajo: 580, arriba: 665 }], ...trozos);
  expect(leida.split("\n\n").slice(1)).toEqual(nombres.slice(1));
});
