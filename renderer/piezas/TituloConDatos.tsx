import type { ReactNode } from "react";
import { PuntoDeColor } from "../kit/index.ts";
import estilos from "./TituloConDatos.module.css";

interface Props {
  readonly nombre: string;
  /** El color de una asignatura; sin él no hay punto. */
  readonly color?: string | null;
  readonly datos: string;
  readonly insignia?: ReactNode;
}

export const TituloConDatos = ({ nombre, color, datos, insignia }: Props) => (
  <div>
    <div className={estilos.linea}>
      {color !== undefined && <PuntoDeColor color={color} tam={16} />}
      <div className={estilos.textos}>
        <h2 className={estilos.nombre}>{nombre}</h2>
        {insignia}
      </div>
    </div>
    <p className={estilos.datos}>{datos}</p>
  </div>
);
