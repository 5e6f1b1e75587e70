import type { TrozoConLetra } from "../trozo.ts";

const SEPARADAS = /(?<!\S)(?:\p{L} ){6}\p{L}(?!\S)/u;

/** «S u m a», «8 . 5», «PA R A G UAY»: de dos en adelante, casi todo son signos sueltos. */
function vaSeparado(texto: string): boolean {
  const sueltos = texto.trim().split(" ");
  return sueltos.length > 1 && sueltos.join("").length < 2 * sueltos.length;
}

/** Lo que se aparta una palabra de la de al lado, en letras. */
const AL_LADO = 2;

/** «y a la» o «by L», en medio de una frase, son palabras cortas: a su lado hay otras enteras, en su misma letra. */
function esDeUnaFrase(trozo: TrozoConLetra, trozos: readonly TrozoConLetra[]): boolean {
  const { str, fontName, width, transform } = trozo;
  const [, , , tam = 0, x = 0, y = 0] = transform;
  return (
    /\p{L}{2}/u.test(str) &&
    trozos.some((otro) => {
      const [suX, suY] = [otro.transform[4]!, otro.transform[5]!];
      const hueco = Math.max(suX - x - width, x - suX - otro.width);
      return otro.fontName === fontName && /\p{Ll}{4}/u.test(otro.str) && suY === y && hueco < AL_LADO * tam;
    })
  );
}

/** La del que, por la suya, parecería un programa. */
const DE_ROTULO = "rotulo";

/**
 * En un título con las letras separadas, «F i g u r a», el lector toma cada hueco por un espacio. Lo que se escribió en
 * la página, con los suyos, dice dónde acaba cada palabra. Si están `todos`, también de las cortas, y del rótulo en
 * letra de programa de una página web.
 */
export function juntarLetras<T extends TrozoConLetra>(
  trozos: readonly T[],
  escrito: string,
  esCodigo: (letra: string) => boolean,
  todos = false,
): readonly T[] {
  const fuentes = new Set(
    trozos.flatMap(({ str, fontName }) => (SEPARADAS.test(str) && (todos || !esCodigo(fontName)) ? [fontName] : [])),
  );
  if (fuentes.size === 0) return trozos;
  const sitios = [...escrito.matchAll(/\S/g)].map(({ index }) => index);
  const seguido = escrito.replace(/\s+/g, "");
  let desde = 0;
  return acercarPalabras(trozos, fuentes).map((trozo) => {
    if (!fuentes.has(trozo.fontName) || !vaSeparado(trozo.str)) return trozo;
    if (!todos && esDeUnaFrase(trozo, trozos)) return trozo;
    const letras = trozo.str.replace(/\s+/g, "");
    const sitio = seguido.indexOf(letras, desde);
    if (sitio === -1) return trozo;
    desde = sitio + letras.length;
    const str = escrito.slice(sitios[sitio], sitios[desde - 1]! + 1).replace(/\s+/g, " ");
    // Con algún espacio de verdad, «a = b» sí es de un programa.
    if (esCodigo(trozo.fontName)) return /\s/.test(str) ? trozo : { ...trozo, str, fontName: DE_ROTULO };
    // Las letras de una fórmula también van sueltas, y no hacen ninguna palabra; en una escaneada no se distinguen.
    return todos || /\p{L}{3}/u.test(str) ? { ...trozo, str } : trozo;
  });
}

/** Entre dos palabras así hay mucho más que un espacio, y parecerían dos celdas: «M A R Í A», «L Ó P E Z». */
function acercarPalabras<T extends TrozoConLetra>(trozos: readonly T[], fuentes: ReadonlySet<string>): readonly T[] {
  const cercanos = [...trozos];
  let antes = -1;
  for (const [i, { str, fontName, transform, width }] of trozos.entries()) {
    if (!str.trim()) continue;
    const anterior = trozos[antes];
    const [, , , tam = 0, x = 0, y = 0] = transform;
    const hueco = anterior ? x - anterior.transform[4]! - anterior.width : 0;
    const estaAlLado = anterior && Math.abs(anterior.transform[5]! - y) < 0.5 * tam;
    const cabeOtraLetra = hueco > (1.2 * width) / str.replace(/\s/g, "").length;
    if (estaAlLado && fuentes.has(fontName) && vaSeparado(str) && hueco > UN_ESPACIO * tam && !cabeOtraLetra) {
      cercanos[antes] = { ...anterior, width: anterior.width + hueco - UN_ESPACIO * tam };
    }
    antes = i;
  }
  return cercanos;
}

const UN_ESPACIO = 0.3;
