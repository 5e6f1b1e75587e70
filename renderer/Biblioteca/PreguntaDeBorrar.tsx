import type { ComponentProps } from "react";
import { DialogoDeBorrar } from "../kit/index.ts";

interface Props extends Omit<ComponentProps<typeof DialogoDeBorrar>, "vaALaPapelera"> {
  readonly cuantos?: number;
}

export const PreguntaDeBorrar = ({ cuantos = 1, ...dialogo }: Props) => (
  <DialogoDeBorrar {...dialogo} vaALaPapelera>
    <p>
      {cuantos === 1
        ? "Se borran el fichero y el texto que se sacó de él. Si lo recuperas, vuelve el texto, pero el fichero original no: guárdalo antes si no lo tienes en otro sitio."
        : "Se borran los ficheros y el texto que se sacó de ellos. Si los recuperas, vuelven los textos, pero los ficheros originales no: guárdalos antes si no los tienes en otro sitio."}{" "}
      Lo que ya se haya hecho a partir de este material se queda.
    </p>
  </DialogoDeBorrar>
);
