import { type Fuente, nombreDelSigno } from "./fuente.ts";

/**
 * Los signos que crecen, por su sitio en la fuente de TeX que los trae todos. Muchos PDF no dicen cuál es cada uno, y una
 * suma llega como «X».
 */
export const SIGNOS_QUE_CRECEN =
  "()[]⌊⌋⌈⌉{}⟨⟩|‖/\\()()[]⌊⌋⌈⌉{}⟨⟩/\\()[]⌊⌋⌈⌉{}⟨⟩/\\/\\⎛⎞⎡⎤⎣⎦⎢⎥⎧⎫⎩⎭⎨⎬⎪|" +
  "⎝⎠⎜⎟⟨⟩⨆⨆∮∮⨀⨀⨁⨁⨂⨂∑∏∫⋃⋂⨄⋀⋁∑∏∫⋃⋂⨄⋀⋁∐∐^^^~~~[]⌊⌋⌈⌉{}√√√√√√√···︷︷︸︸··";

/** Los de la primera de sus fuentes, desde el «!». */
export const SIGNOS_DE_LA_AMS = "↭↫↬≗≿≳⪆⊸∴∵≑≜≾≲⪅⪕⪖⋞⋟≼≤≤≶‵−≓≒≽≥≥≷⊏⊐▷◁⊵⊴★≬▼▶◀→←△▲▽≖⋚⋛⪋⪌¥⇛⇚✓⊻⊼⩞∠∡∢∝";

/** En estas tablas, «·» es un sitio sin nada que leer. */
const desde = (sitio: number, signos: string) => Array.from(signos, (signo, i) => [sitio + i, signo] as const);
const CRECEN = desde(0, SIGNOS_QUE_CRECEN);

/** Los que las fuentes de fórmulas copian de la de TeX: sin su nombre, «⌊x⌋ ≪ y» llega como «bxc y». */
const COMO_LOS_DE_TEX = [
  ...desde(0x27, "≃"),
  ...desde(0x33, "∋△▽"),
  ...desde(0x3e, "⊤"),
  ...desde(0x5d, "⊎"),
  ...desde(0x60, "⊢⊣⌊⌋⌈⌉"),
  ...desde(0x6c, "↕⇕"),
  ...desde(0x6f, "≀"),
  ...desde(0x74, "⊔⊓⊑⊒"),
];
/** Y los que están en el sitio de algo que no se escribe o de otro signo, que algunas ponen en otra parte. */
const EN_EL_DE_TEX = [
  ...desde(0x05, "⋄"),
  ...desde(0x09, "⊖"),
  ...desde(0x0b, "⊘⊙"),
  ...desde(0x10, "≍"),
  ...desde(0x16, "⪯⪰"),
  ...desde(0x1c, "≪≫"),
  ...desde(0x1f, "≻"),
  ...desde(0x3c, "ℜℑ"),
];

const LETRA_DE_FORMULAS = /(?:^|\+)cmmib?\d+$/i;
const SIGNO_DE_TEXTO = /^(?:space|period|slash|bracketleft|backslash|bracketright|asciicircum|underscore)$/;

/** Quien vuelve a guardar un PDF puede poner sus signos donde están los de un texto: en «1/2» no hay ningún «◁». */
const estanComoEnUnTexto = (fuente: Fuente, sitio: number): boolean =>
  LETRA_DE_FORMULAS.test(fuente.name ?? "") && SIGNO_DE_TEXTO.test(nombreDelSigno(fuente, sitio));

/** Sus nombres, «a19», no dicen qué signo es: al volver a guardar el PDF, el «✓» llega por un «6», que en otras es el «✖». */
const DE_PIFONT = /(?:^|\+)Dingbats$/;

/** Las de «esint» y «yhmath» llaman a sus signos como a las letras de un texto: por «circumflex» va una integral. */
const LOS_LLAMAN_LETRAS = /(?:^|\+)(?:esint|yhcmex)\d*$/i;

