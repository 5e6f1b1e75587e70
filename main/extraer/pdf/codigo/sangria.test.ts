/*
 * Checks how deep code is indented in the Markdown when a program is cut by a page, a column or a
 * sentence. Fragments placed by hand become lines, get their line spacing, then the margin of the
 * program they continue, and come out as one Markdown text per page. The spacing has to come
 * before the margin, because the distance that still joins two lines of code depends on it. The
 * last check calls the margin step directly and reads the margins themselves.
 */
import { expect, test } from "vitest";
import { renglonEn, situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { conSuInterlinea } from "./interlinea.ts";
import { conSuMargen } from "./sangria.ts";

const leerPaginas = (...paginas: readonly (readonly Trozo[])[]) =>
  conSuMargen(conSuInterlinea(paginas.map((trozos) => situar(trozos)))).map(
    (lineas) => paginaPdfAMarkdown(lineas, new Map(), null).markdown,
  );

/**
 * One leading space is 5 units of x and one line is 12 of y. A blank line yields no fragment but
 * still uses up its index, so the gap stays in the heights.
 */
const programa = (margen: number, ...renglones: readonly string[]): Trozo[] =>
  renglones.flatMap((renglon, i): Trozo[] => {
    const texto = renglon.trimStart();
    return texto ? [[texto, margen + 5 * (renglon.length - texto.length), 700 - 12 * i, 10, "f"]] : [];
  });

test("un programa que sigue en otras páginas conserva su sangría, aunque no vuelva al margen en ninguna", () => {
  const [, segunda, tercera] = leerPaginas(
    programa(50, "class Pila:", "    def pon(self, x):"),
    programa(50, "        self.todos.append(x)", "    def quita(self):"),
    programa(50, "        return self.todos.pop()"),
  );
  // The two lines start at 90 and 70. The leftmost is (70 - 50) / 5 = 4 whole spaces from the
  // first page's margin, so 50 is kept as the origin.
  expect(segunda).toBe("```\n        self.todos.append(x)\n    def quita(self):\n```");
  // The origin is still 50 although the second page never went back to it: (90 - 50) / 5 = 8.
  expect(tercera).toBe("```\n        return self.todos.pop()\n```");
});

test("en un libro, la sangría se mide desde el margen de cada página", () => {
  // Con «mueve», las pares empiezan más a la derecha; la frase dice dónde.
  const segundaDe = (mueve: number) => {
    // Three long lines with the same two edges on each page let the shift between odd and even
    // pages be measured. Code lines do not count for that.
    const frases = (x: number) =>
      [0, 1, 2].map((i): Trozo => ["Un renglón de texto que llega de un margen a otro", x, 300 - 12 * i]);
    const primera: Trozo[] = [
      ...frases(50).map(([texto, x, y]): Trozo => [texto, x, y + 450]),
      ...programa(50, "if x:"),
    ];
    // Only the first block matters, the code; the sentences below it just show where the page's
    // text begins.
    return leerPaginas(primera, [...programa(50 + mueve, "    sale(x)"), ...frases(50 + mueve)])[1]!.split("\n\n")[0];
  };
  // With a shift of 13 the code starts at 83, and the origin moves from 50 to 63, which leaves 4
  // spaces. Unmoved, 33 / 5 = 6.6 would not be whole and the indent would be lost; with 20, 40 / 5
  // would give 8 spaces.
  expect([0, 13, 20].map(segundaDe)).toEqual(Array(3).fill("```\n    sale(x)\n```"));
  // Si no se sabe cuál es, un margen que no está a tantos espacios es el suyo.
  expect(leerPaginas(programa(50, "if x:"), programa(63, "sale(x)"))[1]).toBe("```\nsale(x)\n```");
});

test("dos líneas en blanco no parten un programa de renglones separados, y lo de encima se mide con lo de debajo", () => {
  const renglones = [
    "    apaga()",
    "    gira()",
    "    anda()",
    "    para()",
    "    sigue()",
    "",
    "",
    "def f():",
    "    gira()",
  ];
  // Stretches the line pitch from 12 to 15, so two blank lines leave a drop of 45. That is beyond
  // four times the letter size, 40, but within 3.1 times the pitch, 46.5.
  const separados = programa(50, ...renglones).map(([texto, x, y, ...letra]): Trozo => [
    texto,
    x,
    700 - 1.25 * (700 - y),
    ...letra,
  ]);
  expect(leerPaginas(separados)[0]).toBe(["```", ...renglones, "```"].join("\n"));
});

test("un programa que sigue en la columna de al lado conserva su sangría", () => {
  const frases = (x: number, y: number) =>
    [0, 1, 2].map((i): Trozo => ["Un renglón de texto que llega de un margen a otro", x, y - 12 * i]);
  // Puts the start of the program at the foot of the left column, so that the next line jumps far
  // up and to the right, which is what marks a new column.
  const alPie = ([texto, x, y, ...letra]: Trozo): Trozo => [texto, x, y - 600, ...letra];
  const [pagina] = leerPaginas([
    ...frases(50, 750),
    ...programa(50, "def media(datos):", "    if not datos:").map(alPie),
    ...programa(350, "        return 0", "    return sum(datos) / len(datos)"),
    ...frases(350, 650),
  ]);
  // The sentences start at 50 and 350, so the origin moves by 300 to 350. The leftmost code line,
  // at 370, is then 4 spaces in.
  expect(pagina).toContain("```\n        return 0\n    return sum(datos) / len(datos)\n```");
});

test("un programa numerado que parten unas frases se mide desde su principio, y no desde el nombre que lleva al margen", () => {
  const numerado = (y: number, ...renglones: readonly (readonly [number, string])[]) =>
    renglones.flatMap(([numero, renglon], i): Trozo[] => {
      const texto = renglon.trimStart();
      const x = 150 + 5 * (renglon.length - texto.length);
      return [
        [String(numero), 140, y - 12 * i, 6],
        [texto, x, y - 12 * i, 10, "f"],
      ];
    });
  // Two of the three lines written at the top have a number, so the margin is 150 and the name at
  // 50 is ignored. Numbers 3 and 5 follow on from 2 and 4, which carries that 150 past the
  // sentence and onto the next page.
  const [primera, segunda] = leerPaginas(
    [
      ["\\medida", 50, 712, 10, "f"],
      ...numerado(700, [1, "\\def\\medida{%"], [2, "  \\si{ancho}{%"]),
      ["Si no cabe, se pone la que lleve el papel de la impresora.", 150, 660],
      ...numerado(630, [3, "    \\papel"], [4, "    \\tinta"]),
    ],
    numerado(700, [5, "    \\borde}"], [6, "  \\fin}"]),
  );
  expect(primera).toContain("\n1  \\def\\medida{%\n2    \\si{ancho}{%\n```");
  expect(primera).toContain("```\n3      \\papel\n4      \\tinta\n```");
  expect(segunda).toBe("```\n5      \\borde}\n6    \\fin}\n```");
  // Lo mismo si sólo tiene un renglón encima del nombre.
  const [corta] = leerPaginas([
    ...numerado(700, [1, "\\medida{ancho}"]),
    ["\\papel", 50, 688, 10, "f"],
    ["Si no cabe, se pone la que lleve el papel de la impresora.", 150, 660],
    ...numerado(630, [2, "\\papel{"], [3, "  \\tinta}"]),
  ]);
  // One numbered line out of two is exactly half, and that is enough to leave the name out.
  expect(corta).toContain("\n1  \\medida{ancho}\n");
  expect(corta).toContain("```\n2  \\papel{\n3    \\tinta}\n```");
  // El rótulo que lleva encima, centrado, no es suyo.
  const deCodigo = (texto: string, x: number, y: number, numero?: string) => ({
    ...renglonEn(texto, x, y),
    paso: 5,
    numero,
  });
  const pagina = [
    deCodigo("\\medida", 150, 700, "1"),
    renglonEn("Si no cabe, se pone la del papel.", 150, 660),
    deCodigo("\\papel, \\tinta", 250, 640),
    deCodigo("\\papel", 160, 625, "2"),
  ];
  expect(conSuMargen([pagina])[0]!.map(({ margen }) => margen)).toEqual([undefined, undefined, undefined, 150]);
});
