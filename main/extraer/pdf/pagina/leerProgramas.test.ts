/*
 * Builds small pages by hand out of loose pieces of text and checks the Markdown they are read as,
 * above all what counts as a program, a table, a list or plain prose. A piece is text, x, y and,
 * optionally, size and letter; y grows upwards, and "f" is the typewriter letter. Most cases go
 * through leer in one call, while others place the pieces with situar and then run one step, such
 * as marcarProgramas or quitarRepetidas, to look at the lines it leaves. The expected columns
 * follow from a typewriter character being half its size wide, so 5 at size 10. The tests share no
 * state, and many put two nearly equal pages side by side so that a single difference decides the
 * result.
 */
import { expect, test } from "vitest";
import { quitarLetraDeAdorno } from "../codigo/codigo.ts";
import { conSuInterlinea } from "../codigo/interlinea.ts";
import { marcarProgramas } from "../codigo/programas.ts";
import { quitarNumerosDeRenglon } from "../renglones/numerosDeRenglon.ts";
import { quitarRepetidas } from "./repetidas.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";
import { leer, situar, type Trozo } from "./leerDePrueba.ts";

test("el código guarda sus renglones y sus sangrías, y el texto que no llega al borde acaba su párrafo", () => {
  // The second line stops well short of the right edge, and that alone starts a new paragraph at
  // "Otro", since the three prose lines are an even 12 apart. In the program, "return" begins 20
  // to the right of "def", which at 5 a character gives its four spaces. The piece "foo" is
  // smaller and in another letter, yet it must stay between "ln -s" and "bar" in their line.
  const texto: Trozo[] = [
    ["Un párrafo que llega casi hasta el borde derecho", 50, 100],
    ["de la página y termina aquí.", 50, 88],
    ["Otro que empieza sin dejar ningún hueco por encima", 50, 76],
    ["def f(x):", 50, 50, 10, "f"],
    ["return “x”", 70, 38, 10, "f"],
    ["ln -s", 50, 26, 10, "f"],
    ["foo", 80, 26, 8],
    ["bar", 95.5, 26, 10, "f"],
  ];
  expect(leer(...texto).split("\n\n")).toEqual([
    "Un párrafo que llega casi hasta el borde derecho de la página y termina aquí.",
    "Otro que empieza sin dejar ningún hueco por encima",
    '```\ndef f(x):\n    return "x"\nln -s foo bar\n```',
  ]);
  const pasos: Trozo[] = [
    ["Cómo se instala el programa en casa", 50, 100],
    ["– Entra en su página", 50, 88],
    ["– Descárgalo", 50, 76],
  ];
  // The items follow each other with a single line break, and only the sentence above them is set
  // off by a blank line. The dash on the page becomes the Markdown hyphen.
  expect(leer(...pasos)).toBe("Cómo se instala el programa en casa\n\n- Entra en su página\n- Descárgalo");
  // A rise of 1.6 with a drop from size 10 to 7 is enough for an exponent. It takes parentheses
  // because it has more than one character: without them 2^N-1 would read as a subtraction.
  expect(leer(["2", 50, 0, 10, "f"], ["N-1", 55, 1.6, 7, "f"])).toContain("2^(N-1)");
  // En la muestra de una orden, cada signo del exponente va en su letra.
  const muestra: Trozo[] = [
    ["x", 50, 0],
    ["n", 55, 4, 7],
    ["+1", 58.5, 4, 7],
    ["x^{n+1}x^{n+1}", 90, 0, 10, "f"],
  ];
  // The exponent comes in two pieces, "n" and "+1", at the same height and size. They have to be
  // joined before the parentheses are put on, or the result would be two exponents.
  expect(leer(...muestra)).toContain("x^(n+1) ");
  expect(leer(["• cp", 50, 100, 10, "f"], ["• mv", 50, 88, 10, "f"])).toBe("- cp\n- mv");
  // A page whose one line is in typewriter letter, and reads as prose, must come out with paso at
  // null, the value that the tests here take to mean a line outside any program.
  const carta = situar([["Una carta escrita a máquina", 50, 20, 10, "f"]]);
  expect(quitarLetraDeAdorno([carta])[0]![0]!.paso).toBeNull();
  // Five strings give only four flags: the empty one leaves no line, just a gap of 24 instead of
  // 12 under the introduction. That first sentence is in the same letter as the code and still has
  // to be told apart from it.
  const apuntes = ["Así se escribe:", "", "f(x) {", "  return x", "}"].map((texto, i): Trozo => [
    texto,
    50,
    -12 * i,
    10,
    "f",
  ]);
  expect(quitarLetraDeAdorno([situar(apuntes)])[0]!.map(({ paso }) => paso !== null)).toEqual([
    false,
    true,
    true,
    true,
  ]);
});

test("en una fórmula escrita en letra de máquina, cada subíndice y cada exponente lleva su signo", () => {
  // Lo que va detrás de «_» baja y lo que va detrás de «^» sube, hasta el signo siguiente o hasta «|».
  const formula = (escrita: string): Trozo[] => {
    // The position is carried from one piece to the next, so the matches must be handled in order.
    // For "F_AB| = -F_BA", "F" is at 50, "AB" at 55 in size 8, and as its two letters take 8, " =
    // -F" starts at 63.
    let x = 50;
    return [...escrita.matchAll(/([_^]?)([^_^|]+)\|?/g)].map(([, altura, texto]): Trozo => {
      // The group before the text matches the empty string when there is no sign, and that counts
      // as false: such a piece stays on the base line at size 10.
      const tam = altura ? 8 : 10;
      const trozo: Trozo = [texto!, x, altura === "_" ? -2.5 : altura ? 4 : 0, tam, "f"];
      x += 0.5 * tam * texto!.length;
      return trozo;
    });
  };
  // A numeric subscript loses its sign in SO4 and H2O but keeps it in ⟨modo_1⟩, which has a
  // ⟨modo_n⟩ next to it. More than one character with an operator takes parentheses, as in b_(n+1)
  // and SO4^(2-). The space in "v_max t" is added by the reading, since the pieces touch; without
  // it the t would look like part of the subscript.
  const casos = [
    ["F_AB| = -F_BA", "F_AB = -F_BA"],
    ["x_i^2| + r^2", "x_i^2 + r^2"],
    ["SO_4^2-| + 2H_2|O", "SO4^(2-) + 2H2O"],
    ["^14_6|C", "^14_6C"],
    ["{modo_1|}", "{modo1}"],
    ["{⟨modo_1|⟩}{⟨modo_n|⟩}", "{⟨modo_1⟩}{⟨modo_n⟩}"],
    ["v_max|t = a_n|b_n+1", "v_max t = a_n b_(n+1)"],
  ] as const;
  for (const [escrita, leida] of casos) expect(leer(...formula(escrita))).toBe(`\`\`\`\n${leida}\n\`\`\``);
});

