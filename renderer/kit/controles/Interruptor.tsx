import { type ReactNode, useId } from "react";
import estilos from "./Interruptor.module.css";

interface PropsDeInterruptor {
  readonly encendido: boolean;
  readonly alCambiar: (encendido: boolean) => void;
  readonly etiqueta: ReactNode;
  readonly pie?: ReactNode;
  readonly disabled?: boolean | undefined;
}

/** Enseña siempre lo que recibe: si la escritura falla y nadie cambia `encendido`, no se mueve. */
export function Interruptor({ encendido, alCambiar, etiqueta, pie, disabled = false }: PropsDeInterruptor) {
  const id = useId();
  return (
    <label className={estilos.fila}>
      <input
        type="checkbox"
        className="solo-lector"
        checked={encendido}
        disabled={disabled}
        aria-labelledby={`${id}-etiqueta`}
        aria-describedby={pie ? `${id}-pie` : undefined}
        onChange={(suceso) => alCambiar(suceso.target.checked)}
      />
      <span className={estilos.carril} aria-hidden="true" />
      <span className={estilos.textos}>
        <span id={`${id}-etiqueta`}>{etiqueta}</span>
        {pie && (
          <span id={`${id}-pie`} className={estilos.pie}>
            {pie}
          </span>
        )}
      </span>
    </label>
  );
}
