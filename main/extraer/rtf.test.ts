import { expect, test } from "vitest";
import { quitarDestacado } from "./destacado.ts";
import { markdownDeRtf } from "./markdownDeRtf.ts";
import { textoDeRtf } from "./rtf.ts";

const leer = (cuerpo: string) =>
  textoDeRtf(
    Buffer.from(
      `{\\rtf1\\ansi\\ansicpg1252\\deff0{\\fonttbl{\\f0\\fswiss\\fcharset0 Arial;}{\\f1\\fcharset2 Symbol;}{\\f2\\fcharset128 Mincho;}{\\f3\\fcharset204 Arial;}}
{\\stylesheet{\\s1 Normal;}{\\s2\\b heading 2;}{\\s3\\b T\\'edtulo 3;}{\\s4\\b Title;}{\\s5\\b TOC Title;}}{\\*\\generator Riched20;}\\pard ${cuerpo}}`,
      "latin1",
    ),
  );

test("un RTF de un Mac antiguo se lee con sus letras, lo diga como lo diga", () => {
  for (const cabecera of ["\\mac", "\\ansi\\ansicpg10000\\cocoartf102"]) {
    expect(textoDeRtf(Buffer.from(`{\\rtf1${cabecera} Espa\\'96a, l\\'d5estudi}`))).toBe("España, l’estudi");
  }
});

test("de un RTF sale lo que se lee, y no las órdenes con las que está escrito", () => {
  const casos: readonly (readonly [string, string])[] = [
    ["La c\\'e9lula\\par Tema\n 1\\'bfs\\'ed?\\par", "La célula\nTema 1¿sí?\n"],
    ["uno\\\ndos", "uno\ndos"], // como los escribe TextEdit
    ["\\uc1\\u8226 ?\\tab Espa\\u241\\'f1a \\{a\\}", "•\tEspaña {a}"],
    ["Espa\xf1a {\\f3 \xcc\xee\xf1\xea\xe2\xe0}", "España Москва"], // sin escribirlas como órdenes
    ["10{\\super 8} bacterias", "10^8 bacterias"],
    ["10\\up8 8\\par\\up0 y", "10^8\ny"],
    ["v{\\sub f}{\\super 2} = v{\\sub 0}t + g{\\sub d}h y CO\\dn4 2\\dn0 .", "v_f^2 = v0 t + g_d h y CO2."],
    ["{\\f1\\'71} y {\\f2\\'8a\\'bf\\'8e\\'9a}", "\uf071 y 漢字"],
    ["{\\footer Centro}{\\v oculto}{\\pict\\bin4 }}\\par}Fin{\\footnote Nota}.", "Fin [Nota]."],
    ['(A {\\field{\\*\\fldinst SYMBOL\n 200 \\\\f "Symbol" \\\\s 12}{\\fldrslt\\f1\\fs24}} B)', "(A \uf0c8 B)"],
    [
      "{\\listtext a)\\tab}\\ilvl0 Uno\\par{\\listtext\\pard b)\\tab}\\ilvl1 dos\\par{\\listtext c)\\tab}tres\\par\\pard Fin",
      "a)\tUno\n\tb)\tdos\n\tc)\ttres\nFin",
    ],
    ["{\\listtext\\tab}\\ilvl8 Título\\par", "\u0018Título\n"], // dice su nivel, por si sigue un punto
    ["Dos{\\super\\chftn{\\*\\footnote\\chftn Nota}}.", "Dos [Nota]."],
    ["3 m{\\super 2}{\\footnote O 3·10{\\super 4}}.", "3 m^2 [O 3·10^4]."],
    ["Fin}}\\footnote", "Fin"], // con llaves de más
    ["Dos{\\footnote\\chftn\\~{Una\\par}{nota\\par}}.", "Dos [Una nota]."],
    [
      "Sea {\\mmath{\\*\\moMath{\\mf{\\mnum{\\mr \\u960\\'3f}}{\\mden{\\mr 2}}}{\\md{\\mdPr{\\mbegChr [}{\\mendChr ]}}{\\me{\\mr x}}}}}.",
      "Sea π/2 [x].",
    ],
    [
      "{\\mmath{\\*\\moMathPara{\\*\\moMath{\\mr a=b}{\\mr \\line }}{\\*\\moMath{\\mr c=d}}}}{\\mmath{\\*\\moMathPara{\\*\\moMath{\\mr e=f}}}}",
      "a = b\vc = d\ve = f",
    ],
    ["No {\\strike es }{\\strike as\\'ed} vale", "No ~~es as\u00ed~~ vale"],
    ["Frase{\\*\\annotation{\\*\\atnref 1}{Falta la fuente.}}.", "Frase [Comentario: Falta la fuente.]."],
    [
      "Uno{\\shp{\\*\\shpinst{\\sp{\\sn a}}{\\shptxt Dentro\\par}}{\\shprslt{\\*\\do Dentro}}} sigue.\\par Dos",
      "Uno sigue.\nDentro\nDos",
    ],
    ["{\\footer{\\shp{\\*\\shpinst{\\shptxt Pie\\par}}}}Uno", "Uno"],
    [
      "{\\field{\\*\\fldinst FORMCHECKBOX {\\*\\formfield{\\ffres25\\ffdefres1}}}{\\fldrslt }} S\\'ed {\\field{\\*\\fldinst FORMCHECKBOX {\\*\\formfield{\\ffres0}}}{\\fldrslt }} No",
      "☒ Sí ☐ No",
    ],
    ["{1.1 Fin}{}#{\\footnote T_1}\n{}K{\\footnote Fin}Va\\par", "1.1 Fin\nVa\n"], // una ayuda de Windows
    ["Y {\\mmath {\\*\\shppict{\\pict 00}}}.", "Y [fórmula]."],
    [
      "Es {\\field{\\*\\fldinst{ EQ {\\i x}\\\\s\\\\up6({\\fs20 2})\\u8722?\\\\f(1,2)}}{\\fldrslt }} o {\\field{\\*\\fldinst EQ 3}{\\fldrslt tres}}.",
      "Es x^2−1/2 o tres.",
    ],
    ["El {\\plain L{\\up5\\fs18 A}T{\\dn7 E}X} y T{\\dn6 E}X", "El LaTeX y TeX"],
    ["A\\cell B\\cell\\row", "A\tB\t\n"],
    ["{\\pard\\intbl A\\par}\\cell{\\pard\\intbl B\\par C\\par}\\cell\\row", "A\tB\vC\t\n"],
    ["A\\par{\\footer\\pard\\intbl Pie\\par}B", "A\nB"],
    ["\\tlul\\tx9 Nombre:\\tab Curso:\\tab\\par", "Nombre: ____ Curso: ____ \n"],
    ["\\tldot\\tx9 Las aves\\tab 3\\par\\pard Edad:\\tab", "Las aves\t3\nEdad:\t"],
    // Ni el punto de una lista ni un tabulador son otra celda.
    ["\\intbl{\\listtext\\pard 1.\\tab}\\ilvl1 A\\tab B\\nestcell C\\cell\\row", "1. A B\vC\t\n"],
  ];
  for (const [cuerpo, texto] of casos) expect(leer(cuerpo)).toBe(texto);
});