test("el valor de una opción en otra letra, con su comentario detrás, no saca del programa su renglón", () => {
  // The two option lines differ only in the letter of the value, and the test wants the same text
  // from both.
  const opcion = (y: number, letra: string): Trozo[] => [
    ["maximo", 70, y, 10, "f"],
    ["3", 120, y, 10, letra],
    ["# de 1 a 7", 150, y, 10, "f"],
  ];
  const programa: Trozo[] = [
    ["<red>", 50, 60, 10, "f"],
    ...opcion(48, "negrita"),
    ...opcion(36, "f"),
    ["</red>", 50, 24, 10, "f"],
  ];
  // The columns come from the positions, counted from the 50 of "<red>": 70 is column 4, 120 is
  // column 14 and 150 is column 20. Hence four spaces before "maximo", four after it and five
  // after the 3.
  const renglon = "    maximo    3     # de 1 a 7";
  expect(leer(...programa)).toBe(["```", "<red>", renglon, renglon, "</red>", "```"].join("\n"));
});

test("un programa con las palabras de su lenguaje en la negrita del texto está entero, y la tabla que las explica es una tabla", () => {
  // The bold words alternate with typewriter text, and "else" fills a line by itself with no
  // typewriter letter in it. It can only be kept by looking at the lines around it.
  const programa: Trozo[] = [
    ["using", 50, 100, 10, "negrita"],
    ["Eigen::Map;", 80, 100, 10, "f"],
    ["using", 50, 88, 10, "negrita"],
    ["Rcpp::as;", 90, 88, 10, "f"],
    ["const Map A(as(AA));", 50, 76, 10, "f"],
    ["return", 50, 64, 10, "negrita"],
    ["f(A);", 85, 64, 10, "f"],
    ["else", 50, 52, 10, "negrita"],
    ["g(A);", 50, 40, 10, "f"],
  ];
  // The pattern is tied to both ends of the result, so one single block must hold the six lines.
  // The spaces before "Rcpp" are left open because that piece starts at 90, farther from "using"
  // than the 80 of the line above.
  expect(paginaPdfAMarkdown(marcarProgramas(situar(programa)), new Map(), null).markdown).toMatch(
    /^```\nusing Eigen::Map;\nusing +Rcpp::as;\nconst Map A\(as\(AA\)\);\nreturn f\(A\);\nelse\ng\(A\);\n```$/,
  );
  // Bold on the left and code on the right, as in the program above, but here the second column
  // lines up at 90 and repeats the word it explains. That must give rows and cells.
  const tabla = ["for", "while", "return"].flatMap((palabra, i): Trozo[] => [
    [palabra, 50, 100 - 12 * i, 10, "negrita"],
    [`${palabra} (n);`, 90, 100 - 12 * i, 10, "f"],
  ]);
  expect(leer(...tabla)).toContain("| while | while (n); |");
  // One bold word and one typewriter word, with no other line to support them, are too little for
  // a program or a table.
  const opcion: Trozo[] = [
    ["class", 50, 100, 10, "negrita"],
    ["articulo", 85, 100, 10, "f"],
  ];
  expect(leer(...opcion)).toBe("class articulo");
});

test("un ejemplo que enseña sus espacios los conserva, y los del texto de un programa son espacios", () => {
  // Takes the second line of the result, the one after the opening fence. If the piece were not
  // read as a program there would be no such line, and the comparison would fail.
  const codigo = (texto: string) => leer([texto, 50, 0, 10, "f"]).split("\n")[1];
  // Two visible spaces in a row, or one at the end, show that the sign itself is being taught, so
  // it stays. A single one between words becomes an ordinary space.
  expect(codigo("con␣␣asterisco␣")).toBe("con␣␣asterisco␣");
  expect(codigo('print("hola␣mundo");')).toBe('print("hola mundo");');
  expect(codigo("dch -i mi␣nota")).toBe("dch -i mi nota");
});

test("lo que un programa lleva en chino, que no está en letra de máquina, se queda en su renglón", () => {
  // The lines are grouped to be easy to read here, and flattened before use. The line "摘要" has no
  // typewriter piece, so only its neighbours can tie it to the program, and the Chinese text
  // inside the braces must not gain spaces around it.
  const renglones: readonly (readonly Trozo[])[] = [
    [
      ["%", 50, 100, 10, "f"],
      ["目录", 60, 100],
    ],
    [
      ["\\indice", 50, 88, 10, "f"],
      ["%", 100, 88, 10, "f"],
      ["封面和", 110, 88],
    ],
    [["摘要", 50, 76]],
    [
      ["\\titulo{", 50, 64, 10, "f"],
      ["学位论文的复印件", 90, 64],
      ["}", 130, 64, 10, "f"],
    ],
    [["\\fin", 50, 52, 10, "f"]],
  ];
  const lineas = marcarProgramas(situar(renglones.flat()));
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown).toBe(
    ["```", "% 目录", "\\indice   % 封面和", "摘要", "\\titulo{学位论文的复印件}", "\\fin", "```"].join("\n"),
  );
  // Una frase entre dos órdenes, tan junta como ellas, va en la letra del texto, que es mayor.
  const ordenes = (tam: number, suTam: number) =>
    marcarProgramas(
      situar([
        ["cd fuentes", 90, 100, tam, "f"],
        ["make", 90, 88, tam, "f"],
        ["这样就安装好了。", 50, 76, suTam],
        ["make test", 90, 64, tam, "f"],
      ]),
    ).map(({ paso }) => paso !== null);
  // At size 10 against 9 the sentence is larger than the orders around it and stays out, though it
  // is as close to them as they are to each other. At 9.6 against 10 it is not larger, and it goes
  // in.
  expect(ordenes(9, 10)).toEqual([true, true, false, true]);
  expect(ordenes(10, 9.6)).toEqual([true, true, true, true]);
  // The full-width colon already carries its own room, so no space is added after it. The long run
  // of typewriter letters ends a sentence here and must not be fenced.
  expect(leer(["说明：", 50, 100], ["cls.cfg.bst.ins.dtx.sty", 65, 100, 10, "f"])).toBe(
    "说明：cls.cfg.bst.ins.dtx.sty",
  );
});

test("un programa con una línea en blanco detrás de cada renglón no las pierde, si los demás del documento van más juntos", () => {
  const programa = (salto: number, ...renglones: readonly string[]) =>
    situar(renglones.map((texto, i): Trozo => [texto, 50, 700 - salto * i, 10, "f"]));
  const separado = programa(19, "=head1 Uno", "Lo que dice.", "=cut");
  const leerCon = (...otros: readonly ReturnType<typeof situar>[]) =>
    paginaPdfAMarkdown(conSuInterlinea([separado, ...otros])[0]!, new Map(), null).markdown;
  // With the other page at 9.5, a step of 19 is two lines, and a blank one is written in between.
  // In the second case both pages go at 19, which is then one line, and the same text comes out
  // with no blanks.
  expect(leerCon(programa(9.5, "a {", "b", "c", "d", "e", "f", "}"))).toBe(
    "```\n=head1 Uno\n\nLo que dice.\n\n=cut\n```",
  );
  expect(leerCon(programa(19, "a {", "b", "c", "d", "e", "f", "}"))).toBe("```\n=head1 Uno\nLo que dice.\n=cut\n```");
});

