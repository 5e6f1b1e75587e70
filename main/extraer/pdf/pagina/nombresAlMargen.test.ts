/*
 * Places pieces of text by position and checks which ones are taken for names in the margin and
 * where they are read afterwards. The order of each array is the order of painting, which often
 * differs from the order of reading, so a name may arrive in the middle of a sentence. The cases
 * that go through `leer` compare the final markdown; another builds its lines by hand to test only
 * the last step, and the closing one asks `apartarNombres` directly to leave whole pages
 * untouched.
 */
import { expect, test } from "vitest";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { esFija, pintar, renglonEn, type Trozo } from "./leerDePrueba.ts";
import { apartarNombres } from "./nombresAlMargen.ts";
import { ponerNombres } from "./ponerNombres.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";

/**
 * Names are set apart before the lines are built, and put back among finished lines: if they
 * stayed with the other pieces, one at the same height as a line of text could be read as part of
 * it.
 */
const leer = (...pintados: readonly Trozo[]) => {
  const [trozos, nombres] = apartarNombres(pintados.map(pintar), lineasDePaginaPdf, esFija);
  return paginaPdfAMarkdown(ponerNombres(lineasDePaginaPdf(trozos, esFija), nombres), new Map(), null).markdown;
};

/** Acaba a medio espacio del texto, que empieza en el 150. */
const alMargen = (nombre: string, y: number): Trozo => [nombre, 145 - 5 * nombre.length, y, 10, "f"];

/**
 * One sentence over three lines, 12 apart, with its only full stop at the end: whatever lands
 * between two of them visibly cuts it. The other cases reuse these heights, 700, 688 and 676, to
 * set a name beside a given line.
 */
const PORTADA: readonly Trozo[] = [
  ["La portada lleva el título y, si lo hay, quién la hizo, y las dos", 150, 700],
  ["cosas se escriben antes de empezar el texto, cada una con su orden, y", 150, 688],
  ["ninguna de las dos hace falta en una hoja suelta.", 150, 676],
];

test("los nombres del margen, uno debajo de otro, van encima de su párrafo y no cortan sus frases ni el programa que sigue", () => {
  const [primero, segundo, tercero] = PORTADA as [Trozo, Trozo, Trozo];
  const entero =
    "La portada lleva el título y, si lo hay, quién la hizo, y las dos cosas se escriben antes de empezar el texto, cada " +
    "una con su orden, y ninguna de las dos hace falta en una hoja suelta.";
  // «\autor» is at 688, the height of the second line, yet both names must come out above the
  // whole paragraph, in their own order, and not after «y las dos», where they are painted.
  const nombres = [alMargen("\\titulo", 700), alMargen("\\autor", 688)];
  expect(leer(primero, ...nombres, segundo, tercero)).toBe(`\\titulo\n\n\\autor\n\n${entero}`);
  // El que se llama en medio de una frase también; el largo llega casi hasta el renglón que tiene al lado.
  expect(leer(primero, segundo, alMargen("\\titulo", 688), alMargen("\\autorDeLaPortada", 676), tercero)).toBe(
    `\\titulo\n\n\\autorDeLaPortada\n\n${entero}`,
  );
  // En una página con poco texto, los nombres que tocan el suyo no son el principio de sus renglones.
  const pegados = ["\\pie", "\\pie*"].flatMap((nombre, i): readonly Trozo[] => [
    [nombre, 118, 700 - 60 * i, 10, "f"],
    ["Lo que se escribe ahí, en todas las hojas del trabajo.", 150, 700 - 60 * i],
  ]);
  expect(leer(...pegados, ["Nada más.", 150, 580])).toMatch(/^\\pie\n\nLo que[^]*\n\n\\pie\*\n\nLo que/);
  // Si van al lado de una tabla, no la parten.
  const tabla = ["\\titulo", "\\autor", "\\fecha"].flatMap((orden, i): readonly Trozo[] => [
    [orden, 160, 640 - 12 * i, 10, "f"],
    ["lo que dice la portada", 240, 640 - 12 * i],
  ]);
  // The first name is at 616, level with the last row of the table, and the second at 604, below
  // it. Both must still come out before the first row, so that the three rows stay together.
  const alLado = [alMargen("\\titulo", 616), alMargen("\\autor", 604)];
  expect(leer(...PORTADA, ...alLado, ...tabla)).toMatch(
    /suelta\.\n\n\\titulo\n\n\\autor\n\n[^]*titulo[^\n]*\n[^]*fecha[^\n]*$/,
  );
  const programa: readonly Trozo[] = [
    ["\\titulo{Las aves}", 150, 652, 10, "f"],
    ["\\autor{Ana}", 150, 640, 10, "f"],
  ];
  // Five names going down from 688 to 640: the last two, at 652 and 640, are level with the two
  // lines of the program, whose block must hold nothing but its own lines.
  const bajos = ["\\titulo", "\\autor", "\\fecha", "\\lugar", "\\nota"].map((uno, i) => alMargen(uno, 688 - 12 * i));
  expect(leer(primero, segundo, ...bajos, tercero, ...programa)).toContain(
    "```\n\\titulo{Las aves}\n\\autor{Ana}\n```",
  );
  // El de la orden que se programa debajo se pinta antes que ella, y no es su primer renglón.
  expect(leer(...PORTADA, alMargen("\\titulo", 662), ...programa)).toBe(
    `${entero}\n\n\\titulo\n\n\`\`\`\n\\titulo{Las aves}\n\\autor{Ana}\n\`\`\``,
  );
});

