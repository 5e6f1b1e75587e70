// Contesta desde su propio hilo, con el mismo código que el núcleo, a las peticiones que tardan en leerse.
import { parentPort, workerData } from "node:worker_threads";
import { abrirBaseEnOtroHilo, avisarDeQueHaAcabado, cerrarBase } from "./datos/index.ts";
import type { LecturaHecha, LecturaPedida } from "./leerAparte.ts";
import { atenderPeticion } from "./nucleo/index.ts";
import { REGISTRADORES } from "./registradores.ts";

for (const registrar of REGISTRADORES) registrar();

let turno = Promise.resolve();
parentPort!.on("message", (pedida: LecturaPedida) => {
  turno = turno.then(() => leer(pedida));
});

async function leer({ canal, args, acabada, puerto }: LecturaPedida): Promise<void> {
  const hecha = await contestar(canal, args).then(
    (valor): LecturaHecha => ({ valor }),
    (fallo: Error): LecturaHecha => ({ frase: fallo.message }),
  );
  cerrarBase(); // mientras alguien la tenga abierta no se puede cambiar por otra
  avisarDeQueHaAcabado(acabada);
  puerto.postMessage(hecha);
}

async function contestar(canal: string, args: readonly unknown[]): Promise<unknown> {
  abrirBaseEnOtroHilo(workerData as string);
  return atenderPeticion(canal, args, undefined as never); // ninguna de ellas mira quién pregunta
}
