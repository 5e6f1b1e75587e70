/*
 * Builds small pages of answer options from placed pieces of text and checks which option comes
 * out in bold. Text and drawings share one coordinate system where y falls from row to row, so a
 * stroke or backdrop belongs to an option only through its numbers. The helper passes the placed
 * lines and the drawings to verResaltadas first, then turns the result into Markdown and writes
 * the emphasis, so the expectations cover the whole path and not just the flag on a line.
 */
import { expect, test } from "vitest";
import { escribirDestacado } from "../../destacado.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { verResaltadas } from "./resaltadas.ts";

const SITIO = { x: 62, fin: 90 };

type LoDibujado = Partial<Record<keyof Dibujado, readonly object[]>>;

/** Como se leen con lo que hay dibujado en su página. */
function leerCon(dibujado: LoDibujado, ...trozos: readonly Trozo[]): string {
  // The empty lists go first so that a test overrides just the kind of drawing it needs. The cast
  // is needed because the objects carry only some fields.
  const visto = { letras: [], rayas: [], redondeles: [], fondos: [], ...dibujado } as unknown as Dibujado;
  return escribirDestacado(paginaPdfAMarkdown(verResaltadas(situar(trozos), visto), new Map(), null).markdown);
}

test("de las opciones de un test se marca la única que se distingue por su letra, su raya o su color", () => {
  const leer = (dibujado: LoDibujado, ...letras: readonly string[]) => {
    const trozos = ["a) Lyon", "b) París", "c) Niza"].map((texto, i): Trozo => [
      texto,
      50,
      700 - 15 * i,
      10,
      letras[i] ?? "",
    ]);
    // Returns the marked stretch of the first line that has one, or undefined when nothing is
    // marked.
    return /\*\*.*\*\*/.exec(leerCon(dibujado, ...trozos))?.[0];
  };
  // Letters count from at most 50 + 2.5 * 10 = 75 up to the end of the option, so the coloured one
  // at 80 lies beyond the marker's allowance.
  const deColor = [65, 70, 80].map((x) => ({ str: "i", width: 5, enColor: true, transform: [10, 0, 0, 10, x, 670] }));
  // Results pair by position with the list below. A stroke starting at 30 fails because it must
  // start after 50 - 10 = 40; one from 48 to 500 starts well but runs far past the text. The
  // backdrop from 600 to 720 spans the three rows at 700, 685 and 670.
  expect([
    leer({}, "", "negrita", ""),
    leer({}, "negrita", "negrita", "negrita"),
    leer({ rayas: [{ ...SITIO, abajo: 698.5, arriba: 699 }] }),
    leer({
      rayas: [
        { ...SITIO, fin: 75, abajo: 698, arriba: 699 },
        { x: 75, fin: 90, abajo: 698.5, arriba: 699 },
      ],
    }),
    leer({ rayas: [{ x: 30, fin: 500, abajo: 698.5, arriba: 699 }] }),
    leer({ rayas: [{ x: 48, fin: 500, abajo: 668, arriba: 668.5 }] }),
    leer({ fondos: [{ ...SITIO, abajo: 682, arriba: 695 }] }),
    leer({ fondos: [{ ...SITIO, abajo: 600, arriba: 720 }] }),
    leer({ letras: deColor }),
  ]).toEqual([
    "**París**",
    undefined,
    "**Lyon**",
    "**Lyon**",
    undefined,
    undefined,
    "**París**",
    undefined,
    "**Niza**",
  ]);
});

test("la buena también se marca si su letra va en un recuadro o en un círculo, pero no si lo llevan todas", () => {
  const opciones = ["Lyon", "París", "Niza"].flatMap((texto, i): Trozo[] => [
    [`(${"abc"[i]})`, 50, 700 - 20 * i],
    [texto, 80, 700 - 20 * i],
  ]);
  const recuadro = (i: number) => {
    const [abajo, arriba] = [697 - 20 * i, 711 - 20 * i];
    return [
      { x: 47, fin: 65, abajo: arriba, arriba },
      { x: 47, fin: 47, abajo, arriba },
      { x: 65, fin: 65, abajo, arriba },
      { x: 47, fin: 65, abajo, arriba: abajo },
    ];
  };
  const leer = (dibujado: LoDibujado) => leerCon(dibujado, ...opciones).match(/\*\*.*?\*\*/g);
  expect(leer({ rayas: recuadro(1) })).toEqual(["**París**"]);
  expect(leer({ redondeles: [{ x: 48, y: 656, ancho: 16, alto: 16 }] })).toEqual(["**Niza**"]);
  // Three boxed letters out of three exceed half, 3 > 1.5, so resaltar returns the lines
  // unchanged.
  expect(leer({ rayas: [0, 1, 2].flatMap(recuadro) })).toBeNull();
});

