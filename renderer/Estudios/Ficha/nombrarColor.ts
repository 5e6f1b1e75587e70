/** Dónde empieza cada color en la rueda, en grados. Lo que pasa del último vuelve al magenta. */
const TONOS = [
  [0, "Tierra"],
  [28, "Ámbar"],
  [60, "Verde"],
  [130, "Verde azulado"],
  [180, "Azul claro"],
  [210, "Azul"],
  [250, "Violeta"],
  [310, "Magenta"],
] as const;

/**
 * El nombre de un color escrito «#rrggbb». Se saca del propio color porque cada paleta reparte los suyos en un orden
 * distinto: el tercero es ámbar en una y rosa en otra.
 */
export function nombrarColor(color: string): string {
  const [rojo = 0, verde = 0, azul = 0] = [1, 3, 5].map((sitio) => Number.parseInt(color.slice(sitio, sitio + 2), 16));
  const mayor = Math.max(rojo, verde, azul);
  const margen = mayor - Math.min(rojo, verde, azul) || 1;
  const giro =
    mayor === rojo
      ? (verde - azul) / margen
      : mayor === verde
        ? 2 + (azul - rojo) / margen
        : 4 + (rojo - verde) / margen;
  const grados = (giro * 60 + 360) % 360;
  return TONOS.findLast(([desde]) => grados >= desde)![1];
}
