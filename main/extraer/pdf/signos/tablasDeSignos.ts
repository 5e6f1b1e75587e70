import { DE_SYMBOL } from "../../simbolos.ts";
import { HUECAS } from "./letrasHuecas.ts";
import { SIGNOS_DE_LA_AMS } from "./signosPorSitio.ts";

/** Qué signo es de verdad cada uno de los que llegan de una fuente. */
export type Tabla = Readonly<Record<string, string>>;

export const tablaDe = (desde: number, signos: string): Tabla =>
  Object.fromEntries(Array.from(signos, (signo, i) => [String.fromCharCode(desde + i), signo]));

/** Las mayúsculas caligráficas: en una fórmula, «𝒴» no es «Y». */
export const CALIGRAFICAS: Tabla = tablaDe(0x41, "𝒜ℬ𝒞𝒟ℰℱ𝒢ℋℐ𝒥𝒦ℒℳ𝒩𝒪𝒫𝒬ℛ𝒮𝒯𝒰𝒱𝒲𝒳𝒴𝒵");

/** Las góticas: en una fórmula, «𝔞» no es «a». */
const GOTICAS: Tabla = {
  ...tablaDe(0x41, "𝔄𝔅ℭ𝔇𝔈𝔉𝔊ℌℑ𝔍𝔎𝔏𝔐𝔑𝔒𝔓𝔔ℜ𝔖𝔗𝔘𝔙𝔚𝔛𝔜ℨ"),
  ...tablaDe(0x61, "𝔞𝔟𝔠𝔡𝔢𝔣𝔤𝔥𝔦𝔧𝔨𝔩𝔪𝔫𝔬𝔭𝔮𝔯𝔰𝔱𝔲𝔳𝔴𝔵𝔶𝔷"),
};

/** Los que se llaman «angbracketleft» y «angbracketright» llegan por otros, que son de los textos chinos. */
const ANGULOS: Tabla = { "\u2329": "⟨", "\u232a": "⟩", "\u3008": "⟨", "\u3009": "⟩" };

/** Los de la fuente de símbolos de TeX, por su sitio. Los que faltan llegan bien. */
export const DE_TEX: Tabla = {
  ...CALIGRAFICAS,
  ...tablaDe(0, "−·×∗÷⋄±∓⊕⊖⊗⊘⊙◯◦•≍≡⊆⊇≤≥⪯⪰∼≈⊂⊃≪≫≺≻"),
  ...tablaDe(0x21, "→↑↓↔↗↘≃⇐⇒⇑⇓⇔"),
  ...tablaDe(0x2f, "∝′∞∈∋△▽\u0338↦∀∃¬∅ℜℑ⊤⊥"),
  ...tablaDe(0x5b, "∪\\⊎∧∨⊢⊣⌊⌋⌈⌉{}⟨⟩|∥↕⇕\\≀√⨿∇∫⊔⊓⊑⊒§†‡"),
  ...ANGULOS,
  "¡": "−", // TeXmacs lo cambia de sitio
  "∤": "|\u0338", // la raya es del signo siguiente
  "∦": "∥\u0338",
};

/** Las letras griegas de una fórmula: la ϵ no llega con su nombre casi nunca, y las demás a veces. */
const DE_LETRAS: Tabla = {
  ...tablaDe(0, "ΓΔΘΛΞΠΣΥΦΨΩαβγδϵζηθικλμνξπρστυϕχ"),
  ...tablaDe(0x21, "ωεϑϖϱςφ"),
  ...tablaDe(0x7b, "ıȷ℘"),
  "@": "∂",
  "`": "ℓ",
  // En estas fuentes no hay dos puntos, ni punto y coma, ni igual: son los sitios de otros.
  ":": ".",
  ";": ",",
  "=": "/",
  "?": "⋆",
  "~": "\u20d7",
};

