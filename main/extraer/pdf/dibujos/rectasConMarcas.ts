import type { Raya } from "./trazados.ts";

const LARGO_DE_MARCA = [2, 16] as const;

/** Con menos, unas rayas cortas no gradúan nada. */
export const MARCAS = 3;

/** Las rectas tumbadas y largas, cada una con las rayas cortas de pie que la cruzan o salen de ella. */
export function rectasConMarcas(
  rayas: readonly Raya[],
  largo: number,
): readonly (readonly [recta: Raya, marcas: readonly Raya[]])[] {
  const cortas = rayas.filter(({ x, fin, abajo, arriba }) => {
    const alto = arriba - abajo;
    return fin - x < 1.5 && alto > LARGO_DE_MARCA[0] && alto < LARGO_DE_MARCA[1];
  });
  if (cortas.length < MARCAS) return [];
  return rayas
    .filter(({ x, fin, abajo, arriba }) => fin - x > largo && arriba - abajo < 2)
    .map((recta) => [
      recta,
      cortas.filter(
        ({ x, fin, abajo, arriba }) =>
          x > recta.x - 1 && fin < recta.fin + 1 && abajo < recta.arriba + 1 && arriba > recta.abajo - 1,
      ),
    ]);
}
