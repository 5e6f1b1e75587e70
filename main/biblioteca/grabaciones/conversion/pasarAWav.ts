import { open, rm } from "node:fs/promises";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { cabeceraWav } from "../../../../comun/sonido/wav.ts";
import { renombrar } from "../../../disco/index.ts";
import {
  abrirLectorAleatorio,
  type FormatoAConvertir,
  type PaquetesDeAudio,
  prepararPaquetes,
  TEXTOS_DE_AUDIO,
} from "../../../extraer/index.ts";
import { CorteDeMuestras } from "./CorteDeMuestras.ts";
import { abrirDescodificador, type Descodificador, type Lote } from "./descodificador.ts";

const SEGUNDOS_POR_LOTE = 30;
const BYTES_POR_LOTE = 2 * 1_048_576;
/** La cabecera de un WAV cuenta los bytes con 32 bits: de aquí no pasa ninguno, unas 37 horas. */
const MUESTRAS_MAXIMAS = 2 ** 31 - 64;

let ultima: Promise<unknown> = Promise.resolve();

/** De una en una, también si la anterior se está cortando todavía: dos a la vez podrían escribir el mismo fichero. */
export function encadenarConversion(...args: Parameters<typeof pasarAWav>): Promise<void> {
  const mia = ultima.then(() => pasarAWav(...args));
  ultima = mia.catch(() => {});
  return mia;
}

/** Pasa una grabación al WAV que lee el programa de transcripción. El destino aparece entero o no aparece. */
async function pasarAWav(
  origen: string,
  destino: string,
  formato: FormatoAConvertir,
  senal: AbortSignal,
): Promise<void> {
  senal.throwIfAborted();
  await using lector = await abrirLectorAleatorio(origen);
  const audio = await prepararPaquetes(lector, formato);
  const aMedias = `${destino}.a-medias`;
  try {
    {
      await using descodificador = await abrirDescodificador(senal);
      await escribirWav(aMedias, audio, descodificador);
    }
    await renombrar(aMedias, destino);
  } catch (fallo) {
    await rm(aMedias, { force: true }).catch(() => {});
    throw fallo;
  }
}

async function escribirWav(ruta: string, audio: PaquetesDeAudio, descodificador: Descodificador): Promise<void> {
  await using fichero = await open(ruta, "w");
  const corte = new CorteDeMuestras(audio);
  const escribir = async (muestras: Int16Array) => {
    if (corte.muestras > MUESTRAS_MAXIMAS) {
      throw new ErrorDeUso("Este audio es demasiado largo para transcribirlo de una vez. Pártelo en trozos y mételos.");
    }
    await fichero.appendFile(new Uint8Array(muestras.buffer, muestras.byteOffset, muestras.byteLength));
  };

  await fichero.write(cabeceraWav(0));
  await descodificador.empezar(audio.config);
  // Siempre hay un lote descodificándose mientras el anterior viene de camino: así tarda un tercio menos.
  let enCamino: Promise<Int16Array> = Promise.resolve(new Int16Array());
  for await (const lote of enLotes(audio)) {
    const siguiente = descodificador.descodificar(lote);
    siguiente.catch(() => {}); // si falla el anterior, a éste no lo espera nadie
    await escribir(corte.pasar(await enCamino));
    enCamino = siguiente;
  }
  await escribir(corte.pasar(await enCamino));
  await escribir(corte.pasar(await descodificador.terminar()));
  await escribir(corte.acabar());
  if (corte.muestras === 0) throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
  await fichero.write(cabeceraWav(corte.muestras), 0, undefined, 0);
}

/** Trozos de medio minuto: ni una llamada enorme ni miles pequeñas. */
async function* enLotes({ config, paquetes }: PaquetesDeAudio): AsyncGenerator<Lote> {
  let copias: Buffer[] = [];
  let muestrasDeCada: number[] = [];
  let duran = 0;
  let pesan = 0;
  const juntar = (): Lote => {
    const lote = {
      bytes: Buffer.concat(copias),
      tamanos: copias.map(({ length }) => length),
      muestras: muestrasDeCada,
    };
    [copias, muestrasDeCada, duran, pesan] = [[], [], 0, 0];
    return lote;
  };
  for await (const { datos, muestras } of paquetes) {
    copias.push(Buffer.from(datos));
    muestrasDeCada.push(muestras);
    duran += muestras;
    pesan += datos.length;
    if (duran >= SEGUNDOS_POR_LOTE * config.sampleRate || pesan >= BYTES_POR_LOTE) yield juntar();
  }
  if (copias.length > 0) yield juntar();
}
