/*
 * Exercises the marking of program and algorithm lines among the lines of a PDF page. Input is
 * built in two ways: leer lays plain strings on a regular grid, all in the letter of the text, and
 * situar places trozos at explicit positions, sizes and letters. The lines go through
 * marcarProgramas or marcarNumerados, and the checks look either at paso, which is null outside a
 * program and a column width inside one, or at the Markdown that paginaPdfAMarkdown writes. Many
 * tests pair a program with a lookalike that must stay prose, a list or a table, so loosening a
 * pattern tends to break the second half.
 */
import { expect, test } from "vitest";
import { marcarNumerados } from "./algoritmos.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { leer as leerPagina, situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { marcarProgramas } from "./programas.ts";

/**
 * The result has already been through marcarProgramas, so a test that wants unmarked lines has to
 * clear paso again.
 */
const leer = (...textos: readonly string[]): readonly LineaDePdf[] =>
  marcarProgramas(
    textos.map((escrito, i) => {
      const texto = escrito.trimStart();
      // Leading spaces become distance, 2.8 for each, while every letter is 5 wide: four spaces
      // put a line at 61.2. Lines are 12 apart, well within the 26 that vanSeguidas allows for
      // size 10.
      const x = 50 + 2.8 * (escrito.length - texto.length);
      return { texto, tam: 10, x, fin: x + 5 * texto.length, y: 700 - 12 * i, alLado: false, paso: null };
    }),
  );
const sonDeProgramaEn = (...textos: readonly string[]) => leer(...textos).map(({ paso }) => paso !== null);

test("un programa pegado en la letra del texto se reconoce, y lo que tiene alrededor no es suyo", () => {
  const lineas = leer(
    "La función suma dos números que se le dan:",
    "Ejemplo:",
    "def suma(a, b):",
    "    # Devuelve la suma de los dos números que recibe",
    "    return (a + b)",
    "print(suma(1, 2))",
    "Y con esto se termina el ejercicio de hoy.",
  );
  // The two lines on top are dropped as a label or a sentence before the run is judged, and the
  // last one ends it because it closes with a full stop. The long comment survives because FRASE
  // exempts what starts with «#» from its rule of four words in a row.
  expect(lineas.map(({ paso }) => paso !== null)).toEqual([false, false, true, true, true, true, false]);
  // Dividing the distance from the margin by paso gives the column, so this also proves that paso
  // is the width of one typed space: 11.2 / 2.8 = 4.
  expect(lineas.slice(2, 6).map(({ x, paso }) => Math.round((x - 50) / paso!))).toEqual([0, 4, 4, 0]);
});

test("el renglón que encabeza un programa es suyo si lo que le faltaba va más adentro y lo demás empieza donde él", () => {
  const cuerpo = ["suma(nada, n) := {", "suma(uno, n) := siguiente(n);", "}"];
  // A heading is taken in when the next line goes in by more than half a letter size, 61.2 against
  // 55, and the one after returns to the heading's own x. In the second case the line right below
  // starts at 50 too, so the heading stays out.
  expect(sonDeProgramaEn("Equations suma (n : nat) : nat", "    by wf(n);", ...cuerpo)).not.toContain(false);
  expect(sonDeProgramaEn("Ejemplo (de sumas)", ...cuerpo)).toEqual([false, true, true, true]);
});

test("la función que un programa define en negrita es su primer renglón, y el título que lleva encima, no", () => {
  // Gives the index of the first marked line: 0 if the bold title was taken as part of the
  // program, 1 if it was left above it. Position is the same for both titles, so only their
  // wording can decide.
  const empiezaEn = (titulo: string) => {
    const programa: Trozo[] = [
      [titulo, 50, 100, 10, "negrita"],
      ["return 3 * r", 70, 88, 10, "f"],
      ["print(area(2))", 50, 76, 10, "f"],
    ];
    return marcarProgramas(situar(programa)).findIndex(({ paso }) => paso);
  };
  expect([empiezaEn("def area(r):"), empiezaEn("Programa 1")]).toEqual([0, 1]);
});

