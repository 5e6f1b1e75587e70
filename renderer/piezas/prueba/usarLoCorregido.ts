import { useState } from "react";
import { usarBorrador } from "../../almacenes/index.ts";
import { claveDeLoCorregido, type PreguntaCorregida } from "./loContestado.ts";

/**
 * En un examen se guarda: quien vuelve de mirar la teoría tiene que ver cuáles lleva hechas. Una suelta se practica otra vez
 * desde el principio.
 */
export function usarLoCorregido(borrador: string, seGuarda: boolean) {
  const [suelta, ponerSuelta] = useState<PreguntaCorregida | null>(null);
  const [guardada, guardar, olvidar] = usarBorrador<PreguntaCorregida | null>(claveDeLoCorregido(borrador), null);
  return seGuarda ? ([guardada, guardar, olvidar] as const) : ([suelta, ponerSuelta, () => ponerSuelta(null)] as const);
}
