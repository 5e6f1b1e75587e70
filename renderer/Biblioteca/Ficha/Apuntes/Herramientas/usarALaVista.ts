import { type RefObject, useLayoutEffect, useRef } from "react";

/**
 * En un portátil, lo que sale debajo del botón queda fuera de la ventana, y parece que no ha pasado nada. Si quien lo pidió
 * se ha ido a leer a otra parte de la página, no se le mueve: ya no ve ni la caja ni el botón, que va justo delante de ella.
 */
export function usarALaVista(escribiendo: boolean): RefObject<HTMLDivElement | null> {
  const caja = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { current } = caja;
    if (seVe(current) || seVe(current?.previousElementSibling)) current?.scrollIntoView({ block: "nearest" });
  }, [escribiendo]);
  return caja;
}

function seVe(elemento: Element | null | undefined): boolean {
  const sitio = elemento?.getBoundingClientRect();
  return sitio !== undefined && sitio.top < innerHeight && sitio.bottom > 0;
}
