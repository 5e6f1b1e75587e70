import { Boton, Dialogo } from "../kit/index.ts";

interface Props {
  readonly abierta: boolean;
  readonly titulo: string;
  readonly cuantos?: number;
  readonly alDejarlo: () => void;
  readonly alBorrar: () => void;
}

export const PreguntaDeBorrar = ({ abierta, titulo, cuantos = 1, alDejarlo, alBorrar }: Props) => (
  <Dialogo
    abierto={abierta}
    ancho="sm"
    titulo={titulo}
    alCerrar={alDejarlo}
    pie={
      <>
        <Boton onClick={alDejarlo}>Dejarlo</Boton>
        <Boton variante="peligro" icono="papelera" onClick={alBorrar}>
          Borrar
        </Boton>
      </>
    }
  >
    <p>
      {cuantos === 1
        ? "Se borran el fichero y el texto que se sacó de él."
        : "Se borran los ficheros y el texto que se sacó de ellos."}{" "}
      Lo que ya se haya hecho a partir de este material se queda.
    </p>
  </Dialogo>
);
