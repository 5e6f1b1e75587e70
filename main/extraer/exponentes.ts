import { quitarDestacado } from "./destacado.ts";

/**
 * Una fórmula de varios signos va entre paréntesis donde un solo signo se entiende sin ellos: «x^2» y «x^(n+1)». Los que ya
 * trae uno solo se ven: «f^(n)».
 */
export const agrupar = (texto: string): string =>
  /^(?:\p{N}*|[\p{L}∆]\p{M}*|\p{L}+\p{N}*|[+−⊤∁□-]|\((?:[\p{L}∆]+|\p{N}+)\)\p{M}?)$/u.test(texto.normalize())
    ? texto
    : `(${texto})`;

/**
 * Una letra con su subíndice es una sola cosa en un quebrado, «T_F/T_C», y lo que ya lleva sus paréntesis, «1/(a + b)»; en un
 * exponente no: «e^T_F» sería «(e^T)_F».
 */
export const agruparEnQuebrado = (texto: string): string =>
  /^(?:\p{L}\p{M}*_(?:\p{L}+\p{N}*|\([^()]*\))|\([^()]*\)|C\((?=[^()]*, )[^()]*\))$/u.test(texto)
    ? texto
    : agrupar(texto);

/** Unas letras debajo de una raya son un producto, «1/(nRT)», si no son «dx», una palabra, unas siglas o una unidad; y una función lleva la suya. */
export const PRODUCTO =
  /^(?:(?![dδ∂Δ]|[kcmn][gmsl]$|Hz|Pa|\p{Lu}{3}|\p{L}*[a-zñ]{3})\p{L}{2,4}|\p{L}?(?:log|ln|s[ei]n|cos|tan|tg|cot)\p{L})$/u;

/**
 * «x + 1 = 3», «Cu ⇌ Cu^(2+) + 2 e^−»: ni se divide por otra ni lleva una raya encima, como la «x = 1» de un extremo, de
 * «P(x = 1)» o de los casos que se cuentan en «{i : x = 1}».
 */
export function esIgualdad(texto: string): boolean {
  const sinParentesis = texto.replace(/(?<=[\p{L}\p{M}_^])\([^()]*\)|\{[^{}]*\}/gu, "");
  return sinParentesis === texto ? /[=⇌⇄→⟶]/.test(texto) : esIgualdad(sinParentesis);
}

/**
 * La raya que cubre varias cosas: «(xy)̄» es la media de los productos, y «x̄ȳ», el producto de las medias. En «0,3̅6̅» la lleva cada
 * cifra que se repite.
 */
export const ponerRaya = (texto: string): string =>
  /^\d+$/.test(texto) ? texto.replace(/\d/g, "$&\u0305") : `(${texto})\u0304`;