test("lo que explica cada renglón de un programa, detrás de «//», no lo parte", () => {
  const programa = [
    "if (abrir(antena) < 0) //mira si se ha podido abrir la antena",
    "    error();",
    "for (int i = 0; i < n; i++) //pasa por cada una de las que hay",
    "    escribir(i);",
  ];
  // «mira si se ha» and «pasa por cada una» are four words in a row, which FRASE would take for
  // prose if the explanation counted as part of the line.
  expect(sonDeProgramaEn(...programa)).not.toContain(false);
  const deDatos = [
    "for (int i = 0; i < n; ++i)",
    "{",
    "    antena[i].canal = i; //el que le toca",
    "    antena[i].tam = 1024 * 8; //lo que cabe en ella",
    "    antena[i].retraso = 0.5; //algo intermedio",
    "}",
  ];
  // Here the lone braces and the assignments must hold together although three lines in the middle
  // end in words and not in a semicolon.
  expect(sonDeProgramaEn(...deDatos)).not.toContain(false);
});

test("el nombre de cada elemento de una lista de R, con sus comillas en otra letra, no parte lo que sale", () => {
  const salida = situar([
    ["List of length 2:", 50, 90, 10, "f"],
    ["$`1`", 50, 78],
    ["Range with 3", 50, 66, 10, "f"],
    ["$`2`", 50, 42],
  ]);
  // «$`2`» lies 24 below the previous line, more than the usual two letter sizes, 20. conSusLlaves
  // lets these names be up to four sizes away, 40, because R prints a blank line before them.
  expect(marcarProgramas(salida).map(({ paso }) => paso !== null)).toEqual([true, true, true, true]);
});

test("lo que se teclea en un terminal es un programa, aunque sólo sean dos órdenes", () => {
  // Two lines are below RENGLONES, so they pass only because each one matches DE_TERMINAL.
  expect(sonDeProgramaEn("shell$ gunzip −c lam.tar.gz", "shell$ cd lam")).toEqual([true, true]);
  expect(sonDeProgramaEn("shell% make all", "shell% make install")).toEqual([true, true]);
  // The two middle lines carry no prompt of their own: they continue the order that ends in a
  // backslash, and must not split it from the next prompt.
  expect(sonDeProgramaEn("ana@casa:~# ip link \\", "  set br0 \\", "  up", "ana@casa:~# ip route")).not.toContain(
    false,
  );
  expect(sonDeProgramaEn("$ 500 al mes", "$ 300 al año")).toEqual([false, false]);
});

test("lo que se ajusta en un fichero conserva sus renglones, y no se queda con el título del ejemplo siguiente", () => {
  const ajustes = ['NAME="Fedora Linux"', "ID=fedora", "VERSION_ID=32"];
  // «Example 2. » has the shape of a numbered caption, a capitalised word and a number, which
  // FRASE rejects; that closes the run after the three settings.
  expect(sonDeProgramaEn(...ajustes, "Example 2. Otro fichero")).toEqual([true, true, true, false]);
  expect(sonDeProgramaEn("ExecStart=/bin/sh", "ExecStop=/bin/kill", "Type=simple")).not.toContain(false);
  // Lengths, gas quantities, molar masses and prices share the name and value shape of a setting,
  // and «Pan:2$ la» even resembles a prompt. None may be marked.
  for (const datos of [
    ["AB=3", "BC=4", "AC=5"],
    ["V_1=2 L", "P_1=1 atm", "T_1=300 K"],
    ["NaCl=58 g/mol", "LiCl=42 g/mol"],
    ["Pan:2$ la barra", "Leche:1$ el litro"],
  ]) {
    expect(sonDeProgramaEn(...datos)).not.toContain(true);
  }
  // Two settings are one short of the minimum, and the prose below must not serve as the third
  // just because it mentions «URL=x».
  expect(sonDeProgramaEn("URL_BASE=/una", "URL_BASE=/otra", "To copy to a disk, use URL=x. To")).not.toContain(true);
});

test("lo que va debajo de una orden con su comentario no sigue en él, aunque no se sepa que es un programa", () => {
  // Two lines are too few to be marked as a program, so these go through the reading of ordinary
  // paragraphs, where a line may be joined to the one above. What is tested is whether the lower
  // line looks like code, which keeps it apart, or like the rest of the comment, which joins it.
  const suelto = (debajo: string) => leerPagina(["canal := 3; // el primero", 50, 24], [debajo, 50, 12]);
  expect(suelto("tam := 8; // en letras")).toBe("canal := 3; // el primero\n\ntam := 8; // en letras");
  expect(suelto("que quede libre")).toBe("canal := 3; // el primero que quede libre");
  const ajuste = (debajo: string) => leerPagina(["#El puerto en el que se escucha", 50, 24], [debajo, 50, 12]);
  expect(ajuste("red.puerto = 80")).toBe("\\#El puerto en el que se escucha\n\nred.puerto = 80");
  expect(ajuste("a quien llame (si lo hay)")).toMatch(/escucha a quien/);
});

