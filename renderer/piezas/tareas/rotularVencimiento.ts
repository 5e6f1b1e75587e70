import { contarDiasEntre, cortarAFecha } from "../../../comun/tiempo/fechas.ts";
import { contar } from "../../../comun/texto/textos.ts";

const DIA_Y_MES = new Intl.DateTimeFormat("es", { day: "numeric", month: "short", timeZone: "UTC" });

/** Cuándo vence una tarea, contado desde hoy; de una semana en adelante, su día. */
export function rotularVencimiento(vence: string | null, hoy: string): string {
  if (vence === null) return "Sin fecha";
  const dia = cortarAFecha(vence);
  const dias = contarDiasEntre(hoy, dia);
  if (dias === 0) return "Hoy";
  if (dias === 1) return "Mañana";
  if (dias === -1) return "Ayer";
  if (dias < 0) return `Hace ${contar(-dias, "día", "días")}`;
  return dias < 7 ? `En ${contar(dias, "día", "días")}` : DIA_Y_MES.format(new Date(dia));
}

export const estaVencida = (vence: string | null, hoy: string): boolean => vence !== null && cortarAFecha(vence) < hoy;
