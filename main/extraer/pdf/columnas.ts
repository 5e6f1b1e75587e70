import type { TrozoConLetra } from "./trozo.ts";

/** La letra de los programas que van en columnas sin ser de ancho fijo. */
export const DE_COLUMNAS = "columnas";

const LETRA_A_LETRA = /^[!-~]{1,2}(?: [!-~]{1,2}){3,}$/;
/** Lo que ocupa cada una, en letras. Con un espacio de verdad en medio, como en «a b c d», ocupan más. */
const ANCHO = 0.65;
const LARGO_DE_PALABRA = 4;
/** Lo que dejan libre en sus columnas la primera y la última letra de una palabra. */
const BORDES = 0.45;

const tamDe = ({ transform }: TrozoConLetra): number => Math.hypot(transform[2]!, transform[3]!);
const sinHuecos = (texto: string): string => texto.replace(/\s/g, "");
/** Los signos de los extremos, como «%», pueden ser más anchos que su columna. */
const letrasDe = ({ str }: TrozoConLetra): number => (/^[a-z ]+$/.test(str) ? str.length : 0);

/**
 * LaTeX escribe los programas con cada signo en su columna. Lo que queda entre dos estrechos parece un espacio: «- top» o,
 * si no es letra de ancho fijo, «r e s u l t». Cuántos lo son de verdad se sabe por las columnas que ocupa cada trozo.
 */
export function ponerEnColumnas<T extends TrozoConLetra>(
  trozos: readonly T[],
  esFija: (letra: string) => boolean,
): readonly T[] {
  const letraDe = (trozo: T) => `${trozo.fontName} ${Math.round(10 * tamDe(trozo))}`;
  const columnas = new Map(
    [...Map.groupBy(trozos, letraDe)].flatMap(([letra, suyos]) => {
      const suyas = esFija(suyos[0]!.fontName) && medirColumnas(suyos);
      return suyas ? [[letra, suyas] as const] : [];
    }),
  );
  const enFijas = trozos.map((trozo) => {
    const suyas = /\S\s\S/.test(trozo.str) && columnas.get(letraDe(trozo));
    if (!suyas || Math.abs(trozo.width - trozo.str.length * suyas.letra) < 0.1 * suyas.letra) return trozo;
    // Los de verdad son más anchos y llegan aparte.
    const sobran = trozo.str.length - 1 - (trozo.width - suyas.letra) / suyas.paso;
    return sobran > trozo.str.split(" ").length / 2 - 0.5 ? { ...trozo, str: sinHuecos(trozo.str) } : trozo;
  });
  const sueltas = enFijas.filter(
    (trozo) =>
      LETRA_A_LETRA.test(trozo.str) &&
      /\p{L} \p{L} \p{L}/u.test(trozo.str) &&
      trozo.width < ANCHO * tamDe(trozo) * sinHuecos(trozo.str).length,
  );
  return sueltas.length > 0 ? ponerLetraNormal(enFijas, sueltas) : enFijas;
}

const PALABRAS_PARA_MEDIR = 3;

/** Lo que miden una letra de ancho fijo y su columna, si no son lo mismo. */
function medirColumnas(trozos: readonly TrozoConLetra[]): { readonly letra: number; readonly paso: number } | null {
  const palabras = trozos.filter(({ str }) => /^[!-~]+$/.test(str));
  const letra = Math.min(...palabras.map(({ str, width }) => width / str.length));
  const pasos = palabras
    .filter(({ str }) => str.length >= LARGO_DE_PALABRA)
    .map(({ str, width }) => (width - letra) / (str.length - 1))
    .filter((paso) => paso > 1.05 * letra)
    .sort((a, b) => a - b);
  const paso = pasos[pasos.length >> 1];
  const iguales = pasos.filter((uno) => Math.abs(uno - paso!) < 0.03 * letra);
  return paso && iguales.length >= PALABRAS_PARA_MEDIR && iguales.length > 0.8 * pasos.length ? { letra, paso } : null;
}