test("uno de Pascal, con sus renglones separados, no se parte, ni se queda con el final de la frase ni con el punto de otra", () => {
  const programa = [
    "procedure TFicha.Lee(const Cual: String; var Valor: Variant",
    ");",
    "begin",
    "    if Cual = 'uno' then",
    "        Valor := Celdas[1, Fila];",
    "",
    "    if Cual = 'dos' then",
    "        Valor := Celdas[2, Fila];",
    "end;",
  ];
  // The empty string takes up a row before being filtered out, so a gap of 24 stays in its place.
  const lineas = leer("de la siguiente manera:", ...programa, "‐").filter(({ texto }) => texto);
  // Clearing paso makes the second pass decide from scratch. Stretched by 1.4, lines are 16.8
  // apart and the blank one leaves 33.6: too much for vanSeguidas, which stops at 26, but within
  // the 50 that conSusPedazos bridges.
  const separadas = marcarProgramas(lineas.map((linea) => ({ ...linea, paso: null, y: 1.4 * linea.y })));
  // Eight marks, not nine, because the blank row of the listing was filtered out.
  expect(separadas.map(({ paso }) => paso !== null)).toEqual([false, ...Array<boolean>(8).fill(true), false]);
});

test("lo que va entre las llaves de un tipo es un programa, aunque sólo sean sus partes", () => {
  const partes = ["    Opciones pedidas;", "    Lista hermanos;", "    Nombre suyo;", "    Nombre otro;"];
  expect(sonDeProgramaEn("struct Persona {", ...partes, "};")).not.toContain(false);
  // Without the opening and closing lines, the same parts are just pairs of words, so it is the
  // braces that decide.
  expect(sonDeProgramaEn(...partes)).not.toContain(true);
});

test("las etiquetas de una página web son un programa", () => {
  const web = ["<ul class='menu'>", "  <li>Inicio</li>", "  <li>- Contacto</li>", "</ul>"];
  expect(sonDeProgramaEn("El menú es así:", ...web)).toEqual([false, true, true, true, true]);
});

test("un algoritmo de LaTeX sin números conserva su sangría, y no se queda con el final de la frase ni con el pie", () => {
  const algoritmo = ["r ← a mod b", "while r ≠ 0 do", "    if b > 3 then", "        a ← b", "    end", "end"];
  // «o el divisor» starts at 72.4, more than a letter size to the right of the next line, so
  // empiezaDentro leaves it to the sentence above. The caption at the end is stopped by FRASE,
  // like any capitalised word followed by a number.
  const lineas = leer("Output: el mayor de los dos,", "        o el divisor", ...algoritmo, "Algorithm 1: Euclides");
  const sangrias = lineas.map(({ x, paso }) => (paso ? Math.round((x - 50) / paso) : "no"));
  expect(sangrias.join(" ")).toBe("no no 0 0 4 8 4 0 no");
});

test("un programa de Python, uno de PSeInt y una consulta se reconocen en la letra del texto", () => {
  const programas = [
    ["while True:", "    op = input()", "    if op == 0:", "        break", "    otra()"],
    ["Algoritmo Mayor", "    Leer a, b", "    Si a > b Entonces", "        Escribir a", "    FinSi", "FinAlgoritmo"],
    ["SELECT nombre", "FROM alumnos", "WHERE nota >= 5", "ORDER BY nombre"],
  ];
  // The first result belongs to the sentence that introduces the program, and is cut off before
  // checking.
  for (const programa of programas) expect(sonDeProgramaEn("Se hace así:", ...programa).slice(1)).not.toContain(false);
  // «Proceso» also opens a PSeInt program, and indentation below it is not enough to make one.
  expect(sonDeProgramaEn("Proceso digestivo", "    Boca", "    Estómago", "    Intestino")).not.toContain(true);
  // «with» and the final colon look like Python, but a line of plain lowercase words ending in a
  // colon counts as a label. Once it is set aside, two assignments remain, and two lines are
  // enough only for calls or a terminal.
  expect(sonDeProgramaEn("with the following formula:", "    x = 2", "    y = 3")).not.toContain(true);
});