test("en un punto de una lista, una orden no sigue en el renglón de la de encima, si allí cabía", () => {
  // The long first line shows where the margin is. The height of "ajusta(y)" and of the text after
  // it never changes; only what the bullet holds does.
  const punto = (...orden: readonly Trozo[]) =>
    leer(
      ["Lo que se puede hacer con estos datos en un renglón que llega al margen", 50, 100],
      ["•", 60, 88],
      ...orden,
      ["ajusta(y)", 70, 76, 10, "f"],
      ["– el modelo de siempre", 120, 76],
    );
  // The order in the bullet is short and leaves room to its right, so "ajusta(y)" was not pushed
  // down for lack of space and starts its own paragraph. With prose in the bullet, as in "y con",
  // the same line does continue it.
  expect(punto(["y <- junta(a, b)", 70, 88, 10, "f"])).toContain("- y <- junta(a, b)\n\najusta(y) – el modelo");
  const conTilde: Trozo[] = [
    ["y <- g(a", 70, 88, 10, "f"],
    ["∼", 115, 88],
    ["b)", 125, 88, 10, "f"],
  ];
  expect(punto(...conTilde)).toContain("- y <- g(a ∼ b)\n\najusta(y) – el modelo");
  expect(punto(["y con", 70, 88])).toContain("- y con ajusta(y) – el modelo");
});

test("el título del capítulo que un libro repite encima de cada página no corta sus frases, y una orden que se repite se queda", () => {
  // Puts a heading and a page mark at height 800, well above a body that starts at 700. The mark
  // "ix" is the same on each page and must go from all four.
  const pagina = (cabecera: string, ...renglones: readonly string[]) =>
    situar([[cabecera, 50, 800], ["ix", 300, 800], ...renglones.map((texto, i): Trozo => [texto, 50, 700 - 12 * i])]);
  const paginas = [
    pagina("La célula", "1. La célula", "Tiene"),
    pagina("1.1 LA MEMBRANA", "un núcleo.", "1.1. La membrana", "Es"),
    pagina("La célula", "muy fina."),
    pagina("Otra cosa", "Y nada más."),
  ];
  // "1.1 LA MEMBRANA" heads only one page, but it goes because the body has that title, although
  // the case and the dot after the number differ. "Otra cosa" heads one page too and matches
  // nothing, so it stays. The numbered titles in the body are never taken for the headings that
  // repeat them.
  expect(quitarRepetidas(paginas, 10).map((lineas) => lineas.map(({ texto }) => texto).join(" "))).toEqual([
    "1. La célula Tiene",
    "un núcleo. 1.1. La membrana Es",
    "muy fina.",
    "Otra cosa Y nada más.",
  ]);
  const partes = ["El núcleo", "La membrana", "Los ribosomas", "El aparato"];
  // The foot is the same on the four pages except for the number beside it. The line "La célula"
  // at 800 is on the first page only, and still goes, while the larger "1. La célula" below it
  // must be kept. The "as const" keeps these optional pieces as tuples.
  const conPie = partes.map((parte, i) =>
    situar([
      ...(i === 0 ? [["La célula", 50, 800] as const, ["1. La célula", 50, 770, 14] as const] : []),
      [parte, 50, 700],
      ["Capítulo 1. La célula", 50, 30],
      [`${i + 1}`, 400, 30],
    ]),
  );
  const sinPie = quitarRepetidas(conPie, 10).map((lineas) => lineas.map(({ texto }) => texto).join(" "));
  expect(sinPie).toEqual(["1. La célula El núcleo", ...partes.slice(1)]);
  // En unas diapositivas, el pie de la portada puede repetir el título que lleva encima en dos renglones.
  const conTitulo = partes.map((parte, i) =>
    situar([
      ...(i === 0 ? [["La célula:", 50, 800, 14] as const, ["un viaje", 50, 780, 14] as const] : []),
      [parte, 50, 700],
      ["Grupo 10", 50, 5, 5],
      ["La célula: un viaje", 200, 5, 5],
    ]),
  );
  const [portada, segunda] = quitarRepetidas(conTitulo, 10).map((lineas) => lineas.map(({ texto }) => texto).join(" "));
  // On the cover the words of the foot are also those of the title, split over two lines of size
  // 14. The title must survive and the foot go, while "Grupo 10" stays on the cover and is dropped
  // from the second page.
  expect([portada, segunda]).toEqual(["La célula: un viaje El núcleo Grupo 10", partes[1]]);
  const diapositivas = ["Profase", "Metafase", "Anafase"].map((titulo) =>
    situar([
      ["Mitosis", 50, 800, 5],
      ["Meiosis", 50, 794, 5],
      [titulo, 50, 780, 14],
      [`En la ${titulo} hay cromosomas`, 50, 700],
    ]),
  );
  // Two of the four lines are equal on the three slides, one under the other, so removing just the
  // topmost would leave three. The title between them and the body changes on each slide.
  expect(quitarRepetidas(diapositivas, 10)[2]!.map(({ texto }) => texto)).toHaveLength(2);
  // The number in the foot goes from one digit to two, so neither the exact text nor its length
  // can be what is compared.
  const conNumero = ["Curso 9 / 12", "Curso 10 / 12", "Curso 11 / 12"].map((pie, i) =>
    situar([
      [`En la ${i + 1}.ª hay cromosomas`, 50, 700],
      [pie, 50, 3, 5],
    ]),
  );
  expect(quitarRepetidas(conNumero, 10)[2]!.map(({ texto }) => texto)).toEqual(["En la 3.ª hay cromosomas"]);
  const ordenes = ["abrir puerta", "cerrar puerta", "mirar fuera"];
  // Each order appears twice, once in the list and once at the top of its own page, in typewriter
  // letter both times. That repetition is the content of the manual, and the pages must come back
  // untouched.
  const manual = [
    situar([["Las órdenes son:", 50, 700], ...ordenes.map((orden, i): Trozo => [orden, 50, 600 - 12 * i, 10, "f"])]),
    ...ordenes.map((orden) =>
      situar([
        [orden, 50, 800, 10, "f"],
        [`Se usa ${orden}`, 50, 700],
      ]),
    ),
  ];
  expect(quitarRepetidas(manual, 10)).toEqual(manual);
  // "Sintaxis" and "Descripción" are on the eight pages at the same height, but each has a line
  // above and another below that change with the page. They are headings of the body, and nothing
  // may be removed.
  const fichas = ["abs", "ceil", "exp", "log", "max", "min", "sin", "tan"].map((orden) =>
    situar([
      [`La función ${orden}`, 60, 730],
      ["Sintaxis", 50, 700, 14],
      [`${orden}(x)`, 60, 670],
      ["Descripción", 50, 640, 14],
      [`Lo que hace ${orden}`, 60, 625],
    ]),
  );
  expect(quitarRepetidas(fichas, 10)).toEqual(fichas);
});

