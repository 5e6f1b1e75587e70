/*
 * Checks how quitarEsquemas treats a contents slide repeated before each section, and pages of
 * headings that merely resemble one. Both tests build pages of lines plus a map from page index to
 * bookmarks, and pass them with a body letter size of 10. The first expects the repeat dropped and
 * bookmarks moved one page on; the second expects nothing to move.
 */
import { expect, test } from "vitest";
import { quitarEsquemas } from "./esquemas.ts";
import { renglonEn } from "./leerDePrueba.ts";

const marcador = (titulo: string) => ({ titulo, nivel: 1, sitio: { x: 10, y: 270 } });

test("el índice que se repite delante de cada apartado se lee una vez, y el apartado empieza en la diapositiva siguiente", () => {
  const pie = renglonEn("Ana Gil", 10, 3, 5);
  const indice = [
    renglonEn("Índice", 10, 250, 14),
    renglonEn("1. La célula", 10, 200),
    renglonEn("2. La herencia", 10, 150),
    renglonEn("y sus leyes", 10, 138),
    pie,
  ];
  const texto = [renglonEn("Tiene un núcleo.", 10, 200), pie];
  const { paginas, marcadores } = quitarEsquemas(
    [indice, texto, indice, texto],
    new Map([
      [0, [marcador("La célula")]],
      [2, [marcador("La herencia y sus leyes")]],
    ]),
    10,
  );
  // Page 0 keeps its list because no entry had been read yet; on page 2 both had, so its four
  // lines go and only the footer, fixed on all pages, stays.
  expect(paginas.map((lineas) => lineas.length)).toEqual([5, 2, 1, 2]);
  // Cada apartado, en uno o dos renglones, es un párrafo.
  expect(paginas[0]!.map(({ esDeIndice = false }) => esDeIndice)).toEqual([false, true, false, true, false]);
  const titulosDe = (pagina: number) => marcadores!.get(pagina)?.map(({ titulo }) => titulo) ?? [];
  expect([0, 1, 2, 3].map(titulosDe)).toEqual([[], ["La célula"], [], ["La herencia y sus leyes"]]);
});

test("una página que acaba en dos títulos, o que empieza por el de los que lleva dentro, no es un índice", () => {
  for (const [lineas, suyos] of [
    [
      [renglonEn("2. Métodos", 10, 250), renglonEn("2.1 Muestra", 10, 230)],
      ["Métodos", "Muestra"],
    ],
    [[renglonEn("Métodos", 10, 250, 14), renglonEn("Muestra", 10, 200), renglonEn("Encuesta", 10, 150)], ["Métodos"]],
    // LaTeX puede llevar el marcador del primero a la página de antes.
    [
      ["Encuesta", "Muestra", "Métodos"].map((titulo, i) => renglonEn(titulo, 10, 250 - 30 * i)),
      ["Muestra", "Métodos"],
    ],
    // Al pie va el capítulo en que se está.
    [[renglonEn("2.1 Métodos", 10, 250), renglonEn("2. Encuesta", 10, 20), renglonEn("7", 200, 20)], ["Métodos"]],
  ] as const) {
    // The «8» sits at height 20 like the «7» of the last case, so that height counts as a running
    // header on both pages and «2. Encuesta» is no entry.
    const paginas = [lineas, [renglonEn("Se preguntó a mil personas.", 10, 250), renglonEn("8", 200, 20)]];
    const marcadores = new Map([
      [0, suyos.map(marcador)],
      [1, [marcador("Encuesta"), marcador("Muestra")]],
    ]);
    const sinCambios = quitarEsquemas(paginas, marcadores, 10);
    // Only the text is compared, since headings taken as entries still come back marked
    // esDeIndice.
    expect(sinCambios.paginas.flat().map(({ texto }) => texto)).toEqual(paginas.flat().map(({ texto }) => texto));
    expect(sinCambios.marcadores).toBe(marcadores);
  }
});
