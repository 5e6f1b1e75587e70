import type { ProgresoDeTranscripcion } from "../../../bridge/contrato/fuentes.ts";
import { formatearMinutos } from "../../../comun/tiempo/duraciones.ts";

const MINUTO = 60_000;
const HORA = 60 * MINUTO;

/** Con menos de las dos cosas, cualquier cuenta sale disparatada. */
const umbralesDeEstimacion = { porcentaje: 2, transcurrido: MINUTO } as const;

/** Milisegundos que quedan: al paso que llevaba en el último avance, contados desde ahora. */
function tiempoQueFalta(progreso: ProgresoDeTranscripcion, ahora: number): number | null {
  const { fase, porcentaje, transcribiendoDesde, ultimoAvance } = progreso;
  if (fase !== "transcribiendo" || !porcentaje || transcribiendoDesde === null || ultimoAvance === null) return null;
  if (porcentaje >= 100) return 0;
  const hastaElAvance = ultimoAvance - transcribiendoDesde;
  const transcurrido = ahora - transcribiendoDesde;
  const esPronto = porcentaje < umbralesDeEstimacion.porcentaje && transcurrido < umbralesDeEstimacion.transcurrido;
  if (hastaElAvance <= 0 || esPronto) return null;
  return Math.max(0, Math.round((hastaElAvance * 100) / porcentaje - transcurrido));
}

function duracionAproximada(ms: number): string {
  const minutos = Math.max(0, Math.floor(ms / MINUTO));
  return minutos === 0 ? "menos de un minuto" : formatearMinutos(minutos);
}

export function textoDeLoQueFalta(ms: number): string {
  if (ms < MINUTO) return "falta menos de un minuto";
  if (ms < 2 * MINUTO) return "falta un minuto, más o menos";
  return ms < HORA ? `faltan unos ${duracionAproximada(ms)}` : `falta ${duracionAproximada(ms)}, más o menos`;
}

interface VistaDeLaBarra {
  readonly rotulo: string;
  readonly porcentaje: number | null;
  /** Por dónde va, cuánto lleva y cuánto le queda. */
  readonly detalle: string;
}

export function vistaDeLaBarra(progreso: ProgresoDeTranscripcion, ahora: number): VistaDeLaBarra {
  const lleva = `lleva ${duracionAproximada(ahora - progreso.empezo)}`;
  if (progreso.fase === "preparando") return { rotulo: "Preparando el audio…", porcentaje: null, detalle: lleva };
  const { porcentaje } = progreso;
  const queda = tiempoQueFalta(progreso, ahora);
  const falta = queda === null ? "calculando cuánto falta…" : textoDeLoQueFalta(queda);
  const detalle = [...(porcentaje === null ? [] : [`${porcentaje} %`]), lleva, falta].join(" · ");
  return { rotulo: "Transcribiendo", porcentaje, detalle };
}
