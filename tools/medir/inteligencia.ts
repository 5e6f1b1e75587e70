import { once } from "node:events";
import { monitorEventLoopDelay, performance } from "node:perf_hooks";
import { Worker } from "node:worker_threads";
import { fetch } from "undici";
import type { Llamada } from "../../main/ia/llamada.ts";
import { proveedorPorClave } from "../../main/ia/proveedores.ts";
import { mandar } from "../../main/ia/transportes/mandar.ts";
import { mediana, type Medida } from "./medida.ts";

const TROZOS = 20_000;
const VECES = 5;

/** En otro hilo, para que lo que cuesta escribirlos no cuente como nuestro. */
const PROVEEDOR = `
  const { createServer } = require("node:http");
  const suceso = (trozo) => "data: " + JSON.stringify(trozo) + "\\n\\n";
  const servidor = createServer(async (_, respuesta) => {
    respuesta.writeHead(200, { "content-type": "text/event-stream" });
    for (let i = 0; i < ${TROZOS}; i++) {
      const libre = respuesta.write(suceso({ choices: [{ delta: { content: "palabra " } }] }));
      await new Promise((seguir) => (libre ? setImmediate(seguir) : respuesta.once("drain", seguir)));
    }
    respuesta.end(suceso({ choices: [{ delta: {}, finish_reason: "stop" }] }) + "data: [DONE]\\n\\n");
  });
  servidor.listen(0, "127.0.0.1", () => require("node:worker_threads").parentPort.postMessage(servidor.address().port));
`;

/** Una respuesta larga que llega a trozos muy pequeños: el último tiene que costar lo que el primero. */
export async function* medir(): AsyncGenerator<Medida> {
  const proveedor = new Worker(PROVEEDOR, { eval: true });
  const [puerto] = (await once(proveedor, "message")) as [number];
  const url = `http://127.0.0.1:${puerto}`;
  await escuchar(url); // la primera vez se compila todo, y el principio saldría más caro
  const nuestras: Escuchada[] = [];
  const calladas: number[] = [];
  for (let vez = 0; vez < VECES; vez++) {
    nuestras.push(await escuchar(url));
    calladas.push(await vigilarElNucleo(async () => (await fetch(url)).arrayBuffer()));
  }
  await proveedor.terminate();
  yield {
    que: "la última décima parte de una respuesta larga, frente a la primera",
    valor: mediana(nuestras.map(({ ultimos }) => ultimos)),
    referencia: mediana(nuestras.map(({ primeros }) => primeros)),
    unidad: "ms",
  };
  yield {
    que: "lo que más hace esperar el núcleo mientras llega, frente a recibirla sin leerla",
    valor: mediana(nuestras.map(({ espera }) => espera)),
    referencia: mediana(calladas),
    unidad: "ms",
  };
}

interface Escuchada {
  readonly primeros: number;
  readonly ultimos: number;
  readonly espera: number;
}

async function escuchar(url: string): Promise<Escuchada> {
  const llamada: Llamada = {
    proveedor: { ...proveedorPorClave("openai"), url },
    clave: "",
    modelo: "gpt-6-luna",
    esfuerzo: "low",
    sistema: "",
    turnos: [],
    herramientas: [],
    finDeLoEstable: undefined,
    maxTokens: undefined,
  };
  /** Milisegundos que ha trabajado este hilo al llegar cada trozo: lo que espera a la red no es suyo. */
  const trabajado: number[] = [];
  const alTrozo = () => void trabajado.push(performance.eventLoopUtilization().active);
  const espera = await vigilarElNucleo(() => mandar(llamada, { alTrozo, senal: new AbortController().signal }));
  const decima = TROZOS / 10;
  return {
    primeros: trabajado[decima]! - trabajado[0]!,
    ultimos: trabajado.at(-1)! - trabajado.at(-1 - decima)!,
    espera,
  };
}

/** Lo que más ha tenido que esperar otra petición mientras duraba `hacer`. */
async function vigilarElNucleo(hacer: () => Promise<unknown>): Promise<number> {
  const retrasos = monitorEventLoopDelay({ resolution: 1 });
  retrasos.enable();
  await hacer();
  retrasos.disable();
  return retrasos.max / 1e6;
}
