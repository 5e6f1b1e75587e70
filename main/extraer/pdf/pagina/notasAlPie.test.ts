/*
 * Covers the two halves of moving footnotes. The first tests hand apartarNotas pages of positioned
 * lines and check which ones it takes out, under which mark, and what stays on each page. The rest
 * give ponerNotas an already joined text, where its pages start and some notes, and check behind
 * which paragraph each note lands. The halves are not chained: the ponerNotas tests use
 * hand-written strings, so a failure points to one side. Heights grow upwards, so 700 is near the
 * top of a page and 50 at its foot.
 */
import { expect, test } from "vitest";
import type { LineaDePdf } from "../renglones/linea.ts";
import { renglonEn } from "./leerDePrueba.ts";
import { apartarNotas } from "./notasAlPie.ts";
import { ponerNotas } from "./ponerNotas.ts";

const texto = (escrito: string, y: number): LineaDePdf => renglonEn(escrito, 50, y);
/**
 * The 8 is smaller than the 10 that every test passes to apartarNotas, which is what sets a note
 * apart from the text here.
 */
const nota = (escrito: string, y: number): LineaDePdf => renglonEn(escrito, 50, y, 8);
/** «lluvia[2]», con el 2 en alto. */
const conLlamada = (escrito: string, numero: string, y: number): LineaDePdf => {
  const linea = texto(`${escrito}[${numero}]`, y);
  // The word stops 5 short of the end of the line and the number fills that gap, smaller and 4
  // higher. The line's own text keeps the brackets, «lluvia[2]», while the piece holds a bare «2».
  const pieza = { texto: escrito, tam: 10, x: 50, fin: linea.fin - 5, y, fija: false };
  return { ...linea, piezas: [pieza, { ...pieza, texto: numero, tam: 7, x: pieza.fin, fin: linea.fin, y: y + 4 }] };
};
const textosDe = (lineas: readonly LineaDePdf[]) => lineas.map((linea) => linea.texto);

test("las notas al pie se apartan enteras, y lo que no llama nadie se queda en su página", () => {
  const paginas = [
    [
      conLlamada("Se mide la lluvia", "1", 700),
      texto("de cada mes", 688),
      nota("[1] Sin contar la nieve ni el gra-", 50),
    ],
    [
      conLlamada("en la sierra", "2", 700),
      nota("nizo, que se apuntan aparte.", 62),
      nota("[2] La de Gata.", 50),
      nota("Y la de Francia.", 40),
    ],
    [texto("Bibliografía", 700), nota("[3] Gil, A. Las nubes.", 62), nota("[4] Ruiz, B. El viento.", 50)],
    [texto("La lluvia∗ y el viento", 700), nota("∗Con una beca.", 50)],
    // Un pie en pequeño encima del texto que sigue no está al pie de la página.
    [conLlamada("Se mide el viento", "5", 700), nota("[5] En la torre.", 600), texto("con un anemómetro.", 500)],
  ];
  const { sinNotas, notas } = apartarNotas(paginas, 10);
  // Each part is what the note takes from one page: «[1]» is cut at «gra-» on page 0 and ends with
  // the «nizo» line of page 1, yet it counts as page 0's. Pages 2 and 4 give no notes.
  expect(notas.map(({ pagina, marca, partes }) => [pagina, marca, ...partes.map(textosDe)])).toEqual([
    [0, "[1]", ["[1] Sin contar la nieve ni el gra-"], ["nizo, que se apuntan aparte."]],
    [1, "[2]", ["[2] La de Gata.", "Y la de Francia."]],
    [3, "∗", ["∗Con una beca."]],
  ]);
  expect(sinNotas.map(textosDe)).toEqual([
    ["Se mide la lluvia[1]", "de cada mes"],
    ["en la sierra[2]"],
    textosDe(paginas[2]!),
    ["La lluvia∗ y el viento"],
    textosDe(paginas[4]!),
  ]);
});