test("dos trozos de código casi a la misma altura no llenan el texto de líneas en blanco", () => {
  // The first two lines are 0.0000001 apart. If that were taken as the distance between lines, the
  // 24 down to the third would be some 240 million steps, each a blank line. The length limit
  // below catches it without fixing the exact text.
  const codigo: Trozo[] = [
    ["print(1)", 50, 24, 10, "f"],
    ["print(2)", 0, 23.9999999, 10, "f"],
    ["print(3)", 50, 0, 10, "f"],
  ];
  expect(leer(...codigo).length).toBeLessThan(100);
});

test("en un cuaderno de Jupyter, el «In [1]:» del margen no es de su programa", () => {
  // The label is 4 higher than the first line of code and 50 to its left. Were it part of the
  // program, its x would be the first column and the three lines would come out indented by ten
  // spaces.
  const celda: Trozo[] = [
    ["In [1]:", 10, 104, 10, "f"],
    ["import csv", 60, 100, 10, "f"],
    ["x = 1", 60, 86, 10, "f"],
    ["y = 2", 60, 72, 10, "f"],
  ];
  expect(leer(...celda)).toBe("In [1]:\n\n```\nimport csv\nx = 1\ny = 2\n```");
});

test("las letras chinas y japonesas ocupan todas lo mismo, y no son código", () => {
  // Equal widths usually point to a typewriter letter, but these scripts have them in ordinary
  // text. The three lines are even marked "f", and must still be read as prose.
  const renglones = ["細胞は核を持つ", "DNA 2", "細胞膜もある"];
  expect(leer(...renglones.map((texto, i): Trozo => [texto, 50, 36 - 12 * i, 10, "f"]))).not.toContain("```");
});

test("una orden va con lo que hace, aunque ocupe varios renglones o sea la única de su apartado", () => {
  // The explanation is at 54, halfway between the two lines of its order, at 60 and 48, so it
  // matches neither height. The hyphen at the end of the first line belongs to the option, and the
  // halves are joined without a space.
  const ordenes: Trozo[] = [
    ["dpkg --compare-", 50, 60, 10, "f"],
    ["versions v1 gt v2", 50, 48, 10, "f"],
    ["Compara dos versiones", 180, 54],
    ["ls", 50, 36, 10, "f"],
    ["Lista los ficheros", 180, 36],
  ];
  expect(leer(...ordenes)).toBe(
    "| dpkg --compare-versions v1 gt v2 | Compara dos versiones |\n| --- | --- |\n| ls | Lista los ficheros |",
  );
  // Only the "ls" row is left, and a single row is read as a sentence, not as a table.
  expect(leer(...ordenes.slice(3))).toBe("ls Lista los ficheros");
  // A path in the text letter, broken after its backslash, is joined the same way, with no space.
  // The slice starts at the explanation at 54, so the path takes the place of the order.
  const ruta: Trozo[] = [
    ["D:\\Apuntes\\", 50, 60],
    ["leeme.txt", 50, 48],
  ];
  expect(leer(...ruta, ...ordenes.slice(2))).toContain("| D:\\Apuntes\\leeme.txt | Compara dos versiones |");
  const rutas = [
    ["GET", "/alumnos", "200"],
    ["POST", "/alumnos", "201"],
  ].flatMap(([metodo, ruta, codigo], i): Trozo[] => [
    [metodo!, 50, 60 - 12 * i, 10, "f"],
    [ruta!, 120, 60 - 12 * i, 10, "f"],
    [codigo!, 220, 60 - 12 * i],
  ]);
  expect(leer(...rutas)).toBe("| GET | /alumnos | 200 |\n| --- | --- | --- |\n| POST | /alumnos | 201 |");
  // Una fila puede ir entera en letra de máquina.
  const enMaquina: Trozo[] = [
    ["hash", 50, 24, 10, "f"],
    ["typedef", 120, 24, 10, "f"],
    ["iid", 50, 12, 10, "f"],
    ["typedef", 120, 12, 10, "f"],
    ["in", 50, 0, 10, "f"],
    ["cualquier argumento", 120, 0],
  ];
  // The explanation in the text letter in the last row is what makes these lines a table. Without
  // that row, the four remaining pieces are a program, and "typedef" goes to column 14, from (120
  // - 50) / 5, which is ten spaces after "hash".
  expect(leer(...enMaquina)).toBe("| hash | typedef |\n| --- | --- |\n| iid | typedef |\n| in | cualquier argumento |");
  expect(leer(...enMaquina.slice(0, 4))).toContain("```\nhash          typedef\n");
  // Cabía al lado de la de encima, y no la sigue.
  const sinExplicar: Trozo[] = [
    ["†", 30, 24],
    ["cita", 50, 24, 10, "f"],
    ["libro", 50, 12, 10, "f"],
    ["†", 30, 0],
    ["lista", 50, 0, 10, "f"],
    ["Puede llevar su marca", 150, 0],
  ];
  // "libro" has neither a mark nor an explanation, and still gets its own row with empty cells;
  // joining it to "cita" would make one order out of two.
  expect(leer(...sinExplicar)).toContain("| † | cita |  |\n| --- | --- | --- |\n|  | libro |  |\n| † | lista | Puede");
  // One remark beside the middle line of a program is not enough for a table. The program stays
  // whole, and the remark comes out after it.
  const programa = ["begin", "x + y", "end"].map((texto, i): Trozo => [texto, 50, 60 - 12 * i, 10, "f"]);
  expect(leer(...programa, ["x más y", 180, 48])).toBe("```\nbegin\nx + y\nend\n```\n\nx más y");

  // The rows are all 12 apart, so the distance doesn't show that "fichero" continues the row
  // above. The text does: "Comprime y" has no full stop and the next explanation starts in lower
  // case, while the others end their sentence.
  const chuleta = [
    ["cd", "Cambia de carpeta."],
    ["ls", "Lista los ficheros."],
    ["gzip [-d]", "Comprime y"],
    ["fichero", "descomprime un fichero."],
    ["rm", "Borra un fichero."],
  ].flatMap(([orden, efecto], i): Trozo[] => [
    [orden!, 50, 60 - 12 * i],
    [efecto!, 180, 60 - 12 * i],
  ]);
  expect(leer(...chuleta)).toContain("| gzip [-d] fichero | Comprime y descomprime un fichero. |");
});

