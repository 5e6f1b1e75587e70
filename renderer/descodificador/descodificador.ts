import { aPcm16, Mezcla } from "./muestras.ts";
import { Remuestreador } from "./Remuestreador.ts";

/*
 * Página sin ventana que descodifica grabaciones con lo que sabe hacer el navegador. El núcleo llama a las tres
 * operaciones de `orvelaDescodificador` y recibe el sonido en un canal a 16.000 muestras por segundo. Los bytes no van en
 * la llamada: la página recoge los suyos en la dirección que le dan, y deja los que salen en un Blob.
 */

interface Configuracion {
  readonly codec: string;
  readonly sampleRate: number;
  readonly numberOfChannels: number;
}

/** El sonido, o por qué no lo hay. */
type Respuesta = Blob | string;
type Bytes = Uint8Array<ArrayBuffer>;

const HERCIOS = 16_000;
const ENTRE_MIRADAS = 5;
/** Los paquetes que se dejan para la respuesta siguiente: así hay algo que descodificar mientras ésta viaja. */
const SIN_PARAR = 400;
/** Las muestras que se pasan de una vez a la frecuencia nueva: pocas, para ir haciéndolo mientras se descodifica lo demás. */
const TROZO = 16_384;

const esperar = (ms: number) => new Promise((seguir) => setTimeout(seguir, ms));

const recoger = async (direccion: string): Promise<Bytes> =>
  new Uint8Array(await (await fetch(direccion)).arrayBuffer());

const estrenarEstado = (descodificador: AudioDecoder | null = null, herciosDeEntrada = 48_000) => ({
  descodificador,
  herciosDeEntrada,
  /** Muestras que han entrado, comprimidas, hasta ahora. */
  muestras: 0,
  mezcla: new Mezcla(),
  remuestreador: null as Remuestreador | null,
  /** Lo que ha salido desde la última respuesta. */
  salida: [] as Int16Array<ArrayBuffer>[],
  /** El primero desde que se empezó: los de después son consecuencia suya. */
  error: null as string | null,
});
let estado = estrenarEstado();

const apuntar = (fallo: unknown) => void (estado.error ??= fallo instanceof Error ? fallo.message : String(fallo));

async function empezar(description: Bytes, configuracion: Configuracion): Promise<Respuesta> {
  if (!("AudioDecoder" in globalThis)) return "sin-webcodecs";
  const config = { ...configuracion, description };
  const admitida = await AudioDecoder.isConfigSupported(config).catch(() => null);
  if (!admitida?.supported) return `no-soportado:${config.codec}`;

  if (estado.descodificador?.state === "configured") estado.descodificador.close();
  const descodificador = new AudioDecoder({ output: recibir, error: apuntar });
  estado = estrenarEstado(descodificador, config.sampleRate);
  descodificador.configure(config);
  return new Blob();
}

async function lote(bytes: Bytes, tamanos: readonly number[], muestras: readonly number[]): Promise<Respuesta> {
  const { descodificador } = estado;
  if (!descodificador) return "sin-empezar";
  let leidos = 0;
  const ahora = () => Math.round((estado.muestras * 1_000_000) / estado.herciosDeEntrada);
  for (const [i, tamano] of tamanos.entries()) {
    if (estado.error !== null) break;
    const timestamp = ahora();
    estado.muestras += muestras[i] ?? 0;
    const duration = ahora() - timestamp;
    const data = bytes.subarray(leidos, (leidos += tamano));
    try {
      descodificador.decode(new EncodedAudioChunk({ type: "key", timestamp, duration, data }));
    } catch (fallo) {
      apuntar(fallo);
    }
  }
  // Mirar de vez en cuando cuesta menos que oír el aviso de cada paquete, y son mil por lote.
  while (descodificador.decodeQueueSize > SIN_PARAR && descodificador.state === "configured" && estado.error === null) {
    await esperar(ENTRE_MIRADAS);
  }
  return contestar();
}

async function terminar(): Promise<Respuesta> {
  const { descodificador } = estado;
  if (!descodificador) return "sin-empezar";
  await descodificador.flush().catch(apuntar);
  if (estado.error !== null) return contestar();
  const respuesta = contestar(true);
  descodificador.close();
  estado.descodificador = null;
  return respuesta;
}

function recibir(sonido: AudioData): void {
  try {
    estado.remuestreador ??= new Remuestreador(sonido.sampleRate, HERCIOS);
    const { desde } = estado.remuestreador;
    if (desde !== sonido.sampleRate) {
      throw new Error(`la frecuencia cambia a mitad del audio (${desde} → ${sonido.sampleRate})`);
    }
    estado.mezcla.anadir(sonido);
    if (estado.mezcla.largo >= TROZO) estado.salida.push(aPcm16(estado.remuestreador.empujar(estado.mezcla.sacar())));
  } catch (fallo) {
    apuntar(fallo);
  } finally {
    sonido.close();
  }
}

function contestar(esElFinal = false): Respuesta {
  const { error, remuestreador, mezcla } = estado;
  if (error !== null) return error;
  if (!remuestreador) return new Blob();
  const resto = esElFinal ? remuestreador.acabar(mezcla.sacar()) : remuestreador.empujar(mezcla.sacar());
  return new Blob([...estado.salida.splice(0), aPcm16(resto)]);
}

let ultima: Promise<unknown> = Promise.resolve();

/** Una detrás de otra: el núcleo manda un lote mientras se descodifica el anterior, y no se pueden mezclar. */
const porTurnos =
  <A extends unknown[]>(operacion: (bytes: Bytes, ...args: A) => Promise<Respuesta>) =>
  (direccion: string, ...args: A): Promise<Respuesta> => {
    const bytes = recoger(direccion);
    const mia = ultima.then(async () => operacion(await bytes, ...args));
    ultima = mia.catch(() => {});
    return mia;
  };

Object.assign(globalThis, {
  orvelaDescodificador: { empezar: porTurnos(empezar), lote: porTurnos(lote), terminar: porTurnos(terminar) },
});
