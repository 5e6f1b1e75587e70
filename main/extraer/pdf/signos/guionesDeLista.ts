import type { TrozoConLetra } from "../trozo.ts";

function anteriorA(trozos: readonly TrozoConLetra[], i: number): TrozoConLetra | undefined {
  let j = i - 1;
  while (trozos[j]?.str.trim() === "") j -= 1;
  return trozos[j];
}

export const empiezaRenglon = (trozos: readonly TrozoConLetra[], i: number): boolean =>
  anteriorA(trozos, i)?.transform[5] !== trozos[i]!.transform[5];

/** Lo que hay detrás del que empieza un punto, y no una fórmula: «− Retain count», «− what it does», «− PNG (default)». */
const EMPIEZA_UNA_FRASE =
  /^(?:\p{Lu}\p{Ll}{2}|\p{Lu}{2,}(?:[ ,:]|$)|[\p{L}-]{2,} \p{L}{2,}[ ,]|\d+ \p{L}{4,} |[\p{L}-]+(?: [\p{L}-]+){2})/u;
/** En letras; más allá hay otra celda. */
const [HUECO_DE_PUNTO, HUECO_DE_CELDA] = [0.35, 2.5];
const MUCHOS_TROZOS = 6;

/** Las palabras de una frase no se apartan tanto: en una tabla, el signo que va solo es su primera celda. */
const HUECO_ENTRE_CELDAS = 0.9;
const sonCeldas = (trozos: readonly TrozoConLetra[]): boolean =>
  trozos.some(({ transform: [, , , tam = 0, x = 0] }, i) => {
    const anterior = trozos[i - 1];
    return anterior && x - anterior.transform[4]! - (anterior.width ?? 0) > HUECO_ENTRE_CELDAS * tam;
  });

/** El signo menos con el que LaTeX empieza los puntos de una lista dentro de otra, más lejos que el de una resta. */
export function esGuionDeLista(trozos: readonly TrozoConLetra[], i: number): boolean {
  const { str, width, transform } = trozos[i]!;
  if (str.trim() !== "−") return false;
  const [tam, x, y] = transform.slice(3) as [number, number, number];
  const texto = trozos.slice(i + 1, i + MUCHOS_TROZOS).filter((otro) => otro.str.trim() && otro.transform[5] === y);
  const anterior = anteriorA(trozos, i);
  const vaDebajo = !anterior || Math.abs(anterior.transform[5]! - y) > 0.9 * tam || anterior.transform[4]! > x;
  const hueco = ((texto[0]?.transform[4] ?? 0) - x - (width ?? 0)) / tam;
  const esSuyo = hueco > HUECO_DE_PUNTO && hueco < HUECO_DE_CELDA;
  return vaDebajo && esSuyo && !sonCeldas(texto) && EMPIEZA_UNA_FRASE.test(texto.map((otro) => otro.str).join(" "));
}
