import type { ReactNode } from "react";
import estilos from "./TituloDeCurso.module.css";

interface Props {
  readonly nombre: string;
  readonly datos: string;
  readonly insignia?: ReactNode;
}

export const TituloDeCurso = ({ nombre, datos, insignia }: Props) => (
  <div>
    <div className={estilos.linea}>
      <h2 className={estilos.nombre}>{nombre}</h2>
      {insignia}
    </div>
    <p className={estilos.datos}>{datos}</p>
  </div>
);
