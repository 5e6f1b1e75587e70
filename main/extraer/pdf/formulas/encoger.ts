import type { Raya } from "../dibujos/trazados.ts";
import { PEQUENA, type Pieza } from "./pieza.ts";
import { FLECHA, INTEGRAL } from "./signosConExtremos.ts";
import { HUECO } from "./sitioDeExtremos.ts";

/**
 * Hay quien escribe los límites de una integral en negrita con «\\mbox», y salen tan grandes como lo que integra: van justo detrás
 * de ella, el de arriba encima del de abajo.
 */
export function encogerLimites(piezas: readonly Pieza[], rayas: readonly Raya[]): readonly Pieza[] {
  // El numerador y el denominador de «∫ 1/x dx» van igual, con su raya en medio.
  const seDividen = (una: Pieza, otra: Pieza) =>
    rayas.some(({ x, fin, abajo }) => x < una.fin && fin > una.x && abajo < una.y && abajo > otra.y);
  const sonLimites = ([integral, una, otra, detras]: readonly Pieza[]): boolean => {
    if (!detras || !INTEGRAL.test(integral!.texto) || una!.tam !== otra!.tam) return false;
    const [baja, sube] = [otra!, una!].map(({ y, tam }) => (y - detras.y) / tam) as [number, number];
    const vanDetras = [una!, otra!].every(({ x, tam }) => Math.abs(x - integral!.fin) < 0.5 * tam);
    const cabenAhi = detras.x > Math.max(una!.fin, otra!.fin) && sube > 0.4 && baja < -0.2 && baja > -0.8;
    return vanDetras && cabenAhi && !seDividen(una!, otra!);
  };
  const grandes = new Set(
    piezas.flatMap((_, i) => (sonLimites(piezas.slice(i, i + 4)) ? piezas.slice(i + 1, i + 3) : [])),
  );
  return piezas.map((pieza) => (grandes.has(pieza) ? { ...pieza, tam: 0.7 * pieza.tam } : pieza));
}

/** Una flecha que se alarga no encoge en un extremo, y sus letras sí: «F(q)|_(q⟶0)». */
export const encogerFlechas = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.map((pieza, i) => {
    const { texto, x, fin, y, tam } = pieza;
    const [antes, detras] = [piezas[i - 1], piezas[i + 1]];
    if (!antes || !detras || !FLECHA.test(texto)) return pieza;
    const estanEnSuRenglon = [antes, detras].every(
      (otra) => otra.tam < PEQUENA * tam && Math.abs(otra.y - y) < 0.05 * tam,
    );
    const vanPegadas = x - antes.fin < HUECO * tam && detras.x - fin < HUECO * tam;
    return estanEnSuRenglon && vanPegadas ? { ...pieza, tam: detras.tam } : pieza;
  });
