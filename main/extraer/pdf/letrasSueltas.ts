interface Trozo {
  readonly str: string;
  readonly transform: readonly number[];
  readonly width: number;
}

/** Cuatro letras seguidas, cada una por su lado. */
const SUELTAS = /(?<!\S)\p{L}(?: \p{L}){3}(?!\S)/u;
const DOS = /(?<!\S)\p{L} \p{L}(?!\S)/u;
/** En «valores: L, a y b. L es» también hay letras sueltas, pero menos que palabras. */
const sonMasQueLasPalabras = (texto: string): boolean => {
  const trozos = texto.trim().split(" ");
  return trozos.filter(({ length }) => length === 1).length > trozos.length / 2;
};
/** Lo que ocupa cada una, en letras. Con un espacio de verdad en medio, como en «a b c d», ocupan más. */
const ANCHO = 0.65;

/**
 * Los programas que se escriben en letra corriente, pero cada signo en su columna, llegan con un hueco detrás de las
 * letras estrechas: «h a l l a r» o «i f». Las palabras de verdad vienen en otro trozo.
 */
export function juntarLetrasSueltas<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const esEstrecho = ({ str, width, transform }: T) =>
    width < ANCHO * Math.hypot(transform[2]!, transform[3]!) * str.replaceAll(" ", "").length;
  if (!trozos.some((trozo) => SUELTAS.test(trozo.str) && esEstrecho(trozo))) return trozos;
  return trozos.map((trozo) =>
    DOS.test(trozo.str) && sonMasQueLasPalabras(trozo.str) && esEstrecho(trozo)
      ? { ...trozo, str: trozo.str.replaceAll(" ", "") }
      : trozo,
  );
}
