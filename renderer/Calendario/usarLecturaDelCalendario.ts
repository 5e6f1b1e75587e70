import { useEffect } from "react";
import { alCambiarElCalendario } from "../almacenes/index.ts";
import { type Lectura, usarLectura } from "../kit/index.ts";

/** Como `usarLectura`, y vuelve a leer cada vez que cambia algo del calendario. */
export function usarLecturaDelCalendario<T>(leer: () => Promise<T>): Lectura<T> {
  const lectura = usarLectura(leer);
  const { recargar } = lectura;
  useEffect(() => alCambiarElCalendario(recargar), [recargar]);
  return lectura;
}
