interface Signo {
  readonly unicode: string;
  readonly originalCharCode: number;
}

/** Cuántas letras son; «ﬁ» son dos. Las corrientes, que son casi todas, no hay que mirarlas más. */
export const largoDe = (texto: string): number =>
  /^[!-~]$/.test(texto) ? 1 : texto.replace(/\p{M}/gu, " $&").normalize("NFKC").replace(/\s+/g, "").length;

/** Un signo que el documento no dice cuál es: no se escribe, pero se cuenta. */
export const SIN_SABER = "\u0001";

/** El del sitio del espacio, que es el que se ensancha, aunque se vea otra cosa. */
export const esElEspacio = ({ unicode, isSpace }: { readonly unicode: string; readonly isSpace?: boolean }): boolean =>
  isSpace ?? unicode === " ";

/**
 * El tabulador, los saltos de línea y el espacio que no se parte: hay programas que los dejan escritos, y no son letras. Ni los
 * tres primeros sitios de una fuente, que siempre están en blanco.
 */
const SALTOS = [1, 2, 3, 9, 10, 13, 160];

/** En una letra de texto, los espacios de otro ancho son muy pocos. */
const PARTE_EN_BLANCO = 0.1;

/** Word dice a veces que las letras de sus fórmulas son espacios, y no hay forma de saber cuáles eran. */
export const hayLetrasEnBlanco = (pintadas: ReadonlyMap<string, readonly Signo[]>): boolean =>
  [...pintadas.values()].some((letras) => {
    const espacios = letras.filter(
      ({ unicode, originalCharCode }) => unicode === " " && !SALTOS.includes(originalCharCode),
    );
    const deCadaUno = [...Map.groupBy(espacios, ({ originalCharCode }) => originalCharCode).values()];
    const elDeSiempre = Math.max(0, ...deCadaUno.map(({ length }) => length));
    return espacios.length - elDeSiempre > PARTE_EN_BLANCO * letras.length;
  });
