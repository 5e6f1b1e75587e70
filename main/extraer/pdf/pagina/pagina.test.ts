/*
 * Checks how the positioned lines of a PDF page turn into Markdown, by building small pages by
 * hand and comparing the text that comes out. A test makes lines with text, letter size, left and
 * right edge and height, hands them to paginaPdfAMarkdown with a map from letter size to heading
 * level and the bookmarks of that page, and reads the markdown of the result. Other tests cover
 * the steps around that call: finding the document title, finding slide titles, dropping repeated
 * section names and reading the outline. Heights fall as the page goes down, so a later line has a
 * smaller y. The tests share fixtures built inside themselves and one helper with a single
 * bookmark, but no mutable state.
 */
import { expect, test } from "vitest";
import { renglonEn, situar } from "./leerDePrueba.ts";
import { paginasDeAlLado } from "../renglones/interlineas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { tamanosDeTitulo } from "./tamanosDeTitulo.ts";
import { guionesDelDocumento } from "../renglones/guiones.ts";
import { indiceDelPdf, quitarApartados, titulosDeDiapositiva } from "./marcadores.ts";
import { tituloDelDocumento } from "./titulosCallados.ts";
import { enOrden } from "./orden.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";

test("los marcadores dicen qué renglones son títulos, y lo que se escribe es lo que dice la página", () => {
  // Besides real titles, the list holds near misses: «en otra parte.» equals a bookmark but ends a
  // sentence, «contar{células}» merely starts like one, and «Meiosis» appears twice. The first
  // three lines are a single title broken in three.
  const lineas = [
    "Capítulo 2",
    "La división",
    "celular",
    "De una salen dos.",
    "Meiosis",
    "Ejercicio 2.1b: Mitosis",
    "Y son iguales a la que se ve",
    "en otra parte.",
    "2.2. Meiosis",
    "De una salen cuatro en la",
    "meiosis.",
    "contar{células}",
    "Anexo B: Dibujos",
    "2.3. L’aigua",
    "3 Ejercicio 2 mejorado",
    "3.1. División por σi",
    "3.2 64 células",
    "¿Mitosis o meiosis?",
  ];
  // The place decides between equal texts: «Meiosis» is the fifth line, at -48, and «2.2. Meiosis»
  // the ninth, at -96, so a bookmark at -87 is 9 away from the second and 39 from the first. «Sin
  // escribir» points at -92, almost on the same line, yet matches no text and must add no heading.
  const marcadores = [
    { titulo: "La division celular", nivel: 1 },
    { titulo: "Mitosis", nivel: 2 },
    { titulo: "Meiosis", nivel: 2, sitio: { x: 50, y: -87 } },
    { titulo: "Sin escribir", nivel: 2, sitio: { x: 50, y: -92 } },
    { titulo: "Dibujos", nivel: 1 },
    { titulo: "En otra parte", nivel: 2 },
    { titulo: "contar", nivel: 2 },
    { titulo: "2.3. Laigua", nivel: 2 },
    { titulo: "Ejercicio 2 mejorado", nivel: 1 },
    { titulo: "División por i", nivel: 2 },
    { titulo: "64 células", nivel: 2 },
    { titulo: "Mitosis o Meiosis", nivel: 2 },
  ];
  // Size, left edge and line spacing are the same throughout and the size map is empty, so nothing
  // but the bookmarks can tell a heading here. Letters are taken as 5 wide, which makes the right
  // edge follow the length of the text.
  const pagina = paginaPdfAMarkdown(
    lineas.map((texto, i) => ({
      texto,
      tam: 10,
      x: 50,
      fin: 50 + 5 * texto.length,
      y: -12 * i,
      alLado: false,
      paso: texto.startsWith("Anexo") ? 5 : null, // en letra de código
    })),
    new Map(),
    marcadores,
  );
  // Comparing the whole list of blocks also catches a heading written twice or a paragraph cut in
  // two. The words come from the page: the bookmark's «La division celular» and «2.3. Laigua» get
  // back their accent and apostrophe, and the numbers and «Ejercicio 2.1b:» stay although the
  // bookmarks lack them.
  expect(pagina.markdown.split("\n\n")).toEqual([
    "# Capítulo 2. La división celular",
    "De una salen dos.",
    "Meiosis",
    "## Ejercicio 2.1b: Mitosis",
    "Y son iguales a la que se ve en otra parte.",
    "## 2.2. Meiosis",
    "De una salen cuatro en la meiosis.",
    "contar{células}",
    "# Anexo B: Dibujos",
    "## 2.3. L’aigua",
    "# 3 Ejercicio 2 mejorado",
    "## 3.1. División por σi",
    "## 3.2 64 células",
    "## ¿Mitosis o meiosis?",
  ]);
});

/** Con un solo marcador, que lleva a lo alto de la página. */
function leerConMarcador(titulo: string, textos: readonly string[], salto: number, diceDonde = true): string {
  // The first line is at 100 and the rest go down by the given step, so a step of 12 gives
  // ordinary spacing for size 10 and one of 20 or 40 sets the lines apart. Nothing is bold or
  // larger, which leaves the bookmark as the sole sign of a title.
  const lineas = textos.map((texto, i) => ({
    texto,
    tam: 10,
    x: 50,
    fin: 50 + 5 * texto.length,
    y: 100 - salto * i,
    alLado: false,
    paso: null,
  }));
  // The place is 10 above the first line, one letter size higher than its y. Without it, the title
  // has to be found by its text alone.
  const sitio = diceDonde ? { x: 50, y: 110 } : undefined;
  const { markdown } = paginaPdfAMarkdown(lineas, new Map(), [{ titulo, nivel: 1, sitio }]);
  // Hyphens at line ends are settled in a second pass, built from the same lines and run over the
  // finished Markdown. Leaving it out would break the cases below where a title is split by a
  // hyphen.
  return guionesDelDocumento(lineas)(markdown);
}

