import { expect, test } from "vitest";
import { juntarDireccionesDeTex } from "./direccionesDeTex.ts";

type Escrito = readonly [texto: string, y: number, letra?: "fija", fin?: number];

/** Dos renglones que llegan al margen, como los de cualquier página. */
const DEMAS: readonly Escrito[] = [
  ["Y así se acaba el tema, que es de los que", 12],
  ["entran en el examen del viernes, entero.", 0],
];

/** Lo que va en letra de programa, entre comillas. */
const leer = (...escritos: readonly Escrito[]) =>
  juntarDireccionesDeTex(
    [...escritos, ...DEMAS].map(([str, y, fontName = "texto", width = 200]) => ({
      str,
      fontName,
      width,
      transform: [10, 0, 0, 10, 0, y],
    })),
    (letra) => letra === "fija",
  )
    .slice(0, escritos.length)
    .map(({ str, fontName }) => (fontName === "fija" ? `«${str}»` : str));

test("una dirección a la que TeX le aparta los signos vuelve a ser una, y en letra de máquina es de su frase hasta donde llegue", () => {
  const casos: readonly (readonly [escritos: readonly Escrito[], leidos: readonly string[]])[] = [
    [
      [
        ["Feb. 2020. url:", 90],
        ["https : / /", 90, "fija"],
        ["ine . es / 2020 / quien - es -", 78, "fija"],
        ["el- otro/", 66, "fija"],
        ["(visitado el 3)", 66],
      ],
      ["Feb. 2020. url:", "https://", "\u2060ine.es/2020/quien-es-", "\u2060el-otro/", "(visitado el 3)"],
    ],
    [
      [
        [": https : / / ine . es / quien -", 90],
        ["es - el - que - acusa/ (visitado el 3 - 4)", 78],
      ],
      [": https://ine.es/quien-", "es-el-que-acusa/ (visitado el 3 - 4)"],
    ],
    [
      [
        ["Está en https://ine.es/", 90],
        ["Madrid - es decir, allí. Y en http : / / ine . es. Se ve - o no", 78],
      ],
      ["Está en https://ine.es/", "Madrid - es decir, allí. Y en http://ine.es. Se ve - o no"],
    ],
    [
      [
        ["Está en https://ine.es/", 90],
        [" y en otras", 90],
      ],
      ["Está en https://ine.es/", " y en otras"],
    ],
    // BibTeX las parte por cualquier letra, y «ht» baja con lo demás.
    [
      [
        ["Feb. 2020.", 90],
        ["ht", 90, "fija"],
        ["tps://ine.es/2020/quie", 78, "fija"],
        ["n-es-el-otro", 66, "fija"],
      ],
      ["Feb. 2020.", "«»", "https://ine.es/2020/quie", "\u2060n-es-el-otro"],
    ],
    // «https:» ya lo dice, y en su renglón puede haber un paréntesis que no baja con ella.
    [
      [
        ["Lo busca una página (", 90],
        ["https:", 90, "fija"],
        ["//ine.es/el-otro", 78, "fija"],
      ],
      ["Lo busca una página (", "https:", "\u2060//ine.es/el-otro"],
    ],
    // Otra dirección no sigue la de encima.
    [
      [
        ["Ana Gil", 90],
        ["https://ine.es/ana", 78, "fija"],
        ["https://ine.es/luis", 66, "fija"],
      ],
      ["Ana Gil", "https://ine.es/ana", "https://ine.es/luis"],
    ],
    // Lo que va aparte o lleva algo más es un programa.
    [
      [
        ["Se baja de", 90],
        ["http://ine.es/a", 60, "fija"],
        ["cd a - b", 48, "fija"],
      ],
      ["Se baja de", "«http://ine.es/a»", "«cd a - b»"],
    ],
    [
      [
        ["Con", 90],
        ["http://ine.es/a -O b", 90, "fija"],
      ],
      ["Con", "«http://ine.es/a -O b»"],
    ],
    [
      [
        ["La célula es la unidad de los seres vivos.", 102],
        ["Se baja de", 90],
        ["http://ine.es/", 90, "fija", 150],
        ["a.rpm", 78, "fija", 50],
      ],
      ["La célula es la unidad de los seres vivos.", "Se baja de", "http://ine.es/", "«a.rpm»"],
    ],
    // Con más espacio entre todos los renglones, también siguen en el de debajo.
    [
      [
        ["La célula es la unidad", 110],
        ["de los seres vivos:", 92],
        ["https://ine.es/", 74, "fija"],
        ["a.htm", 56, "fija"],
      ],
      ["La célula es la unidad", "de los seres vivos:", "https://ine.es/", "\u2060a.htm"],
    ],
  ];
  for (const [escritos, leidos] of casos) expect(leer(...escritos)).toEqual(leidos);
});
