/*
 * Checks the reading order that ordenarCuadros gives to lines placed by hand on a page. The array
 * order stands for the painting order, and a larger y is higher up. The program name matters: the
 * same lines are reordered for one program and left alone for another. Where the expected value is
 * the input itself, the case guards against moving lines that were already well placed.
 */
import { expect, test } from "vitest";
import { ordenarCuadros } from "./cuadros.ts";
import { renglonEn as linea } from "./leerDePrueba.ts";

test("los cuadros de un cartel se leen por columnas debajo de su título, se pusieran en el orden que se pusieran", () => {
  // The right column (x 200) is painted before the left one (x 50), and the title at y 520 comes
  // after both, so neither painting order nor height alone gives the expected result.
  const cartel = [
    linea("Las plantas hacen", 200, 480),
    linea("la fotosíntesis.", 200, 468),
    linea("Los animales comen", 50, 480),
    linea("otros seres vivos.", 50, 468),
    linea("Y respiran.", 200, 430),
    linea("Los seres vivos", 80, 520, 20),
    linea("Biología, 2.º", 90, 50),
  ];
  // "Y respiran." is 38 below the line before it, yet it still closes the right column instead of
  // being read as a separate row.
  expect(ordenarCuadros(cartel, "Canva").map(({ texto }) => texto)).toEqual([
    "Los seres vivos",
    "Los animales comen",
    "otros seres vivos.",
    "Las plantas hacen",
    "la fotosíntesis.",
    "Y respiran.",
    "Biología, 2.º",
  ]);
  // El número que tenía delante puede haberse quitado.
  const suelta = [{ ...linea("Los seres vivos", 80, 520), alLado: true }];
  expect(ordenarCuadros(suelta, "Canva")).toEqual(suelta);
});

test("en un folleto, cada texto va detrás de su título y de lo que tiene encima, sin mezclar sus columnas", () => {
  // Both columns carry the same texts, so only the coordinates tell them apart in the comparison.
  // Each "Menú" starts 30 to the right of its own items: 80 against 50, and 300 against 270.
  const [cartas, listas] = [80, 300].map((x) => [
    linea("Menú", x, 500),
    linea("1. Lo que hace cada una de las órdenes del menú", x - 30, 440, 8),
    linea("2. Lo que se puede hacer con lo que hay", x - 30, 420, 8),
  ]);
  const titulo = linea("Se elige una orden de las que hay en los menús", 50, 540);
  const [uno, otro] = [cartas!, listas!];
  // Both column titles are painted last, and the general title falls between the two lists.
  const pintadas = [...uno.slice(1), titulo, ...otro.slice(1), uno[0]!, otro[0]!];
  expect(ordenarCuadros(pintadas, "Acrobat Distiller")).toEqual([titulo, ...uno, ...otro]);
  // Un renglón que se sale de su columna no espera a la de al lado, ni un programa.
  const seSale = { ...linea("Una frase con una orden que no cabe", 50, 440), fin: 320 };
  // seSale runs from 50 to 320, past the 300 where the second column starts. That column must
  // still come last, although its y of 500 is above the 440 of seSale.
  const columnas = [linea("La primera", 50, 500), seSale, linea("La segunda columna, que sigue", 300, 500)];
  expect(ordenarCuadros(columnas, "Word")).toEqual(columnas);
  // La frase que viene de la página de antes no la parte la figura que hay encima.
  const figura = [linea("Una pila", 50, 600), linea("y su dibujo", 200, 600)];
  const texto = [
    "que es lo que queda cuando se gasta la pila entera.",
    "Otra cosa es lo que pasa si no se gasta del todo.",
  ];
  // The text lies at 500 and 488, under a figure at 600, but is painted first. Sorting by height
  // would put the figure ahead of a sentence carried over from the previous page.
  const conFigura = [...texto.map((una, i) => linea(una, 50, 500 - 12 * i)), ...figura];
  expect(ordenarCuadros(conFigura, "Word")).toEqual(conFigura);
  // LaTeX pinta en el orden en que se lee.
  expect(ordenarCuadros(pintadas, "pdfTeX-1.40")).toEqual(pintadas);
});

test("si una página lleva dos bloques de dos columnas, el de arriba se acaba de leer antes de empezar el de abajo", () => {
  // Each block is a full-width heading at y and two columns that start 14 below it, at x 50 and x
  // 310. The lines come grouped in arrays, which the callers flatten.
  const bloque = (numero: number, y: number) => [
    [linea(`Lo que ha cambiado en la edición ${numero} de esta guía, por capítulos y por páginas:`, 50, y)],
    [linea("Se quita la tabla de las dosis, que ya no vale", 50, y - 14), linea("en ningún hospital.", 50, y - 26)],
    [
      linea("Se añade otro medicamento, que es para los que no tienen", 310, y - 14),
      linea("otro remedio.", 310, y - 26),
    ],
  ];
  const [arriba, abajo] = [bloque(2, 500), bloque(1, 400)];
  // The lower block is painted first. Joining columns by x alone would run from the left column at
  // 474 into the block at 400 before reading the upper right column.
  const leidas = ordenarCuadros([...abajo, ...arriba].flat(), "Adobe PDF Library");
  expect(leidas).toEqual([...arriba, ...abajo].flat());
});

