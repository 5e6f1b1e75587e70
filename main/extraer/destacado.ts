import { buscarEn } from "../../comun/objetos.ts";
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

/** Deja en un párrafo o en una celda lo que destaca de lo demás: un título entero en negrita no destaca de nada. */
export const ordenarDestacado = (parrafo: string): string =>
  TODAS.reduce((texto, [, { signos }]) => (texto.includes(signos[0]) ? ordenar(texto, signos) : texto), parrafo);

/** «Busca el valor de Ka para el ácido», con sólo la fórmula en otra letra, también va entero en negrita. */
const LO_QUE_SOBRA = 0.05;

function ordenar(parrafo: string, signos: Clase["signos"]): string {
  const [abre, cierra] = signos;
  const seguido = juntarPalabras(parrafo.replace(new RegExp(`${cierra}([ \\t\\u00a0]*)${abre}`, "g"), "$1"), signos);
  // Los trozos impares van destacados.
  const trozos = seguido.split(new RegExp(`[${abre}${cierra}]`));
  const letrasDe = (texto: string) => texto.match(/\p{L}/gu)?.length ?? 0;
  const fuera = trozos.filter((trozo, i) => i % 2 === 0 && /\p{L}[\p{L}’']/u.test(trozo)).join("");
  if (letrasDe(fuera) <= LO_QUE_SOBRA * letrasDe(seguido)) return trozos.join("");
  return trozos
    .map((trozo, i) => (i % 2 === 0 ? trozo : rodear(trozo, abre, cierra, trozos[i - 1]!, trozos[i + 1] ?? "")))
    .join("");
}

const LARGO_DE_PALABRA = 60;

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
    const dentro = renglon.slice(hueco.length).replace(detras, "");
    if (!/[^\s\p{P}]/u.test(quitarDestacado(dentro))) return renglon;
    return hueco + abre + dentro + cierra + renglon.slice(hueco.length + dentro.length);
  });
}

/** Si todo lo que dice un párrafo está en negrita. */
export function vaEnNegrita(parrafo: string): boolean {
  const [abre, cierra] = CLASES.negrita.signos;
  return parrafo.includes(abre) && !/[\p{L}\p{N}]/u.test(parrafo.replace(new RegExp(`${abre}[^${cierra}]*`, "g"), ""));
}

const ROTULO = /^[¿¡]?\p{Lu}(?!\S{0,2}[.)] )(?=.*\p{L}{3})[^\n*]{2,80}[^.,;\n*]$/u;
const NO_ES_TEXTO = /^(?:#|\||```|~~~~|!\[)/;

/** Un párrafo entero en negrita no destaca de nada, pero el que es el rótulo de lo que sigue lo encabeza. */
export function destacarRotulos(bloques: readonly string[], enNegrita: ReadonlySet<number>): readonly string[] {
  const escritos = bloques.flatMap((bloque, i) => (bloque ? [i] : []));
  if (enNegrita.size > escritos.length / 2) return bloques;
  const [abre, cierra] = CLASES.negrita.signos;
  const rotulos = new Set(
    escritos.filter((i, orden) => {
      const [antes = -1, despues = -1] = [escritos[orden - 1], escritos[orden + 1]];
      const vaSolo = enNegrita.has(i) && !enNegrita.has(antes) && !enNegrita.has(despues);
      return vaSolo && despues !== -1 && !NO_ES_TEXTO.test(bloques[despues]!) && esRotulo(bloques[i]!);
    }),
  );
  return bloques.map((bloque, i) => (rotulos.has(i) ? abre + bloque + cierra : bloque));
}

const esRotulo = (bloque: string): boolean => ROTULO.test(bloque) && !PIE.test(bloque) && bloque.search(SIGNOS) === -1;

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
