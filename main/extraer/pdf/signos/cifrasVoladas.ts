import type { Matriz } from "../giro.ts";
import type { Trozo } from "../trozo.ts";
import { letrasPintadas } from "./letrasPintadas.ts";

interface Signo {
  readonly unicode: string;
  readonly width: number;
}

/** El «1» de muchas fuentes también es estrecho. */
const DE_MUESTRA = /^[02-9ao]$/;
/** Lo más que ocupa una al lado de las letras de su fuente. */
const ESTRECHA = 0.72;

/**
 * Cuánto ocupan, en cada fuente, las cifras que ya nacen pequeñas y en alto. Typst pone con ellas las llamadas a las notas y lo
 * que va volado, y como están en su renglón y llegan por las corrientes, «poder⁴» sería «poder4».
 */
export function anchosDeVoladas(ordenes: readonly number[], datos: readonly unknown[]): ReadonlyMap<string, number> {
  const fuentes = new Map<string, Map<string, number>>();
  for (const [fuente, { unicode, width }] of letrasPintadas<Signo>(ordenes, datos)) {
    if (!DE_MUESTRA.test(unicode)) continue;
    const suya = fuentes.get(fuente) ?? new Map<string, number>();
    fuentes.set(fuente, suya.set(unicode, Math.min(width || Infinity, suya.get(unicode) ?? Infinity)));
  }
  return new Map(
    [...fuentes].flatMap(([letra, anchos]) => {
      const deLetra = anchos.get("o") ?? anchos.get("a") ?? 0;
      const estrecha = [...anchos].find(([signo, ancho]) => /\d/.test(signo) && ancho < ESTRECHA * deLetra);
      return estrecha ? [[letra, estrecha[1]] as const] : [];
    }),
  );
}

/** El «−» de «10⁻¹» también nace pequeño, y dice que las cifras que lo siguen van como él: uno corriente ocupa más de media letra. */
export const esSignoVolado = ({ unicode, width }: Signo): boolean => /^[−+]$/.test(unicode) && width > 0 && width < 400;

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