test("el nombre que se pinta delante de su renglón empieza con él, y el que lleva su clase debajo es uno", () => {
  const [primero, segundo, tercero] = PORTADA as [Trozo, Trozo, Trozo];
  const opcion: readonly Trozo[] = [
    alMargen("pie", 664),
    ["sí, no, sólo en la primera", 150, 664],
    ["Lo de abajo.", 150, 652],
  ];
  // Without a full stop, and with lower case after it, this line could run on into «pie» or into
  // «sí, no»; the blank lines expected on both sides of the name show that it does neither.
  const sinPunto: Trozo = ["y ninguna de las dos hace falta en una hoja que vaya suelta y sin pie", 150, 676];
  expect(leer(primero, segundo, sinPunto, ...opcion)).toMatch(/sin pie\n\npie\n\nsí, no/);
  // «pie (hoja)» va en dos letras.
  const [, ...texto] = opcion;
  // At five units a letter, «pie» goes from 95 to 110, just where « (hoja)» begins: two pieces
  // that touch, in different fonts, make a single name.
  const enDosLetras: readonly Trozo[] = [["pie", 95, 664, 10, "f"], [" (hoja)", 110, 664], ...texto];
  expect(leer(primero, segundo, sinPunto, ...enDosLetras)).toMatch(/sin pie\n\npie \(hoja\)\n\nsí, no/);
  // It is one line below «portada» and level with the second line of the paragraph, but it is
  // joined to the name above it with a space.
  const clase: Trozo = ["(opción)", 105, 688];
  expect(leer(primero, alMargen("portada", 700), clase, segundo, tercero)).toMatch(/^portada \(opción\)\n\nLa portada/);
  // Dos órdenes son dos, aunque la primera lleve mayúscula; y lo que dice qué son no se queda en medio de la frase.
  const dosOrdenes = [alMargen("Portada", 688), alMargen("pieDeHoja", 676)];
  expect(leer(primero, ["Partes del trabajo", 60, 700, 9], ...dosOrdenes, segundo, tercero)).toMatch(
    /^Partes del trabajo\n\nPortada\n\npieDeHoja\n\nLa portada lleva/,
  );
});

