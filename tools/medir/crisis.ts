import { hayLenguajeDeCrisis } from "../../renderer/piezas/crisis/detector.ts";
import { normalizarParaDetector } from "../../renderer/piezas/crisis/normalizarParaDetector.ts";
import { mediana, type Medida } from "./medida.ts";

const VECES = 15;
const FRASE =
  "Hoy he ido a clase con Marta, luego he estudiado en la biblioteca y al final no paro de pensar en el examen. ";

/** Mirar si una hoja llena pide ayuda, frente a sólo limpiar su texto. Corre en cada pausa al escribir. */
export async function* medir(): AsyncGenerator<Medida> {
  const lleno = FRASE.repeat(400).slice(0, 40_000);
  for (const [que, texto] of [
    ["ver si una hoja llena pide ayuda", lleno],
    ["ver si una hoja llena y sin un punto pide ayuda", lleno.replaceAll(".", ",")],
  ] as const) {
    const [nuestros, deReferencia]: [number[], number[]] = [[], []];
    for (let vez = 0; vez < VECES; vez += 1) {
      deReferencia.push(cronometrar(() => normalizarParaDetector(texto)));
      nuestros.push(cronometrar(() => hayLenguajeDeCrisis(texto)));
    }
    yield { que, valor: mediana(nuestros), referencia: mediana(deReferencia), unidad: "ms" };
  }
}

function cronometrar(hacer: () => unknown): number {
  const inicio = performance.now();
  hacer();
  return performance.now() - inicio;
}
