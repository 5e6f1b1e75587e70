import { ErrorDeUso } from "../../../comun/errores.ts";
import { textoDeErrorDeLectura } from "../../../comun/textosDeError.ts";
import { type Fuente, ponerEstadoDeFuente, sigueSiendo } from "../fuentes.ts";
import { guardarTextoLeido } from "../guardarTexto.ts";
import type { TextoLeido } from "../lectores.ts";
import { dondeEstaAhora } from "../medios.ts";
import { serializarTiempos } from "../../../comun/transcripcion/tiempos.ts";
import { conAudioLegible } from "./conversion/conAudioLegible.ts";
import { empezarProgreso } from "./progreso.ts";
import { transcribirConTiempos } from "./transcribir.ts";
import { estadoDeLaTranscripcion } from "./voz/programaYModelo.ts";

const SIN_PALABRAS =
  "De este audio no ha salido ninguna palabra. Puede ser silencio, música, una grabación con mucho ruido o muy poco " +
  "volumen, o un formato que el programa de transcripción no entiende.";

function exigirVoz(para: string): void {
  const { listo, falta } = estadoDeLaTranscripcion();
  if (listo) return;
  throw new ErrorDeUso(`${para} hace falta la transcripción. ${falta} Se configura en Ajustes, en «Conexiones → Voz».`);
}

/**
 * La primera lectura de una grabación. Nunca falla hacia la cola, que la repetiría sola: puede durar horas, y es el
 * estudiante quien decide si la repite.
 */
export async function leerGrabacion(fuente: Fuente, senal: AbortSignal): Promise<void> {
  const { id } = fuente;
  try {
    exigirVoz("Para sacarle el texto a un audio");
    ponerEstadoDeFuente(id, "procesando");
    const { texto, metadatos, tiempos } = await transcribirFuente(fuente, senal);
    if (!sigueSiendo(fuente, senal)) return;
    if (texto) await guardarTextoLeido(fuente, texto, metadatos, tiempos ?? null);
    else ponerEstadoDeFuente(id, "error", SIN_PALABRAS);
  } catch (fallo) {
    if (sigueSiendo(fuente, senal)) ponerEstadoDeFuente(id, "error", textoDeErrorDeLectura(fallo));
  }
}

export async function releerGrabacion(fuente: Fuente, senal: AbortSignal): Promise<TextoLeido> {
  exigirVoz("Para volver a transcribir");
  return transcribirFuente(fuente, senal);
}

async function transcribirFuente({ id, ruta_fichero }: Fuente, senal: AbortSignal): Promise<TextoLeido> {
  using progreso = empezarProgreso(id);
  const { texto, tiempos, dudosa } = await conAudioLegible(
    dondeEstaAhora(ruta_fichero!),
    (legible) => {
      progreso.transcribiendo();
      return transcribirConTiempos(legible, { senal, alAvanzar: progreso.avanzar });
    },
    { senal, alPreparar: progreso.preparando },
  );
  const metadatos = { transcrito: true, ...(dudosa && { transcripcion_dudosa: dudosa }) };
  return { texto, metadatos, tiempos: serializarTiempos(tiempos) };
}