const ABRE = /^(?:[\p{L}\p{N}({√∛∜∑∏∫∮∂∇∆⟨⌊⌈]|\[(?=[\p{L}\p{N}(−]))/u;

/**
 * «1/2 mv» no es «1/(2mv)», ni «a/b ∂Q», «a/(b∂Q)». La barra que cierra un módulo va pegada, como la de «a/b|_0» y el corchete
 * de «]0, 1/2[».
 */
export const seJuntaAlQuebrado = (texto: string, siguiente: string): boolean =>
  ABRE.test(siguiente) || (/^[|∥‖](?![_^])/.test(siguiente) && texto.split(siguiente[0]!).length % 2 === 1);

/** «e²x» no es «e^(2x)», ni «2³x», «2^(3x)». */
const DE_UNA_EXPONENCIAL = /(?:(?<!\p{L})e|(?<![_\p{L}\p{M}\p{N}])\p{N}+)\^\p{N}+$/u;

/**
 * «x^k a» necesita su hueco, y «x^2a» no: un exponente de dos cosas iría entre paréntesis. Detrás de un subíndice, también:
 * «q_ij^2 Z»; y delante de π, que detrás de un número parece multiplicarlo: «r^3 π».
 */
export const seJuntaAlExponente = (texto: string, siguiente: string): boolean =>
  (/_(?:\p{L}+|\([^()]*\))\^\p{N}+$/u.test(texto) && /^\p{L}/u.test(siguiente)) ||
  (DE_UNA_EXPONENCIAL.test(texto) && /^\p{L}/u.test(siguiente)) ||
  (/[_^][\p{L}\p{M}]+\p{N}*$/u.test(texto) && /^[\p{L}\p{N}]/u.test(siguiente)) ||
  (/\^\p{N}+$/u.test(texto) && /^(?:\p{N}|π|\p{L}\()/u.test(siguiente));

/** El rótulo de la llave que va encima de algo: «(a·a)^(dos veces)»; pero «(k1)^b» y «(−1)^(δq/δp)» serían potencias, y la llevan. */
export const escribirRotulo = (rotulo: string): string => `${/\p{L}{4}/u.test(rotulo) ? "" : "⏞"}^${agrupar(rotulo)}`;

/** «1,†» y «a,∗,1» llevan a la universidad de un autor y a su correo. */
const LLAMADA = /^(?:\d{1,3}(?:[,;] ?(?:\d{1,3}|[*∗†‡§¶]))*|(?=.*[*∗†‡§¶])[a-z](?:[,;] ?(?:[a-z]|\d{1,3}|[*∗†‡§¶]))+)$/;
/** Ninguna unidad es tan larga, así que detrás de una palabra, de unas siglas o de un punto el número es una llamada; y «–³» no es «–3». */
const TRAS_TEXTO =
  /\p{L}{5}$|(?:^|\p{L}{3} )–$|[.,;:»”"?!]$|\p{L}{2} (?!(?:sen|[sc]in|cos|tan|cot)h$|\p{L}m[aáií][xn]$)(?:\p{L}{4}|\p{Lu}{3})$/u;
/** «Empezó hacia 1760¹»: un año no se eleva a nada, y «calcula 2000²» no es un año. */
const TRAS_UN_ANO = /(?<!\p{L})(?:en|hacia|desde|hasta|entre|año) (?:1[4-9]\d\d|20[0-3]\d)$/iu;
/** Ninguna potencia es tan grande, ni son varias. */
const DE_VARIAS = /^\d{2}|,/;
/** Lo que va detrás de un signo es de una fórmula, aunque sea una palabra: «π · radio^2», «x ∈ R^pq». */
const TRAS_SIGNO = /(?<!\p{L}{2})[=+−×·⋅∈∉⊂⊆→]\s*\p{L}+$/u;
/** «e», «te», «Ce»: lo que llevan arriba es su exponente, y no el final de una abreviatura. */
const EXPONENCIAL = /(?<!\p{L})\p{L}{0,2}e$/u;
/** De «C++», que hay quien escribe con los signos en alto, «C/C⁺⁺»; «Ca⁺⁺» es un ion. */
const DE_PROGRAMAR = /(?<![\p{L}\d])C$/u;
const GRIEGA = /[\p{Script=Greek}\u{1d6a8}-\u{1d7cb}]/u;
/** Las marcas, las llamadas, las comillas y las unidades; y un signo solo, si no es de los que van de exponente. */
const NO_ES_DE_FORMULA = /[©®™℠†‡§¶;?¿¡'’"“”«»\p{Sc}\p{C}\ufffd]|(?<!\d)°|^[^\p{L}\p{N}+−–\-×·⋅∞⊤⊥‖∆∁□<>≤≥∨]*$/u;

/** «claves.org/faq/», que con la llamada pegada sería otra dirección. */
const TRAS_DIRECCION = /[\p{L}\d]\.\p{Ll}{2,}\/(?:\S*\/)?$/u;

/**
 * Lo escrito en pequeño arriba, detrás de su base. Una potencia sin su signo es otra cantidad, «10⁸» leído «108»; pero
 * así se escriben también los ordinales, las abreviaturas y las llamadas a las notas.
 */
export function escribirElevado(base: string, elevado: string): string {
  const escrito = elevado.trim().replace(/^(\d) (?=[+–−]$)/, "$1"); // la carga de un ion
  if (escrito === "o" || escrito === "°") return "º";
  if (escrito === "++" && DE_PROGRAMAR.test(base)) return escrito;
  if (/^[◦∘]$/.test(escrito) && /[\p{L}\d)]\s*$/u.test(base)) return "°"; // grados, o las condiciones de «ΔH°»
  if (escrito === "a" && /(?:[\d.]|\bM)$/.test(base)) return "ª";
  const vaTrasUnSigno = TRAS_SIGNO.test(base);
  // Hay quien deja un espacio delante.
  const esLlamada =
    TRAS_TEXTO.test(base.trimEnd()) || TRAS_UN_ANO.test(base) || (DE_VARIAS.test(escrito) && /\p{L}{3}$/u.test(base));
  if (LLAMADA.test(escrito) && ((esLlamada && !vaTrasUnSigno) || TRAS_DIRECCION.test(base))) return `[${escrito}]`;
  // Las hay que ya traen sus corchetes; detrás de una letra suelta son los de una fórmula: «a^([1])».
  if (/^\[\d{1,3}(?:[,;–-] ?\d{1,3})*\]$/.test(escrito) && !/(?<!\p{L})\p{L}$/u.test(base)) return escrito;
  const deMayuscula = /^(?:\p{Ll}{3,}|\p{Lu}\p{L}*)$/u.test(escrito) && /(?<!\p{L})[^\P{Lu}M]$/u.test(base); // «M^lle»
  const esDeUnaLetra = deMayuscula || /(?:(?<!\p{L})|\p{Script=Greek})\p{Ll}\p{M}?$/u.test(base);
  // Ningún ordinal es tan largo como «2^depth», menos el francés «2ème», ni acaba como «10^exp».
  const esDeUnNumero =
    /\d$/.test(base) &&
    (escrito.length > 3 || /^\p{Ll}{2}[^aeos\P{Ll}]$/u.test(escrito)) &&
    !/^i?[èe]mes?$/.test(escrito);
  // Ni hay abreviatura que empiece por cinco letras: «length^lc».
  const esExponencial = EXPONENCIAL.test(base) && /^\p{Ll}{2,3}$/u.test(escrito);
  // Lo que va detrás de «T_base» es de su letra.
  const esDeFormula =
    vaTrasUnSigno || esDeUnaLetra || esDeUnNumero || esExponencial || /[)\]}|∃∀]$|\p{L}{5}$|_\p{L}+$/u.test(base);
  // Una daga sola es la llamada a una nota, o el adjunto de «a†».
  if (/^†.*\p{L}/u.test(escrito)) return `^(${escrito})`;
  // «T^ij» lleva los índices de un tensor.
  const esAbreviatura = /^(?![i-n]+$)\p{Script=Latin}{2,}$/u.test(escrito) && !esDeFormula;
  // Suelta, la «@» puede ser la variable de una ecuación.
  const tieneBase = /[\p{L}\p{M}\p{N})\]}⟩〉|∣‖∥∂∇∆∃∀′×∧❑𝜕∞℘]$|(?:^|[\s(])@$|[\p{L}\p{N})] ?↑$/u.test(base);
  if (!tieneBase || esAbreviatura || NO_ES_DE_FORMULA.test(escrito)) return elevado;
  // «e^ix» podría ser «e^i» por «x», y «e^j0», «e^j» por 0, y «x^NW», «x^N» por «W»; una letra griega y otra no son una palabra.
  const esProducto =
    (/^\p{L}{2,}\p{N}*$/u.test(escrito) && (EXPONENCIAL.test(base) || GRIEGA.test(escrito))) ||
    (/^\p{L}\p{N}+$/u.test(escrito) && EXPONENCIAL.test(base)) ||
    /^(?!TM$|[IVX]+$)\p{Lu}{2}$/u.test(escrito);
  return esProducto ? `^(${escrito})` : `^${agrupar(escrito)}`;
}