/** Las de «kpfonts» traen detrás las de palo seco, que son las de unas diapositivas. */
const DE_KP: Tabla = {
  ...DE_LETRAS,
  ...tablaDe(0x80, "∂∂∂♭ℓ℘"),
  ...tablaDe(0xc8, "ΓΔΘΛΞΠΣΥΦΨΩαβγδϵζηθικλμνξπρστυϕχψωεϑϖϱςφ"),
};

/** Las de un texto de TeXmacs, que llegan por las que Windows tiene en su sitio. Si son comillas, «¡» o «¿», se dejan. */
const DE_TEXMACS: Tabla = {
  ...tablaDe(0x10, "“”„«»–—"),
  ...tablaDe(0x80, "ĂĄĆČĎĚĘĞĹĽŁŃŇŊŐŔŘŚŠŞŤŢŰŮŸŹŽŻĲİđ§ă"),
  ...tablaDe(0xa2, "ćčďěęğĺľł"),
  ...tablaDe(0xac, "ňŋőŕřśšşťţűůÿźž"),
  "½": "¡",
  "¾": "¿",
};

/** Las relaciones negadas, que van en la otra fuente de la AMS. Las mayúsculas son letras. */
const DE_NEGADOS: Tabla = {
  ...tablaDe(0, "≨≩≰≱≮≯⊀⊁≨≩≰≱⪇⪈⋠⋡⋨⋩⋦⋧≰≱⪵⪶⪹⪺⪉⪊≁≇/\\"),
  ...tablaDe(0x21, "⊋⊈⊉⫋⫌⫋⫌⊊⊋⊈⊉∦∤∤∦⊬⊮⊭⊯⋭⋬⋪⋫↚↛⇍⇏⇎↮⋇∅∄"),
  ...tablaDe(0x5b, "ˆˆ˜˜"), // las que cubren varias letras
  ...tablaDe(0x66, "℧ð≂ℶℷℸ⋖⋗⋉⋊∣∥∖∼≈≊⪸⪷↶↷ϝϰkℏℏ϶"),
  // La de un cociente es la que se teclea, que aquí es el sitio de otro.
  "╱": "/",
  "╲": "\\",
};

/** Los de la fuente de símbolos de LaTeX. El cuadro es el de fin de demostración; con los ángulos hace las comillas. */
const DE_LATEX: Tabla = {
  ...tablaDe(1, "⊲⊴⊳⊵"),
  ...tablaDe(0x30, "℧⋈□◇"),
  ...tablaDe(0x3b, "⇝⊏⊐"),
  ":": "", // con muchas se subraya en ondas
  "(": "‹",
  ")": "›",
};

/** Las rayas de los dibujos de LaTeX, que van en trozos. */
const DE_DIBUJAR: Tabla = Object.fromEntries(Array.from({ length: 128 }, (_, i) => [String.fromCharCode(i), ""]));

/** Los de la fuente de símbolos de la AMS, por su sitio. El hueco no está: también separa las palabras. */
export const DE_AMS: Tabla = {
  ...tablaDe(0, "⊡⊞⊠□■·◊◆↻↺⇌⇋⊟⊩⊪⊨↠↞⇇⇉⇈⇊↾⇂↿⇃↣↢⇆⇄↰↱"),
  ...tablaDe(0x21, SIGNOS_DE_LA_AMS),
  ...tablaDe(0x60, "⌣⌢⋐⋑⋓⋒⋏⋎⋋⋌⊆⊇≏≎⋘⋙⌜⌝®Ⓢ⋔∔∽⋍⌞⌟✠∁⊺⊚⊛⊝"),
};

/** El que hay en un sitio de la fuente de símbolos de TeX, o de la de letras. */
export const signoDeTex = (sitio: number, deLetras: boolean): string | undefined =>
  (deLetras ? DE_LETRAS : DE_TEX)[String.fromCharCode(sitio)];

/** Los de las revistas de química de la ACS. */
const DE_QUIMICA: Tabla = {
  "(": "±",
  ")": "=",
  9: "■",
  T: "↔",
  d: "=",
  e: "≤",
  f: "→",
  g: "≥",
  s: "—",
  t: "≡",
  "‚": "·",
};

