import { PEQUENA, type Pieza } from "./pieza.ts";

const ERROR = /^\([−–-]?\d[\d.,]*\)$/;

/**
 * En una regresión, el error estándar de cada coeficiente va debajo de él, en pequeño y entre paréntesis. Se lee detrás:
 * «1,25 (0,42) + 0,63 (0,11) ln K».
 */
export function ponerErrores(piezas: readonly Pieza[]): readonly Pieza[] {
  const detrasDe = new Map<Pieza, string>();
  const fuera = new Set<Pieza>();
  for (const [i, abre] of piezas.entries()) {
    // El «(2)» de «f^(2)» va pegado a su letra.
    const esExponente = Math.abs(abre.x - (piezas[i - 1]?.fin ?? Infinity)) < 0.1 * abre.tam;
    if (esExponente || !abre.texto.startsWith("(")) continue;
    const hasta = piezas.findIndex((pieza, j) => j >= i && (pieza.texto.endsWith(")") || pieza.y !== abre.y));
    const suyas = piezas.slice(i, hasta + 1);
    const texto = suyas.map((pieza) => pieza.texto).join("");
    const coeficiente = ERROR.test(texto) ? encimaDe(abre, suyas.at(-1)!, piezas) : undefined;
    if (!coeficiente) continue;
    detrasDe.set(coeficiente, texto);
    for (const pieza of suyas) fuera.add(pieza);
  }
  if (fuera.size === 0) return piezas;
  return piezas.flatMap((pieza) => {
    const error = detrasDe.get(pieza);
    if (error) return [{ ...pieza, texto: `${pieza.texto.trimEnd()} ${error} ` }];
    return fuera.has(pieza) ? [] : [pieza];
  });
}

/** Las últimas cifras del número que está justo encima. */
const encimaDe = ({ x, y, tam }: Pieza, { fin }: Pieza, piezas: readonly Pieza[]): Pieza | undefined =>
  piezas.findLast(
    (pieza) =>
      /\d\s*$/.test(pieza.texto) &&
      tam < PEQUENA * pieza.tam &&
      pieza.y - y > 0.7 * pieza.tam &&
      pieza.y - y < 1.1 * pieza.tam &&
      pieza.fin > (x + fin) / 2 &&
      pieza.fin < fin + 0.2 * tam,
  );
