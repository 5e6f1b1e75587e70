import { tinteDe, VIVO } from "./tinte.ts";

/** Cómo se llama cada color, y entre qué grados del círculo está. */
const COLORES: readonly (readonly [nombres: string, desde: number, hasta: number])[] = [
  ["roj[oa]s?|vermell|red", -20, 20],
  ["naranja|taronja|orange", 15, 45],
  ["amarill[oa]s?|groc|yellow", 40, 70],
  ["verdes?|verd|green", 65, 170],
  ["azul(?:es)?|celeste|blau|blue", 165, 260],
  ["morad[oa]s?|violeta|lila|purple", 255, 310],
  ["rosa|fucsia|pink", 290, 345],
];

/** En grados: el rojo es el cero, y el verde, el 120. */
function tonoDe([rojo = 0, verde = 0, azul = 0]: readonly number[]): number {
  const tinte = tinteDe([rojo, verde, azul]);
  if (rojo >= verde && rojo >= azul) return (60 * (verde - azul)) / tinte;
  return verde >= azul ? 120 + (60 * (azul - rojo)) / tinte : 240 + (60 * (rojo - verde)) / tinte;
}

/**
 * «Las palabras en rojo son verbos»: si el documento habla de un color, lo escrito en él dice algo. De los demás, quien los
 * usa de adorno no dice nada.
 */
export function coloresDeQueHabla(
  texto: string,
  hablaDe = (color: string) => new RegExp(String.raw`(?<!\p{L})${color}(?!\p{L})`, "iu"),
): (canales: readonly number[]) => boolean {
  const suyos = COLORES.filter(([nombres]) => hablaDe(`(?:en|in|color|amb) (?:${nombres})`).test(texto));
  return (canales) => {
    if (suyos.length === 0 || tinteDe(canales) <= VIVO) return false;
    const tono = tonoDe(canales);
    return suyos.some(([, desde, hasta]) => [tono, tono - 360].some((uno) => uno >= desde && uno <= hasta));
  };
}
