/*
 * Feeds small made-up pages to quitarCabeceras, with 10 as the size of the body text, and checks
 * which lines survive. A page is an array of lines placed by height, where a larger number is
 * higher up, and sometimes by horizontal position. textos turns the result into one string per
 * page, its lines joined by " / ", so a missing piece is a removed line. Some cases want a running
 * title gone; others hold back the removal of headings, captions or table rows that look like one.
 * No state passes between cases, since they build their own pages.
 */
import { expect, test } from "vitest";
import { quitarCabeceras } from "./cabeceras.ts";
import { linea, textos } from "./leerDePrueba.ts";
import type { LineaDePdf } from "../renglones/linea.ts";

test("el título que abre una página no se pierde porque su pie lo repita en letra menor", () => {
  const titulos = ["Los acentos", "Las comillas", "Los guiones"];
  // The footer at 30 has size 8, below 0.9 × 10, so dondeSeLeen does not count it as a place where
  // the title was already read.
  const paginas = titulos.map((titulo, i) => [
    linea(`1.${i + 1}: ${titulo}`, 800),
    linea(`Se explica ${"abc"[i]}.`, 700),
    { ...linea(titulo, 30), tam: 8 },
  ]);
  // Only the first piece is compared, so the case leaves open what happens to the footers.
  expect(textos(quitarCabeceras(paginas, 10)).map((texto) => texto.split(" / ")[0])).toEqual(
    titulos.map((titulo, i) => `1.${i + 1}: ${titulo}`),
  );
});

test("lo que manda hacer cada página de un examen, y el nombre de un apartado que ya hubo páginas antes, no son una cabecera", () => {
  // Puts each title on a page of its own and returns the text of the last page only, the one where
  // a repetition would show.
  const leer = (...titulos: readonly LineaDePdf[]) =>
    textos(
      quitarCabeceras(
        titulos.map((titulo, i) => [titulo, linea(`Texto ${"abc"[i]}.`, 700)]),
        10,
      ),
    ).at(-1);
  const orden = linea("Completa las frases con su verbo:", 730);
  // The copy gives the second page its own object; titulosCorridos keys its map by line object, so
  // one shared by two pages would collapse into a single entry.
  expect(leer(orden, { ...orden })).toContain("Completa");
  const apartado = linea("Ejercicios", 730);
  // titulosDeAntes drops a heading only if it was last seen on the page just before. Here the
  // large one is on page 0 and the repeat on page 2, so 0 is not 2 - 1 and it stays.
  expect(leer({ ...apartado, tam: 18 }, linea("Otra cosa", 730), apartado)).toBe("Ejercicios / Texto c.");
});

test("el pie de la tabla que abre su página se lee, aunque se llame como el título que la precede", () => {
  const paginas = [
    [{ ...linea("3. Embalses", 700), tam: 14 }, linea("Los hay grandes.", 650)],
    [linea("Cuadro 1: Embalses", 740), linea("La Serena", 700), linea("Orellana", 688)],
  ];
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(textos(paginas));
});

test("la cabecera con un título que en su sitio ocupa dos renglones también se quita", () => {
  const titulos = ["Cómo se divide una célula", "Qué hacen los ribosomas", "Dónde está el núcleo"];
  const enGrande = (texto: string, y: number) => ({ ...linea(texto, y), tam: 20 });
  // The heading breaks inside a word, "cél-" and "ula", so clavesDeTitulo has to join both lines
  // of size 20 before it can match the header.
  const paginas = titulos.map((titulo, i) => [
    linea(titulo, 800),
    enGrande(`1.${i + 1} ${titulo.slice(0, -3)}-`, 700),
    enGrande(titulo.slice(-3), 675),
    linea(`Figura ${i}.`, 600),
  ]);
  // Four lines go in per page; three pieces are the two halves of the heading and the figure.
  expect(textos(quitarCabeceras(paginas, 10)).map((texto) => texto.split(" / ").length)).toEqual([3, 3, 3]);
});

