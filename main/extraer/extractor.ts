import { enableCompileCache, flushCompileCache } from "node:module";
import { isMainThread, Worker } from "node:worker_threads";
import { textoDeErrorDeLectura } from "../../comun/textosDeError.ts";
import { extraerPorTipo } from "./extraerPorTipo.ts";
import { esDelSistema } from "./fallos.ts";
import { MEMORIA_DEL_EXTRACTOR, type PeticionDeExtraccion, type RespuestaDeExtraccion } from "./protocolo.ts";

/*
 * Programa aparte que lee un solo documento y acaba. Si el documento agota la memoria o el tiempo, sólo muere él.
 */

async function leer({ ruta, tipo }: PeticionDeExtraccion): Promise<RespuestaDeExtraccion> {
  try {
    return { ok: true, ...(await extraerPorTipo(ruta, tipo)) };
  } catch (fallo) {
    console.error("no se ha podido leer", tipo, fallo);
    return { ok: false, frase: textoDeErrorDeLectura(fallo), pasajera: esDelSistema(fallo) };
  }
}

/**
 * El tope del montón de JavaScript no cuenta lo que se descomprime fuera de él. Otro hilo mira la memoria de verdad,
 * porque el que lee puede pasar segundos sin soltar el procesador.
 */
function vigilarMemoria(): void {
  setInterval(() => {
    if (process.memoryUsage.rss() > MEMORIA_DEL_EXTRACTOR) process.kill(process.pid, "SIGKILL");
  }, 50);
}

if (isMainThread) {
  enableCompileCache(); // cada documento estrena proceso, y compilar el lector cuesta más que leer unos apuntes
  // Si encuentra el descompresor por flujos de Node, el lector de PDF monta uno por página, que tarda más que leerla.
  Reflect.deleteProperty(globalThis, "DecompressionStream");
  new Worker(import.meta.filename, { execArgv: [] }).unref();
  process.once("message", (peticion: PeticionDeExtraccion) => {
    // Sale cuando la respuesta está entregada: antes, un texto largo llegaría cortado.
    void leer(peticion).then((respuesta) => {
      flushCompileCache();
      process.send!(respuesta, () => process.exit());
    });
  });
} else vigilarMemoria();
