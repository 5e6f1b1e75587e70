import type { ReactNode } from "react";
import { PuntoDeColor } from "../kit/index.ts";
import estilos from "./Casilla.module.css";

interface Props {
  readonly puesta: boolean;
  readonly alCambiar: (puesta: boolean) => void;
  /** El de la asignatura que se elige. */
  readonly color?: string | null;
  readonly children: ReactNode;
}

export const Casilla = ({ puesta, alCambiar, color, children }: Props) => (
  <label className={estilos.casilla}>
    <input type="checkbox" checked={puesta} onChange={({ target }) => alCambiar(target.checked)} />
    {color !== undefined && <PuntoDeColor color={color} tam={10} />}
    <span>{children}</span>
  </label>
);
