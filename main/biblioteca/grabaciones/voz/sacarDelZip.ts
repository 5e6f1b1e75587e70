import { randomUUID } from "node:crypto";
import { mkdir, rm, writeFile } from "node:fs/promises";
import { join } from "node:path";
import { buffer } from "node:stream/consumers";
import { type Entry, openPromise } from "yauzl";
import { ErrorDeUso } from "../../../../comun/errores.ts";
import { renombrar } from "../../../disco/index.ts";

export const EJECUTABLE = "whisper-cli.exe";
export const FICHEROS_DEL_PROGRAMA = [EJECUTABLE, "whisper.dll", "ggml.dll", "ggml-base.dll"] as const;

const esDelPrograma = (nombre: string) => /^(?:whisper-cli\.exe|whisper\.dll|ggml(?:-[a-z0-9]+)*\.dll)$/.test(nombre);

/** Saca del paquete el programa y sus bibliotecas, y nada más. La carpeta de destino cambia entera o no cambia. */
export async function sacarDelZip(zip: string, carpeta: string, destino: string, senal: AbortSignal): Promise<void> {
  const provisional = join(carpeta, `.descomprimiendo-${randomUUID().slice(0, 8)}`);
  const paquete = await openPromise(zip, { autoClose: false });
  try {
    const partes = new Map<string, Entry>();
    for await (const parte of paquete.eachEntry()) {
      const nombre = destinoEnElZip(parte.fileName);
      if (nombre === null) continue;
      if (partes.has(nombre)) throw new ErrorDeUso("El zip trae dos ficheros con el mismo nombre. No se usa.");
      partes.set(nombre, parte);
    }
    const falta = FICHEROS_DEL_PROGRAMA.find((nombre) => !partes.has(nombre));
    if (falta) throw new ErrorDeUso(`Al zip le falta ${falta}. No se usa.`);

    await mkdir(provisional, { recursive: true });
    for (const [nombre, parte] of partes) {
      senal.throwIfAborted();
      const contenido = await buffer(await paquete.openReadStreamPromise(parte));
      await writeFile(join(provisional, nombre), contenido, { flush: true });
    }
    await rm(destino, { recursive: true, force: true }).catch((fallo: unknown) => {
      throw new ErrorDeUso(
        "El programa que había está en uso, seguramente transcribiendo. Espera a que termine y vuelve a intentarlo.",
        String(fallo),
      );
    });
    await renombrar(provisional, destino);
  } finally {
    paquete.close();
    await rm(provisional, { recursive: true, force: true });
  }
}

/** Con qué nombre se saca una parte, o nada si no hace falta. Un fichero del programa en otra carpeta es mala señal. */
function destinoEnElZip(ruta: string): string | null {
  const nombre = ruta.split(/[\\/]/).at(-1)!;
  if (!esDelPrograma(nombre)) return null;
  if (ruta === nombre || ruta === `Release/${nombre}`) return nombre;
  throw new ErrorDeUso("El zip trae ficheros del programa fuera de su sitio. No es el que se espera, y no se usa.");
}
