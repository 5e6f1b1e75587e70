import { useState } from "react";
import { usarBorrador } from "../../almacenes/index.ts";
import { claveDeLoCorregido, claveDePorPuntuar, type PreguntaCorregida } from "./loContestado.ts";

/**
 * En un examen se guarda: quien vuelve de mirar la teoría tiene que ver cuáles lleva hechas. Una suelta se practica otra vez
 * desde el principio, salvo la que se dejó con la solución delante y sin puntuar.
 */
export function usarLoCorregido(borrador: string, deUnExamen: boolean) {
  const clave = deUnExamen ? claveDeLoCorregido(borrador) : claveDePorPuntuar(borrador);
  const [guardada, guardar, olvidar] = usarBorrador<PreguntaCorregida | null>(clave, null);
  const [puntuada, ponerPuntuada] = useState<PreguntaCorregida | null>(null);
  if (deUnExamen) return [guardada, guardar, olvidar] as const;
  const poner = (nueva: PreguntaCorregida) => {
    ponerPuntuada(nueva.puntuada ? nueva : null);
    if (nueva.puntuada) olvidar();
    else guardar(nueva);
  };
  const quitar = () => {
    ponerPuntuada(null);
    olvidar();
  };
  return [puntuada ?? guardada, poner, quitar] as const;
}
