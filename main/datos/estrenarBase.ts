import Database from "better-sqlite3";
import { LISTA_DE_MIGRACIONES } from "./migraciones/lista.ts";
import { aplicarMigracion, REGISTRO } from "./migrar.ts";

/** Escribe una base sin nada más que estos ajustes, al día y en un solo fichero. */
export function estrenarBase(ruta: string, ajustes: Readonly<Record<string, string>>): void {
  const base = new Database(ruta);
  try {
    base.pragma("foreign_keys = ON");
    base.exec(REGISTRO);
    for (const migracion of LISTA_DE_MIGRACIONES) aplicarMigracion(base, migracion);
    const poner = base.prepare("INSERT INTO ajustes (clave, valor) VALUES (?, ?)");
    for (const [clave, valor] of Object.entries(ajustes)) poner.run(clave, valor);
  } finally {
    base.close();
  }
}
