import { mkdtemp, rm, writeFile } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { hacerZip } from "../../../pruebas/documentos.ts";
import { esquemaSeguido } from "./esquema.ts";
import { htmlAMarkdown } from "./htmlAMarkdown.ts";
import { MARCA_DE_LISTA, MARCA_DE_SANGRIA } from "./prepararWord.ts";
import { leerDocx } from "./word.ts";

const RELACIONES = "http://schemas.openxmlformats.org/officeDocument/2006/relationships";
const W = 'xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"';

const trozo = (dentro: string, letra = "") => `<w:r><w:rPr>${letra}</w:rPr>${dentro}</w:r>`;
const texto = (escrito: string, letra?: string) => trozo(`<w:t xml:space="preserve">${escrito}</w:t>`, letra);
const parrafo = (...trozos: readonly string[]) => `<w:p>${trozos.join("")}</w:p>`;

async function leer(cuerpo: string, comentarios = "", otras: Readonly<Record<string, string>> = {}): Promise<string> {
  const carpeta = await mkdtemp(join(tmpdir(), "orvela-word-"));
  const ruta = join(carpeta, "prueba.docx");
  const partes = {
    "[Content_Types].xml": "<Types/>",
    "_rels/.rels": `<Relationships><Relationship Id="a" Type="${RELACIONES}/officeDocument" Target="word/document.xml"/></Relationships>`,
    "word/_rels/document.xml.rels": `<Relationships><Relationship Id="c" Type="${RELACIONES}/comments" Target="comments.xml"/>${Object.keys(
      otras,
    )
      .map((parte) => `<Relationship Id="${parte}" Type="${RELACIONES}/${parte.slice(0, 6)}" Target="${parte}.xml"/>`)
      .join("")}</Relationships>`,
    "word/comments.xml": `<w:comments ${W}>${comentarios}</w:comments>`,
    "word/document.xml": `<w:document ${W}><w:body>${cuerpo}</w:body></w:document>`,
    ...Object.fromEntries(
      Object.entries(otras).map(([parte, dentro]) => [`word/${parte}.xml`, `<w:hdr ${W}>${dentro}</w:hdr>`]),
    ),
  };
  try {
    await writeFile(ruta, await hacerZip(partes));
    return (await leerDocx(ruta)).texto;
  } finally {
    await rm(carpeta, { recursive: true });
  }
}

test("el sitio de una respuesta se ve, y la guía que lleva a un precio o a una página no lo es", async () => {
  const raya = '<w:u w:val="single"/>';
  const tab = trozo("<w:tab/>");
  const guias = (...clases: readonly string[]) =>
    `<w:pPr><w:tabs>${clases.map((clase) => `<w:tab w:val="left" w:leader="${clase}" w:pos="9"/>`).join("")}</w:tabs></w:pPr>`;
  const casos: readonly (readonly [string, string])[] = [
    [parrafo(texto("Es "), texto("        ", raya), texto(".")), "Es ____."],
    [parrafo(texto("Es "), trozo("<w:tab/>", raya), texto(".")), "Es ____."],
    [parrafo(texto("Nombre:", raya), texto("        ", raya)), "Nombre:____"],
    [parrafo(texto("El"), texto(" ", raya), texto("Sol")), "El Sol"],
    [parrafo(texto("5 "), texto("+", raya), texto(" ", raya), texto("2")), "5 ± 2"],
    [parrafo(texto("A", raya), texto("+", raya), texto("B")), "A+B"],
    [parrafo(guias("dot", "none"), texto("Nombre:"), tab, texto("Curso:"), tab), "Nombre: ____ Curso:"],
    [parrafo(guias("underscore"), texto("En"), tab, texto("llueve.")), "En ____ llueve."],
    [parrafo(guias("dot"), texto("Introducción"), tab, texto("3")), "Introducción 3"],
    [parrafo(guias("dot"), texto("mesa"), tab, texto("table")), "mesa table"],
    [parrafo(texto("Edad: "), texto("\u2002".repeat(5))), "Edad: ____"],
  ];
  for (const [cuerpo, leido] of casos) expect(await leer(cuerpo)).toBe(leido);
});

