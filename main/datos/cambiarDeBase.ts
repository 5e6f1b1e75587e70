import { constants } from "node:fs";
import { copyFile, mkdir, rm } from "node:fs/promises";
import { join } from "node:path";
import Database from "better-sqlite3";
import { darPorBueno } from "../disco/index.ts";
import { abrirBase, cerrarBase } from "./base.ts";
import { obtenerCarpetaDeDatos, obtenerRutaDeLaBase } from "./carpeta.ts";
import { copiasEnCurso, nombrarCopiaDeRestaurar } from "./copias.ts";
import { esperarTrabajosAparte } from "./ejecutarAparte.ts";

let apartada: PromiseWithResolvers<void> | null = null;

const alApartar = new Set<() => Promise<void>>();

/** Para quien se queda con la base abierta en otro hilo: cuando haya que cambiarla, la suelta. */
export const alApartarLaBase = (soltar: () => Promise<void>): void => void alApartar.add(soltar);

/**
 * Mientras se cambia la base, quien quiera preguntarle algo espera a esto. Si el cambio sale bien no llega nunca, porque
 * el programa vuelve a empezar: la pantalla no se llena de fallos por el camino.
 */
export const esperaPorLaBase = (): Promise<void> | null => apartada?.promise ?? null;

/** Cierra la base y la deja en un solo fichero, sin nada pendiente al lado, para copiarla o cambiarla por otra. */
export async function apartarBase(): Promise<void> {
  apartada ??= Promise.withResolvers();
  await esperarALosDemas();
  cerrarBase();
  const sola = new Database(obtenerRutaDeLaBase(), { fileMustExist: true });
  try {
    sola.pragma("journal_mode = DELETE"); // falla si alguien más la tiene abierta
  } finally {
    sola.close();
  }
}

/** Un curso que se está importando, o la copia de la semana, usan la base desde su propio hilo. */
async function esperarALosDemas(): Promise<void> {
  await Promise.all(copiasEnCurso.values());
  await esperarTrabajosAparte();
  if (copiasEnCurso.size > 0) await esperarALosDemas();
  await Promise.all(Array.from(alApartar, (soltar) => soltar()));
}

export function volverALaApartada(): void {
  try {
    abrirBase(obtenerCarpetaDeDatos());
  } catch (fallo) {
    console.error("[restaurar] no se ha podido volver a abrir la base:", fallo);
  }
  apartada?.resolve();
  apartada = null;
}

/** Va byte a byte: también guarda una base dañada, que es cuando más falta hace restaurar. */
export async function guardarLaApartada(): Promise<string> {
  const { ruta, aMedias } = nombrarCopiaDeRestaurar(obtenerCarpetaDeDatos());
  try {
    await mkdir(join(obtenerCarpetaDeDatos(), "copias"), { recursive: true, mode: 0o700 });
    await copyFile(obtenerRutaDeLaBase(), aMedias, constants.COPYFILE_FICLONE);
    await darPorBueno(aMedias, ruta);
    return ruta;
  } catch (fallo) {
    await rm(aMedias, { force: true }).catch(() => {});
    throw fallo;
  }
}

/** De una vez: un corte deja la de antes o la nueva, entera. */
export const ponerOtraBase = (nueva: string): Promise<void> => darPorBueno(nueva, obtenerRutaDeLaBase());
