import { expect, test } from "vitest";
import { situar, type Trozo } from "./leerDePrueba.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";

const FRASE = "Lo que se cuenta en este apartado ocupa un renglón entero.";

test("un título lleva su número, que va solo encima, lo que le sigue debajo y los signos que no caben en su marcador", () => {
  const casos: readonly (readonly [marcador: string, trozos: readonly Trozo[], leido: string])[] = [
    [
      "Las aves",
      [
        ["2", 50, 740, 17],
        ["Las aves", 90, 708, 24],
      ],
      "# 2. Las aves",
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
    ["La suma *", [["La suma Π ∗", 50, 708, 14]], "# La suma Π ∗"],
  ];
  for (const [titulo, trozos, leido] of casos) {
    const lineas = situar([...trozos, [FRASE, 50, 670], [FRASE, 50, 658]]);
    const { markdown } = paginaPdfAMarkdown(lineas, new Map(), [{ titulo, nivel: 1 }]);
    expect(markdown.split("\n\n")).toContain(leido);
    expect(markdown.match(/^#/gm)).toHaveLength(1);
  }
});

test("un subtítulo en negrita algo más pequeño que su texto lo es si está pegado a él y lejos de lo de antes", () => {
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