const FUNCION =
  /(?<!\p{L})(?:(?:arc|ar)?(?:sen|sin|cos|tan|tg|cot|cotg|sec|csc)h?|ln|log|l´?[iíı]m(?:sup|inf)?|exp|dim|ker|Im|rang?o?|mcd|mcm|sup|inf|máx|mín|max|min|det|arg ?m[aá]x|arg ?m[ií]n)$/u;
export const acabaEnFuncion = (texto: string): boolean => FUNCION.test(texto.trim());

/** «V_40^2»: pegado a su letra, «V40^2» sería el cuadrado de 40. La carga de un ion, «SO4^(2−)», no se confunde. */
export const separarDeSuPotencia = (subindice: string, elevado: string): string =>
  /^\d+$/.test(subindice) && /^\^(?!\(?[\d ]*[+−–-]+\)?$)/.test(elevado) ? `_${subindice}` : subindice;

/**
 * «g_d», «v_max» y «μ_(t+1)»: con sus letras pegadas, un subíndice sería un producto u otra palabra. Los números sí se pegan a su
 * letra, «H2O» y «(OH)2», menos en «log_2», «(1011)_2» y «[x^2]_0^1»; y los de una palabra, «masa_1», no son de su nombre.
 */
export function escribirSubindice(base: string, suyo: string, elevado = ""): string {
  if (!suyo) return "";
  // Hay letras que las separan: «σ_(x y)» es «σ_xy», «r_(ev)», «r_ev», y «c_(H 2O)», «c_(H2O)».
  const escrito = /^(?:\p{L} ?|\p{Lu} ?\p{N} ?){2,5}$/u.test(suyo) ? suyo.replaceAll(" ", "") : suyo;
  const sePega = /^[\p{N}′∞]*$/u.test(escrito) && /(?:^|[\p{L}\p{M}′]|\p{L}[^()]*\))$/u.test(base);
  if (sePega && !acabaEnFuncion(base) && !/\p{Ll}{3}$/u.test(base)) return separarDeSuPotencia(escrito, elevado);
  return /^\([^()]*\)$/.test(escrito) ? `_${escrito}` : `_${agrupar(escrito)}`;
}