/** Las demás la siguen, y cada una añade los suyos: nombre, y qué hay en cada sitio. */
const FUENTES: readonly (readonly [RegExp, ReadonlyMap<number, string>])[] = [
  // Utopia, de «fourier»
  [
    /Fourier-Math-Extension/,
    new Map([
      ...CRECEN,
      ...desde(0x81, "^~^~⟦⟧⟦⟧⟦⟧⟦⟧⎡⎤⎣⎦⎢⎥|⌢⌢⌢⌢⌢⌢⌢⌢⌢⌢⌢⌢⌢"),
      ...desde(0xa1, "()[]⌊⌋⌈⌉{}··⟨⟩|‖/\\()()[]⌊⌋⌈⌉{}⟨⟩/\\("),
      ...desde(0xc8, "⎡⎤⎣⎦⎢⎥∬∬∭∭∯∯∰∰⨏⨏⌢⌢⌢⌢⌢·⌢⌢^^~~⌢⌢⌢⌢⌢˚˚˚"),
    ]),
  ],
  [
    /Fourier-Math-Symbols/,
    new Map([
      ...COMO_LOS_DE_TEX,
      ...desde(0xa6, "⋄"),
      ...desde(0xaa, "⊖"),
      ...desde(0xae, "⊘⊙"),
      ...desde(0xb3, "≍"),
      ...desde(0xb9, "⪯⪰"),
      ...desde(0xbf, "≪≫"),
      ...desde(0xc2, "≻"),
      ...desde(0x3b, "∅"),
      ...desde(0x68, "⟨⟩"),
      ...desde(0x70, "√"),
      ...desde(0x81, "⦀⟦⟧"),
      ...desde(0xb0, "◯"),
      ...desde(0xc9, "≤≥∥·⊨◀▶≰≱∥∦∦⊭⊺ħ∄∁⊊··∉∌ħ∖⊊⇉⇇□↶↷■"),
    ]),
  ],
  [
    /Fourier-Math-Letters/,
    new Map([
      ...desde(0x24, "ϖϱ"),
      ...desde(0x28, "↼↽⇀⇁"),
      ...desde(0x2e, "▷◁"),
      ...desde(0x3f, "⋆"),
      ...desde(0x60, "ℓ"),
      ...desde(0x7e, "\u20d7"),
      ...desde(0xb2, "ϵ"),
      ...desde(0xc5, "κρ∂π"),
    ]),
  ],
  // La de «yhmath», que trae más tamaños de cada uno: una de sus raíces está en el sitio de un espacio
  [
    /(?:^|\+)yhcmex\d*$/i,
    new Map([
      ...CRECEN,
      ...desde(0x80, "(".repeat(10) + ")".repeat(10) + "[[[]]]⌊⌊⌊⌋⌋⌋⌈⌈⌈⌉⌉⌉{{{}}}" + "⟨".repeat(10) + "⟩".repeat(10)),
      ...desde(
        0xc0,
        "////\\\\\\\\" + "√".repeat(10) + "^".repeat(10) + "~".repeat(10) + "△".repeat(13) + "⌢".repeat(13),
      ),
    ]),
  ],
  // Times y Palatino, de «newtx», «newpx», «txfonts» y «pxfonts»
  [
    /(?:^|\+)[tp]xb?exs?$/i,
    new Map([
      ...CRECEN,
      ...desde(0x80, "()[]⌊⌋⌈⌉{}⟨⟩|‖"),
      ...desde(0x9a, "^^^~~~"),
      ...desde(0xa9, "⎛⎞⎝⎠⎜⎟∫∬∭∮∯∫∬∭∮∯∫∬∭∮∯∫∬∭∮∯⊔⊔"),
      ...desde(0xc7, "⨀⨀⨁⨁⨂⨂∑∏⊍⋃⋂⨄⋀⋁∑∏⊍⋃⋂⨄⋀⋁∐∐⊍⊍"),
    ]),
  ],
  // La «ψ», en el sitio del espacio, y los de un subgrupo normal, de la música y de los arcos: sin su nombre, «N ◁ G» llega como el cociente «N / G»
  [LETRA_DE_FORMULAS, new Map([...desde(0x20, "ψ"), ...desde(0x2e, "▷◁"), ...desde(0x5b, "♭♮♯⌣⌢")])],
  // La de «MathTime» tiene otras mayúsculas griegas en el sitio de las cifras
  [/(?:^|\+)RMTMI$/, new Map(desde(0x30, "ΓΔΘΛΞΠΣΥΦΨ"))],
  // Las flechas de la convergencia uniforme, que el lector da por una implicación, y la «𝕜» de un cuerpo
  [/(?:^|\+)(?:msam\d*|[tp]xb?sya)$/i, new Map([...desde(0x09, "↺⇌⇋⊟⊩"), ...desde(0x12, "⇇⇉"), ...desde(0x20, "⇝")])],
  [
    /(?:^|\+)(?:msbm\d*|[tp]xb?syb)$/i,
    new Map([...desde(0x09, "≩≰≱⪇⪈"), ...desde(0x1e, "╱╲⊊"), ...desde(0x60, "Ⅎ⅁"), ...desde(0x7c, "𝕜")]),
  ],
  // Las negaciones y otros signos de las mismas y de «kpfonts»: su «∉» está en el sitio del «<»
  [
    /(?:^|\+)(?:[tp]xsyc$|Kp-\S*-Syc-)/i,
    new Map([
      ...desde(0x07, "○●∥∥∦∦"),
      ...desde(0x11, "≐"),
      ...desde(0x1b, "≅"),
      ...desde(0x20, "≴≵"),
      ...desde(0x24, "⋠⋡≹≸"),
      ...desde(0x2c, "≠≭≢≁≉⊄⊅"),
      ...desde(0x3b, "≄∉∌"),
      ...desde(0x40, "⋢⋣≔≕··⩴"),
      ...desde(0x5a, "⋈"),
      ...desde(0x5e, "◇◆"),
      ...desde(0x70, "♧♦♥♤⇗⇘⇖⇙⫪⫫"),
      ...desde(0x7b, "⇝"),
      ...desde(0x7e, "⟦⟧"),
    ]),
  ],
  [
    /(?:^|\+)[tp]xb?sys$/i,
    new Map([
      ...COMO_LOS_DE_TEX,
      ...EN_EL_DE_TEX,
      ...desde(0x9a, "∄"),
      ...desde(0xa4, "\u0307\u0308"),
      ...desde(0xae, "\u20d7"),
      ...desde(0xc7, "⊤⟦⟧"),
    ]),
  ],
  [/(?:^|\+)[tp]xb?miaX$/, new Map(desde(0x5c, "ℏ"))],
  // Su punto y su coma, que el documento puede callar: «0.156» se leería «0156»
  [/(?:^|\+)NewTXMI\d*$/, new Map([...desde(0x95, ".,"), ...desde(0x9f, "</>")])],
  [/\+Kp-\S*-Sy-/, new Map([...COMO_LOS_DE_TEX, ...EN_EL_DE_TEX, ...desde(0x37, "↦")])],
  // La griega de «mathpazo»
  [/PazoMath-(?:Bold)?Italic/, new Map([...desde(0x24, "ϱ"), ...desde(0x65, "ϵ"), ...desde(0x76, "ϖ")])],
  // Palatino, de «kpfonts», que trae detrás los de palo seco
  [
    /\+Kp-\S*-Ex-/,
    new Map([...CRECEN, ...desde(0x80, "^^^~~~"), ...desde(0xb4, "∑∏"), ...desde(0xbc, "∑∏"), ...desde(0xc4, "∐∐")]),
  ],
  [/\+Kp-\S*-Syb-/, new Map(desde(0x80, "ABCDEFGHIJKLMNOPQRSTUVWXYZ"))],
  [/\+Kp-\S*-Exa-|(?:^|\+)[tp]xb?exa$/i, new Map(desde(0x21, "∬∬∭∭"))],
  // Las integrales de «esint»
  [/(?:^|\+)esint\d*$/i, new Map([...desde(1, "∫∫∬∬∭∭⨌⨌··∮∮∯∯"), ...desde(0x17, "∳∳∲∲∲∲∳∳")])],
  // Las flechas de «esvect»: la raya con que empiezan y las puntas
  [/TeX-vect\d*$/, new Map([...desde(0x23, "−"), ...desde(0x11, "→".repeat(8))])],
  // «mathabx», que cambia todos los signos menos las letras
  [
    /TeX-matha\d*$/,
    new Map([
      ...desde(0x00, "+−×÷⋅∘∗∗±∓⋉⋊⋄•⋆⋆=≡∼≈≃≅≍∣≠≢≁≉≄≇≭∤¬≪≫#⊢⊣⊬·⊨⫤⊭·⊩·⊮·°′″‴⁗♭♮♯∞∝†‡∑∏⨿√"),
      ...desde(0x40, "∀∁∂·∃∄Ⅎ⅁∅⌀⊤⊥··⋏⋎∈∋∉∌∉∌··∩∪⊎⊓⊔·∧∨⊕⊖⊗⨸⊙⊚⊛⊛·····⊘⦸·()[]{}⟦⟧⟨⟩\\/|‖⦀\u0338"),
      ...desde(0x80, "⊂⊃⊄⊅⊆⊇⊈⊉⊊⊋⊊⊋⫅⫆⊈⊉⫋⫌⫋⫌⋐⋑··◁▷⋪⋫⊴⊵⋬⋭<>≮≯≤≥≰≱≤≥≰≱⪇⪈≦≧≰≱≨≩≨≩⪕⪖··≶≷⋚⋛⋚⋛"),
      ...desde(0xc0, "≲≳≴≵⋦⋧⪅⪆··⪉⪊⋖⋗⋘⋙←→↑↓↖↗↙↘↔↕↚↛↮−↦↤↼⇀↽⇁↿⇃↾⇂⇋⇌······⇐⇒⇑⇓⇔⇕⇍⇏⇎="),
    ]),
  ],
  [
    /TeX-mathb\d*$/,
    new Map([
      ...desde(0x05, "□"),
      ...desde(0x0c, "◆■★★·≐≑≓≒≔≕≏·≎≗≖≜≙"),
      ...desde(0x20, "≬⌣⌢····⋈"),
      ...desde(0x36, "∴∵˚˙¨"),
      ...desde(0x3d, "∠∡∢"),
      ...desde(0x60, "⊞⊟⊠·⊡·······□"),
      ...desde(0x70, "()⌈⌉⌊⌋"),
      ...desde(0x80, "⊏⊐··⊑⊒⋢⋣"),
      ...desde(0x98, "▵▿◃▹▴▾◂▸≺≻⊀⊁≼≽⋠⋡⪯⪰"),
      ...desde(0xd0, "⇇⇉⇈⇊⇆⇄"),
      ...desde(0xe2, "↩↪"),
      ...desde(0xf0, "↶↷····↺↻·⇝"),
    ]),
  ],
  [
    /TeX-mathx\d*$/,
    new Map([
      ...desde(0x00, "((((⎛⎝⎜|))))⎞⎠⎟‖[[[[⎡⎣⎢⦀]]]]⎤⎦⎥|{{{{⎧⎩⎨⎪}}}}⎫⎭⎬⎪⟦⟦⟦⟦····⟧⟧⟧⟧····"),
      ...desde(0x40, "⟨⟨⟨⟨⟩⟩⟩⟩\\\\\\\\////⌈⌈⌈⌈⌉⌉⌉⌉⌊⌊⌊⌊⌋⌋⌋⌋√√√√√√√√⏞⏞⏞⏞⏟⏟⏟⏟"),
      ...desde(0x70, "^·~¯→⌢()^^^^····~~~~¯¯¯¯→→→→⌢⌢⌢⌢"),
      ...["+×∁⋂⋃⨄⨅⨆·⋀⋁⋏⋎", "∑∏∐∫∬∭∮∯"].flatMap((signos, i) => [
        ...desde(0x90 + 0x20 * i, signos),
        ...desde(i === 0 ? 0xa0 : 0xb8, signos),
      ]),
      ...[0xc0, 0xe0].flatMap((sitio) => desde(sitio, "⨁·⨂·⨀")),
    ]),
  ],
  // Casillas, caras, planetas y las integrales de «wasysym»
  [
    /(?:^|\+)wasyb?\d+$/i,
    new Map([
      ...desde(0x01, "◁⊴▷⊵∴·☎✓➤·♪♩··♫"),
      ...desde(0x10, "◀▶⚡"),
      ...desde(0x19, "♀♂¤"),
      ...desde(0x1e, "∢⌀●··○"),
      ...desde(0x2c, "☺☻☼☹℧⋈□◇☒·✠"),
      ...desde(0x3b, "⇝⊏⊐≲≳"),
      ...desde(0x72, "∫∬∭∮∯∫∬∭∮∯"),
    ]),
  ],
  // Los iconos de «marvosym», con cuatro formas del euro
  [
    /(?:^|\+)MarVoSym/i,
    new Map([
      ...desde(0x3a, "→"),
      ...desde(0x42, "✉·€⚡··☎······□····☎·☑·☒·☛"),
      ...desde(0x63, "€€€···ℹ·✉"),
      ...desde(0x75, "℻℻"),
      ...[0x7a, 0x7b, 0x7c, 0x7e, 0x86, 0x8c, 0xa4, 0xa7, 0xa9].map((sitio, i) => [sitio, "✉◦♂♀✝♥€☹☺"[i]!] as const),
    ]),
  ],
  // Los de «pifont»: las marcas de lo que está bien y mal, los números en su bola, las flechas y las estrellas
  [
    DE_PIFONT,
    new Map([
      ...desde(0x21, "✁✂✃✄☎✆✇✈✉☛☞✌✍✎✏✐✑✒✓✔✕✖✗✘✙✚✛✜✝✞✟✠✡✢✣✤✥✦✧★✩✪✫✬✭✮✯✰✱✲✳✴✵✶✷✸✹✺✻✼✽✾✿❀❁❂❃❄❅❆❇❈❉❊❋●❍■❏❐❑❒▲▼◆❖◗❘❙❚❛❜❝❞"),
      ...desde(0xa1, "❡❢❣❤❥❦❧♣♦♥♠①②③④⑤⑥⑦⑧⑨⑩❶❷❸❹❺❻❼❽❾❿➀➁➂➃➄➅➆➇➈➉➊➋➌➍➎➏➐➑➒➓➔→↔↕➘➙➚➛➜➝➞➟➠➡➢➣➤➥➦➧➨➩➪➫➬➭➮➯·➱➲➳➴➵➶➷➸➹➺➻➼➽➾"),
    ]),
  ],
  // Los de «bbding», que son casi los mismos en otro orden
  [
    /(?:^|\+)bbding\d*$/i,
    new Map([
      ...desde(0x00, "✂✂✂✂✂✂✂✂☎☎·✈✉☞☜☞☜☞☜☞☜✌✍✎✎✎✎✎✎✒✒✒✒✓✔✕✖✗✚✚✚✚✝✝✝✝✠✡✡✢✢✢✢✢✦★★☆☆★☆☆☆★☆"),
      ...desde(0x41, "✱".repeat(29) + "❄❄❄●○●○○□■□□□□□□▲▼◆❖◗◖❘❙❚→→→→→"),
    ]),
  ],
  // Los puntos de las listas de StarOffice
  [/(?:^|\+)StarBats/, new Map(desde(0x95, "•–"))],
  [/(?:^|\+)stmary\d*$/i, new Map([...desde(0, "←→"), ...desde(0x20, "↯··⨾"), ...desde(0x4a, "⟦⟧⦇⦈")])],
  // Las puntas y los trazos de las flechas de «xy-pic»
  [/(?:^|\+)XY(?:[AB]TIP|DASH|BSQL|CIRC)/i, new Map(desde(0, "·".repeat(128)))],
  // Lo que el alfabeto fonético de «tipa» tiene en el sitio de las letras con acento
  [
    /(?:^|[+-])(?:t|x)ipa[a-z]*\d*$/i,
    new Map([
      ...desde(0xb5, "ʦ"),
      ...desde(0xc3, "ʤɚʚɞɝ"),
      ...desde(0xc9, "ʛɧʜɩ"),
      ...desde(0xce, "ƙʟɮɷƥʠɼɺƭɶʇʧ"),
      ...desde(0xdb, "ʖʡʢ"),
      ...desde(0xe0, "ʙɓɗɖɠɢæçħɟʄɫɬɭɰɳɴɲʘɽɹɻʀœøʂʈʍʐʑ"),
    ]),
  ],
  // Utopia, Charter y Garamond, de «mathdesign»
  [/MathDesignSymbolA/, new Map(desde(0xa1, SIGNOS_DE_LA_AMS))],
  [
    /MathDesign\S*-Extension/,
    new Map([
      ...CRECEN,
      ...desde(0x80, "(((⟦⟦⟦⟦⟦⟦⟦)))⟧⟧⟧⟧⟧⟧⟧[[[]]]⌊⌊⌊⌋⌋⌋⌈⌈⌈⌉⌉⌉{{{}}}⟨⟨⟨·⎡⎤⎣⎦⎢⎥⟩⟩⟩⟦⟧"),
      ...desde(0xc0, "///\\\\\\√√√"),
      ...desde(0xd2, "^".repeat(10) + "~".repeat(10)),
    ]),
  ],
];

