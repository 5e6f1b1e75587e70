import { type RefObject, useLayoutEffect, useRef } from "react";

/**
 * En un portátil, lo que sale debajo del botón queda fuera de la ventana, y parece que no ha pasado nada. Si quien lo pidió
 * se ha ido a leer a otra parte de la página, no se le mueve.
 */
export function usarALaVista(escribiendo: boolean): RefObject<HTMLDivElement | null> {
  const caja = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const sitio = caja.current?.getBoundingClientRect();
    if (sitio && sitio.top < innerHeight && sitio.bottom > 0) caja.current?.scrollIntoView({ block: "nearest" });
  }, [escribiendo]);
  return caja;
}
