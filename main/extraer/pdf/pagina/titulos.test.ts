/*
 * Runs small invented pages through paginaPdfAMarkdown and checks which lines come out as Markdown
 * headings and with what text. Pieces give their text, x and y, then a size and a font where these
 * matter. The second argument maps font sizes to heading levels, and the third carries bookmark
 * titles or null, so each test chooses which clues the page reader gets. Many cases come in pairs
 * that differ in one trait, and that trait decides the result.
 */
import { expect, test } from "vitest";
import { situar, type Trozo } from "./leerDePrueba.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";

/**
 * Stands for body text. Its closing full stop matters: tests that need a paragraph running on cut
 * it off with slice(0, -1).
 */
const FRASE = "Lo que se cuenta en este apartado ocupa un renglón entero.";

test("un título lleva su número, que va solo encima, lo que le sigue debajo y los signos que no caben en su marcador", () => {
  // Neighbouring cases change one thing at a time: «2» at size 17 joins the title below it, while
  // the same «2» with no size of its own stays out.
  const casos: readonly (readonly [marcador: string, trozos: readonly Trozo[], leido: string])[] = [
    [
      "Las aves",
      [
        ["2", 50, 740, 17],
        ["Las aves", 90, 708, 24],
      ],
      "# 2. Las aves",
    ],
    [
      "Las aves",
      [
        ["Parte II.", 50, 740, 17],
        ["Las aves", 50, 708, 24],
      ],
      "# Parte II. Las aves",
    ],
    // En la letra del texto, es el final de una frase.
    [
      "Las aves",
      [
        ["parte 2.", 50, 740],
        ["Las aves", 50, 708, 24],
      ],
      "# Las aves",
    ],
    // El número de la página va en la letra del texto.
    [
      "Las aves",
      [
        ["2", 50, 740],
        ["Las aves", 90, 708, 24],
      ],
      "# Las aves",
    ],
    [
      "Consejos",
      [
        ["Consejos", 50, 724, 14],
        ["para criar aves", 50, 708, 14],
      ],
      "# Consejos para criar aves",
    ],
    [
      "Consejos",
      [
        ["Consejos", 50, 724, 14],
        ["para criar aves hay que saber.", 50, 708],
      ],
      "# Consejos",
    ],
    // Lo que va debajo sin su negrita ya no es el título.
    [
      "Consejos",
      [
        ["Consejos", 50, 724, 14, "negrita"],
        ["para criar aves", 50, 700, 14],
      ],
      "# Consejos",
    ],
    ["La suma *", [["La suma Π ∗", 50, 708, 14]], "# La suma Π ∗"],
    // El que se cuenta con letras, y no el rótulo que se le parece.
    [
      "A escena",
      [
        ["a. A escena", 50, 740, 10, "negrita"],
        ["Escena.", 50, 708, 10, "negrita"],
      ],
      "# a. A escena",
    ],
  ];
  for (const [titulo, trozos, leido] of casos) {
    // Two body lines go under every case, so the title is never the last thing on its page.
    const lineas = situar([...trozos, [FRASE, 50, 670], [FRASE, 50, 658]]);
    const { markdown } = paginaPdfAMarkdown(lineas, new Map(), [{ titulo, nivel: 1 }]);
    expect(markdown.split("\n\n")).toContain(leido);
    // Exactly one heading: a number or second row left out of the title must not become a heading
    // of its own. With no heading at all match gives null, and this fails too.
    expect(markdown.match(/^#/gm)).toHaveLength(1);
  }
});

test("un subtítulo en negrita algo más pequeño que su texto lo es si está pegado a él y lejos de lo de antes", () => {
  // Only the height of the subtitle changes. At 673 it is 27 below the previous line and 11 above
  // the next; at 686 it is 14 below and 24 above, nearer to what came before.
  const leer = (y: number) =>
    paginaPdfAMarkdown(
      situar([
        [FRASE, 50, 700, 10],
        ["Los criterios", 50, y, 9, "negrita"],
        [FRASE, 60, 662, 10],
        [FRASE, 50, 650, 10],
      ]),
      new Map(),
      null,
    ).markdown;
  expect(leer(673)).toContain("# Los criterios\n");
  expect(leer(686)).not.toContain("#");
});

test("un rótulo en negrita y suelto es un título, tenga debajo un párrafo corto o uno largo", () => {
  // The rows under the label start with «y» and lose their full stop, 12 points apart, so they
  // read as one paragraph of the chosen length.
  const debajo = (renglones: number) =>
    paginaPdfAMarkdown(
      situar([
        [FRASE, 50, 700],
        ["Lunes 7", 50, 680, 10, "negrita"],
        ...Array.from({ length: renglones }, (_, i): Trozo => [`y ${FRASE.slice(0, -1)}`, 50, 668 - 12 * i]),
      ]),
      new Map(),
      null,
    ).markdown;
  // Block 1 is the one after the opening sentence; comparing it whole also shows that the
  // paragraph has not been glued to the label.
  expect([1, 6].map((renglones) => debajo(renglones).split("\n\n")[1])).toEqual(["# Lunes 7", "# Lunes 7"]);
});

test("el año de un curso acaba su parte del título, y el de quien lo firma, no", () => {
  const casos = [
    ["Examen de junio de 2024", "Física y química", "Examen de junio de 2024. Física y química"],
    ["Copyright © 2024", "Ana Robles y Luis Soto", "Copyright © 2024 Ana Robles y Luis Soto"],
  ] as const;
  // Both rows share size 14, which the map makes level 1, so they form one title; what varies is
  // whether a full stop or a plain space joins them.
  for (const [arriba, debajo, leido] of casos) {
    const lineas = situar([
      [arriba, 50, 724, 14],
      [debajo, 50, 708, 14],
      [FRASE, 50, 670],
    ]);
    expect(paginaPdfAMarkdown(lineas, new Map([[14, 1]]), null).markdown).toContain(`# ${leido}\n`);
  }
});

test("el apéndice de un índice no es un título, aunque vaya en negrita encima de sus apartados", () => {
  // The suffix is the page number of an index entry. «B.1» goes without it because that entry
  // wraps, and its number comes at the end of the next row.
  const leer = (pagina: string) =>
    paginaPdfAMarkdown(
      situar([
        ["6 Ejemplos" + pagina, 50, 700, 10, "negrita"],
        ["B Preguntas frecuentes" + pagina, 50, 680, 10, "negrita"],
        ["B.1 Cómo se cambia la letra", 60, 668],
        ["de los títulos" + pagina, 80, 656],
        ["B.2 Cómo se cambia el margen" + pagina, 60, 644],
      ]),
      new Map(),
      null,
    ).markdown;
  // With « 16» the bold line is an index entry; with an empty suffix the same layout makes it a
  // heading.
  expect([" 16", ""].map((pagina) => leer(pagina).includes("# B Preguntas"))).toEqual([false, true]);
});

test("los apartados con su número son títulos en dos renglones, en cursiva o con una fórmula, y no en la lista de un temario", () => {
  // Returns heading texts without their # marks, so levels are not checked here. The map speaks of
  // size 20, which no piece asks for, so size cannot be what makes these headings.
  const titulos = (...trozos: readonly Trozo[]) =>
    paginaPdfAMarkdown(situar(trozos), new Map([[20, 1]]), null)
      .markdown.split("\n")
      .flatMap((renglon) => (renglon.startsWith("#") ? [renglon.replace(/^#+ /, "")] : []));
  // The «t» between two bold pieces on the same row is not bold, and must neither cut the title
  // nor drop out of it.
  const enDos = titulos(
    ["2.3 Valores de cada lote", 50, 700, 10, "negrita"],
    ["t", 175, 700],
    ["antes y después de cambiarlo así como", 185, 700, 10, "negrita"],
    ["los errores de cada uno.", 50, 688, 10, "negrita"],
    [FRASE, 50, 668],
  );
  expect(enDos).toEqual(["2.3 Valores de cada lote t antes y después de cambiarlo así como los errores de cada uno."]);
  expect(titulos(["1.1.2 La recta", 50, 700, 10, "cursiva"], ["y = 2x", 200, 670], [FRASE, 50, 640])).toEqual([
    "1.1.2 La recta",
  ]);
  const temario = ["5.1. Modelos", "5.1.1. Gas", "5.1.2. Red", "5.2. Bandas"];
  // Numbered and bold like real headings, but with no body text between them: a run of such points
  // is a syllabus list.
  expect(titulos(...temario.map((punto, i): Trozo => [punto, 50, 700 - 20 * i, 10, "negrita"]))).toEqual([]);
  // «Ojo.» is bold and starts its row, but ordinary text goes on beside it at the same height, so
  // it opens a paragraph.
  const conAviso = titulos(
    [FRASE, 50, 700],
    ["Ojo.", 50, 674, 10, "negrita"],
    ["El primer valor que se lee no es (salvo el", 75, 674],
    [FRASE, 50, 662],
  );
  expect(conAviso).toEqual([]);
  // Ni lo que se explica en él ni el párrafo que lo presenta son parte de uno.
  const conNombre = titulos(
    ["7.1 Lo que se le pide", 50, 700, 10, "negrita"],
    ["anadir", 50, 675, 10, "negrita"],
    ["• Para qué: pone otro dato en la lista.", 60, 650],
  );
  expect(conNombre).toEqual(["7.1 Lo que se le pide"]);
  const parrafo = (y: number) => [0, 1].map((i): Trozo => [`y ${FRASE.slice(0, -1)}`, 50, y - 12 * i]);
  // «Primera de todas» stands apart, 20 points below one paragraph and 14 above the next, yet it
  // is neither bold nor numbered and must stay out of the headings.
  const conCuenta = titulos(
    ["3.3 Las dos primeras", 50, 700, 10, "negrita"],
    ...parrafo(684),
    ["las dos, que se escriben así:", 50, 660],
    ["Primera de todas", 50, 640],
    ...parrafo(626),
  );
  expect(conCuenta).toEqual(["3.3 Las dos primeras"]);
});

test("en lo que reparte un profesor son títulos sus apartados en romanos, y no lo que hay que rellenar; y cada parte del suyo se distingue", () => {
  const leer = (tamanos: ReadonlyMap<number, number>, ...trozos: readonly Trozo[]) =>
    paginaPdfAMarkdown(situar(trozos), tamanos, null).markdown.split("\n\n");
  const programa = leer(
    new Map(),
    ["II DATOS DEL DOCENTE", 50, 700, 10, "negrita"],
    ["PROFESOR: Ana Ruiz", 50, 660, 10, "negrita"],
    ["GRADO: Maestra en Física", 50, 640, 10, "negrita"],
    ["IV PUNTOS", 50, 600],
    [FRASE, 50, 570],
  );
  // The fields ending in a name are bold too, and «IV PUNTOS» has its numeral but no bold; neither
  // trait is enough alone here.
  expect(programa.filter((bloque) => bloque.startsWith("#"))).toEqual(["# II DATOS DEL DOCENTE"]);
  const grande = new Map([[16, 1]]);
  // Both lines have the heading size 16; the colon that leaves «Nombre:» waiting for an answer
  // keeps it as plain text.
  expect(leer(grande, ["Nombre:", 50, 700, 16], ["Las aves", 50, 650, 16], [FRASE, 50, 620])).toEqual([
    "Nombre:",
    "# Las aves",
    FRASE,
  ]);
  // Rows of one size, 20 points apart, should merge into a single title, so the first block holds
  // the whole of it.
  const titulo = (...renglones: readonly string[]) =>
    leer(grande, ...renglones.map((texto, i): Trozo => [texto, 50, 700 - 20 * i, 16]), [FRASE, 50, 600])[0]!;
  expect(titulo("Física de medios", "Práctica 3", "Las ondas")).toBe("# Física de medios. Práctica 3. Las ondas");
  expect(titulo("Curso de 2024", "Teoría")).toBe("# Curso de 2024. Teoría");
  // «Práctica 3» gets a full stop before it in the earlier title, but not here: «de la» leaves the
  // phrase open, so a space joins them.
  expect(titulo("Respuestas de la", "Práctica 3")).toBe("# Respuestas de la Práctica 3");
  expect(titulo("Las aves de la", "Península")).toBe("# Las aves de la Península");
});
