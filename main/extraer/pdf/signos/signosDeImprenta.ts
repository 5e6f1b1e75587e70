import { DE_SYMBOL } from "../../simbolos.ts";
import { SIN_SABER } from "./signosEnBlanco.ts";
import { SIGNOS_QUE_CRECEN } from "./signosPorSitio.ts";
import { CALIGRAFICAS, signoDeTex } from "./tablasDeSignos.ts";

/** «aα bβ»: cada letra, y el signo que se ve en su sitio. */
const pares = (escritos: string): ReadonlyMap<string, string> =>
  new Map(escritos.split(" ").map((par) => Array.from(par) as [string, string]));

const enOrden = (letras: string, signos: string): readonly (readonly [string, string])[] =>
  Array.from(letras, (letra, i) => [letra, Array.from(signos)[i]!]);

const LETRAS = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

/** Las que siguen a la de símbolos de TeX. Lo que en ella no hay, como el igual, va en el sitio de una letra islandesa o de una fracción. */
const COMO_TEX = new Map([
  ...pares("¼= þ+ ð( Þ) ½[ 0′ 1∞ 2∈ 4△ 8∀ 9∃ !→ /∝ ^∧ _∨ f{ g} h⟨ i⟩ j| k‖ p√ r∇ y† z‡ ?⊥"),
  ...Object.entries(CALIGRAFICAS),
]);

/** Las que siguen a Symbol. Los signos del final llegan por los que tiene en su sitio una letra corriente. */
const COMO_SYMBOL = new Map([
  ...enOrden(LETRAS, Array.from(LETRAS, (letra) => DE_SYMBOL[letra.charCodeAt(0) - 0x20]).join("")),
  ...pares("ª© –± ·× £≤ ‡≥ ¥∞ „≠ »≈ ¢′ †″ ”≡ ¶∂ ‚÷"),
]);

const EN_ORDEN = new Map([
  ...enOrden("abcdefghijklmnopqrstuvwx", "αβγδεζηθικλμνξοπρστυφχψω"),
  ...enOrden("ABCDEFGHIJKLMNOPQRSTUVWX", "ΑΒΓΔΕΖΗΘΙΚΛΜΝΞΟΠΡΣΤΥΦΧΨΩ"),
  ...pares("/ϕ 0ϑ 1ς"),
]);

const GRIEGAS = "aα bβ cψ dδ eε fϕ gγ iι jφ kκ lλ mμ nν oω pπ rρ sσ tτ uυ wχ xξ yθ zζ Zη CΨ DΔ FΦ GΓ LΛ OΩ PΠ SΣ XΞ YΘ";

/** Las que ponen los signos de las cuentas en las cifras. */
const EN_LAS_CIFRAS = pares("1+ 2− 3× 4÷ 5= 6± 7∓ 8° 9′ ,< .> ;∼ #≤ $≥ aα bβ dδ fφ gγ hη kκ mμ pπ sσ CΨ DΔ");

/** Los de las imprentas de revistas: sus fuentes llaman a cada signo por la letra de su tecla, y «650 °C» llegaría como «650 1C». */
const FUENTES: readonly (readonly [RegExp, ReadonlyMap<string, string>])[] = [
  [/^(?:P4C4E74|MacMthSyN|MathSymb|MT_SY)$/, COMO_TEX],
  [/^(?:PSSym|PS?697C|PS?3F4C13|PS462D00|PS4BD310|TTab7e17fd|TTcd7bcd39|PS_SSY[IR])$/, COMO_SYMBOL],
  [/^PSMP1[0-3]$/, EN_ORDEN],
  [/^(?:MPi-One|PS?7D(?:A6|ED)|PS586B|P80675|P414BFB|PSX0201)$/, EN_LAS_CIFRAS],
  [/^Pi1$/, pares(`${GRIEGAS} !∝ #∏ $∫ %≅ &≈ *∼ +± .• /∓ 4> 5< 6× 7− 8° :≡ ;∴ ?∞ @″ H∇ ^≃ _… q∂ {† }§ ~∑ ’′`)],
  [/^Pi2$/, pares(`${GRIEGAS} %‰ ?→ H√ &□ *○ ~△ {‡`)],
  [/^Pi3$/, pares("#© 1® 2™ &■ *● =≠ ~▲")],
  [/^Els-ent2$/i, pares("w† y§")],
  [/^Els-ent3$/i, pares("r© s® E◇ J○ K●")],
  [/^Els-ent4$/i, pares("o< p≤ r≤")],
  [/^Els-ent5$/i, pares("1° Z≥ p∝")],
  [/^Els-ent6$/i, pares("Q=")],
  [/^Els-ent7$/i, pares("B∼ E≈")],
  [/^Els-ent8$/i, pares("7±")],
  [/^TA42$/, pares("&© ’© n∗")],
  [/^Tir_symb$/, pares("9× ?+ :± -− A∼ B≤ C≥")],
  [/^PSMPi6$/, pares("d• j■")],
  [/^P0004$/, pares("B“ 0= I·")],
  [/^P0005$/, pares("^” &•")],
  [/^P3EAA99$/, pares("aα bβ cγ dδ mμ nν sσ xχ DΔ")],
  [/^P44E6F4$/, pares("u°")],
  [/^P4C9543$/, pares("D= C+ »∼ 0′ £×")],
  [/^PS3FDD77$/, pares("w∼ z≈ Z= (°")],
  [/^PS44A44B$/, pares("e– d— C+ $· G± !×")],
  [/^P7CAC$/, pares("E© R→")],
  [/^TT1143c7e7$/, pares("Q” b“ T’ d‘ !•")],
  [/^TT32a07b98$/, pares("F± f∼")],
  [/^TT3f84ef53$/, pares("´×")],
  [/^TT432ab7ab$/, pares("V′ W″ Aμ Dη jσ")],
  [/^TT454a7a89$/, pares("b< N> 8, 4∗ d·")],
  [/^TT4ff65459$/, pares("*✉")],
  [/^TT52b432ec$|^TTb19eb3c6$/, pares("DΔ GΓ gγ")],
  [/^TTa420abf6$/, pares("D©")],
];

