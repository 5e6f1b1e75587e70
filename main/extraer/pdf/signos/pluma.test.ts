import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import {
  distinguirIguales,
  pegarInclinadas,
  ponerCifras,
  ponerPerdidos,
  ponerUnidas,
  separarElevados,
} from "./devolverSignos.ts";
import type { Fuente } from "./fuente.ts";
import { deSuLetra } from "./malLeidos.ts";
import { Pluma } from "./pluma.ts";
import { ponerTildes } from "./tildesAparte.ts";

const plumaDe = (commonObjs: ReadonlyMap<string, unknown>) =>
  new Pluma({ commonObjs } as unknown as PDFPageProxy, { x: 0, y: 0, ancho: 600, alto: 800 });

test("las barras altas de LaTeX que el lector toma por espacios vuelven a su sitio, y las sumas que da por paréntesis lo son", () => {
  const nombres = new Map([
    ["signos", { name: "EAAZZM+CMEX10" }],
    ["letras", { name: "CZDMXB+CMMI10" }],
    ["cuentas", { name: "GMJHRT+CMSY10" }],
    ["euler", { name: "QFHUFF+EUEX10" }],
  ]);
  const pluma = plumaDe(nombres);
  const escribir = (letra: string, x: number, unicode: string, originalCharCode = 0) => {
    pluma.seguir(OPS.setFont, [letra, 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, 700]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode, originalCharCode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
  };
  for (const [letra, x, unicode] of [
    ["letras", 50, "a"],
    ["signos", 56, "\f"],
    ["letras", 62, "b"],
  ] as const) {
    escribir(letra, x, unicode);
  }
  expect(pluma.fin).toBe(67);
  const trozo = (str: string, x: number) => ({ str, fontName: "letras", width: 5, transform: [10, 0, 0, 10, x, 700] });
  const puestos = ponerPerdidos([trozo("a", 50), trozo("b", 62)], pluma.perdidos);
  expect(puestos.map(({ str, transform }) => [str, transform[4]])).toEqual([
    ["a", 50],
    ["\f", 56],
    ["b", 62],
  ]);

  // El «⊖» está en el sitio del tabulador.
  escribir("cuentas", 68, "\t");
  expect(pluma.perdidos.at(-1)).toMatchObject({ str: "\t", fontName: "cuentas" });
  // Y una llave de las de Euler, en el del salto de línea.
  escribir("euler", 69, "\n");
  expect(pluma.perdidos.at(-1)).toMatchObject({ str: "\n", fontName: "euler" });

  escribir("signos", 70, "\0", 0x5a);
  escribir("signos", 80, "\0", 0x58);
  const [integral, , suma] = distinguirIguales(
    ["\0", "a", "\0"].map((str) => ({ str, fontName: str === "a" ? "letras" : "signos" })),
    pluma.iguales,
  );
  expect([integral!.str, suma!.str]).toEqual(["Z", "X"]);
});

test("las letras de una fuente con su propia medida ocupan lo que dice ella", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+Crlt", fontMatrix: [1 / 2048, 0, 0, 1 / 2048, 0, 0] }]]));
  pluma.seguir(OPS.setFont, ["f", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, 50, 700]], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.showText, [[{ unicode: "a", originalCharCode: 97, width: 1024 }]], [1, 0, 0, 1, 0, 0]);
  expect(pluma.fin).toBe(55);
});

