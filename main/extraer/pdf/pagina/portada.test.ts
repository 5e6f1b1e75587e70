/*
 * Checks which lines of a first page end up as headings and which as plain paragraphs. Lines built
 * by hand go through the functions that mark them, mostly senalarFirmas, and then through
 * paginaPdfAMarkdown, whose Markdown is compared block by block. Authors side by side and stacked
 * cover data pass first through separarAutores or separarDatos, while senalarTitulo is checked
 * straight on the lines it returns. The tests share only the builder, the reader and a fixed map
 * of sizes, so they can run in any order.
 */
import { expect, test } from "vitest";
import type { LineaDePdf } from "../renglones/linea.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";
import { senalarFirmas, senalarTitulo, separarAutores, separarDatos } from "./portada.ts";

/**
 * Widths count 5 units a character whatever the size, so a text of 10 runs from 50 to 100.
 * separarDatos takes a line at the margin as a datum only if its paso is null.
 */
const linea = (texto: string, y: number, tam: number, enNegrita = false) => ({
  texto,
  tam,
  x: 50,
  fin: 50 + 5 * texto.length,
  y,
  alLado: false,
  paso: null,
  enNegrita,
});
/**
 * Size 10 has no level here, and senalarFirmas looks for the start of the text only among lines
 * whose size has none.
 */
const tamanos = new Map([
  [17, 1],
  [14, 2],
  [12, 3],
]);
/**
 * The lines in demas never reach the Markdown; they only weigh in senalarFirmas, as headings to
 * count and as a sign that the document goes on.
 */
const leer = (portada: readonly LineaDePdf[], ...demas: readonly LineaDePdf[]) =>
  paginaPdfAMarkdown(senalarFirmas(portada, demas, tamanos), tamanos, null).markdown.split("\n\n");

test("el autor, la fecha y lo que sigue a «Profesora:» no son títulos si los apartados van en negrita", () => {
  const portada = [
    linea("Amplificadores", 700, 17),
    linea("Ana Gil", 660, 12),
    linea("2024-09-30", 620, 12),
    linea("Profesora:", 580, 12),
    linea("Eva Ruiz", 560, 14, true),
    linea("Medidas", 500, 14, true),
    linea("Se miden las resistencias con un polímetro.", 470, 10),
    linea("Ganancia", 440, 12, true),
  ];
  const [titulo, ...firmas] = leer(portada);
  expect(titulo).toBe("# Amplificadores");
  expect(firmas.slice(0, 5)).toEqual(["Ana Gil", "2024-09-30", "Profesora:", "Eva Ruiz", "## Medidas"]);
  // Two more headings without bold leave 1 of 3 in bold, under the 0.8 asked for, so lacking it
  // says nothing and the author keeps the level 3 of size 12.
  expect(leer(portada, linea("Ruido", 700, 12), linea("Calor", 600, 12))[1]).toBe("### Ana Gil");
  expect(leer([linea("3 de enero de 2027", 740, 12), linea("A. G.", 720, 12), ...portada])[0]).toBe(
    "3 de enero de 2027",
  );
  // Initials have no three letters in a row; they count as large text through the pattern of two
  // or more capitals with a dot.
  expect(leer([portada[0]!, linea("A. G.", 680, 12), ...portada.slice(2)])[1]).toBe("A. G.");
  // Encima de todo, la asignatura no encabeza nada.
  expect(leer([linea("Física II", 740, 14, true), ...portada]).slice(0, 2)).toEqual(["Física II", "# Amplificadores"]);
  // With neither three letters nor four digits in a row, it is CODIGO that keeps this one from
  // being a heading.
  expect(leer([linea("86.02", 740, 14, true), ...portada]).slice(0, 2)).toEqual(["86.02", "# Amplificadores"]);
  // La «σ» de un apartado no va en negrita, y su renglón es tan suyo como el de encima.
  const partido = [linea("La media de un", 520, 14, true), linea("grupo con σ conocida", 505, 14)];
  // These two lines replace those from «Profesora:» to «Medidas». The second has no bold, but it
  // starts in lower case 15 units below a bold one, so it is not marked as a signature.
  const conPartido = [...portada.slice(0, 3), ...partido, ...portada.slice(6)];
  expect(leer(conPartido)).toContain("## La media de un grupo con σ conocida");
  // Los de un resumen de una sola página, sin negrita ni renglones largos, lo siguen siendo.
  const resumen = [linea("La célula", 700, 17), linea("Núcleo", 660, 14), linea("Guarda el ADN.", 630, 10)];
  // No line is long enough to start the text and there are no more pages, so senalarFirmas returns
  // the page untouched.
  expect(leer(resumen)).toEqual(["# La célula", "## Núcleo", "Guarda el ADN."]);
  // La portada de un trabajo puede ir toda en la letra de su título.
  const datos = ["AUTORA", "Ana Gil", "FACULTAD DE FÍSICA", "3 de enero de 2027"];
  const enGrande = ["Amplificadores", ...datos].map((texto, i) => linea(texto, 700 - 50 * i, 17, true));
  const apartado = [linea("Medidas", 700, 17, true), linea("Se miden las resistencias.", 670, 10)];
  // The four lines under the title reach BASTANTES_DATOS and are marked, though they are as large
  // and as bold as it is.
  expect(leer(enGrande, ...apartado)).toEqual(["# Amplificadores", ...datos]);
  // Two are too few, as they could be parts of a title, so they stay headings.
  expect(leer(enGrande.slice(0, 3), ...apartado)[1]).toBe("# AUTORA");
});

