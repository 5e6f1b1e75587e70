import { useId } from "react";
import estilos from "./Pastillas.module.css";

interface Props<Valor extends string | number | null> {
  /** Para quien no la ve. */
  readonly etiqueta: string;
  /** Lo que se lee delante. */
  readonly rotulo?: string;
  readonly opciones: readonly { readonly valor: Valor; readonly titulo: string; readonly idioma?: string }[];
  readonly elegida: Valor;
  readonly alElegir: (valor: Valor) => void;
}

/** Unas pocas opciones seguidas, con una puesta. */
export function Pastillas<Valor extends string | number | null>(props: Props<Valor>) {
  const { etiqueta, rotulo, opciones, elegida, alElegir } = props;
  const grupo = useId();
  return (
    <div role="radiogroup" aria-label={etiqueta} className="fila">
      {rotulo && <span className="nota">{rotulo}</span>}
      {opciones.map(({ valor, titulo, idioma }) => (
        <label key={valor} className={estilos.pastilla} lang={idioma}>
          <input
            type="radio"
            name={grupo}
            className="solo-lector"
            checked={valor === elegida}
            onChange={() => alElegir(valor)}
          />
          {titulo}
        </label>
      ))}
    </div>
  );
}
