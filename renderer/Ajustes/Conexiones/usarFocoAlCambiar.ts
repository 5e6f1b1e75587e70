import { type RefObject, useEffect, useRef } from "react";
import { elFocoSeHaPerdido } from "../../kit/index.ts";

/**
 * Cuando algo cambia de forma desaparece el botón que se ha pulsado, y el teclado volvería al principio de la página. El
 * foco que se pierde así pasa a `elegir`, o al propio sitio.
 */
export function usarFocoAlCambiar(forma: string | null, elegir?: string): RefObject<HTMLDivElement | null> {
  const sitio = useRef<HTMLDivElement>(null);
  const anterior = useRef(forma);
  useEffect(() => {
    const caja = sitio.current;
    if (anterior.current !== forma && elFocoSeHaPerdido()) {
      (elegir ? caja?.querySelector<HTMLElement>(elegir) : caja)?.focus();
    }
    anterior.current = forma;
  }, [forma, elegir]);
  return sitio;
}