test("las letras de una fuente de símbolos se conocen aunque Word ponga un espacio entre sus órdenes", () => {
  const letras = "{\\fonttbl{\\f0\\fbidi \\froman\\fcharset0 Arial;}{\\f3\\fbidi \\froman\\fcharset2 Symbol;}}";
  expect(textoDeRtf(Buffer.from(`{\\rtf1\\ansi${letras}Un {\\f3 a}.}`))).toBe("Un \uf061.");
});

test("la respuesta buena de un test de un RTF se distingue por su letra o su color", () => {
  const opciones = (buena: string, otras = "") =>
    ["Lyon", "Brest", "Niza"].map((una, i) => `${"abc"[i]}) {${i === 1 ? buena : otras}${una}}\\par `).join("");
  const negro = "\\ctextone\\ctint255\\cshade255\\red0\\green0\\blue0;";
  const colores = `{\\colortbl;${negro}\\red0\\green176\\blue80;}`;
  const casos = [
    ["\\b ", "", "b) **Brest**"],
    ["\\ul ", "", "b) **Brest**"],
    ["\\cf2 ", "\\cf1 ", "b) **Brest**"],
    ["\\highlight2 ", "", "b) **Brest**"],
    ["\\cf2 ", "\\cf2 ", undefined],
    ["\\cf1 ", "", undefined],
  ] as const;
  for (const [buena, otras, leida] of casos) {
    expect(markdownDeRtf(leer(colores + opciones(buena, otras)))?.split("\n\n")[1]).toBe(leida);
  }
  const conSubindice = leer("a) Sal\\par b) {\\ul H{\\sub 2}O}\\par c) Sosa\\par ");
  expect(markdownDeRtf(conSubindice)?.split("\n\n")[1]).toBe("b) **H2O**");
  // La letra puede ponerla la lista.
  const deLista = ["Lyon", "{\\b Brest}"].map((una, i) => `{\\listtext ${"ab"[i]})\\tab}${una}\\par `).join("");
  expect(markdownDeRtf(leer(deLista))).toContain("b)\t**Brest**");
});

