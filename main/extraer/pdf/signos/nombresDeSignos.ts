import { buscarEn } from "../../../../comun/objetos.ts";
import { type Fuente, nombreDelSigno } from "./fuente.ts";
import { DE_ICONOS, iconoDe } from "./iconos.ts";
import { lectorDeImprenta } from "./signosDeImprenta.ts";
import { SIN_SABER } from "./signosEnBlanco.ts";
import { seSabenPorSuSitio, SIGNOS_QUE_CRECEN } from "./signosPorSitio.ts";
import { signoDeTex } from "./tablasDeSignos.ts";

/** Las de las fórmulas de TeX: las letras, los signos corrientes y los que crecen. */
const ES_DE_SIGNOS = /(?:^|\+)(?:cm(?:b?sy|ex|mib?)\d*$|LMMath)|MathDesign\S*-Symbol|Antykwa/i;
export const esDeSignos = (fuente: string): boolean => ES_DE_SIGNOS.test(fuente);

const SIGNOS: ReadonlyMap<string, string> = new Map(
  `minus − periodcentered · multiply × asteriskmath ∗ divide ÷ diamondmath ⋄ plusminus ± minusplus ∓ circleplus ⊕
  circleminus ⊖ circlemultiply ⊗ circledivide ⊘ circledot ⊙ circlecopyrt ○ openbullet ◦ bullet • equivasymptotic ≍
  equivalence ≡ reflexsubset ⊆ reflexsuperset ⊇ lessequal ≤ greaterequal ≥ precedesequal ⪯ followsequal ⪰ similar ∼
  approxequal ≈ propersubset ⊂ propersuperset ⊃ lessmuch ≪ greatermuch ≫ precedes ≺ follows ≻ arrowleft ← arrowright →
  arrowup ↑ arrowdown ↓ arrowboth ↔ arrownortheast ↗ arrowsoutheast ↘ similarequal ≃ arrowdblleft ⇐ arrowdblright ⇒
  arrowdblup ⇑ arrowdbldown ⇓ arrowdblboth ⇔ arrownorthwest ↖ arrowsouthwest ↙ proportional ∝ prime ′ infinity ∞
  element ∈ owner ∋ triangle △ triangleinv ▽ negationslash 6 mapsto 7 universal ∀ existential ∃ logicalnot ¬ emptyset ∅
  Rfractur ℜ Ifractur ℑ latticetop ⊤ perpendicular ⊥ aleph ℵ union ∪ intersection ∩ unionmulti ⊎ logicaland ∧
  logicalor ∨ turnstileleft ⊢ turnstileright ⊣ floorleft ⌊ floorright ⌋ ceilingleft ⌈ ceilingright ⌉ braceleft {
  braceright } angbracketleft ⟨ angbracketright ⟩ bar | bardbl ‖ backslash \\ wreathproduct ≀ radical √ coproduct ∐
  nabla ∇ integral ∫ unionsq ⊔ intersectionsq ⊓ subsetsqequal ⊑ supersetsqequal ⊒ section § dagger † daggerdbl ‡
  parenleft ( parenright ) bracketleft [ bracketright ] slash / summation ∑ product ∏ contintegral ∮
  parenlefttp ⎛ parenleftex ⎜ parenleftbt ⎝ parenrighttp ⎞ parenrightex ⎟ parenrightbt ⎠ bracketlefttp ⎡ bracketleftex ⎢
  bracketleftbt ⎣ bracketrighttp ⎤ bracketrightex ⎥ bracketrightbt ⎦ bracelefttp ⎧ braceleftmid ⎨ braceleftbt ⎩
  bracerighttp ⎫ bracerightmid ⎬ bracerightbt ⎭ braceex ⎪ alpha α beta β gamma γ delta δ zeta ζ eta η theta θ
  iota ι kappa κ lambda λ mu μ nu ν xi ξ pi π rho ρ sigma σ tau τ upsilon υ chi χ psi ψ omega ω theta1 ϑ
  pi1 ϖ rho1 ϱ sigma1 ς partialdiff ∂
  eighthnote ♪ quarternote ♩ twonotes ♫
  therefore ∴ because ∵ angle ∠ triangleleft ◁ triangleright ▷
  minusleftjmn − equalleftjmn = arrowleftjmn ← arrowrightjmn → arrowdblleftjmn ⇐ arrowdblrightjmn ⇒`
    .split(/\s+/)
    .flatMap((nombre, i, todos) => (i % 2 === 0 ? [[nombre, todos[i + 1]!] as const] : [])),
);

