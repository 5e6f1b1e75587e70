import type { Casilla, Celda, ResultadoDeConjugar, TablaDeConjugacion } from "../../../bridge/contrato/verbos.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { esCelda } from "../../../comun/verbos/nombres.ts";
import {
  aSecasEnCastellano,
  conjugarCastellano,
  leerInfinitivoCastellano,
  palabrasCastellanas,
} from "./es/conjugarCastellano.ts";
import { NO_SE_CONJUGAN_ES } from "./es/listas.ts";
import { VERBOS_APARTE_ES, VERBOS_CONOCIDOS_ES } from "./es/verbosConocidos.ts";
import { aSecasEnCatalan, conjugarCatalan, palabrasCatalanas } from "./ca/conjugarCatalan.ts";
import { leerVerbo as leerVerboCatalan } from "./ca/lecturas.ts";
import { VERBOS_APARTE_CA, VERBOS_CONOCIDOS_CA } from "./ca/verbosConocidos.ts";
import { conjugarIngles, palabrasInglesas } from "./en/conjugarIngles.ts";
import { DOS_SENTIDOS_EN } from "./en/irregulares.ts";
import { MODALES_EN } from "./en/listas.ts";
import { leerVerbo as leerVerboIngles } from "./en/lecturas.ts";
import { VERBOS_APARTE_EN, VERBOS_CONOCIDOS_EN } from "./en/verbosConocidos.ts";
import { normalizar, sinSignosAlrededor } from "./letras.ts";
import type { Lectura } from "./tabla.ts";

/** La tabla entera de un verbo como se haya escrito, o la frase que dice por qué no la hay. */
export function conjugar(lengua: LenguaDeVerbos, escrito: string, sentido = 0): ResultadoDeConjugar {
  const verbo = sinSignosAlrededor(escrito);
  if (verbo === "") return { ok: false, motivo: "Escribe un verbo." };
  if (lengua === "es") return conjugarCastellano(verbo);
  return lengua === "ca" ? conjugarCatalan(verbo) : conjugarIngles(verbo, sentido);
}

const CONOCIDOS: Readonly<Record<LenguaDeVerbos, ReadonlySet<string>>> = {
  es: VERBOS_CONOCIDOS_ES,
  ca: VERBOS_CONOCIDOS_CA,
  en: VERBOS_CONOCIDOS_EN,
};

export const verbosConocidos = (lengua: LenguaDeVerbos): ReadonlySet<string> => CONOCIDOS[lengua];

const EN_LAS_TABLAS: Readonly<Record<LenguaDeVerbos, ReadonlySet<string>>> = {
  es: new Set([...VERBOS_CONOCIDOS_ES, ...VERBOS_APARTE_ES]),
  ca: new Set([...VERBOS_CONOCIDOS_CA, ...VERBOS_APARTE_CA]),
  en: new Set([...VERBOS_CONOCIDOS_EN, ...VERBOS_APARTE_EN]),
};

/** Los que se enseñan y los que sólo están para que una regla no los conjugue mal. */
export const verbosDeLasTablas = (lengua: LenguaDeVerbos): ReadonlySet<string> => EN_LAS_TABLAS[lengua];

/** Sus formas de una palabra, sin montar la tabla: mucho más deprisa. Ninguna, si no se conjuga. */
export function palabrasDelVerbo(lengua: LenguaDeVerbos, infinitivo: string, sentido = 0): string[] {
  if (lengua === "es") return palabrasCastellanas(infinitivo);
  return lengua === "ca" ? palabrasCatalanas(infinitivo) : palabrasInglesas(infinitivo, sentido);
}

/** Cuánto se sabe de él, sin conjugarlo. Nada, si no se conjuga. */
export function lecturaDelVerbo(lengua: LenguaDeVerbos, infinitivo: string): Lectura | null {
  if (lengua === "en") return leerVerboIngles(infinitivo, 0);
  const leido = lengua === "es" ? leerInfinitivoCastellano(infinitivo) : leerVerboCatalan(infinitivo);
  if (typeof leido === "string") return null;
  return "lectura" in leido ? leido.lectura : leido;
}

export const verbosQueNoSeConjugan = (lengua: LenguaDeVerbos): string[] =>
  lengua === "es" ? [...NO_SE_CONJUGAN_ES.keys()] : lengua === "en" ? [...MODALES_EN] : [];

const sentidosIngleses = (lengua: LenguaDeVerbos, verbo: string) =>
  lengua === "en" ? DOS_SENTIDOS_EN.get(sinSignosAlrededor(normalizar(verbo)).replace(/^to /, "")) : undefined;

/** Cuántas conjugaciones tiene según lo que signifique. */
export const sentidosDe = (lengua: LenguaDeVerbos, verbo: string): number =>
  sentidosIngleses(lengua, verbo)?.length ?? 1;

/** Nada, si sólo tiene uno. */
export const nombreDelSentido = (lengua: LenguaDeVerbos, verbo: string, sentido: number): string | null =>
  sentidosIngleses(lengua, verbo)?.[sentido]?.nombre ?? null;

/** La casilla de una persona o, con persona nula, la de una forma no personal. Sin definir: ese tiempo no es de la lengua. */
export function casillaDe(tabla: TablaDeConjugacion, tiempo: string, persona: number | null): Casilla | undefined {
  const noPersonal = tabla.noPersonales.find(({ id }) => id === tiempo);
  if (noPersonal) return persona === null ? noPersonal.celda : null;
  const suyo = tabla.modos.flatMap(({ tiempos }) => tiempos).find(({ id }) => id === tiempo);
  if (!suyo) return undefined;
  return persona === null ? null : (suyo.casillas[persona] ?? null);
}

/** Sólo si tiene formas. */
export function celdaDe(tabla: TablaDeConjugacion, tiempo: string, persona: number | null): Celda | null {
  const casilla = casillaDe(tabla, tiempo, persona);
  return esCelda(casilla) ? casilla : null;
}

/** Lo que saldría de pegar raíz y desinencia: comparándolo se ve qué tiene de particular la forma. */
export function formaASecas(
  { lengua, infinitivo }: TablaDeConjugacion,
  tiempo: string,
  persona: number,
): string | undefined {
  if (lengua === "es") return aSecasEnCastellano(infinitivo, tiempo, persona);
  return lengua === "ca" ? aSecasEnCatalan(infinitivo, tiempo, persona) : undefined;
}
