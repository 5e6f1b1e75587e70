/*
 * Checks how the bookmarks of a PDF are matched with the lines of its pages and corrected when
 * page, level or position disagree. `situar` turns pieces of text with their coordinates into
 * lines, and the index is a map from page, counted from 0, to its bookmarks. Most tests call one
 * correcting function directly, while two go through `paginaPdfAMarkdown` to see the final text.
 * Heights grow upwards, so a bookmark's `sitio` has a larger `y` than the title it leads to.
 */
import { expect, test } from "vitest";
import { situar } from "./leerDePrueba.ts";
import { conHermanosIguales, conLosDeDentro, conLosPrimeros, conSuPagina, esDeLaSiguiente } from "./marcadores.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";

test("los apartados «1.1.1» en negrita son títulos aunque el índice se quede en «1.1», y si están en él no salen dos veces", () => {
  const pagina = situar([
    ["1.1 Letras", 50, 90, 12, "negrita"],
    ["1.1.1", 50, 70, 10, "negrita"],
    ["Vocales", 90, 70, 10, "negrita"],
    ["1.1.2 Consonantes", 50, 50, 10, "negrita"],
    ["1.1.3 Se cita en una frase cualquiera", 50, 30],
  ]);
  const titulosCon = (...indice: readonly string[]) => {
    // The level is capped at 2 because `conLosDeDentro` acts only when the deepest one is exactly
    // 2. The `slice` below drops the titles given, leaving what was added.
    const suyos = indice.map((titulo, i) => ({ titulo, nivel: Math.min(2, i + 1) }));
    return [...conLosDeDentro(new Map([[0, suyos]]), [pagina])].flatMap(([, todos]) =>
      todos.slice(indice.length).map(({ titulo, nivel }) => `${nivel} ${titulo}`),
    );
  };
  // «1.1.1» is joined to «Vocales» because both are bold and at the same height; «1.1.3» is left
  // out for not being bold.
  expect(titulosCon("Lengua", "Letras")).toEqual(["3 1.1.1 Vocales", "3 1.1.2 Consonantes"]);
  // Both numbered titles are already in the index, and 2 of 2 reaches the half at which it is
  // returned untouched.
  expect(titulosCon("Lengua", "Letras", "Vocales", "Consonantes")).toEqual([]);
  // The deepest level is 1, so the index lacks more than the third level and nothing is added.
  expect(titulosCon("Lengua")).toEqual([]);
});

test("un marcador que lleva a la página siguiente a la de su título vuelve a la suya", () => {
  const pagina = (titulo: string, letra = "") =>
    situar([
      [titulo, 50, 90, 10, letra],
      ["Se ven dos.", 50, 60],
    ]);
  const indice = new Map([
    [0, [{ titulo: "Vistas", nivel: 1 }]],
    [1, [{ titulo: "2.1 Zoom rápido", nivel: 2, sitio: { x: 50, y: 700 } }]],
  ]);
  const titulosCon = (...paginas: Parameters<typeof conSuPagina>[1]) =>
    [...conSuPagina(indice, paginas)].map(([cual, suyos]) => [cual, ...suyos.map(({ titulo }) => titulo)]);
  const alPie = pagina("Zoom rápido", "negrita");
  // The bold line on page 0 matches once the number is removed, and page 1 has nothing like it.
  // Page 1 is left without bookmarks, so it disappears from the map.
  expect(titulosCon(alPie, pagina("Figura 2"))).toEqual([[0, "Vistas", "2.1 Zoom rápido"]]);
  // Un índice también puede llevarlo en negrita, y en su página ocupar dos renglones.
  for (const [antes, suya] of [
    [alPie, "2.1 Zoom rápido"],
    [alPie, "2.1 Zoom"],
    [pagina("Zoom rápido"), "Figura 2"],
  ] as const) {
    // Each case breaks one condition for moving up: the whole title is on its own page, its
    // beginning is («zoom», 4 letters, over the minimum of 3), or the earlier line is not bold.
    expect(titulosCon(antes, pagina(suya))).toEqual([
      [0, "Vistas"],
      [1, "2.1 Zoom rápido"],
    ]);
  }
});

test("un título de Writer dentro de una lista no se lleva el punto de encima ni sale dos veces", () => {
  const punto = (texto: string, y: number, x = 84) => [["•", x, y] as const, [texto, x + 24, y] as const];
  const lineas = situar([
    ...punto("1875-1931", 100),
    ...punto("Primera etapa:", 80),
    ...punto("1879 se casa", 60),
    ["–", 120, 46],
    ["con María Cristina", 144, 46],
    ...punto("1884 visita un hospital", 32),
    ["–", 120, 18],
    ["y muere", 144, 18],
  ]);
  // The point leads to the text of the item, at 84 + 24 = 108, and 12 above its line. The item at
  // 100 is above 92 plus half a letter of 10, so for `lejosDe` it is not a candidate.
  const marcadores = [{ titulo: "Primera etapa:", nivel: 2, sitio: { x: 108, y: 92 } }];
  expect(paginaPdfAMarkdown(lineas, new Map(), marcadores).markdown).toBe(
    "- 1875-1931\n\n## Primera etapa:\n\n- 1879 se casa\n  - con María Cristina\n- 1884 visita un hospital\n  - y muere",
  );
});

