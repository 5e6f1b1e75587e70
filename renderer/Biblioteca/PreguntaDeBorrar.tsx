import type { ComponentProps } from "react";
import { DialogoDeBorrar } from "../kit/index.ts";

interface Props extends ComponentProps<typeof DialogoDeBorrar> {
  readonly cuantos?: number;
}

export const PreguntaDeBorrar = ({ cuantos = 1, ...dialogo }: Props) => (
  <DialogoDeBorrar {...dialogo}>
    <p>
      {cuantos === 1
        ? "Se borran el fichero y el texto que se sacó de él."
        : "Se borran los ficheros y el texto que se sacó de ellos."}{" "}
      Lo que ya se haya hecho a partir de este material se queda.
    </p>
  </DialogoDeBorrar>
);
