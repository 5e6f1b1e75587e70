import type { Raya } from "../dibujos/trazados.ts";

export const estaTumbada = ({ x, fin, abajo, arriba }: Raya): boolean => fin - x > arriba - abajo;

/** Una página web pinta la raya de una fila celda a celda, y cada trozo toca al siguiente o a la de pie que los separa. */
export const esDeFila = (raya: Raya, tumbadas: readonly Raya[], dePie: readonly Raya[]): boolean =>
  tumbadas.some((otra) => {
    if (otra === raya || Math.abs(otra.abajo - raya.abajo) > 0.1) return false;
    const [izquierda, derecha] = otra.x < raya.x ? [otra, raya] : [raya, otra];
    const hueco = Math.abs(derecha.x - izquierda.fin);
    const losSepara = ({ x, fin, abajo, arriba }: Raya) =>
      Math.abs(x - izquierda.fin) < 0.1 &&
      Math.abs(fin - derecha.x) < 0.1 &&
      abajo < raya.arriba &&
      arriba > raya.abajo;
    return hueco < 0.1 || (hueco < 1.5 && dePie.some(losSepara));
  });
