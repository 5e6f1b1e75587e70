/*
 * Checks the order in which repartirPreguntas leaves the pieces of a page where each question has
 * a small box on its left. The pieces are built by hand with a text, a width and a transform that
 * ends in x and y, with y growing upwards. The first test looks only at the order of the texts.
 * The other two hand the result on, one to ponerEnSuHueco and the other through lines, tables and
 * Markdown, to see that box and question stay apart there too.
 */
import { expect, test } from "vitest";
import { ponerEnSuHueco } from "../formulas/pintadoDetras.ts";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { quitarNumerosDeRenglon } from "../renglones/numerosDeRenglon.ts";
import { juntarTablas } from "../tablas/otraPagina.ts";
import { enOrden } from "./orden.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";
import { repartirPreguntas } from "./preguntasAlMargen.ts";

type Escrito = readonly [texto: string, x: number, y: number];

const leer = (...escritos: readonly Escrito[]) =>
  repartirPreguntas(
    escritos.map(([str, x, y]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] })),
  ).map(({ str }) => str);

/**
 * «Pregunta» runs from 20 to 60 and leaves 5 units before its number.
 */
const recuadro = (numero: number, y: number): readonly Escrito[] => [
  ["Pregunta", 20, y],
  [String(numero), 65, y],
  ["Correcta", 20, y - 17],
];
const pregunta = (texto: string, x: number, y: number): readonly Escrito[] => [
  [texto, x, y],
  ["a. Sí", x, y - 20],
  ["b. No", x, y - 35],
];

test("en un cuestionario corregido, el recuadro de cada pregunta se lee delante de ella", () => {
  // Each question starts 5 units below the heading of its box, at 695 and 595 against 700 and 600.
  const textos = [...pregunta("¿Late?", 120, 695), ...pregunta("¿Respira?", 120, 595)];
  const [late, respira] = [textos.slice(0, 3), textos.slice(3)].map((suyos) => suyos.map(([texto]) => texto));
  const titulo: Escrito = ["Revisión", 20, 750];
  // The boxes are passed before the title and the questions, so the order has to come from the
  // positions: the title, at 750, is above the first box.
  expect(leer(...recuadro(1, 700), ...recuadro(2, 600), titulo, ...textos)).toEqual([
    "Revisión",
    "Pregunta",
    "1",
    "Correcta",
    ...late!,
    "Pregunta",
    "2",
    "Correcta",
    ...respira!,
  ]);
  // El primero, partido entre dos páginas.
  expect(leer(["Correcta", 20, 780], ...recuadro(5, 600), ["¿Vive?", 120, 775], ...textos.slice(3))).toEqual([
    "Correcta",
    "¿Vive?",
    "Pregunta",
    "5",
    "Correcta",
    ...respira!,
  ]);
  // Dos preguntas cortas, con un recuadro pegado al otro, y lo que quedaba de la de antes; «como 0» no empieza ninguno.
  const cortas: readonly Escrito[] = [
    ["¿Vive?", 120, 765],
    ["¿Late?", 120, 695],
    ["¿Respira?", 120, 645],
  ];
  // The first box ends at 670 and the second begins at 650, so little room is left between them.
  const pegado = (numero: number, y: number): readonly Escrito[] => [...recuadro(numero, y), ["como 0", 20, y - 30]];
  const [uno, dos] = [1, 2].map((numero) => ["Pregunta", String(numero), "Correcta", "como 0"]);
  // The loose «como 0» has no heading of its own and stays ahead of the question at 765.
  expect(leer(["como 0", 20, 770], ...pegado(1, 700), ...pegado(2, 650), ...cortas)).toEqual([
    "como 0",
    "¿Vive?",
    ...uno!,
    "¿Late?",
    ...dos!,
    "¿Respira?",
  ]);
  // Un examen a dos columnas y un menú se leen como se pintan.
  const examen = [1, 2, 3, 4].flatMap((numero) =>
    recuadro(numero, numero % 2 === 1 ? 700 : 600).map(
      ([texto, x, y]) => [texto, numero > 2 ? x + 200 : x, y] as const,
    ),
  );
  // Boxes 3 and 4 repeat the heights of 1 and 2, 200 units to the right, and no question goes
  // beside them.
  expect(leer(...examen)).toEqual(examen.map(([texto]) => texto));
  // Cutting each box after its number leaves out «Correcta». The headings still sit 5 above the
  // questions, but that alone must not move anything.
  const menu = [1, 2].flatMap((numero) => recuadro(numero, 800 - 100 * numero).slice(0, 2));
  expect(leer(...menu, ...textos)).toEqual([...menu, ...textos].map(([texto]) => texto));
  // Y también los ejercicios de una columna y los temas de un menú, con un texto al lado que no empieza donde ellos.
  const largos = [1, 2].flatMap((numero): readonly Escrito[] => [
    ...recuadro(numero, 800 - 100 * numero),
    ["Calcula lo que mide la sombra", 20, 770 - 100 * numero],
  ]);
  // The exercises reach 165, which is 20 plus 29 characters of 5, so the text beside them moves
  // from 120 to 220 to stay clear.
  const aLaDerecha = textos.map(([texto, x, y]): Escrito => [texto, x + 100, y]);
  expect(leer(...largos, ...aLaDerecha)).toEqual([...largos, ...aLaDerecha].map(([texto]) => texto));
  const temas = [1, 2].flatMap((numero) => recuadro(numero, 800 - 100 * numero));
  const seguido = [705, 690, 675, 660, 645, 630, 615, 600, 585].map((y): Escrito => [`Renglón ${y}`, 120, y]);
  expect(leer(...temas, ...seguido)).toEqual([...temas, ...seguido].map(([texto]) => texto));
});

