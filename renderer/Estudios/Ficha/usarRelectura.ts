import { useCallback, useRef } from "react";
import { usarLectura } from "../../kit/index.ts";

/** Como `usarLectura`, y además se puede esperar a que lo nuevo esté puesto. */
export function usarRelectura<T>(leer: () => Promise<T>) {
  const enVuelo = useRef<Promise<unknown>>(undefined);
  const leerYAnotarlo = useCallback(() => {
    const lectura = leer();
    enVuelo.current = lectura;
    return lectura;
  }, [leer]);
  const carga = usarLectura(leerYAnotarlo);

  const releer = async () => {
    carga.recargar();
    await enVuelo.current?.catch(() => {}); // el fallo ya lo cuenta la carga
  };
  return { ...carga, releer };
}
