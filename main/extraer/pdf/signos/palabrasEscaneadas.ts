import type { Trozo } from "../trozo.ts";

const ENTRE_PALABRAS = 0.3;
const HUECO_DE_COLUMNA = 3;
/** El tamaño de la letra también es a ojo, y cambia de una página a otra: sólo cuenta el de los títulos. */
const CUERPO = 10;
const DE_TITULO = 1.4;
/** Con menos no se sabe cuánto miden de menos. */
const PALABRAS = 20;

/**
 * El texto de un libro escaneado está debajo de su imagen, cada palabra en su sitio pero con una letra más estrecha que la
 * de verdad: los huecos parecerían columnas. Cada palabra pasa a ocupar lo que ocupa en la imagen.
 */
export function ensancharPalabras<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const escritos = trozos.filter(({ str }) => str.trim());
  /** Hasta dónde puede llegar cada palabra sin tocar la siguiente. */
  const sitio = new Map<T, number>();
  for (const [i, trozo] of escritos.entries()) {
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
    const [, , , , suX = 0, suY = 0] = escritos[i + 1]?.transform ?? [];
    if (suX > x && Math.abs(suY - y) < ENTRE_PALABRAS * tam) sitio.set(trozo, suX - x - ENTRE_PALABRAS * tam);
  }
  const veces = [...sitio]
    .filter(
      ([{ str, width, transform }, ancho]) =>
        !/\s/.test(str.trim()) && ancho - width < HUECO_DE_COLUMNA * transform[3]!,
    )
    .map(([{ width }, ancho]) => ancho / width)
    .toSorted((a, b) => a - b);
  const estira = veces[Math.floor(0.8 * veces.length)] ?? 1;
  if (veces.length < PALABRAS || estira < 1) return trozos;
  const tamanos = escritos.map(({ transform }) => transform[3]!).toSorted((a, b) => a - b);
  const medio = tamanos[tamanos.length >> 1]!;
  return trozos.map((trozo) => {
    const width = Math.max(trozo.width, Math.min(estira * trozo.width, sitio.get(trozo) ?? Infinity));
    const veces = trozo.transform[3]! / medio;
    return { ...trozo, width, cuerpo: CUERPO * (veces > DE_TITULO ? veces : 1) };
  });
}