test("en un RTF se distingue lo escrito en el color del que se habla, y lo repasado con el rotulador", () => {
  const colores = "{\\colortbl;\\red255\\green0\\blue0;\\red0\\green0\\blue255;}";
  const frase = "El {\\cf1 perro} {\\cf2 come} y {\\highlight2 bebe}.";
  expect(markdownDeRtf(leer(`${colores}${frase}`))).toBe("El perro come y **bebe**.");
  expect(markdownDeRtf(leer(`${colores}En {\\b rojo}: ${frase}`))).toBe("En **rojo**: El **perro** come y **bebe**.");
});

test("un índice sin sus números de página no lleva los ceros que guardan su sitio", () => {
  const pagina = (numero: string) => `\\tab {\\field\\flddirty{\\*\\fldinst PAGEREF _2}{\\fldrslt ${numero}}}\\par `;
  const enlace =
    "\\tab {\\field{\\*\\fldinst HYPERLINK _2}{\\fldrslt {\\field{\\*\\fldinst PAGEREF _2}{\\fldrslt 000}}}}";
  expect(leer(`Uno${pagina("000")}Dos${pagina("10")}`)).toBe("Uno\nDos\t10\n");
  expect(leer(`\\tldot\\tx9 Uno${enlace}\\par`)).toBe("Uno\n");
});

test("lo que sólo dice el encabezado de un RTF se lee delante, una vez", () => {
  const fecha = "{\\field{\\*\\fldinst { DATE }}{\\fldrslt {3 de mayo de 2024}}}";
  const deTodas = `{\\header\\pard Examen\\tab 2.\\'ba B\\par ${fecha}\\par Hoja 2 | P\\'e1gina 1 de 3\\par}`;
  const pie = "{\\footer\\pard IES Cervantes\\par Fuente: INE\\par}";
  expect(leer(`${deTodas}${pie}La c\\'e9lula`)).toBe("Examen\n2.º B\nHoja 2\nLa célula\nFuente: INE");
  expect(leer(`\\titlepg{\\headerf Tema {\\b 3}}${deTodas}La c\\'e9lula`)).toBe("Tema 3\nLa célula");
  expect(leer("{\\header Tema 3}La c\\'e9lula")).toBe("Tema 3\nLa célula");
  expect(leer("{\\header Examen 2}El examen dura 2 horas")).toBe("Examen 2\nEl examen dura 2 horas");
  const delCentro = "IES Cervantes, tel. 91 555 01 23\\par Tel\\'e9fono:\\tab 915550123";
  expect(leer(`{\\header La invenci\\'f3n del tel\\'e9fono\\par ${delCentro}}Uno`)).toBe(
    "La invención del teléfono\nUno",
  );
  expect(leer("{\\header La c\\'e9lula}1. LA C\\'c9LULA")).toBe("1. LA CÉLULA");
  const enSecciones =
    "{\\header Examen A}Uno\\sect\\sectd Dos\\sect {\\header Examen B}{\\footer Fuente: INE}Tres\\sect Cuatro";
  expect(leer(enSecciones)).toBe("Examen A\nUno\nDos\nExamen B\nTres\nCuatro\nFuente: INE");
  // Una sección puede empezar en medio de algo escondido, y un texto puede hablar de ellas.
  expect(leer("Uno{\\v nada\\sect{\\header Examen B}}Dos")).toBe("Uno\nExamen B\nDos");
  expect(leer("La orden \\\\sect {\\header Examen A}la parte")).toBe("Examen A\nLa orden \\sect la parte");
});

