/*
 * Checks how text broken by a page change is mended: a split word is joined on the first page, an
 * unfinished sentence is recognised, and notes are moved ahead of it. Cases give each page as
 * positioned lines and, for the last two functions, also as written text; the two must agree
 * because wording and layout are judged together. The note cases rest on the sentence cases, since
 * subirNotas asks sigueEnOtra about the page with its notes removed.
 */
import { expect, test } from "vitest";
import { juntarPartidas, sigueEnOtra, subirNotas } from "./entrePaginas.ts";
import { linea, textos } from "../pagina/leerDePrueba.ts";
import type { LineaDePdf } from "./linea.ts";

test("la palabra que se parte de una página a otra se lee entera en la primera", () => {
  const paginas = [[linea("la función de una célu-", 50)], [linea("la, que", 700)], [linea("y más-", 50)], []];
  // Only «la,» moves up, punctuation included, and «que» stays behind. «y más-» keeps its hyphen
  // because the page after it is empty.
  expect(textos(juntarPartidas(paginas))).toEqual(["la función de una célu\u00adla,", "que", "y más-", ""]);
  const deTabla = [[{ ...linea("números pseudo-", 50, 300), celda: -9 }], [linea("archivo", 700)]];
  expect(juntarPartidas(deTabla)).toEqual(deTabla);
  // A real continuation needs two letters together at its start; «g l a s» has a space after the
  // first.
  const conFigura = [[linea("la función de una célu-", 50)], [linea("g l a s", 700)]];
  expect(juntarPartidas(conFigura)).toEqual(conFigura);
  // Una tabla en lo alto de la otra página empieza por los nombres de sus columnas.
  const cabecera = [linea("norte", 700), { ...linea("sur", 700, 400), alLado: true }];
  const conTabla = [[linea("la función de una célu-", 50)], cabecera];
  expect(juntarPartidas(conTabla)).toEqual(conTabla);
});

test("la frase que queda a medias al pie de una página sigue en la otra, y una nota, un pie de figura o un renglón corto no", () => {
  const frase = "La absorción crece con la frecuencia y tiene picos";
  const sigue = (ultima: string, tam = 10, primera = "en torno a 22 GHz.") =>
    sigueEnOtra([[linea(frase, 70), { ...linea(ultima, 50), tam }], [linea(primera, 700)]], [ultima, primera], 0);
  expect(sigue(frase)).toBe(true);
  // In order: smaller type, a caption, a finished sentence, too short a line, a capital with
  // nothing missing before it, a dotted code name, a table caption, and a title without
  // punctuation.
  expect([
    sigue(frase, 8),
    sigue(`Figura 1: ${frase}`),
    sigue(`${frase}.`),
    sigue("Tiene picos"),
    sigue(frase, 10, "En Cuba."),
    sigue(frase, 10, "gam.fit la ajusta."),
    sigue(`${frase} de`, 10, "Tabla 3: Las bandas."),
    sigue(`${frase} de`, 10, "Manual de la radio"),
  ]).toEqual(Array(8).fill(false));
  expect(sigue(`${frase} de`, 10, "Wien, en torno a 22 GHz.")).toBe(true);
  // A trailing «=» is accepted before the margin is looked at, but not when a word and a number
  // follow, as in «Tabla 3».
  expect(sigue(`${frase} si f(x) =`, 10, "g(x).")).toBe(true);
  expect(sigue(`${frase} si f(x) =`, 10, "Tabla 3: Las bandas.")).toBe(false);
  // Una sola palabra detrás de un punto no es una frase entera.
  expect(sigue(`${frase}. Según`, 10, "Wien, en torno a 22 GHz.")).toBe(true);
  expect(sigue(`Figura 1 enseña que ${frase}`)).toBe(true);
  // Lo que falta de un paréntesis, por corto que sea el renglón.
  expect(sigue("(Imagen 5: los picos", 10, "de la absorción)")).toBe(true);
  // Here the closing parenthesis belongs to one opened on the second page, so it can't complete
  // the first.
  expect(sigue("(Imagen 5: los picos", 10, "Tabla 3 (en GHz)")).toBe(false);
  // Con el nombre de una función delante, aunque parezca de un programa.
  const enCodigo = (texto: string) =>
    sigueEnOtra([[{ ...linea(texto, 50), paso: 5 }], [linea("otra vez.", 700)]], [texto, "otra vez."], 0);
  // Three lowercase words in a row, «también puede leer», make it prose despite its paso; the
  // command below has no such run.
  expect(enCodigo("-dibujarImagen:enSuSitio:conFondo: también puede leer el fichero")).toBe(true);
  expect(enCodigo("dibujarImagen --en-su-sitio --con-fondo=azul --de-lado fichero")).toBe(false);
  const [antes, despues] = ["La absorción crece con la frecuencia.", "Y tiene unos cuantos picos"];
  const separadas = [linea(antes, 50, 50), { ...linea(despues, 50, 280), alLado: true }];
  // Pieces with the same y are measured as one line: 37 + 1 + 26 = 64 characters.
  expect(sigueEnOtra([separadas, [linea("en torno a 22 GHz.", 700)]], [despues, "en torno a 22 GHz."], 0)).toBe(true);
});

