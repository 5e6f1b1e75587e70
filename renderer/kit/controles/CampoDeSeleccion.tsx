import { type ComponentProps, type ReactNode, useId } from "react";
import { Icono } from "../iconos/Icono.tsx";
import { unir } from "../unir.ts";
import estilos from "./campos.module.css";

export interface Opcion {
  readonly valor: string;
  readonly titulo: string;
}

interface PropsDeCampoDeSeleccion extends ComponentProps<"select"> {
  readonly etiqueta: ReactNode;
  readonly etiquetaOculta?: boolean | undefined;
  readonly opciones: readonly Opcion[];
  readonly ayuda?: ReactNode;
}

export function CampoDeSeleccion({
  etiqueta,
  etiquetaOculta = false,
  opciones,
  ayuda,
  id: idPedido,
  className,
  ...resto
}: PropsDeCampoDeSeleccion) {
  const idPropio = useId();
  const id = idPedido ?? idPropio;
  return (
    <div className={estilos.campo}>
      <label htmlFor={id} className={etiquetaOculta ? "solo-lector" : estilos.etiqueta}>
        {etiqueta}
      </label>
      <div className={estilos.seleccion}>
        <select
          {...resto}
          id={id}
          className={unir(estilos.control, className)}
          aria-describedby={ayuda ? `${id}-ayuda` : undefined}
        >
          {opciones.map(({ valor, titulo }) => (
            <option key={valor} value={valor}>
              {titulo}
            </option>
          ))}
        </select>
        <Icono nombre="abajo" tam={16} />
      </div>
      {ayuda && (
        <p id={`${id}-ayuda`} className="nota">
          {ayuda}
        </p>
      )}
    </div>
  );
}
