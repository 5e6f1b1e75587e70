import type { Trozo } from "../trozo.ts";
import type { Raya, Sitio } from "./trazados.ts";

interface Pentagrama extends Raya {
  /** Lo que hay de una de sus rayas a la siguiente. */
  readonly salto: number;
}

const RAYAS = 5;
const SALTO = [1.5, 15] as const;
/** Lo que ocupan una clave y una nota. */
const LARGO = 50;

/** Cinco rayas iguales a la misma distancia, ni una más: las de un cuaderno o una cuadrícula siguen. */
function pentagramasDe(rayas: readonly Raya[]): readonly Pentagrama[] {
  const tumbadas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x > LARGO && arriba - abajo < SALTO[0]);
  const iguales = Map.groupBy(tumbadas, ({ x, fin }) => `${Math.round(x)} ${Math.round(fin)}`);
  return [...iguales.values()].flatMap((suyas) => {
    const series: Pentagrama[][] = [];
    for (const raya of suyas.toSorted((una, otra) => una.abajo - otra.abajo)) {
      const serie = series.at(-1);
      const salto = raya.abajo - (serie?.at(-1)?.abajo ?? -Infinity);
      if (serie && salto < 0.1) continue; // pintada dos veces
      const sigue = serie && (serie.length === 1 ? salto < SALTO[1] : Math.abs(salto - serie[1]!.salto) < 0.1 * salto);
      if (sigue) serie.push({ ...raya, salto });
      else series.push([{ ...raya, salto }]);
    }
    return series.flatMap((serie) => {
      if (serie.length !== RAYAS) return [];
      const { salto, arriba } = serie.at(-1)!;
      return salto > SALTO[0] ? [{ ...serie[0]!, arriba, salto }] : [];
    });
  });
}

/** Una letra del texto de una tabla cabe entre dos rayas; la clave y las notas, no. */
const estaEscritaEn = ({ transform }: Trozo, { x, fin, abajo, arriba, salto }: Pentagrama): boolean => {
  const [, , , tam, desde, y] = transform as [number, number, number, number, number, number];
  return tam > 1.2 * salto && desde > x - tam && desde < fin && y > abajo - 1.2 * salto && y < arriba + 1.2 * salto;
};

/** Una palabra entre dos rayas es la de una tabla de letra muy pequeña, aunque la de al lado las pise. */
const esDeUnaCelda = ({ str, transform }: Trozo, { x, fin, abajo, arriba, salto }: Pentagrama): boolean =>
  /\p{L}{3}/u.test(str) &&
  transform[3]! < 1.2 * salto &&
  transform[4]! > x &&
  transform[4]! < fin &&
  transform[5]! > abajo &&
  transform[5]! < arriba;

/** Las notas, las claves y los compases llegan como letras cualesquiera, «G G H», que parecen acordes: ninguna se lee. */
export function quitarNotas<T extends Trozo & { readonly fontName: string }>(
  trozos: readonly T[],
  rayas: readonly Raya[],
): readonly T[] {
  const pentagramas = pentagramasDe(rayas);
  if (pentagramas.length === 0) return trozos;
  const escritos = trozos.filter(({ str }) => str.trim());
  const deNotas = [...Map.groupBy(escritos, ({ fontName }) => fontName)].flatMap(([letra, suyos]) => {
    const dentro = suyos.filter((trozo) => pentagramas.some((uno) => estaEscritaEn(trozo, uno)));
    return dentro.length > suyos.length / 2 && !suyos.some(({ str }) => /\p{L}{3}/u.test(str)) ? [letra] : [];
  });
  return trozos.filter(({ fontName }) => !deNotas.includes(fontName));
}

/** Entre dos pentagramas de una partitura caben los acordes y la letra, que va a trozos, pero no una frase entera. */
const ENTRE_PENTAGRAMAS = 5;
const FRASE = /(?<!\p{L})(?:\p{L}{2,} ){3}/u;

/** Lo que ocupa cada partitura, con los acordes de encima y la letra de debajo. Sin ninguna nota sería una tabla. */
export function partiturasDe(
  rayas: readonly Raya[],
  trozos: readonly Trozo[],
  letras: readonly Trozo[],
): readonly Sitio[] {
  const escritos = pentagramasDe(rayas).filter(
    (uno) =>
      letras.some((letra) => letra.str.trim() !== "" && estaEscritaEn(letra, uno)) &&
      !trozos.some((trozo) => esDeUnaCelda(trozo, uno)),
  );
  const frases = trozos.flatMap(({ str, transform }) => (FRASE.test(str) ? [transform[5]!] : []));
  const partituras: (Raya & { readonly alto: number })[] = [];
  for (const { x, fin, abajo, arriba } of escritos.toSorted((una, otra) => una.abajo - otra.abajo)) {
    const ultima = partituras.at(-1);
    const alto = arriba - abajo;
    const esOtra = frases.some((y) => y > (ultima?.arriba ?? 0) && y < abajo);
    if (ultima && !esOtra && abajo - ultima.arriba < ENTRE_PENTAGRAMAS * alto) {
      partituras[partituras.length - 1] = {
        x: Math.min(x, ultima.x),
        fin: Math.max(fin, ultima.fin),
        abajo: ultima.abajo,
        arriba: Math.max(arriba, ultima.arriba),
        alto,
      };
    } else partituras.push({ x, fin, abajo, arriba, alto });
  }
  return partituras.map(({ x, fin, abajo, arriba, alto }) => {
    // Lo que va pegado a ella también puede ser el párrafo que sigue.
    const [desde, hasta] = [abajo - alto, arriba + alto].map((borde, i) => {
      const [pie, techo] = i === 0 ? [borde - alto / 2, abajo] : [arriba, borde];
      return frases.some((y) => y > pie && y < techo) ? [abajo, arriba][i]! : borde;
    }) as [number, number];
    return { x, y: desde, ancho: fin - x, alto: hasta - desde };
  });
}
