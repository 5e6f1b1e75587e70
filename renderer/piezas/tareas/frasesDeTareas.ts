import type { HuecoDeLaTarea } from "../../../bridge/contrato/tareas.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { contarDiasEntre, cortarAFecha, diaYMes } from "../../../comun/tiempo/fechas.ts";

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

/** Para cuándo sería una tarea que se propone. */
export function rotularParaCuando(vence: string | null, hoy: string): string {
  if (vence === null) return "Sin fecha";
  return vence === hoy ? "Para hoy" : `Para el ${diaYMes(vence)}`;
}

/** Lo que se le dice a quien ha pedido un hueco para una tarea. */
export function describirHuecoHecho({ dia, desde, yaEstaba }: HuecoDeLaTarea, hoy: string): string {
  const dias = contarDiasEntre(hoy, dia);
  const cuando = dias === 0 ? "hoy" : dias === 1 ? "mañana" : `el ${Number(dia.slice(8, 10))}`;
  return yaEstaba
    ? `Ya tenías un hueco para esto ${cuando} a las ${desde}.`
    : `Te lo he puesto ${cuando} a las ${desde}.`;
}
