/*
 * Checks how a sign is identified when the character that arrives is not the one drawn: by the
 * glyph name the PDF gives it, by its position in a known font, or by neither when the font offers
 * no reliable clue. Each test describes its fonts by hand, writes letters with a test pen, and
 * passes the pen's findings to distinguirIguales, ponerUnidas or ponerCifras together with the
 * text as the reader would give it. The pen keeps everything written with it, so the signs must be
 * read back in the order they were written.
 */
import { expect, test } from "vitest";
import { distinguirIguales, ponerCifras, ponerUnidas } from "./devolverSignos.ts";
import { type Fuente } from "./fuente.ts";
import { deSuLetra } from "./malLeidos.ts";
import { escribir, plumaDe } from "./plumaDePrueba.ts";

test("un signo que el PDF llama por su nombre es ése, aunque diga que es otro", () => {
  // Called with only a name, it leaves differences empty, so the sign has to come from the font's
  // name and the letter's code.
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
    ["deLicencia", fuente("ABCDEF+CCIcons")],
    ["mnsymbol", fuente("NCOZKM+MnSymbol10", [208, "leftrightline"])],
    ["stix", fuente("ITCNIC+STIXTwoMath", [44, "horizontal.x"])],
    ["signosDeTimes", fuente("RPRVMR+txsys")],
    ["letrasDeUtopia", fuente("KRJFBN+Fourier-Math-Letters")],
    ["nombresRaros", fuente("QBPMQG+wasy10", [122, "dispvaroint"])],
    ["delCociente", fuente("JTLONM+MSBM10")],
    ["yhmath", fuente("ZIGIEF+Yhcmex", [0xf3, "ucircumflex"])],
    ["mathtime", fuente("GYEHCM+RMTMI")],
  ]);
  // One pen serves the whole list, and nothing gets mixed because the keys carry the font: «f»
  // with code 20 is «≤» in signos and stays «f» in texto.
  const pluma = plumaDe(letras);
  // Each row is the font, the character that arrives and its code in the font; the expected list
  // further down follows the same order, so a row added here needs its sign added at the same
  // place there. Rows that repeat font and character test the order: «2» in signos arrives first
  // for code 48 and then for code 0, and must give «′» and then «−».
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
    escribir(pluma, letra, [{ unicode, originalCharCode, width: 500 }]);
  }
  // El lector da por separado las letras unidas.
  const trozos = escritos.map(([fontName, str]) => ({ fontName, str: str.replace("ﬂ", "fl") }));
  // A real sign has to be recorded as well when others arrive as the same character. The two «/»
  // of deGrupos give «◁» and then «/»; if the second were not noted, the list for that key would
  // be one short.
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
  const callados = Array.from(" \u00ad\u20d2", (unicode) => ({
    unicode,
    originalCharCode: unicode.charCodeAt(0),
    width: 500,
  }));
  // These three go to perdidos and not to the list of the loop above, because the reader leaves no
  // character of its own for them.
  escribir(pluma, "times", callados);
  // Subtracting the first count makes the check independent of how many letters the loop wrote
  // before; the zeros say that all three have the same letters in front of them.
  expect(pluma.perdidos.map(({ str, escritas }) => [str, escritas - pluma.perdidos[0]!.escritas])).toEqual([
    ["(", 0],
    ["⎜", 0],
    ["|", 0],
  ]);
  // Por la barra de un determinante llega también el pico de una llave.
  escribir(pluma, "times", [{ unicode: "|", originalCharCode: 0x7c, width: 500 }]);
  const barras = ["|", "|"].map((str) => ({ str, fontName: "times" }));
  // The lost bar was recorded under its own name, so the key for «|» holds «|» first and «︸»
  // second, and the two pieces take them in that order.
  expect(distinguirIguales(barras, pluma.iguales).map(({ str }) => str)).toEqual(["|", "︸"]);
  // El «1.» de una letra no es el «.» de otra con un 1 más en su nombre.
  const titulo = { str: "1. Uno", fontName: "f1" };
  // The space inside deSuLetra is what keeps the two apart: without it, «f1» with «1.» and «f11»
  // with «.» would both spell «f11.».
  expect(distinguirIguales([titulo], new Map([[deSuLetra("f11", "."), "."]]))).toEqual([titulo]);
  // La de las letras tiene la «ψ» en el del espacio.
  escribir(pluma, "deGrupos", [{ unicode: " ", originalCharCode: 0x20, width: 651 }]);
  // The pen still holds the earlier losses, so only the last one is looked at.
  expect(pluma.perdidos.at(-1)!.str).toBe("ψ");
  // Y «yhmath», la raíz de un quebrado en el de otro.
  escribir(pluma, "yhmath", [{ unicode: " ", originalCharCode: 0xca, width: 1000 }]);
  expect(pluma.perdidos.at(-1)!.str).toBe("√");
});

