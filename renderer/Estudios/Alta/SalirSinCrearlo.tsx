import { Boton, Dialogo } from "../../kit/index.ts";

interface Props {
  readonly abierto: boolean;
  readonly asignaturas: number;
  readonly alSeguir: () => void;
  readonly alSalir: () => void;
}

export const SalirSinCrearlo = ({ abierto, asignaturas, alSeguir, alSalir }: Props) => (
  <Dialogo
    abierto={abierto}
    titulo="Salir sin crear el curso"
    ancho="sm"
    alCerrar={alSeguir}
    pie={
      <>
        <Boton onClick={alSeguir}>Seguir rellenando</Boton>
        <Boton variante="peligro" onClick={alSalir}>
          Salir y perderlo
        </Boton>
      </>
    }
  >
    <p>
      Lo que has escrito hasta aquí no se guarda: el curso, el centro,{" "}
      {asignaturas === 1 ? "la asignatura" : "las asignaturas"} y el temario que hayas pegado.
    </p>
  </Dialogo>
);
