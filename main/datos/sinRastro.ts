import { obtenerBase } from "./base.ts";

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