/** Los dibujos de Adobe, que van casi todos en el orden de Unicode: «3» es «✓», y «8», «✘». */
const DIBUJOS: Tabla = {
  ...Object.fromEntries(
    Array.from({ length: 0x5e }, (_, i) => [String.fromCharCode(0x21 + i), String.fromCharCode(0x2701 + i)]),
  ),
  "%": "☎",
  "*": "☛",
  "+": "☞",
  H: "★",
  l: "●",
  n: "■",
  s: "▲",
  t: "▼",
  u: "◆",
  ...tablaDe(0xd5, "→↔↕➘➙➚➛➜➝➞➟➠➡➢➣➤➥➦➧➨➩➪➫➬➭➮➯"),
  ...tablaDe(0xf1, "➱➲➳➴➵➶➷➸➹➺➻➼➽➾"),
};
/** Quien los numera según salen en la fuente los da por letras japonesas: «Ｋ» es «★», que está en el sitio de la «H». */
const DE_DIBUJOS: Tabla = {
  ...Object.fromEntries(
    Object.entries(DIBUJOS).map(([letra, dibujo]) => [String.fromCharCode(0xff00 + letra.charCodeAt(0) - 29), dibujo]),
  ),
  ...DIBUJOS,
};

/** Las del alfabeto fonético. */
const DE_FONETICA: Tabla = {
  ...tablaDe(0x30, "ʉɨʌɜɥɐɒɤɵɘːˑ"),
  ...tablaDe(0x40, "əɑβɕðɛɸɣɦɪʝʁʎɱŋɔʔʕɾʃθʊʋɯχʏʒ"),
  '"': "ˈ",
  "\x7f": "ˌ",
};

/** Un Mac numera los de una fuente de símbolos según salen: los que empiezan renglón son los puntos de las listas. */
export const DE_LISTAS: Tabla = { ...tablaDe(1, "•".repeat(8)), "!": "•" };

/** Las flechas de las tablas de variaciones francesas. */
const DE_VARIACIONES: Tabla = { 1: "→", ...tablaDe(0x25, "↗↘"), 5: "↗", 6: "↘", "?": "↗", "@": "↘", J: "↗", K: "↘" };

/** Los que crecen: los grandes llegan por los pequeños, y TeXmacs también cambia aquí de sitio el primero. */
const DE_LOS_QUE_CRECEN: Tabla = {
  "¡": "\0",
  "⊕": "⨁",
  "⊗": "⨂",
  "⊙": "⨀",
  "⊎": "⨄",
  "⊔": "⨆",
  "∧": "⋀",
  "∨": "⋁",
  "∥": "‖",
  ...ANGULOS,
};

/** Arev pone las letras de sus fórmulas en la zona privada, cada una a la misma distancia de su sitio. */
const DE_AREV: Tabla = {
  ...tablaDe(0xebc1, "ABCDEFGHIJKLMNOPQRSTUVWXYZ"),
  ...tablaDe(0xebe1, "abcdefghijklmnopqrstuvwxyz"),
  ...tablaDe(0xef11, "ΑΒΓΔΕΖΗΘΙΚΛΜΝΞΟΠΡςΣΤΥΦΧΨΩ"),
  ...tablaDe(0xef31, "αβγδεζηθικλμνξοπρςστυφχψω"),
  ƒ: "f",
};

