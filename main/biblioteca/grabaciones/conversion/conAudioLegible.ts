import { randomUUID } from "node:crypto";
import { open, readdir, rm } from "node:fs/promises";
import { join } from "node:path";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { leerCabeceraWav } from "../../../../comun/sonido/wav.ts";
import { obtenerCarpetaDeDatos } from "../../../datos/index.ts";
import { FORMATOS_A_CONVERTIR, reconocerAudioDeFichero, textoDeFormatoRechazado } from "../../../extraer/index.ts";
import { encadenarConversion } from "./pasarAWav.ts";

interface OpcionesDeAudio {
  readonly senal: AbortSignal;
  /** Se llama justo antes de una conversión, que puede durar minutos. */
  readonly alPreparar?: () => void;
}

/**
 * Da a `usar` una grabación que el programa de transcripción sabe leer: ella misma o el WAV que se hace de ella. El de un
 * AAC suelto se queda a su lado, porque también es el que se oye; los demás se borran al acabar.
 */
export async function conAudioLegible<T>(
  ruta: string,
  usar: (legible: string) => Promise<T>,
  { senal, alPreparar }: OpcionesDeAudio,
): Promise<T> {
  const formato = await reconocerAudioDeFichero(ruta).catch(() => null);
  const aConvertir = FORMATOS_A_CONVERTIR.find((uno) => uno === formato);
  if (!aConvertir) {
    const rechazo = formato && textoDeFormatoRechazado(formato);
    if (rechazo) throw new ErrorDeUso(rechazo);
    return usar(ruta);
  }
  if (aConvertir === "aac") {
    const gemelo = `${ruta}.wav`;
    if (!(await esWavEntero(gemelo))) {
      alPreparar?.();
      await encadenarConversion(ruta, gemelo, aConvertir, senal);
    }
    return usar(gemelo);
  }
  const pasajero = join(obtenerCarpetaDeDatos(), "copias", `voz-convertida-${randomUUID()}.wav`);
  alPreparar?.();
  try {
    await encadenarConversion(ruta, pasajero, aConvertir, senal);
    return await usar(pasajero);
  } finally {
    await rm(pasajero, { force: true }).catch(() => {});
  }
}

/** Uno cortado a mitad dice en su cabecera más de lo que pesa. */
async function esWavEntero(ruta: string): Promise<boolean> {
  try {
    await using fichero = await open(ruta);
    const { buffer } = await fichero.read(Buffer.alloc(44), 0, 44, 0);
    const { size } = await fichero.stat();
    const muestras = leerCabeceraWav(buffer)?.muestras ?? 0;
    return muestras > 0 && size === 44 + 2 * muestras;
  } catch {
    return false;
  }
}

const SOBRA_EN: readonly (readonly [carpeta: string, nombre: RegExp])[] = [
  ["copias", /^voz-convertida-[0-9a-f-]+\.wav(?:\.a-medias)?$/],
  // Un dictado, o lo que escribía el programa de transcripción, cuando se cerró de golpe.
  ["copias", /^voz-(?:\d+-[0-9a-f]{8}\.(?:txt|srt)|[0-9a-f-]{36}\.wav)$/],
  ["medios", /\.aac\.wav\.a-medias$/],
];

/** Borra lo que una conversión o una transcripción dejó a medias en la sesión anterior. Devuelve cuántos ficheros. */
export async function limpiarConversiones(): Promise<number> {
  const sobras = await Promise.all(
    SOBRA_EN.map(async ([carpeta, nombre]) => {
      const ruta = join(obtenerCarpetaDeDatos(), carpeta);
      const ficheros = await readdir(ruta).catch(() => []);
      return ficheros.filter((fichero) => nombre.test(fichero)).map((fichero) => join(ruta, fichero));
    }),
  );
  await Promise.allSettled(sobras.flat().map((ruta) => rm(ruta, { force: true })));
  return sobras.flat().length;
}
