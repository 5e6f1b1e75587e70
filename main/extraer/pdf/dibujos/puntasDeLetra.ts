import type { Contenido } from "../giro.ts";
import type { Dibujado } from "./dibujos.ts";
import type { TrozoConLetra } from "../trozo.ts";
import type { Raya } from "./trazados.ts";

/** Las puntas son los signos de una letra que las tiene giradas: una vuelta entera son 128. */
const DE_PUNTAS = /\+XY[AB]TIP/;
const PUNTAS: Readonly<Record<string, string>> = { "/": "→", "\u000f": "↓", O: "↑", o: "←" };

/** Lo que se separan la punta de una flecha y el cabo de su raya, en puntos. */
const HOLGURA = 0.5;

/** Sin ellas. Hasta que cada signo tiene el suyo han de estar, que se cuentan. */
export const sinPuntasDeLetra = <T extends TrozoConLetra>(
  trozos: readonly T[],
  nombreDe: (letra: string) => string,
): readonly T[] => trozos.filter(({ fontName }) => !DE_PUNTAS.test(nombreDe(fontName)));

/** Algunos diagramas pintan sólo la raya de cada flecha, y le escriben la punta. */
export function ponerPuntasDeLetra(
  items: Contenido,
  dibujado: Dibujado,
  nombreDe: (letra: string) => string,
): Dibujado {
  const puntas = items.flatMap((trozo) => ("str" in trozo && DE_PUNTAS.test(nombreDe(trozo.fontName)) ? [trozo] : []));
  if (puntas.length === 0) return dibujado;
  const flechas = new Map(dibujado.flechas);
  for (const trozo of puntas) {
    const [x = 0, y = 0] = (trozo.transform as readonly number[]).slice(4);
    const punta = PUNTAS[trozo.str];
    const raya = punta && dibujado.rayas.find((una) => acabaEn(una, punta, x, y));
    if (raya) flechas.set(raya, punta);
  }
  return { ...dibujado, flechas };
}

function acabaEn({ x, fin, abajo, arriba }: Raya, punta: string, suX: number, suY: number): boolean {
  const cabo = [punta === "→" ? fin : x, punta === "↑" ? arriba : abajo] as const;
  return Math.abs(cabo[0] - suX) < HOLGURA && Math.abs(cabo[1] - suY) < HOLGURA;
}
