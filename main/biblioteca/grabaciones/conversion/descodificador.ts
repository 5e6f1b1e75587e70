import { once } from "node:events";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { ponerPlazo } from "../../../../comun/tiempo/plazos.ts";
import { obtenerAnfitrion, type Pagina } from "../../../anfitrion/index.ts";
import { type ConfiguracionDeAudio, TEXTOS_DE_AUDIO } from "../../../extraer/index.ts";

const ESPERA_DEL_DESCODIFICADOR = 120_000;

const NO_SE_HA_PODIDO =
  "No se ha podido pasar este audio a un formato que lea la transcripción. Vuelve a intentarlo; si sigue pasando, " +
  "pásalo a MP3 o a WAV con cualquier conversor.";
const VARIANTE_QUE_NO_SE_LEE =
  "Este audio va en una variante que el descodificador de este ordenador no lee. Pásalo a MP3 o a WAV con cualquier " +
  "conversor.";

/** Unos cuantos paquetes seguidos, con lo que ocupa y lo que dura cada uno. */
export interface Lote {
  readonly bytes: Uint8Array;
  readonly tamanos: readonly number[];
  readonly muestras: readonly number[];
}

/** El descodificador del navegador, en una página aislada: ahí un audio con trampa no alcanza nada. */
export interface Descodificador extends AsyncDisposable {
  empezar(config: ConfiguracionDeAudio): Promise<void>;
  /** Un canal a 16.000 muestras por segundo. */
  descodificar(lote: Lote): Promise<Int16Array>;
  terminar(): Promise<Int16Array>;
}

/** Si la señal salta, lo que se esté haciendo falla con su motivo. */
export async function abrirDescodificador(senal: AbortSignal): Promise<Descodificador> {
  const pagina = await abrirPagina(senal);

  async function llamar(operacion: string, bytes: Uint8Array, ...datos: unknown[]): Promise<Int16Array> {
    // Los datos van en un texto: mil números sueltos los leería el navegador como si fueran código.
    const guion = `(direccion, datos) => orvelaDescodificador.${operacion}(direccion, ...JSON.parse(datos))`;
    const hecho = pagina.transformar(guion, bytes, JSON.stringify(datos));
    const respuesta = await antesDelPlazo(pagina, hecho, senal);
    if (typeof respuesta === "string") throw traducirError(respuesta);
    // Una copia alineada: los Buffer pequeños pueden empezar en un byte impar.
    return new Int16Array(new Uint8Array(respuesta).buffer);
  }

  return {
    async empezar({ description, ...config }) {
      await llamar("empezar", description, config);
    },
    descodificar: ({ bytes, tamanos, muestras }) => llamar("lote", bytes, tamanos, muestras),
    terminar: () => llamar("terminar", new Uint8Array()),
    [Symbol.asyncDispose]: () => pagina.cerrar(),
  };
}

async function abrirPagina(senal: AbortSignal): Promise<Pagina> {
  let pagina: Pagina | undefined;
  try {
    pagina = await obtenerAnfitrion().abrirPaginaAislada();
    pagina.on("queja", (texto) => console.error(`[voz] el descodificador dice: ${texto.slice(0, 300)}`));
    await antesDelPlazo(pagina, pagina.cargar("/descodificador/index.html"), senal);
    return pagina;
  } catch (fallo) {
    await pagina?.cerrar();
    senal.throwIfAborted();
    console.error("[voz] no se ha podido abrir el descodificador:", fallo);
    throw new ErrorDeUso(NO_SE_HA_PODIDO, String(fallo));
  }
}

/** La página puede morirse o colgarse con un audio mal hecho, y entonces no contesta nunca. */
async function antesDelPlazo<T>(pagina: Pagina, hecho: Promise<T>, senal: AbortSignal): Promise<T> {
  const fin = new AbortController();
  const dejarDeContar = ponerPlazo(ESPERA_DEL_DESCODIFICADOR, () => fin.abort());
  const signal = AbortSignal.any([fin.signal, senal]);
  const rendirse = async (motivo: Promise<unknown>) => {
    await motivo;
    throw new Error("ha pasado el plazo o la página se ha ido");
  };
  try {
    return await Promise.race([
      hecho,
      rendirse(once(pagina, "caida", { signal })),
      rendirse(once(pagina, "cerrada", { signal })),
    ]);
  } catch (fallo) {
    senal.throwIfAborted();
    throw new ErrorDeUso(NO_SE_HA_PODIDO, String(fallo));
  } finally {
    dejarDeContar();
    fin.abort();
  }
}

function traducirError(error: string): ErrorDeUso {
  console.error(`[voz] el descodificador no ha podido: ${error.slice(0, 200)}`);
  return new ErrorDeUso(error.startsWith("no-soportado") ? VARIANTE_QUE_NO_SE_LEE : TEXTOS_DE_AUDIO.roto, error);
}