/** De las demás letras de éstas no se sabe cuál es su signo, pero nunca es ella. */
const SOLO_DE_SIGNOS = /^Els-ent/i;

/** Los que se llaman por su número en el catálogo de quien hizo la fuente, «H11002», y las griegas, que van seguidas. */
const POR_NUMERO = new Map([
  ...Array.from("ΑΒΓΔΕΖΗΘΙΚΛΜΝΞΟΠΡΣΤΥΦΧΨΩ", (letra, i) => [9001 + i, letra] as const),
  ...Array.from("αβγδεζηθικλμνξοπρςστυφχψω", (letra, i) => [9251 + i, letra] as const),
  ...Array.from("+−×÷=±", (signo, i) => [11001 + i, signo] as const),
  [11009, "∞"],
  [11011, "∼"],
  [11015, "∼"],
  [11021, "<"],
  [11022, ">"],
  [11032, "′"],
  [11034, "°"],
  [11349, "≤"],
  [11350, "≥"],
  [11545, "+"],
  [11549, "="],
  [11554, "•"],
  [11569, "∗"],
  [17004, "●"],
  [17015, "©"],
  [17039, "▪"],
  [17075, "►"],
  [20841, "|"],
  [20851, "["],
  [20852, "]"],
  [20873, "("],
  [20874, ")"],
  [23041, "®"],
]);

type Lector = (nombre: string, sitio: number, unicode: string) => string | undefined;

/** Qué signo es cada uno de los de una fuente de imprenta, si es de las que los llaman por otro. */
export function lectorDeImprenta(fuente: string): Lector | undefined {
  if (/(?:^|\+)(?:MathematicalPi|EuropeanPi|Universal)-/.test(fuente)) {
    const porSuLetra = /MathematicalPi-(?:One|Four)|GreekwithMath/.test(fuente) ? EN_LAS_CIFRAS : undefined;
    return (nombre, _, unicode) => POR_NUMERO.get(Number(/^H(\d+)$/.exec(nombre)?.[1])) ?? porSuLetra?.get(unicode);
  }
  const suya = /(?:^|\+|^[A-Z][a-z]{5})Adv(.*)$/.exec(fuente)?.[1];
  if (suya === undefined) return undefined;
  const signos = FUENTES.find(([nombre]) => nombre.test(suya))?.[1];
  const porSuSitio = lectorPorSitio(suya, signos === COMO_SYMBOL);
  const esSoloDeSignos = SOLO_DE_SIGNOS.test(suya);
  return (nombre, sitio, unicode) =>
    porSuSitio(nombre, sitio, unicode) ??
    signos?.get(unicode) ??
    (esSoloDeSignos && /[!-~]/.test(unicode) ? SIN_SABER : undefined);
}

/** «C21» es el «≥», por su sitio en la fuente de TeX, o en Symbol, y los que crecen no dicen ni eso. */
function lectorPorSitio(fuente: string, esSymbol: boolean): Lector {
  const numeroDe = (nombre: string) => /^C(\d{1,3})$/.exec(nombre)?.[1];
  if (/(?:_?EX|^P4C4E46)$/.test(fuente)) {
    // La raya de encima de una raíz no es ninguna letra.
    return (nombre, sitio) => (/^(?:ffi)+$/.test(nombre) ? " " : SIGNOS_QUE_CRECEN[Number(numeroDe(nombre) ?? sitio)]);
  }
  const esDeLetras = DE_LETRAS_DE_TEX.test(fuente);
  return (nombre) => {
    const suyo = numeroDe(nombre);
    if (suyo === undefined) return undefined;
    if (esSymbol) return DE_SYMBOL[Number(suyo) - 0x20];
    return suyo === "138" ? "]" : signoDeTex(Number(suyo), esDeLetras);
  };
}

/** Las que siguen a la de letras de TeX, que en el sitio del igual tienen la barra de «a/b». */
const DE_LETRAS_DE_TEX = /(?:_?MI|^P4C4E51|^MacMthIt)$/;