test("en un texto justificado, el renglón lleno que no acaba su frase sigue en la otra página, aunque allí empiece por un nombre", () => {
  const lleno = "En la ciudad se habían apostado tres jóvenes serbios, Gavrilo";
  const otro = "Princip, Nedeljko Cabrinovic y Trifko Grabez, vestidos de aduaneros";
  const renglon = (texto: string, y: number, x = 50, fin = 400) => ({ ...linea(texto, y, x), fin });
  const sigue = (ultimo: LineaDePdf, siguientes: readonly LineaDePdf[]) =>
    sigueEnOtra(
      [[...[110, 98, 86, 74, 62].map((y) => renglon(lleno, y)), ultimo], siguientes],
      [ultimo.texto, siguientes[0]!.texto],
      0,
    );
  const debajo = renglon("que los esperaban.", 688, 50, 140);
  // Six lines end at 400, and five within 0.05 × tam are enough. The second line of the next page
  // is required too: sharing x = 50 shows there is no indent.
  expect(sigue(renglon(lleno, 50), [renglon(otro, 700), debajo])).toBe(true);
  expect(sigue(renglon(lleno, 50), [renglon(`[${otro}]`, 700), debajo])).toBe(true);
  // Otro párrafo, con su sangría; el último renglón del suyo, que no llega al margen; y el pie de una figura.
  expect(sigue(renglon(lleno, 50), [renglon(otro, 700, 65), debajo])).toBe(false);
  // Ending at 396 leaves it 4 away from the others, beyond the 0.5 allowed, so it matches only
  // itself.
  expect(sigue(renglon(lleno, 50, 50, 396), [renglon(otro, 700), debajo])).toBe(false);
  expect(sigue(renglon(lleno, 50), [renglon(`Figura 2: ${otro}`, 700), debajo])).toBe(false);
});

test("las notas de una página no quedan en medio de la frase que sigue en la otra", () => {
  const frase = "La absorción crece con la frecuencia y tiene picos";
  const numeradas = ["[1] Sin contar la lluvia, que es otra cosa.", "[2] Véase el capítulo 3."];
  const subir = (ultima: string, notas = numeradas, siguiente = linea("en torno a 22 GHz.", 700)) =>
    subirNotas(
      [
        [
          linea("Aire[1] y agua[2].", 90),
          linea(ultima, 70),
          ...notas.map((nota, i) => ({ ...linea(nota, 50 - 9 * i), tam: 8 })),
        ],
        [siguiente],
      ],
      [["Aire[1] y agua[2].", ultima, ...notas].join("\n\n"), siguiente.texto],
      0,
    ).split("\n\n");
  // The open sentence goes last, so that its other half comes right after it.
  expect(subir(frase)).toEqual(["Aire[1] y agua[2].", ...numeradas, frase]);
  expect(subir(`${frase}.`)).toEqual(["Aire[1] y agua[2].", `${frase}.`, ...numeradas]);
  for (const nota of ["∗Se hizo con una beca.", "† Se hizo con una beca.", "1Se hizo con una beca.", "(6)"]) {
    expect(subir(frase, [nota])).toEqual(["Aire[1] y agua[2].", nota, frase]);
  }
  // El número de una ecuación con un paréntesis muy alto no empieza las notas.
  const ecuacion = [{ ...linea("z = [a; b]", 90), tam: 11 }, linea("(6)", 94, 300)];
  const notas = numeradas.map((nota, i) => ({ ...linea(nota, 50 - 9 * i), tam: 8 }));
  const escritas = [["z = [a; b] (6)", frase, ...numeradas].join("\n\n"), "en torno a 22 GHz."];
  const paginas = [[...ecuacion, linea(frase, 70), ...notas], [linea("en torno a 22 GHz.", 700)]];
  // At y = 94 the «(6)» is above 90 − 5, so it counts as beside the equation. Without that check
  // its size, 10 < 0.95 × 11, would make it the first note.
  expect(subirNotas(paginas, escritas, 0).split("\n\n").at(-1)).toBe(frase);
  // Lo que sigue puede ser una orden, que va en su renglón.
  const orden = { ...linea('> vignette("kedd")', 700), paso: 5 };
  const laPide = "Los ejemplos que trae el paquete se ven con:";
  // The colon rules out an ordinary unfinished sentence; it moves because a capital, at least 42
  // characters and a line of code on the next page suffice.
  expect(subir(laPide, numeradas, orden)).toEqual(["Aire[1] y agua[2].", ...numeradas, laPide]);
  expect(subir(`${frase}.`, numeradas, orden).at(-1)).toBe(numeradas[1]);
});
