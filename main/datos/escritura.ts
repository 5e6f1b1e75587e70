import { rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";

export const probarEscritura = (carpeta: string): boolean => intentarEscribir(carpeta, 0) === null;

/** SQLite llama «disk I/O error» a un disco lleno: el sistema, al escribir lo mismo, dice lo que pasa. */
export function buscarLaCausa(fallo: unknown, carpeta: string): unknown {
  const code = fallo instanceof Error && "code" in fallo ? String(fallo.code) : "";
  return /^SQLITE_(IOERR|CANTOPEN)/.test(code) ? (intentarEscribir(carpeta, 65_536) ?? fallo) : fallo;
}

/** Lo que contesta el sistema al dejar un fichero de ese tamaño en la carpeta, o nada si se puede. */
function intentarEscribir(carpeta: string, bytes: number): unknown {
  const prueba = join(carpeta, `.puedo-escribir-${Date.now()}`);
  try {
    writeFileSync(prueba, Buffer.alloc(bytes));
    return null;
  } catch (fallo) {
    return fallo;
  } finally {
    borrarSiSePuede(prueba);
  }
}

function borrarSiSePuede(ruta: string): void {
  try {
    rmSync(ruta, { force: true });
  } catch {
    // Lo que cuenta es si se ha podido escribir.
  }
}
