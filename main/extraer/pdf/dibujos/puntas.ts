import type { Raya, Sitio } from "./trazados.ts";

/** Lo que mide la raya de una flecha que va entre dos letras, en puntos: la de un eje es más larga. */
const LARGO_ENTRE_LETRAS = [7, 80] as const;
/** Lo que ocupa su punta. */
const PUNTA = [0.8, 8] as const;
const MEDIA_PUNTA = 1.5;

export function puedeSerFlecha({ x, fin, abajo, arriba }: Raya): boolean {
  const [largo, grueso] = [Math.max(fin - x, arriba - abajo), Math.min(fin - x, arriba - abajo)];
  return largo > LARGO_ENTRE_LETRAS[0] && largo < LARGO_ENTRE_LETRAS[1] && grueso < 1;
}

/** Hacia dónde señala lo que se pinta después de una raya, si es tan pequeño como una punta y está en uno de sus cabos. */
export function puntaDe({ x, fin, abajo, arriba }: Raya, { x: desde, y, ancho, alto }: Sitio): Punta | "" {
  if (arriba - abajo < fin - x) return puntaEn([x, fin], abajo, [desde, ancho], [y, alto], ["←", "→"]);
  return puntaEn([abajo, arriba], x, [y, alto], [desde, ancho], ["↓", "↑"]);
}

type Punta = "←" | "→" | "↓" | "↑";

/** A lo largo de la raya, que va de un cabo al otro, y a lo ancho: dónde empieza la punta y lo que ocupa. */
function puntaEn(
  [cabo, otro]: readonly [number, number],
  medio: number,
  [desde, largo]: readonly [number, number],
  [lado, ancho]: readonly [number, number],
  puntas: readonly [Punta, Punta],
): Punta | "" {
  // Las de un equilibrio son media punta; la esquina redonda de un recuadro, que tampoco está en medio, es más alta.
  const estaEnMedio = Math.abs(lado + ancho / 2 - medio) < (ancho < MEDIA_PUNTA ? 1 : 0.5);
  // Una raya muy corta es la de otro quebrado, o la de una raíz.
  if (Math.max(largo, ancho) > PUNTA[1] || Math.min(largo, ancho) < PUNTA[0] || !estaEnMedio) return "";
  const lejosDe = (donde: number) => Math.abs(desde + largo / 2 - donde);
  if (Math.min(lejosDe(cabo), lejosDe(otro)) > PUNTA[1] / 2) return "";
  return lejosDe(otro) < lejosDe(cabo) ? puntas[1] : puntas[0];
}
