import { contar } from "../../../comun/texto/textos.ts";

/** «Dentro de 3 horas». */
export function describirProximaVuelta(proximo: string, ahora = Date.now()): string {
  const minutos = Math.round((Date.parse(proximo) - ahora) / 60_000);
  if (minutos <= 0) return "En cuanto pueda";
  if (minutos < 60) return `Dentro de ${contar(minutos, "minuto", "minutos")}`;
  const horas = Math.round(minutos / 60);
  if (horas < 48) return `Dentro de ${contar(horas, "hora", "horas")}`;
  return `Dentro de ${contar(Math.round(horas / 24), "día", "días")}`;
}
