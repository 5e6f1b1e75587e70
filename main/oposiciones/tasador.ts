// Lee y comprueba un fichero de oposición en su propio hilo: uno grande pararía la ventana más de un segundo.
import { createHash } from "node:crypto";
import { readFileSync, statSync } from "node:fs";
import { parentPort, workerData } from "node:worker_threads";
import type { ResumenDelPaquete } from "../../bridge/contrato/paqueteDeOposicion.ts";
import { descodificarTexto } from "../disco/index.ts";
import {
  avisoDelPaquete,
  type LecturaDeOposicion,
  leerPaqueteDeOposicion,
  TAMANO_MAXIMO_DEL_PAQUETE,
} from "./paquete/leerPaquete.ts";
import { resumenDelPaquete } from "./paquete/resumenDelPaquete.ts";

export interface EncargoDelTasador {
  readonly ruta: string;
}

/** Lo que se cuenta de un fichero sin tenerlo abierto. */
export interface Tasacion {
  readonly trae: ResumenDelPaquete | null;
  readonly aviso: string | null;
  readonly problemas: readonly string[];
  /** De sus bytes, para saber después si sigue siendo el mismo. */
  readonly huella: string;
}

const { ruta } = workerData as EncargoDelTasador;
parentPort!.postMessage(tasar());

function tasar(): Tasacion {
  const { lectura, huella } = leer();
  return {
    trae: lectura.paquete && resumenDelPaquete(lectura.paquete),
    aviso: avisoDelPaquete(lectura),
    problemas: lectura.problemas,
    huella,
  };
}

function leer(): { readonly lectura: LecturaDeOposicion; readonly huella: string } {
  const noSirve = (problema: string) => ({ lectura: { paquete: null, problemas: [problema] }, huella: "" });
  try {
    if (statSync(ruta).size > TAMANO_MAXIMO_DEL_PAQUETE) {
      return noSirve("El fichero pasa de 64 MB. No es un paquete de oposición.");
    }
    const contenido = readFileSync(ruta);
    const huella = createHash("sha256").update(contenido).digest("hex");
    return { lectura: leerPaqueteDeOposicion(descodificarTexto(contenido)), huella };
  } catch {
    return noSirve("El fichero no se puede leer.");
  }
}