test("la imagen de un RTF que dice algo deja su señal detrás de su párrafo, y las demás, no", () => {
  const imagen = (lado: number, escala = 100) =>
    `{\\pict{\\*\\picprop{\\sp{\\sn a}{\\sv b}}}\\picscalex${escala}\\picscaley${escala}\\picwgoal${lado}\\pichgoal${lado}\\pngblip 89ab}`;
  const deWord = (lado: number) => `{\\*\\shppict${imagen(lado)}}{\\nonshppict${imagen(lado)}}`;
  const dibujada = `{\\shp{\\*\\shpinst{\\sp{\\sn pib}{\\sv ${imagen(5000)}}}}{\\shprslt\\par ${imagen(5000)}\\par}}`;
  const casos: readonly (readonly [string, string])[] = [
    [`Mira ${deWord(5000)}esto.\\par Fin`, "Mira esto.\n[imagen]\nFin"],
    [`Mira${dibujada}.\\par Fin`, "Mira.\n[imagen]\nFin"],
    [`Mira${imagen(5000, 10)}.\\par`, "Mira.\n"],
    [`Uno\\par ${deWord(5000)}\\par\\par {\\b Figura 1.} La c\\'e9lula`, "Uno\n\n[imagen]\n\nFigura 1. La célula"],
    [`${deWord(2400)}\\par Instituto`, "\nInstituto"],
    [`\\intbl A${deWord(5000)}\\cell\\row\\intbl B\\cell\\row\\pard Fin`, "A\t\nB\t\n[imagen]\nFin"],
    [`{\\header Uno${deWord(5000)}}Dos`, "Uno\nDos"],
    [deWord(5000), ""],
  ];
  for (const [cuerpo, texto] of casos) expect(quitarDestacado(leer(cuerpo))).toBe(texto);
});

test("los títulos de un RTF salen de su estilo o de su nivel, y lo demás se sigue leyendo igual", () => {
  const cuerpo =
    "\\outlinelevel0 Tema\\par\\pard\\s2 {\\b Uno}\\par\\pard\\s3 Dos\\par\\pard\\s1 # 2*3*4\\par A\\cell B\\cell\\row\\outlinelevel9 Un\\line verso\\par";
  expect(markdownDeRtf(leer(cuerpo))).toBe(
    "# Tema\n\n## Uno\n\n### Dos\n\n\\# 2\\*3*4\n\n| A | B |\n| --- | --- |\n\nUn  \nverso",
  );
  expect(markdownDeRtf(leer("\\s4 Las aves\\par\\pard Vuelan.\\par"))).toBe("# Las aves\n\nVuelan.");
  const arriba = "\\qc\\b\\fs36 Las aves\\par";
  expect(markdownDeRtf(leer(`\\par ${arriba}\\pard\\plain Vuelan.\\par\\pard${arriba}`))).toBe(
    "# Las aves\n\nVuelan.\n\n**Las aves**",
  );
  expect(markdownDeRtf(leer("\\b Todo.\\b0\\par Esto {\\b s\\'ed} y {\\ul no}.\\par"))).toBe(
    "**Todo.**\n\nEsto **sí** y no.",
  );
  // Menos si es el rótulo de lo que sigue.
  expect(markdownDeRtf(leer("\\b Memoria\\b0\\par Se pierde."))).toBe("**Memoria**\n\nSe pierde.");
  expect(
    markdownDeRtf(leer("\\s2 El cuerpo\\line y la mente\\par /ini f\\line @ g\\par\\pard {\\b -} -\\tab resta\\par")),
  ).toBe("## El cuerpo y la mente\n\n## /ini f\n\n## @ g\n\n\\- -\tresta");
  for (const sinTitulos of ["# Sin títulos\\par", "\\s5 Índice\\par"]) {
    expect(markdownDeRtf(leer(sinTitulos))).toBeNull();
  }
});

