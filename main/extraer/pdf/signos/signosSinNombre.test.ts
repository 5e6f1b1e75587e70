/*
 * Feeds nombrarSignos short formulas and checks the text that comes out. LETRAS gives the fonts
 * the measures and names they are recognised by, and leer sets the pieces side by side and joins
 * the result into one string. Tests about signs drawn on top of each other place their pieces by
 * hand, because joining them depends on position. A table is chosen per font from all its pieces
 * in the call, so adding or dropping one piece can change how the others are read.
 */
import { expect, test } from "vitest";
import { nombrarSignos } from "./signosSinNombre.ts";

/**
 * An ascent of 0.75 with a descent of -0.194 picks the TeX table, within 0.001. A NaN ascent marks
 * a font without measures, which opens the lookup of loose LaTeX signs and the test boxes. Zeros
 * match no known measure, so those fonts depend on their name or on what is written with them.
 */
const LETRAS = {
  texto: { ascent: 0.694, descent: -0.194 },
  tex: { ascent: 0.75, descent: -0.194 },
  ams: { ascent: 0.5, descent: 0 },
  elsevier: { ascent: 0, descent: 0 },
  puntos: { ascent: 0, descent: 0, nombre: "JCKHEC+TT23Co00" },
  dibujos: { ascent: NaN, descent: NaN, nombre: "ABCDEF+ZapfDingbats" },
  euro: { ascent: 0, descent: 0, nombre: "KCXMNX+TeX-feymr10" },
  letras: { ascent: 0, descent: 0, nombre: "ABCDEF+CMMI10" },
  distiller: { ascent: 0, descent: 0, nombre: "CMSY10" },
  simbolos: { ascent: 1, descent: -0.2, nombre: "TRZRQQ+SymbolMT" },
  deLibreOffice: { ascent: 1, descent: -0.2, nombre: "DAAAAA+OpenSymbol" },
  quimica: { ascent: 0, descent: 0, nombre: "JOGPBC+ChemBats" },
  grandes: { ascent: 0, descent: -3, nombre: "QXLHEN+CMEX10" },
  iguales: { ascent: 0, descent: 0, nombre: "KRJFBN+txbsyc" },
  deBright: { ascent: 0, descent: 0, nombre: "ABCDEF+HFBRMI10" },
  deEuler: { ascent: 0, descent: 0, nombre: "ABCDEF+EUSM10" },
  goticas: { ascent: 0, descent: 0, nombre: "EUFM10" },
  kpLetras: { ascent: 0, descent: 0, nombre: "ZFDTQZ+Kp--M-Italic" },
  acentos: { ascent: 0, descent: 0, nombre: "IXYBHD+txsys" },
  kpSignos: { ascent: 0, descent: 0, nombre: "MKCJSJ+Kp--M-Sy-Regular" },
  deFourier: { ascent: 0, descent: 0, nombre: "PFDFCB+Fourier-Math-Cal" },
  deBoondox: { ascent: 0, descent: 0, nombre: "ABCDEF+BoondoxCalligraphic-Regular-Slant_-300" },
  deTxfonts: { ascent: 0, descent: 0, nombre: "ABCDEF+txmia" },
  deNewtxsf: { ascent: 0, descent: 0, nombre: "UGJZMJ+zsfmia-reg" },
  deMathDesign: { ascent: 0, descent: 0, nombre: "CYUQAA+MathDesign-CH-Regular-MathDesignSymbolA-10" },
  variaciones: { ascent: 0, descent: 0, nombre: "YMRYWL+tabvar" },
  kp: { ascent: 0, descent: 0, nombre: "OXHNXU+Kp--M-Sya-Regular" },
  latex: { ascent: 0, descent: 0, nombre: "QXLHEN+LASY10" },
  dibujo: { ascent: 0, descent: 0, nombre: "QXLHEN+LINE10" },
  wingdings: { ascent: 0, descent: 0, nombre: "CXOYBI+Wingdings" },
  wingdings2: { ascent: 0, descent: 0, nombre: "CXOYBI+Wingdings2" },
  editor: { ascent: 0, descent: 0, nombre: "MT Extra" },
  cuentas: { ascent: 0, descent: 0, nombre: "ABCDEF+CMSY10" },
  unicode: { ascent: 0, descent: 0, nombre: "ABCDEF+LatinModernMath-Regular" },
  huecas: { ascent: 0, descent: 0, nombre: "ABCDEF+MSBM10" },
  conUno: { ascent: 0, descent: 0, nombre: "ABCDEF+dsrom10" },
  fonetica: { ascent: 0, descent: 0, nombre: "MRAGLA+TeX-tipa10" },
  casillas: { ascent: NaN, descent: NaN, nombre: "Type3" },
  katex: { ascent: 0, descent: 0, nombre: "BAAAAA+KaTeX_Main-Regular" },
  altos: { ascent: NaN, descent: NaN, nombre: "DAAAAA+MathJax_Size4-Regular" },
  vectores: { ascent: NaN, descent: NaN, nombre: "GAAAAA+MathJax_Vector-Regular" },
  arev: { ascent: 0.9, descent: -0.2, nombre: "ABCDEF+ArevSans-Roman" },
  texmacs: { ascent: 0, descent: 0, nombre: "ABCDEF+EuropeanComputerModern-RomanRegular10pt" },
};

