import type { Raya } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "./lineas.ts";

/** Lo que se separan dos rayas que se tocan. */
const HOLGURA = 2;

/** En un recuadro con varias filas y una sola columna, la raya que cruza de lado a lado separa dos párrafos. */
export function cortarPorRayas(lineas: readonly LineaDePdf[], rayas: readonly Raya[]): readonly LineaDePdf[] {
  const dePie = rayas.filter(({ x, fin, arriba, abajo }) => arriba - abajo > 4 * HOLGURA && fin - x < HOLGURA);
  const acabaEnOtra = (lado: number, { abajo }: Raya) =>
    dePie.some((otra) => {
      const laToca = otra.abajo < abajo + HOLGURA && otra.arriba > abajo - HOLGURA;
      return laToca && Math.abs(otra.x - lado) < HOLGURA;
    });
  const deRecuadro = rayas.filter(
    (raya) => raya.fin - raya.x > 10 * HOLGURA && acabaEnOtra(raya.x, raya) && acabaEnOtra(raya.fin, raya),
  );
  return lineas.map((linea, i) => {
    const siguiente = lineas[i + 1];
    if (!siguiente || siguiente.y >= linea.y) return linea;
    const laCruza = deRecuadro.some(
      ({ x, fin, arriba, abajo }) =>
        x < Math.min(linea.x, siguiente.x) &&
        fin > Math.max(linea.fin, siguiente.fin) &&
        arriba < linea.y &&
        abajo > siguiente.y + 0.6 * siguiente.tam,
    );
    return laCruza ? { ...linea, esDeIndice: true } : linea;
  });
}
