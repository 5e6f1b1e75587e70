import type { TrozoConLetra } from "../trozo.ts";

/** Las de cada forma, con ninguna raya en medio, con una y con dos: «⇸» es una función parcial, y «↦» no. */
const CRUZADAS: Readonly<Record<string, string>> = { "→": "→⇸⇻", "→→": "↠⤀⤁", "↣": "↣⤔⤕", "↣→": "⤖⤗⤘" };

/** La raya con que TeX empieza una «↦», que no ocupa nada. */
const esRaya = ({ str, width, transform }: TrozoConLetra): boolean =>
  /^[7↦]$/.test(str) && width <= 0.01 * transform[3]!;

const esFlecha = ({ str }: TrozoConLetra): boolean => /^[→↣]\s*$/.test(str);

/** Las que una letra no trae se pintan con varias, casi una encima de otra, y con la raya de «↦» en medio. */
export function cruzarFlechas<T extends TrozoConLetra>(trozos: readonly T[]): readonly T[] {
  const cruzados = [...trozos];
  const escritos = trozos.flatMap((trozo, i) => (trozo.str.trim() ? [{ trozo, i }] : []));
  for (const [n, { trozo: flecha, i }] of escritos.entries()) {
    if (!esFlecha(flecha)) continue;
    const [tam, x, y] = flecha.transform.slice(3) as [number, number, number];
    const corrida = ({ transform }: T) => (transform[5] === y ? (transform[4]! - x) / tam : NaN);
    let desde = n;
    while (desde > 0 && esRaya(escritos[desde - 1]!.trozo) && corrida(escritos[desde - 1]!.trozo) > 0.15) desde -= 1;
    const rayas = escritos.slice(desde, n);
    const otra = escritos[n + 1];
    const lleva = otra && otra.trozo.str.startsWith("→") && corrida(otra.trozo) > 0.1 && corrida(otra.trozo) < 0.4;
    const forma = flecha.str.trim() + (lleva ? "→" : "");
    const signo = CRUZADAS[forma]![rayas.length];
    if (!signo || signo === flecha.str.trim()) continue;
    for (const raya of rayas) cruzados[raya.i] = { ...raya.trozo, str: "" };
    const fin = lleva ? otra.trozo.transform[4]! + otra.trozo.width : x + flecha.width;
    cruzados[i] = { ...flecha, str: flecha.str.replace(/^./u, signo), width: fin - x };
    if (lleva) cruzados[otra.i] = { ...otra.trozo, str: otra.trozo.str.slice(1), width: 0 };
  }
  return cruzados;
}