test("en un programa con los iguales uno debajo de otro, cada renglón está entero, y con las comillas que se teclearon", () => {
  // Each row comes in two pieces, the name at 70 and the rest at 120, which conSusIguales joins on
  // trial before anything is judged.
  const alineados = (y: number): Trozo[] => [
    ["precio", 70, y],
    ["= Real", 120, y],
    ["vista", 70, y - 12],
    ["= Vista(‘precio’)", 120, y - 12],
  ];
  const escrito = (...trozos: readonly Trozo[]) =>
    paginaPdfAMarkdown(marcarProgramas(situar(trozos)), new Map(), null).markdown;
  // Besides joining the columns, this checks that the curly quotes a word processor puts in come
  // out straight again.
  expect(escrito(["class Camara(Cosa):", 50, 100], ...alineados(88))).toBe(
    "```\nclass Camara(Cosa):\n    precio = Real\n    vista = Vista('precio')\n```",
  );
  // Los datos de un problema no son un programa.
  expect(escrito(...alineados(88))).toBe(leerPagina(...alineados(88)));
  const declarados: Trozo[] = [
    ["int", 70, 88],
    ["edad; // en años", 120, 88],
    ["Fecha", 70, 76],
    ["nace;", 120, 76],
  ];
  // The same joining for declarations: a type on the left and, on the right, a name with its
  // semicolon, which may carry a comment behind it.
  expect(escrito(["struct Gato {", 50, 100], ...declarados, ["};", 50, 64])).toBe(
    "```\nstruct Gato {\n    int edad; // en años\n    Fecha nace;\n};\n```",
  );
  // Debajo de una cabecera son las filas de una tabla.
  const filas = [
    ["Tipo", "Ejemplo"],
    ["int", "edad;"],
    ["char", "letra;"],
    ["float", "nota = 7.5;"],
  ];
  const tabla = filas.flatMap(([uno = "", dos = ""], i): Trozo[] => [
    [uno, 50, 100 - 12 * i],
    [dos, 120, 100 - 12 * i],
  ]);
  // «Ejemplo», beside «Tipo», is made only of letters, so it switches enTabla on. «int» looks like
  // a type and does not switch it off, so «edad;» is never joined to it and the columns reach the
  // table reader intact.
  expect(escrito(...tabla)).toBe(leerPagina(...tabla));
  // Lo que no es de un programa no impide que lo sea lo que tiene al lado.
  const programa = ["if (a > b) {", "    sigue(a);", "}"].map((texto, i): Trozo => [texto, 50, 136 - 12 * i]);
  const datos = ["masa", "fuerza", "tiempo", "volumen", "altura"].flatMap((nombre, i): Trozo[] => [
    [nombre, 50, 100 - 12 * i],
    [`x${i} = ${i}`, 120, 100 - 12 * i],
  ]);
  // «masa» and «x0 = 0» are joined on trial as if they were a declaration. Rows left unmarked are
  // split back into their pieces, and since the list has then grown, marcarProgramas marks once
  // more, which gives the three lines above a chance without those rows.
  expect(escrito(...programa, ...datos)).toMatch(/^```\nif \(a > b\) \{\n.*\n\}\n```/);
});

test("en un programa de R, los comentarios, los datos y lo que hay tras un renglón en blanco son suyos", () => {
  const programa = [
    "# Guarda las notas de cada uno de los alumnos de la clase",
    "notas <- data.frame(",
    '    nombre = c("Ana", "Luis"),',
    "    nota = c(7, 9)",
    ")",
    "print(notas) # las enseña todas en una tabla",
  ];
  expect(sonDeProgramaEn(...programa)).not.toContain(false);
  const [linea] = leer("media = suma / 2");
  // The six lines end at y 640. The copy at 600 is 40 away, under the limit of five letter sizes,
  // 50, and joins the program; the one at 500 is 100 further down and does not.
  const trasHueco = marcarProgramas([...leer(...programa), { ...linea!, y: 600 }, { ...linea!, y: 500 }]);
  expect(trasHueco.slice(-2).map(({ paso }) => paso !== null)).toEqual([true, false]);
});

test("un paso de un algoritmo sin números puede ser una frase", () => {
  const algoritmo = ["mientras quede alguno hacer", "    sacar de la cola el primero", "    marcar sus vecinos", "fin"];
  // «sacar de la cola el primero» has four words in a row, the shape of a sentence, yet it is a
  // step because it lies between «mientras» and «fin». After «fin» that protection ends, even for
  // an indented line.
  expect(sonDeProgramaEn(...algoritmo, "Para quien no lo sepa:", "    es un recorrido")).toEqual([
    ...algoritmo.map(() => true),
    false,
    false,
  ]);
});

