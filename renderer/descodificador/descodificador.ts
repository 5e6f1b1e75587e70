import { aPcm16, Mezcla } from "./muestras.ts";
import { Remuestreador } from "./Remuestreador.ts";

/*
 * Página sin ventana que descodifica grabaciones con lo que sabe hacer el navegador. El núcleo llama a las tres
 * operaciones de `orvelaDescodificador` y recibe el sonido en un canal a 16.000 muestras por segundo.
 * Los bytes viajan en base64.
 */

interface Configuracion {
  readonly codec: string;
  readonly sampleRate: number;
  readonly numberOfChannels: number;
  readonly description: string;
}

type Respuesta = { readonly pcm: string } | { readonly error: string };

const HERCIOS = 16_000;
const ENTRE_MIRADAS = 5;

const esperar = (ms: number) => new Promise((seguir) => setTimeout(seguir, ms));

/** Los tipos del navegador todavía no las conocen. */
const deBase64 = (texto: string) =>
  (Uint8Array as unknown as { fromBase64(texto: string): Uint8Array<ArrayBuffer> }).fromBase64(texto);
const enBase64 = (bytes: Uint8Array) => (bytes as Uint8Array & { toBase64(): string }).toBase64();

const estrenarEstado = (descodificador: AudioDecoder | null = null, herciosDeEntrada = 48_000) => ({
  descodificador,
  herciosDeEntrada,
  /** Muestras que han entrado, comprimidas, hasta ahora. */
  muestras: 0,
  mezcla: new Mezcla(),
  remuestreador: null as Remuestreador | null,
  /** El primero desde que se empezó: los de después son consecuencia suya. */
  error: null as string | null,
});
let estado = estrenarEstado();

const apuntar = (fallo: unknown) => void (estado.error ??= fallo instanceof Error ? fallo.message : String(fallo));

async function empezar(configuracion: Configuracion): Promise<Respuesta> {
  if (!("AudioDecoder" in globalThis)) return { error: "sin-webcodecs" };
  const config = { ...configuracion, description: deBase64(configuracion.description) };
  const admitida = await AudioDecoder.isConfigSupported(config).catch(() => null);
  if (!admitida?.supported) return { error: `no-soportado:${config.codec}` };

  if (estado.descodificador?.state === "configured") estado.descodificador.close();
  const descodificador = new AudioDecoder({ output: recibir, error: apuntar });
  estado = estrenarEstado(descodificador, config.sampleRate);
  descodificador.configure(config);
  return { pcm: "" };
}

async function lote(paquetes: readonly string[], muestras: readonly number[]): Promise<Respuesta> {
  const { descodificador } = estado;
  if (!descodificador) return { error: "sin-empezar" };
  const ahora = () => Math.round((estado.muestras * 1_000_000) / estado.herciosDeEntrada);
  for (const [i, paquete] of paquetes.entries()) {
    if (estado.error !== null) break;
    const timestamp = ahora();
    estado.muestras += muestras[i] ?? 0;
    const duration = ahora() - timestamp;
    try {
      descodificador.decode(new EncodedAudioChunk({ type: "key", timestamp, duration, data: deBase64(paquete) }));
    } catch (fallo) {
      apuntar(fallo);
    }
  }
  // Mirar de vez en cuando cuesta menos que oír el aviso de cada paquete, y son mil por lote.
  while (descodificador.decodeQueueSize > 0 && descodificador.state === "configured" && estado.error === null) {
    await esperar(ENTRE_MIRADAS);
  }
  await esperar(0); // lo último descodificado puede estar aún por llegar
  return contestar();
}

async function terminar(): Promise<Respuesta> {
  const { descodificador } = estado;
  if (!descodificador) return { error: "sin-empezar" };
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
  } catch (fallo) {
    apuntar(fallo);
  } finally {
    sonido.close();
  }
}

/** Lo que ha salido desde la respuesta anterior. */
function contestar(esElFinal = false): Respuesta {
  const { error, remuestreador, mezcla } = estado;
  if (error !== null) return { error };
  if (!remuestreador) return { pcm: "" };
  const muestras = esElFinal ? remuestreador.acabar(mezcla.sacar()) : remuestreador.empujar(mezcla.sacar());
  return { pcm: enBase64(new Uint8Array(aPcm16(muestras).buffer)) };
}

let ultima: Promise<unknown> = Promise.resolve();

/** Una detrás de otra: el núcleo manda un lote mientras se descodifica el anterior, y no se pueden mezclar. */
const porTurnos =
  <A extends unknown[]>(operacion: (...args: A) => Promise<Respuesta>) =>
  (...args: A): Promise<Respuesta> => {
    const mia = ultima.then(() => operacion(...args));
    ultima = mia.catch(() => {});
    return mia;
  };

Object.assign(globalThis, {
  orvelaDescodificador: { empezar: porTurnos(empezar), lote: porTurnos(lote), terminar: porTurnos(terminar) },
});
