import { buscarEn } from "../../comun/objetos.ts";
import { FORMULA_DIBUJADA } from "./formulasPerdidas.ts";
import { esDeOtraCosa, esDeUnaFormula, FORMULA } from "./negritasQueNoDestacan.ts";
import { PIE } from "./pies.ts";

interface Clase {
  /** Lo que lo abre y lo cierra mientras se lee: dos signos que no son de ningún texto. */
  readonly signos: readonly [string, string];
  readonly escrito: readonly [string, string];
  /** La negrita dice siempre qué importa; lo demás sólo hace falta si el documento habla de ello. */
  readonly seHabla?: RegExp;
}

const CLASES = {
  negrita: { signos: ["\ufdd0", "\ufdd1"], escrito: ["**", "**"] },
  subrayado: { signos: ["\ufdd2", "\ufdd3"], escrito: ["<u>", "</u>"], seHabla: /subray|subratll|underlin/i },
  cursiva: { signos: ["\ufdd4", "\ufdd5"], escrito: ["_", "_"], seHabla: /cursiva|\bitalic|itàlica/i },
} satisfies Readonly<Record<string, Clase>>;

export type Destacado = keyof typeof CLASES;

const TODAS: readonly (readonly [Destacado, Clase])[] = [
  ["negrita", CLASES.negrita],
  ["subrayado", CLASES.subrayado],
  ["cursiva", CLASES.cursiva],
];
const SIGNOS = /[\ufdd0-\ufdd7]/g;

/** Lo que hay que conservar de un documento en el que pone eso. */
export const loQueDestaca = (documento: string): ReadonlySet<Destacado> =>
  new Set(TODAS.flatMap(([destacado, { seHabla }]) => (seHabla?.test(documento) === false ? [] : [destacado])));

export const signoDeDestacado = (destacado: Destacado, abre: boolean): string =>
  CLASES[destacado].signos[abre ? 0 : 1]!;

export const quitarDestacado = (texto: string): string => texto.replace(SIGNOS, "");

/** Lo tachado es lo que está mal: sin su raya parecería lo contrario. */
export function tachar(texto: string): string {
  const tachado = texto.trim();
  // Una raya hecha con guiones no lleva otra encima.
  return /[^-–—\s]/.test(tachado) ? texto.replace(tachado, () => `~~${tachado}~~`) : texto;
}

/** Lo que se escribe donde hay que rellenar algo. */
export const HUECO = "____";

/** Quien no encuentra en el teclado «±», «≤» o «≥» subraya el signo que tiene. */
const CON_SU_RAYA: Readonly<Record<string, string>> = { "+": "±", "<": "≤", ">": "≥" };

/** La raya de debajo de unos espacios es el sitio de una respuesta. */
export const escribirSubrayado = (texto: string): string =>
  /^[\s\u00a0]{5,}$/.test(texto) ? HUECO : (buscarEn(CON_SU_RAYA, texto) ?? texto);

/** Deja en un párrafo o en una celda lo que destaca de lo demás: lo que va entero en negrita no destaca de nada suyo. */
export const ordenarDestacado = (parrafo: string): string =>
  TODAS.reduce((texto, [, { signos }]) => (texto.includes(signos[0]) ? ordenar(texto, signos) : texto), parrafo);

function ordenar(parrafo: string, signos: Clase["signos"]): string {
  const [abre, cierra] = signos;
  const trozos = trocear(parrafo, signos);
  if (vaEntero(trozos)) return trozos.join("");
  const hayFormula = FORMULA.test(parrafo);
  // «**a.** Uno **b.** Dos»: sin la del primero, que va fuera, las demás parecerían la buena.
  const hastaElRotulo = finDelRotulo(trozos);
  const lleganMarcadas = new RegExp(String.raw`^\s*${abre}\s*${MARCA}\s*${cierra}`, "u").test(parrafo);
  return trozos
    .map((trozo, i) => {
      const [antes = "", despues = ""] = [trozos[i - 1], trozos[i + 1]];
      const noDestaca =
        i % 2 === 0 ||
        (lleganMarcadas && ES_UNA_MARCA.test(trozo)) ||
        (i > hastaElRotulo && esDeUnaFormula(antes, trozo, despues, hayFormula)) ||
        esDeOtraCosa(antes, trozo, despues);
      return noDestaca ? trozo : rodear(trozo, abre, cierra, antes, despues);
    })
    .join("");
}