test("la fórmula con la que empieza una pregunta no es del recuadro que tiene a su izquierda", () => {
  const escribir = ([str, x, y]: Escrito, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, y],
    fontName: "letra",
  });
  const enunciado = [escribir(["Un grupo de orden 33 tiene un", 120, 695], 20), escribir(["-subgrupo", 132, 683], 20)];
  // It takes 12 units, from 120 to 132, just where «-subgrupo» begins. Its height, 683, is also
  // that of «Correcta», and its cuerpo is the size of the letters in the box, so those two alone
  // would put it there.
  const formula = { ...escribir(["3", 120, 683], 24), cuerpo: 10 };
  // The formula is passed last, though it is read before «-subgrupo». The box goes through an
  // arrow function because map would otherwise hand its index to escribir as tam.
  const trozos = repartirPreguntas([
    ...[...recuadro(1, 700), ["sobre 1,00", 20, 670] as const].map((escrito) => escribir(escrito)),
    ...enunciado,
    formula,
  ]);
  expect(ponerEnSuHueco(trozos, [], true).map(({ str }) => str)).toEqual([
    "Pregunta",
    "1",
    "Correcta",
    "sobre 1,00",
    "Un grupo de orden 33 tiene un",
    "3",
    "-subgrupo",
  ]);
});

test("el recuadro de una pregunta va en un párrafo, y ni hace una tabla con ella ni pierde su número", () => {
  const escribir = (str: string, x: number, y: number, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, y],
  });
  const enSuPagina = (
    numeros: readonly number[],
    ...texto: readonly (readonly [string, y: number, tam?: number])[]
  ) => {
    // Boxes go 130 apart from 750 down, so the fifth starts at 230 and ends at 172.
    const alturas = numeros.map((_, i) => 750 - 130 * i);
    const recuadros = numeros.flatMap((numero, i) => [
      escribir("Pregunta", 20, alturas[i]!),
      escribir(String(numero), 20, alturas[i]! - 12, 14),
      escribir("Correcta", 20, alturas[i]! - 28, 8),
      escribir("Se puntúa", 20, alturas[i]! - 47, 8),
      escribir("1,00", 20, alturas[i]! - 58, 8),
    ]);
    // Heights in texto count from the heading of each box: -18 puts the title between the number,
    // at -12, and «Correcta», at -28. A tam left out arrives as undefined and takes the default of
    // 10.
    const textos = alturas.flatMap((altura) => texto.map(([str, y, tam]) => escribir(str, 130, altura + y, tam)));
    const trozos = repartirPreguntas([...recuadros, ...textos]);
    // The numbers 1 to 5 stand in a column at the same x, and they have to come through
    // quitarNumerosDeRenglon.
    return { lineas: enOrden(quitarNumerosDeRenglon(lineasDePaginaPdf(trozos))), rejas: [], rayas: [] };
  };
  const paginas = juntarTablas([
    enSuPagina([1, 2, 3, 4, 5], ["La célula", -18, 20], ["• Respira", -42]),
    enSuPagina([6], ["La célula", -18, 20], ["• Respira", -42]),
    // De la última no cabe más que el título.
    enSuPagina([7], ["Sigue la de antes.", 40], ["La célula", -18, 20]),
  ]);
  // Size 14 is that of the numbers in the boxes, so they could pass for headings of level 2; the
  // expected text keeps them inside the paragraph.
  const tamanos = new Map([
    [20, 1],
    [14, 2],
  ]);
  const titulo = (numero: number) => `Pregunta ${numero} Correcta Se puntúa 1,00\n\n# La célula`;
  expect(paginas.map(({ lineas }) => paginaPdfAMarkdown(lineas, tamanos, null).markdown)).toEqual([
    [1, 2, 3, 4, 5].map((numero) => `${titulo(numero)}\n\n- Respira`).join("\n\n"),
    `${titulo(6)}\n\n- Respira`,
    `Sigue la de antes.\n\n${titulo(7)}`,
  ]);
});
