import type { Matriz } from "../giro.ts";
import type { TrozoConLetra } from "../trozo.ts";
import { largoDe } from "./signosEnBlanco.ts";

/** Las que se pintan aparte; las de otras escrituras ya llegan detrás de su letra. */
export const TILDE = /[\u0300-\u036f\u20d0-\u20ff]/u;

/** Una tilde pintada aparte, que en una fórmula va delante de su letra. */
export interface Tilde {
  readonly ancho: number;
  vaDelante: boolean;
  /** Lo que mide lo que tiene debajo, si va en medio: el gorro de «36» puede ser más corto. */
  cubre?: number;
  /** Lo que mide la letra que la lleva. */
  letra?: number;
  /** Las letras que la siguen sin volver a decir dónde van. El lector las corre, porque no cuenta lo que ella ocupa. */
  letras: number;
}

/** El lector hace una sola de una letra y la tilde que se pinta detrás, aunque sea la de la siguiente: «sea Â» le llega «seâ A». */
export const seUne = (letra: string, tilde: string): boolean =>
  TILDE.test(tilde) && (letra + tilde).normalize("NFC").length === letra.length;

/** Las de una página, según se pintan. */
export class TildesPintadas {
  readonly todas: Tilde[] = [];
  /** Cuántas había al empezar el renglón. */
  #deAntes = 0;
  /** Cuántas tienen ya su letra. */
  #conLetra = 0;
  /** Dónde se pinta la última, si aún no la tiene. */
  #suelta: { readonly x: number; readonly y: number } | undefined;

  empezarRenglon(): void {
    this.#deAntes = this.todas.length;
  }

  ver(str: string, [, , , tam, x, y]: Matriz, ancho: number): void {
    const cuantas = TILDE.test(str) ? Array.from(str).filter((signo) => TILDE.test(signo)).length : 0;
    if (cuantas === 0 && str.trim() && this.#suelta !== undefined) {
      // Detrás de la de «x̄» puede venir el renglón de debajo.
      const vaDelante = x < this.#suelta.x - 0.1 * tam && Math.abs(y - this.#suelta.y) < tam;
      // La flecha que cubre varias letras puede estar hecha de muchas.
      for (const tilde of this.todas.slice(this.#conLetra)) {
        tilde.vaDelante = vaDelante;
        tilde.letra = ancho;
        if (vaDelante) tilde.cubre = 2 * (this.#suelta.x - x) - tilde.ancho;
      }
      this.#suelta = undefined;
    }
    for (let i = this.#deAntes; i < this.todas.length; i++) this.todas[i]!.letras += largoDe(str);
    for (let i = 0; i < cuantas; i++) this.todas.push({ ancho, vaDelante: false, letras: 0 });
    if (cuantas > 0 && cuantas === str.length) this.#suelta = { x: x + ancho, y };
    else if (str.trim()) this.#conLetra = this.todas.length;
  }
}

/** El que parece haber detrás de una letra que se ha corrido: «r⃗ )». */
const HUECO_DE_CORRIDA = /(?<=\p{M}) (?=[)\]},;.])/u;

/** Writer estira la de «AB» hasta donde acaba la «B». */
const cubreDos = ({ ancho, letra = ancho }: Tilde, { transform }: TrozoConLetra): boolean =>
  ancho > 0.75 * transform[3]! && ancho > 1.4 * letra;

/** Detrás de la primera, «A⃗ B» parecería un producto. */
const alargarFlecha = (str: string, fin: number): string =>
  str.slice(0, fin - 1) + str.slice(fin - 1).replace(/^\u20d7 ?(\p{L})/u, "$1\u20d7");

/** Los trozos de una página, con cada tilde detrás de su letra, y ésta en su sitio. */
export function ponerTildes<T extends TrozoConLetra>(trozos: readonly T[], tildes: readonly Tilde[]): readonly T[] {
  if (tildes.length === 0) return trozos;
  let [escritas, vistas, sueltas] = [0, 0, ""];
  let suelta: Tilde | undefined;
  let corridas: { readonly ancho: number; readonly hasta: number }[] = [];
  // El de un periodo es de todas sus cifras: «0,3̂6̂».
  let periodo = { gorro: "", cifras: -1 };
  return trozos.flatMap((trozo) => {
    corridas = corridas.filter(({ hasta }) => escritas < hasta);
    const [suyas, corre] = [corridas, corridas.reduce((suma, { ancho }) => suma + ancho, 0)];
    const deDos: number[] = [];
    let str = "";
    for (const signo of trozo.str) {
      escritas += largoDe(signo);
      const esTilde = TILDE.test(signo);
      const tilde = esTilde ? tildes[vistas++] : undefined;
      if (tilde && tilde.ancho > 0) corridas.push({ ancho: tilde.ancho, hasta: escritas + tilde.letras });
      if (tilde?.cubre && signo === "\u0302") {
        periodo = { gorro: signo, cifras: Math.round(tilde.cubre / (0.5 * trozo.transform[3]!)) };
      }
      // La flecha de «AB» son muchas seguidas, y la media de unas medias lleva dos rayas.
      if (tilde?.vaDelante) {
        sueltas += /[\u20d0-\u20ff]/.test(signo) && sueltas.includes(signo) ? "" : signo;
        suelta = tilde;
      } else str += signo;
      if (esTilde || !signo.trim()) continue;
      periodo = { ...periodo, cifras: /\d/.test(signo) ? periodo.cifras - 1 : -1 };
      str += sueltas || (periodo.cifras >= 0 ? periodo.gorro : "");
      if (suelta && sueltas === "\u20d7" && cubreDos(suelta, trozo)) deDos.push(str.length);
      sueltas = "";
    }
    str = deDos.reduceRight(alargarFlecha, str);
    if (!str && trozo.str) return [];
    if (corre === 0) return [{ ...trozo, str }];
    const transform = trozo.transform.with(4, trozo.transform[4]! + corre);
    // Lo que sigue a la letra, si vuelve a decir dónde va, está en su sitio: «r⃗)d» acaba donde dice el lector.
    const enSuSitio = suyas.reduce((suma, { ancho, hasta }) => suma + (hasta < escritas ? ancho : 0), 0);
    if (enSuSitio === 0) return [{ ...trozo, str, transform }];
    return [{ ...trozo, str: str.replace(HUECO_DE_CORRIDA, ""), transform, width: (trozo.width ?? 0) - enSuSitio }];
  });
}