test("la cabecera también se conoce en la página en que empieza su apartado", () => {
  const paginas = ["Uno.", "Dos.", "Tres."].map((texto, i) => [
    linea("Problemas", 800),
    ...(i === 0 ? [{ ...linea("Problemas", 750), tam: 17 }] : []),
    linea(texto, 700),
  ]);
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(["Dos.", "Tres."]);
  // El nombre que lleva al lado el logotipo de una portada no hace de su título una cabecera.
  const portada = [linea("Ajustes", 800), { ...linea("Ajustes", 788, 400), tam: 14 }, linea("Manual", 786)];
  // The large name is 12 below the small one, less than its own size of 14, so repiteSuTitulo
  // takes it as lying beside it and not under it.
  expect(textos(quitarCabeceras([portada], 10))).toEqual(["Ajustes / Ajustes / Manual"]);
  // El título de un artículo de una sola página puede ocupar dos renglones.
  const enGrande = ["La célula: una", "ciudad pequeña"].map((texto, i) => ({ ...linea(texto, 770 - 20 * i), tam: 17 }));
  const articulo = [linea("LA CÉLULA: UNA CIUDAD PEQUEÑA", 800), ...enGrande, linea("Uno.", 700)];
  // Here the drop is 800 - 770 = 30, more than 17, and the two large lines together spell the
  // header.
  expect(textos(quitarCabeceras([articulo], 10))).toEqual(["La célula: una / ciudad pequeña / Uno."]);
});

test("en un artículo de cuatro páginas, el título con su número al lado es la cabecera", () => {
  // Number and header must share the exact height, because conSuNumeroAlLado pairs them by page
  // and y.
  const pagina = (numero: number, cabecera: string, texto: string) => [
    linea(`${numero}`, 800),
    linea(cabecera, 800, 200),
    linea(texto, 700),
  ];
  const paginas = [
    [linea("Las aves del Ebro", 750), linea("Ana Gil", 700)],
    pagina(2, "Ana Gil", "Hay patos."),
    pagina(3, "Las aves del Ebro", "Y garzas."),
    pagina(4, "Otras aves", "Grullas."),
  ];
  // "Otras aves" stays because "otras" is not among the words of the first page, while its number
  // still goes.
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(["Hay patos.", "Y garzas.", "Otras aves / Grullas."]);
});

test("en dos páginas, lo que va junto a su número y ya dice la primera es su cabecera", () => {
  const segunda = (numero: string, cabecera: string, y: number) =>
    textos(
      quitarCabeceras(
        [
          [linea("Guía de Probabilidades", 750), linea("Uno.", 700), linea("Página 1 de 2", 30)],
          [linea(numero, y), linea(cabecera, y, 200), linea("Dos.", 400)],
        ],
        10,
      ),
    );
  // A title at the bottom is considered only with its page number beside it; at the top it can
  // also stand alone.
  for (const y of [30, 800]) {
    expect(segunda("Pág. 2", "Probabilidades", y)).toEqual(["Guía de Probabilidades / Uno.", "Dos."]);
  }
  expect(segunda("2", "Probabilidades", 30)[1]).toBe("Dos.");
  expect(segunda("2", "Combinatoria", 30)[1]).toContain("Combinatoria");
  // 7 is not the number of the second page, so it does not vouch for the word next to it, and both
  // stay.
  expect(segunda("7", "Probabilidades", 30)[1]).toContain("7 / Probabilidades");
});

test("el título que un libro recorta para que quepa en la cabecera también se quita", () => {
  const titulos = ["Cómo se divide una célula", "Qué hacen los ribosomas", "Dónde está el núcleo"];
  // Cutting at 15 characters can fall inside a word, "QUÉ HACEN LOS R…", so the match has to be by
  // prefix and not by whole words.
  const paginas = titulos.map((titulo, i) => [
    linea(`1.${i + 1}. ${titulo.slice(0, 15).toUpperCase()}…`, 800),
    linea(`1.${i + 1} ${titulo}`, 700),
    linea(`Figura ${i}.`, 600),
  ]);
  expect(textos(quitarCabeceras(paginas, 10))).toEqual(
    titulos.map((titulo, i) => `1.${i + 1} ${titulo} / Figura ${i}.`),
  );
});

