import { fork } from "node:child_process";
import { Programa } from "../../pruebas/extremo/programa.ts";
import { mediana, type Medida } from "./medida.ts";

const UN_KILO = "x".repeat(1024);
const SEGUIDAS = 2000;
const A_LA_VEZ = 5000;

/** Con este argumento, este mismo fichero es el otro proceso: devuelve lo que le llega. */
const ECO = "eco";
if (process.argv[2] === ECO) process.on("message", (mensaje) => process.send!(mensaje));

/** Una petición de 1 KB de la página al núcleo y vuelta, frente a lo mismo entre dos procesos de Node. */
export async function* medir(): AsyncGenerator<Medida> {
  await using orvela = await Programa.abrir();
  await orvela.pagina.waitForLoadState("networkidle");
  const dePagina = await orvela.pagina.evaluate(medirPeticiones, {
    texto: UN_KILO,
    seguidas: SEGUIDAS,
    aLaVez: A_LA_VEZ,
  });
  const entreProcesos = await medirEntreProcesos();
  yield { que: "una petición", valor: dePagina.mediana, referencia: entreProcesos.mediana, unidad: "ms" };
  yield { que: "peticiones", valor: dePagina.ritmo, referencia: entreProcesos.ritmo, unidad: "por segundo" };
}

/** Corre en la página. La operación no toca los datos: lo que se mide es el camino. */
async function medirPeticiones({ texto, seguidas, aLaVez }: { texto: string; seguidas: number; aLaVez: number }) {
  const pedir = window.orvela.app.sonando as (texto: unknown) => Promise<void>;
  const tiempos: number[] = [];
  for (let vez = 0; vez < seguidas; vez++) {
    const inicio = performance.now();
    await pedir(texto);
    tiempos.push(performance.now() - inicio);
  }
  const inicio = performance.now();
  await Promise.all(Array.from({ length: aLaVez }, () => pedir(texto)));
  const ritmo = aLaVez / ((performance.now() - inicio) / 1000);
  return { mediana: tiempos.toSorted((a, b) => a - b)[seguidas >> 1]!, ritmo };
}

async function medirEntreProcesos() {
  const eco = fork(import.meta.filename, [ECO]);
  const pedir = () =>
    new Promise((seguir) => {
      eco.once("message", seguir);
      eco.send(UN_KILO);
    });
  const tiempos: number[] = [];
  for (let vez = 0; vez < SEGUIDAS; vez++) {
    const inicio = performance.now();
    await pedir();
    tiempos.push(performance.now() - inicio);
  }
  const inicio = performance.now();
  const todas = Promise.withResolvers<void>();
  let vueltas = 0;
  eco.on("message", () => ++vueltas === A_LA_VEZ && todas.resolve());
  for (let vez = 0; vez < A_LA_VEZ; vez++) eco.send(UN_KILO);
  await todas.promise;
  const ritmo = A_LA_VEZ / ((performance.now() - inicio) / 1000);
  eco.kill();
  return { mediana: mediana(tiempos), ritmo };
}
