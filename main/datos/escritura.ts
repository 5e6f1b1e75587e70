import { closeSync, openSync, rmSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import Database from "better-sqlite3";
import { causaAlTrabajar } from "../../comun/textosDeError.ts";

export const YA_NO_EXISTE = "Eso ya no existe. Se ha borrado, aquí o desde otro sitio.";

/** Lo que el estudiante puede entender de un fallo al leer o guardar: que falta sitio, que otro programa lo tiene… */
export function explicarFalloDeLosDatos(fallo: unknown): string | undefined {
  // Con el disco lleno tampoco entran una foto ni una grabación, y eso lo dice el sistema.
  if (fallo instanceof Error && "code" in fallo && fallo.code === "ENOSPC") return causaAlTrabajar(fallo);
  if (!(fallo instanceof Database.SqliteError)) return undefined;
  // Lo que se guarda nombra algo que se ha borrado mientras se escribía.
  return fallo.code === "SQLITE_CONSTRAINT_FOREIGNKEY" ? YA_NO_EXISTE : causaAlTrabajar(fallo);
}

export const probarEscritura = (carpeta: string): boolean => intentarEscribir(carpeta, 0) === null;

/**
 * SQLite llama «disk I/O error» a un disco lleno, y «unable to open» a cualquier otra cosa: el sistema, al intentar lo
 * mismo, dice lo que pasa.
 */
export function buscarLaCausa(fallo: unknown, base: string): unknown {
  const code = fallo instanceof Error && "code" in fallo ? String(fallo.code) : "";
  if (!/^SQLITE_(IOERR|CANTOPEN)/.test(code)) return fallo;
  return intentarEscribir(dirname(base), 65_536) ?? intentarAbrir(base) ?? fallo;
}

function intentarAbrir(fichero: string): unknown {
  try {
    closeSync(openSync(fichero, "r+"));
    return null;
  } catch (fallo) {
    return fallo;
  }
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
