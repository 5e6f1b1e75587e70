import type { Matriz } from "../giro.ts";
import type { Alto, Trozo } from "../trozo.ts";

interface Signo {
  readonly unicode: string;
}

/**
 * Lo que se separa del renglón una volada, de todo lo que sube: las de estilo antiguo también son pequeñas, pero se apoyan en él
 * o cuelgan. No se mide en letras porque las fuentes dibujadas pueden decir cualquier tamaño.
 */
const EN_ALTO = 0.3;
/** Menos que la cifra volada más baja: unas comillas o un guion que llegan por una cifra también van en alto. */
const ALTO_DE_CIFRA = 0.3;

/**
 * Si es una de las cifras que ya nacen pequeñas y en alto, o el signo que llevan delante. Con ellas van, en Typst y en algunas
 * letras de LaTeX, las llamadas a las notas y los exponentes, «10⁻¹»: como están en su renglón y llegan por las corrientes,
 * «poder⁴» sería «poder4». La de «½», hecho de cifras, no es un exponente.
 */
export function naceVolada<Letra extends Signo>(
  letras: readonly (Letra | number | null)[],
  cual: number,
  medir: (letra: Letra) => Alto | null,
): boolean {
  const letra = letras[cual];
  const siguiente = (i: number) => (typeof letras[i + 1] === "number" ? i + 2 : i + 1);
  if (es(/^[−+]$/, letra)) return es(CIFRA, letras[siguiente(cual)]) && naceVolada(letras, siguiente(cual), medir);
  const alto = es(CIFRA, letra) ? medir(letra as Letra) : null;
  if (!alto || alto.abajo < EN_ALTO * alto.arriba || alto.arriba - alto.abajo < ALTO_DE_CIFRA) return false;
  let detras = siguiente(cual);
  while (es(CIFRA, letras[detras])) detras = siguiente(detras);
  return !es(/^[/⁄]$/, letras[detras]);
}

const CIFRA = /^\d$/;

const es = (tipo: RegExp, letra: Signo | number | null | undefined): boolean =>
  typeof letra === "object" && letra !== null && tipo.test(letra.unicode);

/** El sitio de una, como si fuera una cifra corriente puesta de exponente. */
export const volar = ([a, b, c, d, x, y]: Matriz): Matriz => [0.65 * a, 0.65 * b, 0.65 * c, 0.65 * d, x, y + 0.35 * d];

export const claveDeSitio = ([, , , , x, y]: readonly number[]): string =>
  `${Math.round(10 * x!)} ${Math.round(10 * y!)}`;

/** Los trozos de una página, con las que van en el suyo donde se ven. */
export const ponerVoladas = <T extends Trozo>(
  trozos: readonly T[],
  voladas: ReadonlyMap<string, readonly number[]>,
): readonly T[] =>
  voladas.size === 0
    ? trozos
    : trozos.map((trozo) => {
        const sitio = /^[−+]?\d+\s*$/.test(trozo.str) ? voladas.get(claveDeSitio(trozo.transform)) : undefined;
        return sitio ? { ...trozo, transform: [...sitio] } : trozo;
      });