test("los comentarios que un algoritmo lleva a la derecha van con el renglón que explican", () => {
  // The notes at x 200 share their y with a step. They have to be attached before the lines are
  // judged, or they would stand between one step and the next.
  const lineas = marcarProgramas(
    situar([
      ["if i > m then", 50, 36],
      ["▷ aquí ya no hay nada que sumar", 200, 36],
      ["return ∞", 60, 24],
      ["else", 50, 12],
      ["▷ caso general", 200, 12],
      ["s ← s + c(i)", 60, 0],
    ]),
  );
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown).toBe(
    "```\nif i > m then  ▷ aquí ya no hay nada que sumar\n    return ∞\nelse  ▷ caso general\n    s ← s + c(i)\n```",
  );
});

test("un programa en la letra del texto puede llevar sus llaves en letra de máquina", () => {
  const lineas = situar([
    ["Los datos se juntan de esta manera:", 50, 72],
    ["struct ficha {", 60, 60],
    ["letra nombre ;", 75, 48],
    ["cifra nota(alumnos) ;", 75, 36],
    ["}", 60, 24, 10, "f"],
  ]);
  // The closing brace arrives already marked because of its letter, and marcarPegados does not mix
  // marked and unmarked lines. That leaves exactly three lines to judge, the minimum.
  expect(marcarProgramas(lineas).map(({ paso }) => paso !== null)).toEqual([false, true, true, true, true]);
});

test("unas fórmulas y los puntos de una lista no son un programa", () => {
  expect(sonDeProgramaEn("f(x) = 2x + 1", "g(x) = sen(x)", "log(ab) = log(a) + log(b)")).not.toContain(true);
  // A pair passes only if both lines match LLAMADA, which asks for at least three characters in
  // the name assigned and in the function called. «y = f(x)» is too short, while «mando =
  // Mando(robot, 1)» and «mando.jugar()» fit.
  expect(sonDeProgramaEn("y = f(x)", "z = g(y)")).not.toContain(true);
  expect(sonDeProgramaEn("mando = Mando(robot, 1)", "mando.jugar()")).not.toContain(false);
  // The last item ends in a full stop and counts as a sentence, so only two lines are left. Below,
  // the bullet alone is enough to rule each line out.
  expect(sonDeProgramaEn("el agua (H2O);", "el oxígeno (O2);", "el hierro (Fe).")).not.toContain(true);
  expect(sonDeProgramaEn("• void join();", "• void swap(t);", "• bool joinable();")).not.toContain(true);
});

test("el comentario de un programa, en cursiva, no se lleva la orden de debajo", () => {
  const lineas = marcarProgramas(
    situar([
      ["(strip)", 50, 36, 10, "f"],
      ["; ya no queda nada", 50, 24],
      ["(use axioma)", 50, 12, 10, "f"],
    ]),
  );
  // The semicolon and the space after it let conSusLlaves accept the middle line in another
  // letter. Each line must keep its own row, because anything joined behind the comment would
  // become part of it.
  expect(paginaPdfAMarkdown(lineas, new Map(), null).markdown).toBe(
    "```\n(strip)\n; ya no queda nada\n(use axioma)\n```",
  );
  // Al lado de la suya, y con su signo en la letra del programa.
  const alLado = situar([
    ["set a", 50, 24, 10, "f"],
    [";#", 100, 24, 10, "f"],
    ["desde aquí no hace falta nada más", 112, 24],
    ["$a pon 1", 50, 12, 10, "f"],
  ]);
  // The five spaces come from the position: «;#» starts at 100, ten letters of 5 from the margin,
  // and «set a» fills the first five.
  expect(paginaPdfAMarkdown(marcarProgramas(alLado), new Map(), null).markdown).toBe(
    "```\nset a     ;# desde aquí no hace falta nada más\n$a pon 1\n```",
  );
  const encima = situar([
    ["# Esto es lo primero que se hace, y llega al margen", 50, 60],
    ["# Y esto lo que se hace después", 50, 48],
    ["$a pon 1", 50, 36, 10, "f"],
    ["$a quita", 50, 24, 10, "f"],
  ]);
  const escrito = (lineas: ReturnType<typeof marcarProgramas>) => paginaPdfAMarkdown(lineas, new Map(), null).markdown;
  // conLosDeEncima goes from bottom to top, so the second comment is marked from the order below
  // it, and the first one from the second. Going down, the first would find nothing marked under
  // it.
  expect(escrito(marcarProgramas(encima))).toBe(
    "```\n# Esto es lo primero que se hace, y llega al margen\n# Y esto lo que se hace después\n$a pon 1\n$a quita\n```",
  );
  // With no order below to take paso from, the same comments remain two paragraphs.
  expect(escrito(encima.slice(0, 2)).split("\n\n")).toHaveLength(2);
});