test("en dos columnas se apartan las de cada una, y no se toma por nota lo que sólo lo parece", () => {
  // Each case is a single page with the marks expected from it, in order. An empty list means that
  // nothing is taken as a note, as with entries under «Bibliografía», or a «*» that opens and
  // closes a phrase in fixed type.
  const casos: readonly (readonly [readonly LineaDePdf[], marcas: readonly string[]])[] = [
    [
      [
        conLlamada("Se mide la lluvia", "1", 700),
        nota("[1] Sin la nieve.", 50),
        renglonEn("y el viento∗ de la sierra", 300, 700),
        renglonEn("∗Con una beca.", 300, 50, 8),
      ],
      ["[1]", "∗"],
    ],
    // Un autor puede llevar en la misma llamada su universidad, su correo y su nota.
    [[conLlamada("Ana Gil", "a,∗,1", 700), nota("[1] Con una beca.", 50)], ["[1]"]],
    // La 1 también lo es, aunque no se haya leído su llamada.
    [
      [conLlamada("Se mide", "2", 700), nota("[1] Allí.", 62), nota("[2] Aquí.", 50)],
      ["[1]", "[2]"],
    ],
    [[conLlamada("Lo dice Gil", "1", 700), texto("Bibliografía", 500), nota("[1] Gil, A. Las nubes.", 480)], []],
    [
      [
        texto("Se escribe *.txt:", 700),
        {
          ...nota("*Lista de ficheros*", 50),
          piezas: [{ texto: "*Lista de ficheros*", tam: 8, x: 50, fin: 140, y: 50, fija: true }],
        },
      ],
      [],
    ],
  ];
  for (const [lineas, marcas] of casos) {
    const { notas } = apartarNotas([lineas], 10);
    expect(notas.map(({ marca }) => marca)).toEqual(marcas);
  }
});

test("la última celda de una tabla en pequeño, o un recuadro, no es el final de la nota de la página de antes", () => {
  // Note 1 ends in «y», so it does seem to go on overleaf. Even so, neither a line that starts at
  // 90 instead of 50, nor a small line followed by one of size 9, may be taken as its ending.
  const recuadro = [nota("ojo", 62), renglonEn("La torre se cierra en invierno.", 50, 50, 9)];
  for (const abajo of [[renglonEn("la lluvia de la sierra", 90, 50, 8)], recuadro]) {
    const paginas = [
      [conLlamada("Se mide la lluvia", "1", 700), nota("[1] Gil, p. 83 y", 50)],
      [texto("Lo que se mide en la sierra", 700), ...abajo],
    ];
    expect(apartarNotas(paginas, 10).sinNotas[1]).toEqual(paginas[1]);
  }
});

test("lo que va pegado encima de la nota 3 es el final de la 2, aunque empiece por un nombre, si la 2 quedó a medias", () => {
  const corta = "[2] Ana Gil, «Las nubes»";
  const larga = "[2] Ana Gil, «Las nubes de la sierra y el viento del norte»";
  const casos: readonly (readonly [primera: string, y: number, sigue: boolean])[] = [
    [larga, 60, true],
    [`${larga}.`, 60, false],
    [corta, 60, false],
    // El pie de una tabla queda más arriba.
    [larga, 80, false],
  ];
  // The loose line has to be close above note 3, which is at 50: at 60 it can be the end of note
  // 2, at 80 it is too far up.
  for (const [primera, y, sigue] of casos) {
    const resto = nota("Revista del Tiempo 4 (1998), 46.", y);
    // Only the first 2 is replaced, so note 1 is the same long line under its own number, and the
    // page has a full-length note even when note 2 is the short one.
    const paginas = [
      [conLlamada("Se mide la lluvia", "2", 700), nota(larga.replace("2", "1"), 60), nota(primera, 50)],
      [conLlamada("y el viento", "3", 700), resto, nota("[3] En la torre.", 50)],
    ];
    // The search is by identity, so the line must come back as the same object, not a copy.
    expect(apartarNotas(paginas, 10).notas.some(({ partes }) => partes.flat().includes(resto))).toBe(sigue);
  }
});

