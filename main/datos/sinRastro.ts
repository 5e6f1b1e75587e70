import { obtenerBase } from "./base.ts";
import { enTransaccion } from "./transaccion.ts";

/**
 * SQLite deja lo borrado en las páginas libres del fichero, y allí se puede leer durante años. Lo que se escribe o se
 * borra dentro de `hacer` no deja nada; siempre encendido, borrar un curso tardaría mucho más.
 */
export function sinRastro<T>(hacer: () => T): T {
  const base = obtenerBase();
  base.pragma("secure_delete = ON");
  try {
    return hacer();
  } finally {
    base.pragma("secure_delete = OFF");
  }
}

/**
 * Al repartir filas entre páginas, SQLite deja alguna copia suelta en los huecos, y borrar la fila no la alcanza. Escribir
 * de nuevo la tabla entera, que tiene que ser pequeña, sí.
 */
export function rehacerSinRastro(tabla: string): void {
  const base = obtenerBase();
  if (base.inTransaction) {
    throw new Error("Dentro de una transacción, rehacer una tabla borraría lo que cuelga de ella");
  }
  const filas = base.prepare<[], Record<string, unknown>>(`SELECT * FROM ${tabla}`).all();
  base.pragma("foreign_keys = OFF");
  try {
    sinRastro(() =>
      enTransaccion(base, () => {
        base.exec(`DELETE FROM ${tabla}`);
        const columnas = Object.keys(filas[0] ?? {});
        if (columnas.length === 0) return;
        const insertar = base.prepare(`INSERT INTO ${tabla} VALUES (${columnas.map((una) => `@${una}`).join(", ")})`);
        for (const fila of filas) insertar.run(fila);
      }),
    );
  } finally {
    base.pragma("foreign_keys = ON");
  }
  // Hasta pasarlo del registro al fichero, lo borrado se sigue leyendo en los dos; y un corte de luz lo dejaría así.
  base.pragma("wal_checkpoint(TRUNCATE)");
}