test("los números que cuentan los renglones en el margen no caen en medio del texto, y los de una tabla se quedan", () => {
  const frase = "El hidalgo de los de lanza en astillero sigue";
  const texto = Array.from({ length: 16 }, (_, i): Trozo => [frase, 50, 300 - 12 * i]);
  // Counts the lines left once the numbers are mixed in from top to bottom. With 16 lines of text,
  // 16 means that the numbers are gone, and 32 that the 16 of them are still there as lines of
  // their own.
  const quedan = (numeros: readonly Trozo[]) =>
    quitarNumerosDeRenglon(situar([...numeros, ...texto].toSorted((a, b) => b[2] - a[2]))).length;
  const numerar = (cada: number, tam: number, letra = ""): Trozo[] =>
    texto.flatMap(([, , y], i): Trozo[] => ((i + 1) % cada === 0 ? [[`${i + 1}${letra}`, 20, y, tam]] : []));
  // Numbers on each fifth line go even at the size of the text, and also with a letter behind
  // them. Numbers on each line go when they are small, but at size 10 they could be a column of a
  // table and they stay.
  expect(quedan(numerar(5, 10))).toBe(16);
  expect(quedan(numerar(5, 8, "R"))).toBe(16);
  expect(quedan(numerar(1, 5))).toBe(16);
  expect(quedan(numerar(1, 10))).toBe(32);
  // The numbers come before the text and run from 17 down to 1, so neither their place in the list
  // nor a rising order can be relied on. The 17 is beside the title, which has to stay.
  const conTitulo = situar([["Título", 50, 112], ["17", 20, 112, 5], ...numerar(1, 5).toReversed(), ...texto]);
  expect(quitarNumerosDeRenglon(conTitulo).map((linea) => linea.texto)).toEqual(["Título", ...Array(16).fill(frase)]);
  // These 25 numbers go 9 apart while the text goes 12 apart, so most don't fall at the height of
  // a line. They must be known by their own even step.
  const aSuPaso = Array.from({ length: 25 }, (_, i): Trozo => [`${i + 1}`, 20, 310 - 9 * i, 8]);
  expect(quedan(aSuPaso)).toBe(16);
});

test("el título de una tabla no es una de sus filas, y las cuentas de un programa no son una tabla", () => {
  const fila = (y: number, ...textos: readonly string[]) => textos.map((texto, i): Trozo => [texto, 50 + 70 * i, y]);
  // The title also comes in two pieces, but the second is at 95 and the columns of the table are
  // at 50, 120 and 190. Taken as a row, it would become the header in place of "Mes".
  const tabla: Trozo[] = [
    ["Tabla 2", 50, 60],
    ["Consumo", 95, 60],
    ...fila(48, "Mes", "Agua", "Luz"),
    ...fila(36, "Enero", "12", "30"),
  ];
  expect(leer(...tabla)).toBe("Tabla 2 Consumo\n\n| Mes | Agua | Luz |\n| --- | --- | --- |\n| Enero | 12 | 30 |");
  // From here on the columns line up as well as in the table above, but the equals signs and the
  // arrows show sums, assignments or fields. Only the layout would make tables of them.
  const formulas = [...fila(24, "x = y", "por 2", "(7)"), ...fila(12, "y = z", "por 3", "(8)")];
  expect(leer(...formulas)).toBe("x = y por 2 (7)\n\ny = z por 3 (8)");
  const programa = [...fila(48, "1", "k", "←", "0"), ...fila(36, "2", "b", "←", "1"), ...fila(24, "3", "c", "←", "k")];
  expect(leer(...programa)).not.toContain("|");
  const campos = [...fila(36, "nombre", "= texto"), ...fila(24, "precio", "= 12"), ...fila(12, "otro", "= grupo")];
  expect(leer(...campos)).toBe("nombre = texto\n\nprecio = 12\n\notro = grupo");
});

test("una tabla escrita en letra de máquina tiene sus celdas, y no es un renglón de código", () => {
  // The pieces share height, size and letter, and only 10 separates them: "-nosound" takes 40 and
  // ends at 90. What differs is the last value, 1 and 2, and situar must not merge them into one
  // line.
  const renglon = situar([
    ["-nosound", 50, 700, 10, "f", 1],
    ["Quita el sonido", 100, 700, 10, "f", 2],
  ]);
  expect(renglon.map(({ texto }) => texto)).toEqual(["-nosound", "Quita el sonido"]);
});

test("el índice de un libro no es código porque sus puntos ocupen todos lo mismo", () => {
  const indice = [
    ["Tema 1", 50, 700],
    [".".repeat(40), 90, 700, 10, "f"],
    ["12", 300, 700],
  ] as const;
  // The forty dots are in typewriter letter and are most of the line, which must not make it code.
  // They are cut down to four.
  expect(leer(...indice)).toBe("Tema 1 .... 12");
});

test("el hueco que una página web deja alrededor de una orden no la separa de su paréntesis ni de su punto", () => {
  // "git init" takes 36 at size 9 and ends at 151, but the parenthesis starts at 155. A gap of 4
  // would pass for a space elsewhere; next to closing punctuation after code it must not.
  const frase: Trozo[] = [
    ["Se crea (con", 50, 60],
    ["git init", 115, 60, 9, "f"],
    [") y se mira (", 155, 60],
    ["git log", 224, 60, 9, "f"],
    [").", 260, 60],
  ];
  expect(leer(...frase)).toBe("Se crea (con git init) y se mira (git log).");
  // The plural "s" is 3 away from the end of "#ifdef" and in another letter, and has to stick to
  // it. The slash likewise joins the two names without spaces.
  const plural: Trozo[] = [
    ["los", 50, 60],
    ["#ifdef", 68, 60, 9, "f"],
    ["s sobran con", 98, 60],
    ["load()", 163, 60, 9, "f"],
    ["/", 194, 60],
    ["loads()", 203, 60, 9, "f"],
  ];
  expect(leer(...plural)).toBe("los #ifdefs sobran con load()/loads()");
  // Aunque en su renglón no haya casi nada más, no es un programa.
  const casiSolas: Trozo[] = [
    ["latest", 50, 60, 9, "f"],
    [",", 80, 60],
    ["debian", 90, 60, 9, "f"],
    [".", 120, 60],
  ];
  expect(leer(...casiSolas)).toBe("latest, debian.");
  // Un punto solo es la carpeta en la que se está.
  const conPunto: Trozo[] = [
    ["si tienes", 50, 60],
    [".", 97.4, 60, 10, "f"],
    ["en el", 105, 60],
    ["PATH", 132.5, 60, 10, "f"],
    [".", 153, 60],
  ];
  // The two dots differ in their letter. The first is in typewriter letter, so it is a word and
  // keeps a space on each side; the last is in the text letter and closes the sentence.
  expect(leer(...conPunto)).toBe("si tienes . en el PATH.");
});

test("una dirección sola en su renglón no es un programa, aunque vaya en letra de máquina", () => {
  const pagina = (texto: string) => leer(["Está en la web:", 50, 60], [texto, 50, 36, 10, "f"]);
  // Addresses are kept as prose even when a short label goes before them. The "wget" line further
  // down has the same letter and position and does get its fence, because there the address is the
  // argument of an order.
  for (const direccion of ["https://debian.org/intro", "ana.gil@uni.es", "E-mail: ana.gil@uni.es"]) {
    expect(pagina(direccion)).toBe(`Está en la web:\n\n${direccion}`);
  }
  expect(pagina("wget https://debian.org/")).toContain("```\nwget");
  const enChino: Trozo[] = [
    ["https://debian.org/intro/articulos", 50, 36, 10, "f"],
    ["， 修改了", 220, 36],
  ];
  expect(leer(["Está en la web:", 50, 60], ...enChino)).not.toContain("```");
});

