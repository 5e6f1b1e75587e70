import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";

const LINEAS = 200;

const milisegundosDesdeElArranque = () => Math.round(performance.now());
const seMide = () => Boolean(process.env["ORVELA_RENDIMIENTO"]);

/** Con `ORVELA_RENDIMIENTO` puesta, cuánto se ha tardado en llegar hasta aquí. */
export function marcarArranque(punto: string): void {
  if (seMide()) console.log(`[arranque] ${punto}: ${milisegundosDesdeElArranque()} ms`);
}

/** La ventana ya se ve. «arranque.txt» guarda los últimos doscientos arranques para compararlos. */
export function apuntarApertura(carpeta: string): void {
  const tiempo = `abierta en ${milisegundosDesdeElArranque()} ms`;
  console.log(`[ORVELA] ${tiempo}`);
  if (!seMide()) return;
  const fichero = join(carpeta, "arranque.txt");
  try {
    const lineas = [...leerLineas(fichero).slice(1 - LINEAS), `${new Date().toISOString()} · ${tiempo}`];
    writeFileSync(fichero, lineas.map((linea) => `${linea}\n`).join(""));
  } catch {
    // medir no puede estropear un arranque
  }
}

function leerLineas(fichero: string): string[] {
  try {
    return readFileSync(fichero, "utf8")
      .split("\n")
      .filter((linea) => linea.trim() !== "");
  } catch {
    return [];
  }
}
