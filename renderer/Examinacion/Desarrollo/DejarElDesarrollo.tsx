import { Boton, Dialogo } from "../../kit/index.ts";

interface Props {
  readonly abierto: boolean;
  readonly alCerrar: () => void;
  readonly alDejar: () => void;
}

export const DejarElDesarrollo = ({ abierto, alCerrar, alDejar }: Props) => (
  <Dialogo
    abierto={abierto}
    ancho="sm"
    titulo="Dejarlo"
    alCerrar={alCerrar}
    pie={
      <>
        <Boton variante="fantasma" onClick={alCerrar}>
          Seguir escribiendo
        </Boton>
        <Boton variante="peligro" onClick={alDejar}>
          Dejarlo
        </Boton>
      </>
    }
  >
    <p>
      Lo que llevas escrito se queda guardado y lo podrás leer, pero este examen ya no se podrá entregar ni corregir. Si
      sólo quieres parar un rato, usa «Volver a la lista»: sigue a medias y lo retomas cuando quieras.
    </p>
  </Dialogo>
);