test("los puntos de un RTF son una lista de Markdown, cada uno dentro del suyo", () => {
  const punto = (marca: string, nivel: number, texto: string) =>
    `{\\listtext\\pard  ${marca}\\tab}\\ilvl${nivel} ${texto}\\par\\pard `;
  const lista = [
    punto("\\u8226\\'95", 0, "Fuentes"),
    punto("1.", 1, "Contrato"),
    punto("", 1, "SELECT precio\\line FROM ventas;"),
    punto("\\u8211\\'96", 2, "2*3*4"),
    punto("2.", 1, "Ley\\line # 3"),
    punto("\\u8226\\'95", 0, "Sujetos"),
  ].join("");
  expect(markdownDeRtf(leer(`\\s2 Tema\\par\\pard ${punto("", 0, "Hay dos.")}${lista}Fin\\par`))).toBe(
    "## Tema\n\nHay dos.\n\n- Fuentes\n  1. Contrato\n\n     SELECT precio  \n     FROM ventas;\n\n     - 2\\*3*4\n  2. Ley  \n     \\# 3\n- Sujetos\n\nFin",
  );
  const letras = [punto("a.", 0, "Tutela"), punto("\\u8211\\'96", 1, "De todos"), punto("b.", 0, "Voto")];
  const sueltas = [punto("a.", 0, "Uno"), punto("b.", 0, "Dos")].join("");
  const derecho = `${letras.join("")}${punto("\\u8226\\'95", 0, "Dignidad")}Fin\\par ${sueltas}`;
  expect(markdownDeRtf(leer(`\\s2 Tema\\par\\pard ${derecho}`))).toBe(
    "## Tema\n\n- a. Tutela\n  - De todos\n- b. Voto\n- Dignidad\n\nFin\n\n\u00a0a.\tUno\n\n\u00a0b.\tDos",
  );
  // Hay programas que escriben la marca como un texto más.
  const sangrado = (li: number, dentro: string) => `\\pard\\li${li}\\fi-360 ${dentro}\\par`;
  const escrita = [
    sangrado(360, "\\bullet\\tab Manejo:"),
    sangrado(720, "\\endash\\tab Ligar"),
    sangrado(360, "\\bullet\\tab Alta"),
  ].join("");
  expect(markdownDeRtf(leer(`\\s2 Tema\\par${escrita}`))).toBe("## Tema\n\n- Manejo:\n  - Ligar\n- Alta");
  const preguntas = `{\\b 2. Di qu\\'e9 es}\\par ${punto("1.", 0, "Ares")}${punto("2.", 0, "Aitana")}3. Resume\\par`;
  expect(markdownDeRtf(leer(`\\s2 Tema\\par\\pard ${preguntas}`))).toBe(
    "## Tema\n\n2. Di qué es\n   1. Ares\n   2. Aitana\n3. Resume",
  );
  // En una tabla, «a)» y el guion de una casilla no son puntos.
  expect(markdownDeRtf("\u0001Tema\na)\tUno\t3\t\n\t-\t5\t")).toBe(
    "# Tema\n\n| a) | Uno | 3 |\n| --- | --- | --- |\n|  | - | 5 |",
  );
});

test("los renglones de un RTF que explican un signo no son una lista, que se lo quitaría", () => {
  const leido = (...signos: readonly string[]) =>
    markdownDeRtf(`\u0001Tema\n${signos.map((signo) => `${signo}\tUno`).join("\n")}\nFin`)!
      .split("\n")
      .filter(Boolean);
  const casos: readonly (readonly [signos: readonly string[], leidos: readonly string[]])[] = [
    [
      ["+", "-", "**", "/"],
      ["\\+\tUno", "\\-\tUno", "**\tUno", "/\tUno"],
    ],
    [["%"], ["%\tUno"]],
    [
      ["✓", "✗"],
      ["✓\tUno", "✗\tUno"],
    ],
    [
      ["✓", "✓"],
      ["- Uno", "- Uno"],
    ],
    [
      ["•", "-", "=>"],
      ["- Uno", "- Uno", "=>\tUno"],
    ],
  ];
  for (const [signos, leidos] of casos) expect(leido(...signos)).toEqual(["# Tema", ...leidos, "Fin"]);
});

test("un libro con miles de subíndices no tarda más por cada uno", () => {
  const formula = "El {\\b agua} es H{\\sub 2}O.\\par ";
  expect(quitarDestacado(leer(formula.repeat(10_000)))).toBe("El agua es H2O.\n".repeat(10_000));
});

test("un encabezado con miles de guiones o de campos a medias se lee enseguida", () => {
  expect(leer(`{\\header Examen ${"-".repeat(100_000)}.}Uno`)).toMatch(/^Examen -+\.\nUno$/);
  expect(leer(`{\\header Examen {\\fldinst\\${"a".repeat(200_000)}}}Uno`)).toBe("Examen\nUno");
});

