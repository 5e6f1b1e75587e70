/*
 * Checks which lines of a PDF become headings when the index doesn't name them, and when a
 * document's own title is recognised. Each test lays out pages with situar as text, x, y, an
 * optional size and an optional bold mark, then passes them on with an index that maps a page
 * number to its markers. Page numbers are positions in the array, and y falls as the page goes
 * down, so the order of the lines on paper comes from the coordinates.
 */
import { expect, test } from "vitest";
import { situar } from "./leerDePrueba.ts";
import { conLosSinNumero, tituloDelDocumento } from "./titulosCallados.ts";

test("un apartado sin número, que no está en el índice, es un título si va en la letra de los que sí están", () => {
  const paginas = [
    situar([
      ["Ana Ruiz", 50, 700, 14, "negrita"],
      ["1 Objetivos", 50, 600, 14, "negrita"],
      ["Se mide la caída.", 50, 570],
      ["2 Resultados", 50, 500, 14, "negrita"],
      ["Fueron los esperados.", 50, 470],
      ["3 Conclusiones", 50, 400, 14, "negrita"],
      ["Ninguna.", 50, 370],
    ]),
    situar([
      ["Referencias", 50, 700, 14, "negrita"],
      ["Un libro.", 50, 670],
      ["CAPÍTULO DOS", 50, 600, 14, "negrita"],
      ["Un título mayor", 50, 570, 20, "negrita"],
      ["Lo que se dice en negrita", 50, 500, 10, "negrita"],
      ["Título de ejemplo", 250, 400, 14, "negrita"],
      ["Una lista.", 180, 370],
    ]),
  ];
  // Only page 0 is indexed, so whatever comes back for page 1 is an addition.
  const indice = new Map([
    [
      0,
      [
        { titulo: "Objetivos", nivel: 1 },
        { titulo: "Resultados", nivel: 1 },
        { titulo: "Conclusiones", nivel: 1 },
      ],
    ],
  ]);
  // Additions are expected after the markers a page already had, so slicing by the indexed count
  // leaves just the new ones: 3 are skipped on page 0 and none on page 1.
  const nuevos = [...conLosSinNumero(indice, paginas, 10)].flatMap(([pagina, suyos]) =>
    suyos.slice(indice.get(pagina)?.length ?? 0).map(({ titulo, nivel }) => `${pagina} ${nivel} ${titulo}`),
  );
  // Being exact, this also rejects the near misses: «Ana Ruiz» above the first indexed heading,
  // the chapter label with a larger title under it, bold at size 10, and the line at x 250 whose
  // following text starts further left, at 180.
  expect(nuevos).toEqual(["1 1 Referencias"]);
  // En la página del índice, los capítulos van en la letra de los apartados.
  const capitulos = ["Aves", "Peces"].map((titulo) => ({ titulo, nivel: 1 }));
  const apartados = ["Plumas", "Alas"].map((titulo) => ({ titulo, nivel: 2 }));
  // Size 12 bold is ambiguous here: page 0 uses it for the chapters, page 1 for the sections,
  // while the chapters there are 16.
  const libro = [
    situar(capitulos.map(({ titulo }, i) => [titulo, 50, 700 - 50 * i, 12, "negrita"])),
    situar([
      ...capitulos.map(({ titulo }, i) => [titulo, 50, 790 - 30 * i, 16, "negrita"] as const),
      ...[...apartados, { titulo: "Picos" }].flatMap(({ titulo }, i) => [
        [titulo, 50, 700 - 70 * i, 12, "negrita"] as const,
        ["Lo que se dice.", 50, 675 - 70 * i] as const,
      ]),
    ]),
  ];
  const deSuPagina = new Map([[1, [...capitulos, ...apartados]]]);
  // The first four are the indexed markers; «Picos» must take level 2 from the sections of its own
  // page, not level 1 from the chapters' listing.
  expect(conLosSinNumero(deSuPagina, libro, 10).get(1)!.slice(4)).toMatchObject([{ titulo: "Picos", nivel: 2 }]);
});

test("los apéndices, que se cuentan con letras, y lo que va detrás de la portada también dicen qué más es un título", () => {
  const pagina = (...titulos: readonly string[]) =>
    situar(
      titulos.flatMap((titulo, i) => [
        [titulo, 50, 700 - 60 * i, 14, "negrita"] as const,
        ["Lo que se cuenta de ello.", 50, 675 - 60 * i] as const,
      ]),
    );
  const paginas = [pagina("Ana Ruiz"), pagina("Resumen"), pagina("Tablas", "Encuesta", "Cambios")];
  // The index carries the letters «A» and «B», but the page shows the bare titles, so the two have
  // to be matched without them.
  const indice = new Map([[2, ["A Tablas", "B Encuesta"].map((titulo) => ({ titulo, nivel: 1 }))]]);
  const leidos = conLosSinNumero(indice, paginas, 10);
  // Page 0 gets no entry at all, while «Resumen» is accepted although its page comes before the
  // first indexed one.
  expect([0, 1, 2].map((i) => leidos.get(i)?.map(({ titulo }) => titulo))).toEqual([
    undefined,
    ["Resumen"],
    ["A Tablas", "B Encuesta", "Cambios"],
  ]);
});

