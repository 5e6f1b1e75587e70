import { type ReactNode, useRef, useState } from "react";
import { Boton, type NombreDeIcono } from "../kit/index.ts";
import estilos from "./BotonQuePregunta.module.css";

interface Props {
  readonly children: ReactNode;
  readonly pregunta: string;
  readonly si: string;
  readonly icono?: NombreDeIcono;
  readonly disabled?: boolean;
  readonly alConfirmar: () => void;
}

/** Un botón que, antes de quitar algo que no vuelve, pregunta en su mismo sitio. */
export function BotonQuePregunta({ children, pregunta, si, icono, disabled = false, alConfirmar }: Props) {
  const [preguntando, ponerPreguntando] = useState(false);
  const sitio = useRef<HTMLDivElement>(null);

  const preguntar = (abierta: boolean, despues?: () => void) => {
    ponerPreguntando(abierta);
    // El botón que se pulsa desaparece: el foco pasa al primero que ocupe su sitio, y de ahí a donde lo lleve quien confirma.
    requestAnimationFrame(() => {
      sitio.current?.querySelector("button")?.focus();
      despues?.();
    });
  };
  return (
    <div ref={sitio} className={`fila ${estilos.pregunta}`}>
      {preguntando ? (
        <>
          <p role="status">{pregunta}</p>
          <Boton tamano="sm" onClick={() => preguntar(false)}>
            No
          </Boton>
          <Boton tamano="sm" variante="peligro" disabled={disabled} onClick={() => preguntar(false, alConfirmar)}>
            {si}
          </Boton>
        </>
      ) : (
        <Boton tamano="sm" variante="fantasma" icono={icono} disabled={disabled} onClick={() => preguntar(true)}>
          {children}
        </Boton>
      )}
    </div>
  );
}
