import type { TrozoConLetra } from "../trozo.ts";

/** La letra de los programas que van en columnas sin ser de ancho fijo. */
export const DE_COLUMNAS = "columnas";

/** «i f ( a )», o «p r o c e s s . argv» si las letras de alguna palabra se acercan. */
const LETRA_A_LETRA = /^[!-~]{1,2}(?: [!-~]{1,2}){3,}$|(?<!\S)(?:[a-z] ){5}/i;
/** Las de una orden, como «(pick COORD GEOM G V E F P)», van sueltas entre palabras enteras. */
const vaLetraALetra = (texto: string): boolean =>
  LETRA_A_LETRA.test(texto) && (texto.match(/\S{3,}/g)?.length ?? 0) < 3;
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
 * LaTeX escribe los programas con cada signo en su columna, y lo que queda entre dos parece un espacio: «- top» o, si no es
 * letra de ancho fijo, «r e s u l t». Los de verdad son más anchos y llegan aparte.
 */
export class Columnas {
  /** Cuánto más ancha que su letra es la columna de cada signo; 1 si aún no se ha visto un programa que vaya así. */
  #columna = 1;
  readonly #hayProgramas: boolean;

  /** En un documento de Writer, lo que va letra a letra es de una fórmula: «b a s e · a l t u r a». */
  constructor(esDeWriter = false) {
    this.#hayProgramas = !esDeWriter;
  }

  /** `anchoDe` dice lo que ocupa cada signo de una letra de ancho fijo. */
  poner<T extends TrozoConLetra>(trozos: readonly T[], anchoDe: (letra: string) => number): readonly T[] {
    const fijos = trozos.flatMap((trozo) => {
      const ancho = anchoDe(trozo.fontName) * Math.hypot(trozo.transform[0]!, trozo.transform[1]!);
      return ancho > 0 ? [{ trozo, signos: trozo.width / ancho }] : [];
    });
    const renglones = [...Map.groupBy(fijos, ({ trozo }) => trozo.transform[5]!.toFixed(1)).values()];
    const vanEnColumnas = renglones.map((renglon) => this.#vaEnColumnas(renglon));
    const suBloque = comoLosDeAlLado(vanEnColumnas, (i, j) =>
      estanSeguidos([renglones[i]![0]!.trozo], [renglones[j]![0]!.trozo]),
    );
    const sinSusHuecos = new Map<T, T>();
    for (const [i, renglon] of renglones.entries()) {
      for (const { trozo, signos } of renglon.filter((uno) => /\S\s\S/.test(uno.trozo.str))) {
        const letras = sinHuecos(trozo.str).length;
        if (DE_UNA_FRASE.test(trozo.str) && signos < ESTRECHA * trozo.str.length) {
          sinSusHuecos.set(trozo, { ...trozo, fontName: DE_LO_DEMAS });
        } else if (vanEnColumnas[i] ?? this.#cabeEnColumnas(trozo.str, signos, suBloque[i]!)) {
          sinSusHuecos.set(trozo, { ...trozo, str: sinHuecos(trozo.str) });
        } else if ((signos - letras) / (trozo.str.length - letras) < MEDIO_ESPACIO) {
          sinSusHuecos.set(trozo, { ...trozo, str: trozo.str.replace(ENTRE_SIGNOS, "") });
        }
      }
    }
    return ponerLetraNormal(
      trozos.map((trozo) => sinSusHuecos.get(trozo) ?? trozo),
      this.#hayProgramas,
    );
  }

  /** Una palabra en columnas ocupa más signos de los que tiene. En un texto justificado, una orden suelta también se estira. */
  #vaEnColumnas(renglon: readonly Medido[]): boolean | null {
    const palabras = renglon.filter(({ trozo }) => /^[!-~]{3,}$/.test(trozo.str));
    const columnas = palabras.map(({ trozo, signos }) => columnaDe(trozo.str.length, signos)).toSorted((a, b) => a - b);
    const anchas = columnas.filter((columna) => columna > 1.06);
    if (anchas.length > 1 && anchas.length === palabras.length) this.#columna = columnas[columnas.length >> 1]!;
    return palabras.length === 0 ? null : anchas.length > palabras.length / 2;
  }

