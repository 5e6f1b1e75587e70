import type { Trozo } from "../trozo.ts";

/** Unas palabras seguidas, con sus exponentes, y en qué capa se pintan. */
interface Escrito<T> {
  readonly trozos: T[];
  readonly capa: number;
  readonly x: number;
  fin: number;
  readonly y: number;
  readonly tam: number;
}

/** Con menos renglones, puede ser casualidad. */
const BASTANTES = 5;
const PARTE_DE_LA_PAGINA = 0.3;

/**
 * Hay impresos que se pintan por capas: los números de sus apartados, lo que se pide en cada uno, los puntos y, encima de todo,
 * las cantidades. Se leen por renglones, o no se sabe de qué es cada cantidad.
 */
export function juntarCapas<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const renglones = enRenglones(escritosDe(trozos.flatMap(partirPorLosPuntos)));
  return vanPorCapas(renglones) ? renglones.flat().flatMap((escrito) => escrito.trozos) : trozos;
}

/** «DNI: …… Fecha: ……», escrito de una vez, lleva una cantidad encima de cada hueco. */
const TRAS_LOS_PUNTOS = /(?<=(?:[.…] ?){6}|_{4} ?)(?=[^.…_ ])/u;
/** Lo que ocupan un punto y un espacio, en letras de las demás. */
const ANCHO_DE_PUNTO = 0.5;

function partirPorLosPuntos<T extends Trozo>(trozo: T): readonly T[] {
  const partes = trozo.str.split(TRAS_LOS_PUNTOS);
  if (partes.length === 1) return [trozo];
  const medir = (texto: string) => texto.length - (1 - ANCHO_DE_PUNTO) * (texto.match(/[. ]/g)?.length ?? 0);
  const letra = trozo.width / medir(trozo.str);
  let [x = 0] = trozo.transform.slice(4);
  return partes.map((str) => {
    const parte = { ...trozo, str, width: letra * medir(str), transform: trozo.transform.with(4, x) };
    x += parte.width;
    return parte;
  });
}

function escritosDe<T extends Trozo>(trozos: readonly T[]): readonly Escrito<T>[] {
  const escritos: Escrito<T>[] = [];
  let capa = 0;
  for (const trozo of trozos) {
    const { str, transform, width } = trozo;
    if (!str.trim()) continue;
    const [, , c = 0, d = 0, x = 0, y = 0] = transform;
    const tam = Math.hypot(c, d);
    const anterior = escritos.at(-1);
    if (anterior && y > anterior.y + 2 * Math.max(tam, anterior.tam)) capa += 1;
    const hueco = x - (anterior?.fin ?? 0);
    const sigue =
      anterior?.capa === capa &&
      Math.abs(y - anterior.y) < 0.6 * anterior.tam &&
      Math.abs(hueco) < anterior.tam &&
      !TRAS_LOS_PUNTOS.test(anterior.trozos.at(-1)!.str + str);
    if (sigue) {
      anterior.trozos.push(trozo);
      anterior.fin = Math.max(anterior.fin, x + width);
    } else escritos.push({ trozos: [trozo], capa, x, fin: x + width, y, tam });
  }
  return escritos;
}

function enRenglones<T>(escritos: readonly Escrito<T>[]): readonly (readonly Escrito<T>[])[] {
  const renglones: Escrito<T>[][] = [];
  for (const escrito of escritos.toSorted((uno, otro) => otro.y - uno.y)) {
    const suyo = renglones.at(-1);
    if (suyo && suyo[0]!.y - escrito.y < 0.3 * escrito.tam) suyo.push(escrito);
    else renglones.push([escrito]);
  }
  return renglones.map((renglon) => renglon.toSorted((uno, otro) => uno.x - otro.x));
}

/** Lo que una capa tiene justo a su derecha, de otra: dónde acaba cada trozo de la primera y dónde empieza el de la segunda. */
interface Vecinas {
  readonly finales: number[];
  readonly empiezos: number[];
}

function vanPorCapas(renglones: readonly (readonly Escrito<unknown>[])[]): boolean {
  const vecinas = new Map<string, Vecinas>();
  for (const renglon of renglones) {
    for (const [i, { capa, x }] of renglon.slice(1).entries()) {
      const anterior = renglon[i]!;
      if (anterior.capa === capa) continue;
      const cuales = `${anterior.capa} ${capa}`;
      const suyas = vecinas.get(cuales) ?? { finales: [], empiezos: [] };
      suyas.finales.push(anterior.fin);
      suyas.empiezos.push(x);
      vecinas.set(cuales, suyas);
    }
  }
  const bastantes = Math.max(BASTANTES, PARTE_DE_LA_PAGINA * renglones.length);
  return [...vecinas.values()].some((suyas) => suyas.finales.length >= bastantes && !dejanPasillo(suyas));
}

/** Entre dos columnas queda un pasillo, aunque algún renglón se salga; entre dos capas, no: cada uno acaba donde le toca. */
function dejanPasillo({ finales, empiezos }: Vecinas): boolean {
  const enOrden = (unos: readonly number[]) => unos.toSorted((uno, otro) => uno - otro);
  const seSalen = Math.floor(finales.length / 5);
  return enOrden(finales).at(-1 - seSalen)! <= enOrden(empiezos)[seSalen]!;
}
