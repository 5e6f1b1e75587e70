import { useEffect, useEffectEvent } from "react";

/** Lo que se pulsa en cualquier sitio de la página, mientras la pieza está a la vista. Se entera la última. */
export function usarTeclado(alPulsar: (suceso: KeyboardEvent) => void): void {
  const alPulsarAhora = useEffectEvent(alPulsar);
  useEffect(() => {
    const oir = (suceso: KeyboardEvent) => alPulsarAhora(suceso);
    window.addEventListener("keydown", oir);
    return () => window.removeEventListener("keydown", oir);
  }, []);
}
