import { useLayoutEffect, useRef } from "react";

const contenido = () => document.getElementById("contenido");

/**
 * Al entrar en algo se empieza a leer por arriba, y al volver el foco está en la tarjeta por la que se entró.
 * `sitio` es la clave de lo que se ve, la misma que lleva su tarjeta; vacío en la página principal.
 */
export function usarSitio(sitio: string): void {
  const anterior = useRef(sitio);
  useLayoutEffect(() => {
    const vengoDe = anterior.current;
    anterior.current = sitio;
    if (vengoDe === sitio) return;
    const tarjeta = document.querySelector<HTMLElement>(`[data-tarjeta="${vengoDe}"]`);
    contenido()?.scrollTo(0, 0);
    (tarjeta ?? contenido())?.focus();
  }, [sitio]);
}

/** Lo que se acaba de pulsar ya no está: sin esto, con el teclado habría que volver a cruzar la barra entera. */
export function recogerElFoco(donde = contenido()): void {
  const { activeElement: ahora, body } = document;
  const seEstaYendo = ahora?.closest('[data-presencia="saliendo"]') != null;
  if (ahora === body || seEstaYendo) donde?.focus({ preventScroll: true });
}
