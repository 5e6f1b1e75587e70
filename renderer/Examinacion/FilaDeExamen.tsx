import { type ReactNode, useId } from "react";
import { Boton } from "../kit/index.ts";
import estilos from "./FilaDeExamen.module.css";

interface Props {
  /** La clave de lo que abre, para volver a ella con el foco en su sitio. */
  readonly sitio: string;
  readonly titulo: string;
  readonly datos: string;
  /** La nota, o cómo se quedó. */
  readonly estado: ReactNode;
  readonly alAbrir: () => void;
  readonly alBorrar: () => void;
}

export function FilaDeExamen({ sitio, titulo, datos, estado, alAbrir, alBorrar }: Props) {
  const idDeLosDatos = useId();
  return (
    <li className={estilos.examen}>
      <button type="button" className={estilos.abrir} data-tarjeta={sitio} onClick={alAbrir}>
        <span className={estilos.titulo}>{titulo}</span>
        <span id={idDeLosDatos} className={estilos.datos}>
          {datos}
        </span>
      </button>
      {estado}
      <Boton
        variante="fantasma"
        tamano="sm"
        icono="papelera"
        aria-label={`Borrar ${titulo}`}
        aria-describedby={idDeLosDatos} // muchos se llaman igual
        onClick={alBorrar}
      >
        Borrar
      </Boton>
    </li>
  );
}
