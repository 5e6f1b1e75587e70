import { existsSync } from "node:fs";
import { homedir } from "node:os";
import { join, resolve } from "node:path";

/** El programa corre desde sus fuentes, sin construir. */
export const EN_DESARROLLO = import.meta.filename.endsWith(".ts");

/** Carpeta que contiene «dist»; en desarrollo, la del repositorio. */
const RAIZ = resolve(import.meta.dirname, "../..");

/** La interfaz construida. */
export const CARPETA_DE_LA_INTERFAZ = join(RAIZ, "dist", "renderer");

/** Hay fuentes alrededor: sólo entonces se puede abrir la puerta de las pruebas. */
export const hayFuentes = (): boolean => existsSync(join(RAIZ, "tsconfig.json"));

/** La carpeta que el sistema reserva a cada programa para los datos de su usuario. */
export function carpetaDeLaAplicacion(entorno = process.env, sistema = process.platform): string {
  if (sistema === "darwin") return join(homedir(), "Library", "Application Support", "ORVELA");
  if (sistema === "win32") return join(entorno["APPDATA"] ?? join(homedir(), "AppData", "Roaming"), "ORVELA");
  return join(entorno["XDG_CONFIG_HOME"] ?? join(homedir(), ".config"), "ORVELA");
}

/** Dónde viven los datos: lo que diga `ORVELA_DATOS`, junto al código en desarrollo, o el sitio de siempre. */
export function elegirCarpetaDeDatos(entorno = process.env): string {
  if (entorno["ORVELA_DATOS"]) return resolve(entorno["ORVELA_DATOS"]);
  return EN_DESARROLLO ? resolve(RAIZ, "..", "02_datos") : carpetaDeLaAplicacion(entorno);
}
