import type { ResultadoDeJuego } from "../../comun/juegos/claves.ts";

export const porAciertos = (aciertos: number, total: number): ResultadoDeJuego =>
  aciertos === total ? "bien" : aciertos === 0 ? "mal" : "a_medias";

/** `tiene`: «Este juego tiene». Nada, si salen las que se han pedido. */
export function avisoDePocas(tiene: string, pedidas: number, salen: number): string | null {
  if (salen >= pedidas) return null;
  return salen === 1
    ? `${tiene} una pregunta distinta: sale ésa, no ${pedidas}.`
    : `${tiene} ${salen} preguntas distintas: salen las ${salen}, no ${pedidas}.`;
}
