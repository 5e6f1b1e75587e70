import type { Raya, Sitio } from "./trazados.ts";

/** Lo que mide la raya de una flecha que va entre dos letras, en puntos: la de un eje es más larga. */
const LARGO_ENTRE_LETRAS = [7, 80] as const;
/** Lo que ocupa su punta. */
const PUNTA = [0.8, 8] as const;
const MEDIA_PUNTA = 1.5;

export const puedeSerFlecha = ({ x, fin, abajo, arriba }: Raya): boolean =>
  fin - x > LARGO_ENTRE_LETRAS[0] && fin - x < LARGO_ENTRE_LETRAS[1] && arriba - abajo < 1;

/** Hacia dónde señala lo que se pinta después de una raya, si es tan pequeño como una punta y está en uno de sus cabos. */
export function puntaDe({ x, fin, abajo }: Raya, { x: desde, y, ancho, alto }: Sitio): "→" | "←" | "" {
  // Las de un equilibrio son media punta; la esquina redonda de un recuadro, que tampoco está en medio, es más alta.
  const estaEnMedio = Math.abs(y + alto / 2 - abajo) < (alto < MEDIA_PUNTA ? 1 : 0.5);
  // Una raya muy corta es la de otro quebrado, o la de una raíz.
  if (Math.max(ancho, alto) > PUNTA[1] || Math.min(ancho, alto) < PUNTA[0] || !estaEnMedio) return "";
  const lejosDe = (cabo: number) => Math.abs(desde + ancho / 2 - cabo);
  if (Math.min(lejosDe(x), lejosDe(fin)) > PUNTA[1] / 2) return "";
  return lejosDe(fin) < lejosDe(x) ? "→" : "←";
}