test("lo que hay que escribir en un programa, en cursiva entre sus órdenes, es suyo", () => {
  const lineas = situar([
    ["\\begin{poema}", 50, 36, 10, "f"],
    ["⟨texto⟩", 60, 24],
    ["\\end{poema}", 50, 12, 10, "f"],
    ["⟨texto⟩ es lo que se escribe.", 50, -10],
  ]);
  expect(marcarProgramas(lineas).map(({ paso }) => paso !== null)).toEqual([true, true, true, false]);
  // Puts one line in the letter of the text between two orders and tells whether it was taken in.
  // By default it is 12 from both; y moves it off centre and salto spreads all three.
  const esSuyo = (antes: string, enMedio: string, despues: string, y = 24, salto = 12) => {
    const renglones = situar([
      [antes, 50, 24 + salto, 10, "f"],
      [enMedio, 50, y],
      [despues, 50, 24 - salto, 10, "f"],
    ]);
    return marcarProgramas(renglones)[1]!.paso !== null;
  };
  // Whole sentences are allowed here because the orders around them open and close the same thing.
  // ABRE_Y_CIERRA compares what follows «begin» with what follows «end», so «beginfig» and
  // «endfig» match as well.
  expect(esSuyo("\\begin{poema}[a5]", "lo que dice el poema, verso a verso", "\\end{poema}")).toBe(true);
  expect(esSuyo("beginfig(1)", "(lo que se dibuja)", "endfig;")).toBe(true);
  expect(esSuyo("\\usepackage{uno}", "\\input{fuente.aux}", "\\usepackage{dos}")).toBe(true);
  expect(esSuyo("\\portada", ". . .", "\\end{document}")).toBe(true);
  // Between orders that do not enclose anything, two words in a row are taken as something said
  // about them, and starting with a backslash does not help, as the next case shows.
  expect(esSuyo("\\usepackage{uno}", "es lo mismo que", "\\usepackage{dos}")).toBe(false);
  expect(esSuyo("\\usepackage{uno}", "\\uno es muy útil", "\\usepackage{dos}")).toBe(false);
  // The pair is in the wrong order: one poem ends and another begins, so what lies between belongs
  // to neither.
  expect(esSuyo("\\end{poema}", "y también", "\\begin{poema}")).toBe(false);
  // Even inside a pair, distance rules: at y 20 the line is 16 below the first order, and at most
  // 1.5 letter sizes, 15, are allowed. With a salto of 18 it fails for the same reason, though it
  // is evenly spaced.
  expect(esSuyo("\\begin{poema}", "o, si no hay más que uno,", "\\end{poema}", 20)).toBe(false);
  expect(esSuyo("\\begin{poema}", "y se cierra con", "\\end{poema}", 24, 18)).toBe(false);
  // Lo que no cabe en un renglón sigue en el de debajo, y detrás de un «%» sería un comentario.
  const partido = situar([
    ["\\retrato{", 50, 60, 10, "f"],
    ["⟨quién es⟩", 100, 60, 10, "cursiva"],
    ["}%", 150, 60, 10, "f"],
    ["[⟨su título⟩]{⟨dónde", 60, 48, 10, "cursiva"],
    ["está⟩}", 50, 36, 10, "cursiva"],
    ["Aquí acaba.", 50, 24],
  ]);
  // «{⟨dónde» leaves its bracket open, so sonComodines reads the next line as if it began with
  // «⟨», and «está⟩}» is accepted as the end of the placeholder.
  expect(marcarProgramas(partido).map(({ paso }) => paso !== null)).toEqual([true, true, true, false]);
  const explicado = situar([
    ["\\sinversion{", 50, 60, 10, "f"],
    ["⟨cuál⟩", 115, 60, 10, "cursiva"],
    ["}", 145, 60, 10, "f"],
    ["⟨cuál⟩ no se escribe en ninguna de las copias que se impriman", 155, 60],
  ]);
  // situar alone must leave this row unmarked: the prose behind the order in the same row
  // outweighs the code at its start.
  expect(explicado[0]!.paso).toBeNull();
});

test("un renglón de programa que llega en dos trozos se escribe en uno", () => {
  const [uno, dos, tres, cuatro] = leer("pon(a, 100);", "pon(b, 0);", "def c = {", "pon(d, 1);");
  // Copying the third line keeps its y and its paso. With alLado set and a start 4 to the right of
  // where that line ends, it stands for a second piece of the same row, which the writing of the
  // page has to join.
  const comentario = { ...tres!, texto: "% el tercero", x: tres!.fin + 4, fin: tres!.fin + 64, alLado: true };
  const { markdown } = paginaPdfAMarkdown([uno!, dos!, tres!, comentario, cuatro!], new Map(), null);
  expect(markdown).toBe("```\npon(a, 100);\npon(b, 0);\ndef c = { % el tercero\npon(d, 1);\n```");
});