test("lo que le falta a una frase no es un programa", () => {
  const firma: Trozo[] = [
    ["void cifra (size_t largo, const char", 50, 36],
    ["*clave)", 100, 24, 10, "f"],
    ["Cifra lo que se le da, con la clave que tenga, y lo deja todo escrito", 80, 12],
  ];
  // The declaration starts in the text letter, so its last argument, in typewriter letter on the
  // next line, has to go back to it and not open a program. The pattern allows a backslash, since
  // Markdown may need the asterisk escaped.
  expect(leer(...firma)).toMatch(/^void cifra \(size_t largo, const char \\?\*clave\)/);
  const argumentos: Trozo[] = [
    ["Hay otra función que suaviza todos los datos", 50, 48],
    ["void suaviza(int largo, double* datos,", 50, 36, 10, "f"],
    ["double* salen);", 80, 24, 10, "f"],
    ["Los suaviza, y los deja donde se le diga", 80, 12],
  ];
  // Here both lines are in typewriter letter and form a program between two sentences. The second
  // starts 30 to the right, hence its six spaces.
  expect(leer(...argumentos)).toContain("\n\n```\nvoid suaviza(int largo, double* datos,\n      double* salen);\n```");
  // The number is 17 below the bullet, as far as the next bullet is from it. The equals sign left
  // open above is what claims it.
  const cuenta: Trozo[] = [
    ["• Se lee de abajo hacia arriba: 25 =", 50, 60],
    ["11001", 60, 43, 10, "f"],
    ["• Otro punto de la misma lista", 50, 26],
  ];
  expect(leer(...cuenta)).toBe("- Se lee de abajo hacia arriba: 25 = 11001\n- Otro punto de la misma lista");
});

test("una frase llena de nombres en letra de máquina no es un programa, ni lo que le falta a un punto numerado", () => {
  // The names take up most of the line, so the share of typewriter text would point to a program.
  // The sentence that starts before them and ends on the next line says otherwise.
  const opciones: Trozo[] = [
    ["Las letras que puede llevar son ", 50, 48],
    ["bookman, charter, gentium, libertine, palatino, times, utopia, newcent, zlmtt, kpfonts,", 200, 48, 10, "f"],
    ["y ninguna más.", 50, 36],
  ];
  expect(leer(...opciones)).not.toContain("```");
  // "papel={a5,b5}." is 12 below an item that breaks off at "como", and completes it. The two
  // orders after it are 28 lower and back at 20, outside the item, and make a program of their
  // own.
  const punto: Trozo[] = [
    ["2. Lo que lleva cualquiera de los que hay en la lista, como", 50, 100],
    ["papel={a5,b5}.", 62, 88, 10, "f"],
    ["\\nueva", 20, 60, 10, "f"],
    ["\\otra", 20, 48, 10, "f"],
  ];
  expect(leer(...punto)).toContain("como papel={a5,b5}.\n\n```\n\\nueva\n\\otra\n```");
});

test("las fórmulas que salen de un programa, a su lado, no lo parten ni hacen con él una tabla", () => {
  const programa: Trozo[] = ["\\par", "\\pon{1, 2}", "\\pon[D]{1, 2}", "\\fin"].flatMap((orden, i): Trozo[] => [
    [`${i + 1}`, 40, 100 - 12 * i, 6],
    [orden, 50, 100 - 12 * i, 10, "f"],
  ]);
  // The formulas are never at the height of a program line: the lines are at 100, 88, 76 and 64,
  // and these are placed at 74, 98 or 66. They are 2 away from one, too near to be a line in
  // between.
  const salen = (y: number): Trozo[] => [
    ["(1; 2)", 200, y],
    ["(1 0; 0 2)", 250, y],
  ];
  const entero = "```\n1  \\par\n2  \\pon{1, 2}\n3  \\pon[D]{1, 2}\n4  \\fin\n```";
  expect(leer(...programa, ...salen(74))).toContain(entero);
  expect(leer(...programa, ...salen(98), ...salen(66))).toContain(entero);
  // Con el número en su misma letra, y una lista que va a otro paso.
  const ordenes = [
    "\\empieza{lista}",
    "    \\punto uno",
    "    \\punto dos",
    "    \\punto tres",
    "    \\punto",
    "\\acaba",
  ];
  // The number is now part of the same piece as the order, and the bullets beside it go 13.6 apart
  // against 12. The heights drift from one line to the next, and the listing must still come out
  // exactly as written.
  const lista = ordenes.map((orden, i): Trozo => [`${i + 1}  ${orden}`, 74, 561.5 - 12 * i, 10, "f"]);
  const puntos = ["• uno;", "• dos;", "• tres; y", "• cuatro."].map((punto, i): Trozo => [
    punto,
    350,
    552 - 13.6 * i,
    10.9,
  ]);
  expect(leer(...lista, ...puntos)).toContain(`\`\`\`\n${lista.map(([texto]) => texto).join("\n")}\n\`\`\``);
});

test("una nota a la derecha, algo más abajo que el final de un programa, no lo explica", () => {
  const programa: Trozo[] = ["@book{uno,", "  year = {2012},", "  pages = {41-87}}"].map((renglon, i) => [
    renglon,
    50,
    100 - 9.5 * i,
    8,
    "f",
  ]);
  // The last line of the program is at 81 and the note at 73, so it is 8 lower, close to the 9.5
  // between lines. It must be a paragraph after the program, not a cell beside its last line.
  expect(leer(...programa, ["RX", 400, 73])).toBe("```\n@book{uno,\n  year = {2012},\n  pages = {41-87}}\n```\n\nRX");
});

