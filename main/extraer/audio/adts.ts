import { ErrorDeUso } from "../../../comun/errores.ts";
import { cabeceraAdts, type CabeceraAdts, FRECUENCIAS_AAC, saltarId3 } from "./cabeceras.ts";
import { TEXTOS_DE_AUDIO } from "./formatos.ts";
import type { LectorAleatorio } from "./lectorAleatorio.ts";
import type { PaqueteDeAudio, PaquetesDeAudio } from "./paquetes.ts";

const MUESTRAS_POR_TRAMA = 1024;

/** AAC suelto: una trama detrás de otra, cada una con su cabecera. */
export async function prepararAdts(lector: LectorAleatorio): Promise<PaquetesDeAudio> {
  const inicio = await saltarId3(lector);
  const primera = cabeceraAdts(await lector.leer(inicio, 7));
  if (!primera || primera.bloques !== 0) throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
  const { perfil, frecuencia, canales } = primera;
  const objeto = perfil + 1;
  return {
    config: {
      codec: `mp4a.40.${objeto}`,
      sampleRate: FRECUENCIAS_AAC[frecuencia]!,
      numberOfChannels: canales === 7 ? 8 : canales,
      description: Buffer.from([(objeto << 3) | (frecuencia >> 1), ((frecuencia & 1) << 7) | (canales << 3)]),
    },
    saltar: 0,
    delante: 0,
    duracion: null,
    paquetes: tramas(lector, inicio, primera),
  };
}

async function* tramas(lector: LectorAleatorio, inicio: number, primera: CabeceraAdts): AsyncGenerator<PaqueteDeAudio> {
  let sitio = inicio;
  while (sitio + 7 <= lector.tamano) {
    const bytes = await lector.leer(sitio, 7);
    const trama = cabeceraAdts(bytes);
    if (!trama && /^(?:TAG|APE|ID3)/.test(bytes.toString("latin1"))) return;
    const sigue = trama?.frecuencia === primera.frecuencia && trama.canales === primera.canales && trama.bloques === 0;
    if (!sigue) throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
    if (sitio + trama.largo > lector.tamano) return; // la grabación se cortó a mitad de la última
    const datos = await lector.leer(sitio + trama.cabecera, trama.largo - trama.cabecera);
    yield { datos, muestras: MUESTRAS_POR_TRAMA };
    sitio += trama.largo;
  }
}
