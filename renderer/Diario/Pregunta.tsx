import { useEffect, useRef } from "react";
import { Boton, elFocoSeHaPerdido } from "../kit/index.ts";

interface Props {
  readonly frase: string;
  readonly si: string;
  readonly variante: "peligro" | "primario";
  readonly alSi: () => void;
  readonly alNo: () => void;
}

/** Ocupa el sitio del botón que la abre, y al irse le devuelve el foco. */
export function Pregunta({ frase, si, variante, alSi, alNo }: Props) {
  const caja = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const sitio = caja.current?.parentElement;
    caja.current?.querySelector<HTMLElement>("button:last-of-type")?.focus();
    return () =>
      void requestAnimationFrame(() => {
        if (elFocoSeHaPerdido()) sitio?.querySelector("button")?.focus();
      });
  }, []);
  return (
    <div ref={caja} role="group" aria-label={frase} className="fila">
      <p role="alert">{frase}</p>
      <Boton tamano="sm" variante={variante} onClick={alSi}>
        {si}
      </Boton>
      <Boton tamano="sm" onClick={alNo}>
        No
      </Boton>
    </div>
  );
}