/** Una fórmula: la letra, lo escrito y lo que ocupa en letras. */
const leer = (...trozos: readonly (readonly [keyof typeof LETRAS, string, number, tam?: number])[]) => {
  let x = 50;
  const situados = trozos.map(([fontName, str, ancho, tam = 10]) => {
    // Widths are given in ems and multiplied by the size, so 0.5 at size 10 is 5 units. A piece of
    // width 0 leaves x where it was, and the next piece starts on top of it, as a negating slash
    // does.
    const trozo = { fontName, str, width: ancho * tam, transform: [tam, 0, 0, tam, x, 700] };
    x += trozo.width;
    return trozo;
  });
  return nombrarSignos(situados, LETRAS)
    .map(({ str }) => str)
    .join("");
};

test("los signos de las fórmulas de los OpenOffice antiguos llegan en la zona privada", () => {
  expect(leer(["deLibreOffice", "\ue09e\ue0ad\ue0b7 \ue086 \ue0bd\ue09f", 4])).toBe("(Δα ≤ η)");
});

test("un texto que llega letra a letra no son signos porque una de sus cifras ocupe mucho", () => {
  const letras = (texto: string, ancho: number) =>
    Array.from(texto, (letra) => ["texto", letra, letra === "6" ? ancho : 0.5] as const);
  // Five different lowercase letters are too few to count as running text, so here it is the upper
  // bound that protects the "6": 1.23 is over 1.1 and is not taken as evidence of "≤".
  expect(leer(...letras("6.Indice", 1.23))).toBe("6.Indice");
  // A width of 0.8 does fall between 0.7 and 1.1, but the pieces hold 13 different lowercase
  // letters, over the 12 that make a text, so the digit stays.
  expect(leer(...letras("6.Esquemasybarrasdelcuadro", 0.8))).toBe("6.Esquemasybarrasdelcuadro");
});

