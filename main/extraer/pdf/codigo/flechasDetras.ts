import { type Trozo, yDe } from "../trozo.ts";

const ES_SU_FLECHA = /^(?:↪→?|→)$/;

/**
 * Del renglón de un programa que ocupa varios, LaTeX puede pintar primero lo que baja y después todas las flechas que lo dicen.
 * Cada una va con lo suyo.
 */
export function subirFlechas<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  if (!trozos.some(({ str }) => str.trim().startsWith("↪"))) return trozos;
  const puestos: T[] = [];
  for (const trozo of trozos) {
    const [flecha, anterior] = [trozo.str.trim(), puestos.findLast(({ str }) => str.trim())];
    const vaDetras = ES_SU_FLECHA.test(flecha) && anterior && yDe(anterior) < yDe(trozo) - 1;
    const suyo = vaDetras
      ? puestos.findLastIndex((otro) => otro.str.trim() && Math.abs(yDe(otro) - yDe(trozo)) < 1)
      : -1;
    if (suyo === -1) puestos.push(trozo);
    else puestos.splice(suyo + 1, 0, trozo);
  }
  return puestos;
}
