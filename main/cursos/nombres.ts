import { normalizarNombre } from "../../comun/texto/textos.ts";
import { consultarTodas } from "../datos/index.ts";

/** La ficha que ya tiene ese nombre, aunque cambien tildes, mayúsculas o espacios. */
export function buscarFichaPorNombre<F extends { readonly nombre: string }>(
  tabla: "centros" | "profesores",
  nombre: string,
): F | null {
  const clave = normalizarNombre(nombre);
  if (clave === "") return null;
  const fichas = consultarTodas<F & { readonly nombre_norm: string | null }>(
    `SELECT * FROM ${tabla} WHERE nombre_norm = ? OR COALESCE(nombre_norm, '') = '' ORDER BY id`,
    clave,
  );
  const escrito = nombre.trim().toLowerCase();
  return (
    fichas.find(({ nombre_norm }) => nombre_norm === clave) ??
    fichas.find((ficha) => !ficha.nombre_norm && ficha.nombre.trim().toLowerCase() === escrito) ??
    null
  );
}