test("un signo que el PDF llama por su nombre es ése, aunque diga que es otro", () => {
  const fuente = (name: string, ...nombres: [number, string][]): Fuente => ({ name, differences: new Map(nombres) });
  const letras = new Map([
    ["signos", fuente("HTDLRA+CMSY10", [0, "minus"], [20, "lessequal"], [48, "prime"])],
    ["altos", fuente("WXNBLU+CMEX10", [88, "summationdisplay"], [83, "uniontext"], [113, "radicalBig"])],
    ["letras", fuente("FUGMXX+LMMathItalic10-Regular", [12, "beta"], [27, "sigma"])],
    ["texto", fuente("WXNBLU+CMR10", [20, "lessequal"])],
    ["codigo", fuente("WXNBLU+CMTT10")],
    ["revista", fuente("KELJGB+AdvMT_SY", [4, "C21"])],
    ["times", fuente("IXYBHD+txexs", [5, "summationdisplay"])],
    ["utopia", fuente("KRJFBN+Fourier-Math-Extension")],
    ["signosDeUtopia", fuente("KRJFBN+Fourier-Math-Symbols")],
    ["flechas", fuente("POOXHP+MSAM10", [41, "therefore"])],
    ["deGrupos", fuente("ZXEGHA+CMMI10")],
    ["sinNombres", fuente("ZXEGHA+CMSY10")],
    ["negados", fuente("XEWGOI+Kp--M-Syc-Regular")],
    ["cursiva", fuente("FSWDGS+NewTXMI")],
    ["integrales", fuente("JUNSBA+esint10", [2, "circumflex"])],
    ["vectores", fuente("DQPAHR+TeX-vect10")],
    ["mathabx", fuente("UZKVVQ+TeX-matha10")],
    ["semantica", fuente("PXWOVV+stmary10")],
    ["iconos", fuente("GPTUFY+MarVoSym", [66, "B"])],
    ["marcas", fuente("SLXLZJ+Dingbats", [0x37, "a23"])],
    ["deInternet", fuente("QQUISX+FontAwesome5Free-Solid", [35, "envelope"], [209, "home"])],
    ["deUnaWeb", { ...fuente("BAAAAA+FontAwesome5Free-Solid", [2, "g2"], [3, "g3"]), isType3Font: true }],
    ["deLicencia", fuente("UXSZMM+CCIcons")],
    ["mnsymbol", fuente("NCOZKM+MnSymbol10", [208, "leftrightline"])],
    ["stix", fuente("ITCNIC+STIXTwoMath", [44, "horizontal.x"])],
    ["signosDeTimes", fuente("RPRVMR+txsys")],
    ["letrasDeUtopia", fuente("KRJFBN+Fourier-Math-Letters")],
    ["nombresRaros", fuente("QBPMQG+wasy10", [122, "dispvaroint"])],
    ["delCociente", fuente("JTLONM+MSBM10")],
    ["yhmath", fuente("ZIGIEF+Yhcmex", [0xf3, "ucircumflex"])],
    ["mathtime", fuente("GYEHCM+RMTMI")],
  ]);
  const pluma = plumaDe(letras);
  const escritos = [
    ["signos", "f", 20],
    ["signos", "2", 48],
    ["signos", "2", 0],
    ["signos", "*", 3],
    ["altos", "\0", 88],
    ["altos", "∩", 84],
    ["altos", "\0", 83],
    ["altos", "\0", 113],
    ["letras", "´", 12],
    ["letras", "Ã", 27],
    ["texto", "f", 20],
    ["texto", "\\", 0x5c],
    ["texto", "\u0018", 0x18],
    ["codigo", "\\", 0x5c],
    ["revista", "\u0004", 4],
    // Sin su nombre se sabe por su sitio, que no es el mismo en todas.
    ["times", "\u0005", 5],
    ["times", "÷", 0xd6],
    ["times", "√", 0x70],
    ["utopia", "μ", 0xb5],
    ["negados", "<", 0x3c],
    ["cursiva", "⊲", 0x9d],
    ["integrales", "ˆ", 0x02],
    ["vectores", "»", 0x14],
    ["mathabx", "p", 0x70],
    ["mathabx", "ﬂ", 0x1d],
    ["mnsymbol", "Ð", 0xd0],
    ["stix", ",", 0x2c],
    // Con LuaTeX, de su número sólo llega el final, que es el de una letra coreana.
    ["cursiva", "푋", 0x2d],
    ["signosDeTimes", "b", 0x62],
    ["signosDeTimes", "0", 0x30],
    ["cursiva", "\u0095", 0x95],
    ["letrasDeUtopia", "≤", 0xb2],
    ["semantica", "J", 0x4a],
    ["iconos", "¤", 0xa4],
    ["iconos", "B", 0x42],
    ["marcas", "3", 0x33],
    ["marcas", ":", 0x37],
    ["deInternet", "#", 0x23],
    ["deInternet", "Ñ", 0xd1],
    ["deInternet", "Python", 0x163], // hay documentos que lo nombran
    ["deUnaWeb", "\uf061", 2],
    ["deUnaWeb", "\uf0eb", 3],
    ["deLicencia", "b", 0x62],
    ["signosDeUtopia", "É", 0xc9],
    ["signosDeUtopia", "Õ", 0xd5],
    ["flechas", "⇒", 0x13],
    ["flechas", "6", 41],
    ["deGrupos", "/", 0x2f],
    ["deGrupos", "/", 0x3d], // la barra de «a/b» también llega por ella
    ["sinNombres", "π", 0xb9],
    ["nombresRaros", "z", 0x7a],
    ["delCociente", "/", 0x1e],
    ["yhmath", "Û", 0xf3],
    ["yhmath", "‹", 0xdc],
    ["mathtime", "1", 0x31],
  ] as const;
  for (const [letra, unicode, originalCharCode] of escritos) {
    pluma.seguir(OPS.setFont, [letra, 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode, originalCharCode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
  }
  // El lector da por separado las letras unidas.
  const trozos = escritos.map(([fontName, str]) => ({ fontName, str: str.replace("ﬂ", "fl") }));
  expect(distinguirIguales(trozos, pluma.iguales).map(({ str }) => str)).toEqual([
    "≤",
    "′",
    "−",
    "∗",
    "∑",
    "⋂",
    "⋃",
    "√",
    "β",
    "σ",
    "f",
    "“",
    "¸",
    "\\",
    "≥",
    "∑",
    "∏",
    "√",
    "(",
    "∉",
    "▷",
    "∫",
    "→",
    "(",
    "≇",
    "−",
    "−",
    "𝑋",
    "⌊",
    "′",
    ".",
    "ϵ",
    "⟦",
    "€",
    "✉",
    "✓",
    "✗",
    "✉",
    " ",
    " ",
    "→",
    " ",
    " ",
    "≤",
    "⊭",
    "⇉",
    "∴",
    "◁",
    "/",
    "⪯",
    "∮",
    "╱",
    "⌢",
    "~",
    "Δ",
  ]);
  // El más grande está en el sitio del espacio, y el lector no da los guiones blandos ni la barra de «cmap».
  pluma.seguir(OPS.setFont, ["times", 10], [1, 0, 0, 1, 0, 0]);
  const callados = Array.from(" \u00ad\u20d2", (unicode) => ({
    unicode,
    originalCharCode: unicode.charCodeAt(0),
    width: 500,
  }));
  pluma.seguir(OPS.showText, [callados], [1, 0, 0, 1, 0, 0]);
  expect(pluma.perdidos.map(({ str, escritas }) => [str, escritas - pluma.perdidos[0]!.escritas])).toEqual([
    ["(", 0],
    ["⎜", 0],
    ["|", 0],
  ]);
  // Por la barra de un determinante llega también el pico de una llave.
  pluma.seguir(OPS.showText, [[{ unicode: "|", originalCharCode: 0x7c, width: 500 }]], [1, 0, 0, 1, 0, 0]);
  const barras = ["|", "|"].map((str) => ({ str, fontName: "times" }));
  expect(distinguirIguales(barras, pluma.iguales).map(({ str }) => str)).toEqual(["|", "︸"]);
  // El «1.» de una letra no es el «.» de otra con un 1 más en su nombre.
  const titulo = { str: "1. Uno", fontName: "f1" };
  expect(distinguirIguales([titulo], new Map([[deSuLetra("f11", "."), "."]]))).toEqual([titulo]);
  // La de las letras tiene la «ψ» en el del espacio.
  pluma.seguir(OPS.setFont, ["deGrupos", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.showText, [[{ unicode: " ", originalCharCode: 0x20, width: 651 }]], [1, 0, 0, 1, 0, 0]);
  expect(pluma.perdidos.at(-1)!.str).toBe("ψ");
  // Y «yhmath», la raíz de un quebrado en el de otro.
  pluma.seguir(OPS.setFont, ["yhmath", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.showText, [[{ unicode: " ", originalCharCode: 0xca, width: 1000 }]], [1, 0, 0, 1, 0, 0]);
  expect(pluma.perdidos.at(-1)!.str).toBe("√");
});

test("en un PDF que se ha vuelto a guardar, «1/2 μ» no lleva un triángulo, una «ψ» y una «θ»", () => {
  const [sitio, enWindows] = ["/".charCodeAt(0), Array.from({ length: 256 }, () => "")];
  enWindows[sitio] = "slash";
  enWindows[0x20] = "space";
  enWindows[0xb5] = "mu";
  enWindows[0xe1] = "aacute";
  const fuentes = {
    conSuNombre: {
      name: "CMMI9",
      differences: new Map([
        [0x20, "space"],
        [sitio, "slash"],
        [0xb5, "mu"],
      ]),
    },
    comoUnTexto: { name: "CMMI9", defaultEncoding: enWindows, isSymbolicFont: false },
    deLinux: { name: "CMMI9", type: "Type1", defaultEncoding: enWindows, isSymbolicFont: true },
    deTex: { name: "CMMI9", defaultEncoding: enWindows, isSymbolicFont: true },
  };
  const leidos = Object.keys(fuentes).map((letra) => {
    const pluma = plumaDe(new Map(Object.entries(fuentes)));
    pluma.seguir(OPS.setFont, [letra, 10], [1, 0, 0, 1, 0, 0]);
    const pintados = ["/", " ", "µ"].map((unicode) => ({
      unicode,
      originalCharCode: unicode.charCodeAt(0),
      width: 500,
    }));
    pluma.seguir(OPS.showText, [pintados], [1, 0, 0, 1, 0, 0]);
    const trozos = ["/", "μ"].map((str) => ({ fontName: letra, str }));
    return [...distinguirIguales(trozos, pluma.iguales), ...pluma.perdidos].map(({ str }) => str).join("");
  });
  expect(leidos).toEqual(["/μ", "/μ", "/μ", "◁θψ"]);
});

test("la barra de «ł» y de «ℏ», que está en el sitio del espacio, es de la letra que se pinta encima", () => {
  const fuentes = { texto: { name: "ABCDEF+CMR10" }, deWord: { name: "ABCDEF+Calibri" } };
  const pluma = plumaDe(new Map(Object.entries(fuentes)));
  const letra = (unicode: string) => ({ unicode, originalCharCode: unicode.charCodeAt(0), width: 278 });
  // En las demás, un espacio que no ocupa nada es un espacio.
  pluma.seguir(OPS.setFont, ["deWord", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.showText, [[letra(" "), 278, letra("L")]], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.setFont, ["texto", 10], [1, 0, 0, 1, 0, 0]);
  // Detrás de un espacio de verdad, la «l» lo es.
  pluma.seguir(OPS.showText, [[letra(" "), 278, letra("l"), letra(" "), letra("l")]], [1, 0, 0, 1, 0, 0]);
  const trozo = { str: "Ll l", fontName: "texto", width: 8, transform: [10, 0, 0, 10, 0, 0] };
  expect(ponerCifras([trozo], pluma.cifras)[0]!.str).toBe("Lł l");
});

test("una cifra de las de antes es la que dice su nombre, aunque esté en el sitio de otra", () => {
  const antigua = { name: "UOYOEK+LMRoman8", differences: new Map([[51, "one.oldstyle"]]) };
  const pluma = plumaDe(new Map([["antigua", antigua]]));
  pluma.seguir(OPS.setFont, ["antigua", 10], [1, 0, 0, 1, 0, 0]);
  const letras = Array.from("a 3", (unicode) => ({ unicode, originalCharCode: unicode.charCodeAt(0), width: 500 }));
  pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
  // El lector junta en un trozo lo de dos fuentes, y en la otra el «3» es un tres.
  const trozo = { str: "a 3 y 3", fontName: "otra", width: 35, transform: [10, 0, 0, 10, 50, 700] };
  expect(ponerCifras([trozo], pluma.cifras)[0]!.str).toBe("a 1 y 3");
});

test("los ángulos de «⟨x⟩» que un documento da por paréntesis no son las dos flechas que hay en su sitio", () => {
  const pluma = plumaDe(new Map([["signos", { name: "GUOWTK+CMSY6" }]]));
  pluma.seguir(OPS.setFont, ["signos", 10], [1, 0, 0, 1, 0, 0]);
  const letras = [
    { unicode: "(", originalCharCode: 0x68, width: 389 },
    { unicode: ")", originalCharCode: 0x69, width: 389 },
    // El que llega con su orden se lee por ella: el del sitio de un ángulo no dice cuál es el siguiente.
    { unicode: "\\langle ", originalCharCode: 0x68, width: 389 },
  ];
  pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
  const trozo = { str: "()¤", fontName: "signos", width: 12, transform: [10, 0, 0, 10, 0, 0] };
  expect(ponerCifras([trozo], pluma.cifras)[0]!.str).toBe("⟨⟩¤");
});

test("una versalita es la letra que dice su nombre, aunque esté en el sitio de un guion blando o de un salto", () => {
  const nombres = ["F", "u.sc", "ntilde.sc", "d.sc", "four.denominator", "parenright"];
  const llegan = ["F", "p", "Ü", "\u00ad", "\f", ")"];
  const adobe = { name: "DAMLCZ+MinionPro-Regular", differences: new Map(nombres.map((nombre, i) => [i, nombre])) };
  const pluma = plumaDe(new Map([["adobe", adobe]]));
  pluma.seguir(OPS.setFont, ["adobe", 10], [1, 0, 0, 1, 0, 0]);
  const letras = llegan.map((unicode, originalCharCode) => ({ unicode, originalCharCode, width: 500 }));
  pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
  const trozo = { str: "FpÜ- )", fontName: "adobe", width: 30, transform: [10, 0, 0, 10, 0, 0] };
  expect(ponerCifras(ponerUnidas([trozo], pluma.unidas), pluma.cifras)[0]!.str).toBe("Fuñd4)");
});

test("una comilla que se llama como la tilde de «è» sólo es tilde detrás de una letra", () => {
  const pluma = plumaDe(new Map([["charis", { name: "LLXGNW+CharisSIL", composite: true }]]));
  pluma.seguir(OPS.setFont, ["charis", 10], [1, 0, 0, 1, 0, 0]);
  const letras = Array.from("de \u0300main, e\u0300", (unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
  pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
  const trozo = { str: "de \u0300main, e\u0300", fontName: "charis", width: 60, transform: [10, 0, 0, 10, 50, 700] };
  expect(ponerCifras([trozo], pluma.cifras)[0]!.str).toBe("de `main, e\u0300");
  expect(pluma.tildes).toHaveLength(1);
});

test("el «−1» de «10⁻¹» que ya nace pequeño está en alto, y el de «10−1», en su renglón", () => {
  const voladasDe = (abajo: number) => {
    const trazado = (desde: number) => ({ path: [0, 0, desde, 1, 0.3, desde + 0.4] });
    const pluma = plumaDe(
      new Map<string, unknown>([
        ["texto", { name: "LibertinusSerif" }],
        ["texto_path_0", trazado(0)],
        ["texto_path_1", trazado(abajo)],
      ]),
    );
    const letras = Array.from("10−1", (unicode, i) => ({ unicode, fontChar: i < 3 ? "0" : "1", width: 400 }));
    pluma.seguir(OPS.setFont, ["texto", 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
    return Array.from(pluma.voladas.values(), ([tam, , , , x, y]) => [tam, x, y]);
  };
  expect(voladasDe(0.3)).toEqual([
    [6.5, 8, 3.5],
    [6.5, 12, 3.5],
  ]);
  expect(voladasDe(0)).toEqual([]);
});

test("detrás de una letra inclinada de fórmula no hay un espacio, si no es tan ancho como uno", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+NewTXMI" }]]));
  pluma.seguir(OPS.setFont, ["f", 10], [1, 0, 0, 1, 0, 0]);
  const letra = (unicode: string) => ({ unicode, originalCharCode: unicode.charCodeAt(0), width: 500 });
  const escritas = [
    letra("V"),
    -222,
    letra("a"),
    letra("f"),
    -108,
    letra("a"),
    -300,
    letra("x"),
    letra(","),
    -100,
    letra("y"),
  ];
  pluma.seguir(OPS.showText, [escritas], [1, 0, 0, 1, 0, 0]);
  const trozo = { str: "V af a x, y", fontName: "f", width: 45, transform: [10, 0, 0, 10, 50, 700] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("Vafa x, y");
});

test("en una fórmula, la letra que sigue a una palabra detrás de un espacio encogido no es de ella", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+CMMI10" }]]));
  pluma.seguir(OPS.setFont, ["f", 10], [1, 0, 0, 1, 0, 0]);
  const [p, a, r, n] = Array.from("parn", (unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
  pluma.seguir(OPS.showText, [[p, a, r, -27, a, -162, n]], [1, 0, 0, 1, 0, 0]);
  const trozo = { str: "para n", fontName: "f", width: 27, transform: [10, 0, 0, 10, 0, 0] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("para n");
});

test("en una página web, que pinta las letras de una fórmula de una en una, tampoco hay un espacio detrás de «F»", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+KaTeX_Math-Italic" }]]));
  pluma.seguir(OPS.setFont, ["f", 10], [1, 0, 0, 1, 0, 0]);
  for (const [unicode, x] of [
    ["F", 0],
    ["r", 6.4],
    ["e", 11.4],
    ["x", 19],
  ] as const) {
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, 0]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode, originalCharCode: 0, width: 500 }]], [1, 0, 0, 1, 0, 0]);
  }
  const trozo = { str: "F re x", fontName: "f", width: 24, transform: [10, 0, 0, 10, 0, 0] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("Fre x");
});

test("en Times, Palatino y Utopia, las letras de una fórmula también se apartan, y las palabras en cursiva siguen separadas", () => {
  const casos = [
    ["Utopia-Italic", "d x", [-123], "dx"],
    ["Utopia-Italic", "gra f o", [-128, -146, -165, -244], "grafo"],
    ["Utopia-Italic", "y d", [-181], "y d"],
    ["NimbusRomNo9L-ReguItal", "y d", [-111], "y d"],
    ["NimbusRomNo9L-ReguItal", "f loat", [-146, 0, 0, 0], "float"],
    ["NimbusRomNo9L-ReguItal", "la f e", [0, -190, -200], "la f e"],
    ["NimbusRomNo9L-Regu", "f l", [-146], "f l"],
    ["Times-Italic", "P or", [-244, -3], "P or"],
    ["LatinModernMath-Regular", "𝑉 𝑎𝑟", [-200], "𝑉𝑎𝑟"],
    ["LatinModernMath-Regular", "× 𝑣", [-160], "× 𝑣"],
  ] as const;
  for (const [name, str, saltos, leido] of casos) {
    const pluma = plumaDe(new Map([["f", { name: `ABCDEF+${name}` }]]));
    pluma.seguir(OPS.setFont, ["f", 10], [1, 0, 0, 1, 0, 0]);
    const letras = Array.from(str.replaceAll(" ", ""), (unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
    const pintado = letras.flatMap((letra, i) => (saltos[i] ? [letra, saltos[i]] : [letra]));
    pluma.seguir(OPS.showText, [pintado], [1, 0, 0, 1, 0, 0]);
    const trozo = { str, fontName: "f", width: 35, transform: [10, 0, 0, 10, 50, 700] };
    expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe(leido);
  }
});

test("si los espacios de un título llegan escritos, un salto pequeño no parte otra palabra, y si no, puede ser uno", () => {
  const casos = [
    ["Bui l d un  a", ["B", -58, "u", 24, "i", -122, "l", -122, "d", -150, " ", 19, "un ", -150, " a"], "Build un  a"],
    ["un PDF visto", ["un PDF", -122, "visto"], "un PDF visto"],
    ["de l a", ["de", -150, "l", -150, "a"], "de l a"],
    // El rótulo de una sola palabra, en la letra de otros que sí llevan espacios
    ["Netw ork", ["N", 22, "e", -43, "t", 33, "w", -121, "o", 11, "r", -10, "k"], "Network", " "],
  ] as const;
  for (const [str, escrito, leido, antes = ""] of casos) {
    const pluma = plumaDe(new Map([["f", { name: "Serif" }]]));
    pluma.seguir(OPS.setFont, ["f", 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [Array.from(antes, (unicode) => ({ unicode, width: 500 }))], [1, 0, 0, 1, 0, 0]);
    const pintado = escrito.flatMap<unknown>((parte) =>
      typeof parte === "number" ? parte : Array.from(parte, (unicode) => ({ unicode, width: 500 })),
    );
    pluma.seguir(OPS.showText, [pintado], [1, 0, 0, 1, 0, 0]);
    const trozo = { str, fontName: "f", width: 50, transform: [10, 0, 0, 10, 0, 0] };
    expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe(leido);
  }
});

test("en una cursiva de un Mac, que da cada espacio por varios, las palabras siguen separadas", () => {
  const pluma = plumaDe(new Map([["f", { name: "ABCDEF+Calibri-BoldItalic" }]]));
  pluma.seguir(OPS.setFont, ["f", 10], [1, 0, 0, 1, 0, 0]);
  const letras = ["o", "f", "\t\r \u00a0", "A"].map((unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
  pluma.seguir(OPS.showText, [letras.flatMap((letra) => [letra, 4])], [1, 0, 0, 1, 0, 0]);
  const trozo = { str: "of A", fontName: "f", width: 20, transform: [10, 0, 0, 10, 50, 700] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("of A");
});

test("la tilde que LaTeX centra sobre su letra no deja un espacio delante, y el de dos palabras se queda", () => {
  const pluma = plumaDe(new Map([["f", { name: "CMR10" }]]));
  pluma.seguir(OPS.setFont, ["f", 10], [1, 0, 0, 1, 0, 0]);
  const letras = (texto: string) => Array.from(texto, (unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
  // La tilde va en medio de su letra, que empieza donde acababa la de antes o un espacio más allá.
  const escrito = [
    ...letras("PR"),
    -250,
    ...letras("´"),
    750,
    ...letras("A"),
    -333,
    ...letras("N"),
    -583,
    ...letras("´"),
  ];
  pluma.seguir(OPS.showText, [[...escrito, 750, ...letras("A")]], [1, 0, 0, 1, 0, 0]);
  const trozo = { str: "PR ´A N ´A", fontName: "f", width: 50, transform: [10, 0, 0, 10, 0, 0] };
  expect(pegarInclinadas([trozo], pluma.pegadas)[0]!.str).toBe("PR´A N ´A");
  const enDos = ["PR ", "´A N ´A"].map((str) => ({ ...trozo, str }));
  expect(pegarInclinadas(enDos, pluma.pegadas).map(({ str }) => str)).toEqual(["PR", "´A N ´A"]);
  // Si las cuentas no cuadran con las del lector, no se juntan otras dos palabras.
  expect(pegarInclinadas([{ ...trozo, str: "PR AN" }], pluma.pegadas)[0]!.str).toBe("PR AN");
});

test("en una fuente dibujada, el nombre de una letra es su sitio, y no otro signo", () => {
  const dibujada = (...nombres: [number, string][]) => ({
    name: "Type3",
    isType3Font: true,
    fontMatrix: [0.01, 0],
    differences: new Map(nombres),
  });
  const numerada = Array.from({ length: 40 }, (_, i): [number, string] => [i, `a${i}`]);
  const letras = new Map([
    ["una", dibujada([97, "a97"], [99, "CR"], [64, "BS"], [101, "CT"])],
    ["otra", dibujada(...numerada)],
  ]);
  const leer = (letra: string, ...escritos: readonly [unicode: string, sitio: number][]) => {
    const pluma = plumaDe(letras);
    pluma.seguir(OPS.setFont, [letra, 10], [1, 0, 0, 1, 0, 0]);
    const signos = escritos.map(([unicode, originalCharCode]) => ({ unicode, originalCharCode, width: 50 }));
    pluma.seguir(OPS.showText, [signos], [1, 0, 0, 1, 0, 0]);
    const str = escritos.map(([unicode]) => unicode.replace("\r", " ")).join("");
    const trozo = { str, fontName: letra, width: 20, transform: [10, 0, 0, 10, 50, 700] };
    const distintos = distinguirIguales(ponerUnidas([trozo], pluma.unidas), pluma.iguales);
    return distintos.map((suyo) => suyo.str).join("");
  };
  expect(leer("una", ["e", 101], ["❛", 97], ["❛", 97], ["\r", 99], ["❛", 97], ["\b", 64])).toBe("eaaca@");
  expect(leer("otra", ["☎", 4], ["✆", 5])).toBe("\u0001\u0001");
});

test("la raya de «Ā» es suya si lo último que se pintó no es su numerador, sino otra celda", () => {
  const cubre = (hueco: number) => {
    const pluma = plumaDe(new Map());
    const raya = { x: 50, fin: 57, abajo: 708, arriba: 708, hueco };
    pluma.recientes.push(raya);
    pluma.seguir(OPS.setFont, ["letra", 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, 50, 700]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode: "A", width: 700 }]], [1, 0, 0, 1, 0, 0]);
    return raya;
  };
  expect([3, -7, -60].map(cubre)).toMatchObject([{ cubre: true }, { cubre: false }, { cubre: true }]);
});

test("las rayas de una doble negación cubren las dos lo suyo, y cada una acaba donde acaba: «A̅ + B», negado todo, «+ C»", () => {
  const pluma = plumaDe(new Map());
  const [deTodo, deLaPrimera] = [
    { x: 50, fin: 65, abajo: 710, hueco: 3 },
    { x: 50, fin: 55, abajo: 708, hueco: 3 },
  ];
  pluma.recientes.push(deTodo, deLaPrimera);
  pluma.seguir(OPS.setFont, ["letra", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, 50, 700]], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.showText, [Array.from("A+B+C", (unicode) => ({ unicode, width: 500 }))], [1, 0, 0, 1, 0, 0]);
  expect([deTodo, deLaPrimera]).toMatchObject([{ cubre: true }, { cubre: true }]);
  expect(pluma.elevados.map(({ escritas }) => escritas)).toEqual([0, 1, 3]);
});

test("el gorro de lo último que hay debajo de una raya no se aparta de su letra: «∂e/∂ŷ»", () => {
  const pluma = plumaDe(new Map());
  pluma.recientes.push({ x: 50, fin: 60, abajo: 708, hueco: -10 });
  pluma.seguir(OPS.setFont, ["letra", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, 50, 700]], [1, 0, 0, 1, 0, 0]);
  const [derivada, gorro, letra] = Array.from("∂\u0302y", (unicode) => ({
    unicode,
    width: unicode === "\u0302" ? 0 : 500,
  }));
  // El gorro se pinta hacia atrás, desde donde acaba la letra.
  pluma.seguir(OPS.showText, [[derivada, -500, gorro, 500, letra]], [1, 0, 0, 1, 0, 0]);
  expect(pluma.elevados.map(({ escritas }) => escritas)).toEqual([0]);
});

test("un exponente escrito en la misma letra a otra escala, como en un Mac, no se lee como parte del número", () => {
  const pluma = plumaDe(new Map());
  pluma.seguir(OPS.setFont, ["letra", 1], [1, 0, 0, 1, 0, 0]);
  const escribir = (texto: string, tam: number, x: number, y: number) => {
    const letras = Array.from(texto, (unicode) => ({ unicode, width: 500 }));
    pluma.seguir(OPS.setTextMatrix, [[tam, 0, 0, tam, x, y]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
    return x + (tam / 2) * letras.length;
  };
  // El final de una cabecera que no cabe en la hoja no cuenta, ni la raya de «A̅», un guion tan estirado que empieza fuera.
  escribir("ler", 10, 640, 780);
  const estirado = [600, 0, 0, 10, -100, 700] as const;
  pluma.seguir(OPS.setFont, ["letra", 1], estirado);
  pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, 0, 0]], estirado);
  pluma.seguir(OPS.showText, [[{ unicode: "–", originalCharCode: 0, width: 500 }]], estirado);
  // La raya de la «ū» se pinta aparte, y cuenta como otra letra.
  escribir("u\u0304", 10, 30, 700);
  const x = escribir(" o más", 10, escribir("38", 6, escribir("son 10", 10, 50, 700), 704), 700);
  const trozo = { str: "son 1038 o más", fontName: "letra", width: x - 50, transform: [10, 0, 0, 10, 50, 700] };
  const conRaya = { ...trozo, str: "u\u0304", width: 10, transform: trozo.transform.with(4, 30) };
  const separados = separarElevados([conRaya, trozo], pluma.elevados);
  expect(separados.map(({ str, transform }) => [str, transform[3], transform[5]])).toEqual([
    ["u\u0304", 10, 700],
    ["son 10", 10, 700],
    ["38", 6, 704],
    ["o más", 10, 700],
  ]);
});

test("el subíndice de un exponente, que ya no puede ser más pequeño, tampoco es parte de lo que lo sigue: «e^(σ_x s)»", () => {
  const pluma = plumaDe(new Map());
  pluma.seguir(OPS.setFont, ["letra", 6], [1, 0, 0, 1, 0, 0]);
  for (const [unicode, x, y] of [
    ["x", 50, 698.7],
    ["s", 53.5, 700.1],
    // La flecha de una letra no es un exponente de la de delante.
    ["\u20d7", 57, 702.1],
  ] as const) {
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, y]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
  }
  const trozo = { str: "x s", fontName: "letra", width: 6.5, transform: [6, 0, 0, 6, 50, 698.7] };
  // Lo que vuelve al renglón está justo a la altura de lo demás, aunque la pluma haga otra cuenta que el lector.
  const detras = { str: "=", fontName: "letra", width: 3, transform: [6, 0, 0, 6, 70, 700.1004] };
  expect(separarElevados([trozo, detras], pluma.elevados).map(({ str, transform }) => [str, transform[5]])).toEqual([
    ["x", 698.7],
    ["s", 700.1004],
    ["=", 700.1004],
  ]);
  expect(pluma.elevados).toHaveLength(1);
});

test("el subíndice de la letra más pequeña, que baja medio punto, no es otro factor: «k_γ»", () => {
  const separar = (tam: number) => {
    const pluma = plumaDe(new Map());
    pluma.seguir(OPS.setFont, ["letra", tam], [1, 0, 0, 1, 0, 0]);
    for (const [unicode, x, y] of [
      ["k", 50, 700],
      ["γ", 53, 700 - 0.1 * tam],
    ] as const) {
      pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, y]], [1, 0, 0, 1, 0, 0]);
      pluma.seguir(OPS.showText, [[{ unicode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
    }
    const trozo = { str: "kγ", fontName: "letra", width: 6, transform: [tam, 0, 0, tam, 50, 700] };
    return separarElevados([trozo], pluma.elevados).map(({ str }) => str);
  };
  expect(separar(5)).toEqual(["k", "γ"]);
  expect(separar(10)).toEqual(["kγ"]);
});

test("la llamada a una nota detrás de una cursiva no se le pega, aunque el documento llame igual a las dos letras", () => {
  const alturas = (redonda: string) => {
    const letras = new Map([
      ["cursiva", { name: "Serif" }],
      ["redonda", { name: redonda }],
    ]);
    const pluma = plumaDe(letras);
    for (const [letra, unicode, tam, x, y] of [
      ["cursiva", "a", 12, 50, 700],
      ["redonda", "1", 9.75, 56, 703],
    ] as const) {
      pluma.seguir(OPS.setFont, [letra, 1], [1, 0, 0, 1, 0, 0]);
      pluma.seguir(OPS.setTextMatrix, [[tam, 0, 0, tam, x, y]], [1, 0, 0, 1, 0, 0]);
      pluma.seguir(OPS.showText, [[{ unicode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
    }
    const trozo = { str: "a1", fontName: "cursiva", width: 11, transform: [12, 0, 0, 12, 50, 700] };
    return separarElevados([trozo], pluma.elevados).map(({ str, transform }) => [str, transform[5]]);
  };
  expect(alturas("Serif")).toEqual([
    ["a", 700],
    ["1", 703],
  ]);
  expect(alturas("Sans")).toEqual([["a1", 700]]);
});

test("lo que sigue a una suma está a su altura, aunque el lector lo dé en el trozo de ella, que va algo más arriba", () => {
  const pluma = plumaDe(new Map());
  for (const [letra, unicode, x, y] of [
    ["sumas", "∑", 50, 701.7],
    ["letras", "(", 61, 700],
    ["letras", "x", 64, 700],
  ] as const) {
    pluma.seguir(OPS.setFont, [letra, 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, y]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode, width: 500 }]], [1, 0, 0, 1, 0, 0]);
  }
  const trozo = { str: "∑ (x", fontName: "sumas", width: 19, transform: [10, 0, 0, 10, 50, 701.7] };
  expect(separarElevados([trozo], pluma.elevados).map(({ str, transform }) => [str, transform[5]])).toEqual([
    ["∑", 701.7],
    ["(x", 700],
  ]);
});

test("la «fi» de una fuente dibujada de TeX vuelve a su hueco, y de la «β» que hay en el mismo sitio se avisa", () => {
  const dibujada = { isType3Font: true, fontMatrix: [0.01, 0, 0, 0.01, 0, 0] };
  const letras = new Map([
    ["texto", dibujada],
    ["formulas", dibujada],
  ]);
  const pluma = plumaDe(letras);
  pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, 50, 700]], [1, 0, 0, 1, 0, 0]);
  for (const [letra, escrito] of [
    ["texto", ["speci\fed", -300, "\fle", -300, "o\v"]],
    ["formulas", ["\f", -50, "x"]],
  ] as const) {
    const signos = escrito.flatMap<unknown>((parte) =>
      typeof parte === "number" ? parte : Array.from(parte, (unicode) => ({ unicode, width: 50 })),
    );
    pluma.seguir(OPS.setFont, [letra, 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [signos], [1, 0, 0, 1, 0, 0]);
  }
  const trozo = (str: string, x: number, fontName = "texto") => ({
    str,
    fontName,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, 700],
  });
  const trozos = [trozo("speci ed", 50), trozo(" ", 90), trozo("le o", 98), trozo("x", 126.5, "formulas")];
  expect(ponerUnidas(trozos, pluma.unidas).map(({ str, transform }) => [str, transform[3], transform[4]])).toEqual([
    ["speci\fed", 10, 50],
    [" ", 10, 90],
    ["\f", 10, 93],
    ["le o", 10, 98],
    ["\v", 10, 116],
    ["\u0001", 10, 121],
    ["x", 10, 126.5],
  ]);
});

test("la flecha de un vector se pinta delante de su letra y se lee detrás, y no la corre de su sitio", () => {
  const signos = { name: "GMJHRT+LMMathSymbols10-Regular", differences: new Map([[54, "negationslash"]]) };
  const pluma = plumaDe(new Map([["signos", signos]]));
  // La barra de un «≠» puede llegar como una tilde, y no cuenta entre ellas.
  pluma.seguir(OPS.setFont, ["signos", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.showText, [[{ unicode: "\u0338", originalCharCode: 54, width: 0 }]], [1, 0, 0, 1, 0, 0]);
  const letra = (unicode: string) => ({ unicode, originalCharCode: 0, width: 500 });
  const escribir = (x: number, ...que: readonly (string | number)[]) => {
    pluma.seguir(OPS.setFont, ["letra", 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, x < 50 ? 680 : 700]], [1, 0, 0, 1, 0, 0]);
    const letras = que.map((una) => (typeof una === "number" ? una : letra(una)));
    pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
  };
  escribir(50, "m", "\u20d7", 500, "a");
  escribir(70, "e", "\u0301", "s");
  escribir(90, "x", "\u0304");
  escribir(110, "s", "\u0304", "\u0304", 500, "y"); // la media de unas medias
  escribir(130, "t", "\u20d7", "\u20d7", 500, "z"); // una flecha hecha de dos
  escribir(150, "(", "\u20d7", 500, "r");
  escribir(162, ")"); // lo que la sigue, que el lector junta con ella, está donde dice
  escribir(170, "\u0302", 750, "3", "6", "1"); // el gorro de un periodo, en medio de sus dos cifras
  escribir(20, "M"); // en el renglón de debajo
  const trozos = [
    ["m\u20d7", 50],
    ["a", 50],
    ["e\u0301s", 70],
    ["x\u0304", 90],
    ["s\u0304\u0304", 110],
    ["y", 110],
    ["t\u20d7\u20d7", 130],
    ["z", 130],
    ["(\u20d7", 150],
    ["r )", 150],
    ["\u0302361", 170],
    ["M", 20],
  ] as const;
  const puestos = ponerTildes(
    trozos.map(([str, x]) => ({ str, fontName: "letra", width: 5, transform: [10, 0, 0, 10, x, 700] })),
    pluma.tildes,
  );
  expect(puestos.map(({ str, transform }) => [str, transform[4]])).toEqual([
    ["m", 50],
    ["a\u20d7", 55],
    ["e\u0301s", 70],
    ["x\u0304", 90],
    ["s", 110],
    ["y\u0304\u0304", 120],
    ["t", 130],
    ["z\u20d7", 140],
    ["(", 150],
    ["r\u20d7)", 155],
    ["3\u03026\u03021", 170],
    ["M", 20],
  ]);
  expect(puestos.find(({ str }) => str.startsWith("r"))!.width).toBe(0);
});

test("las raíces de una letra hecha de dibujos miden cada una lo suyo, y los trozos de una muy alta también", () => {
  const raiz = (abajo: number, arriba: number) => ({ argsArray: [[833, 0, 0, abajo, 853, arriba]] });
  const charProcOperatorList = new Map([
    ["baja", raiz(-200, 800)],
    ["alta", raiz(-960, 40)],
    ["media", raiz(-100, 1100)],
    ["trozo", raiz(0, 600)],
  ]);
  const pluma = plumaDe(
    new Map([["letra", { isType3Font: true, fontMatrix: [0.001, 0, 0, 0.001, 0, 0], charProcOperatorList }]]),
  );
  pluma.seguir(OPS.setFont, ["letra", 10], [1, 0, 0, 1, 0, 0]);
  for (const operatorListId of charProcOperatorList.keys()) {
    pluma.seguir(OPS.showText, [[{ unicode: "√", operatorListId, width: 833 }]], [1, 0, 0, 1, 0, 0]);
  }
  expect(pluma.altos.map(({ abajo, arriba }) => [Math.round(abajo), Math.round(arriba)])).toEqual([
    [-10, 0],
    [-1, 11],
    [0, 6],
  ]);
});

test("la tilde que otra fuente pinta tras una letra se cuenta aparte: «sea x̂» no es «seâ x»", () => {
  const letras = new Map([
    ["texto", { name: "HTDLRA+LMRoman10-Regular" }],
    ["signos", { name: "FUGMXX+LatinModernMath-Regular" }],
  ]);
  const pluma = plumaDe(letras);
  for (const [letra, unicode] of [
    ["texto", "a"],
    ["signos", "\u0302"],
    ["signos", "x"],
  ]) {
    pluma.seguir(OPS.setFont, [letra, 10], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode, originalCharCode: 1, width: 500 }]], [1, 0, 0, 1, 0, 0]);
  }
  expect(pluma.letras.map(({ escritas }) => escritas)).toEqual([0, 1, 2]);
});

test("el espacio sin ancho que Google Docs pone al cambiar de letra no se cuenta entre lo escrito, como hace el lector", () => {
  const pluma = plumaDe(new Map());
  pluma.seguir(OPS.setFont, ["f", 10], [1, 0, 0, 1, 0, 0]);
  const letras = Array.from("la\u200bx", (unicode) => ({
    unicode,
    originalCharCode: 0,
    width: unicode === "\u200b" ? 0 : 500,
  }));
  pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
  expect(pluma.escrito).toBe("lax");
  expect(pluma.letras.at(-1)).toMatchObject({ str: "x", escritas: 2 });
});

test("las letras de un rótulo inclinado van cada una más arriba que la anterior, y no son exponentes", () => {
  const pluma = plumaDe(new Map());
  pluma.seguir(OPS.setFont, ["letra", 10], [1, 0, 0, 1, 0, 0]);
  pluma.seguir(OPS.setTextMatrix, [[0.7, 0.7, -0.7, 0.7, 50, 100]], [1, 0, 0, 1, 0, 0]);
  const letras = Array.from("Abril", (unicode) => ({ unicode, width: 500 }));
  pluma.seguir(OPS.showText, [letras], [1, 0, 0, 1, 0, 0]);
  expect(pluma.elevados).toEqual([]);
});
