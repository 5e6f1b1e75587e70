import type { Trozo } from "../trozo.ts";
import { claveDeSitio } from "./cifrasVoladas.ts";
import type { Pluma } from "./pluma.ts";

/**
 * Los trozos de una página, sin los que no se ven. En las páginas web, la carga de un ion se apoya en una letra transparente, y
 * «Na⁺» llegaría como «NaX⁺». Si no se ve casi nada, es el texto de un escaneo.
 */
export function quitarTransparentes<T extends Trozo>(trozos: readonly T[], letras: Pluma["letras"]): readonly T[] {
  const transparentes = letras.filter(({ noSeVe }) => noSeVe);
  if (transparentes.length === 0 || 2 * transparentes.length > letras.length) return trozos;
  const sitios = new Set(transparentes.map(claveDe));
  // Debajo de una casilla de escribir transparente, una página web pinta otra vez lo mismo, y eso sí se ve.
  for (const letra of letras) if (!letra.noSeVe) sitios.delete(claveDe(letra));
  return trozos.filter((trozo) => !sitios.has(claveDe(trozo)));
}

/** La «X» en la que se apoya una prima puede empezar donde ella, que es más pequeña. */
const claveDe = ({ transform }: Trozo): string => `${claveDeSitio(transform)} ${Math.round(transform[3]!)}`;
