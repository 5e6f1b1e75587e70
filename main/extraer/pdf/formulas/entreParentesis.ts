import type { Raya } from "../dibujos/trazados.ts";

interface Escrito extends Raya {
  readonly texto: string;
  readonly y: number;
  readonly tam: number;
}

const ABRE = /^[([{]$/;
const CIERRA = /^[)\]}]$/;

const BARRA = /^[|∣‖]$/;

/** Lo que ocupa cada pareja de paréntesis altos con lo que llevan dentro, de la más ancha a la más estrecha. */
function parejasAltas<T extends Escrito>(signos: readonly T[]): readonly T[] {
  const altos = signos.filter(({ arriba, abajo, tam }) => arriba - abajo > 1.5 * tam).toSorted((a, b) => a.x - b.x);
  const cierran = altos.filter(({ texto }) => CIERRA.test(texto));
  const barras = altos.filter(({ texto }) => BARRA.test(texto));
  const cerradas = new Set<Raya>();
  const parejas = altos.flatMap((abre) => {
    const vaDetras = (otro: Raya) =>
      otro.x > abre.x && Math.abs(otro.abajo - abre.abajo) + Math.abs(otro.arriba - abre.arriba) < 1;
    // Las de un determinante son iguales, y la que cierra uno no abre otro.
    const esBarra = BARRA.test(abre.texto) && !cerradas.has(abre);
    const cierra = ABRE.test(abre.texto) ? cierran.find(vaDetras) : esBarra ? barras.find(vaDetras) : undefined;
    if (cierra && esBarra) cerradas.add(cierra);
    return cierra ? [{ ...abre, fin: cierra.fin }] : [];
  });
  return parejas.toSorted((una, otra) => otra.fin - otra.x - (una.fin - una.x));
}

/** Lo que ocupa, con lo que encierra, cada paréntesis alto que tiene pareja. */
export function loQueEncierra<T extends Escrito>(signos: readonly T[]): ReadonlyMap<T, Raya> {
  const parejas = parejasAltas(signos);
  return new Map(
    signos.flatMap((signo) => {
      const suya = parejas.find(
        ({ x, fin, abajo, arriba }) =>
          (x === signo.x || fin === signo.fin) && Math.abs(abajo - signo.abajo) + Math.abs(arriba - signo.arriba) < 1,
      );
      return suya ? [[signo, suya] as const] : [];
    }),
  );
}

/** Lo más que separa dos columnas de un sistema, en letras. */
const ENTRE_COLUMNAS = 2.5;

/** La llave de un sistema o de una función a trozos no se cierra: lleva dentro lo que la sigue, hasta donde acaba la fórmula. */
function sistemas<T extends Escrito>(signos: readonly T[], parejas: readonly T[]): readonly T[] {
  const solas = signos.filter(
    ({ texto, x, arriba, abajo, tam }) =>
      texto === "{" && arriba - abajo > 1.5 * tam && !parejas.some((una) => una.x === x && una.arriba === arriba),
  );
  return solas.map((llave) => {
    const suyos = signos.filter(({ x, y }) => x > llave.x && y > llave.abajo && y < llave.arriba);
    const fin = suyos
      .toSorted((a, b) => a.x - b.x)
      .reduce(
        (hasta, { x, fin: suFin, tam }) => (x < hasta + ENTRE_COLUMNAS * tam ? Math.max(hasta, suFin) : hasta),
        llave.fin,
      );
    return { ...llave, fin };
  });
}

/** La más ancha de las que llevan dentro cada signo, o lo abren o lo cierran. */
export function parejaDeCadaSigno<T extends Escrito>(signos: readonly T[]): ReadonlyMap<T, T | undefined> {
  const cerradas = parejasAltas(signos);
  const parejas = [...cerradas, ...sistemas(signos, cerradas)];
  return new Map(
    signos.map((signo) => {
      const { x, fin, y } = signo;
      return [signo, parejas.find((una) => una.x <= x && fin <= una.fin && una.abajo < y && y < una.arriba)];
    }),
  );
}
