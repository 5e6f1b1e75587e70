import { Boton, Dialogo } from "../kit/index.ts";

interface Props {
  readonly abierta: boolean;
  readonly titulo: string;
  readonly texto: string;
  readonly alDejarlo: () => void;
  readonly alBorrar: () => void;
}

export const PreguntaDeBorrar = ({ abierta, titulo, texto, alDejarlo, alBorrar }: Props) => (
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
    <p>{texto}</p>
  </Dialogo>
);