test("un esquema hecho con letras no dice dónde empieza el texto", () => {
  const esquema = ["+----------------+", "|    la hoja     |", "+----------------+"].map((renglon, i): Trozo => [
    renglon,
    169,
    740 - 12 * i,
    10,
    "f",
  ]);
  // The drawing and this explanation start at 169, four pieces in all, against two at 150. The
  // name, which ends at 145, still has to be recognised beside «<A>» and go above it, after the
  // drawing.
  const conUnaOrden: readonly Trozo[] = [
    ["<A>", 150, 664, 10, "f"],
    ["puede ser la cabecera de la hoja, o su pie.", 169, 664],
  ];
  const texto: Trozo = ["Las dos cosas se escriben antes de empezar.", 150, 640];
  expect(leer(...esquema, ...conUnaOrden, alMargen("\\hoja", 664), texto)).toMatch(/```\n\n\\hoja\n\n<A> puede/);
});

test("un nombre del margen no sigue lo que tiene encima, por cerca que quede", () => {
  const titulo = renglonEn("2.3 La portada de un trabajo", 150, 722);
  // Only 7 units below the title, less than the 12 between lines elsewhere. The mark `alMargen` is
  // set by hand because this case skips `apartarNombres`; the three blocks expected are the title,
  // the name and the text.
  const nombre = { ...renglonEn("\\portada", 100, 715), alMargen: 1 };
  const lineas = [titulo, nombre, renglonEn("Lleva el título del trabajo.", 150, 700)];
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown.split("\n\n")).toHaveLength(3);
});

test("lo que se anota a la derecha de un título va debajo de él, y no en él", () => {
  const titulo: readonly Trozo[] = [
    ["La portada", 150, 720, 16],
    ["portada", 520, 720, 8],
  ];
  // The padding brings the short last line to the length of the others, so the column is equally
  // wide all the way down and the note at 520 stays to its right.
  const texto = PORTADA.map(([renglon, x, y]): Trozo => [renglon.padEnd(70, "s"), x, y]);
  expect(leer(...titulo, ...texto)).toMatch(/^La portada\n\nportada\n\nLa portada lleva/);
  // Sin nada más debajo tampoco se pierde.
  expect(leer(...texto, ["Fin", 150, 640, 16], ["final", 520, 640, 8])).toMatch(/Fin\n\nfinal$/);
});

test("una tabla de órdenes no son nombres al margen, ni una nota con varias palabras o el número de la página", () => {
  const filas = ["\\titulo", "\\autorDeLaPortada", "\\pie"].flatMap((orden, i): readonly Trozo[] => [
    [orden, 50, 700 - 14 * i, 10, "f"],
    [`Lo que se pone en la página, si hace falta, y el ${i + 1}`, 150, 700 - 14 * i],
  ]);
  // The same kind of table with its columns painted the other way round: the short words come
  // after their descriptions, so the order of painting must not turn them into names.
  const detras = ["Alto", "Ancho", "Fondo"].flatMap((nombre, i): readonly Trozo[] => [
    [`Lo que mide, en centímetros, cada hoja, y el ${i + 1}`, 280, 700 - 14 * i],
    [nombre, 50, 700 - 14 * i],
  ]);
  // Here the orders are the last column, at the right and in smaller letters, beside cells both
  // long and short.
  const ultimas = filas.flatMap(([, , y], i): readonly Trozo[] => [
    [i % 2 ? "Las dos columnas, la una al lado de la otra" : "La portada", 150, y],
    ["\\portada", 420, y, 8, "f"],
  ]);
  const nota: Trozo = ["Otra cosa más", 60, 700];
  const pagina: Trozo = ["iv", 60, 700];
  // Each piece is painted after the first line and level with it, as a true name could be; only
  // what it says tells it apart.
  const alLado = [nota, pagina].map((una) => [PORTADA[0]!, una, ...PORTADA.slice(1)]);
  // An opening and a closing at the height of the first and third lines, with ordinary text
  // between them: the three go together, and taking out the two orders would leave the middle one
  // alone.
  const enPartes: readonly Trozo[] = [
    alMargen("\\begin{pie}", 700),
    ["lo que lleva", 85, 688],
    alMargen("\\end{pie}", 676),
    ...PORTADA,
  ];
  // «\[» and «\]» stick out to the left of what they enclose, as names do, but they are the first
  // and last lines of the same program.
  const formula: readonly Trozo[] = [
    ["\\[", 140, 700, 10, "f"],
    ["\\suma{lo que mide cada hoja}{de lado a lado}", 155, 688, 10, "f"],
    ["\\resta{lo que sobra de ella}{por cada lado}", 155, 676, 10, "f"],
    ["\\]", 140, 664, 10, "f"],
    ["Lo que da", 300, 640],
  ];
  for (const pintados of [filas, detras, ultimas, enPartes, formula, ...alLado]) {
    const trozos = pintados.map(pintar);
    // Both halves matter: no names are found, and the pieces come back complete and in the order
    // in which they were painted.
    expect(apartarNombres(trozos, lineasDePaginaPdf, esFija)).toEqual([trozos, []]);
  }
});