test("en un PDF que se ha vuelto a guardar, «1/2 μ» no lleva un triángulo, una «ψ» y una «θ»", () => {
  // The table stands for a Windows encoding: 256 empty names, with just the four filled in below.
  const [sitio, enWindows] = ["/".charCodeAt(0), Array.from({ length: 256 }, () => "")];
  enWindows[sitio] = "slash";
  enWindows[0x20] = "space";
  enWindows[0xb5] = "mu";
  enWindows[0xe1] = "aacute";
  // The four fonts share the name CMMI9, so the name alone cannot decide. What changes is the
  // evidence around it: names in differences, the symbolic flag, or the Type1 type; only deTex is
  // left to be read by the positions of the TeX font.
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
  // Each font gets a new pen, since the result includes everything in perdidos and would otherwise
  // carry over the losses of the one before.
  const leidos = Object.keys(fuentes).map((letra) => {
    const pluma = plumaDe(new Map(Object.entries(fuentes)));
    const pintados = ["/", " ", "µ"].map((unicode) => ({
      unicode,
      originalCharCode: unicode.charCodeAt(0),
      width: 500,
    }));
    escribir(pluma, letra, pintados);
    // The pen writes the micro sign, U+00B5, but the pieces carry the Greek letter, because
    // nombrar normalises that character before using it as a key.
    const trozos = ["/", "μ"].map((str) => ({ fontName: letra, str }));
    return [...distinguirIguales(trozos, pluma.iguales), ...pluma.perdidos].map(({ str }) => str).join("");
  });
  // The two pieces come first and the lost signs after them. In the first three fonts the space is
  // a real space and adds nothing; in deTex it is a lost «ψ», which is why that result has three
  // signs.
  expect(leidos).toEqual(["/μ", "/μ", "/μ", "◁θψ"]);
});

test("una cifra de las de antes es la que dice su nombre, aunque esté en el sitio de otra", () => {
  // Code 51 is the place of «3» in ASCII, but the name given to it there is that of a one.
  const antigua = { name: "UOYOEK+LMRoman8", differences: new Map([[51, "one.oldstyle"]]) };
  const pluma = plumaDe(new Map([["antigua", antigua]]));
  const letras = Array.from("a 3", (unicode) => ({ unicode, originalCharCode: unicode.charCodeAt(0), width: 500 }));
  escribir(pluma, "antigua", letras);
  // El lector junta en un trozo lo de dos fuentes, y en la otra el «3» es un tres.
  const trozo = { str: "a 3 y 3", fontName: "otra", width: 35, transform: [10, 0, 0, 10, 50, 700] };
  // The piece says «otra» although the pen wrote with «antigua», so the digit cannot be matched by
  // the font of the piece. Only the first «3» was written by the pen, and the second must stay a
  // three.
  expect(ponerCifras([trozo], pluma.cifras)[0]!.str).toBe("a 1 y 3");
});

test("los ángulos de «⟨x⟩» que un documento da por paréntesis no son las dos flechas que hay en su sitio", () => {
  const pluma = plumaDe(new Map([["signos", { name: "ABCDEF+CMSY6" }]]));
  const letras = [
    { unicode: "(", originalCharCode: 0x68, width: 389 },
    { unicode: ")", originalCharCode: 0x69, width: 389 },
    // El que llega con su orden se lee por ella: el del sitio de un ángulo no dice cuál es el siguiente.
    { unicode: "\\langle ", originalCharCode: 0x68, width: 389 },
  ];
  escribir(pluma, "signos", letras);
  // The third letter arrived as a whole command and not as a parenthesis, so the «¤» standing in
  // its place must come out as it went in.
  const trozo = { str: "()¤", fontName: "signos", width: 12, transform: [10, 0, 0, 10, 0, 0] };
  expect(ponerCifras([trozo], pluma.cifras)[0]!.str).toBe("⟨⟩¤");
});