test("los títulos de una letra que el índice se calla entera también lo son, si cada uno encabeza su texto", () => {
  const apartado = (titulo: string, y: number, tam: number) =>
    [
      [titulo, 50, y, tam, "negrita"],
      ["Lo que se dice de ello.", 50, y - 25],
    ] as const;
  const pagina = (otro: string) =>
    situar([
      ["Ana Ruiz", 50, 790, 14, "negrita"],
      ...apartado("Causas", 750, 20),
      ...apartado("El káiser", 700, 14),
      ...apartado("Sarajevo", 650, 14),
      ...apartado("Batallas", 600, 20),
      ...apartado(otro, 550, 14),
    ]);
  // Both indexed titles are size 20, so no marker vouches for the size 14 headings.
  const indice = new Map([[0, ["Causas", "Batallas"].map((titulo) => ({ titulo, nivel: 2 }))]]);
  const nuevos = (otro: string) =>
    conLosSinNumero(indice, [pagina(otro)], 10)
      .get(0)!
      .slice(2)
      .map(({ titulo, nivel }) => `${nivel} ${titulo}`);
  // One level below the indexed 2 gives 3; «Ana Ruiz», same size and bold but followed directly by
  // another heading, stays out.
  expect(nuevos("Verdún")).toEqual(["3 El káiser", "3 Sarajevo", "3 Verdún"]);
  // Changing one heading of that size drops all three: the size is accepted or refused as a whole.
  expect(nuevos("Fecha: 1916")).toEqual([]);
});

test("lo que empieza su página en la letra de los capítulos es un título aunque no vaya en negrita ni en el índice", () => {
  const empieza = (titulo: string, tam = 24) =>
    situar([
      [titulo, 300, 700, tam],
      ["Se dan las gracias.", 50, 600],
    ]);
  const paginas = ["Tesis", "Gracias", "Nota", "Objetivos", "Resultados"].map((titulo) =>
    empieza(titulo, titulo === "Nota" ? 18 : 24),
  );
  // Pages 3 and 4 set the chapter size at 24, which is what leaves «Nota», at 18, out.
  const indice = new Map([3, 4].map((pagina) => [pagina, [{ titulo: paginas[pagina]![0]!.texto, nivel: 1 }]]));
  // La última página sólo lleva una imagen, y un marcador que la nombra.
  indice.set(5, [{ titulo: "Lámina", nivel: 1 }]);
  paginas.push([]);
  // Sorted by page so that the check doesn't depend on the order in which the map was filled.
  const leidos = [...conLosSinNumero(indice, paginas, 10)].toSorted(([una], [otra]) => una - otra);
  // «Tesis» is also 24 but opens page 0, and is not added; «Lámina» survives though its page has
  // no lines to match.
  expect(leidos.flatMap(([, suyos]) => suyos.map(({ titulo }) => titulo))).toEqual([
    "Gracias",
    "Objetivos",
    "Resultados",
    "Lámina",
  ]);
});

test("el título de un artículo que lo escribe en la letra de su texto va en mayúsculas, en negrita y centrado encima de todo", () => {
  const frase = "Lo que se demuestra en este artículo ocupa el renglón entero.";
  const titulos = (x: number, texto: string, ...marcados: readonly string[]) =>
    tituloDelDocumento(
      [
        situar([
          [texto, x, 700, 10, "negrita"],
          ["ANA RUIZ", 182, 670],
          [frase, 50, 640],
          [frase, 50, 628],
        ]),
      ],
      10,
      new Map([[0, marcados.map((titulo) => ({ titulo, nivel: 1 }))]]),
    ).map(({ titulo }) => titulo);
  // Each later case changes one condition of this one: x 50 puts the title at the margin of the
  // text, lower case loses the capitals, and a marker with the same words, whatever their case,
  // means the title is already there.
  expect(titulos(152, "GRUPOS SIN CENTRO")).toEqual(["GRUPOS SIN CENTRO"]);
  expect(titulos(50, "GRUPOS SIN CENTRO")).toEqual([]);
  expect(titulos(152, "Grupos sin centro")).toEqual([]);
  expect(titulos(152, "GRUPOS SIN CENTRO", "Grupos sin centro")).toEqual([]);
});