/** Lo que no cuelga de nada, los signos sueltos y las frases sólo son texto que va algo más abajo, como la «E» de un logotipo. */
const NO_CUELGA = /(?:^|[\s([{‘“«])$/;
const NO_ES_SUBINDICE = /^[\s.,;:()[\]{}]*$|(?:\p{L}{2,}\s+){3}/u;

/** Lo escrito en pequeño debajo, detrás de su base. */
export function escribirBajado(base: string, bajado: string): string {
  if (NO_CUELGA.test(base) || NO_ES_SUBINDICE.test(bajado)) return bajado;
  return escribirSubindice(base, bajado.trim()) + (/\s$/.test(bajado) ? " " : "");
}

/** «a_i x_i» y «v1 t» son dos cosas, y «H2O», una. */
export const seJuntaAlSubindice = (texto: string, siguiente: string): boolean =>
  seJuntaAlExponente(texto, siguiente) || (/\d$/.test(texto) && /^(?:\d|\p{Ll}(?!\p{L}{2}))/u.test(siguiente));

/** Si se escribe en pequeño más arriba, más abajo, o en el renglón. */
export type Altura = 1 | 0 | -1;

/** Las letras que bastan para saber de qué es un exponente. */
const LO_DE_DELANTE = 100;

/** Lo que sigue a lo escrito en un texto, que acaba a la altura de antes. */
export function escribirDetras(escritoAntes: string, antes: Altura, siguiente: string, altura: Altura): string {
  if (antes === 0 && altura === 0) return siguiente;
  // Mirar cada vez el texto entero tardaría minutos en un libro con miles de notas.
  const texto = quitarDestacado(escritoAntes.slice(-LO_DE_DELANTE));
  const escrito =
    altura === 1 ? escribirElevado(texto, siguiente) : altura === -1 ? escribirBajado(texto, siguiente) : siguiente;
  const suyo = quitarDestacado(escrito);
  const seJuntan = antes === 1 ? seJuntaAlExponente(texto, suyo) : antes === -1 && seJuntaAlSubindice(texto, suyo);
  return (seJuntan ? " " : "") + escrito;
}

/** La raya de una media y la flecha de un vector van encima de su letra, las escriba como las escriba cada programa. */
const TILDES: Readonly<Record<string, string>> = {
  "¯": "\u0304",
  "‾": "\u0304",
  "–": "\u0304",
  "\u0305": "\u0304",
  "→": "\u20d7",
  "⃗": "\u20d7",
  "↔": "\u20e1",
  "^": "\u0302",
  ˆ: "\u0302",
  "˜": "\u0303",
  "~": "\u0303",
  "˙": "\u0307",
  "¨": "\u0308",
  "´": "\u0301",
  ˊ: "\u0301",
  ˉ: "\u0304",
  "`": "\u0300",
  ˋ: "\u0300",
  "˘": "\u0306",
  ˇ: "\u030c",
  "˚": "\u030a",
};

export const tildeDe = (signo: string): string => TILDES[signo] ?? (/^\p{M}$/u.test(signo) ? signo : "");

/**
 * «C(n, k)», y no «(n; k)», que es un vector. Hay quien escribe igual los vectores, y «(2; 5)» o «(1; −3)» no cuentan nada; los que
 * llevan varias letras debajo tampoco son los de siempre, ni las dos cadenas de un ADN, «(AUC; UUG)».
 */
export function escribirCombinatorio(arriba: string, abajo: string): string | null {
  const [n, k] = [Number(arriba), Number(abajo)];
  return k > n || [arriba, abajo].some((parte) => /^[−–-]|[,;] |\p{Lu}{2}/u.test(parte))
    ? null
    : `C(${arriba}, ${abajo})`;
}

/**
 * Un número combinatorio, por lo que lleva al lado: «(n; k) p^k», «(n; k) = (n!)/…», «∑_(k=0)^n (n; k)». El «(1; t) e^t» de un sistema de
 * ecuaciones diferenciales es un vector, y «P(n; k) = n!/…», una función.
 */
const POR_LO_DE_AL_LADO = [
  [
    /(?<!\p{L})\(([^();,]+); (?=[^();,]*\p{L})([^();,]+)\)(?= ?(?:(?!e\^)[\p{L}\d]+(?:[.,]\d+)?|\([^()]*\))\^(?:\2(?![\p{L}\d])|\(\2\)))/gu,
    "C($1, $2)",
  ],
  [/(?<!\p{L})\(([^();,]+); ([^();,]+)\)(?= ?= ?\(?\1!)/gu, "C($1, $2)"],
  [/(∑_\((\p{L}) ?=[^()]*\)(?:\^(?:\p{L}|\d+|\([^()]*\)))? ?)\(([^();,]+); \2\)/gu, "$1C($3, $2)"],
] as const;
export const contarCombinaciones = (texto: string): string =>
  texto.includes("; ")
    ? POR_LO_DE_AL_LADO.reduce((leido, [cual, escrito]) => leido.replace(cual, escrito), texto)
    : texto;

const CON_HUECO = /(?<![.·…]) (?![.·…])/;
/** «1/a (−1)/b» parecería un producto. */
const EMPIEZA_UN_QUEBRADO = /^\s*\([^()]*\)\//;
/** La barra de una matriz ampliada y los signos de unas ecuaciones ya separan sus columnas. */
const YA_SEPARAN = /[|=<>≤≥∈]/;

/** «1 −2» son dos números, y «a −b», una resta. */
const RESTA = /^\s*[−-](?![\d.,]+\s*$)/;

const ACABA_UNA_FORMULA =
  /[^ ] +[=<>≤≥≠≈≡] .*[\p{L}\p{M}\p{N})\]}′∥|∞∅%]\s*$(?<! (?:si|con|para|donde|entonces|luego)\s*)/su;
export const acabaUnaFormula = (texto: string): boolean => ACABA_UNA_FORMULA.test(texto);

const EMPIEZA_ALGO = /^\s*(?!\([^()]*\)\s*$|[yeou] \p{L})(?:[\p{L}\p{N}([{√∫∬∮∑∏∇∂Δ]|[|∥−]\S)/u;

/** Lo que empieza por «+», por «∀» o por «si», y lo que va entre paréntesis, siguen a la fórmula de antes; «sen x», no. */
export function empiezaOtraCosa(texto: string): boolean {
  const [palabra] = /^\s*\p{L}{2,}(?=\s[\p{L}\p{N}(]|\s*$)/u.exec(texto) ?? [];
  return EMPIEZA_ALGO.test(texto) && (palabra === undefined || acabaEnFuncion(palabra));
}

/** «si x = 1 y» sigue en el renglón de debajo; en «si x > y», la «y» es un número. */
const FALTA_OTRA_CONDICION = /(?<!\p{L})(?:if [^;]* (?:and|or)|si [^;]*[\p{L}\p{N})\]}|′∞] [yoeu])$/u;
const LLEVA_LA_SUYA = /\s(?:if|si)\s/;

/** «1 2; 3 4»; pero «cos t, −sin t; sin t, cos t», que sin las comas sería una resta. */
export function escribirFilasDeMatriz(filas: readonly (readonly string[])[]): string {
  const llevaHuecos = filas.some((fila) => fila.length > 1 && fila.some((celda) => CON_HUECO.test(celda.trim())));
  const parecenRestas = filas.some((fila) =>
    fila.slice(1).some((celda) => RESTA.test(celda) || EMPIEZA_UN_QUEBRADO.test(celda)),
  );
  const conComas = (llevaHuecos || parecenRestas) && !filas.flat().some((celda) => YA_SEPARAN.test(celda));
  // «H: μ > 0» y, en otra columna, «z» no se multiplican; «y = 3x» y «−2z», de un sistema, se restan.
  const sonDos = (antes: string, celda: string) =>
    acabaUnaFormula(antes) && !RESTA.test(celda) && empiezaOtraCosa(celda);
  const juntar = (antes: string, celda: string) => `${antes}${conComas || sonDos(antes, celda) ? "," : ""} ${celda}`;
  const [primera = "", ...demas] = filas.map((fila) => fila.reduce(juntar).replace(/^[,;] ?|[,;]$/g, ""));
  return demas.reduce((antes, fila) => {
    const sigue = FALTA_OTRA_CONDICION.test(antes) && !LLEVA_LA_SUYA.test(fila);
    return `${antes}${sigue ? "" : ";"} ${fila}`;
  }, primera);
}

/**
 * La condición de una función a trozos, «x < 0» o «−1 < x < 0»; la que empieza por «si» ya se distingue de lo que vale la función, y
 * «−y = 1», detrás de «3x», es de la ecuación de un sistema.
 */
const CONDICION = /^(?!(?:si|if|para|for|cuando|when)(?!\p{L}))(?:[\p{L}\p{N}|]|−(?=[^a-zA-Z=]*[<>≤≥])).*[<>≤≥=≠∈]/u;

/** «en otro caso», «resto» o «si x = 0». */
const EN_PALABRAS = /^\p{L}{2,}(?:[\s.]|$)/u;

const diceCuando = (texto: string): boolean => CONDICION.test(texto) || EN_PALABRAS.test(texto);

/** Si lo último de cada fila dice cuándo vale lo de delante, y no todas lo dicen ya con palabras. */
export const sonCondiciones = (ultimas: readonly string[]): boolean =>
  ultimas.every(diceCuando) && ultimas.some((texto) => CONDICION.test(texto));

/** Si todas dicen cuándo vale lo de delante, con palabras o sin ellas. */
export const dicenCuando = (ultimas: readonly string[]): boolean =>
  ultimas.every(diceCuando) && ultimas.some((texto) => /[<>≤≥=≠∈]/.test(texto));

/** Con un espacio, «r  r < a» parecería un producto; «0 en otro caso», no. */
export const separarCondicion = (fila: readonly string[]): readonly string[] =>
  fila.map((celda, i) =>
    i === fila.length - 2 && CONDICION.test(fila.at(-1)!.trim()) && !/[,;:+−]$|^(?:si|if|para|for)$/.test(celda.trim())
      ? `${celda.trim()},`
      : celda,
  );