test("en un manual, la cabecera con el nombre de la función que viene después no es su título", () => {
  const lineas = situar([
    ["mean", 50, 760],
    ["Las de antes se suman con cuidado.", 50, 700],
    ["mean", 50, 500, 10, "f"],
    ["Da la media de unos datos, también de los que", 80, 500],
    ["no se han medido", 80, 488],
    ["Con los que faltan no se puede.", 50, 450],
  ]);
  // Both «mean» lines have the same text, so only the position tells them apart: 760 is far above
  // 512, while 500 is 12 below it.
  const marcadores = [{ titulo: "mean", nivel: 1, sitio: { x: 50, y: 512 } }];
  expect(paginaPdfAMarkdown(lineas, new Map(), marcadores).markdown).toBe(
    "mean\n\nLas de antes se suman con cuidado.\n\n# mean Da la media de unos datos, también de los que no se han medido\n\nCon los que faltan no se puede.",
  );
});

test("el marcador que lleva al pie de una página es del título de la siguiente, y el apartado de unas diapositivas, de la suya", () => {
  const [pagina, siguiente] = [
    situar([["Estados", 50, 90]]),
    situar([
      ["Ventajas", 50, 90],
      ["Hilos", 50, 60],
    ]),
  ];
  const hilos = { titulo: "Hilos", nivel: 1 };
  const parte = situar([
    ["II", 90, 90],
    ["Luís Vaz de Camões", 50, 60],
  ]);
  // Number and name are on separate lines; `sinLetra` removes «II» from the bookmark so that the
  // second line alone matches.
  expect(esDeLaSiguiente({ titulo: "II Luís Vaz de Camões", nivel: 1 }, pagina, parte)).toBe(true);
  // For a slide section just the first line of the next page counts, so «Hilos», the second,
  // matches only as an ordinary bookmark.
  const casos = [
    [hilos, true],
    [{ ...hilos, esDeDiapositiva: true }, false], // es un recuadro que se llama igual
    [{ titulo: "Ventajas", nivel: 1, esDeDiapositiva: true }, true],
  ] as const;
  for (const [marcador, loEs] of casos) expect(esDeLaSiguiente(marcador, pagina, siguiente)).toBe(loEs);
});

test("«3.0.1» y «3.0.2» van al mismo nivel aunque el índice meta el segundo dentro del primero", () => {
  const pagina = situar([
    ["3 Resultados", 50, 700, 14, "negrita"],
    ["3.0.1", 50, 600, 10, "negrita"],
    ["Longitud", 90, 600, 10, "negrita"],
    ["3.0.2 Distancia", 50, 500, 10, "negrita"],
    ["3.1 Errores", 50, 400, 10, "negrita"],
  ]);
  const indice = [
    { titulo: "Resultados", nivel: 1 },
    { titulo: "Longitud", nivel: 2 },
    { titulo: "Distancia", nivel: 3 },
    { titulo: "3.1 Errores", nivel: 2 },
  ];
  const niveles = conHermanosIguales(new Map([[0, indice]]), [pagina])
    .get(0)!
    .map(({ nivel }) => nivel);
  // «3.0.1» and «3.0.2» share the prefix «3.0.» and are consecutive, so they share one record
  // whose level is the larger of 2 and 3. «3.1» has the prefix «3.» and keeps its 2.
  expect(niveles).toEqual([1, 3, 3, 2]);
});

test("un apartado que va delante del primer capítulo está al nivel de los que se escriben como él", () => {
  const titulos = ["Programas", "Introducción", "Preguntas", "Datos"];
  const nivelesCon = (...letras: readonly number[]) => {
    const pagina = situar(titulos.map((titulo, i) => [titulo, 50, 700 - 100 * i, letras[i]!, "negrita"]));
    // Each bookmark sits 20 above its line, within the four letter sizes that `conLosPrimeros`
    // allows; farther away, the line's size would not be used.
    const indice = titulos.map((titulo, i) => ({ titulo, nivel: i < 2 ? 1 : 2, sitio: { x: 50, y: 720 - 100 * i } }));
    return [...conLosPrimeros(new Map([[0, indice]]), [pagina]).values()].flat().map(({ nivel }) => nivel);
  };
  // The largest letter, 14, is the second title, so «Programas» comes before it. Two later titles
  // share its size of 12 at level 2, and it goes down to that level.
  expect(nivelesCon(12, 14, 12, 12)).toEqual([2, 1, 2, 2]);
  // Now the first title already has the largest letter, so nothing comes before it and the levels
  // stay.
  expect(nivelesCon(14, 14, 12, 12)).toEqual([1, 1, 2, 2]);
});