test("la fila con la que sigue una tabla en otra página no es una cabecera, aunque empiece por un número", () => {
  // The negative values only need to be defined: any celda keeps a line out of the possible
  // running titles.
  const fila = (numero: number, y: number) =>
    [linea(`${numero}`, y), linea("Castilla", y, 200)].map((celda, i) => ({ ...celda, celda: -numero - i }));
  // Rows 5 and 6 open consecutive pages like page numbers, and "Castilla" was already read on page
  // 0, so celda is what tells them from a header.
  const paginas = [[linea("Castilla", 750), ...fila(1, 700)], fila(5, 800), fila(6, 800)].map((lineas, i) => [
    ...lineas,
    linea(`Frase ${i}.`, 500),
  ]);
  // Whole line objects are compared here, not just their texts.
  expect(quitarCabeceras(paginas, 10)).toEqual(paginas);
});

test("los títulos de una tabla que sigue en otra página no son la cabecera, aunque vayan a su altura", () => {
  // Three texts at one height reach the limit in renglonesDeTitulos, which accepts fewer than
  // three lines that are not numbers.
  const titulos = (y: number) => ["Función", "Definición", "Valor"].map((texto, i) => linea(texto, y, 50 + 150 * i));
  const paginas = [
    [linea("Medias", 750), linea("Medianas", 720), ...titulos(690)],
    [linea("Medias", 800)],
    titulos(800),
    [linea("Medianas", 800)],
    [linea("Medias", 800)],
  ].map((lineas, i) => [...lineas, linea(`Frase ${i}.`, 500)]);
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual([
    "Frase 1.",
    "Función / Definición / Valor / Frase 2.",
    "Frase 3.",
    "Frase 4.",
  ]);
});

test("el pie de una tabla que abre su página no es la cabecera, aunque se llame como su apartado", () => {
  const nombres = ["Traduccións", "Abreviacións", "Comiñas"];
  const paginas = [
    nombres.map((nombre, i) => linea(nombre, 700 - 30 * i)),
    ...nombres.map((nombre, i) => [linea(`Cadro ${i + 1}: ${nombre}`, 800), linea(`Frase ${i}.`, 500)]),
  ];
  expect(textos(quitarCabeceras(paginas, 10)).slice(1)).toEqual(
    nombres.map((nombre, i) => `Cadro ${i + 1}: ${nombre} / Frase ${i}.`),
  );
});

test("un apartado que empieza tres páginas no es una cabecera, aunque ya se haya leído antes", () => {
  const pagina = (primero: string, segundo: number) => [linea(primero, 700), linea("Se hace así.", segundo)];
  // Eight pages start at 700 and three of them with "Solución"; renglonesDeTitulos weighs the
  // candidates at a height against all the pages that start there.
  const paginas = [
    [linea("Ejercicio 1", 600), linea("Solución", 500)],
    pagina("Solución", 680),
    ...["Suma dos números.", "Resta dos números."].map((texto) => pagina(texto, 688)),
    pagina("Solución", 680),
    ...["Lee un fichero.", "Escribe en él.", "Bórralo."].map((texto) => pagina(texto, 688)),
    pagina("Solución", 680),
  ];
  expect(textos(quitarCabeceras(paginas, 10)).filter((texto) => texto.startsWith("Solución"))).toHaveLength(3);
});

test("el título que abre su página no sobra porque también esté en el índice", () => {
  const titulos = ["Célula", "Tejidos", "Órganos", "Aparatos", "Sistemas"];
  // Five titles on one page pass TITULOS_DE_UN_INDICE, which is 4, so they are filed as an index;
  // a reading there counts only for a line with its page number beside it.
  const indice = titulos.map((titulo, i) => linea(`${i + 1}. ${titulo}`, 700 - 20 * i));
  const paginas = titulos.map((titulo, i) => [linea(titulo, 800), linea(`Se explica ${"abcde"[i]}.`, 700)]);
  expect(textos(quitarCabeceras([indice, ...paginas], 10))[1]).toBe("Célula / Se explica a.");
});
