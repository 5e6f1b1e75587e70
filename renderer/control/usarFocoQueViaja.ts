import { useCallback, useLayoutEffect, useRef } from "react";
import { type Accion, accionContraria } from "./CabeceraDeLosa.tsx";

/** Quien coloca con el teclado sigue en la misma losa mientras viaja, aunque su botón se haya apagado al llegar. */
export function usarFocoQueViaja(orden: readonly string[], ocultas: readonly string[]) {
  const pulsado = useRef<{ readonly id: string; readonly accion: Accion } | null>(null);
  useLayoutEffect(() => {
    if (!pulsado.current) return;
    const { id, accion } = pulsado.current;
    pulsado.current = null;
    const marco = document.querySelector(`[data-losa="${id}"]`);
    const boton = (cual: string) => marco?.querySelector<HTMLElement>(`[data-accion${cual}]:enabled`);
    (boton(`="${accion}"`) ?? boton(`="${accionContraria[accion]}"`) ?? boton(""))?.focus();
  }, [orden, ocultas]);
  return useCallback((id: string, accion: Accion) => void (pulsado.current = { id, accion }), []);
}
