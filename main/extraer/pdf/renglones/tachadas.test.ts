/*
 * Lays out small pages from strings, strokes and boxes, and checks which words come out between ~~
 * marks. Characters are 5 points wide at size 10, so strokes can be placed by counting characters.
 * The same coordinates feed two inputs that must agree: the lines built by situar and the separate
 * letters that verTachadas looks up under each stroke.
 */
import { expect, test } from "vitest";
import type { Dibujado } from "../dibujos/dibujos.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { situar } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { verTachadas } from "./tachadas.ts";

test("lo que cruza una raya en un PDF se lee tachado, aunque siga en el renglón de debajo", () => {
  const textos = ["no, es Sídney no, es Can-", "berra y no Perth"];
  // Struck text is searched for without counting gaps, so spaces among the letters would shift the
  // count of those before a stroke.
  const letras = textos
    .flatMap((texto, i) =>
      Array.from(texto, (str, j) => ({ str, width: 5, transform: [10, 0, 0, 10, 50 + 5 * j, 700 - 12 * i] })),
    )
    .filter(({ str }) => str !== " ");
  // Ends are counted in characters: raya(7, 10, 702.5) goes from x 85 to 100. At size 10 a stroke
  // only strikes between 1.2 and 4.2 points above the baseline, so 702.5 strikes the first line
  // and 690.5 the second.
  const raya = (desde: number, hasta: number, y: number): Raya => ({
    x: 50 + 5 * desde,
    fin: 50 + 5 * hasta,
    abajo: y,
    arriba: y,
  });
  const cajas = [{ ...raya(4, 6, 702.5), arriba: 740 }];
  const leer = (...rayas: readonly Raya[]) => {
    const lineas = situar(textos.map((texto, i) => [texto, 50, 700 - 12 * i]));
    return paginaPdfAMarkdown(
      verTachadas(lineas, { letras, rayas, cajas } as unknown as Dibujado),
      new Map(),
      null,
    ).markdown.replaceAll("\u00ad", "");
  };
  // Strokes 7–10 and 10–13 touch and are joined before striking. Four equal ones exceed the two
  // allowed on a line; of the six on ruled paper only 702.5 crosses text, far from the three
  // quarters required.
  expect([
    leer(raya(7, 10, 702.5), raya(10, 13, 702.5)),
    leer(raya(14, 17, 702.5)),
    leer(raya(21, 25, 702.5), raya(0, 5, 690.5)),
    leer(raya(7, 13, 698.5)), // un subrayado
    leer(raya(0, 60, 702.5)), // una raya de lado a lado
    leer(raya(9, 12, 702.5)), // la de un quebrado que cae encima
    leer(raya(7, 14.6, 702.5)), // la de un recuadro que acaba en medio de otra palabra
    leer(raya(6.6, 9.4, 702.5)), // la de una malla que acaba en medio de la misma
    leer(raya(4, 6, 702.5)), // la de uno que la tapa entera
    leer(...[702, 702.2, 702.4, 702.6].map((y) => raya(7, 13, y))), // las de un botón con el fondo degradado
    leer(...[702.5, 695, 687.5, 680, 672.5, 665].map((y) => raya(7, 13, y))), // las de un papel pautado
  ]).toEqual([
    "no, es ~~Sídney~~ no, es Canberra y no Perth",
    "no, es Sídney ~~no,~~ es Canberra y no Perth",
    "no, es Sídney no, es ~~Canberra~~ y no Perth",
    "no, es Sídney no, es Canberra y no Perth",
    "no, es Sídney no, es Canberra y no Perth",
    "no, es Sídney no, es Canberra y no Perth",
    "no, es Sídney no, es Canberra y no Perth",
    "no, es Sídney no, es Canberra y no Perth",
    "no, es Sídney no, es Canberra y no Perth",
    "no, es Sídney no, es Canberra y no Perth",
    "no, es Sídney no, es Canberra y no Perth",
  ]);
});

test("lo tachado se encuentra en su columna, aunque el renglón repita la misma palabra", () => {
  const textos: [string, number, number][] = [
    ["no no", 50, 700],
    ["no no no no", 300, 700],
    ["x = 4", 50, 680],
  ];
  const letras = textos.flatMap(([texto, x, y]) =>
    Array.from(texto, (str, i) => ({ str, width: 5, transform: [10, 0, 0, 10, x + 5 * i, y] })).filter(
      ({ str }) => str !== " ",
    ),
  );
  // The gap between strokes is 5 points, exactly half the letter size; joining needs less, so each
  // «no» gets its own marks.
  const rayas = [300, 315, 330].map((x) => ({ x, fin: x + 10, abajo: 702.5, arriba: 702.5 }));
  rayas.push({ x: 50, fin: 75, abajo: 682.5, arriba: 682.5 });
  const leidas = verTachadas(situar(textos), { letras, rayas, cajas: [] as Raya[] } as unknown as Dibujado);
  expect(leidas.map(({ texto }) => texto)).toEqual(["no no", "~~no~~ ~~no~~ ~~no~~ no", "~~x = 4~~"]);
});

test("de un texto corregido se ve tachado justo lo que se quitó, aunque sea una cifra o la mitad de una palabra", () => {
  const texto = "menos de 3–5 ganglios cN0 cN0a y/o unos focos S-302-1";
  const letras = Array.from(texto, (str, i) => ({ str, width: 5, transform: [10, 0, 0, 10, 50 + 5 * i, 700] }));
  const leer = (tachado: string, espacio = 0) => {
    const x = 50 + 5 * texto.indexOf(tachado);
    const rayas = [{ x, fin: x + 5 * tachado.length + espacio, abajo: 702.5, arriba: 702.5 }];
    const dibujado = { letras: letras.filter(({ str }) => str !== " "), rayas, cajas: [] };
    return verTachadas(situar([[texto, 50, 700]]), dibujado as unknown as Dibujado)[0]!.texto;
  };
  // A stroke may split a word on one side if its ends fit its letters, as «cN0 c» does. The 3
  // extra points stay under the 3.5 allowed for a trailing space.
  for (const [tachado, espacio] of [["3–"], ["cN0 c"], ["/o unos", 3]] as const) {
    expect(leer(tachado, espacio)).toBe(texto.replace(tachado, `~~${tachado}~~`));
  }
  expect(leer("-1"), "la raya de un plano, encima de un guion").toBe(texto);
});