test("los signos que un PDF no nombra se reconocen por su fuente y por lo que ocupan", () => {
  expect(leer(["arev", "Así, m\uebe1x \uebf8", 5])).toBe("Así, max x");
  // Plain objects inherit a property called "constructor", so a table lookup that did not check
  // for own keys could return a function here instead of leaving the word alone.
  expect(leer(["casillas", "constructor", 5])).toBe("constructor");
  expect(leer(["texto", "a", 0.5], ["tex", "6", 0], ["texto", "= b", 2])).toBe("a≠ b");
  expect(leer(["distiller", "|6", 0.28], ["texto", "= 0", 2], ["distiller", "}6 ⊂", 1.5])).toBe("|≠ 0} ⊄");
  expect(leer(["distiller", "∦", 0.5], ["texto", "= 0", 2], ["distiller", "} 7 →", 2])).toBe("∥≠ 0} ↦");
  // Two letters together normally mean that the text is already right. In a CMSY font "nf" is
  // exempt, since that font has no lowercase letters, and it is read as an escaped brace.
  expect(leer(["texto", "V ", 1], ["cuentas", "nf", 1], ["texto", "s", 0.5], ["cuentas", "g", 0.5])).toBe("V \\{s}");
  expect(leer(["texto", "X de ", 2], ["huecas", "X", 0.7], ["texto", " en ", 1], ["huecas", "RP", 1.4])).toBe(
    "X de 𝕏 en ℝℙ",
  );
  expect(leer(["texto", "E[", 1], ["conUno", "1A", 1.2], ["texto", "] = 1", 2])).toBe("E[𝟙𝔸] = 1");
  // En un renglón estirado, la raya que lo niega queda más lejos.
  expect(leer(["texto", "|A|\u0338", 1], ["texto", " ", 0.6], ["texto", "= 0", 2])).toBe("|A| ≠ 0");
  expect(leer(["unicode", "0→\u03381, a⟶\u0338b", 4])).toBe("0→\u03381, a⟶\u0338b");
  const tachado = ["=", "/"].map((str, i) => ({
    fontName: "texto",
    str,
    width: 8 - 3 * i,
    transform: [10, 0, 0, 10, 50 + i, 0],
  }));
  // The sign takes the slash and the slash's piece is left empty, not removed, so the result keeps
  // as many pieces as the input.
  expect(nombrarSignos(tachado, LETRAS).map(({ str }) => str)).toEqual(["≠", ""]);
  const [igual, raya] = tachado.map((trozo) => ({ ...trozo, transform: [10, 0, 0, 10, 50, 0] }));
  const conOtroEnMedio = [
    { ...igual!, str: "= media" },
    { ...igual!, str: "i", transform: [7, 0, 0, 7, 45, -2] },
    { ...raya!, str: "\ue020" },
  ];
  // A subscript that comes between the sign and its slash in the list does not stop them from
  // being joined: position counts, not adjacency.
  expect(nombrarSignos(conOtroEnMedio, LETRAS).map(({ str }) => str)).toEqual(["≠ media", "i", ""]);
  const masAbajo = conOtroEnMedio.with(2, { ...raya!, str: "\ue020", transform: [10, 0, 0, 10, 50, -2.1] });
  expect(nombrarSignos(masAbajo, LETRAS).map(({ str }) => str)).toEqual(["≠ media", "i", ""]);
  const conLoDeDetras = conOtroEnMedio.with(2, { ...raya!, str: "\ue020 0", width: 16 });
  expect(nombrarSignos(conLoDeDetras, LETRAS).map(({ str }) => str)).toEqual(["≠ media", "i", " 0"]);
  const conSuParentesis = [
    { ...igual!, str: ") =", width: 12.78, transform: [10, 0, 0, 10, 45, 0] },
    conOtroEnMedio[1]!,
    { ...raya!, str: "\ue020 0", width: 16 },
  ];
  // The piece runs from 45 to 57.78 and the slash starts at 50, which leaves 7.78 for the "=" at
  // its end. The slash has to find the sign inside a longer piece, and its own " 0" must survive.
  expect(nombrarSignos(conSuParentesis, LETRAS).map(({ str }) => str)).toEqual([") ≠", "i", " 0"]);
  const conLoDeDelante = [
    { ...igual!, str: "∣ =", width: 16 },
    { ...raya!, str: "\ue020 0", width: 16, transform: [10, 0, 0, 10, 58, 0] },
  ];
  expect(nombrarSignos(conLoDeDelante, LETRAS).map(({ str }) => str)).toEqual(["∣ ≠", " 0"]);
  const conLosDosLados = [
    { ...igual!, str: "max = sup", width: 47 },
    { ...raya!, str: "(" },
    { ...raya!, str: "\ue020", transform: [10, 0, 0, 10, 71, 0] },
  ];
  // The sign may also be in the middle: the slash at 71 is 21 units into a piece 47 wide, and the
  // "(" drawn at 50 must not take it.
  expect(nombrarSignos(conLosDosLados, LETRAS).map(({ str }) => str)).toEqual(["max ≠ sup", "(", ""]);
  // Negado, «f(x) → 0» o «r ∥ s» dice lo contrario.
  const negados = [
    ["→", "↛"],
    ["⇒", "⇏"],
    ["⟶", "⟶\u0338"],
    ["≈", "≉"],
    ["∥", "∦"],
    [") →", ") ↛", 24, 64],
    ["∣a∣ = b", "∣a∣ ≠ b", 42, 74],
  ] as const;
  // Rows without numbers use a width of 10 and a slash at 50. The others say where the sign is: ")
  // →" ends at 74 and its slash is at 64. "⟶" gets the combining stroke because it is not swapped
  // for a single negated character.
  for (const [str, leido, width = 10, x = 50] of negados) {
    const conSuRaya = [
      { ...igual!, str, width },
      { ...raya!, str: "\ue020", transform: [10, 0, 0, 10, x, 0.6] },
    ];
    expect(nombrarSignos(conSuRaya, LETRAS).map((trozo) => trozo.str)).toEqual([leido, ""]);
  }
  const euro = tachado.map((trozo, i) => ({ ...trozo, str: i === 0 ? "=" : "C y" }));
  expect(nombrarSignos(euro, LETRAS).map(({ str }) => str)).toEqual(["", "€ y"]);
  const loDeDelante = [euro[0]!, { ...euro[1]!, transform: [7, 0, 0, 7, 15, -2] }];
  // The "C" covers 15 to 20 and the "=" starts at 50, so without overlap there is no euro.
  expect(nombrarSignos(loDeDelante, LETRAS).map(({ str }) => str)).toEqual(["=", "C y"]);
  expect(leer(["texto", "x", 0.5], ["tex", "7", 0], ["tex", "→", 1], ["texto", "6", 0.5])).toBe("x↦6");
  expect(leer(["texto", "f", 0.5], ["tex", "7", 0], ["tex", "−→", 1.6])).toBe("f↦");
  // The measures of this font match no table. Its "6" is 0.78 wide, between 0.7 and 1.1, and that
  // alone selects the AMS table, which then also turns ">" into "≥".
  expect(leer(["texto", "0", 0.5], ["ams", "6", 0.78], ["texto", "k", 0.5], ["ams", ">", 0.78])).toBe("0≤k≥");
  expect(leer(["dibujos", "Ｋ", 0.8])).toBe("★");
  expect(leer(["texto", "Solver", 3], ["casillas", "\u0097", 0.7])).toBe("Solver™");
  // This code also fits the pattern for bullets, and it opens the line. The check for note marks
  // is what keeps it a dagger.
  expect(leer(["casillas", "\u0084", 0.5], ["texto", "Autora", 3])).toBe("†Autora");
  // El de un apartado, «§», está en el sitio de otro que no se usa: se pone con los del texto.
  expect(leer(["texto", "ver", 2], ["casillas", "\u009f", 0.5])).toBe("ver\u009f");
  expect(leer(["dibujos", "3", 0.8], ["texto", "3", 0.5], ["dibujos", "8", 0.8], ["dibujos", "â", 0.8])).toBe("✓3✘➢");
  expect(leer(["katex", "^", 0.5], ["vectores", "→", 0.5], ["katex", "→", 1])).toBe("ˆ\u20d7→");
  expect(leer(["altos", "\ue152", 0.4], ["altos", "\ue151\ue150", 0.8], ["altos", "⎷", 1])).toBe("︸︷︷√");
  expect(leer(["texto", "300 ", 2], ["euro", "e", 0.6])).toBe("300 €");
  expect(leer(["texto", "Γ ", 0.8], ["distiller", "`", 0.6], ["texto", " A", 0.8])).toBe("Γ ⊢ A");
  // A "♢" narrower than 0.6 shows that the font's braces come under other names, so "¶" is read as
  // a brace too. At 0.78, in the next case, it is a real diamond.
  expect(leer(["distiller", "¶", 0.5], ["texto", "a", 0.5], ["distiller", "♢", 0.5])).toBe("{a}");
  expect(leer(["distiller", "♢", 0.78])).toBe("♢");
  expect(leer(["letras", "dx\u000f", 1.5], ["distiller", "\u0007", 0.8], ["letras", "\u0019", 0.6])).toBe("dxϵ∓π");
  expect(leer(["puntos", "§", 0.5], ["texto", "Ideas", 2], ["elsevier", "§", 0.5])).toBe("▪Ideas§");
  // DE_PUNTOS applies only if everything the font writes is in it. One foreign word rules the
  // table out, and the "w" that would be a bullet stays a letter.
  expect(leer(["puntos", "constructor", 5], ["puntos", "w", 0.5])).toBe("constructorw");
  expect(leer(["letras", "a`", 1], ["texto", "`", 0.5], ["letras", "!", 0.5])).toBe("aℓ`ω");
  expect(leer(["texmacs", "Miheli£, 353\u0015379. ¾Qué?", 9])).toBe("Mihelič, 353–379. ¿Qué?");
  // The "w" and the accent cannot come from Symbol under their own names, so the whole font is
  // translated, "×" included. In the next case "×" is alone and 0.55 wide, not under 0.45, and is
  // kept.
  expect(leer(["simbolos", "w´", 1.2], ["texto", "F", 0.5], ["simbolos", "×", 0.25])).toBe("ω×F⋅");
  expect(leer(["texto", "2", 0.5], ["simbolos", "×", 0.55], ["texto", "3", 0.5])).toBe("2×3");
  expect(leer(["texto", "78 ", 1.5], ["quimica", "(", 0.8], ["texto", " 2 (a)", 2])).toBe("78 ± 2 (a)");
  expect(leer(["fonetica", '[Ig"zA:mpl]', 5], ["texto", " A", 1])).toBe("[ɪgˈzɑːmpl] A");
  expect(leer(["deBright", "~", 0.5], ["deEuler", "<", 0.8], ["texto", "(z)", 1.5])).toBe("\u20d7ℜ(z)");
  expect(leer(["grandes", "⊕⊎⊔⊙", 6], ["distiller", "⊕⊙", 1.6])).toBe("⨁⨄⨆⨀⊕⊙");
  expect(leer(["grandes", "∥", 0.5], ["texto", "x", 0.5], ["grandes", "\u232a", 0.5])).toBe("‖x⟩");
  expect(leer(["dibujo", "HH", 2], ["texto", "Q.E.D. 2", 3], ["latex", "2", 0.7])).toBe("Q.E.D. 2□");
  expect(leer(["latex", "((", 0.5], ["texto", "sí", 1], ["latex", "))", 0.5], ["letras", "?", 0.5])).toBe("«sí»⋆");
  expect(leer(["latex", "(( ))", 1.2])).toBe("« »");
  const angulo = (x: number) => ({ str: "(", transform: [10, 0, 0, 10, x, 0], width: 3.5, fontName: "latex" });
  // Two overlapping angles make one quotation mark that spans both: the second starts at 1.5 and
  // is 3.5 wide, so the width is 5.
  expect(nombrarSignos([angulo(0), angulo(1.5)], LETRAS)).toMatchObject([{ str: "«", width: 5 }, { str: "" }]);
  expect(leer(["kp", "I", 0.45])).toBe("▶");
  expect(leer(["casillas", "2", 0.9], ["texto", "2", 0.5], ["casillas", "4", 0.9])).toBe("□2☒");
  // At size 10 these are 5 units wide, and a box needs more than 7, so they stay digits. The ones
  // above measure 9.
  expect(leer(["casillas", "2", 0.5], ["texto", "x", 0.5], ["casillas", "2", 0.5])).toBe("2x2");
  expect(leer(["iguales", ",", 0.6], ["kpLetras", "\u000fÓ", 0.4], ["texto", ",", 0.3])).toBe("≠ϵα,");
  expect(leer(["acentos", "®", 0.3], ["texto", "v®", 1])).toBe("\u20d7v®");
  // En una fórmula, «(E, ℰ)» no es «(E, E)».
  for (const letra of ["acentos", "kpSignos", "deFourier", "deBoondox"] as const) {
    // These fonts all have zero measures and write a plain "E", so the name is the only thing that
    // can tell the script letter apart.
    expect(leer(["texto", "(E, ", 2], [letra, "E", 0.6], ["texto", ")", 0.3])).toBe("(E, ℰ)");
  }
  expect(leer(["deTxfonts", "g", 0.5], ["deMathDesign", "R", 0.7])).toBe("𝔤ℝ");
  expect(leer(["deNewtxsf", "ÒÎ", 1])).toBe("ℝℕ");
  expect(leer(["wingdings", "\u0002", 0.5], ["texto", "Ideas", 2], ["wingdings", "\u0003", 1])).toBe("•Ideas\u0003");
  expect(leer(["wingdings", "!", 0.5], ["texto", "Ideas!", 2])).toBe("•Ideas!");
  expect(leer(["wingdings", "\u0099", 0.5], ["texto", "Ideas", 2])).toBe("•Ideas");
  // The same character is a bullet where it opens the line and is left as it came after the text.
  expect(leer(["texto", "ｲ", 0.5], ["texto", "Ideas", 2], ["texto", "ｲ", 1])).toBe("•Ideasｲ");
  expect(leer(["wingdings", "ü ", 1], ["texto", "Según q ", 2], ["wingdings", "q", 1])).toBe("✓ Según q □");
  expect(leer(["wingdings", "\uf071", 1], ["texto", " Sí ", 2], ["wingdings", "\uf078", 1])).toBe("□ Sí ☒");
  expect(leer(["wingdings2", "\uf050", 1], ["texto", " Sí ", 2], ["simbolos", "\uf071", 1])).toBe("✓ Sí θ");
  expect(leer(["letras", "a;b", 1.5], ["distiller", "¡", 0.8], ["letras", ":5", 0.8])).toBe("a,b−.5");
  expect(leer(["texto", "G", 0.7], ["huecas", "╱", 0.9], ["texto", "H", 0.7], ["huecas", "/", 0.5])).toBe("G/H∦");
  expect(leer(["variaciones", "&", 2], ["texto", "0", 0.5], ["variaciones", "%", 2])).toBe("↘0↗");
  expect(leer(["texto", "Y ", 1], ["distiller", "Y", 0.7])).toBe("Y 𝒴");
  expect(leer(["texto", "\uf0de", 0.56], ["texto", "rst ", 1], ["simbolos", "\uf0de\uf0b7", 2])).toBe("first ⇒\uf0b7");
  expect(leer(["editor", "\uf026\uf04c\uf07b", 2])).toBe("˙⋯\uf07b");
  expect(leer(["deLibreOffice", "\uf0e0", 1])).toBe("\uf0e0");
  expect(leer(["texto", "ag", 1], ["goticas", "ag", 1])).toBe("ag𝔞𝔤");
  // Only a piece that is exactly "6" counts as evidence, so a digit inside a longer text never
  // selects a table.
  expect(leer(["texto", "0 6 k > 1", 4], ["tex", "′", 0.28])).toBe("0 6 k > 1′");
});