/** Las de texto no tienen en su sitio ni la barra del código, ni sus llaves: si el documento no dice qué hay, son otros. */
const ES_DE_TEXTO = /(?:^|\+)cm(?:r|b|bx|ti|bxti|sl|bxsl|ss|ssi|ssbx)\d+$/i;
export const esDeTexto = (fuente: string): boolean => ES_DE_TEXTO.test(fuente);
const DE_TEXTO: ReadonlyMap<string, string> = new Map([
  ...Array.from("ΓΔΘΛΞΠΣΥΦΨΩ", (letra, i) => [String.fromCharCode(i), letra] as const),
  ...Array.from("ﬀﬁﬂﬃﬄ", (unidas, i) => [String.fromCharCode(0x0b + i), unidas] as const),
  ...Array.from("ßæœøÆŒØ", (letra, i) => [String.fromCharCode(0x19 + i), letra] as const),
  ...Object.entries({ "\\": "“", '"': "”", "<": "¡", ">": "¿", "{": "–", "|": "—" }),
  // Las tildes van sueltas, delante de su letra.
  ...Object.entries({
    "\u0010": "ı",
    "\u0012": "`",
    "\u0013": "´",
    "\u0016": "¯",
    "\u0018": "¸",
    "\u007f": "¨",
    "~": "˜",
    "^": "ˆ",
    _: "˙",
  }),
]);

const CIFRAS = ["zero", "one", "two", "three", "four", "five", "six", "seven", "eight", "nine"];

const TILDES: Readonly<Record<string, string>> = {
  acute: "\u0301",
  grave: "\u0300",
  dieresis: "\u0308",
  circumflex: "\u0302",
  tilde: "\u0303",
  cedilla: "\u0327",
};
/** Los de «⟨x⟩», que algunos PDF dan por paréntesis: en la fuente de símbolos de TeX, en el sitio de ésos hay dos flechas. */
const ANGULOS: Readonly<Record<string, readonly [sitio: number, angulo: string]>> = {
  "(": [0x68, "⟨"],
  ")": [0x69, "⟩"],
};

export function anguloPorParentesis(fuente: Fuente | null, sitio: number, llega: string): string | undefined {
  const [suSitio, angulo] = buscarEn(ANGULOS, llega) ?? [];
  return sitio === suSitio && /(?:^|\+)CMB?SY\d+$/.test(fuente?.name ?? "") ? angulo : undefined;
}

const VERSALITA = new RegExp(`^([a-z])(${Object.keys(TILDES).join("|")})?\\.sc$`);

/** Una cifra de otra forma, como «one.oldstyle», o una versalita, «ntilde.sc», puede estar en el sitio de cualquier otro signo. */
export function cifraPorSuNombre(fuente: Fuente | null, sitio: number): string | undefined {
  const nombre = fuente?.differences?.get(sitio) ?? "";
  const [, letra, tilde = ""] = VERSALITA.exec(nombre) ?? [];
  if (letra) return (letra + (TILDES[tilde] ?? "")).normalize("NFC");
  const cifra = CIFRAS.indexOf(/^([a-z]+)\./.exec(nombre)?.[1] ?? "");
  return cifra === -1 ? undefined : String(cifra);
}

/** «MnSymbol» escribe los grados con un círculo, y hace sus flechas, sus raíces y sus llaves de trozos que sólo él tiene. */
const DE_MNSYMBOL: readonly (readonly [RegExp, string])[] = [
  [/^circle$/, "∘"],
  [/^leftrightline$/, "−"],
  [/^Leftrightline$/, "="],
  [/^arrowvert$/, "∣"],
  [/^root(?:top|mod|bot)$/, "√"],
  [/^ucurly/, "⏞"],
  [/^u?dcurly/, "⏟"],
];

/** De las flechas largas de STIX Two, el trozo que las alarga no dice cuál es. */
const DE_STIX: Readonly<Record<string, string>> = { "horizontal.x": "−" };

/** «newtx» y «newpx» llaman a estos dos cada uno por el nombre del otro: «N ◁ G» llegaría al revés. */
const AL_REVES: Readonly<Record<string, string>> = { "⊲": "▷", "⊳": "◁" };

/** El paquete `cmap` da algunos por otros: cada uno llega por el primero, y está en el sitio del segundo. */
const DE_CMAP: Readonly<Record<string, string>> = {
  "*\u0003": "∗",
  "∙\u000f": "•",
  "↘%": "↘",
  "↘.": "↙",
  Sx: "§",
  "⏞z": "︷",
  " {": "︷",
  "⏟|": "︸",
  " }": "︸",
};

