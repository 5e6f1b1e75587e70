/*
 * Bold, underlined and coloured text has to reach the written Markdown where it tells the reader
 * something, and nowhere else. Most cases place pieces of text on a page, turn them into Markdown
 * and pass that Markdown back with the same lines, which are found again by what they say.
 * Underlines and colours come from separately drawn letters and rules, so cases about bold alone
 * leave those lists empty. Many of the cases expect the text back without marks, because a
 * doubtful match or bold that distinguishes nothing must not add any.
 */
import { expect, test } from "vitest";
import { coloresPreguntados, destacarPagina, loQueDestacaEn } from "./destacados.ts";
import { situar, type Trozo } from "./leerDePrueba.ts";
import { paginaPdfAMarkdown } from "./pagina.ts";

test("lo que una frase de un PDF lleva en negrita se conserva, y lo subrayado si se pregunta por ello", () => {
  // The mark must belong to something asked about, such as words or verbs: a title in bold matches
  // nothing. In the fourth case two patterns ask for underlining, yet it is listed once.
  const casos: readonly (readonly [string, readonly string[]])[] = [
    ["Explica las palabras que aparecen en negrita.", ["negrita"]],
    ["Analitza els sintagmes: les paraules subratllades.", ["subrayado"]],
    ["Put the words in bold in order. Translate the underlined verbs.", ["negrita", "subrayado"]],
    ["1. Subraya el sujeto. 2. Analiza las palabras subrayadas.", ["subrayado"]],
    ["El programa pone el título en negrita.", []],
  ];
  for (const [texto, destacados] of casos) expect(loQueDestacaEn([texto], [])).toEqual(destacados);
  // Bold counts while it is under half of the letters: 10 of 50 passes, 60 of 100 does not.
  const [suelta, casiTodo] = [10, 60].map((largo) => [
    situar([
      ["a".repeat(largo), 50, 90, 10, "negrita"],
      ["b".repeat(40), 50, 60],
    ]),
  ]);
  expect([suelta!, casiTodo!].map((lineas) => loQueDestacaEn([], lineas))).toEqual([["negrita"], []]);

  // The moons come before the words to be marked because each takes two positions in a string.
  // Counting them as one would shift the later marks.
  const trozos: readonly Trozo[] = [
    ["Una pregunta 🌙🌙🌙", 50, 90, 10, "negrita"],
    ["El niño vio", 50, 60],
    ["la luna", 110, 60, 10, "negrita"],
    ["grande y a su", 150, 60],
    ["madre.", 50, 48],
  ];
  const lineas = situar(trozos);
  const { markdown } = paginaPdfAMarkdown(lineas, new Map(), null);
  const letras = trozos.flatMap(([texto, x, y]) =>
    Array.from(texto, (str, i) => ({
      str,
      x: x + 5 * i,
      width: 5,
      transform: [10, 0, 0, 10, x + 5 * i, y],
      enColor: texto.startsWith("grande") && i < 6 ? "#ff0000" : "",
    })),
  );
  // Letters are 5 wide from x 50, so the fourth one starts at 65 and the four of «niño» end at 85.
  // The second rule starts at 40, more than half a letter size before the line, and is ignored.
  const rayas = [
    { x: 65, fin: 85, abajo: 58, arriba: 58.5 }, // «niño»
    { x: 40, fin: 400, abajo: 58, arriba: 58.5 }, // la de una tabla
  ];
  const dibujado = { letras, rayas } as unknown as Parameters<typeof destacarPagina>[2];
  expect(destacarPagina(markdown, lineas, dibujado, [])).toBe(markdown);
  expect(destacarPagina(markdown, lineas, dibujado, ["negrita", "subrayado"])).toBe(
    "# Una pregunta 🌙🌙🌙\n\nEl <u>niño</u> vio **la luna** grande y a su madre.",
  );
  const enColor = (pregunta: string) => destacarPagina(markdown, lineas, dibujado, [], coloresPreguntados([pregunta]));
  // An asked colour is written as bold, even though no bold was requested.
  expect(enColor("Las palabras en rojo son adjetivos.")).toBe(markdown.replace("grande", "**grande**"));
  expect(enColor("Las palabras en azul son adjetivos.")).toBe(markdown);
  // El borde de una tecla no subraya nada, aunque su flecha se pinte con dos signos.
  const tecla = situar([["Pulsa ↩ si dudas.", 50, 60]]);
  const pintadas = Array.from("Pulsa ←↩si", (str, i) => ({
    str,
    width: 5,
    transform: [10, 0, 0, 10, 50 + 5 * i, 60],
  }));
  // The rule from 80 to 90 covers just the two arrows, and with no letter or digit above it there
  // is no underline.
  const borde = { letras: pintadas, rayas: [{ x: 80, fin: 90, abajo: 58, arriba: 58.5 }] };
  const conBorde = borde as unknown as Parameters<typeof destacarPagina>[2];
  expect(destacarPagina("Pulsa ↩ si dudas.", tecla, conBorde, ["subrayado"])).toBe("Pulsa ↩ si dudas.");
  // Si falta un renglón, no se sabe si lo demás destaca de algo.
  const conOtro = markdown.replace("El niño", "Lo que no se encuentra. El niño");
  // The added sentence leaves 19 signs of the paragraph unread, where 3 are tolerated, so its
  // marks are dropped, even for «la luna», which was found.
  expect(destacarPagina(conOtro, lineas, dibujado, ["negrita"])).toBe(conOtro);
});