test("de un control sin rellenar se lee el hueco, con lo que se puede elegir, y de una lista antigua, lo elegido", async () => {
  const control = (dentro: string, propiedades = "") =>
    parrafo(`<w:sdt><w:sdtPr>${propiedades}</w:sdtPr><w:sdtContent>${texto(dentro)}</w:sdtContent></w:sdt>`);
  const sinRellenar = "<w:showingPlcHdr/>";
  const lista = ["Elija un elemento.", "Sí", "No"].map((una) => `<w:listItem w:displayText="${una}" w:value="x"/>`);
  const opciones = `<w:dropDownList>${lista.join("")}</w:dropDownList>`;
  const antigua = (elegida: string) =>
    parrafo(
      trozo(
        `<w:fldChar w:fldCharType="begin"><w:ffData><w:ddList>${elegida}<w:listEntry w:val="Sí"/><w:listEntry w:val="No"/></w:ddList></w:ffData></w:fldChar>`,
      ),
      trozo('<w:fldChar w:fldCharType="end"/>'),
    );
  const casos: readonly (readonly [string, string])[] = [
    [control("Elija un elemento.", sinRellenar + opciones), "____ (Sí / No)"],
    [control("Haga clic aquí para escribir una fecha.", `${sinRellenar}<w:date/>`), "____"],
    [control("Nombre del grupo", sinRellenar), "Nombre del grupo"],
    [control("Sí", opciones), "Sí"],
    [antigua('<w:result w:val="1"/>'), "No"],
    [antigua(""), "Sí"],
  ];
  for (const [cuerpo, leido] of casos) expect(await leer(cuerpo)).toBe(leido);
});

test("lo que el profesor apunta al margen va detrás de lo que comenta", async () => {
  const cuerpo = parrafo(texto("Nació en 1605"), trozo('<w:commentReference w:id="4"/>'), texto("."));
  const comentario = `<w:comment w:id="4" w:author="Eva">${parrafo(texto("No: "), texto("1547"))}${parrafo()}</w:comment>`;
  expect(await leer(cuerpo, comentario)).toBe("Nació en 1605 [Comentario: No: 1547].");
});

test("una fórmula puesta con un campo se lee, aunque Word parta la orden, y la que no se entiende deja su sitio", async () => {
  const marca = (tipo: string) => trozo(`<w:fldChar w:fldCharType="${tipo}"/>`);
  const orden = (escrita: string) => trozo(`<w:instrText xml:space="preserve">${escrita}</w:instrText>`);
  const campo = (...ordenes: readonly string[]) =>
    marca("begin") + ordenes.map(orden).join("") + marca("separate") + marca("end");
  const casos: readonly (readonly [readonly string[], string])[] = [
    [[" EQ \\f(3", ";4) "], "3/4"],
    [["eq \\r(\\f(x+1,2))"], "√((x+1)/2)"],
    [["EQ x\\s\\up5(2)+1,5"], "x^2+1,5"],
    [["EQ \\b(3,5)\\s\\up5(1,5) + \\b(\\l(2;4;6))"], "(3,5)^(1,5) + (2, 4, 6)"],
    [["EQ \\i\\su(a;b;c) + \\r(;x) + \\x\\to(x)"], "∑_a^b c + √x + x̄"],
    [["EQ \\a(lim;x→0) 2\\f(f(x,1),3)"], "lim_(x→0) 2(f(x,1))/3"],
    [["EQ \\b\\bc\\|(\\a\\co2(1;2;3;4))x\\s\\do2(i)\\s\\up2(j)"], "|1 2; 3 4|x_i^j"],
    [["EQ \\q(a;b;c)"], "[fórmula]"],
    [["EQ \\f(a;b"], "[fórmula]"],
    [["PAGE"], ""],
  ];
  for (const [ordenes, leido] of casos) {
    expect(await leer(parrafo(texto("A "), campo(...ordenes)))).toBe(`A ${leido}`.trim());
  }
});