/** Las de TeX repiten detrás los signos de los sitios que otros programas no dejaban usar: del 0 al 9 y, tras un hueco, del 10 al 32. */
const LOS_REPITE = /(?:^|\+)cm(?:b?sy|mib?)\d+$/i;
const sitioRepetido = (sitio: number): number => sitio - (sitio <= 0xaa ? 0xa1 : 0xa3);

/** Las de los programas de Java, como GeoGebra, dan cada signo por la letra que en un texto está en su sitio: «8k» es «∀k». */
const DE_JAVA = /(?:^|\+)jlm_cm(?<clase>mi|sy|ex)b?\d+$/i;

function signoDeJava(clase: string, unicode: string): string | undefined {
  const letra = unicode.codePointAt(0)!;
  const sitio = letra > 0xa0 ? sitioRepetido(letra) : letra;
  return clase === "ex" ? SIGNOS_QUE_CRECEN[sitio] : signoDeTex(sitio, clase === "mi");
}

const sinTamano = (nombre: string): string => nombre.replace(/(?:text|display|[bB]igg?)$/, "");

type Lector = (nombre: string, sitio: number, unicode: string) => string | undefined;

/** Se pregunta por cada letra de un documento, y las fuentes son pocas. */
const lectores = new Map<string, Lector>();

/** El signo que hay en un sitio de una fuente de TeX, por su nombre: hay PDF que, además, lo dan por otro. */
export function signoPorSuNombre(
  fuente: Fuente | null,
  { originalCharCode: sitio, unicode }: { readonly originalCharCode: number; readonly unicode: string },
): string | undefined {
  const nombre = fuente ? nombreDelSigno(fuente, sitio) : "";
  const suSitio = fuente?.sitios?.get(sitio);
  if (suSitio !== undefined) return signoDibujado({ name: fuente!.name! }, `a${suSitio}`, suSitio, unicode);
  const suya = fuente?.name ?? "";
  if (fuente?.isType3Font && !DE_ICONOS.test(suya)) return signoDibujado(fuente, nombre, sitio, unicode);
  const lector = lectores.get(suya) ?? lectorDe(suya);
  lectores.set(suya, lector);
  return lector(nombre, sitio, unicode) ?? letraSinRecortar(suya, unicode);
}

/** Las de «newtx», «newpx» y las que salen de ellas llaman a cada letra por su número, «u1D44B». */
const LLAMAN_POR_NUMERO = /(?:MI|RM)\d?(?:_gnu)?$|Math-\w*Italic$|\+(?:[tp]xb?(?:mia\w*|sys)|stxscr)$/;

/** De ese número el lector sólo lee las cuatro últimas cifras, si el documento no dice más: la «𝑋» llega por una letra coreana. */
const letraSinRecortar = (fuente: string, unicode: string): string | undefined =>
  /^[\ud400-\ud7ff]$/.test(unicode) && LLAMAN_POR_NUMERO.test(fuente)
    ? String.fromCodePoint(0x10000 + unicode.charCodeAt(0))
    : undefined;

function lectorDe(fuente: string): Lector {
  if (ES_DE_TEXTO.test(fuente)) {
    return (_, sitio, unicode) => (unicode === String.fromCharCode(sitio) ? DE_TEXTO.get(unicode) : undefined);
  }
  if (DE_ICONOS.test(fuente)) return (nombre, _, unicode) => iconoDe(nombre, unicode);
  if (/MnSymbol/.test(fuente)) return (nombre) => DE_MNSYMBOL.find(([suyo]) => suyo.test(nombre))?.[1];
  if (/STIXTwoMath/.test(fuente)) return (nombre) => buscarEn(DE_STIX, nombre);
  if (/New[TP]XMI/.test(fuente)) return (_, __, unicode) => buscarEn(AL_REVES, unicode);
  const deJava = DE_JAVA.exec(fuente)?.groups!.clase;
  if (deJava) return (_, __, unicode) => signoDeJava(deJava.toLowerCase(), unicode);
  const deImprenta = lectorDeImprenta(fuente);
  if (deImprenta) return deImprenta;
  if (!esDeSignos(fuente) && !seSabenPorSuSitio(fuente)) return () => undefined;
  const sonGrandes = /(?:^|\+)cmex\d*$/i.test(fuente);
  const estanComoLosDeTex = /(?:^|\+)[tp]xb?sys$/i.test(fuente);
  return (nombre, sitio, unicode) => {
    const signo =
      (estanComoLosDeTex && unicode === String.fromCharCode(sitio) ? signoDeTex(sitio, false) : undefined) ??
      SIGNOS.get(sinTamano(nombre)) ??
      buscarEn(DE_CMAP, unicode + String.fromCharCode(sitio)) ??
      (nombre === "" && sitio > 0xa0 && LOS_REPITE.test(fuente)
        ? signoDeTex(sitioRepetido(sitio), /mib?\d*$/i.test(fuente))
        : undefined);
    const abarcaMuchos = sonGrandes || /(?:text|display)$/.test(nombre);
    return (abarcaMuchos && buscarEn(GRANDES, signo ?? unicode)) || signo;
  };
}