test("en un PDF se distinguen los términos de un párrafo, de un punto y de una celda, y el enunciado de su respuesta", () => {
  const leer = (...trozos: readonly Trozo[]) => {
    const lineas = situar(trozos);
    const { markdown } = paginaPdfAMarkdown(lineas, new Map(), null);
    const dibujado = { letras: [], rayas: [] } as unknown as Parameters<typeof destacarPagina>[2];
    return destacarPagina(markdown, lineas, dibujado, ["negrita"]);
  };
  /** Lo que va entre asteriscos, en negrita, en un renglón. */
  const renglon = (escrito: string, y = 90): readonly Trozo[] => {
    // Splitting at the asterisks leaves the bold parts at odd positions, and x advances 5 per
    // letter so that the parts join into one line.
    let x = 50;
    return escrito.split("**").flatMap((texto, i): Trozo[] => {
      const trozo: Trozo = [texto, x, y, 10, i % 2 === 1 ? "negrita" : ""];
      x += 5 * texto.length;
      return texto ? [trozo] : [];
    });
  };
  const iguales = [
    "Aumenta la **creatinina ≥ 0,3 mg/dL** en dos días.",
    "**Palabras clave:** memoria y olvido.",
    "**Observación 1.2.** f(x) + x = 1",
    "- **Entidades** Son objetos o cosas.",
    "La **tensión** sube y la **presión** también.",
    "Si p = 1 atm, hierve a **100 °C** justos y **uno** más.",
    "La orden \\raya de **LaTeX** dibuja una.",
    "Si x + y = 7, la suma **no** cambia.",
    "**No** es x = 3, ni **El** de x + 1.",
    "Los **volcanes**activos y el verbo **des**hacer.",
    "Un **ciclo** es σ = (x1 x2 . . . x_k) y nada más.",
    "- **k**: el número de onda, k = 2π/λ.",
    "**Z + N** > **N**: se pierde la primera.",
  ];
  // The page shows a bullet where the Markdown has a hyphen, so the hyphen is swapped before
  // placing the line and expected again in the result.
  for (const escrito of iguales) expect(leer(...renglon(escrito.replace(/^- /, "• ")))).toBe(escrito);
  // The dash is skipped in the search and taken off the positions: in «–Uno:el1.» the bold runs
  // from 1 to 5, which becomes 0 to 4 in the written item.
  expect(leer(...renglon("– **Uno:** el 1."), ...renglon("– **Dos:** el 2.", 78))).toBe(
    "- **Uno:** el 1.\n- **Dos:** el 2.",
  );
  // Here the bold belongs to notation, commands, option letters or index entries rather than to a
  // term, so the same line is expected without asterisks.
  const quitados = [
    "La fuerza **F** = m·a es un vector.",
    "Se publicó en Ciencia **19** (1967) 12.",
    "Escribe **$** delante.",
    "El modelo T = **Xβ** + ε y f(v) = f(**Mv**) siempre.",
    "Las ondas c(G_**k**) y las de **R**_a llegan a n(**r**) juntas.",
    "La derivada es y(**1 −** y) siempre.",
    "El modelo es f(**u**; **x**) para todos.",
    "Sale **v\u0302w\u0302** = −v · w + **(v × w)\u0302** siempre.",
    "**a.** Roma **b.** París **c.** Lyon",
    "Se carga con **\\usepackage**[es]{tabla} al principio.",
    "Mide 0.5**\\width** de ancho, o \\ancho{**valor**}, si cabe.",
    "6 **\\item** Una pantalla nueva",
    "5 **Programas con** lanzar .... 4",
    "Se ve **[fórmula]** en la hoja.",
  ];
  for (const escrito of quitados) expect(leer(...renglon(escrito))).toBe(escrito.replaceAll("**", ""));
  // LaTeX pinta la tilde aparte.
  const [linea] = situar(renglon("La **tensión** sube."));
  // Letters are compared without accents: «´o» and «ó» both come down to «o», so the bold word
  // still lines up with the written one.
  const aparte = linea!.piezas!.map((pieza) => ({ ...pieza, texto: pieza.texto.replace("ó", "´o") }));
  const vacio = { letras: [], rayas: [] } as unknown as Parameters<typeof destacarPagina>[2];
  expect(destacarPagina("La tensión sube.", [{ ...linea!, piezas: aparte }], vacio, ["negrita"])).toBe(
    "La **tensión** sube.",
  );
  // Ni están pintados los corchetes de una llamada, que puede ir en negrita o no.
  for (const pintado of ["El paquete1 de Ana.", "El paquete**1** de Ana."]) {
    // With the 1 in bold, the shared start «Elpaquete» and end «deAna.» leave only that 1 facing
    // «[1]», so the brackets take its bold. Even so, the reference must come out plain.
    const conLlamada = { ...situar(renglon(pintado))[0]!, texto: "El paquete[1] de Ana." };
    expect(destacarPagina(conLlamada.texto, [conLlamada], vacio, ["negrita"])).toBe(conLlamada.texto);
  }
  const [antes, detras] = [renglon("**El valor de la suma** x + y = 7"), ["es:", 230, 90, 10, "negrita"] as const];
  // The formula is not bold itself, but it sits between two bold parts of the same statement, so a
  // single pair of marks spans everything.
  expect(leer(...antes, detras, ["Siete.", 50, 60])).toContain("**El valor de la suma x + y = 7 es:**");
  expect(leer(...renglon("Con **Mayús (**|) se abre."))).toBe("Con **Mayús** (|) se abre.");
  // The opening mark goes before the backslash; placed after it, it would separate the backslash
  // from the sign it escapes.
  expect(leer(...renglon("**#kb** son kilobytes."))).toBe("**\\#kb** son kilobytes.");
  // De lo que se le une de otro renglón no se sabe nada.
  const unida = { ...situar(renglon("**Nota** de"))[0]!, texto: "Nota de lo que dijo la profesora el lunes." };
  // The line has 34 signs against 4 painted, too many to apply the bold of its only piece to all
  // of it, so only the matching start is marked.
  const soloElla = { ...unida, piezas: unida.piezas!.slice(0, 1) };
  expect(destacarPagina(unida.texto, [soloElla], vacio, ["negrita"])).toBe(unida.texto.replace("Nota", "**Nota**"));
  // El total de una tabla, y no la cabecera ni todas sus celdas.
  const celda = (texto: string, x: number, y: number, letra = ""): Trozo => [texto, x, y, 10, letra];
  // The header and the total are bold in both calls; the argument decides the rows between them.
  // Once those are bold too, the total no longer stands out.
  const tabla = (negrita: string) =>
    destacarPagina(
      "| Gasto | Euros |\n| --- | --- |\n| Luz | 20 |\n| Agua | 15 |\n| Total | 35 |",
      situar([
        celda("Gasto", 50, 90, "negrita"),
        celda("Euros", 200, 90, "negrita"),
        celda("Luz", 50, 78, negrita),
        celda("20", 200, 78, negrita),
        celda("Agua", 50, 66, negrita),
        celda("15", 200, 66, negrita),
        celda("Total", 50, 54, "negrita"),
        celda("35", 200, 54, "negrita"),
      ]),
      vacio,
      ["negrita"],
    );
  expect(tabla("")).toMatch(/^\| Gasto .*\| Agua \| 15 \|\n\| \*\*Total\*\* \| \*\*35\*\* \|$/s);
  expect(tabla("negrita")).not.toContain("**");
  // De dos opciones iguales con su casilla no puede destacar sólo una.
  const opciones =
    "| Frase | Respuesta |\n| --- | --- |\n| El sol sale | □ V |\n| El sol sale | □ F |\n| Y se pone | □ V |";
  // The repeated sentence is painted once but written twice. «□ F» is too short to be matched
  // across those letters, so it gets no mark, and the V options must stay plain as well.
  const enSuSitio = situar([
    celda("Frase", 50, 90),
    celda("Respuesta", 200, 90),
    celda("El sol sale", 50, 78),
    celda("□ V", 200, 78, "negrita"),
    celda("□ F", 200, 66, "negrita"),
    celda("Y se pone", 50, 54),
    celda("□ V", 200, 54, "negrita"),
  ]);
  expect(destacarPagina(opciones, enSuSitio, vacio, ["negrita"])).toBe(opciones);
  // Las entradas de un índice no destacan, y los años de una lista no son páginas.
  const bajo = (titulo: string, ...renglones: readonly string[]) =>
    leer(...[titulo, ...renglones].flatMap((texto, i) => renglon(texto, 700 - 30 * i)));
  expect(bajo("Índice", "I. La orden **lanzar 1**", "II. **Otra** más 4", "III. La **última 4**")).not.toContain("**");
  expect(bajo("Contenidos", "La **junta** de 1810", "La **guerra** de 1811", "La **paz** de 1820")).toContain(
    "**junta**",
  );
  // Los rótulos de una diapositiva, cada uno con su frase, aunque con su título sean más que ellas.
  const planta = ["Las partes", "Raíz", "Sujeta la planta.", "Tallo", "La levanta del suelo."];
  const diapositiva = (...enNegrita: readonly number[]) =>
    destacarPagina(
      planta.join("\n\n"),
      situar(planta.map((texto, i) => [texto, 50, 700 - 30 * i, 10, enNegrita.includes(i) ? "negrita" : ""])),
      vacio,
      ["negrita"],
    );
  expect(diapositiva(0, 1, 3)).toContain("**Las partes**\n\n**Raíz**\n\nSujeta la planta.\n\n**Tallo**");
  // With the first explanation in bold too, labels and sentences no longer differ, and every mark
  // goes.
  expect(diapositiva(0, 1, 2, 3)).not.toContain("**");
  // Los puntos de una lista, todos o ninguno.
  const puntos = [renglon("• **clave** (la primera)", 90), renglon("• **valor**", 78), renglon("• **resto**", 66)];
  const otros = [renglon("• **suma** y **sigue** así", 54), renglon("Y así se acaba la lista de hoy.", 30)];
  // «valor» and «resto» are bold as whole items, but they keep their marks because the other items
  // highlight a term as well.
  expect(leer(...puntos.flat(), ...otros.flat())).toContain("- **clave** (la primera)\n- **valor**\n- **resto**\n");
  const respuesta = renglon("Porque el agua se evapora con el calor del sol.", 60);
  // The number stays outside the asterisks, since Markdown would not read a line opening with them
  // as a numbered item.
  expect(leer(...renglon("**1. ¿Por qué se seca la ropa tendida?**"), ...respuesta)).toBe(
    "1. **¿Por qué se seca la ropa tendida?**\n\nPorque el agua se evapora con el calor del sol.",
  );
});
