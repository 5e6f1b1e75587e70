import { closeSync, fsyncSync, openSync, renameSync, statSync } from "node:fs";
import { dirname } from "node:path";
import type { Database } from "better-sqlite3";

/** Cuántas filas tiene cada tabla de verdad, también las que la búsqueda guarda por dentro. */
export function contarFilas(base: Database): ReadonlyMap<string, number> {
  const tablas = base
    .prepare(
      `SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'
         AND (sql IS NULL OR sql NOT LIKE 'CREATE VIRTUAL%') ORDER BY name`,
    )
    .pluck()
    .all() as string[];
  if (tablas.length === 0) throw new Error("la base no tiene ninguna tabla que comprobar");
  const contar = (tabla: string) => base.prepare(`SELECT count(*) FROM "${tabla.replaceAll('"', '""')}"`).pluck();
  return new Map(tablas.map((tabla) => [tabla, contar(tabla).get() as number]));
}

export function compararFilas(deLaBase: ReadonlyMap<string, number>, deLaCopia: ReadonlyMap<string, number>): void {
  for (const [tabla, filas] of deLaBase) {
    const copiadas = deLaCopia.get(tabla) ?? 0;
    if (copiadas !== filas) throw new Error(`la copia tiene ${copiadas} filas de ${tabla} y la base ${filas}`);
  }
}

/**
 * Le da a la copia su nombre definitivo, con sus datos ya en el disco: al revés, un corte de luz dejaría con ese
 * nombre un fichero a medias.
 */
export function darPorBuena(aMedias: string, ruta: string): void {
  llevarAlDisco(aMedias);
  renameSync(aMedias, ruta);
  llevarAlDisco(dirname(ruta));
}

function llevarAlDisco(ruta: string): void {
  const esCarpeta = statSync(ruta).isDirectory();
  if (esCarpeta && process.platform === "win32") return;
  const fichero = openSync(ruta, esCarpeta ? "r" : "r+");
  try {
    fsyncSync(fichero);
  } finally {
    closeSync(fichero);
  }
}