test("el programa que va a la derecha de su dibujo no se junta con el de debajo, que vuelve al margen", () => {
  // From "\fin" to "\ejemplo" there is 13, hardly more than the 12 inside each program, so the
  // distance alone would join them. The jump from 300 back to 50 and the change of size separate
  // them.
  const programas: Trozo[] = [
    ["\\pinta{a}", 300, 100, 9, "f"],
    ["\\fin", 300, 88, 9, "f"],
    ["\\ejemplo", 50, 75, 10, "f"],
    ["\\otro", 50, 63, 10, "f"],
  ];
  expect(leer(...programas)).toBe("```\n\\pinta{a}\n\\fin\n```\n\n```\n\\ejemplo\n\\otro\n```");
  // El nombre de unas columnas puede ir lejos del margen, y es de la misma salida.
  const salida: Trozo[] = [
    ["Media", 300, 100, 10, "f"],
    ["altura", 50, 88, 10, "f"],
    ["1.75", 300, 88, 10, "f"],
  ];
  // Two fences are one block. The first line starts at 300 as in the case above, but the next one
  // has a value at 300 too, which makes "Media" the heading of a column in the same output.
  expect(leer(...salida).match(/```/g)).toHaveLength(2);
});

test("un ejemplo de un solo renglón, con algo más de hueco que una frase, no sigue la que llega hasta el margen", () => {
  // The prose goes 12 apart, and the gap given here is used both above and below the order. The
  // sentence runs on after it, so the text gives no sign of a break.
  const frase = (hueco: number, orden: string, x = 80): Trozo[] => [
    ["La forma de cada figura, que sólo ayuda a pintarla antes, es una", 50, 100],
    ["de las dos que hay, y se dice con el nombre de una constante del", 50, 88],
    ["programa o con su número, que se puede ver con la orden siguiente", 50, 76],
    [orden, x, 76 - hueco, 10, "f"],
    ["si no son de las que se pintan sin decir nada, porque entonces no", 50, 76 - 2 * hueco],
    ["hace falta", 50, 64 - 2 * hueco],
  ];
  const orden = "figuras --todas --con-numero";
  const larga = `${orden} --con-nombre --sin-color --en-ingles`;
  const ejemplo = (suya: string) => `orden siguiente\n\n\`\`\`\n${suya}\n\`\`\`\n\nsi no son`;
  // At 14.7 the order is set apart, whether short or as long as a line of prose. At 12, the same
  // distance as the prose, it is read as the next words of the sentence.
  expect(leer(...frase(14.7, orden))).toContain(ejemplo(orden));
  expect(leer(...frase(14.7, larga, 65))).toContain(ejemplo(larga));
  expect(leer(...frase(12, orden))).toContain(`orden siguiente ${orden}`);
});

test("lo que sale de un programa, con su flecha, y su comentario en la letra del texto son del programa", () => {
  const programa: Trozo[] = [
    ["(suma 12 9)", 50, 100, 10, "f"],
    ["⇒", 50, 88],
    ["21", 65, 88, 10, "f"],
    ["ci -l f.c", 50, 76, 10, "f"],
    ["#", 130, 76, 10, "f"],
    ["guarda y sigue", 140, 76],
    ["ci -u f.c", 50, 64, 10, "f"],
    ["#", 130, 64, 10, "f"],
    ["guarda y acaba", 140, 64],
  ];
  // "#" is at 130, column 16, and "ci -l f.c" has nine characters, so seven spaces go between
  // them. The words after "#" are in the text letter and must stay inside the fence, as must the
  // arrow.
  const comentario = (queHace: string) => `       # guarda y ${queHace}`;
  expect(leer(...programa)).toBe(
    ["```", "(suma 12 9)", "⇒  21", `ci -l f.c${comentario("sigue")}`, `ci -u f.c${comentario("acaba")}`, "```"].join(
      "\n",
    ),
  );
});

test("un renglón numerado es un programa aunque vaya solo", () => {
  const suelto: Trozo[] = [
    ["Lo último es cerrar el diccionario.", 60, 36],
    ["304", 50, 24, 6],
    ["clear end", 65, 24, 10, "f"],
  ];
  // A single typewriter line under a sentence could be its continuation. The small number to its
  // left is what marks it as code, and it is kept inside the fence.
  expect(leer(...suelto)).toBe("Lo último es cerrar el diccionario.\n\n```\n304  clear end\n```");
});

test("el programa numerado que hay debajo de una frase no se queda con su final, ni un apartado es un programa", () => {
  // The sentence ends on a line made mostly of code, 12 above the first numbered line, the same
  // distance as within the program. The order "*a = 1;" is 1.8 lower than its number and still
  // shares its line; being 10 to the right at 4.5 a character, it gets two more spaces.
  const ordenes: Trozo[] = [
    ["Las tablas son", 60, 60],
    ["socio(dni, nombre,", 140, 60, 10, "f"],
    ["alta)", 50, 48, 10, "f"],
    ["y", 80, 48],
    ["libro(isbn).", 90, 48, 10, "f"],
    ["1", 40, 36, 6],
    ["int f(int *a) {", 50, 36, 9, "f"],
    ["2", 40, 24, 6],
    ["*a = 1;", 60, 22.2, 9, "f"],
    ["3", 40, 12, 6],
    ["}", 50, 12, 9, "f"],
    ["a) ¿Es", 40, -20],
    ["int main(void)", 75, -20, 10, "f"],
  ];
  expect(leer(...ordenes)).toBe(
    "Las tablas son socio(dni, nombre, alta) y libro(isbn).\n\n```\n1  int f(int *a) {\n2    *a = 1;\n3  }\n```\n\n" +
      "a) ¿Es int main(void)",
  );
});

test("el apartado que se llama como una función no es el final del programa de encima", () => {
  const salida = (numero: string): Trozo[] => [
    ["> str(dna)", 50, 100, 10, "f"],
    ["$ cex: num 1", 50, 88, 10, "f"],
    ["3.2", 50, 64, 12, numero],
    ["comparison", 80, 64, 12, "f"],
    ["Se comparan dos.", 50, 46],
  ];
  // The map gives size 12 the heading level 2, but size is not enough. With the number in the text
  // letter the line is a heading; with number and name both in typewriter letter it is the end of
  // the program above.
  const conTitulos = (numero: string) => paginaPdfAMarkdown(situar(salida(numero)), new Map([[12, 2]]), null).markdown;
  expect(conTitulos("")).toBe("```\n> str(dna)\n$ cex: num 1\n```\n\n## 3.2  comparison\n\nSe comparan dos.");
  expect(conTitulos("f")).toContain("3.2  comparison\n```");
});

test("la primera orden de una lista no sigue en el título que lleva encima, aunque sea más largo que ella", () => {
  const ordenes = ["", "8", "16"].map((bits) => `probar_que_son_iguales_en_hex${bits}(a, b)`);
  const titulo = "Números enteros sin signo, escritos en hexadecimal";
  const lista = ordenes.map((orden, i): Trozo => [orden, 50, 88 - 12 * i, 10, "f"]);
  // The title is exactly one line step above the first order and longer than it, so neither the
  // distance nor the room to the right separates them. The bold letter has to.
  expect(leer([titulo, 50, 100, 10, "negrita"], ...lista)).toContain(`${titulo}\n\n\`\`\`\n${ordenes.join("\n")}`);
});

test("un programa en letra de título, a lo alto de una página, no pierde su primer renglón", () => {
  const renglones = ["Fx = F·cos(a)", "Fy = F·sin(a)", "return (Fx, Fy)"];
  // Size 16 is a heading level in the map, and the first line is at the top of the page, where a
  // title would be. The three lines must still stay together as code.
  const lineas = situar([
    ...renglones.map((texto, i): Trozo => [texto, 50, 100 - 20 * i, 16, "f"]),
    ["Así se descompone.", 50, 20],
  ]);
  expect(paginaPdfAMarkdown(lineas, new Map([[16, 2]]), null).markdown).toBe(
    `\`\`\`\n${renglones.join("\n")}\n\`\`\`\n\nAsí se descompone.`,
  );
});

test("un programa metido en los puntos de una lista conserva sus renglones y sus sangrías, y una lista de órdenes sigue siéndolo", () => {
  // Rows are 14 apart, and an empty bullet or an empty text leaves that piece out. The first line
  // only sets the margin, and the replace takes it off again, so the comparisons see just the
  // list.
  const enPuntos = (...renglones: readonly (readonly [punto: string, texto: string, x: number])[]) =>
    leer(
      ["El texto de encima llega hasta el borde derecho de la página", 50, 100],
      ...renglones.flatMap(([punto, texto, x], i): Trozo[] => [
        ...(punto ? [[punto, 50, 60 - 14 * i] as const] : []),
        ...(texto ? [[texto, x, 60 - 14 * i, 10, "f"] as const] : []),
      ]),
    ).replace(/^.*\n\n/, "");
  // The bullets disappear because the lines between them are code, with "return a" 20 to the right
  // for four spaces. The third bullet has no text and stands for a blank line.
  expect(enPuntos(["•", "def f(a):", 60], ["•", "return a", 80], ["•", "", 0], ["•", "f(2)", 60])).toBe(
    "```\ndef f(a):\n    return a\n\nf(2)\n```",
  );
  // The second line has no bullet, so the first bullet doesn't mark one order for each item, and
  // the two lines are a program. When each order has its own bullet, as below, the list is kept.
  expect(enPuntos(["•", "leer :: CPU", 60], ["", "abrir :: CPU", 60])).toBe("```\nleer :: CPU\nabrir :: CPU\n```");
  expect(enPuntos(["•", "git add", 60], ["•", "git commit", 60])).toBe("- git add\n- git commit");
  expect(enPuntos(["▶", "git add", 60], ["▶", "git commit", 60])).toBe("- git add\n- git commit");
  // El punto que se enseña, lejos del programa que lo sigue, no es suyo.
  expect(leer(["•", 50, 100], ["⋄", 60, 88], ["\\puntos \\guiones", 50, 58, 10, "f"])).toContain("⋄");
  // Two different signs are not the bullets of one list: they are shown for their own sake and
  // must not be turned into hyphens.
  expect(enPuntos(["▶", "\\flecha", 75], ["◁", "\\otra", 75])).toContain("▶ ");
});

test("lo que se define en la letra del texto no sigue en el renglón de su «:=», si allí cabía", () => {
  // The first line reaches the margin, and the one ending in ":=" stops well before it. What
  // follows would have fitted there, so it is a new line of the definition and not a wrapped one.
  const leido = leer(
    ["En este lenguaje, las funciones se escriben por partes, y cada una dice qué da:", 50, 124],
    ["Equations igual {A B : tipo} (n m : lista (A × B)) : bool × bool :=", 60, 100],
    ["igual cero cero := cierto.", 60, 88],
  );
  expect(leido).toContain(":=\n\nigual cero");
});

test("el nombre de una opción, entre comillas del texto, no es un programa, y va en su renglón, como su otro nombre", () => {
  // The closing quote is placed right where the name ends, at 5 for each character. The quotes are
  // in the text letter, and they are what shows that the typewriter name belongs to prose.
  const opcion = (nombre: string, y: number): Trozo[] => [
    ["‘", 50, y],
    [nombre, 55, y, 10, "f"],
    ["’", 55 + 5 * nombre.length, y],
  ];
  const explicacion: Trozo[] = [
    ["Borra lo que se le diga, y también lo que", 110, 76],
    ["lleve dentro.", 110, 64],
  ];
  expect(leer(...opcion("-b", 100), ...opcion("--borrar=fichero", 88), ...explicacion).split("\n\n")).toEqual([
    "‘-b’",
    "‘--borrar=fichero’",
    "Borra lo que se le diga, y también lo que lleve dentro.",
  ]);
  // The curly quote here is inside the typewriter piece, so it is a typed character and becomes a
  // plain backtick, unlike the quotes around the name.
  expect(leer(...opcion("[_‘a-z{]", 100))).toContain("[_`a-z{]");
});

test("lo que explica en otra letra un programa de Fortran, detrás de «!», no lo parte, aunque vaya algo más afuera", () => {
  // The "!" signs are 10.5 to the left of the orders, and the words after them are in the text
  // letter at two different positions. Neither the outdent nor the change of letter may cut the
  // program in three.
  const programa: Trozo[] = [
    ["n = cuantos(datos)", 60.5, 112, 10, "f"],
    ["!", 50, 100, 10, "f"],
    ["se reserva sitio para todos los datos", 70, 100],
    ["call reserva(n)", 60.5, 88, 10, "f"],
    ["!", 50, 76, 10, "f"],
    ["y se libera al acabar de usarlos", 60, 76],
    ["call libera(n)", 60.5, 64, 10, "f"],
  ];
  expect(marcarProgramas(situar(programa)).map(({ texto, paso }) => [texto, paso !== null])).toEqual([
    ["n = cuantos(datos)", true],
    ["! se reserva sitio para todos los datos", true],
    ["call reserva(n)", true],
    ["! y se libera al acabar de usarlos", true],
    ["call libera(n)", true],
  ]);
  const signos: Trozo[] = [
    ["!", 50, 100, 10, "f"],
    ["niega", 70, 100],
    ["&&", 50, 88, 10, "f"],
    ["une", 75, 88],
  ];
  // "!" is followed by an explanation here as well, but "&&" is explained in the same way, so this
  // is a list of signs. The four pieces remain separate, with no comment joined to its sign.
  expect(marcarProgramas(situar(signos)).map(({ texto }) => texto)).toEqual(["!", "niega", "&&", "une"]);
});

test("lo que explica cada renglón de un programa detrás de él, en la letra del texto, no lo parte, y una frase que empieza por una orden no es suya", () => {
  // The remarks don't share a column: each starts 5 after its code ends, at 115 behind twelve
  // characters and at 155 behind eighteen. One of the three lines has none.
  const programa: Trozo[] = [
    ["type flujo =", 50, 100, 10, "f"],
    ["Sus datos, en memoria o en el fichero", 115, 100],
    ["| Leido of bytes", 60, 88, 10, "f"],
    ["| Pendiente of int", 60, 76, 10, "f"],
    ["Dónde empieza", 155, 76],
  ];
  const enPrograma = (...trozos: readonly Trozo[]) => marcarProgramas(situar(trozos)).map(({ paso }) => paso !== null);
  expect(enPrograma(...programa)).toEqual([true, true, true]);
  // Adding a sentence in the text letter right below changes the reading of the lines above it.
  // Those that mix both letters are no longer program, and only the one wholly in typewriter
  // letter still is.
  expect(enPrograma(...programa, ["y así se leen los demás ficheros.", 50, 64])).toEqual([false, true, false, false]);
});

test("los signos de una fórmula y la orden que escribe cada uno son una tabla, y no un programa", () => {
  const signos = ["→", "∈", "∪"].flatMap((signo, i): Trozo[] => [
    [signo, 50, 100 - 12 * i],
    [`\\signo${"abc"[i]}`, 90, 100 - 12 * i, 10, "f"],
  ]);
  // Each order is different and is paired with a sign in the text letter at the same height. Two
  // even columns of that kind give rows, although one column is pure code.
  expect(leer(...signos)).toBe("| → | \\signoa |\n| --- | --- |\n| ∈ | \\signob |\n| ∪ | \\signoc |");
});

test("el círculo pequeño que explica la orden que lo escribe es un «°», y no el punto de una lista", () => {
  // The circle is small, 3.6 above the line, and next to the order that writes it, so it is read
  // as a degree sign. Level with the line and beside another order, it must not be.
  expect(leer(["◦", 50, 103.6, 7], ["^{\\circ}", 70, 100, 10, "f"])).toMatch(/° +\^\{/);
  expect(leer(["◦", 50, 100, 7], ["\\lista", 70, 100, 10, "f"])).not.toContain("°");
});
