import { altoDe, loQueOcupan, medioDe, type Pieza } from "./pieza.ts";

/** En dos trozos, con tantas letras en el primero; en uno si no hay por dónde. */
export function partir(pieza: Pieza, x: number, cuantas: number): Pieza[] {
  const letras = Array.from(pieza.texto.trimEnd());
  if (cuantas < 1 || cuantas >= letras.length) return [pieza];
  return [
    { ...pieza, texto: letras.slice(0, cuantas).join(""), fin: x },
    { ...pieza, texto: letras.slice(cuantas).join(""), x },
  ];
}

/** Con las que van seguidas a ellas, a un lado y al otro, a la misma altura. */
export function crecer(semillas: readonly Pieza[], posibles: readonly Pieza[], seguidas: number): readonly Pieza[] {
  const suyas = new Set(semillas);
  for (const una of suyas) {
    for (const otra of posibles) {
      const tam = Math.max(una.tam, otra.tam);
      const hueco = Math.max(una.x, otra.x) - Math.min(una.fin, otra.fin);
      // El exponente de un extremo, pegado a él, sube más en una página web.
      const sube = hueco < 0.1 * tam && otra.tam < una.tam ? 0.55 : 0.45;
      if (hueco < seguidas * tam && Math.abs(medioDe(una) - medioDe(otra)) < sube * tam) suyas.add(otra);
    }
  }
  return [...suyas];
}

/** Lo que ocupaban varias piezas lo ocupa una, en el sitio que tenía en la página la que manda. */
export function sustituir(
  piezas: readonly Pieza[],
  manda: Pieza,
  otras: readonly Pieza[],
  texto: string,
  vieja = manda,
): readonly Pieza[] {
  const fuera = new Set(otras);
  const todas = [manda, ...otras];
  const nueva: Pieza = {
    ...manda,
    texto,
    // La fuente de la que sólo se usa un «−» también dice ser de ancho fijo.
    fija: todas.every(({ fija }) => fija),
    ...loQueOcupan(todas),
    alto: {
      arriba: Math.max(...todas.map((una) => altoDe(una).arriba)),
      abajo: Math.min(...todas.map((una) => altoDe(una).abajo)),
    },
  };
  return piezas.flatMap((pieza) => (pieza === vieja ? [nueva] : fuera.has(pieza) ? [] : [pieza]));
}

/** Lo que va seguido, sin huecos más anchos que los que caben en una misma cosa. */
export function separar(piezas: readonly Pieza[], huecoDe: (pieza: Pieza) => number): Pieza[][] {
  const partes: Pieza[][] = [];
  let fin = -Infinity;
  for (const pieza of piezas) {
    if (pieza.x - fin > huecoDe(pieza)) partes.push([]);
    partes.at(-1)!.push(pieza);
    fin = Math.max(fin, pieza.fin);
  }
  return partes;
}
