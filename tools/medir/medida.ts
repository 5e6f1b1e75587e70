/** Una cifra y con qué se compara. Cada fichero de esta carpeta exporta `medir`, que las va dando. */
export interface Medida {
  readonly que: string;
  readonly valor: number;
  /** Lo mismo hecho de la forma más simple posible, medido justo antes o justo después. */
  readonly referencia: number;
  readonly unidad: "ms" | "por segundo" | "MB" | "kB";
}

export const mediana = (cifras: readonly number[]): number => cifras.toSorted((a, b) => a - b)[cifras.length >> 1]!;

const VECES = 9;

/** Lo que tarda en milisegundos, repetido: una sola vez diría lo ocupado que estaba el ordenador. */
export function cronometrarVarias(hacer: () => unknown): number {
  const tiempos = Array.from({ length: VECES }, () => {
    const empezo = performance.now();
    hacer();
    return performance.now() - empezo;
  });
  return mediana(tiempos);
}
