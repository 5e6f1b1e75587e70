import type { ReactNode } from "react";
import type { ClaveDeSeccion } from "../../comun/secciones.ts";
import { AlmacenDeNavegacion } from "../almacenes/index.ts";
import { Boton } from "../kit/index.ts";
import { iconosDeSeccion } from "./iconosDeSeccion.ts";

interface Props {
  readonly cual: ClaveDeSeccion;
  readonly children: ReactNode;
}

/** El botón con el que una losa lleva a la sección de la que habla. */
export const IrASeccion = ({ cual, children }: Props) => (
  <Boton
    variante="fantasma"
    tamano="sm"
    icono={iconosDeSeccion[cual]}
    onClick={() => AlmacenDeNavegacion.getState().ir(cual)}
  >
    {children}
  </Boton>
);