test("entre las llaves de un programa, los renglones con una fórmula son suyos, y no una tabla", () => {
  const conFormula = (y: number, formula: string): Trozo[] => [
    ["asegura", 70, y],
    [formula, 120, y],
  ];
  // The formulas are inside by position, 70 against the 50 of the line that opens the brace. «Lo
  // que sigue» is at 70 too, but by then the closing brace has emptied the stack, so it stays out.
  const lineas = situar([
    ["proc sacar(c){", 50, 100, 10, "f"],
    ...conFormula(88, "{c = ∅ ⇔ |c| = 0}"),
    ...conFormula(76, "{c ≠ ∅ ⇔ |c| > 0}"),
    ["}", 50, 52, 10, "f"],
    ["Lo que sigue", 70, 40],
  ]);
  // Each formula is appended to its word with one space, and the pieces are discarded so that no
  // table is made of them. The gap of 24 before the last brace is kept as a blank line.
  expect(paginaPdfAMarkdown(marcarProgramas(lineas), new Map(), null).markdown).toBe(
    "```\nproc sacar(c){\n    asegura {c = ∅ ⇔ |c| = 0}\n    asegura {c ≠ ∅ ⇔ |c| > 0}\n\n}\n```\n\nLo que sigue",
  );
});

test("un algoritmo numerado conserva su sangría, y una lista numerada sigue siendo una lista", () => {
  const leerPasos = (trasElNumero: string, ...pasos: readonly (readonly [texto: string, x: number])[]) => {
    // Every step is two lines at the same y, the number and, beside it, its text. A recognised
    // algorithm therefore gives one text for each step, and anything else gives back both pieces.
    const lineas = pasos.flatMap(([texto, x], i) => {
      const linea = { tam: 10, fin: x + 5 * texto.length, y: 700 - 12 * i, paso: null };
      return [
        { ...linea, texto: `${i + 1}${trasElNumero}`, x: 50, fin: 58, alLado: false },
        { ...linea, texto, x, alLado: true },
      ];
    });
    return marcarNumerados(lineas).map(({ texto }) => texto);
  };
  const algoritmo = [["si x > 0", 62] as const, ["devuelve", 77] as const, ["fin", 62] as const];
  // The step at 77 keeps its depth as two more spaces after the number than those at 62.
  expect(leerPasos(":", ...algoritmo)).toEqual(["1: si x > 0", "2:   devuelve", "3: fin"]);
  expect(leerPasos("", ...algoritmo)).toEqual(["1  si x > 0", "2    devuelve", "3  fin"]);
  // Six is three steps by two pieces: nothing was joined. The second list shows that a deeper item
  // alone does not turn prose into an algorithm.
  expect(leerPasos(":", ["La célula", 62], ["El núcleo", 62], ["La membrana", 62])).toHaveLength(6);
  expect(leerPasos("", ["La célula", 62], ["El núcleo", 77], ["La membrana", 62])).toHaveLength(6);
  // Un programa en letra de máquina ya está en sus columnas, con su número en ellas.
  const programa = ["01  if (n > 1) {", "02      n = 1;", "03  }"];
  const enSusColumnas = situar(
    programa.flatMap((texto, i): Trozo[] => {
      // The column of the code after the number fixes its x: in «02      n = 1;» the first letter
      // is at index 8, so it goes at 50 + 5 × 8 = 90.
      const [numero, x] = [texto.slice(0, 2), 50 + 5 * texto.search(/(?<=^\d+ +)\S/)];
      return [
        [numero, 50, 700 - 12 * i, 10, "f"],
        [texto.slice(2).trim(), x, 700 - 12 * i, 10, "f"],
      ];
    }),
  );
  expect(marcarNumerados(enSusColumnas).map(({ texto }) => texto)).toEqual(programa);
});

