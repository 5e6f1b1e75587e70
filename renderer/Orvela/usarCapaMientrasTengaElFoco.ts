import { type RefObject, useEffect, useEffectEvent, useRef } from "react";
import { abrirCapa, cerrarCapa, esLaDeArriba, type Manija } from "../kit/index.ts";

/**
 * El panel está al lado de la página, no encima: sólo mientras se escribe en él callan los atajos de la página, y
 * Escape lo cierra. Escucha al documento y no a React, que también le contaría lo que pasa en los diálogos que abre.
 */
export function usarCapaMientrasTengaElFoco(alCerrar: () => void): RefObject<HTMLElement | null> {
  const panel = useRef<HTMLElement>(null);
  const cerrar = useEffectEvent(alCerrar);
  useEffect(() => {
    const sitio = panel.current;
    if (!sitio) return;
    let capa: Manija | null = null;
    const dejarDeEstarEncima = () => {
      if (capa) cerrarCapa(capa);
      capa = null;
    };
    const alEntrar = () => {
      capa ??= abrirCapa("orvela");
    };
    const alSalir = ({ relatedTarget }: FocusEvent) => {
      if (!(relatedTarget instanceof Node && sitio.contains(relatedTarget))) dejarDeEstarEncima();
    };
    const alPulsarTecla = (suceso: KeyboardEvent) => {
      if (suceso.key !== "Escape" || !capa || !esLaDeArriba(capa)) return;
      suceso.preventDefault();
      cerrar();
    };
    sitio.addEventListener("focusin", alEntrar);
    sitio.addEventListener("focusout", alSalir);
    document.addEventListener("keydown", alPulsarTecla);
    return () => {
      sitio.removeEventListener("focusin", alEntrar);
      sitio.removeEventListener("focusout", alSalir);
      document.removeEventListener("keydown", alPulsarTecla);
      dejarDeEstarEncima();
    };
  }, []);
  return panel;
}
