import { leerObjeto } from "../objetos.ts";

/** Un trozo de lo dicho, con el momento en que empieza. */
export interface SegmentoConTiempo {
  readonly desde_ms: number;
  readonly texto: string;
  readonly hablante?: string;
}

export interface TiemposDeTranscripcion {
  readonly origen: "whisper" | "plaud";
  readonly segmentos: readonly SegmentoConTiempo[];
}

export const SEGMENTOS_MAXIMOS = 10_000;
const OCHO_HORAS = 28_800_000;

export function leerTiempos(json: string | null | undefined): TiemposDeTranscripcion | null {
  const { origen, segmentos } = leerObjeto(json);
  if ((origen !== "plaud" && origen !== "whisper") || !Array.isArray(segmentos)) return null;
  const validos = segmentos.slice(0, SEGMENTOS_MAXIMOS).flatMap(leerSegmento);
  return validos.length > 0 ? { origen, segmentos: validos.sort((a, b) => a.desde_ms - b.desde_ms) } : null;
}

function leerSegmento(valor: Partial<Record<keyof SegmentoConTiempo, unknown>> | null): SegmentoConTiempo[] {
  const { desde_ms, texto, hablante } = valor ?? {};
  if (!Number.isInteger(desde_ms) || Number(desde_ms) < 0 || Number(desde_ms) > OCHO_HORAS) return [];
  const dicho = typeof texto === "string" ? texto.trim().slice(0, 20_000) : "";
  const quien = typeof hablante === "string" ? hablante.trim().slice(0, 80) : "";
  return dicho ? [{ desde_ms: Number(desde_ms), texto: dicho, ...(quien && { hablante: quien }) }] : [];
}

export function serializarTiempos(tiempos: TiemposDeTranscripcion | null): string | null {
  if (!tiempos || tiempos.segmentos.length === 0) return null;
  const segmentos = tiempos.segmentos
    .slice(0, SEGMENTOS_MAXIMOS)
    .map(({ desde_ms, texto, hablante }) => ({ desde_ms, texto, ...(hablante && { hablante }) }));
  return JSON.stringify({ origen: tiempos.origen, segmentos });
}