/** Se pregunta por cada letra de un documento, y las fuentes son pocas. */
const vistas = new Map<string, ReadonlyMap<number, string> | undefined>();

function sitiosDe(nombre = ""): ReadonlyMap<number, string> | undefined {
  if (!vistas.has(nombre)) vistas.set(nombre, FUENTES.find(([patron]) => patron.test(nombre))?.[1]);
  return vistas.get(nombre);
}

/** El signo que hay en un sitio de una fuente, si el documento no dice cómo se llama o el lector no conoce ese nombre. */
export function signoPorSuSitio(fuente: Fuente | null, sitio: number, unicode: string): string | undefined {
  const nombre = fuente?.differences?.get(sitio);
  const loConoce =
    nombre !== undefined &&
    !(DE_PIFONT.test(fuente!.name ?? "") && /^a\d+$/.test(nombre)) &&
    !LOS_LLAMAN_LETRAS.test(fuente!.name ?? "") &&
    (unicode === " " || unicode !== String.fromCharCode(sitio));
  if (!fuente || loConoce || estanComoEnUnTexto(fuente, sitio)) return undefined;
  return sitiosDe(fuente.name)?.get(sitio)?.replace("·", " ");
}

/** Si los signos de una fuente se saben ya por su sitio. */
export const seSabenPorSuSitio = (nombre: string | undefined): boolean => sitiosDe(nombre) !== undefined;

/** Si en el sitio de un signo la fuente tiene otro, que también llega por él: en las de TeX, «◁» llega por la barra de «1/2». */
export const llegaOtroPorEl = (fuente: Fuente | null, signo: string): boolean =>
  sitiosDe(fuente?.name)?.has(signo.charCodeAt(0)) ?? false;