test("los autores en negrita que van entre el título de un artículo y su resumen no son títulos", () => {
  const texto =
    "Se miden las resistencias de cien aparatos con un polímetro, y se comparan con las que dice el fabricante.";
  // En la letra de los apartados o en otra.
  for (const tam of [12, 11]) {
    // «Medidas», the one heading after the text starts, has no bold, so senalarFirmas returns
    // before its loop. What marks the author is having the shape of a name between the title and
    // «Resumen», whether or not its size has a level.
    const [, autora, centro, resumen] = leer([
      linea("Amplificadores", 700, 17),
      linea("Ana Gil", 660, tam, true),
      linea("Universidad de Vigo", 646, 10),
      linea("Resumen", 600, 10, true),
      linea(texto, 580, 10),
      linea("Medidas", 500, 14),
      linea(texto, 470, 10),
    ]);
    expect([autora, centro, resumen]).toEqual(["Ana Gil", "Universidad de Vigo", "## Resumen"]);
  }
});

test("debajo de un título en negrita, lo que va en su letra sin ella es su subtítulo, y el resumen centrado tiene el suyo", () => {
  const resumen = "Se miden las resistencias de cien aparatos con un polímetro, y se comparan con las del fabricante.";
  // Sharing size 17 would keep «Una guía» with the title; having no bold under a bold title is
  // what makes it a signature.
  const leido = leer([
    linea("Amplificadores", 700, 17, true),
    linea("Una guía", 682, 17),
    { ...linea("Resumen", 600, 10), x: 250, fin: 290 },
    linea(resumen, 580, 10),
    linea("Medidas", 500, 14, true),
    linea(resumen, 470, 10),
  ]);
  expect(leido.slice(0, 3)).toEqual(["# Amplificadores", "Una guía", "## Resumen"]);
});

test("un título que empieza por minúscula en el margen de otros no es el rótulo de un dibujo", () => {
  // Only x moves, while fin stays at 100. With no long line and no more pages senalarFirmas
  // changes nothing, so the result rests on paginaPdfAMarkdown.
  const pagina = (x: number) =>
    leer([
      linea("Nefrología", 700, 17),
      { ...linea("ácido-base", 660, 14, true), x },
      linea("Se compensa.", 630, 10),
      linea("Iones", 600, 14, true),
      linea("Se reponen.", 570, 10),
    ])[1];
  expect(pagina(50)).toBe("## ácido-base");
  expect(pagina(90)).toBe("ácido-base");
});

test("los autores que van uno al lado de otro en la portada son cada uno el suyo, y dos columnas de otra cosa siguen como están", () => {
  const leerPortada = (...filas: readonly (readonly [string, string])[]) => {
    // Both names of a row share their y, which is how separarAutores groups them. The second goes
    // down half its size, 5 units, and so stays above the next row, 13 below.
    const suyas = filas.flatMap(([una, otra], i) => [
      linea(una, 600 - 13 * i, 10),
      { ...linea(otra, 600 - 13 * i, 10), x: 190, fin: 190 + 5 * otra.length, alLado: true },
    ]);
    return leer(separarAutores([linea("La célula", 700, 17), ...suyas])).slice(1);
  };
  const autores = ["Ana Mª Soto", "Marta Gil", "Luis de la Cruz", "Juan Ruiz[1]"] as const;
  expect(leerPortada([autores[0], autores[1]], [autores[2], autores[3]])).toEqual(autores);
  // Single words do not match a name and surname, so the rows are left alone and come out as one
  // block.
  expect(leerPortada(["Tema", "Hojas"], ["Núcleo", "12"])).toHaveLength(1);
});

