import type { ReactNode } from "react";
import estilos from "./Casilla.module.css";

interface Props {
  readonly puesta: boolean;
  readonly alCambiar: (puesta: boolean) => void;
  readonly children: ReactNode;
}

export const Casilla = ({ puesta, alCambiar, children }: Props) => (
  <label className={estilos.casilla}>
    <input type="checkbox" checked={puesta} onChange={({ target }) => alCambiar(target.checked)} />
    <span>{children}</span>
  </label>
);
