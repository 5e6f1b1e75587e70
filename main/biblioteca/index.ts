import { rm } from "node:fs/promises";
import { consultarUna, ejecutar } from "../datos/index.ts";

/** Quita de la cola lo que estuviera por hacer con estas fuentes. */
export const borrarTrabajosDeFuentes = (fuentes: readonly number[]): number =>
  ejecutar(
    `DELETE FROM trabajos
     WHERE json_valid(carga) AND json_extract(carga, '$.fuente_id') IN (SELECT value FROM json_each(?))`,
    JSON.stringify(fuentes),
  ).cambios;

/** Borra los ficheros de unas fuentes que ya no están, menos los que use alguna otra. */
export async function borrarFicherosHuerfanos(
  ficheros: readonly { readonly ruta: string; readonly hash: string | null }[],
): Promise<void> {
  for (const { ruta, hash } of ficheros) {
    const enUso = consultarUna("SELECT 1 FROM fuentes WHERE ruta_fichero = ? OR hash_contenido = ?", ruta, hash);
    if (!enUso) await rm(ruta, { force: true });
  }
}
