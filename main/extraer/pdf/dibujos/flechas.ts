import { medioDeLetra, type Trozo } from "../trozo.ts";
import type { Dibujado, Raya, Sitio } from "./dibujos.ts";

/** Lo que mide la raya de una flecha que va entre dos letras, en puntos: la de un eje es más larga. */
const LARGO = [7, 60] as const;
/** Lo que ocupa su punta. */
const PUNTA = [0.8, 8] as const;
const MEDIA_PUNTA = 1.5;

export const puedeSerFlecha = ({ x, fin, abajo, arriba }: Raya): boolean =>
  fin - x > LARGO[0] && fin - x < LARGO[1] && arriba - abajo < 1;

/** Hacia dónde señala lo que se pinta después de una raya, si es tan pequeño como una punta y está en uno de sus cabos. */
export function puntaDe({ x, fin, abajo }: Raya, { x: desde, y, ancho, alto }: Sitio): "→" | "←" | "" {
  // Las de un equilibrio son media punta; la esquina redonda de un recuadro, que tampoco está en medio, es más alta.
  const estaEnMedio = Math.abs(y + alto / 2 - abajo) < (alto < MEDIA_PUNTA ? 1 : 0.5);
  if (Math.max(ancho, alto) > PUNTA[1] || ancho < PUNTA[0] || !estaEnMedio) return "";
  const lejosDe = (cabo: number) => Math.abs(desde + ancho / 2 - cabo);
  if (Math.min(lejosDe(x), lejosDe(fin)) > PUNTA[1] / 2) return "";
  return lejosDe(fin) < lejosDe(x) ? "→" : "←";
}

/**
 * Las flechas de muchas reacciones de LaTeX están dibujadas, y sin ellas no se sabe qué da qué: «2 H2 + O2 → 2 H2O». Se
 * escriben las que van en un renglón con algo a cada lado.
 */
export function escribirFlechas<T extends Trozo>(
  trozos: readonly T[],
  dibujado: Dibujado,
): readonly [readonly T[], Dibujado] {
  const escritas = new Set<Raya>();
  const detrasDe = new Map<T, T>();
  for (const [raya, punta] of dibujado.flechas) {
    const vecino = escritas.has(raya) ? undefined : vecinoDe(raya, trozos);
    if (!vecino) continue;
    const { x, fin, abajo } = raya;
    // Las de un equilibrio son dos, una encima de otra.
    const otra = [...dibujado.flechas.keys()].find(
      (una) => una !== raya && Math.abs(una.x - x) < 3 && Math.abs(una.abajo - abajo) < 4,
    );
    for (const una of [raya, otra]) if (una) escritas.add(una);
    // Entre él y la flecha pueden ir su exponente y su subíndice.
    const siguen = trozos.slice(trozos.indexOf(vecino));
    const hasta = siguen.findIndex(({ transform: [, , , , suX = 0, y = 0] }) => {
      return suX > x || Math.abs(y - vecino.transform[5]!) > 0.6 * vecino.transform[3]!;
    });
    const ultimo = siguen.at(hasta === -1 ? -1 : hasta - 1)!;
    const transform = vecino.transform.with(4, x);
    detrasDe.set(ultimo, { ...vecino, str: otra ? "⇌" : punta, width: fin - x, transform });
  }
  if (escritas.size === 0) return [trozos, dibujado];
  return [
    trozos.flatMap((trozo) => {
      const flecha = detrasDe.get(trozo);
      return flecha ? [trozo, flecha] : [trozo];
    }),
    { ...dibujado, rayas: dibujado.rayas.filter((raya) => !escritas.has(raya)) },
  ];
}

/** Lo que una raya lleva delante, si también lleva algo detrás. Un exponente va más alto, y en letra más pequeña. */
function vecinoDe<T extends Trozo>({ x, fin, abajo }: Raya, trozos: readonly T[]): T | undefined {
  const enSuRenglon = trozos
    .filter(({ str, transform: [, , , tam = 0, , y = 0] }) => {
      return str.trim() !== "" && Math.abs(medioDeLetra({ y, tam }) - abajo) < 0.3 * tam;
    })
    .toSorted((una, otra) => otra.transform[3]! - una.transform[3]!);
  const buscar = (huecoDe: (desde: number, hasta: number) => number) =>
    enSuRenglon.find(({ width, transform: [, , , tam = 0, desde = 0] }) => {
      const hueco = huecoDe(desde, desde + width);
      return hueco > -0.3 * tam && hueco < 2 * tam;
    });
  return buscar((desde) => desde - fin) && buscar((_, hasta) => x - hasta);
}
