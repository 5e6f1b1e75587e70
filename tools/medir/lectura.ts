import { setTimeout as esperar } from "node:timers/promises";
import type { Page } from "playwright-core";
import { abrirGaleria } from "../galeria/abrirGaleria.ts";
import { mediana, type Medida } from "./medida.ts";

declare const abrirApunte: () => Promise<number>;
declare const ponerDeUnaVez: () => Promise<number>;

const VECES = 7;

/** Abrir un apunte de 400.000 caracteres, frente a convertirlo entero a HTML y ponerlo de una vez. */
export async function* medir(): AsyncGenerator<Medida> {
  await using galeria = await abrirGaleria();
  const { pagina } = galeria;
  const nuestros: Apertura[] = [];
  const deUnaVez: Apertura[] = [];
  for (let vez = 0; vez < VECES; vez++) {
    await galeria.estrenar({ pagina: "lectura.html" });
    await esperar(500); // lo que se tarda, como poco, en elegir qué abrir
    nuestros.push(await vigilar(pagina, () => pagina.evaluate(() => abrirApunte())));
    await galeria.estrenar({ pagina: "lectura.html" });
    deUnaVez.push(await vigilar(pagina, () => pagina.evaluate(() => ponerDeUnaVez())));
  }
  const comparar = (que: string, cual: keyof Apertura): Medida => ({
    que,
    valor: mediana(nuestros.map((apertura) => apertura[cual])),
    referencia: mediana(deUnaVez.map((apertura) => apertura[cual])),
    unidad: "ms",
  });
  yield comparar("empezar a leer un apunte largo", "primeraPantalla");
  yield comparar("la tarea más larga al abrirlo", "tareaMasLarga");
}

interface Apertura {
  readonly primeraPantalla: number;
  readonly tareaMasLarga: number;
}

interface SucesoDeLaTraza {
  readonly name: string;
  readonly tid: number;
  readonly pid: number;
  /** Lo que ha trabajado el hilo, en microsegundos: no cuenta lo que espera a que otro programa suelte el procesador. */
  readonly tdur?: number;
  readonly args: { readonly name?: string };
}

/** Mientras dura una tarea, la página no contesta a nadie. */
async function vigilar(pagina: Page, abrir: () => Promise<number>): Promise<Apertura> {
  const navegador = pagina.context().browser()!;
  await navegador.startTracing(pagina, { categories: ["toplevel", "__metadata"] });
  const primeraPantalla = await abrir();
  const { traceEvents } = JSON.parse(String(await navegador.stopTracing())) as { traceEvents: SucesoDeLaTraza[] };
  const principales = traceEvents.filter(({ name, args }) => name === "thread_name" && args.name === "CrRendererMain");
  const tareas = traceEvents.filter(
    ({ name, pid, tid }) =>
      name === "ThreadControllerImpl::RunTask" && principales.some((hilo) => hilo.pid === pid && hilo.tid === tid),
  );
  return { primeraPantalla, tareaMasLarga: Math.max(...tareas.map(({ tdur = 0 }) => tdur)) / 1000 };
}
