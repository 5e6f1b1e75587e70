/*
 * Checks when consecutive rows join into one paragraph and when they stay apart, by laying out
 * strings at coordinates and comparing the resulting Markdown. The local helper tags each string
 * with a paragraph id and runs the line and page steps itself. The imported one takes no ids, so
 * position and wording must decide. In both, a lower y is further down the page.
 */
import { expect, test } from "vitest";
import { leer as leerTrozos, type Trozo as TrozoSuelto } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { lineasDePaginaPdf } from "./lineas.ts";

type Trozo = readonly [str: string, x: number, parrafo: string];

/** Cada renglón, con sus trozos y el párrafo en el que Word dice que está cada uno. */
const leer = (...renglones: readonly (readonly Trozo[])[]) => {
  const trozos = renglones.flatMap((trozos, i) =>
    trozos.map(([str, x, parrafo]) => ({
      str,
      parrafo,
      width: 5 * str.length,
      transform: [10, 0, 0, 10, x, 700 - 12 * i],
    })),
  );
  return paginaPdfAMarkdown(lineasDePaginaPdf(trozos), new Map(), null).markdown;
};

test("los huecos de detrás de los puntos de un párrafo de Word no hacen una tabla, aunque caigan uno debajo de otro", () => {
  // At 5 units a character the first strings end at 250 and 255, so both rows leave the same gap
  // of 12, at nearly the same place.
  const parrafo = leer(
    [
      ["La célula es la unidad de todo ser vivo.", 50, "p1"],
      ["Las hay con núcleo y sin él, y", 262, "p1"],
    ],
    [
      ["todas llevan su membrana y su citoplasma.", 50, "p1"],
      ["Se dividen en dos iguales a la", 267, "p1"],
    ],
    [["madre.", 50, "p1"]],
  );
  expect(parrafo).toBe(
    "La célula es la unidad de todo ser vivo. Las hay con núcleo y sin él, y todas llevan su membrana y su citoplasma. " +
      "Se dividen en dos iguales a la madre.",
  );
});

test("el párrafo que rodea una foto en Word no se parte donde empieza un nombre, y lo que alguien cortó a propósito sí", () => {
  const ancho: Trozo = [
    "Un renglón de los anchos, que llega hasta el otro lado de la hoja porque ahí ya no está la foto",
    50,
    "p0",
  ];
  expect(
    leer(
      [ancho],
      [["En 1965 lo explicaron dos científicos, que eran", 50, "p1"]],
      [["Monod y Scherrer, y llamaron potencia crítica a", 50, "p1"]],
      [["la que un músculo aguanta mucho rato seguido sin", 50, "p1"]],
      [["cansarse.", 50, "p1"]],
    ).split("\n\n")[1],
  ).toMatch(/eran Monod .* a la que .* sin cansarse\.$/);
  // The third row breaks the flow: it ends at 50 + 28 * 5 = 190, and the next word, «y», takes 5
  // more. With the slack of 2 that makes 197, far short of the 325 reached by the first row, so
  // the word would have fitted and the break was deliberate.
  const cortados = (...parrafos: readonly string[]) =>
    leer(
      [ancho],
      [["El plazo para entregar el trabajo acaba el lunes día 12", 50, parrafos[0]!]],
      [["A las tres se cierra el aula virtual y no se abre más", 50, parrafos[1]!]],
      [["Sin nota no hay recuperación", 50, parrafos[2]!]],
      [["y no hay más avisos", 50, parrafos[3]!]],
    );
  // A shared id is dropped because of that early break, and four separate ids because a single row
  // is under the three needed to judge, so both readings must agree.
  expect(cortados("p1", "p1", "p1", "p1")).toBe(cortados("p1", "p2", "p3", "p4"));
  expect(cortados("p1", "p1", "p1", "p1").split("\n\n").length).toBeGreaterThan(3);
});

test("detrás de dos puntos y un número, o dentro de un paréntesis, el signo menos no es el de un punto; y «th» va con el nombre que numera", () => {
  expect(leer([["Con los huecos sin contar vale: 1.0", 50, "p1"]], [["- [(fallos + huecos)/(largo)]", 50, "p1"]])).toBe(
    "Con los huecos sin contar vale: 1.0 - [(fallos + huecos)/(largo)]",
  );
  expect(leer([["• Altitudes modestas (Pico da Neblina", 50, "p1"]], [["- 2.995 m)", 60, "p1"]])).toBe(
    "- Altitudes modestas (Pico da Neblina - 2.995 m)",
  );
  // «the term» ends at 90, leaving a gap of 1.2 in both cases; only the word that follows decides
  // whether a space goes in.
  expect(
    leer([
      ["the term", 50, "p1"],
      ["th module", 91.2, "p1"],
    ]),
  ).toBe("the termth module");
  expect(
    leer([
      ["the term", 50, "p1"],
      ["module", 91.2, "p1"],
    ]),
  ).toBe("the term module");
});

test("lo que no acaba en su renglón sigue en el de debajo, aunque le sobrara sitio en la página", () => {
  const ancha: TrozoSuelto = ["Todo esto llega hasta el borde derecho de la página.", 50, 0];
  const juntoAUnaFoto = [
    "Hay dos calles muy largas que",
    "cruzan la plaza del pueblo, la",
    "Calle Mayor y la de San Gil.",
  ];
  expect(leerTrozos(...juntoAUnaFoto.map((texto, i): TrozoSuelto => [texto, 50, 48 - 12 * i]), ancha)).toContain(
    juntoAUnaFoto.join(" "),
  );
  // The equation number sits at 30, halfway between the rows at 36 and 24, and must close the
  // second one.
  const sistema = leerTrozos(["x + y = 0 si k = j", 150, 36], ["x − y = 1 si k ≠ j", 150, 24], ["(1)", 320, 30], ancha);
  expect(sistema).toContain("si k ≠ j (1)\n\n");
  const funcion = leerTrozos(["int crear (int a, size_t b,", 50, 24], ["void (*soltar)(void*))", 80, 12], ancha);
  expect(funcion).toContain("size_t b, void");
});

test("un título de dos renglones es uno solo en un trabajo a espacio y medio", () => {
  const frase = "cada frase de este trabajo sigue en el renglón de debajo";
  const titulo = ["Un estudio de los sistemas", "Cerrados en los Pirineos"];
  // The title rows are 26 apart and the body rows 18, and the second title row starts with a
  // capital, yet they must join.
  const trabajo = leerTrozos(
    [titulo[0]!, 60, 276, 16],
    [titulo[1]!, 68, 250, 16],
    ...[200, 182, 164, 146, 128].map((y): TrozoSuelto => [frase, 50, y]),
  );
  expect(trabajo).toContain(`${titulo.join(" ")}\n\n`);
});
