import { closeSync, fsyncSync, openSync, renameSync } from "node:fs";
import { open, rename } from "node:fs/promises";
import { dirname } from "node:path";
import { insistir, insistirDeUnaVez } from "./insistir.ts";

export const renombrar = (origen: string, destino: string): Promise<void> => insistir(() => rename(origen, destino));

/**
 * Le da a un fichero recién escrito su nombre definitivo, con sus datos ya en el disco: al revés, un corte de luz dejaría
 * con ese nombre un fichero vacío.
 */
export async function darPorBueno(aMedias: string, destino: string): Promise<void> {
  await insistir(async () => {
    await llevarAlDisco(aMedias, "r+");
    await rename(aMedias, destino);
  });
  await llevarAlDisco(dirname(destino), "r").catch(() => {}); // no todos los discos saben hacerlo con una carpeta
}

/** Lo mismo para quien no puede esperar: mientras tanto el programa no hace otra cosa. */
export function darPorBuenoDeUnaVez(aMedias: string, destino: string): void {
  insistirDeUnaVez(() => {
    llevarAlDiscoDeUnaVez(aMedias, "r+");
    renameSync(aMedias, destino);
  });
  try {
    llevarAlDiscoDeUnaVez(dirname(destino), "r");
  } catch {
    // Igual que arriba.
  }
}

async function llevarAlDisco(ruta: string, modo: "r" | "r+"): Promise<void> {
  await using abierto = await open(ruta, modo);
  await abierto.sync();
}

function llevarAlDiscoDeUnaVez(ruta: string, modo: "r" | "r+"): void {
  const abierto = openSync(ruta, modo);
  try {
    fsyncSync(abierto);
  } finally {
    closeSync(abierto);
  }
}