test("el título de un trabajo que lo escribe en la letra de su texto es lo único que va centrado encima", () => {
  const texto = "En el Gulag se trabaja de sol a sol, y cada uno mira primero por los de su cuadrilla.";
  // The text has 85 characters and runs from 50 to 475, with its middle at 262.5, so a line around
  // 262 counts as centred.
  const centrada = (titulo: string, y: number) => {
    const una = linea(titulo, y, 10);
    return { ...una, x: 262 - 2.5 * titulo.length, fin: 262 + 2.5 * titulo.length };
  };
  const tituloDe = (...encima: readonly ReturnType<typeof linea>[]) =>
    senalarTitulo([[...encima, linea(texto, 500, 10), linea(texto, 488, 10)]]).find(({ esTitulo }) => esTitulo)?.texto;
  const [nombre, titulo] = [linea("Nombre: Ana Gil", 700, 10), centrada("La comunidad del Gulag", 600)];
  expect(tituloDe(nombre, titulo)).toBe(titulo.texto);
  // A university is dropped before the centred lines are counted, so the title is still alone.
  expect(tituloDe(titulo, centrada("Universidad de Guayaquil", 580))).toBe(titulo.texto);
  // Any other centred line leaves two candidates, and then none is marked.
  expect(tituloDe(titulo, centrada("Una novela de Rusia", 580))).toBeUndefined();
  expect(tituloDe(nombre)).toBeUndefined();
  // El de un artículo puede llevar más cosas centradas debajo.
  const enMayusculas = { ...centrada("GRUPOS SIN CENTRO", 600), enNegrita: true };
  // Bold capitals are looked for first, so what is centred below does not count against them.
  expect(tituloDe(enMayusculas, centrada("Ana Ruiz", 580), centrada("Una nota breve", 560))).toBe("GRUPOS SIN CENTRO");
  const aMedias = [titulo, linea(texto.toLowerCase(), 500, 10)];
  expect(senalarTitulo([aMedias])).toEqual(aMedias);
});

test("los datos de una portada van cada uno en su renglón, aunque nada enseñe el margen", () => {
  const datos = [linea("Facultad de Ciencias Físicas y Matemáticas", 740, 10), linea("Laboratorio de Óptica", 728, 10)];
  const titulo = linea("Las lentes", 500, 17);
  // The first line is smaller than 0.8 of the title (10 against 13.6) and has another datum under
  // it at the same x, so it is marked to end there.
  expect(leer(separarDatos([...datos, titulo])).slice(0, 2)).toEqual(datos.map(({ texto }) => texto));
  const autores = [linea("Ana Gil Soto", 450, 12), linea("Luis Ángel Ruiz Pérez", 435, 12), linea("Eva Sol", 420, 12)];
  // Each line gets its own x and they share only their middle, 300, so the rule of the common
  // margin cannot split them; being names with middles less than 1 apart does.
  const centrados = [titulo, ...autores].map((una) => ({ ...una, x: 300 - una.fin / 2, fin: 300 + una.fin / 2 }));
  const apartados = ["Material", "Medidas"].map((texto, i) => linea(texto, 700 - 100 * i, 14, true));
  expect(leer(separarDatos(centrados), ...apartados).slice(1)).toEqual(autores.map(({ texto }) => texto));
  // Con una frase, los renglones se parten donde acaba el margen.
  const frase = [linea("Este trabajo lo ha hecho para su clase de 2.º B", 740, 10), linea("Ana Gil con", 728, 10)];
  // «dos lentes.» starts in lower case, which is enough for separarDatos not to see a cover, so no
  // line is made to end early.
  expect(leer(separarDatos([...frase, linea("dos lentes.", 716, 10), titulo]))[0]).toContain("2.º B Ana Gil");
});
