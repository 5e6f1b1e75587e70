import type { ReactNode } from "react";
import { Boton, Dialogo } from "../kit/index.ts";

interface Props {
  readonly abierto: boolean;
  readonly titulo: string;
  /** El botón con el que no se sale. */
  readonly seguir: string;
  readonly alSeguir: () => void;
  readonly alSalir: () => void;
  readonly children: ReactNode;
}

/** Pregunta antes de cerrar un diálogo con cosas escritas. */
export const SalirYPerderlo = ({ abierto, titulo, seguir, alSeguir, alSalir, children }: Props) => (
  <Dialogo
    abierto={abierto}
    titulo={titulo}
    ancho="sm"
    alCerrar={alSeguir}
    pie={
      <>
        <Boton onClick={alSeguir}>{seguir}</Boton>
        <Boton variante="peligro" onClick={alSalir}>
          Salir y perderlo
        </Boton>
      </>
    }
  >
    <p>{children}</p>
  </Dialogo>
);
