import { finDe, type Trozo } from "../trozo.ts";

export const ARABE_O_HEBREO = /[\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufefc]/u;
/** Lo que va entre dos palabras se lee en su mismo sentido. */
const SIN_SENTIDO = /^[\s\p{P}]*$/u;
const DEL_REVES: Readonly<Record<string, string>> = { "(": ")", ")": "(", "[": "]", "]": "[", "«": "»", "»": "«" };

const LARGO_DE_UN_RENGLON = 400;

/** Lo más que se separan dos palabras de una frase, en letras. */
const HUECO = 0.8;

/** Menos no es el de dos palabras. */
const HUECO_DE_PALABRA = 0.12;

/** Una vocal se pinta encima de su letra o debajo, justo antes que ella. */
const ES_VOCAL = /^\p{M}+$/u;
/** El punto de una letra hebrea que se pinta ya con él. */
const PUNTO_DELANTE = /^([\u0591-\u05c7]+)(\p{L})$/u;

const vaDetras = (anterior: Trozo, trozo: Trozo): boolean => {
  const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
  const hueco = x - finDe(anterior);
  const [sube, entra] = [anterior, trozo].some(({ str }) => /\p{M}/u.test(str)) ? [1, 1] : [0.1, 0.2];
  return Math.abs(y - anterior.transform[5]!) < sube * tam && hueco > -entra * tam && hueco < HUECO * tam;
};

const vaDelante = (anterior: Trozo, trozo: Trozo): boolean => vaDetras(trozo, anterior);

/**
 * Un navegador pinta el árabe letra a letra de izquierda a derecha, y se lee al revés: «كتب» llegaría «بتك». Cada letra, o las
 * pocas que llegan juntas, ya están en su orden. LaTeX las pinta en él, y cada una va a la izquierda de la de antes.
 */
export function leerDeDerechaAIzquierda<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  if (!trozos.some(({ str }) => ARABE_O_HEBREO.test(str))) return trozos;
  const leidos: T[] = [];
  for (let i = 0; i < trozos.length;) {
    const { str } = trozos[i]!;
    const alReves = ARABE_O_HEBREO.test(str) ? dondeAcaba(trozos, i, vaDetras) : i + 1;
    // La vocal que llega antes que su letra no la ha pintado LaTeX.
    const alDerecho = ARABE_O_HEBREO.test(str) && !ES_VOCAL.test(str) ? dondeAcaba(trozos, i, vaDelante) : i + 1;
    const hasta = Math.max(alDerecho, alReves);
    const suyos = trozos.slice(i, hasta);
    leidos.push(hasta > i + 1 ? juntar(alReves === hasta ? suyos : suyos.toReversed()) : trozos[i]!);
    i = hasta;
  }
  return leidos;
}

/** El sitio de detrás de la última letra de las que van seguidas desde ahí. */
function dondeAcaba(trozos: readonly Trozo[], desde: number, sigue: typeof vaDetras): number {
  let [hasta, anterior] = [desde + 1, trozos[desde]!];
  for (const [lejos, trozo] of trozos.slice(desde + 1, desde + LARGO_DE_UN_RENGLON).entries()) {
    if (trozo.str.trim() === "") continue;
    const esDeLaFrase = ARABE_O_HEBREO.test(trozo.str);
    if (!sigue(anterior, trozo) || (!esDeLaFrase && !SIN_SENTIDO.test(trozo.str))) break;
    if (esDeLaFrase) hasta = desde + lejos + 2;
    anterior = trozo;
  }
  return hasta;
}

/**
 * Los que van de izquierda a derecha, leídos al revés. Los huecos que da el lector salen de creer que se ha vuelto atrás: los de
 * verdad son los que hay entre las letras.
 */
function juntar<T extends Trozo>(trozos: readonly T[]): T {
  const escritos = trozos.filter(({ str }) => str.trim() !== "");
  const letras = escritos.filter(({ str }) => !ES_VOCAL.test(str));
  const [primera, ultima] = [letras[0] ?? escritos[0]!, letras.at(-1) ?? escritos.at(-1)!];
  const siguiente = new Map(letras.map((letra, i) => [letra, letras[i + 1]]));
  const enOrden = escritos.toReversed().map((trozo) => {
    const deDetras = siguiente.get(trozo);
    const hueco = deDetras ? deDetras.transform[4]! - finDe(trozo) : 0;
    const escrito = ARABE_O_HEBREO.test(trozo.str)
      ? trozo.str.replace(PUNTO_DELANTE, "$2$1")
      : Array.from(trozo.str, (signo) => DEL_REVES[signo] ?? signo).join("");
    return (hueco > HUECO_DE_PALABRA * trozo.transform[3]! ? " " : "") + escrito;
  });
  // La que llega con su vocal está a la altura de ésta.
  const { transform } = letras.find(({ str }) => !/\p{M}/u.test(str)) ?? primera;
  const x = primera.transform[4]!;
  return { ...primera, str: enOrden.join(""), transform: transform.with(4, x), width: finDe(ultima) - x };
}