test("una versalita es la letra que dice su nombre, aunque esté en el sitio de un guion blando o de un salto", () => {
  // Names and arriving characters run in parallel, and their index is also the code: code 1
  // arrives as «p» and is called u.sc, so it is «u». Inserting an entry in one list shifts all the
  // later pairs.
  const nombres = ["F", "u.sc", "ntilde.sc", "d.sc", "four.denominator", "parenright"];
  const llegan = ["F", "p", "Ü", "\u00ad", "\f", ")"];
  const adobe = { name: "ABCDEF+MinionPro-Regular", differences: new Map(nombres.map((nombre, i) => [i, nombre])) };
  const pluma = plumaDe(new Map([["adobe", adobe]]));
  const letras = llegan.map((unicode, originalCharCode) => ({ unicode, originalCharCode, width: 500 }));
  escribir(pluma, "adobe", letras);
  // This is the text as the reader gives it: the soft hyphen appears as a plain one and the \f as
  // a space, so the six characters still match the six codes.
  const trozo = { str: "FpÜ- )", fontName: "adobe", width: 30, transform: [10, 0, 0, 10, 0, 0] };
  // ponerUnidas goes first because the «4» arrived as a blank and is kept among the unidas;
  // ponerCifras then corrects the letters that arrived as other visible characters.
  expect(ponerCifras(ponerUnidas([trozo], pluma.unidas), pluma.cifras)[0]!.str).toBe("Fuñd4)");
});

test("una comilla que se llama como la tilde de «è» sólo es tilde detrás de una letra", () => {
  const pluma = plumaDe(new Map([["charis", { name: "LLXGNW+CharisSIL", composite: true }]]));
  const letras = Array.from("de \u0300main, e\u0300", (unicode) => ({ unicode, originalCharCode: 0, width: 500 }));
  escribir(pluma, "charis", letras);
  const trozo = { str: "de \u0300main, e\u0300", fontName: "charis", width: 60, transform: [10, 0, 0, 10, 50, 700] };
  // The first mark comes after a space, so it is a quote and is replaced; the second follows an
  // «e» and stays a combining accent. That second one is the single entry expected in tildes.
  expect(ponerCifras([trozo], pluma.cifras)[0]!.str).toBe("de `main, e\u0300");
  expect(pluma.tildes).toHaveLength(1);
});

test("en una fuente dibujada, el nombre de una letra es su sitio, y no otro signo", () => {
  const dibujada = (...nombres: [number, string][]) => ({
    name: "Type3",
    isType3Font: true,
    fontMatrix: [0.01, 0],
    differences: new Map(nombres),
  });
  // Forty names from a0 to a39, each with the number of its own code: they only count the glyphs
  // and say nothing about which sign each one draws.
  const numerada = Array.from({ length: 40 }, (_, i): [number, string] => [i, `a${i}`]);
  const letras = new Map([
    ["una", dibujada([97, "a97"], [99, "CR"], [64, "BS"], [101, "CT"])],
    ["otra", dibujada(...numerada)],
  ]);
  const leer = (letra: string, ...escritos: readonly [unicode: string, sitio: number][]) => {
    const pluma = plumaDe(letras);
    const signos = escritos.map(([unicode, originalCharCode]) => ({ unicode, originalCharCode, width: 50 }));
    escribir(pluma, letra, signos);
    // The reader shows \r as a space, and that blank is what ponerUnidas has to fill.
    const str = escritos.map(([unicode]) => unicode.replace("\r", " ")).join("");
    const trozo = { str, fontName: letra, width: 20, transform: [10, 0, 0, 10, 50, 700] };
    // The gap is filled before the repeated characters are resolved, so that distinguirIguales
    // works on a piece that already has all its letters.
    const distintos = distinguirIguales(ponerUnidas([trozo], pluma.unidas), pluma.iguales);
    return distintos.map((suyo) => suyo.str).join("");
  };
  // The code read as ASCII gives the letter, whatever the name looks like: 101 is «e», 97 is «a»,
  // 64 is «@», and 99 is «c» even though it is called CR and arrives as a line break.
  expect(leer("una", ["e", 101], ["❛", 97], ["❛", 97], ["\r", 99], ["❛", 97], ["\b", 64])).toBe("eaaca@");
  expect(leer("otra", ["☎", 4], ["✆", 5])).toBe("\u0001\u0001");
});
