import type { Fuente } from "./fuente.ts";

/**
 * Los signos que crecen, por su sitio en la fuente de TeX que los trae todos. Muchos PDF no dicen cuál es cada uno, y una
 * suma llega como «X».
 */
export const SIGNOS_QUE_CRECEN =
  "()[]⌊⌋⌈⌉{}⟨⟩|‖/\\()()[]⌊⌋⌈⌉{}⟨⟩/\\()[]⌊⌋⌈⌉{}⟨⟩/\\/\\⎛⎞⎡⎤⎣⎦⎢⎥⎧⎫⎩⎭⎨⎬⎪|" +
  "⎝⎠⎜⎟⟨⟩⊔⊔∮∮⨀⨀⨁⨁⨂⨂∑∏∫⋃⋂⨄⋀⋁∑∏∫⋃⋂⨄⋀⋁∐∐^^^~~~[]⌊⌋⌈⌉{}√√√√√√√···︷︷︸︸··";

/** En estas tablas, «·» es un sitio sin nada que leer. */
const desde = (sitio: number, signos: string) => Array.from(signos, (signo, i) => [sitio + i, signo] as const);
const CRECEN = desde(0, SIGNOS_QUE_CRECEN);

/** Las demás la siguen, y cada una añade los suyos: nombre, y qué hay en cada sitio. */
const FUENTES: readonly (readonly [RegExp, ReadonlyMap<number, string>])[] = [
  // Utopia, de «fourier»
  [
    /Fourier-Math-Extension/,
    new Map([
      ...CRECEN,
      ...desde(0x81, "^~^~⟦⟧⟦⟧⟦⟧⟦⟧⎡⎤⎣⎦⎢⎥"),
      ...desde(0xa1, "()[]⌊⌋⌈⌉{}··⟨⟩|‖/\\()()[]⌊⌋⌈⌉{}⟨⟩/\\("),
      ...desde(0xce, "∬∬∭∭"),
    ]),
  ],
  [/Fourier-Math-Symbols/, new Map([...desde(0x3b, "∅"), ...desde(0x68, "⟨⟩"), ...desde(0x70, "√")])],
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
  // Las negaciones y otros signos de las mismas y de «kpfonts»: su «∉» está en el sitio del «<»
  [
    /(?:^|\+)(?:[tp]xsyc$|Kp-\S*-Syc-)/i,
    new Map([
      ...desde(0x09, "∥∥∦∦"),
      ...desde(0x11, "≐"),
      ...desde(0x1b, "≅"),
      ...desde(0x2c, "≠≭≢≁≉⊄⊅"),
      ...desde(0x3b, "≄∉∌"),
      ...desde(0x42, "≔≕"),
      ...desde(0x5e, "◇◆"),
      ...desde(0x70, "♧♦♥♤"),
      ...desde(0x7b, "⇝"),
      ...desde(0x7e, "⟦⟧"),
    ]),
  ],
  [/(?:^|\+)[tp]xsys$/i, new Map(desde(0x9a, "∄"))],
  [/\+Kp-\S*-Sy-/, new Map(desde(0x37, "↦"))],
  // Palatino, de «kpfonts»
  [/\+Kp-\S*-Ex-/, new Map([...CRECEN, ...desde(0x80, "^^^~~~")])],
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
      ...desde(0x40, "⟨⟨⟨⟨⟩⟩⟩⟩\\\\\\\\////⌈⌈⌈⌈⌉⌉⌉⌉⌊⌊⌊⌊⌋⌋⌋⌋√√√√√··√⏞⏞⏞⏞⏟⏟⏟⏟"),
      ...desde(0x70, "^·~¯→⌢()^^^^····~~~~¯¯¯¯→→→→⌢⌢⌢⌢"),
      ...["+×∁⋂⋃⨄⨅⨆·⋀⋁⋏⋎", "∑∏∐∫∬∭∮∯"].flatMap((signos, i) => [
        ...desde(0x90 + 0x20 * i, signos),
        ...desde(i === 0 ? 0xa0 : 0xb8, signos),
      ]),
      ...[0xc0, 0xe0].flatMap((sitio) => desde(sitio, "⨁·⨂·⨀")),
    ]),
  ],
  // Utopia, Charter y Garamond, de «mathdesign»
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

/** El signo que hay en un sitio de una fuente, si el documento no dice cómo se llama. */
export const signoPorSuSitio = (fuente: Fuente | null, sitio: number): string | undefined =>
  fuente?.differences?.has(sitio) ? undefined : sitiosDe(fuente?.name)?.get(sitio)?.replace("·", " ");

/** Si los signos de una fuente se saben ya por su sitio. */
export const seSabenPorSuSitio = (nombre: string | undefined): boolean => sitiosDe(nombre) !== undefined;