test("un apartado conserva su «1.1.-», y uno que ya lleva el número de su capítulo no lo dice dos veces", () => {
  expect(leerConMarcador("Aritmética", ["1.1.- Aritmética", "Suma."], 20)).toMatch(/^# 1\.1\.- Aritmética/);
  expect(leerConMarcador("Teoría", ["II. TEORÍA", "Suma."], 20)).toBe("# II. TEORÍA\n\nSuma.");
  expect(leerConMarcador("A Sources", ["Appendix A Sources", "Suma."], 20)).toBe("# Appendix A Sources\n\nSuma.");
  // The chapter line disappears because the title already carries its 2. In the next case «Las
  // aves» has no number, so «Sección 2» is kept and joined to it with a full stop.
  expect(leerConMarcador("Las aves", ["Capítulo 2", "2 Las aves", "Vuelan."], 20)).toBe("# 2 Las aves\n\nVuelan.");
  expect(leerConMarcador("Las aves", ["Sección 2", "Las aves", "Vuelan."], 20)).toBe(
    "# Sección 2. Las aves\n\nVuelan.",
  );
  expect(leerConMarcador("Las aves", ["Capítulo 2: Las aves", "Vuelan."], 20)).toBe(
    "# Capítulo 2: Las aves\n\nVuelan.",
  );
});

test("un título es el de la página aunque el marcador le cambie una palabra, y el pie de una figura no lo es", () => {
  // One word differs, Dibujante against Pintor, and the heading keeps what the page says. The
  // three cases after it do the same with leftovers of commands stuck to the words, a lost bar and
  // an extra piece in braces.
  const conElDeAntes = leerConMarcador("Cómo se abre el Dibujante", ["2.1 Cómo se abre el Pintor", "Con un clic."], 20);
  expect(conElDeAntes).toBe("# 2.1 Cómo se abre el Pintor\n\nCon un clic.");
  const conRestos = leerConMarcador("2.1 Rcolorabrir y [funcion]Cerrar", ["2.1 abrir y Cerrar", "Con un clic."], 20);
  expect(conRestos).toBe("# 2.1 abrir y Cerrar\n\nCon un clic.");
  const conBarra = leerConMarcador("abrir ocerrar", ["2.1 abrir | cerrar", "Con un clic."], 20);
  expect(conBarra).toBe("# 2.1 abrir | cerrar\n\nCon un clic.");
  const conOrdenes = leerConMarcador("2.1 El tipo { am tfam Lista}", ["2.1 El tipo Lista", "Con un clic."], 20);
  expect(conOrdenes).toBe("# 2.1 El tipo Lista\n\nCon un clic.");
  // Two things are tried at once: the title goes on in a second line, 12 below, and the bookmark
  // ends in «vec m» where the page has «M». The hyphen of «magné-» goes away when the halves are
  // joined.
  const enDos = ["2.1. Momento bipolar magné-", "tico M"];
  expect(leerConMarcador("2.1 Momento bipolar magnético vec m", [...enDos, "Con un clic."], 12)).toBe(
    "# 2.1. Momento bipolar magnético M\n\nCon un clic.",
  );
  // Here the hyphen at the end of the line has to stay. The third line writes «acción-reacción»
  // whole, which is the evidence in the document that the word carries it.
  const conGuion = ["Leyes de acción-", "reacción", "Las de acción-reacción van por parejas."];
  expect(leerConMarcador("Leyes de acción-reacción", conGuion, 12)).toMatch(/^# Leyes de acción-reacción\n/);
  // The number and one word match, but the line is the start of a sentence that goes on below. It
  // must stay a paragraph, joined to «y calamares.», rather than be cut into a heading and a
  // remainder.
  const conTexto = leerConMarcador("2.1 Aves", ["2.1 Las aves marinas comen peces", "y calamares."], 12);
  expect(conTexto).toContain("2.1 Las aves marinas comen peces y calamares.");
  // The caption is nearer to the bookmark's place, at 100 against 80, and contains the whole
  // title. Being near and similar is not enough when the line begins as the caption of a figure.
  const conFigura = leerConMarcador("Las aves", ["Figura 2: Las aves", "Las aves", "Vuelan."], 20);
  expect(conFigura).toBe("Figura 2: Las aves\n\n# Las aves\n\nVuelan.");
  // Si el marcador no dice dónde lleva, el título es el que va en grande.
  const conSuFrase = situar([
    ["2.1 Las aves", 50, 100, 14],
    ["Las aves.", 50, 80],
    ["Vuelan casi todas, y algunas nadan.", 50, 60],
  ]);
  expect(paginaPdfAMarkdown(conSuFrase, new Map(), [{ titulo: "Las aves", nivel: 1 }]).markdown).toMatch(
    /^# 2\.1 Las aves\n\nLas aves\./,
  );
});

test("un título a doble espacio que se queda en «EN EL», o a mitad de la frase, sigue en el renglón de debajo", () => {
  const titulo = (...renglones: readonly [string, string]) => {
    // The lines of the title are 45 apart in size 20, more than two letter heights, so spacing
    // alone would separate them. With no bookmarks, the map that gives size 20 level 1 is what
    // makes them headings, and their wording decides whether they are joined.
    const lineas = situar([...renglones.map((texto, i) => [texto, 50, 100 - 45 * i, 20] as const), ["Suma.", 50, 20]]);
    return paginaPdfAMarkdown(lineas, new Map([[20, 1]]), null).markdown;
  };
  expect(titulo("Fuerzas EN EL", "Plano")).toBe("# Fuerzas EN EL Plano\n\nSuma.");
  expect(titulo("Fuerzas", "paralelas")).toBe("# Fuerzas paralelas\n\nSuma.");
  // This is the counterpart of the case above: same positions, but a capital letter after a line
  // that lacks nothing starts a second heading. After «Capítulo 1» a capital does not separate,
  // since that line is just the label of the title.
  expect(titulo("Fuerzas", "Ejercicios")).toBe("# Fuerzas\n\n# Ejercicios\n\nSuma.");
  expect(titulo("Capítulo 1", "Fuerzas")).toBe("# Capítulo 1. Fuerzas\n\nSuma.");
  expect(titulo("Medida de la caída de una pelota:", "Errores")).toMatch(/^# Medida .*: Errores\n/);
});

test("el título de una diapositiva de LibreOffice sale una vez, aunque su marcador esté cortado o haya perdido su «(2)»", () => {
  const diapositiva = (marcador: string, ...titulo: readonly string[]) => {
    const lineas = situar([...titulo.map((texto, i) => [texto, 50, 300 - 36 * i, 30] as const), ["Suma.", 50, 100]]);
    // The two sources disagree on purpose: size 30 is level 2 in the map and the bookmark is level
    // 1. The expected text has a single «#», so the bookmark's level wins and the title is not
    // written a second time.
    return paginaPdfAMarkdown(lineas, new Map([[30, 2]]), [{ titulo: marcador, nivel: 1 }]).markdown;
  };
  const largo = ["Factores ambientales que perjudican el buen", "funcionamiento de los equipos"];
  // Cutting at 63 characters leaves the bookmark ending in «de l», in the middle of «los». The
  // heading must still take both lines in full, not just the part the bookmark covers.
  expect(diapositiva(largo.join(" ").slice(0, 63), ...largo)).toBe(`# ${largo.join(" ")}\n\nSuma.`);
  expect(diapositiva("Algunas familias", "Algunas familias (2)")).toBe("# Algunas familias (2)\n\nSuma.");
  // El de un párrafo de Word con el estilo de un título se corta a mitad de palabra, y el párrafo no lo es.
  const parrafo = "Hubo después una temporada larga sin ningún progreso que contar.";
  // Fifty characters end in «progre», inside «progreso». The line goes on to a full stop, so it is
  // a sentence, and the m flag makes the check look at the start of every line of the output
  // rather than the first.
  expect(leerConMarcador(parrafo.slice(0, 50), [parrafo, "Luego apareció la cinta."], 12)).not.toMatch(/^#/m);
  // Uno que mide justo lo que cabe no está cortado.
  const justo = "Normas para el uso del laboratorio y la limpieza de su material";
  // This text is exactly 63 characters long, the same length as the cut bookmark above, but
  // bookmark and line are equal. Length alone must not be taken as proof that something is
  // missing.
  expect(leerConMarcador(justo, [justo, "Se friega lo usado."], 12)).toBe(`# ${justo}\n\nSe friega lo usado.`);
});

test("un título conserva los signos que Markdown se comería", () => {
  const titulo = String.raw`Los grupos A\{0} y 2*3*4`;
  // The backslash is doubled so that it is read as itself and not as an escape of the brace. Of
  // the two asterisks it is enough to escape the first: the one left has no partner to open
  // emphasis with.
  expect(leerConMarcador(titulo, [titulo, "Con el producto."], 12)).toContain(String.raw`# Los grupos A\\{0} y 2\*3*4`);
});

test("el título de un artículo es lo más grande de su primera página, sin sus autores, si no está en los marcadores", () => {
  const linea = (texto: string, y: number, tam: number, negrita = false) => {
    const sitio = { texto, x: 50, fin: 50 + 5 * texto.length, y, tam };
    return { ...sitio, alLado: false, paso: null, piezas: [{ ...sitio, fija: false, negrita }] };
  };
  // The author's name has the same size 17 and the same step of 20 as the title, and differs just
  // in not being bold. The second page has a smaller title of 14, and 10 is the body size given to
  // the function.
  const paginas = [
    [linea("Medida directa", 100, 17, true), linea("de una resistencia", 80, 17, true), linea("Ana Gil", 60, 17)],
    [linea("Objetivos", 100, 14), linea("Medirla dos veces.", 80, 10)],
  ];
  // The bookmarks are put on page 0. The function gives back a list, empty when there is no title
  // to add, so the cases below can tell «nothing to add» from «this title».
  const titulos = (...marcadores: string[]) =>
    tituloDelDocumento(paginas, 10, new Map([[0, marcadores.map((titulo) => ({ titulo, nivel: 1 }))]])).map(
      ({ titulo }) => titulo,
    );
  const carta = Array.from({ length: 20 }, (_, i) => linea("Les escribo para contarles", 800 - 20 * i, 17));
  expect(titulos("Objetivos")).toEqual(["Medida directa de una resistencia"]);
  // A bookmark with the first line of the title is enough for it to count as present, although «de
  // una resistencia» is not in it. Adding it again would give the document two titles.
  expect(titulos("Medida directa", "Objetivos")).toEqual([]);
  // Lo que se pinta encima del texto no es de nadie, y lo que sigue al nombre de un programa mide algo menos.
  const sello = [linea("Un párrafo cualquiera.", 130, 10), linea("Borrador", 100, 90), linea("Y otro.", 90, 10)];
  expect(tituloDelDocumento([sello], 10, new Map())).toEqual([]);
  // The two lines measure 17.8 and 17.2. A comparison of exact sizes would keep «medidor –» alone
  // and lose the rest of the title.
  const enDosLetras = [[linea("medidor –", 100, 17.8), linea("para medir caídas", 80, 17.2), linea("Nada.", 50, 10)]];
  expect(tituloDelDocumento(enDosLetras, 10, new Map())[0]?.titulo).toBe("medidor – para medir caídas");
  // The closing page is larger, 25 against 17, but the title is looked for where the document
  // begins, not where the largest letter is.
  const conDespedida = [...paginas, [linea("¡Gracias!", 100, 25)]];
  expect(tituloDelDocumento(conDespedida, 10, new Map())[0]?.titulo).toBe("Medida directa de una resistencia");
  // El número que la página le pone delante no hace otro título.
  const capitulo = [[linea("1 Tema 1: Medidas", 100, 17), linea("1. Medidas", 60, 10)]];
  expect(tituloDelDocumento(capitulo, 10, new Map([[0, [{ titulo: "Tema 1: Medidas", nivel: 1 }]]]))).toEqual([]);
  // Twenty lines in size 17 are the text of the letter itself, although the body size passed in is
  // 10. Large letters in that amount do not make a title.
  expect(tituloDelDocumento([carta], 10, new Map())).toEqual([]);
  // Los capítulos pueden ir en letra mayor que la portada, y uno llamarse como todo.
  const libro = [
    [linea("Las aves", 700, 17)],
    [linea("Las aves", 700, 25), linea("Vuelan.", 600, 10), linea("Sí.", 580, 10)],
  ];
  const capitulos = new Map([[1, [{ titulo: "Las aves", nivel: 1 }]]]);
  expect(tituloDelDocumento(libro, 10, capitulos).map(({ titulo }) => titulo)).toEqual(["Las aves"]);
  // One line of body text above the title, at 720 over 700, is enough to show that the page starts
  // in the middle of something, and then no title is taken from it.
  const empezado = [[linea("Lo de antes.", 720, 10), ...libro[0]!], libro[1]!];
  expect(tituloDelDocumento(empezado, 10, capitulos)).toEqual([]);
  const conIndice = [[linea("Medidas", 100, 17), linea("Contenido", 53, 17), linea("1. El metro", 20, 10)]];
  expect(tituloDelDocumento(conIndice, 10, new Map()).map(({ titulo }) => titulo)).toEqual(["Medidas"]);
  // Ni se juntan el de todo y el de lo primero.
  const conDos = (primero: string) => [[linea(primero, 100, 20), linea("Vocabulario", 55, 20), linea("Gen", 30, 10)]];
  expect(tituloDelDocumento(conDos("Genética"), 10, new Map()).map(({ titulo }) => titulo)).toEqual([
    "Genética",
    "Vocabulario",
  ]);
  expect(tituloDelDocumento(conDos("Ejercicios de"), 10, new Map())).toHaveLength(1);
});

test("un título que es la celda de una tabla no sale otra vez encima de todo", () => {
  const filas = [
    ["Idiomas", "Inglés y francés"],
    ["Aficiones", "La fotografía"],
    ["Estudios", "Biología"],
  ];
  // Two columns begin at 50 and 250 with rows 14 apart, and the second cell of a row is marked as
  // being beside the first. The bookmark names the first cell of the second row.
  const lineas = filas.flatMap((fila, i) =>
    fila.map((texto, j) => {
      const x = 50 + 200 * j;
      return { texto, tam: 10, x, fin: x + 5 * texto.length, y: -14 * i, alLado: j > 0, paso: null };
    }),
  );
  const { markdown } = paginaPdfAMarkdown(lineas, new Map(), [{ titulo: "Aficiones", nivel: 1 }]);
  // Looking at the first line of the output is enough: a heading pulled out of the table would
  // stand there, before the header row.
  expect(markdown.split("\n")[0]).toBe("| Idiomas | Inglés y francés |");
});

test("el título es el renglón igual que su marcador, aunque uno parecido esté más cerca de donde lleva", () => {
  // The bookmark's place is at 110. The bullet, at 100, is 10 away and differs by a space; the
  // exact text, at 60, is 50 away and still wins.
  expect(leerConMarcador("Dar el User Name", ["• Dar el UserName", "Dar el User Name"], 40)).toBe(
    "- Dar el UserName\n\n# Dar el User Name",
  );
});

test("una orden entre las de un programa no es el título que se llama casi igual", () => {
  // Without its backslash and the space, the order reads the same as the bookmark «Title page».
  // Taking it as a heading would also break the program into two blocks. Its left edge, 60 against
  // 50, comes out as two spaces of indentation.
  const programa = [
    ["\\begin{frame}", 50, 36, 10, "f"],
    ["\\titlepage", 60, 24, 10, "f"],
    ["\\end{frame}", 50, 12, 10, "f"],
  ] as const;
  const { markdown } = paginaPdfAMarkdown(situar(programa), new Map(), [{ titulo: "Title page", nivel: 1 }]);
  expect(markdown).toBe("```\n\\begin{frame}\n  \\titlepage\n\\end{frame}\n```");
});

test("el nombre en minúscula que va debajo de otro título no es el final de una frase", () => {
  const lineas = situar([
    ["4. Otras funciones", 50, 24],
    ["pg_connect", 50, 12],
  ]);
  // The second bookmark has lost the underscore, so it has to be matched without it. Its line
  // starts in lower case right under another title, the same shape that makes «paralelas» continue
  // «Fuerzas» in an earlier test; having a bookmark of its own keeps it apart.
  const marcadores = [
    { titulo: "Otras funciones", nivel: 1 },
    { titulo: "pgconnect", nivel: 2 },
  ];
  expect(paginaPdfAMarkdown(lineas, new Map(), marcadores).markdown).toBe("# 4. Otras funciones\n\n## pg_connect");
});

test("en la lista de lo que se va a ver, un punto que se llama como su apartado no es el título", () => {
  const lista = ["• Introducción", "• Estrategias"];
  // «Estrategias» has no bookmark on this page, which shows that the bullets are a list of
  // contents and not headings. In the next case the sole bullet matches, so it loses its mark and
  // becomes the heading.
  expect(leerConMarcador("Introducción", lista, 40)).toBe("- Introducción\n- Estrategias");
  // Si todos los puntos son apartados, son sus títulos.
  expect(leerConMarcador("Introducción", ["• Introducción", "Se estudian"], 40)).toBe("# Introducción\n\nSe estudian");
});

test("un apartado que su diapositiva no dice va encima de todo, aunque empiece por una fórmula centrada", () => {
  const linea = (texto: string, x: number, y: number) => ({
    texto,
    tam: 10,
    x,
    fin: x + 99,
    y,
    alLado: false,
    paso: null,
  });
  const lineas = [linea("ρ: B → A", 142, 175), linea("Teorema", 28, 110)];
  // The section's name is nowhere in the lines, and the bookmark is marked as belonging to a
  // slide, so its title is written anyway. In the first test «Sin escribir» has no such mark and
  // is left out. The place, at 234, is above both lines.
  const marcador = { titulo: "Automorfismos", nivel: 1, sitio: { x: 28, y: 234 }, esDeDiapositiva: true };
  expect(paginaPdfAMarkdown(lineas, new Map(), [marcador]).markdown).toMatch(/^# Automorfismos/);
});

test("un título con una fórmula que su marcador no lleva sale una vez, y con ella", () => {
  // The first text of a pair is the bookmark with its losses, the second is the line on the page.
  // «Cálculo de y», for example, has lost both E and V and also the number 2.3.
  for (const [titulo, escrito] of [
    ["1. Sean e conjuntos, demostrar que", "1. Sean X e Y conjuntos, demostrar que X = Y"],
    ["Cálculo de y", "2.3. Cálculo de E y V"],
    ["Comparación de cargas en Y y", "Comparación de cargas en Y y ∆"],
    ["Bacteria cuántica", "Ejercicio 1.1. Bacteria cuántica"],
    ["Encuesta a las familias", "APÉNDICE A – Encuesta a las familias"],
    ["Anexo II. Planos", "Anexo II. Planos"],
    ["Problema 2 del libro de Jackson jackson", "Problema 2 del libro de Jackson [3]"],
  ] as const) {
    // Comparing the whole output proves two things at once: the formula is kept, and the
    // incomplete title of the bookmark is not added above it.
    expect(leerConMarcador(titulo, [escrito, "Sea X = Y."], 14)).toBe(`# ${escrito}\n\nSea X = Y.`);
  }
  // Si sólo dice su página y lleva restos de órdenes, se conoce por su número.
  const conRestos = leerConMarcador("1.2 El tipo { am tfam entt t_L}", ["Lo de antes.", "1.2 El tipo t_L"], 30, false);
  expect(conRestos).toBe("Lo de antes.\n\n# 1.2 El tipo t_L");
});

test("si su marcador dice otra cosa, es título lo que destaca justo donde lleva; y el texto que sigue en su renglón, no", () => {
  // The bookmark always points at 50, 110, which is 10 above the line that the cases put at 100.
  // What varies is how that line looks and what follows it.
  const leerEn = (titulo: string, ...trozos: Parameters<typeof situar>[0]) =>
    paginaPdfAMarkdown(situar(trozos), new Map(), [{ titulo, nivel: 1, sitio: { x: 50, y: 110 } }]).markdown;
  const texto = ["Se suma lo que hay en todas las cajas.", 50, 60] as const;
  // «Ejercicio» and «1.1.» share nothing, so the match rests on the place and on the bold letters.
  // The heading says what the page says, not the bookmark's word.
  expect(leerEn("Ejercicio", ["1.1.", 50, 100, 10, "negrita"], texto)).toMatch(/^# 1\.1\.\n\nSe suma/);
  // Un resumen entero en negrita no lo es.
  const resumen = ["Contamos lo que hay en las", "cajas de todas las casas,", "una por una y sin abrirlas,"];
  // Nine bold lines, 12 apart, start right where the bookmark leads. When the whole block is bold,
  // bold no longer sets a title apart.
  const enNegrita = [...resumen, ...resumen, ...resumen].map(
    (renglon, i) => [renglon, 50, 100 - 12 * i, 10, "negrita"] as const,
  );
  expect(leerEn("Resumen", ...enNegrita)).not.toContain("#");
  // Title and text are one single line here, and the cut falls after «Cajas.». In the next case
  // they are two pieces at the same height, and the change from bold to plain makes the cut
  // instead.
  expect(leerEn("Cajas", ["2.1 Cajas. Se suma lo que hay.", 50, 100])).toBe("# 2.1 Cajas.\n\nSe suma lo que hay.");
  const seguido = leerEn("Cajas", ["Cajas", 50, 100, 10, "negrita"], ["Se suma lo que hay.", 80, 100]);
  expect(seguido).toBe("# Cajas\n\nSe suma lo que hay.");
  // Again a plain piece follows a bold one at the same height, but it is a lone «x» that completes
  // «Suma de». It has to go into the heading, unlike the sentence of the case above.
  const conFormula = leerEn("Suma de", ["Suma de", 50, 100, 10, "negrita"], ["x", 88, 100], texto);
  expect(conFormula).toMatch(/^# Suma de x\n/);
});

test("en una diapositiva, los puntos con letra grande son una lista, y no un título", () => {
  // The two long lines put most of the page's letters in size 10. The bullets measure 20, twice as
  // much, and would pass for headings by size if their dashes were not taken into account.
  const escritas = [
    ["Ideas", 30],
    ["– Una", 20],
    ["que sigue", 20],
    ["– Dos", 20],
    ["Un renglón del dibujo que hay al lado de la lista, en la letra de casi todo el documento", 10],
    ["Otro, que también lo explica, y tan largo que los títulos y los puntos son mucho menos", 10],
  ] as const;
  const lineas = escritas.map(([texto, tam], i) => ({
    texto,
    tam,
    x: 50,
    fin: 500,
    y: -24 * i,
    alLado: false,
    paso: null,
  }));
  const pagina = paginaPdfAMarkdown(lineas, tamanosDeTitulo(lineas, 10), null);
  expect(pagina.markdown).toMatch(/^# Ideas\n\n- Una que sigue\n- Dos\n\nUn renglón/);
});

// The left edge gives the depth: 50, 70, 90 and 110 open four levels, and going back to 70 closes
// two. The indentation is the width of the marks above: 3 for «1. », then 2 for each «- », so
// «genes» has 3 + 2 + 2 = 7 spaces.
test("una lista va dentro del punto del que cuelga, y cada apartado u opción en su renglón", () => {
  const escritas = [
    ["1. Una célula tiene", 50],
    ["• núcleo, con", 70],
    ["– cromosomas", 90],
    ["⋄ genes", 110],
    ["• membrana", 70],
    ["2. ¿Cuál es la planta?", 50],
    ["(a) El hongo", 60],
    ["▶ (b) El musgo", 40],
    ["(c) El coral", 60],
    ["1.1) Explícalo (mira la figura", 50],
    ["1.2) si hace falta.", 50],
    ["2. Acierta con probabilidad", 50],
    ["0.5. Si acierta, es A ∩ B", 50],
    ["3. Lo dice el libro, pág.", 50],
    ["12. Búscalo.", 50],
    ["E", 200],
    ["• E. coli", 50],
    ["• + Suma", 50],
    ["• El de la otra columna", 300],
    ["Otras plantas", 290],
    ["□p → p", 50],
    ["□#CRIT ≤ 1", 50],
  ] as const;
  // The step of 12 and the size do not change, so list marks, left edges and wording have to do
  // the work. «1.2)», «0.5.» and «12.» look like marks at the start of a line, but the line above
  // them is left unfinished: an open parenthesis, «probabilidad», «pág.».
  const lineas = escritas.map(([texto, x], i) => {
    return { texto, tam: 10, x, fin: x + 5 * texto.length, y: -12 * i, alLado: false, paso: null };
  });
  // Splitting on runs of line breaks ignores whether a blank line stands between two items; the
  // text and its indentation are what is compared. The plus sign is escaped because after «- » it
  // would open another list inside the item.
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown.split(/\n+/)).toEqual([
    "1. Una célula tiene",
    "   - núcleo, con",
    "     - cromosomas",
    "       - genes",
    "   - membrana",
    "2. ¿Cuál es la planta?",
    "(a) El hongo",
    "▶ (b) El musgo",
    "(c) El coral",
    "1.1) Explícalo (mira la figura 1.2) si hace falta.",
    "2. Acierta con probabilidad 0.5. Si acierta, es A ∩ B",
    "3. Lo dice el libro, pág. 12. Búscalo.",
    "E",
    "- E. coli",
    "- \\+ Suma",
    "- El de la otra columna",
    "Otras plantas",
    "□p → p",
    "□#CRIT ≤ 1",
  ]);
});

test("una lista que sigue en otra página sigue a su nivel", () => {
  const punto = (texto: string, x: number, y: number) => ({
    texto,
    tam: 10,
    x,
    fin: 200,
    y,
    alLado: false,
    paso: null,
  });
  // The first page ends with two open items, at 50 and at 70. They are returned in «abiertos» and
  // must be passed on to the next page, which otherwise could not know that its first dash hangs
  // from something.
  const primera = paginaPdfAMarkdown([punto("• Monitor", 50, 24), punto("– qué es", 70, 12)], new Map(), null);
  const leer = (x: number) =>
    paginaPdfAMarkdown([punto("– para qué", x, 700)], new Map(), null, 0, [], [], primera.abiertos).markdown;
  // También lo que va dentro del último punto de la de antes; más lejos es de otra columna.
  expect([70, 60, 90, 300].map(leer)).toEqual(["  - para qué", "- para qué", "    - para qué", "- para qué"]);
});

test("un párrafo dentro de un punto no lo acaba, y el siguiente sigue a su nivel; en el margen del texto, sí", () => {
  // The paragraph in the middle stays at 80 in the three cases, while the margin of the text, set
  // by the first line, moves from 40 to 80. So the same paragraph is either inside the item or at
  // the margin, where it closes the list.
  const leer = (margen: number, marca = "•") => {
    const lineas = [
      ["Las partes:", margen, 730],
      [`${marca} Monitor`, 50, 700],
      ["– qué es", 70, 688],
      ["Lo explica el libro.", 80, 664],
      ["– para qué", 70, 640],
      [`${marca} Teclado`, 50, 628],
    ] as const;
    const escritas = lineas.map(([texto, x, y]) => ({ texto, tam: 10, x, fin: 200, y, alLado: false, paso: null }));
    return paginaPdfAMarkdown(escritas, new Map(), null).markdown.split("\n").slice(-2);
  };
  expect(leer(40)).toEqual(["  - para qué", "- Teclado"]);
  // El «•» puede colgar fuera de él.
  expect(leer(80)).toEqual(["- para qué", "- Teclado"]);
  // Con cuatro espacios delante sería un trozo de código.
  expect(leer(40, "10.")).toEqual(["- para qué", "10. Teclado"]);
});

test("los rótulos de un dibujo no son títulos, ni su pie, aunque tengan su letra", () => {
  const escritas = [
    ["El servidor", 20, 30],
    ["Así se reparte el trabajo entre los hilos, que esperan a que les llegue algo en su cola.", 10, 30],
    ["cola de", 16, 30],
    ["tareas", 16, 18],
    ["hilo", 16, 40],
    ["cliente", 16, 40],
    ["aceptar", 16, 40],
    ["Figura 1. Cómo se reparte", 16, 40],
    ["Lo que se ve en el dibujo pasa muchas veces por segundo, y nadie se da cuenta de ello.", 10, 30],
    ["Los hilos", 16, 40],
    ["Cada uno hace su parte, y cuando la acaba vuelve a la cola a por otra que esté sin hacer.", 10, 20],
    ["kill — acaba con uno", 16, 40],
    ["Se le dice cuál por su número, que es el que le ha tocado al empezar, y lo deja a medias.", 10, 20],
  ] as const;
  // The third number of a row is how far it goes down from the one before, so the rows have to be
  // walked in order while y accumulates the drops.
  let y = 0;
  const lineas = escritas.map(([texto, tam, baja]) => {
    y -= baja;
    return { texto, tam, x: 50, fin: 50 + 5 * texto.length, y, alLado: false, paso: null };
  });
  const { markdown } = paginaPdfAMarkdown(lineas, tamanosDeTitulo(lineas, 10), null);
  expect(markdown).toMatch(/^# El servidor\n/);
  // These labels have size 16, the same as «Los hilos», which does become a heading. What differs
  // is the company: the labels follow one another up to a caption, while «Los hilos» stands
  // between two long sentences. «cola de» and «tareas» are 18 apart and form one label.
  expect(markdown).toContain("\n\ncola de tareas\n\nhilo\n\ncliente\n\naceptar\n\nFigura 1. Cómo se reparte\n\n");
  expect(markdown).toContain("\n\n## Los hilos\n\n");
  expect(markdown).toContain("\n\n## kill — acaba con uno\n\n");
});

test("una cita al margen en letra de título, de muchos renglones, no es un título; el que parte en tres, sí", () => {
  // Size 12 has level 2 in the map, so both texts would be headings by size. Seven lines are too
  // many for one and three are not, with the same spacing and width in both.
  const cita = ["«Los usuarios", "crecen cada", "semana y la", "calma de su", "sistema es", "lo que da", "el éxito.»"];
  const escribir = (textos: readonly string[]) => {
    const lineas = textos.map((texto, i) => ({
      texto,
      tam: 12,
      x: 50,
      fin: 120,
      y: -18 * i,
      alLado: false,
      paso: null,
    }));
    return paginaPdfAMarkdown(lineas, new Map([[12, 2]]), null).markdown;
  };
  expect(escribir(cita)).toBe(cita.join(" "));
  expect(escribir(cita.slice(0, 3))).toBe(`## ${cita.slice(0, 3).join(" ")}`);
});

test("un título en negrita lo es también detrás de un párrafo con una nota al margen", () => {
  const frase = "Las dos partes del contrato quedan obligadas a lo que dicen";
  // The note at 400 has the same height as the first line and would fall between it and «desde ese
  // día.». The title has the body's size, no bookmark and an empty size map, so bold is its only
  // sign.
  const lineas = situar([
    [frase, 50, 300],
    ["Artículo 1445, que hay que saberse.", 400, 300, 8],
    ["desde ese día.", 50, 288],
    ["1.1. El vendedor", 50, 260, 10, "negrita"],
    [`${frase} en él.`, 50, 240],
  ]);
  // The lines go through enOrden first, since the conversion takes them in the order it receives.
  // The check accepts any heading level, because the text looked for begins with the last «#».
  expect(paginaPdfAMarkdown(enOrden(lineas), new Map(), null).markdown).toContain("# 1.1. El vendedor");
});

test("cada diapositiva empieza por su título, aunque los marcadores sólo lleven los apartados", () => {
  const pagina = (titulo: string, tam: number) =>
    [titulo, "La célula se divide"].map((texto, i) => ({
      texto,
      tam: i === 0 ? tam : 10,
      x: 50,
      fin: 200,
      y: 100 - 30 * i,
      alLado: false,
      paso: null,
    }));
  const titulos = ["Mitosis", "Meiosis", "Fases", "Profase", "Metafase"];
  // Five slides with a title of 14, an empty one and one of 20 at the end: neither a page without
  // lines nor a different size in one slide should spoil what the others have in common.
  const diapositivas = [...titulos.map((titulo) => pagina(titulo, 14)), [], pagina("Fin", 20)];
  const tamanos = titulosDeDiapositiva(diapositivas, 10, 1);
  expect(paginaPdfAMarkdown(diapositivas[0]!, tamanos, []).markdown).toBe("## Mitosis\n\nLa célula se divide");
  // A small copy of the title, in size 5, is put above the real one, as in a menu. The sizes found
  // have to be the same as without it, so the first line of a page cannot be taken blindly as its
  // title.
  const conMenu = diapositivas.map((lineas) => [
    ...lineas.slice(0, 1).map((una) => ({ ...una, tam: 5, y: 130 })),
    ...lineas,
  ]);
  expect(titulosDeDiapositiva(conMenu, 10, 1)).toEqual(tamanos);
  const [titulo, texto] = diapositivas[0]!;
  const enLetraDeCodigo = [{ ...titulo!, texto: "names(x)", paso: 7 }, texto!];
  expect(paginaPdfAMarkdown(enLetraDeCodigo, tamanos, []).markdown).toMatch(/^## names/);
  // Only the last two of the five pages have a first line larger than the body, too few to say
  // that pages begin with a title.
  const libro = titulos.map((titulo, i) => pagina(titulo, i > 2 ? 14 : 10));
  expect(titulosDeDiapositiva(libro, 10, 1)).toEqual(new Map());
  // Four lines in a row in size 14 on each page are text in that size, not titles. Just below, a
  // bullet in size 14 gives the same answer: a size that is also used for the content cannot mark
  // the titles.
  const deTexto = titulos.map((titulo) => Array.from({ length: 4 }, () => pagina(titulo, 14).slice(0, 1)).flat());
  expect(titulosDeDiapositiva(deTexto, 10, 1)).toEqual(new Map());
  const sinTitulo = titulos.map((titulo) => [
    ...pagina(titulo, 14),
    ...pagina("● Un punto en su letra", 14).slice(0, 1),
  ]);
  expect(titulosDeDiapositiva(sinTitulo, 10, 1)).toEqual(new Map());
});

test("los apartados que una presentación repite en letra pequeña, en uno o dos renglones, no se leen en cada diapositiva", () => {
  const renglon = (texto: string, y: number, tam: number) => ({
    texto,
    tam,
    x: 5,
    fin: 50,
    y,
    alLado: false,
    paso: null,
  });
  const lineas = [
    renglon("Series", 90, 5),
    renglon("temporales", 84, 5),
    renglon("App", 78, 5),
    renglon("App", 50, 10),
    // La celda de una tabla en letra pequeña.
    renglon("App", 30, 5),
  ];
  // «App» is a bookmark of page 3 and is still removed from page 0, because a presentation repeats
  // the names of all its sections. «Series temporales» has to be recognised across two lines.
  const marcadores = new Map([
    [0, [{ titulo: "Series temporales", nivel: 1 }]],
    [3, [{ titulo: "App", nivel: 1 }]],
  ]);
  // The three small lines at the top go. The last «App» has the same text and size as a removed
  // one, but comes after a line in the body's size and is kept.
  expect(quitarApartados([lineas], marcadores, 10)).toEqual([lineas.slice(3)]);
  expect(quitarApartados([lineas], null, 10)).toEqual([lineas]);
});

test("unos marcadores que sólo cuentan las páginas no son el índice", async () => {
  const leer = (titulos: readonly string[], programa?: string) => {
    // The objects imitate what pdf.js gives for an outline: a title, a destination whose first
    // element is here the page index, and the entries below it. The cast is needed because just
    // getOutline is provided.
    const entradas = titulos.map((title, i) => ({ title, dest: [i, { name: "Fit" }], items: [] }));
    const documento = { getOutline: async () => entradas } as unknown as Parameters<typeof indiceDelPdf>[0];
    return indiceDelPdf(documento, Array(2).fill([1, 0, 0, 1, 0, 0]), programa);
  };
  expect(await leer(["Página 1", "Página 2"])).toBeNull();
  expect(await leer(["p. 219", "p. [220]"])).toBeNull();
  // One real title makes this an outline, and then «Página 2» is kept with it. «Slide 2» and
  // «Slide Number 2» are dropped even so, which leaves one page with bookmarks.
  expect((await leer(["Portada", "Página 2"]))?.size).toBe(2);
  expect((await leer(["Portada", "Slide 2"]))?.size).toBe(1);
  expect((await leer(["Portada", "Slide Number 2"]))?.size).toBe(1);
  // LibreOffice numera los títulos que se repiten.
  const repetidos = await leer(["Ejemplos", "Ejemplos (2)"], "LibreOffice 7.4");
  expect(repetidos?.get(1)).toMatchObject([{ titulo: "Ejemplos" }]);
  // Los hay con los acentos escritos dos veces.
  expect((await leer(["ConclusiÃ³n"]))?.get(0)).toMatchObject([{ titulo: "Conclusión" }]);
  // Y con lo que LaTeX mete entre los trozos de una flecha, o entre las letras de su nombre.
  expect((await leer([" Datos --3mu Grupos "]))?.get(0)).toMatchObject([{ titulo: "Datos Grupos" }]);
  expect((await leer(["2.3.1Sumas"]))?.get(0)).toMatchObject([{ titulo: "2.3.1 Sumas" }]);
  const montado = await leer(["Por qué L@kern -.36em@raise .3ex@hbox {a}@kern -.15emTeX{}"]);
  expect(montado?.get(0)).toMatchObject([{ titulo: "Por qué LaTeX" }]);
});

test("si todo el índice cuelga del título del documento, sus cuatro niveles se distinguen en tres", async () => {
  const entrada = (title: string, ...items: readonly object[]): object => ({
    title,
    dest: [0, { name: "Fit" }],
    items,
  });
  const leer = async (...entradas: readonly object[]) => {
    const documento = { getOutline: async () => entradas } as unknown as Parameters<typeof indiceDelPdf>[0];
    const marcadores = await indiceDelPdf(documento, [[1, 0, 0, 1, 0, 0]]);
    return marcadores?.get(0)?.map(({ nivel, titulo }) => `${nivel} ${titulo}`);
  };
  // Four levels hang from a single root. The root and its chapter share level 1, so the two below
  // still get 2 and 3 instead of being flattened together.
  const capitulo = entrada("Capítulo 7", entrada("Las capitanías", entrada("El foral")));
  expect(await leer(entrada("Historia", capitulo))).toEqual([
    "1 Historia",
    "1 Capítulo 7",
    "2 Las capitanías",
    "3 El foral",
  ]);
  // With two levels there is room enough, and the root keeps level 1 for itself.
  expect(await leer(entrada("Historia", entrada("Capítulo 7")))).toEqual(["1 Historia", "2 Capítulo 7"]);
});

test("lo que se escribe a la derecha de una cabecera no sigue en el párrafo de debajo", () => {
  // The first line starts at 400 and the second at 50, with the same right edge, so width does not
  // show that the first one ends. The numbers fit vuelveAlMargen: 10 characters are fewer than 40,
  // and 50 is further left than 400 minus five letter sizes.
  const lineas = ["Páginas: 2", "El examen dura noventa minutos y no se puede usar la calculadora ni el móvil."].map(
    (texto, i) => ({ texto, tam: 10, x: i ? 50 : 400, fin: 450, y: -12 * i, alLado: false, paso: null }),
  );
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown).toMatch(/^Páginas: 2\n\nEl examen/);
});

test("cada entrada de un índice alfabético va en su renglón, aunque la siguiente hubiera cabido detrás", () => {
  const entradas = [
    "L",
    "luminancia, 76",
    "normalizada del intervalo, 50–52",
    "LZW, véase compresión",
    "M",
    "máscara, 82",
  ];
  const lineas = entradas.map((texto, i) => {
    return { texto, tam: 10, x: 50, fin: 50 + 5 * texto.length, y: 700 - 12 * i, alLado: false, paso: null };
  });
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown.split("\n\n")).toEqual(entradas);
  // Lo que no le cabe a una va debajo, y a la más larga le queda sitio para un solo punto.
  const leer = (...escritas: readonly (readonly [texto: string, x?: number])[]) =>
    paginaPdfAMarkdown(
      escritas.map(([texto, x = 50], i) => ({ ...lineas[0]!, texto, x, fin: 250, y: 700 - 12 * i })),
      new Map(),
      null,
    ).markdown.split("\n\n");
  const cortas = ["fuerza elástica, 12", "fuerza normal, 15", "fuerza, 9ff"].map((texto) => [texto] as const);
  expect(
    leer(
      ...cortas,
      ["fuerza de rozamiento"],
      ["(estática), 2", 60],
      ["G"],
      ["gas ideal de Van"],
      ["der Waals, 31", 60],
    ),
  ).toEqual([...cortas.flat(), "fuerza de rozamiento (estática), 2", "G", "gas ideal de Van der Waals, 31"]);
  const conPuntos = [
    "Ángulos .... 12",
    "Bloque con movimiento horizontal. 150",
    "Bloque con movimiento vertical . . 149",
  ];
  // This line also ends in a number, like the dotted entries above it, but «2.0» is a version
  // inside a sentence that goes on in lower case. It must not be cut as if 0 were its page.
  const frase = ["Lo que sigue se escribió para la versión 2.0", "del programa."];
  const conFrase = [...conPuntos, ...frase].map((texto) => [texto] as const);
  expect(leer(...conFrase)).toEqual([...conPuntos, frase.join(" ")]);
});

test("los pasos «1-», «2-» van cada uno en su renglón, y una raya de puntos acaba su apartado", () => {
  const pasos = ["1- Calcula la media de todas las notas", "2- Resta la media a cada nota", "3- Suma los cuadrados"];
  const escritas = [
    "Los pasos son:",
    ...pasos,
    "Se usa con los compuestos de 3- y",
    "4- carbonos.",
    ".... .... .... .... .... .... ....",
    "Ecuaciones de segundo grado",
  ];
  const lineas = escritas.map((texto, i) => {
    // From the fifth line on, everything goes down 20 more, which leaves 32 between the steps and
    // «Se usa» and 12 elsewhere. Without that gap the sentence could be read as part of the third
    // step. «4- carbonos.» has the shape of a step but continues «3- y».
    return { texto, tam: 10, x: 50, fin: 250, y: 700 - 12 * i - (i > 3 ? 20 : 0), alLado: false, paso: null };
  });
  const leido = paginaPdfAMarkdown(lineas, new Map(), null).markdown.split(/\n+/);
  expect(leido).toEqual([
    "Los pasos son:",
    ...pasos,
    "Se usa con los compuestos de 3- y 4- carbonos. .... .... .... .... .... .... ....",
    "Ecuaciones de segundo grado",
  ]);
});

test("una diapositiva de pocas palabras acaba sus párrafos por lo que miden las frases de otra, sin partir sus columnas", () => {
  const renglones = (x: number, ...textos: readonly string[]) =>
    textos.map((texto, i) => renglonEn(texto, x, 200 - 12 * i));
  const larga = "La célula es la parte más pequeña de un ser vivo que";
  // Five full lines, the last four beginning in lower case, form a page where it can be seen how
  // wide a sentence runs. The short slide has no such line of its own.
  const conFrases = renglones(50, larga, ...Array.from({ length: 4 }, () => `puede ${larga.slice(3)}`));
  const breve = renglones(50, "Murió en 1788.", "Fue rey.");
  const columnas = [
    ...renglones(50, "Propuso separar los tres", "poderes de los reyes."),
    ...renglones(190, "Defendió que mandara el", "pueblo, y no los reyes."),
  ];
  const leer = (lineas: readonly LineaDePdf[], sonDiapositivas = true) => {
    // The page under test goes third, and the call asks for index 2 to get what its neighbours
    // teach about it. With false the pages are not treated as slides, and the two short sentences
    // are then read as one paragraph.
    const alLado = paginasDeAlLado([conFrases, breve, lineas], sonDiapositivas)(2);
    return paginaPdfAMarkdown(lineas, new Map(), null, 0, alLado).markdown;
  };
  expect(leer(breve)).toBe("Murió en 1788.\n\nFue rey.");
  expect(leer(breve, false)).toBe("Murió en 1788. Fue rey.");
  // Using the width of another page has a risk: these columns are narrower than its sentences, so
  // their lines could look finished. Both have to be read whole, one after the other.
  expect(leer(columnas)).toBe(
    "Propuso separar los tres poderes de los reyes.\n\nDefendió que mandara el pueblo, y no los reyes.",
  );
});

test("en unas columnas estrechas sin justificar, un párrafo va entero aunque debajo haya otras más anchas", () => {
  const columna = (x: number, y: number, ...textos: readonly string[]) =>
    textos.map((texto, i) => {
      return { texto, tam: 10, x, fin: x + 5 * texto.length, y: y - 12 * i, alLado: false, paso: null };
    });
  // With letters 5 wide, these lines end at 180, 155, 150 and 180, while the wide ones further
  // down reach 405. Measured against 405, even the fullest line of the column would seem to end
  // its paragraph early.
  const estrecha = [
    "sobre la mesa del despacho",
    "había un mapa antiguo",
    "del mundo entero que",
    "nadie había abierto nunca.",
  ];
  const ancha = "y debajo sigue el texto en renglones mucho más largos que los de arriba";
  const lineas = [
    ...columna(50, 500, ...estrecha),
    ...columna(200, 500, ...estrecha),
    ...columna(50, 400, ancha, ancha),
  ];
  // The first block is enough for the check: it must hold the four lines of the left column, with
  // nothing from the column at 200 mixed in.
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown.split("\n\n")[0]).toBe(estrecha.join(" "));
});
