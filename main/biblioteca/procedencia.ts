import type { MetadatosDeFuente, Procedencia } from "../../bridge/contrato/fuentes.ts";
import { leerObjeto } from "../../comun/objetos.ts";

export { leerObjeto };

export const leerMetadatos = (json: string | null | undefined): MetadatosDeFuente => leerObjeto(json);

export function leerProcedencia(valor: unknown): Procedencia | null {
  if (valor === null || typeof valor !== "object" || !("lector" in valor)) return null;
  const { lector, version, ocr, fecha, nota }: { [C in keyof Procedencia]?: unknown } = valor;
  if (typeof lector !== "string") return null;
  return {
    lector,
    version: typeof version === "number" ? version : 1,
    ocr: ocr === true,
    fecha: typeof fecha === "string" ? fecha : null,
    ...(typeof nota === "string" && nota ? { nota } : {}),
  };
}

/** De dónde sale un texto recién leído: lo dice su lector o, si calla, lo que se sabe de él. */
export function procedenciaDelTexto(metadatos: MetadatosDeFuente, fecha: string | null): Procedencia {
  const dicha = leerProcedencia(metadatos.procedencia);
  return dicha ? { ...dicha, fecha } : { lector: lectorSupuesto(metadatos), version: 2, ocr: false, fecha };
}

function lectorSupuesto({ de_subtitulos, hablantes, transcrito }: MetadatosDeFuente): string {
  if (de_subtitulos === true) return "subtítulos (.srt)";
  if (hablantes) return "transcripción de Plaud";
  return transcrito === true ? "whisper.cpp, en este ordenador" : "desconocido";
}