test("cada nota va detrás del párrafo o de la lista que la llama, y las de la portada, detrás de ella", () => {
  const larga =
    "Una frase de las que ocupan más de un renglón en cualquier documento, y que se corta por una figura o por";
  // The note is expected exactly between the two lists. It waits for the end of a list, a code
  // block or a sentence cut by an image, and goes to the end when nobody calls it. A mark inside a
  // code block does not count as a call, but «[6,7]» does call 7.
  const casos: readonly (readonly [marca: string, antes: readonly string[], despues: readonly string[]])[] = [
    ["[1]", ["Se mide la lluvia.[1]"], ["Y el viento."]],
    // «Véase [1]» es un libro.
    ["[1]", ["Véase [1].", "Se mide la lluvia.[1]"], ["Y el viento."]],
    ["[1]", ["Se mide:", "- La lluvia.[1]\n- La nieve.", "- El viento."], ["Nada más."]],
    ["[1]", ["Se escribe así:[1]", "```\nmedir(lluvia);\n\nmedir(nieve);\n```"], ["Y ya está."]],
    ["[1]", [`${larga}[1]`, "[imagen]", "otra cosa."], ["Y ya está."]],
    ["[1]", ["Se mide.", "## La lluvia[1]", "Cae del cielo."], ["Moja."]],
    ["∗", ["# La lluvia∗", "Ana Gil", "2 de mayo"], ["Abstract", "Llueve."]],
    ["∗", ["La lluvia∗", "Ana Gil"], ["# Introducción", "Llueve."]],
    ["*", ["Se mide la **lluvia**.", "Y el viento\\*."], ["Y la nieve."]],
    ["[7]", ["Nadie la llama."], []],
    ["[7]", ["Se mide la nieve.[6,7]"], ["Y el viento."]],
    ["[2]", ["```\nmedir{lluvia}[2]\n```", "Se mide la lluvia.[2]"], ["Y el viento."]],
    ["[1]", ["Se mide la lluvia.[1]"], ["pluvio es el programa que lo hace."]],
    ["[1]", ["Por ejemplo, así:[1]", "x = 1 (2)", "y = 2 (3)"], [`${larga} otras.`]],
    ["∗", ["Revista de las nubes", "# La lluvia", "Ana Gil∗", "Luis Ruiz"], ["Se cuenta aquí cómo llueve."]],
  ];
  for (const [marca, antes, despues] of casos) {
    const escrita = `${marca} Es una nota.`;
    const { texto: leido } = ponerNotas(
      [...antes, ...despues].join("\n\n"),
      [0],
      [{ pagina: 0, marca, texto: escrita }],
    );
    expect(leido).toBe([...antes, escrita, ...despues].join("\n\n"));
  }
});

test("de dos notas con el mismo número, cada una va con su llamada", () => {
  // Page and mark are equal in both, so only their order can tell which call each one belongs to.
  const notas = ["La de Gata.", "La de Francia."].map((texto) => ({ pagina: 0, marca: "[1]", texto }));
  const { texto: leido } = ponerNotas("En la sierra.[1]\n\nY en la otra.[1]", [0], notas);
  expect(leido.split("\n\n")).toEqual(["En la sierra.[1]", "La de Gata.", "Y en la otra.[1]", "La de Francia."]);
});

test("con las notas puestas, cada página empieza donde empezaba", () => {
  const paginas = ["Llueve.[1]\n\nNieva.\n\n", "Graniza[1] y\n\n", "truena.[2]"];
  // Gives 0, 20 and 34, the offsets in the joined text before any note goes in.
  const empiezan = paginas.map((_, i) => paginas.slice(0, i).join("").length);
  const notas = [0, 1, 2].map((pagina) => ({
    pagina,
    marca: `[${pagina || 1}]`,
    texto: `[${pagina || 1}] Nota ${pagina}.`,
  }));
  const puestas = ponerNotas(paginas.join(""), empiezan, notas);
  // «Graniza[1] y» runs on into the next page, so its note waits until «truena.[2]» and comes out
  // ahead of note 2.
  expect(puestas.texto.split("\n\n")).toEqual([
    "Llueve.[1]",
    "[1] Nota 0.",
    "Nieva.",
    "Graniza[1] y",
    "truena.[2]",
    "[1] Nota 1.",
    "[2] Nota 2.",
  ]);
  // Offsets must move with what is inserted: «[1] Nota 0.» and its blank line add 13 characters,
  // so the second page goes from 20 to 33.
  expect(puestas.empiezan.map((sitio) => puestas.texto.slice(sitio).split(/[[ .]/)[0])).toEqual([
    "Llueve",
    "Graniza",
    "truena",
  ]);
});