/** El trozo en el que acaba lo que presenta un párrafo, «**k**: número de onda» o «**Z + N** > **N**: …», si va en negrita cada letra suya. */
function finDelRotulo(trozos: readonly string[]): number {
  for (const [i, trozo] of trozos.entries()) {
    const [suyo = "", resto] = (i === 0 ? trozo.replace(TRAS_LA_MARCA, "") : trozo).split(":");
    if (i % 2 === 0 && /[\p{L}\p{N}\p{M}_^]/u.test(suyo)) return -1;
    if (resto !== undefined) return i;
  }
  return -1;
}

/** Lo que lleva delante un punto de una lista, que no es de su texto. */
const MARCA = String.raw`(?:[-+•]|\(?(?:\d{1,3}|\p{L})(?:[.)]-?|\.\)))`;
const ES_UNA_MARCA = new RegExp(String.raw`^\s*${MARCA}\s*$`, "u");
const TRAS_LA_MARCA = new RegExp(String.raw`^(?:\s*${MARCA}(?=\s))*\s*`, "u");

/** Los trozos impares van destacados. */
function trocear(parrafo: string, signos: Clase["signos"]): readonly string[] {
  const [abre, cierra] = signos;
  const conMarca = new RegExp(String.raw`^(\s*)${abre}(\s*${MARCA})(?=[\s${cierra}])`, "u");
  const sinMarca = parrafo.replace(conMarca, `$1$2${abre}`);
  const seguido = sinMarca.replace(new RegExp(`${cierra}([^\\S\\n\\v\\u2029]*)${abre}`, "g"), "$1");
  return juntarPalabras(seguido, signos).split(new RegExp(`[${abre}${cierra}]`));
}

/** «Busca el valor de Ka para el ácido», con sólo la fórmula en otra letra, también va entero en negrita. */
const LO_QUE_SOBRA = 0.05;

