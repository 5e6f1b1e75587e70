import type { Raya } from "./dibujos.ts";

interface Trozo {
  readonly str: string;
  readonly transform: readonly number[];
  readonly width: number;
}

/** Lo que mide el de LaTeX, en letras, y a qué altura del renglón va su medio, en puntos. */
const LARGO = [0.25, 0.4] as const;
const ALTURA = 0.2;

/**
 * En muchos PDF de LaTeX, el guion bajo de «num_bandas» no es una letra sino una raya al pie del renglón, y en su sitio
 * llega un espacio.
 */
export function ponerGuionesBajos<T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] {
  const cortas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x < 12 && arriba - abajo < 1);
  if (cortas.length === 0) return trozos;
  return trozos.map((trozo) => {
    const { str, width, transform } = trozo;
    const [, , , tam = 0, desde = 0, pie = 0] = transform;
    const letras = Array.from(str);
    for (const { x, fin, abajo, arriba } of cortas) {
      const largo = (fin - x) / tam;
      const estaAlPie = Math.abs((abajo + arriba) / 2 - pie - ALTURA) < 0.15;
      const estaDentro = x > desde - 0.1 * tam && fin < desde + width + 0.1 * tam;
      if (!estaAlPie || !estaDentro || largo < LARGO[0] || largo > LARGO[1]) continue;
      const sitio = (((x + fin) / 2 - desde) / width) * letras.length - 0.5;
      const lejos = letras.map((letra, i) => (letra === " " ? Math.abs(i - sitio) : Infinity));
      const hueco = lejos.indexOf(Math.min(...lejos));
      if (lejos[hueco]! < 3) letras[hueco] = "_";
    }
    return { ...trozo, str: letras.join("") };
  });
}
