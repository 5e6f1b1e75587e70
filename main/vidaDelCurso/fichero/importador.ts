// Mira o importa el fichero de un curso desde su propio hilo: uno de 58 MB tendría parada la ventana varios segundos.
import { parentPort, workerData } from "node:worker_threads";
import { avisarDeQueHaAcabado, type EncargoAparte } from "../../datos/index.ts";
import { abrirFicheroDeCurso } from "./abrirFicheroDeCurso.ts";
import { resumirFicheroDeCurso } from "./resumirFicheroDeCurso.ts";

export interface EncargoDeFichero {
  readonly bytes: Uint8Array;
  /** La de los datos, para importarlo; sin ella sólo se mira. */
  readonly carpeta: string | null;
}

const { bytes, carpeta, acabada } = workerData as EncargoDeFichero & EncargoAparte;
try {
  parentPort!.postMessage(await trabajar());
} finally {
  avisarDeQueHaAcabado(acabada);
}

async function trabajar() {
  const abierto = abrirFicheroDeCurso(bytes);
  if ("reparos" in abierto) return { trae: null, reparos: abierto.reparos };
  if (carpeta === null) return { trae: resumirFicheroDeCurso(abierto.fichero), reparos: [] };
  // Arrastra medio núcleo, y para mirar el fichero no hace falta.
  const { importarEnLaCarpeta } = await import("./importarEnLaCarpeta.ts");
  return importarEnLaCarpeta(carpeta, abierto.fichero);
}