function vaEntero(trozos: readonly string[]): boolean {
  const letrasDe = (texto: string) => texto.match(/\p{L}/gu)?.length ?? 0;
  // «**Para qué sirve** \\tabla **y cuándo**» es un título con el nombre de una orden.
  const esUnaOrden = (trozo: string, i: number) => i > 0 && i < trozos.length - 1 && /^\s*\\\S+\s*$/.test(trozo);
  const fuera = trozos
    .filter((trozo, i) => i % 2 === 0 && /\p{L}[\p{L}’']/u.test(trozo) && !esUnaOrden(trozo, i))
    .join("");
  // De «**Precio:** 25 €», lo que importa es de qué es la cifra.
  const [, rotulo = "", valor = ""] = trozos;
  // Y de «**Observación 1.2.** a = b», de qué es la fórmula.
  const loPresenta = /:\s*$/.test(rotulo) || (/\.\s*$/.test(rotulo) && /\p{L}{3}/u.test(rotulo)) || /^\s*:/.test(valor);
  const esUnDato = trozos.length === 3 && loPresenta && /[\p{L}\p{N}]/u.test(valor);
  // «x^3 + 4x^2 − x + 3 **Solución:**» es más fórmula que rótulo.
  const [largoDeFuera, largo] = [0, 1].map(
    (resto) =>
      trozos
        .filter((_, i) => i % 2 === resto)
        .join("")
        .trim().length,
  );
  if (largoDeFuera! > 1.5 * largo!) return false;
  return !esUnDato && letrasDe(fuera) <= LO_QUE_SOBRA * letrasDe(trozos.join(""));
}

const LARGO_DE_PALABRA = 60;
const LETRAS_DE_MAS = 2;

/** La marca que alguien puso a ojo, con una letra de más o de menos, va con la parte mayor de la palabra que corta. */
function juntarPalabras(texto: string, [abre, cierra]: Clase["signos"]): string {
  const signo = new RegExp(`[${abre}${cierra}]`);
  let dentro = false;
  return texto.replace(new RegExp(`[\\p{L}\\p{N}${abre}${cierra}]+`, "gu"), (palabra) => {
    const trozos = palabra.split(signo);
    const [antes, despues] = [dentro, dentro === (trozos.length % 2 === 1)];
    dentro = despues;
    const letras = trozos.join("");
    if (trozos.length === 1 || !letras || letras.length > LARGO_DE_PALABRA) return palabra;
    const [deAntes, deOtra] = [0, 1].map((resto) => trozos.filter((_, i) => i % 2 === resto).join("").length);
    // En «**Salvador**han» falta el espacio, y «**des**hacer» enseña su prefijo.
    if (trozos.filter(Boolean).length === 2 && Math.min(deAntes!, deOtra!) > LETRAS_DE_MAS) return palabra;
    const vaComoAntes = deAntes === deOtra ? trozos[0] !== "" : deAntes! > deOtra!;
    const suya = vaComoAntes === antes;
    return (antes === suya ? "" : antes ? cierra : abre) + letras + (suya === despues ? "" : suya ? cierra : abre);
  });
}

/** Cada renglón lleva sus signos, y junto a una letra Markdown no los reconoce si van con un punto o un paréntesis. */
function rodear(trozo: string, abre: string, cierra: string, antes: string, despues: string): string {
  const delante = /[\p{L}\p{N}]$/u.test(antes) ? /^[^\p{L}\p{N}]*/u : /^\s*/;
  const detras = /^[\p{L}\p{N}]/u.test(despues) ? /(?<![^\p{L}\p{N}])[^\p{L}\p{N}]*$/u : /(?<!\s)\s*$/;
  return trozo.replace(/[^\n\v\u2029]+/g, (renglon) => {
    const [hueco = ""] = delante.exec(renglon) ?? [];
    // El paréntesis que abre no se cierra en la negrita.
    const dentro = renglon
      .slice(hueco.length)
      .replace(detras, "")
      .replace(/(?<![\s\\])[\s\\]*[([]$/, "");
    if (!/[\p{L}\p{N}]/u.test(dentro)) return renglon;
    return hueco + abre + dentro + cierra + renglon.slice(hueco.length + dentro.length);
  });
}

/** Si todo lo que dice un párrafo está en negrita. */
export const vaEnNegrita = (parrafo: string): boolean =>
  parrafo.includes(CLASES.negrita.signos[0]) && vaEntero(trocear(parrafo, CLASES.negrita.signos));

/** Una celda no lleva frases: basta un número fuera de la negrita para que no vaya entera en ella. */
export function celdaEnNegrita(celda: string): boolean {
  const trozos = celda.includes(CLASES.negrita.signos[0]) ? trocear(celda, CLASES.negrita.signos) : [];
  const fuera = trozos.filter((_, i) => i % 2 === 0).join("");
  // La «X» de un cronograma ya se ve.
  const dice = /[\p{L}\p{N}]/u.test(trozos.join("")) && !/^\s*x\s*$/i.test(trozos.join(""));
  return dice && !/[\p{L}\p{N}]/u.test(fuera);
}

const DICE_ALGO = /\p{L}{3}/u;
const NO_ES_TEXTO = /^(?:#|\||```|~~~~|!\[)/;
/** Más seguidos ya no presentan nada: son una portada, o una lista. */
const POCOS_SEGUIDOS = 3;

const ES_UN_PARRAFO = /^.{100,}\.$/su;
const ES_UN_PUNTO = /^\s*(?:[-+•]|\d{1,3}[.)]) /;
const PUNTO_DESTACADO = new RegExp(String.raw`${ES_UN_PUNTO.source}${CLASES.negrita.signos[0]}`, "u");

/** El párrafo entero en negrita destaca de los demás si no la llevan: el enunciado de su respuesta, el rótulo de lo que sigue. */
export function destacarRotulos(bloques: readonly string[], enNegrita: ReadonlySet<number>): readonly string[] {
  const escritos = bloques.flatMap((bloque, i) => (bloque.trim() ? [i] : []));
  // En una diapositiva con su título, cada rótulo puede llevar debajo su frase.
  const seTurnan =
    escritos.length > 4 && escritos.every((i, orden) => enNegrita.has(i) === (orden === 0 || orden % 2 === 1));
  if (enNegrita.size === 0 || (enNegrita.size > escritos.length / 2 && !seTurnan)) return bloques;
  const destacados = new Set<number>();
  let seguidos: number[] = [];
  for (const [orden, i] of [...escritos, -1].entries()) {
    if (enNegrita.has(i)) {
      seguidos.push(i);
      continue;
    }
    if (seguidos.length === 0) continue;
    // Encima de un título, es parte de él, si no es todo un párrafo.
    const esSuyo = (uno: number) => bloques[i]?.startsWith("#") && !ES_UN_PARRAFO.test(bloques[uno]!);
    // «- **clave** (la primera)», encima de «- **valor**».
    const vecinos = [escritos[orden - seguidos.length - 1], i].map((otro = -1) => bloques[otro] ?? "");
    const hayOtrosPuntos = vecinos.some((otro) => PUNTO_DESTACADO.test(otro));
    for (const uno of seguidos) {
      const presenta = seguidos.length <= POCOS_SEGUIDOS && !esSuyo(uno);
      if (presenta || (hayOtrosPuntos && ES_UN_PUNTO.test(bloques[uno]!))) destacados.add(uno);
    }
    seguidos = [];
  }
  for (const [orden, i] of escritos.entries()) {
    const vecinos = [escritos[orden - 1], escritos[orden + 1]].map((otro = i) => (otro === i ? "" : bloques[otro]!));
    if (DEL_INDICE.test(bloques[i]!) && vecinos.some((vecino) => DEL_INDICE.test(vecino))) destacados.delete(i);
  }
  return bloques.map((bloque, i) => (destacados.has(i) && esRotulo(bloque) ? destacarEntero(bloque) : bloque));
}

/** «2 Métodos 14», encima de «2.1 Muestreo .... 15». */
const DEL_INDICE = /\p{L}.*\s(?:\d{1,4}|[ivxlc]{1,6})$/u;

const esRotulo = (bloque: string): boolean =>
  DICE_ALGO.test(bloque.replaceAll(FORMULA_DIBUJADA, "")) &&
  !NO_ES_TEXTO.test(bloque) &&
  !PIE.test(bloque) &&
  !/[*\ufdd0]|[,;]$/.test(bloque);

/** Todo lo que dice, sin la marca que lleve delante. */
function destacarEntero(bloque: string): string {
  const [marca = ""] = TRAS_LA_MARCA.exec(bloque) ?? [];
  const [abre, cierra] = CLASES.negrita.signos;
  return marca + rodear(bloque.slice(marca.length), abre, cierra, "", "");
}

/** Lo último que se hace con lo leído: un asterisco que ya estuviera en el renglón no es de ninguna negrita. */
export const escribirDestacado = (markdown: string): string =>
  markdown.search(SIGNOS) === -1
    ? markdown
    : markdown
        .split("\n")
        .map((renglon) => (renglon.search(SIGNOS) === -1 ? renglon : escribirRenglon(renglon)))
        .join("\n");

const escribirRenglon = (renglon: string): string =>
  TODAS.reduce(
    (texto, [, { signos, escrito }]) => texto.replaceAll(signos[0], escrito[0]).replaceAll(signos[1], escrito[1]),
    renglon.replace(/(?<!\\)\*/g, "\\*"),
  );
