// Contesta desde su propio hilo, con el mismo código que el núcleo, a las peticiones que tardan en leerse.
import { parentPort } from "node:worker_threads";
import { cerrarSobre } from "./anfitrion/index.ts";
import { abrirBaseEnOtroHilo, avisarDeQueHaAcabado, cerrarBase, obtenerBase } from "./datos/index.ts";
import type { LecturaHecha, LecturaPedida } from "./leerAparte.ts";
import { atenderPeticion } from "./nucleo/index.ts";
import { REGISTRADORES } from "./registradores.ts";

for (const registrar of REGISTRADORES) registrar();

let turno = Promise.resolve();
parentPort!.on("message", (pedida: LecturaPedida) => {
  turno = turno.then(() => leer(pedida));
});

/** La base se suelta antes de contestar: mientras alguien la tenga abierta, no se puede cambiar por otra. */
async function leer({ carpeta, canal, args, acabada, puerto }: LecturaPedida): Promise<void> {
  let hecha: LecturaHecha | null = null;
  try {
    abrirBaseEnOtroHilo(carpeta);
    obtenerBase().pragma("query_only = ON");
    hecha = await atenderPeticion(canal, args, undefined as never).then(
      (valor) => ({ sobre: cerrarSobre(valor) }),
      (fallo: Error) => ({ frase: fallo.message }),
    );
  } catch (fallo) {
    console.error(`[lector] ${canal}:`, fallo); // y se sigue: detrás puede haber otras esperando
  } finally {
    cerrarBase();
    avisarDeQueHaAcabado(acabada);
  }
  puerto.postMessage(hecha);
}
