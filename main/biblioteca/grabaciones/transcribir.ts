import { existsSync } from "node:fs";
import type { DudaDeTranscripcion } from "../../../bridge/contrato/fuentes.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { calidadDeTranscripcion, trozosDeTexto } from "../transcripcion/calidad.ts";
import {
  esSoloEtiquetas,
  limpiarTranscripcion,
  quitarSegmentosRepetidos,
} from "../../../comun/transcripcion/limpieza.ts";
import { leerSrt } from "../transcripcion/srt.ts";
import type { TiemposDeTranscripcion } from "../../../comun/transcripcion/tiempos.ts";
import { transcribirConWhisper } from "./transcribirConWhisper.ts";
import { esDeLaRed, estadoDeLaTranscripcion } from "./voz/programaYModelo.ts";

interface Opciones {
  readonly senal?: AbortSignal;
  readonly alAvanzar?: (porcentaje: number) => void;
}

function exigirVoz(): { binario: string; modelo: string } {
  const { listo, binario, modelo, falta } = estadoDeLaTranscripcion();
  if (listo) return { binario, modelo };
  throw new ErrorDeUso(`Todavía no puedo transcribir: ${falta} Se configura en Ajustes, en «Conexiones».`);
}

/** Lo que se dice en un audio corto: un dictado, una respuesta hablada. */
export async function transcribir(audio: string, idioma: "es" | "en" = "es"): Promise<string> {
  const { txt } = await transcribirConWhisper({ ...exigirVoz(), audio, idioma });
  return limpiarTranscripcion(txt);
}

/** Lo mismo con un programa y un modelo que todavía no están puestos. */
export async function transcribirCon(
  binario: string,
  modelo: string,
  audio: string,
  senal?: AbortSignal,
): Promise<string> {
  if (esDeLaRed(binario) || esDeLaRed(modelo)) {
    throw new ErrorDeUso("El programa y el modelo tienen que estar en este ordenador.");
  }
  if (!existsSync(binario)) throw new ErrorDeUso("El programa no está donde debería.");
  if (!existsSync(modelo)) throw new ErrorDeUso("El modelo no está donde debería.");
  const { txt } = await transcribirConWhisper({ binario, modelo, audio, idioma: "es", ...(senal && { senal }) });
  return limpiarTranscripcion(txt);
}

interface ClaseTranscrita {
  readonly texto: string;
  readonly tiempos: TiemposDeTranscripcion | null;
  readonly dudosa: DudaDeTranscripcion | null;
}

/** Una clase entera, con el minuto en que se dice cada cosa. */
export async function transcribirConTiempos(audio: string, opciones: Opciones): Promise<ClaseTranscrita> {
  const { txt, srt } = await transcribirConWhisper({
    ...exigirVoz(),
    ...opciones,
    audio,
    idioma: "es",
    conTiempos: true,
  });
  const dichos = srt === null ? [] : leerSrt(srt, { conEtiquetas: true });
  const segmentos = quitarSegmentosRepetidos(dichos);
  return {
    texto: limpiarTranscripcion(txt),
    // Antes de quitar lo repetido, que es justo lo que delata una mala transcripción.
    dudosa: calidadDeTranscripcion(dichos.length > 0 ? dichos : trozosDeTexto(txt)).motivo,
    tiempos: segmentos.some(({ texto }) => !esSoloEtiquetas(texto)) ? { origen: "whisper", segmentos } : null,
  };
}
