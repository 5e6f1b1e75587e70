// Contesta desde su propio hilo, con el mismo código que el núcleo, a las peticiones que tardan en leerse.
import { parentPort } from "node:worker_threads";
import { cerrarSobre } from "./anfitrion/index.ts";
import {
  abrirBaseEnOtroHilo,
  avisarDeQueHaAcabado,
  cerrarBase,
  estaAbiertaLaBase,
  obtenerBase,
  obtenerCarpetaDeDatos,
} from "./datos/index.ts";
import type { LecturaHecha, LecturaPedida } from "./leerAparte.ts";
import { atenderPeticion } from "./nucleo/index.ts";
import { REGISTRADORES } from "./registradores.ts";

for (const registrar of REGISTRADORES) registrar();

let turno = Promise.resolve();
parentPort!.on("message", (pedida: LecturaPedida) => {
  turno = turno.then(() => leer(pedida));
});

async function leer({ carpeta, canal, args, acabada, puerto }: LecturaPedida): Promise<void> {
  let hecha: LecturaHecha | null = null;
  try {
    dejarAbierta(carpeta);
    hecha = await atenderPeticion(canal, args, undefined as never).then(
      (valor) => ({ sobre: cerrarSobre(valor) }),
      (fallo: Error) => ({ frase: fallo.message }),
    );
  } catch (fallo) {
    console.error(`[lector] ${canal}:`, fallo); // y se sigue: detrás puede haber otras esperando
  } finally {
    avisarDeQueHaAcabado(acabada);
  }
  puerto.postMessage(hecha);
}

/** Recién abierta no tiene nada en la memoria, y leer el material de dos años cuesta el triple: se cierra con el hilo. */
function dejarAbierta(carpeta: string): void {
  if (estaAbiertaLaBase() && obtenerCarpetaDeDatos() === carpeta) return;
  cerrarBase();
  abrirBaseEnOtroHilo(carpeta);
  obtenerBase().pragma("query_only = ON");
}