export const POR_NOMBRE: readonly (readonly [RegExp, Tabla])[] = [
  [/(?:^|\+)(?:cmb?|tx|px)sy\d*$|MathSymbols\d|MathDesign\S*-Symbol/i, DE_TEX],
  [/\+Fourier-Math-Symbols/, { É: "⩽", Ê: "⩾", Í: "⊨", Ð: "≰", Ñ: "≱", Ø: "∄" }],
  [/\+ArevSans-/, DE_AREV],
  [/(?:^|\+)(?:rsfs\d*|BoondoxCalligraphic-\S*|Fourier-Math-Cal|Kp-\S*-Sy-\w+)$/i, CALIGRAFICAS],
  [/(?:^|\+)[tp]xb?mia$/i, GOTICAS],
  // Las de los conjuntos de números, con las del alfabeto gótico: «ℝ» llegaría como «Ò».
  [/\+zsfmia-/, tablaDe(0xc1, HUECAS.join(""))],
  [/(?:^|\+)eusm\d*$/i, { ...CALIGRAFICAS, ...tablaDe(0x3c, "ℜℑ") }],
  [/(?:^|\+)eufm\d*$/i, GOTICAS],
  [/STIXMathCalligraphy/, tablaDe(0xe22d, Object.values(CALIGRAFICAS).join(""))],
  [
    /(?:^|\+)(?:cm|r?tx|r?px|hfbr)b?mib?\d*$|(?:^|\+)eur[mb]\d+$|MathItalic|\+Adv(?:\w*MI|P4C4E51|MacMthIt)$/i,
    DE_LETRAS,
  ],
  [/\+Kp-\w*-M-\w+$/, DE_KP],
  [/(?:^|\+)(?:msbm|hfbrbs|txsyb|pxsyb|kp.*syb-\w+)\d*$/i, DE_NEGADOS],
  [/(?:^|\+)(?:msam|hfbras|txsya|pxsya|kp.*sya-\w+)\d*$/i, DE_AMS],
  [/(?:^|\+)(?:tx|px)b?syc$|\+Kp-\S*-Syc-/i, { ",": "≠" }],
  [/(?:^|\+)[tp]xb?sys$/i, { ...CALIGRAFICAS, "¤": "\u0307", "¥": "\u0308", "®": "\u20d7" }],
  [/\+KaTeX_Ma(?:in|th)-/, { "^": "ˆ", "~": "˜", "\ue131": "ı", "\ue237": "ȷ" }],
  [/\+MathJax_Size4-/, { "⎷": "√", "\ue000": "√", "\ue001": "√", ...tablaDe(0xe150, "︷︷︸︸") }],
  [/Math-(?:Regular|Bold)$/, { "⎷": "√" }],
  [/\+MathJax_Vector-/, { "→": "\u20d7" }],
  [/(?:^|\+)lasyb?\d*$/i, DE_LATEX],
  [/(?:^|\+)(?:line|lcircle)w?\d+$/i, DE_DIBUJAR],
  [/(?:^|[+-])(?:t|x)ipa[a-z]*\d*$/i, DE_FONETICA],
  [/EuropeanComputerModern/, DE_TEXMACS],
  [/(?:^|\+)chembats/i, DE_QUIMICA],
  [/MT-?Extra$/, tablaDe(0x21, "\ufffd".repeat(6))], // un Mac los numera según salen
  [/(?:^|\+)(?:cmex\d+|LMMathExtension.*)$/i, DE_LOS_QUE_CRECEN],
  [/(?:^|\+)(?:itc)?(?:zapf)?dingbats/i, DE_DIBUJOS],
  [/(?:^|\+)(?:wingdings|opensymbol)/i, DE_LISTAS],
  [/(?:^|\+)tabvar$/i, DE_VARIACIONES],
  [/(?:^|[+-])feym\w+$/i, { e: "€" }],
];

/** Los de Symbol, que en un PDF hecho en un Mac llegan por las letras de su sitio. Algunos también son suyos, pero más anchos. */
export const DE_SIMBOLOS: Tabla = tablaDe(0x20, DE_SYMBOL);

/** Las de las fuentes en las que hay varias letras seguidas. */
export const DE_TEXTO: ReadonlySet<Tabla> = new Set([
  GOTICAS,
  DE_LETRAS,
  DE_TEXMACS,
  DE_SIMBOLOS,
  DE_DIBUJAR,
  DE_FONETICA,
  DE_AREV,
]);