test("un programa de un RTF guarda sus renglones y sus sangrías, las lleve él o su párrafo", () => {
  const letras = "{\\fonttbl{\\f0\\froman\\fcharset0 Arial;}{\\f3\\fmodern\\fprq1 Courier New{\\*\\falt Arial};}}";
  const programa = [
    "\\li360 {\\f3 def signo(x):}\\par",
    "\\pard\\li360\\fi708 {\\f3 if x < 0:}\\par\\pard\\par",
    "\\pard\\li1776 {\\f3 {\\b return} -1}\\par",
    "\\pard\\li360 {\\f3 \\tab return 1}\\par\\pard ",
  ].join("");
  const frase = "Mira c\\'f3mo se hace un programa.\\par ";
  const leido = "Mira cómo se hace un programa.\n\n```\ndef signo(x):\n\tif x < 0:\n\n\t\treturn -1\n\treturn 1\n```";
  const conLetras = (cuerpo: string) => markdownDeRtf(textoDeRtf(Buffer.from(`{\\rtf1\\ansi${letras}${cuerpo}}`)));
  expect(conLetras(frase + programa)).toBe(leido);
  expect(conLetras(`${frase}{\\f3 x = 1`)).toBe("Mira cómo se hace un programa.\n\n```\nx = 1\n```");
  const enCelda = "\\intbl Suma\\cell int x = 0;\\par while (x < 3) \\{\\par   x++;\\par \\}\\cell\\row\\pard\\s2 Fin";
  expect(markdownDeRtf(leer(enCelda))).toContain("| Suma | int x = 0;<br>while (x < 3) {<br>\u00a0\u00a0x++;<br>} |");
  // Un párrafo sangrado no es de ningún programa.
  expect(markdownDeRtf(leer("\\li720 Uno\\par"))).toBeNull();
});

test("en una tabla de un RTF, lo que va detrás de unas celdas unidas queda en su columna", () => {
  const fila = (celdas: readonly string[], ...escritas: readonly string[]) =>
    `\\trowd${celdas.join("")}\\pard\\intbl ${escritas.map((una) => `${una}\\cell `).join("")}\\row `;
  const sueltas = ["\\cellx1000", "\\cellx2000", "\\cellx3000"];
  const tabla = [
    fila(["\\cellx2000", "\\cellx3000"], "Ley", "Fecha"),
    fila(["\\clvmgf\\cellx1000", ...sueltas.slice(1)], "Cádiz", "a", "1812"),
    fila(["\\clvmrg\\cellx1000", ...sueltas.slice(1)], "", "b", "1820"),
    fila(["\\clmgf\\cellx1000", "\\clmrg\\cellx2000", "\\cellx3000"], "Moyano", "", "1857"),
  ].join("");
  expect(markdownDeRtf(leer(`\\s2 Tema\\par ${tabla}\\pard Fin\\par`))).toBe(
    "## Tema\n\n| Ley | Ley | Fecha |\n| --- | --- | --- |\n| Cádiz | a | 1812 |\n| Cádiz | b | 1820 |\n| Moyano | Moyano | 1857 |\n\nFin",
  );
});

test("el enlace que no dice a dónde lleva trae su dirección, y el de una palabra de una frase o de un título, no", () => {
  const enlace = (texto: string, direccion = "https://ine.es/a") =>
    `{\\field{\\*\\fldinst{HYPERLINK "${direccion}"}}{\\fldrslt{\\ul ${texto} }}}`;
  const casos: readonly (readonly [string, string])[] = [
    [`${enlace("Gu\\u237?a")}\\line ${enlace("Censo")}\\par`, "Guía (https://ine.es/a)\vCenso (https://ine.es/a)\n"],
    [`Est\\'e1 ${enlace("aqu\\'ed")}.\\par`, "Está aquí (https://ine.es/a).\n"],
    [`La ${enlace("poblaci\\'f3n")}crece.\\par`, "La población crece.\n"],
    [`${enlace("www.ine.es")}\\par`, "www.ine.es \n"],
    [`${enlace("Censo", "censo.md")}\\par`, "Censo \n"],
    [`\\pard\\s2 ${enlace("Censo")}\\par`, "\u0002Censo \n"],
  ];
  expect(casos.map(([cuerpo]) => quitarDestacado(leer(cuerpo)))).toEqual(casos.map(([, leido]) => leido));
});
