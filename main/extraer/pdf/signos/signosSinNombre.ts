import { buscarEn } from "../../../../comun/objetos.ts";
import { DE_SYMBOL } from "../../simbolos.ts";
import type { TrozoConLetra } from "../trozo.ts";
import { ahuecarLetras, HUECAS } from "./letrasHuecas.ts";
import { juntarMontados, ponerRayas } from "./signosMontados.ts";
import { SIGNOS_DE_LA_AMS } from "./signosPorSitio.ts";

interface Letra {
  /** El nombre de la fuente: «CMSY10». */
  readonly nombre?: string | undefined;
  readonly ascent: number;
  readonly descent: number;
}

type Tabla = Readonly<Record<string, string>>;

const tablaDe = (desde: number, signos: string): Tabla =>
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
const DE_TEX: Tabla = {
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
const DE_AMS: Tabla = {
  ...tablaDe(0, "⊡⊞⊠□■·◊◆↻↺⇌⇋⊟⊩⊪⊨↠↞⇇⇉⇈⇊↾⇂↿⇃↣↢⇆⇄↰↱"),
  ...tablaDe(0x21, SIGNOS_DE_LA_AMS),
  ...tablaDe(0x60, "⌣⌢⋐⋑⋓⋒⋏⋎⋋⋌⊆⊇≏≎⋘⋙⌜⌝®Ⓢ⋔∔∽⋍⌞⌟✠∁⊺⊚⊛⊝"),
};

/** El que hay en un sitio de la fuente de símbolos de TeX, o de la de letras. */
export const signoDeTex = (sitio: number, deLetras: boolean): string | undefined =>
  (deLetras ? DE_LETRAS : DE_TEX)[String.fromCharCode(sitio)];

/** Los de los artículos de Elsevier. De los demás sólo se sabe que en un exponente son el signo menos. */
const DE_ELSEVIER: Tabla = { "¼": "=", þ: "+", ð: "(", Þ: ")", "½": "[" };
// oxlint-disable-next-line no-control-regex
const SOLO_DE_ELSEVIER = /^[¼þðÞ½\s\u0001-\u001f±·×÷\u2190-\u22ff]+$/;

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
const DE_LISTAS: Tabla = { ...tablaDe(1, "•".repeat(8)), "!": "•" };

/** Otros llegan por un signo que no se ve o por media letra japonesa, «ｲ», que solos al empezar un renglón no dicen nada. */
// oxlint-disable-next-line no-control-regex
const PUNTO_POR_OTRO = /^\s*[\u0080-\u0084\u0086-\u009f\uff66-\uff9f]\s*$/;

/** O los da por las letras que están en su sitio, que ahí no son otra cosa. */
const DE_WINGDINGS: Tabla = Object.fromEntries(
  Array.from("lnoquv¨§Øàûüýþ", (letra, i) => [letra, "●■□□◆❖□▪➢→✗✓☒☑"[i]!]),
);
const ES_DE_WINGDINGS = /(?:^|\+)Wingdings(?:-Regular)?$/;

/** Los que LaTeX saca de la fuente de signos sueltos, que puede ir dibujada y sin nombre. Ahí no hay ninguna otra letra. */
const SUELTOS_DE_LATEX: Tabla = tablaDe(0x80, "˘ˇ˝˵†‡‖‰•℃$¢ƒ₡₩₦₲₱₤℞‽⸘₫™‱¶฿№※℮◦");
/** Las de las notas, que también empiezan renglón, no son puntos de una lista. */
const LLAMADA = /^[†‡‖]$/;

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

const POR_NOMBRE: readonly (readonly [RegExp, Tabla])[] = [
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

/** No tienen ninguna letra minúscula: en sus sitios están los paréntesis y las barras. */
const ES_DE_SIGNOS_DE_TEX = /(?:^|\+)cmb?sy\d+$/i;

/** Las llaves y la barra de algunas fuentes, que se llaman como otros signos más anchos. */
const DE_LLAVES: Tabla = { "♣": "|", "♢": "}", "¶": "{" };

/** Los de Symbol, que en un PDF hecho en un Mac llegan por las letras de su sitio. Algunos también son suyos, pero más anchos. */
const DE_SIMBOLOS: Tabla = tablaDe(0x20, DE_SYMBOL);
const ES_DE_SYMBOL = /(?:^|\+)Symbol(?:MT)?$/;
const NO_ES_DE_SYMBOL = /[A-Za-z"$'@\\^`~¢£¥§¨ª«¯²³´¶¸-ÖØ-öø-ÿ]/;

/** Los puntos de PowerPoint y la flecha de Symbol, en letras que al hacer el PDF perdieron su nombre. */
const DE_PUNTOS: Tabla = { "§": "▪", w: "▪", Þ: "⇒" };
const SIN_SU_NOMBRE = /(?:^|\+)TT\w+00$/;

/** Ninguna cifra lo es tanto: un «6» más ancho es «≤», y un «1», «∞». */
const ANCHO_DE_CIFRA = 0.7;
const [ANCHO_DEL_INFINITO, ANCHO_MAYOR] = [0.95, 1.1];

/** De las minúsculas, las distintas que hay al menos en unas frases. */
const LETRAS_DE_UN_TEXTO = 12;

const anchoDe = ({ width, transform }: TrozoConLetra): number => width / Math.hypot(transform[0]!, transform[1]!);

/** En una fuente hecha de dibujos, unos «2» y «4» tan anchos, y ninguna otra letra, son las casillas de un test. */
const DE_CASILLAS: Tabla = { "2": "□", "4": "☒" };
const esCasilla = ({ str, width }: TrozoConLetra): boolean => str === "" || (str in DE_CASILLAS && width > 7);

/** La tabla de una fuente que dice mal sus signos, si lo es. A las de TeX se las conoce por lo que suben y lo que cuelgan. */
function tablaDeSuFuente(suyos: readonly TrozoConLetra[], { ascent, descent, nombre = "" }: Letra): Tabla | null {
  const sonLlaves = suyos.some((trozo) => /^[♣♢]$/.test(trozo.str) && anchoDe(trozo) < 0.6);
  const suya = POR_NOMBRE.find(([patron]) => patron.test(nombre))?.[1];
  if (suya) return suya === DE_TEX && sonLlaves ? { ...DE_TEX, ...DE_LLAVES } : suya;
  const mide = (sube: number, cuelga: number) => Math.abs(ascent - sube) < 0.001 && Math.abs(descent - cuelga) < 0.001;
  // De una dibujada no se sabe el tamaño, y en la que escribe un texto, una cifra puede llegar con el hueco de al lado.
  const mideMas = (cifra: string, ancho: number) =>
    !Number.isNaN(ascent) &&
    suyos.some((trozo) => trozo.str === cifra && anchoDe(trozo) > ancho && anchoDe(trozo) < ANCHO_MAYOR) &&
    new Set(
      suyos
        .map(({ str }) => str)
        .join("")
        .match(/[a-z]/g),
    ).size < LETRAS_DE_UN_TEXTO;
  if (mide(0.75, -0.194) || mideMas("1", ANCHO_DEL_INFINITO)) return DE_TEX;
  if (mide(0.692, 0) || mideMas("6", ANCHO_DE_CIFRA)) return DE_AMS;
  if (sonLlaves) return DE_LLAVES;
  if (Number.isNaN(ascent) && suyos.length > 1 && suyos.every(esCasilla)) return DE_CASILLAS;
  const esEstrecho = (trozo: TrozoConLetra) => /^[×÷]$/.test(trozo.str) && anchoDe(trozo) < 0.45;
  if (ES_DE_SYMBOL.test(nombre) && suyos.some((trozo) => NO_ES_DE_SYMBOL.test(trozo.str) || esEstrecho(trozo))) {
    return DE_SIMBOLOS;
  }
  const escritos = suyos.map(({ str }) => str).filter((str) => str.trim());
  if (SIN_SU_NOMBRE.test(nombre) && escritos.every((str) => str in DE_PUNTOS)) return DE_PUNTOS;
  return escritos.some((str) => /¼|þ/.test(str)) && escritos.every((str) => SOLO_DE_ELSEVIER.test(str))
    ? DE_ELSEVIER
    : null;
}

/** Las de las fuentes en las que hay varias letras seguidas. */
const DE_TEXTO: ReadonlySet<Tabla> = new Set([
  GOTICAS,
  DE_LETRAS,
  DE_TEXMACS,
  DE_SIMBOLOS,
  DE_DIBUJAR,
  DE_FONETICA,
  DE_AREV,
]);

/** Las de «fi» y «fl», que un Mac da por los sitios que tienen en sus fuentes: en Symbol serían dos flechas, mucho más anchas. */
const DE_MAC: Tabla = { "\uf0de": "fi", "\uf0df": "fl" };
const ANCHO_DE_UNIDAS = 0.7;

const unidasDeMac = (trozo: TrozoConLetra, nombre: string): string =>
  /[\uf0de\uf0df]/.test(trozo.str) &&
  !/symbol|ding/i.test(nombre) &&
  anchoDe(trozo) < ANCHO_DE_UNIDAS * trozo.str.length
    ? trozo.str.replace(/[\uf0de\uf0df]/g, (unidas) => DE_MAC[unidas]!)
    : trozo.str;

/** Los de la fuente de los acentos y los puntos suspensivos del editor de ecuaciones de Word. La flecha de «AB» tiene su raya aparte. */
const DEL_EDITOR: Tabla = {
  ...tablaDe(0x23, "ˋˆ˜˙"),
  "(": "˘",
  I: "⋂",
  U: "⋃",
  ...tablaDe(0x4b, "…⋯⋮⋰⋱"),
  h: "ħ",
  l: "ℓ",
  r: "→",
  u: "−",
};

/**
 * Los de Wingdings que no son puntos de lista y en Symbol serían otra cosa: la casilla de «□ Sí» sería una «θ». Los demás se
 * dejan, que en la zona privada se sabe que lo son.
 */
const DE_CASILLAS_DE_WORD: Tabla = {
  ...tablaDe(0x6c, "●○■□□□□"),
  ...tablaDe(0x81, "①②③④⑤⑥⑦⑧⑨⑩"),
  ...tablaDe(0x8c, "❶❷❸❹❺❻❼❽❾❿"),
  ...tablaDe(0xe3, "↖↗↙↘"),
  K: "😐",
  L: "☹",
  x: "☒",
  "«": "★",
  ý: "☒",
};
const DE_WINGDINGS_2: Tabla = { ...tablaDe(0x4f, "✗✓☒☑☒☒"), "£": "□" };

/** Los de las fórmulas de los OpenOffice antiguos, que sólo tienen sitio en la zona privada de su fuente. */
const DE_OPEN_OFFICE: Tabla = {
  ...tablaDe(0xe083, "+<>≤≥"),
  ...tablaDe(0xe089, "∈ƒ…→√√"),
  ...tablaDe(0xe09e, "()"),
  ...tablaDe(0xe0ac, "ΓΔΘΛΞΠΣΥΦΨΩαβγδϵζηθικλμνξοπρστυϕχψωεϑϖ"),
  ...tablaDe(0xe0d3, "ςφ∂"),
};

/** En un PDF de Windows llegan en la zona privada. Su «•» es el punto de las listas, y se queda como está. */
function porSuSimbolo(str: string, nombre: string): string {
  if (/opensymbol/i.test(nombre)) return str.replace(/[\ue083-\ue0d5]/g, (signo) => DE_OPEN_OFFICE[signo] ?? signo);
  const tabla = /symbol/i.test(nombre)
    ? DE_SIMBOLOS
    : /(?:MT[- ]?|Euclid)Extra$/.test(nombre)
      ? DEL_EDITOR
      : /Wingdings ?2(?:-Regular)?$/.test(nombre)
        ? DE_WINGDINGS_2
        : ES_DE_WINGDINGS.test(nombre)
          ? DE_CASILLAS_DE_WORD
          : null;
  if (!tabla) return str;
  return str.replace(/[\uf020-\uf0b6\uf0b8-\uf0fe]/g, (signo) => {
    return tabla[String.fromCharCode(signo.charCodeAt(0) - 0xf000)]?.replace("·", signo) ?? signo;
  });
}

function anteriorA(trozos: readonly TrozoConLetra[], i: number): TrozoConLetra | undefined {
  let j = i - 1;
  while (trozos[j]?.str.trim() === "") j -= 1;
  return trozos[j];
}

const empiezaRenglon = (trozos: readonly TrozoConLetra[], i: number): boolean =>
  anteriorA(trozos, i)?.transform[5] !== trozos[i]!.transform[5];

/** Lo que hay detrás del que empieza un punto, y no una fórmula: «− Retain count», «− what it does», «− PNG (default)». */
const EMPIEZA_UNA_FRASE =
  /^(?:\p{Lu}\p{Ll}{2}|\p{Lu}{2,}(?:[ ,:]|$)|[\p{L}-]{2,} \p{L}{2,}[ ,]|\d+ \p{L}{4,} |[\p{L}-]+(?: [\p{L}-]+){2})/u;
/** En letras; más allá hay otra celda. */
const [HUECO_DE_PUNTO, HUECO_DE_CELDA] = [0.35, 2.5];
const MUCHOS_TROZOS = 6;

/** Las palabras de una frase no se apartan tanto: en una tabla, el signo que va solo es su primera celda. */
const HUECO_ENTRE_CELDAS = 0.9;
const sonCeldas = (trozos: readonly TrozoConLetra[]): boolean =>
  trozos.some(({ transform: [, , , tam = 0, x = 0] }, i) => {
    const anterior = trozos[i - 1];
    return anterior && x - anterior.transform[4]! - (anterior.width ?? 0) > HUECO_ENTRE_CELDAS * tam;
  });

/** El signo menos con el que LaTeX empieza los puntos de una lista dentro de otra, más lejos que el de una resta. */
function esGuionDeLista(trozos: readonly TrozoConLetra[], i: number): boolean {
  const { str, width, transform } = trozos[i]!;
  if (str.trim() !== "−") return false;
  const [tam, x, y] = transform.slice(3) as [number, number, number];
  const texto = trozos.slice(i + 1, i + MUCHOS_TROZOS).filter((otro) => otro.str.trim() && otro.transform[5] === y);
  const anterior = anteriorA(trozos, i);
  const vaDebajo = !anterior || Math.abs(anterior.transform[5]! - y) > 0.9 * tam || anterior.transform[4]! > x;
  const hueco = ((texto[0]?.transform[4] ?? 0) - x - (width ?? 0)) / tam;
  const esSuyo = hueco > HUECO_DE_PUNTO && hueco < HUECO_DE_CELDA;
  return vaDebajo && esSuyo && !sonCeldas(texto) && EMPIEZA_UNA_FRASE.test(texto.map((otro) => otro.str).join(" "));
}

/** Los trozos de una página, con los signos que llegan por otros: «x 6 y» por «x ≤ y», «a 6= b» o «a ¼ b». */
export function nombrarSignos<T extends TrozoConLetra>(
  trozos: readonly T[],
  letras: Readonly<Record<string, Letra>>,
): T[] {
  const tablas = new Map(
    [...Map.groupBy(trozos, ({ fontName }) => fontName)].map(([letra, suyos]) => [
      letra,
      tablaDeSuFuente(suyos, letras[letra]!),
    ]),
  );
  const nombrados = trozos.map((trozo, i) => {
    const tabla = anchoDe(trozo) > 0 ? tablas.get(trozo.fontName) : null;
    const { nombre = "", ascent } = letras[trozo.fontName]!;
    const conUnidas = porSuSimbolo(unidasDeMac(trozo, nombre), nombre);
    if (conUnidas !== trozo.str) return { ...trozo, str: conUnidas };
    const dibujo = ES_DE_WINGDINGS.test(nombre) ? buscarEn(DE_WINGDINGS, trozo.str.trim()) : undefined;
    if (dibujo) return { ...trozo, str: trozo.str.replace(/\S/, dibujo) };
    const suelto = Number.isNaN(ascent) ? buscarEn(SUELTOS_DE_LATEX, trozo.str) : undefined;
    if (PUNTO_POR_OTRO.test(trozo.str) && !LLAMADA.test(suelto ?? "") && empiezaRenglon(trozos, i)) {
      return { ...trozo, str: trozo.str.replace(/\S/, "•") };
    }
    if (suelto) return { ...trozo, str: suelto };
    if (esGuionDeLista(trozos, i)) return { ...trozo, str: trozo.str.replace("−", "–") };
    // Con otra letra dentro, el documento sí dice cuáles son, aunque sea con su nombre de LaTeX. «nf» es «\\{».
    const sonSignos = ES_DE_SIGNOS_DE_TEX.test(nombre) && /^[b-kn\s]{2,4}$/.test(trozo.str);
    const losDice = tabla && !DE_TEXTO.has(tabla) && /[A-Za-z]{2}/.test(trozo.str) && !sonSignos;
    if (!tabla || losDice || (trozo.str === "'" && anchoDe(trozo) < ANCHO_DE_CIFRA)) return trozo;
    if (tabla === DE_LISTAS && !empiezaRenglon(trozos, i)) return trozo;
    const esExponente = trozo.transform[3]! < 0.8 * (trozos[i - 1]?.transform[3] ?? 0);
    const sinNombre = tabla !== DE_ELSEVIER ? "$&" : esExponente ? "−" : "\ufffd";
    const uno = (signo: string) => tabla[signo] ?? signo;
    // oxlint-disable-next-line no-control-regex
    const suyo = buscarEn(tabla, trozo.str) ?? trozo.str.replace(/[^]/g, uno).replace(/[\u0001-\u001f]/g, sinNombre);
    const str = ponerRayas(suyo).replace(/↦\s*−?→/g, "↦");
    return str === trozo.str ? trozo : { ...trozo, str };
  });
  const conHuecas = nombrados.map((trozo) => {
    const str = ahuecarLetras(trozo.str, letras[trozo.fontName]!.nombre ?? "");
    return str === trozo.str ? trozo : { ...trozo, str };
  });
  return juntarMontados(conHuecas);
}
