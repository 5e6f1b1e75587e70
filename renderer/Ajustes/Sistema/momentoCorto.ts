import { leerMarcaDeTiempo } from "../../../comun/fechas.ts";

/** «05/03, 18:40», en la hora de aquí. */
export function momentoCorto(marca: string): string {
  const momento = leerMarcaDeTiempo(marca);
  if (!momento) return marca;
  return momento.toLocaleString("es", { day: "2-digit", month: "2-digit", hour: "2-digit", minute: "2-digit" });
}