  /** Si mide lo que sus signos en columnas, y no lo que mediría con los espacios. */
  #cabeEnColumnas(texto: string, signos: number, loEstaSuBloque: boolean): boolean {
    if (this.#columna === 1) return false;
    const enLasSuyas = Math.abs(signos / enColumnas(texto.trim().split(/\s+/), this.#columna) - 1);
    return enLasSuyas < 0.03 && (loEstaSuBloque || enLasSuyas < Math.abs(signos / texto.length - 1) / 4);
  }
}

/** A un renglón que empieza por una orden, el lector le atribuye entero la letra de ella, y en esa mediría más. */
const DE_LO_DEMAS = "texto";
const ESTRECHA = 0.93;
const DE_UNA_FRASE = /(?<!\p{Ll})(?:\p{Ll}{2,}[,.]? ){3}/u;

/** Entre los signos de «>>>» puede haber algo, pero no un espacio. */
const MEDIO_ESPACIO = 0.4;
const ENTRE_SIGNOS = /(?<=[^\p{L}\p{N}]) (?=[^\p{L}\p{N}])/gu;

/** Un trozo en letra de ancho fijo, y cuántos signos caben en lo que ocupa. */
interface Medido {
  readonly trozo: TrozoConLetra;
  readonly signos: number;
}

/** Cuántas letras ocupan unas palabras en columnas. Lo que les sobra se reparte entre sus signos y sus dos extremos. */
function enColumnas(palabras: readonly string[], columna: number): number {
  const bordes = [palabras[0]!, palabras.at(-1)!].reduce((suma, { length }) => suma + length / (length + 1), 0);
  return columna * palabras.join("").length - (columna - 1) * bordes;
}

/** La columna en la que una palabra de este largo ocupa esos signos. */
const columnaDe = (largo: number, signos: number): number =>
  1 + ((signos - largo) * (largo + 1)) / (largo * (largo - 1));

/** Un renglón que no dice si va en columnas hace lo que los de encima y los de debajo. */
function comoLosDeAlLado(
  loSon: readonly (boolean | null)[],
  estanJuntos: (uno: number, otro: number) => boolean,
): boolean[] {
  const todos = [...loSon];
  for (let i = 1; i < todos.length; i++) todos[i] ??= todos[i - 1] && estanJuntos(i - 1, i) ? true : null;
  for (let i = todos.length - 2; i >= 0; i--) todos[i] ??= todos[i + 1] && estanJuntos(i, i + 1) ? true : null;
  return todos.map(Boolean);
}

const estanSeguidos = ([uno]: readonly TrozoConLetra[], otros: readonly TrozoConLetra[]): boolean =>
  Math.abs(uno!.transform[5]! - otros[0]!.transform[5]!) < 1.5 * Math.max(...otros.map(tamDe));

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
function ponerLetraNormal<T extends TrozoConLetra>(trozos: readonly T[], hayProgramas: boolean): readonly T[] {
  const sueltas = trozos.filter(
    (trozo) =>
      vaLetraALetra(trozo.str) &&
      /\p{L} \p{L} \p{L}/u.test(trozo.str) &&
      trozo.width < ANCHO * tamDe(trozo) * sinHuecos(trozo.str).length,
  );
  if (sueltas.length === 0) return trozos;
  const tam = tamDe(sueltas[0]!);
  const pasoDe = ({ str, width }: T) => width / (sinHuecos(str).length - BORDES);
  const paso = pasoDe(sueltas.reduce((a, b) => (letrasDe(b) > letrasDe(a) ? b : a)));
  const juntar = (trozo: T) => (sueltas.includes(trozo) ? { ...trozo, str: sinHuecos(trozo.str) } : trozo);
  // Los rótulos de un dibujo también pueden ir letra a letra, pero sin columnas.
  const enColumnas = hayProgramas && sueltas.every((trozo) => Math.abs(pasoDe(trozo) - paso) < 0.2 * paso);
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
    return palabras.some(({ str }) => !/\s/.test(str) || vaLetraALetra(str)) || null;
  });
  const enPrograma = comoLosDeAlLado(
    loSon,
    (i, j) => Math.abs(renglones[i]![0]!.transform[5]! - renglones[j]![0]!.transform[5]!) < 2 * tam,
  );
  const hayCodigo = renglones.some(
    (renglon, i) => enPrograma[i] && renglon.some(({ str }) => /[(){};=<>#%]/.test(str)),
  );
  if (!hayCodigo) return trozos.map(juntar);
  const enSusColumnas = (trozo: T) => quitarHuecos(trozo, Math.floor(trozo.width / paso + 0.75));
  return renglones.flatMap((renglon, i) =>
    enPrograma[i] ? renglon.map((trozo) => ({ ...enSusColumnas(trozo), fontName: DE_COLUMNAS })) : renglon.map(juntar),
  );
}