test("en un algoritmo, el comentario que va en letra de programa es del paso de debajo, y no lo parte", () => {
  const pasos: readonly Trozo[] = [
    ["for k = 2 to n do", 62, 700],
    ["c = L[k];", 77, 688],
    ["// Se mueven los mayores", 77, 676, 10, "f"],
    ["p = k − 1;", 77, 664],
    ["return L;", 62, 652],
  ];
  const sinNumeros = paginaPdfAMarkdown(marcarProgramas(situar(pasos)), new Map(), null).markdown;
  // The first and last lines cut off are the fences of the code block.
  expect(sinNumeros.split("\n").slice(1, -1)).toEqual([
    "for k = 2 to n do",
    "    c = L[k];",
    "    // Se mueven los mayores",
    "    p = k − 1;",
    "return L;",
  ]);
  // The comment has no number, and its row is passed on without one, so the numbering goes from 2
  // to 3 across it.
  const numeros = [1, 2, undefined, 3, 4];
  const numerados = pasos.flatMap((paso, i): Trozo[] =>
    numeros[i] ? [[`${numeros[i]}`, 45, paso[2], 7], paso] : [paso],
  );
  // The row without a number is padded with five spaces, so its text starts in the same column as
  // the steps at its depth.
  expect(marcarNumerados(situar(numerados)).map(({ texto }) => texto)).toEqual([
    "1  for k = 2 to n do",
    "2    c = L[k];",
    "     // Se mueven los mayores",
    "3    p = k − 1;",
    "4  return L;",
  ]);
});

test("un renglón con miles de letras y ningún espacio no detiene la lectura", () => {
  // A single endless word is the worst case for patterns that look for several words. The
  // lookbehind in FRASE lets the search start only where a word does; from every letter, it would
  // rescan the remaining thousands each time.
  const largo = { texto: "α".repeat(20_000), x: 50, fin: 500, tam: 10, alLado: false, paso: null };
  const lineas = [700, 688, 676].map((y) => ({ ...largo, y }));
  expect(marcarProgramas(lineas)).toEqual(lineas);
});

test("un renglón de miles de espacios, o de paréntesis que no se cierran, no detiene la lectura", () => {
  const { markdown } = paginaPdfAMarkdown(leer(`x${" ".repeat(150_000)}y`, "Y debajo sigue"), new Map(), null);
  expect(markdown).toContain("Y debajo sigue");
  // Only the number of results is checked, because what matters is that the call ends, not whether
  // these lines are a program.
  expect(sonDeProgramaEn(...Array.from({ length: 3 }, () => `print ${"f(".repeat(100_000)}`))).toHaveLength(3);
});

test("un programa lleva también los renglones en chino con que empieza y con que acaba", () => {
  // Each inner list is one row, whose pieces are set one after another by their length. Those with
  // Chinese characters, or starting with an ellipsis, take the letter of the text, and the rest
  // that of the program.
  const programa = (...renglones: readonly (readonly [string, ...string[]])[]) =>
    situar(
      renglones.flatMap((piezas, i) =>
        piezas.map((texto, j): Trozo => [
          texto,
          50 + 5 * piezas.slice(0, j).join("").length,
          200 - 12 * i,
          10,
          /[一-鿿]|^…/u.test(texto) ? "" : "f",
        ]),
      ),
    );
  const suyos = (lineas: readonly LineaDePdf[]) => marcarProgramas(lineas).map(({ paso }) => paso !== null);
  expect(suyos(programa(["\\titulo{", "细胞是生命的基本单位细胞", "}"], ["\\fecha{2024}"], ["\\autor{Ana}"]))).toEqual([
    true,
    true,
    true,
  ]);
  const capitulo = [["\\capitulo{uno}"], ["正文文字"], ["\\capitulo{dos}"], ["\\apartado{tres}"]] as const;
  // The two last rows have no order below them. conSuFinal accepts them because they keep the
  // spacing of the program, nothing follows, and another row in Chinese was already inside it.
  expect(suyos(programa(...capitulo, ["正文文字"], ["……"]))).toEqual(Array(6).fill(true));
  // Si no lleva otros, es la frase que lo sigue.
  expect(suyos(programa(["\\capitulo{uno}"], ["\\capitulo{dos}"], ["正文文字"]))).toEqual([true, true, false]);
});

test("los puntos de una lista, con su raya, y la frase que presenta una orden no son un programa", () => {
  // Looks at what situar decides for the whole row, before marcarProgramas takes part.
  const esSuyo = (...trozos: readonly Trozo[]) => situar(trozos)[0]!.paso !== null;
  expect(esSuyo(["—", 50, 700], ["\\ajustes{portada}", 64, 700, 10, "f"], [";", 150, 700])).toBe(false);
  expect(esSuyo(["Se usa así:", 50, 700], ["\\retrato{quién es y cómo se llama}", 110, 700, 10, "f"])).toBe(false);
});
