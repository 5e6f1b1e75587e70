import { existsSync } from "node:fs";
import { homedir } from "node:os";
import { join, resolve } from "node:path";

/** El programa corre desde sus fuentes, sin construir. */
export const EN_DESARROLLO = import.meta.filename.endsWith(".ts");

/** Carpeta que contiene «dist»; en desarrollo, la del repositorio. */
const RAIZ = resolve(import.meta.dirname, "../..");

export const CARPETA_DE_LA_INTERFAZ = join(RAIZ, "dist", "renderer");

/** En desarrollo la interfaz no sale de su carpeta, sino de un servidor que la va construyendo. */
export const SERVIDOR_DE_DESARROLLO = EN_DESARROLLO ? process.env["ORVELA_INTERFAZ"] : undefined;

/** El programa corre junto a su código: sólo entonces se le pueden hacer pruebas por dentro. */
export const hayFuentes = (): boolean => existsSync(join(RAIZ, "tsconfig.json"));

/** La carpeta que el sistema reserva a cada programa para los datos de su usuario. */
function carpetaDeLaAplicacion(): string {
  const { env: entorno, platform: sistema } = process;
  if (sistema === "darwin") return join(homedir(), "Library", "Application Support", "ORVELA");
  if (sistema === "win32") return join(entorno["APPDATA"] ?? join(homedir(), "AppData", "Roaming"), "ORVELA");
  return join(entorno["XDG_CONFIG_HOME"] || join(homedir(), ".config"), "ORVELA");
}

/** Dónde viven los datos: lo que diga `ORVELA_DATOS`, junto al código en desarrollo, o el sitio de siempre. */
export function elegirCarpetaDeDatos(): string {
  if (process.env["ORVELA_DATOS"]) return resolve(process.env["ORVELA_DATOS"]);
  return EN_DESARROLLO ? resolve(RAIZ, "..", "02_datos") : carpetaDeLaAplicacion();
}

/** Se puede abrir una ventana. En Linux hace falta una pantalla, salvo en las pruebas, que la dibujan sin ella. */
export const hayPantalla = (): boolean =>
  process.platform !== "linux" ||
  Boolean(process.env["DISPLAY"] || process.env["WAYLAND_DISPLAY"]) ||
  puertaDePruebas().includes("--headless");

/**
 * Una ventana dibujada sin pantalla, con una cámara y un micrófono que se inventa el navegador. Se abre más de cien veces
 * en cada pasada de las pruebas: con la red y el dibujo en su mismo proceso cuesta una cuarta parte menos.
 */
const SIN_PANTALLA = [
  "--headless",
  "--use-fake-device-for-media-stream",
  "--enable-features=NetworkServiceInProcess2",
  "--in-process-gpu",
  "--no-unsandboxed-zygote",
];

/** Sólo con las fuentes delante se puede mirar dentro de la ventana (`ORVELA_DEPURAR`) o dibujarla sin pantalla. */
export function puertaDePruebas(): string[] {
  const puerto = process.env["ORVELA_DEPURAR"];
  if (puerto === undefined || !hayFuentes()) return [];
  const mirilla = [`--remote-debugging-port=${Number(puerto)}`, "--remote-debugging-address=127.0.0.1"];
  return process.env["ORVELA_OCULTA"] ? [...mirilla, ...SIN_PANTALLA] : mirilla;
}