test("en un periódico, el título que se pinta detrás de su noticia va delante de ella, y no de la que tiene más abajo", () => {
  const noticia = (x: number, y: number, textos: readonly string[]) =>
    textos.map((texto, i) => linea(texto, x, y - 12 * i));
  const bosque = noticia(50, 500, ["Los vecinos han", "plantado un bosque", "al lado del río."]);
  const feria = noticia(50, 400, ["La feria abre el", "lunes, y habrá una", "banda de música."]);
  // Each title is 30 above its own story. "De fiesta", at 430, is also 46 below the last line of
  // bosque, at 476, so it has text on both sides and must go with the nearer one.
  const [verde, fiesta] = [linea("Más verde", 60, 530, 24), linea("De fiesta", 60, 430, 24)];
  expect(ordenarCuadros([...bosque, ...feria, fiesta, verde], "QuarkXPress")).toEqual([
    verde,
    ...bosque,
    fiesta,
    ...feria,
  ]);
});

test("en una diapositiva, el número o el nombre de cada apartado va encima de lo suyo, aunque se pusiera después", () => {
  const [lexico, sintaxis, semantica] = ["Léxico", "Sintaxis", "Semántica"].map((nombre, i) => [
    linea(`0${i + 1}`, 50 + 150 * i, 300),
    linea(nombre, 50 + 150 * i, 270),
  ]);
  const enOrden = [linea("Partes de un compilador", 50, 400, 24), ...lexico!, ...sintaxis!, ...semantica!];
  const [titulo, uno, primera, dos, segunda, tres, tercera] = enOrden;
  // Only the first section is painted number first; in the other two the name precedes its number.
  const pintadas = [titulo!, uno!, primera!, segunda!, dos!, tercera!, tres!];
  expect(ordenarCuadros(pintadas, "Google", true)).toEqual(enOrden);
  // The same must hold with just two sections, when the slice ends at the late "02".
  expect(ordenarCuadros(pintadas.slice(0, 5), "Google", true)).toEqual([titulo, uno, primera, dos, segunda]);
});

test("el pie de un informe, aunque se pinte lo primero, no se lleva de cada cuenta el año que tiene encima", () => {
  const pie = linea("Informe anual de la empresa, con todas sus cuentas", 200, 20);
  // The year shares x 300 with the amount and sits 20 above it, while "Ventas" shares the amount's
  // y. Pairing year and amount by column would break the row.
  const cuentas = [2020, 2021].flatMap((ano, i) => [
    linea(`${ano}`, 300, 480 - 100 * i),
    linea("Ventas", 50, 460 - 100 * i),
    { ...linea("30", 300, 460 - 100 * i), alLado: true },
  ]);
  const pintadas = [linea("Cuentas", 50, 500), pie, ...cuentas];
  // Even pie keeps its second place, although at y 20 it is the lowest line.
  expect(ordenarCuadros(pintadas, "Acrobat Distiller")).toEqual(pintadas);
});

test("unas letras de un tamaño imposible, que parecen estar cada una encima de la otra, no dejan la página sin leer", () => {
  // A negative size flips any margin scaled by it. In a check such as y < other.y - 0.7 * size, 95
  // < 100 + 7 and 100 < 95 + 7 both hold, so two lines can each count as below the other.
  const torcidas = [100, 95, 92].map((y) => linea("Una frase entera de una página estropeada", 50, y, -10));
  // Only the length is checked, so the order is left open; what matters is that the call ends and
  // returns three lines.
  expect(ordenarCuadros(torcidas, "PowerPoint")).toHaveLength(3);
  expect(ordenarCuadros(torcidas, "Word")).toHaveLength(3);
});

test("en una ficha hecha con un programa de dibujo, cada recuadro lleva su nombre delante, y cada franja, lo suyo debajo", () => {
  const caja = (abajo: number, arriba: number) => ({ x: 40, fin: 400, abajo, arriba });
  // The name and the first inner text share the same y, at x 50 and x 150; each further text goes
  // 30 lower.
  const recuadro = (nombre: string, y: number, ...dentro: readonly string[]) => [
    linea(nombre, 50, y),
    ...dentro.map((texto, i) => linea(texto, 150, y - 30 * i)),
  ];
  const abrir = recuadro("Abrir", 440, "Abre un dibujo", "Abre el último");
  const guardar = recuadro("Guardar", 340, "Guarda el dibujo", "Guarda una copia");
  const [menu, teclas] = [linea("El menú", 50, 490, 16), linea("Las teclas", 50, 240, 16)];
  // The first two boxes hold a name and its texts: 390 to 460 takes in the lines at 440 and 410.
  // The last two are bands around one title each, and mandos, at 200 and 188, lies outside all
  // four.
  const cajas = [caja(390, 460), caja(290, 360), caja(480, 510), caja(230, 260)];
  const mandos = [linea("Se pulsa Control", 50, 200), linea("y una letra.", 50, 188)];
  const enOrden = [menu, ...abrir, ...guardar, teclas, ...mandos];
  const dentro = [...abrir.slice(1), ...guardar.slice(1)];
  expect(ordenarCuadros([abrir[0]!, guardar[0]!, ...dentro, menu, teclas, ...mandos], "Draw", true, cajas)).toEqual(
    enOrden,
  );
  // También si los nombres se pusieron al final.
  expect(ordenarCuadros([menu, ...dentro, abrir[0]!, guardar[0]!, teclas, ...mandos], "Draw", true, cajas)).toEqual(
    enOrden,
  );
  // Lo que queda a la derecha de una franja también es de la de encima de la siguiente.
  const lejos = linea("Sólo en color", 300, 420);
  expect(ordenarCuadros([menu, teclas, ...mandos, lejos], "Draw", true, cajas)).toEqual([
    menu,
    lejos,
    teclas,
    ...mandos,
  ]);
});