test("el salto de página en medio de una frase no pega dos palabras, y un rótulo de WordArt se lee", async () => {
  expect(await leer(parrafo(texto("de la"), trozo('<w:br w:type="page"/><w:t>célula</w:t>')))).toBe("de la  \ncélula");
  expect(await leer(parrafo(trozo("<w:t>Tema 1</w:t><w:ptab/><w:t>Curso A</w:t>")))).toBe("Tema 1 Curso A");
  const rotulo =
    '<w:pict><v:shape xmlns:v="urn:schemas-microsoft-com:vml"><v:textpath on="t" string="Los mapas"/></v:shape></w:pict>';
  expect(await leer(parrafo(trozo(rotulo)))).toBe("Los mapas");
});

test("lo que sólo dice el encabezado se lee delante del texto, y de un pie, sólo sus notas", async () => {
  const seccion = (extra = "") =>
    `<w:sectPr>${["first", "default"].map((cual) => `<w:headerReference w:type="${cual}" r:id="header-${cual}"/>`).join("")}<w:footerReference w:type="default" r:id="footer"/>${extra}</w:sectPr>`;
  const fecha = `<w:fldSimple w:instr=" DATE ">${texto("3 de mayo de 2024")}</w:fldSimple>`;
  const partes = {
    "header-first": parrafo(texto("Tema 3")),
    "header-default":
      parrafo(texto("Examen # 2"), trozo("<w:tab/>"), texto("Página 1 de 3")) +
      parrafo(fecha) +
      parrafo(texto("LA CÉLULA")) +
      `<w:sdt><w:sdtPr><w:showingPlcHdr/></w:sdtPr>${parrafo(texto("Escriba aquí"))}</w:sdt>`,
    footer: parrafo(texto("IES Cervantes")) + parrafo(texto("Fuente: INE")),
  };
  const cuerpo = parrafo(texto("1. La célula"));
  expect(await leer(cuerpo + seccion(), "", partes)).toBe("Examen # 2\n\n1. La célula\n\nFuente: INE");
  expect(await leer(cuerpo + seccion("<w:titlePg/>"), "", partes)).toBe("Tema 3\n\n1. La célula\n\nFuente: INE");
  const vacia = { ...partes, "header-first": parrafo() };
  expect(await leer(cuerpo + seccion("<w:titlePg/>"), "", vacia)).toMatch(/^Examen # 2\n/);
});

test("la opción buena de un test se distingue aunque vayan todas en un renglón, o cada una en una celda", async () => {
  const buena = '<w:color w:val="FF0000"/>';
  const opciones = ["a) Lyon", "b) París", "c) Niza", "d) Brest"].map((una, i) => texto(una, i === 1 ? buena : ""));
  const enUnRenglon = parrafo(...opciones.flatMap((opcion) => [opcion, texto(" ")]));
  expect(await leer(enUnRenglon)).toBe("a) Lyon **b) París** c) Niza d) Brest");
  const [a, b, c, d] = opciones.map((opcion) => `<w:tc>${parrafo(opcion)}</w:tc>`);
  const enTabla = `<w:tbl><w:tr>${a}${b}</w:tr><w:tr>${c}${d}</w:tr></w:tbl>`;
  expect(await leer(enTabla)).toBe("| a) Lyon | b) **París** |\n| --- | --- |\n| c) Niza | d) Brest |");
  const vacia = `<w:tc>${parrafo()}</w:tc>`;
  const paraMarcar = `<w:tbl><w:tr>${a}${vacia}</w:tr><w:tr>${b}${vacia}</w:tr></w:tbl>`;
  expect(await leer(paraMarcar)).toContain("b) **París**");
  const trozos = [["b) La "], ["masa", "<w:b/>"], [" de H"], ["2", '<w:vertAlign w:val="subscript"/>'], ["O"]] as const;
  const subrayada = parrafo(...trozos.map(([uno, letra = ""]) => texto(uno, `${letra}<w:u w:val="single"/>`)));
  expect(await leer(parrafo(texto("a) El peso")) + subrayada)).toBe("a) El peso\n\nb) **La masa de H2O**");
  expect(await leer(parrafo(texto("Un "), texto("constructor", '<w:u w:val="single"/>')))).toBe("Un constructor");
  const enRecuadro = parrafo(texto("Rodea la buena: "), texto("seis", '<w:bdr w:val="single"/>'), texto(" siete"));
  expect(await leer(enRecuadro)).toBe("Rodea la buena: **seis** siete");
});

test("la única celda de color de su fila está marcada, y una cabecera, una columna o un horario de colores no dicen nada", async () => {
  const celda = (escrita: string) => {
    const [dicho = "", color = "auto"] = escrita.split("#");
    const margen = '<w:tcMar><w:top w:w="15"/></w:tcMar>';
    return `<w:tc><w:tcPr><w:shd w:val="clear" w:fill="${color}"/>${margen}</w:tcPr>${parrafo(dicho && texto(dicho))}</w:tc>`;
  };
  const casos: readonly (readonly [filas: string[][], leido: string[]])[] = [
    [
      [
        ["Es celular", "V#C5E0B3", "F"],
        ["Es un virus", "V", "F#C5E0B3"],
      ],
      ["Es celular | **V** | F", "Es un virus | V | **F**"],
    ],
    [
      [
        ["a) Lyon", "b) París#FFFF00"],
        ["c) Niza", "d) Brest"],
      ],
      ["a) Lyon | b) **París**", "c) Niza | d) Brest"],
    ],
    [
      [
        ["Tarea#4472C4", "Enero#4472C4", "Marzo#4472C4"],
        ["Plan", "#FFC000", ""],
        ["Obra", "", "#FFC000"],
      ],
      ["Tarea | Enero | Marzo", "Plan | ■ |", "Obra |  | ■"],
    ],
    [
      [
        ["Mes#4472C4", "Total#C5E0B3"],
        ["Enero", "3#C5E0B3"],
        ["Marzo", "5#C5E0B3"],
      ],
      ["Mes | Total", "Enero | 3", "Marzo | 5"],
    ],
    [
      [
        ["Hora", "Lunes", "Martes"],
        ["8", "Arte#FF0000", "Lengua#00FF00"],
      ],
      ["Hora | Lunes | Martes", "8 | Arte | Lengua"],
    ],
    [
      [
        ["Mes", "Ventas"],
        ["Enero", "3#D9D9D9"],
      ],
      ["Mes | Ventas", "Enero | 3"],
    ],
    [
      [
        ["Mes", "Norte", "Sur", "Este"],
        ["Enero", "3#DEEAF6", "#DEEAF6", "5#DEEAF6"],
        ["Marzo", "4", "", "2"],
      ],
      ["Mes | Norte | Sur | Este", "Enero | 3 |  | 5", "Marzo | 4 |  | 2"],
    ],
  ];
  for (const [filas, leido] of casos) {
    const tabla = `<w:tbl>${filas.map((fila) => `<w:tr>${fila.map(celda).join("")}</w:tr>`).join("")}</w:tbl>`;
    const renglones = (await leer(tabla)).split("\n").filter((renglon) => !renglon.includes("---"));
    expect(renglones.map((renglon) => renglon.replace(/^\| | *\|$/g, ""))).toEqual(leido);
  }
  const enColumna = (...celdas: readonly string[]) =>
    leer(`<w:tbl>${celdas.map((una) => `<w:tr>${celda(una)}</w:tr>`).join("")}</w:tbl>`);
  expect(await enColumna("a) Lyon", "b) París#FFFF00", "c) Niza")).toBe("a) Lyon\n\nb) **París**\n\nc) Niza");
  const alternas = ["1. ¿Cuál es la capital?#D9E2F3", "a) Lyon", "b) París#D9E2F3", "c) Niza", "2. ¿Y el río?#D9E2F3"];
  expect(await enColumna(...alternas, "a) Sena")).not.toContain("**");
  const opciones = parrafo(texto("a) Lyon")) + parrafo(texto("b) París"));
  const enRecuadro = `<w:tc><w:tcPr><w:shd w:fill="FFFF00"/></w:tcPr>${opciones}</w:tc>`;
  expect(await leer(`<w:tbl><w:tr>${enRecuadro}</w:tr></w:tbl>`)).toBe("a) Lyon\n\nb) París");
  // El color de un párrafo vacío no es el de la celda siguiente.
  const vacia = '<w:tc><w:p><w:pPr><w:shd w:fill="FFFF00"/></w:pPr></w:p></w:tc>';
  const filas = `<w:tr>${celda("1")}${vacia}${celda("Sí")}${celda("No")}</w:tr>`.repeat(2);
  expect(await leer(`<w:tbl>${filas}</w:tbl>`)).not.toContain("**");
});

test("el título que sólo está en el encabezado de una sección se lee donde ella empieza, una vez", async () => {
  const seccion = (cual: string) => `<w:sectPr><w:headerReference w:type="default" r:id="header-${cual}"/></w:sectPr>`;
  const partes = {
    "header-a": parrafo(texto("Examen A")),
    "header-b": parrafo(texto("Examen B")),
    "header-c": parrafo(texto("Examen B")),
  };
  const acaba = (propiedades: string) =>
    parrafo(`<w:pPr>${propiedades}<w:jc w:val="left"/></w:pPr>`, texto("La célula"));
  const cuerpo = [acaba(seccion("a")), acaba("<w:sectPr><w:cols/></w:sectPr>"), acaba(seccion("b")), seccion("c")].join(
    "",
  );
  expect(await leer(cuerpo, "", partes)).toBe("Examen A\n\nLa célula\n\nLa célula\n\nExamen B\n\nLa célula");
  // Entre dos programas, el encabezado no es de ninguno.
  const programa = ["int x = 0;", "while (x &lt; 3) {", "x = x + 1;", "}"].map((uno) => parrafo(texto(uno))).join("");
  const acabaEnPrograma = programa + parrafo(`<w:pPr>${seccion("a")}</w:pPr>`, texto("x = 0;")) + programa;
  expect(await leer(acabaEnPrograma + seccion("b"), "", partes)).toContain(
    "x = 0;\n```\n\nExamen B\n\n```\nint x = 0;",
  );
});

test("un programa de Word guarda la sangría de cada renglón, la lleve él o su párrafo", async () => {
  const renglon = (escrito: string, sangria: string) =>
    parrafo(`<w:pPr><w:ind ${sangria}/></w:pPr>`, texto(escrito, '<w:rFonts w:ascii="Consolas"/>'));
  const programa = [
    renglon("def signo(x):", 'w:left="360"'),
    renglon("if x &lt; 0:", 'w:left="360" w:firstLine="708"'),
    parrafo(),
    renglon("return -1", 'w:left="1776"'),
    renglon("\treturn 1", 'w:left="720" w:hanging="360"'),
    renglon("#", 'w:left="900"'),
  ];
  expect(await leer(parrafo(texto("Mira cómo se hace.")) + programa.join(""))).toBe(
    "Mira cómo se hace.\n\n```\ndef signo(x):\n\tif x < 0:\n\t\treturn -1\n\treturn 1\n   #\n```",
  );
});

test("una fórmula de Word estropeada, con miles de órdenes seguidas, no detiene la lectura", async () => {
  const orden = `<w:instrText>eq ${"\\a".repeat(100_000)}</w:instrText>`;
  const campo = ["begin", "end"].map((cual) => trozo(`<w:fldChar w:fldCharType="${cual}"/>`));
  expect(await leer(parrafo(texto("Uno"), campo[0]!, trozo(orden), campo[1]!))).toMatch(/^Uno/);
});

test("los párrafos de una celda no se leen como uno solo, y un programa guarda en ella sus renglones", async () => {
  const renglones = (...escritos: readonly string[]) => escritos.map((uno) => parrafo(texto(uno))).join("");
  const enConsolas = (...escritos: readonly string[]) =>
    escritos.map((uno) => parrafo(texto(uno, '<w:rFonts w:ascii="Consolas"/>'))).join("");
  const casos: readonly (readonly [string, string])[] = [
    [renglones("Lyon", "París", "Niza"), "Lyon; París; Niza"],
    [renglones("a) Sí", "b) No"), "a) Sí; b) No"],
    [renglones("x = 2", "y = 3"), "x = 2; y = 3"],
    [renglones("pan", "leche", "huevos"), "pan; leche; huevos"],
    [renglones("Opción A", "Opción B"), "Opción A; Opción B"],
    [renglones("Tiene núcleo.", "Se divide."), "Tiene núcleo. Se divide."],
    [renglones("Criterios de", "Evaluación", "continua"), "Criterios de Evaluación continua"],
    [renglones("Tema", "3"), "Tema 3"],
    [
      renglones("Some markers", "(e.g., IL in non-", "classical) on", "ART"),
      "Some markers (e.g., IL in non-classical) on ART",
    ],
    [enConsolas("if x:", "    y = 2*x*3", "\tz = 1"), "if x:<br>    y = 2\\*x*3<br>    z = 1"],
    [
      renglones("Mira:", "int x = 0;", "while (x &lt; 3) {", "  x = x + 1;", "}"),
      "Mira:<br>int x = 0;<br>while (x < 3) {<br>  x = x + 1;<br>}",
    ],
    [enConsolas("ls -l"), "ls -l"],
    [
      parrafo(
        texto("x = 1", '<w:rFonts w:ascii="Consolas"/>'),
        trozo("<w:br/>"),
        texto("y = 2", '<w:rFonts w:ascii="Consolas"/>'),
      ),
      "x = 1<br>y = 2",
    ],
  ];
  const celda = (dentro: string) => `<w:tc>${dentro}</w:tc>`;
  const filas = casos.map(([dentro], i) => `<w:tr>${celda(renglones(`Fila ${i}`))}${celda(dentro)}</w:tr>`);
  const leidas = (await leer(`<w:tbl>${filas.join("")}</w:tbl>`)).split("\n").filter((fila) => !fila.includes("---"));
  expect(leidas).toEqual(casos.map(([, leido], i) => `| Fila ${i} | ${leido} |`));
});

test("lo escrito en el color del que se habla, o repasado con el rotulador, se distingue aunque sea una frase entera", async () => {
  const [rojo, azul] = ["FF0000", "0563C1"].map((color) => `<w:color w:val="${color}"/>`);
  const frases = (marca: string) =>
    parrafo(texto("El sol es azul.", azul)) +
    parrafo(texto("La luna "), texto("gira", marca)) +
    parrafo(texto("Flota.", marca));
  const casos = [
    ["Las frases en rojo son falsas.", rojo!, ["La luna **gira**", "**Flota.**"]],
    ["Lee estas frases.", rojo!, ["La luna gira", "Flota."]],
    ["Lee estas frases.", '<w:highlight w:val="yellow"/>', ["La luna **gira**", "**Flota.**"]],
    ["Lo que va en negrita es falso.", "<w:b/>", ["La luna **gira**", "**Flota.**"]],
    ["Lee estas frases.", "<w:b/>", ["La luna **gira**", "**Flota.**"]],
  ] as const;
  for (const [enunciado, marca, leidas] of casos) {
    const leido = await leer(parrafo(texto(enunciado)) + frases(marca));
    expect(leido.split("\n\n")).toEqual([enunciado, "El sol es azul.", ...leidas]);
  }
  const opciones = ["a) Uno", "b) Dos", "c) Tres"].map((una, i) => parrafo(texto(una, i === 1 ? "" : rojo)));
  expect(await leer(parrafo(texto("Las buenas, en rojo:")) + opciones.join(""))).toContain(
    "a) **Uno**\n\nb) Dos\n\nc) **Tres**",
  );
});

test("un poema de Word guarda sus versos y sus estrofas, y otros párrafos cortos siguen siendo cada uno el suyo", async () => {
  const enParrafos = (escritos: readonly string[]) =>
    leer(escritos.map((uno) => (uno ? parrafo(texto(uno)) : parrafo())).join(""));
  const poema = [
    [
      "Con diez cañones por banda,",
      "viento en popa, a toda vela,",
      "no corta el mar, sino vuela",
      "un velero bergantín.",
    ],
    ["La luna en el mar riela,", "en la lona gime el viento"],
  ];
  expect(
    await enParrafos(["Lee este poema y contesta.", "", ...poema[0]!, "", "", ...poema[1]!, "1. ¿Quién habla?"]),
  ).toBe(
    ["Lee este poema y contesta.", ...poema.map((estrofa) => estrofa.join("  \n")), "1. ¿Quién habla?"].join("\n\n"),
  );
  const material = [
    "Qué hay que traer",
    "Una regla",
    "Un compás",
    "",
    "Para la semana que viene",
    "Un lápiz",
    "Una goma",
  ];
  const frases = [
    "Hola, Ana:",
    "",
    "Mañana no hay clase.",
    "",
    "Si puedes, avisa,",
    "",
    "por favor,",
    "",
    "a los demás,",
    "",
    "Eva",
  ];
  for (const otros of [material, frases]) {
    expect(await enParrafos(otros)).toBe(otros.filter(Boolean).join("\n\n"));
  }
});

test("la celda que sigue a la de encima ocupa su columna, aunque su programa diga que no ocupa ninguna", async () => {
  const fila = (...celdas: readonly string[]) => `<w:tr>${celdas.join("")}</w:tr>`;
  const celda = (escrita: string, como = "") =>
    `<w:tc><w:tcPr>${como}</w:tcPr>${parrafo(escrita && texto(escrita))}</w:tc>`;
  const sigue = celda("", '<w:vMerge/><w:gridSpan w:val="0"/>');
  const filas = [
    fila(celda("Nivel", '<w:vMerge w:val="restart"/>'), celda("Alto"), celda("3")),
    fila(sigue, celda("Medio"), celda("2")),
    fila(sigue, celda("Bajo"), celda("1")),
  ];
  expect(await leer(`<w:tbl>${filas.join("")}</w:tbl>`)).toMatch(/Nivel \| Medio \| 2 \|\n\| Nivel \| Bajo \| 1/);
});

test("la lista que va debajo de un enunciado numerado a mano no sigue su cuenta", () => {
  const lista = (...puntos: readonly string[]) => `<ol>${puntos.map((punto) => `<li>${punto}</li>`).join("")}</ol>`;
  // «2.», detrás de la respuesta de «1.»: sigue su cuenta.
  const sigue = `<ol><li><a id="${MARCA_DE_LISTA}2."></a>Aitana</li></ol>`;
  const html = `<p>2. Di qué es</p>${lista("Ares")}<p>Es…</p>${sigue}<p>3. Resume</p><p>Así:</p>${lista("Uno")}`;
  expect(htmlAMarkdown(html).markdown).toBe(
    "2. Di qué es\n   1. Ares\n\n      Es…\n\n   2. Aitana\n3. Resume\n\nAsí:\n\n1. Uno",
  );
});

test("la raya que alguien ha hecho con guiones, tachados o no, no es una fila de la tabla", async () => {
  const fila = (escrito: string, letra?: string) =>
    `<w:tr>${["a", "b"].map((cual) => `<w:tc>${parrafo(texto(escrito || cual, letra))}</w:tc>`).join("")}</w:tr>`;
  const tabla = [fila(""), fila("--------", "<w:strike/>"), fila("-"), fila("no", "<w:strike/>")].join("");
  expect(await leer(`<w:tbl>${tabla}</w:tbl>`)).toBe("| a | b |\n| --- | --- |\n| - | - |\n| ~~no~~ | ~~no~~ |");
});

test("la lista que va más adentro que la de delante cuelga de su último punto, aunque Word las tenga por iguales", () => {
  const punto = (cual: string, marca: string, escrito: string) =>
    `<li><a id="${MARCA_DE_LISTA}${marca}"></a><a id="${MARCA_DE_SANGRIA}${cual}"></a>${escrito}</li>`;
  const puntos = [
    punto("1 720", "1.", "Montes"),
    punto("2 1440", "1.", "Ares"),
    punto("2 1440", "2.", "Aitana"),
    punto("1 720", "2.", "Ríos"),
    punto("3 720", "-", "Turia"),
  ];
  expect(htmlAMarkdown(`<ol>${puntos.join("")}</ol>`).markdown).toBe(
    "1. Montes\n   1. Ares\n   2. Aitana\n2. Ríos\n- Turia",
  );
});

test("de un esquema escrito en un renglón se sabe qué cuelga de qué", () => {
  const escribir = (...puntos: readonly (readonly [string, number])[]) =>
    esquemaSeguido(puntos.map(([texto, nivel]) => ({ texto, nivel })));
  expect(escribir(["a", 0], ["b", 1], ["c", 2], ["d", 1], ["e", 0])).toBe("a (b (c); d); e");
  expect(escribir(["a", 1], ["b", 1])).toBe("a; b");
});

test("el párrafo entero en negrita la conserva entre otros que no la llevan, también si se la pone su estilo", async () => {
  const negrita = (escrito: string) => parrafo(texto(escrito, "<w:b/>"));
  const seguido = parrafo(texto("Se explica en la página siguiente."));
  const portada = ["Instituto Sur", "Biología", "Ana Ruiz", "Curso de tarde"].map(negrita).join("");
  const casos = [
    [seguido + negrita("Alteración del receptor") + seguido, "**Alteración del receptor**"],
    [seguido + negrita("1. ¿Qué es una célula?") + seguido, "1. **¿Qué es una célula?**"],
    [seguido + negrita("Figura 1. La célula") + seguido, "Figura 1. La célula"],
    [seguido + negrita("Es así.") + negrita("Y así."), "Es así."],
    [seguido + portada + seguido.repeat(4), "Instituto Sur"],
    [seguido + negrita("Métodos 14") + parrafo(texto("Muestreo 15")), "Métodos 14"],
  ] as const;
  for (const [cuerpo, escrito] of casos) expect((await leer(cuerpo)).split("\n\n")[1]).toBe(escrito);
  const estilo = (id: string, dentro: string) =>
    `<w:style w:type="paragraph" w:styleId="${id}"><w:name w:val="${id}"/>${dentro}</w:style>`;
  const estilos = estilo("Termino", "<w:pPr><w:keepNext/></w:pPr><w:rPr><w:b/></w:rPr>");
  const conEstilo = `<w:p><w:pPr><w:pStyle w:val="Termino"/></w:pPr>${texto("Metabolismo")}</w:p>`;
  expect(await leer(seguido + conEstilo + seguido, "", { styles: estilos })).toContain("\n\n**Metabolismo**\n\n");
});
