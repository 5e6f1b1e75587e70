import { type RefObject, useLayoutEffect, useRef, useState } from "react";

type Presencia = "dentro" | "saliendo" | "fuera";

/** Lo que más puede durar una salida. Con la ventana oculta las animaciones no avanzan, y la pieza no se iría nunca. */
const TOPE_DE_SALIDA = 600;

/**
 * Mantiene una pieza en pantalla mientras dura su salida. Quien la usa pinta `data-presencia` y deja el movimiento
 * a la hoja de estilos: así lo recortan solas las preferencias de movimiento.
 */
export function usarPresencia<E extends HTMLElement>(
  abierto: boolean,
): { readonly presencia: Presencia; readonly pieza: RefObject<E | null> } {
  const pieza = useRef<E>(null);
  const [presencia, ponerPresencia] = useState<Presencia>(abierto ? "dentro" : "fuera");
  if (abierto && presencia !== "dentro") ponerPresencia("dentro");
  if (!abierto && presencia === "dentro") ponerPresencia("saliendo");

  useLayoutEffect(() => {
    if (presencia !== "saliendo") return;
    let vigente = true;
    const irse = () => {
      if (vigente) ponerPresencia("fuera");
    };
    const animaciones = pieza.current?.getAnimations({ subtree: true }) ?? [];
    const acabables = animaciones.filter(({ effect }) => effect?.getComputedTiming().endTime !== Infinity);
    void Promise.allSettled(acabables.map(({ finished }) => finished)).then(irse);
    const tope = setTimeout(irse, TOPE_DE_SALIDA);
    return () => {
      vigente = false;
      clearTimeout(tope);
    };
  }, [presencia]);

  return { presencia, pieza };
}