test("un artículo de Elsevier dice «=» con otro signo, y lo que no se sabe se ve que falta", () => {
  const formula = leer(["texto", "η", 0.5], ["elsevier", "¼", 0.8], ["texto", "5", 0.5], ["elsevier", "\u0003", 0.8]);
  expect(formula).toBe("η=5\ufffd");
  expect(leer(["elsevier", "þ", 0.8], ["texto", "10", 1], ["elsevier", "\u0002", 0.8, 6])).toBe("+10−");
  expect(leer(["texto", "añade ¼ de taza", 8])).toBe("añade ¼ de taza");
});

test("un signo menos apartado de la frase que lo sigue es el guion de una lista, y el de una resta no", () => {
  // The gap is a piece of its own, measured in ems. With 0.5 the dash belongs to a list, while 0.2
  // and 4 leave a minus, as does a formula after it or an "x" before it.
  const conHueco = (hueco: number, texto: string) =>
    leer(["texto", "−", 0.7], ["texto", " ", hueco], ["texto", texto, 5]);
  expect(conHueco(0.5, "Retain count")).toBe("– Retain count");
  expect(conHueco(0.5, "In FY 2011")).toBe("– In FY 2011");
  expect(conHueco(0.5, "45 minutes to 4 hours")).toBe("– 45 minutes to 4 hours");
  expect(conHueco(4, "Coste fijo")).toBe("− Coste fijo");
  expect(conHueco(0.2, "log de la suma")).toBe("− log de la suma");
  expect(conHueco(0.5, "k · (x + 1)")).toBe("− k · (x + 1)");
  expect(leer(["texto", "x", 0.5], ["texto", "−", 0.7], ["texto", " ", 0.5], ["texto", "Coste fijo", 5])).toBe(
    "x− Coste fijo",
  );
  const celda = [
    ["texto", "−", 0.7],
    ["texto", " ", 0.5],
    ["texto", "Coste fijo", 5],
    ["texto", " ", 1.2],
  ] as const;
  // Another piece after a gap of 1.2 ems makes this a table row, so the minus stays. The second
  // argument is the message shown if the check fails.
  expect(leer(...celda, ["texto", "baja", 2]), "el de una tabla").toBe("− Coste fijo baja");
});
