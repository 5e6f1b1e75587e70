import { formatearFechaCorta, hoy, leerMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";

/** «05/03, 18:40», en la hora de aquí. */
export function momentoCorto(marca: string): string {
  const momento = leerMarcaDeTiempo(marca);
  if (!momento) return marca;
  const hora = momento.toLocaleTimeString("es", { hour: "2-digit", minute: "2-digit" });
  return `${formatearFechaCorta(hoy(momento)).slice(0, 5)}, ${hora}`;
}
