import { formatearFechaCorta, horaDelReloj, hoy, leerMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";

/** «05/03, 18:40», en la hora de aquí. */
export function momentoCorto(marca: string): string {
  const momento = leerMarcaDeTiempo(marca);
  if (!momento) return marca;
  return `${formatearFechaCorta(hoy(momento)).slice(0, 5)}, ${horaDelReloj(momento)}`;
}