/** «r e s u l t»: los de en medio de tres letras no lo son nunca. */
const LETRAS_SUELTAS = /(?<=(?<!\S)\p{L} \p{L}) (?=\p{L}(?!\S))|(?<=(?<!\S)\p{L}) (?=\p{L} \p{L}(?!\S))/gu;

/** Quita de un trozo los espacios que no caben en sus columnas: antes los de un paréntesis o un punto que los de entre dos palabras. */
function quitarHuecos<T extends TrozoConLetra>(trozo: T, columnas: number): T {
  let sobran = trozo.str.length - columnas;
  if (sobran <= 0) return trozo;
  let str = trozo.str.replace(LETRAS_SUELTAS, () => {
    sobran -= 1;
    return "";
  });
  for (const hueco of [/ (?=[)\].,;:[])|(?<=[([.]) /g, / /g]) {
    str = str.replace(hueco, (espacio) => (sobran-- > 0 ? "" : espacio));
  }
  return { ...trozo, str };
}

/** Los renglones de los programas escritos en la letra de lo demás, que se conocen por las palabras letra a letra. */
function ponerLetraNormal<T extends TrozoConLetra>(trozos: readonly T[], sueltas: readonly T[]): readonly T[] {
  const tam = tamDe(sueltas[0]!);
  const pasoDe = ({ str, width }: T) => width / (sinHuecos(str).length - BORDES);
  const paso = pasoDe(sueltas.reduce((a, b) => (letrasDe(b) > letrasDe(a) ? b : a)));
  const juntar = (trozo: T) => (sueltas.includes(trozo) ? { ...trozo, str: sinHuecos(trozo.str) } : trozo);
  // Los rótulos de un dibujo también pueden ir letra a letra, pero sin columnas.
  const enColumnas = sueltas.every((trozo) => Math.abs(pasoDe(trozo) - paso) < 0.2 * paso);
  if (!enColumnas || new Set(sueltas.map(({ str }) => str)).size < 2) return trozos.map(juntar);
  const renglones: T[][] = [];
  for (const trozo of trozos) {
    const anterior = renglones.at(-1)?.at(-1);
    if (anterior && Math.abs(anterior.transform[5]! - trozo.transform[5]!) < 0.1 * tam) renglones.at(-1)!.push(trozo);
    else renglones.push([trozo]);
  }
  // En la letra de siempre, las palabras ocupan menos que sus columnas. Un signo suelto no dice nada.
  const loSon = renglones.map((renglon) => {
    const escritos = renglon.filter(({ str }) => str.trim() !== "");
    const palabras = escritos.filter(({ str }) => sinHuecos(str).length >= LARGO_DE_PALABRA);
    const esDeOtro = escritos.some((trozo) => Math.abs(tamDe(trozo) - tam) > 0.1 * tam);
    const caben = palabras.every(({ str, width }) => width / paso > sinHuecos(str).length - 1);
    if (escritos.length === 0 || esDeOtro || !caben) return false;
    return palabras.some(({ str }) => !/\s/.test(str) || LETRA_A_LETRA.test(str)) || null;
  });
  const estanJuntos = (i: number, j: number) => {
    const [una, otra] = [renglones[i]?.[0], renglones[j]?.[0]];
    return una && otra && Math.abs(una.transform[5]! - otra.transform[5]!) < 2 * tam;
  };
  for (let i = 0; i < loSon.length; i++) loSon[i] ??= loSon[i - 1] === true && estanJuntos(i - 1, i) ? true : null;
  for (let i = loSon.length - 1; i >= 0; i--) loSon[i] ??= loSon[i + 1] === true && estanJuntos(i, i + 1) === true;
  const hayCodigo = renglones.some((renglon, i) => loSon[i] && renglon.some(({ str }) => /[(){};=<>#%]/.test(str)));
  if (!hayCodigo) return trozos.map(juntar);
  const enSusColumnas = (trozo: T) => quitarHuecos(trozo, Math.floor(trozo.width / paso + 0.75));
  return renglones.flatMap((renglon, i) =>
    loSon[i] ? renglon.map((trozo) => ({ ...enSusColumnas(trozo), fontName: DE_COLUMNAS })) : renglon.map(juntar),
  );
}
