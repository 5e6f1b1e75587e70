import { formatearDuracion } from "../../../comun/tiempo/duraciones.ts";
import { contar } from "../../../comun/texto/textos.ts";

const seSabe = (segundos: number | null): segundos is number =>
  segundos !== null && Number.isFinite(segundos) && segundos >= 0;

export const formatearTiempoDeClase = (segundos: number | null): string =>
  seSabe(segundos) ? formatearDuracion(segundos) : "--:--";

/** Para quien lo oye en vez de leerlo: «1 hora y 2 minutos y 5 segundos». */
export function decirTiempoDeClase(segundos: number | null): string {
  if (!seSabe(segundos)) return "sin saber";
  const total = Math.floor(segundos);
  const partes = [
    [Math.floor(total / 3600), "hora", "horas"],
    [Math.floor(total / 60) % 60, "minuto", "minutos"],
    [total % 60, "segundo", "segundos"],
  ] as const;
  const dichas = partes.filter(([cuantos]) => cuantos > 0);
  return (dichas.length > 0 ? dichas : [partes[2]])
    .map(([cuantos, una, varias]) => contar(cuantos, una, varias))
    .join(" y ");
}