test("en una lista de Word, la letra de cada opción va lejos de lo que dice, y también se marca la buena", () => {
  const opciones = ["Lyon", "París", "Niza"].flatMap((texto, i): Trozo[] => [
    [`${"abc"[i]})`, 50, 700 - 15 * i],
    [texto, 69, 700 - 15 * i],
  ]);
  // The text starts 19 after its letter, within the 35 allowed at size 10, so both are measured as
  // one option against this backdrop.
  const fondos = [{ ...SITIO, fin: 94, abajo: 682, arriba: 695 }];
  expect(leerCon({ fondos }, ...opciones)).toBe("a) Lyon\n\nb) **París**\n\nc) Niza");
});

test("la buena también se marca si no va en negrita entera, si tiene un punto o si sigue detrás de un tabulador", () => {
  const opciones = (...trozos: readonly Trozo[]): Trozo[] => [["a) Nada", 50, 715], ...trozos, ["c) Todo", 50, 685]];
  const conPrograma = opciones(["b) ", 50, 700], ["Llama a", 65, 700, 10, "negrita"], ["main()", 105, 700, 10, "f"]);
  expect(leerCon({}, ...conPrograma)).toContain("b) **Llama a main()**");
  const letras = Array.from("b) 2x", (str, i) => ({ str, width: 5, transform: [10, 0, 0, 10, 50 + 5 * i, 700] }));
  expect(leerCon({ letras }, ...opciones(["b) ", 50, 700, 10, "negrita"], ["2x", 65, 700]))).toContain("b) **2x**");
  // This stroke stops at 60, under the letter alone, so it cannot pass as underlining the whole
  // option; verLetras has to notice it.
  const deSuLetra = [{ x: 50, fin: 60, abajo: 698, arriba: 698 }];
  expect(leerCon({ rayas: deSuLetra, letras }, ...opciones(["b) 2x", 50, 700]))).toContain("b) **2x**");
  const conPunto: Trozo[] = [
    ["¿Cuál es?", 50, 715],
    ["\ue00a", 50, 700],
    ["Lyon", 62, 700, 10, "negrita"],
    ["\ue00a", 50, 685],
    ["Niza", 62, 685],
  ];
  expect(leerCon({}, ...conPunto)).toContain("- **Lyon**");
  const conTabulador = opciones(["b) E", 50, 700], ["./mi_sleep", 85, 700]);
  // The stroke reaches 135, under the neighbouring cell. It is accepted because the limit is taken
  // from the end of that cell, not from the end of «b) E».
  expect(leerCon({ rayas: [{ x: 50, fin: 135, abajo: 698, arriba: 699 }] }, ...conTabulador)).toContain("b) **E**");
});

test("la buena también se marca si es la «A.», que empieza como un párrafo", () => {
  const opciones = ["A. Lyon", "B. París", "C. Niza"].map((texto, i): Trozo => [
    texto,
    50,
    700 - 20 * i,
    10,
    i === 0 ? "negrita" : "",
  ]);
  expect(leerCon({}, ...opciones)).toBe("A. **Lyon**\n\nB. París\n\nC. Niza");
});

test("de unas opciones puestas unas al lado de otras también se marca la buena, si es sólo una", () => {
  const leer = (...letras: readonly string[]) => {
    const opciones = ["a) Lyon", "b) París", "c) Niza"].map((texto, i): Trozo => [
      texto,
      50 + 100 * i,
      700,
      10,
      letras[i]!,
    ]);
    return leerCon({}, ...opciones);
  };
  expect(leer("", "negrita", "")).toBe("a) Lyon b) **París** c) Niza");
  // Two bold options out of three single out neither, so the row stays unmarked.
  expect(leer("negrita", "negrita", "")).toBe("a) Lyon b) París c) Niza");
});