/** Los que abarcan muchos, como una suma, se llaman como los de dos. */
const GRANDES: Readonly<Record<string, string>> = {
  "∪": "⋃",
  "∩": "⋂",
  "∧": "⋀",
  "∨": "⋁",
  "⊕": "⨁",
  "⊗": "⨂",
  "⊙": "⨀",
  "⊎": "⨄",
  "⊔": "⨆",
};

/** En las fuentes de TeX, lo que hay en estos sitios no sale nunca todo. */
const CASI_SIN_USAR = Array.from({ length: 0x1c }, (_, i) => i + 4);

/** Lo que las de fórmulas tienen en el sitio del espacio y en el de unos signos que de las demás llegan bien. */
const DE_FORMULAS: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  CMMI10: { " ": "ψ", "'": "φ" },
  CMSY10: { " ": "←", "\\": "∩" },
};

/**
 * De los signos de texto de TeX, un programa lleva sólo «$», «'», «*», «`», «•» y el menos, que está en el sitio del igual: «x <- 3» se
 * leería «x <= 3». La de las letras también tiene paréntesis o cifras.
 */
const DE_UN_PROGRAMA = new Set([36, 39, 42, 61, 94, 96, 126, 136]);
const soloDePrograma = (differences: Fuente["differences"]): boolean => {
  const sitios = [...(differences ?? [])].flatMap(([sitio, nombre]) => (nombre === ".notdef" ? [] : sitio));
  return sitios.length > 1 && sitios.every((sitio) => DE_UN_PROGRAMA.has(sitio));
};

/** «A0» es el 0, «AA» el 10 y «B0» el 36. */
const nombreDeDvips = (sitio: number): string =>
  String.fromCharCode(0x41 + Math.floor(sitio / 36)) + (sitio % 36).toString(36).toUpperCase();

/**
 * En una fuente dibujada de TeX el nombre de una letra es un número, y el lector lo toma por el de otro signo: «a97», que es
 * una «a», por «❛», y «CR», que es una «c», por un salto. Si se numeran según salen, no se sabe cuáles son.
 */
function signoDibujado(
  { name = "", differences }: Fuente,
  nombre: string,
  sitio: number,
  unicode: string,
): string | undefined {
  if (name === "CMEX10") return SIGNOS_QUE_CRECEN[sitio];
  const suyo = String.fromCharCode(sitio);
  const deSignos = esDeSignos(name);
  const signo = DE_FORMULAS[name]?.[suyo] ?? (deSignos ? SIGNOS.get(sinTamano(nombre)) : undefined);
  if (signo) return signo;
  if (suyo === "=" && soloDePrograma(differences)) return "-";
  const esSuNumero = nombre === `a${sitio}` || nombre === nombreDeDvips(sitio);
  const deTexto = ES_DE_TEXTO.test(name) && (esSuNumero || unicode === suyo) ? DE_TEXTO.get(suyo) : undefined;
  if (deTexto || !esSuNumero || unicode === suyo) return deTexto;
  return !deSignos && CASI_SIN_USAR.every((i) => differences?.has(i)) ? SIN_SABER : suyo;
}

/** La comilla que abre «`main’», que en muchas fuentes es la tilde de «è», sin ninguna letra delante que la lleve. */
export const comillaPorTilde = (fuente: Fuente | null, str: string, escrito: string): string | undefined =>
  fuente?.composite &&
  str.endsWith("\u0300") &&
  /(?<![\p{L}\p{M}])\u0300$/u.test(escrito.slice(-2)) &&
  !/math/i.test(fuente.name ?? "")
    ? "`"
    : undefined;
