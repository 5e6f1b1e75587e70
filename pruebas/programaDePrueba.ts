import procesos from "node:child_process";
import { existsSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { syncBuiltinESMExports } from "node:module";
import { delimiter, join, resolve } from "node:path";

const PRIMERA_LINEA = `#!${process.execPath}\n`;
const EN_WINDOWS = process.platform === "win32";

/** Un programa de mentira, escrito para Node: su texto, con `fs` a mano. */
export const guionDePrueba = (hacer: string): string => `${PRIMERA_LINEA}const fs = require("node:fs");\n${hacer}\n`;

/** Lo pone en una carpeta, que ha de estar en el PATH, y devuelve el fichero por el que lo encuentra un intérprete. */
export function programaDePrueba(carpeta: string, nombre: string, hacer: string): string {
  const ruta = join(carpeta, nombre);
  writeFileSync(ruta, guionDePrueba(hacer), { mode: 0o755 });
  if (!EN_WINDOWS) return ruta;
  writeFileSync(`${ruta}.cmd`, `@"${process.execPath}" "%~dp0${nombre}" %*\r\n`);
  return `${ruta}.cmd`;
}

function buscarGuion(programa: string): string | undefined {
  const rutas = process.env["PATH"]!.split(delimiter).map((carpeta) => resolve(carpeta, programa));
  return rutas.find((ruta) => existsSync(ruta) && esGuion(ruta));
}

/** Un programa de verdad ocupa mucho más, y no hace falta leerlo. */
const esGuion = (ruta: string) => statSync(ruta).size < 10_000 && readFileSync(ruta, "utf8").startsWith(PRIMERA_LINEA);

// Sin un intérprete delante, Windows no arranca un guion: allí se le da a Node.
if (EN_WINDOWS) {
  for (const nombre of ["spawn", "execFileSync"] as const) {
    const arrancar = procesos[nombre] as (programa: string, argumentos: readonly string[], opciones: object) => unknown;
    const conGuiones: typeof arrancar = (programa, argumentos, opciones) => {
      const guion = buscarGuion(programa);
      return guion
        ? arrancar(process.execPath, [guion, ...argumentos], opciones)
        : arrancar(programa, argumentos, opciones);
    };
    Object.assign(procesos, { [nombre]: conGuiones });
  }
  syncBuiltinESMExports();
}
