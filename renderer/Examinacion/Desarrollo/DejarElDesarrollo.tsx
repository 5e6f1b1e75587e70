import { DialogoDeConfirmar } from "../DialogoDeConfirmar.tsx";

interface Props {
  readonly abierto: boolean;
  readonly alCerrar: () => void;
  readonly alDejar: () => void;
}

export const DejarElDesarrollo = ({ abierto, alCerrar, alDejar }: Props) => (
  <DialogoDeConfirmar
    abierto={abierto}
    titulo="Dejarlo"
    volver="Seguir escribiendo"
    boton="Dejarlo"
    variante="peligro"
    alCerrar={alCerrar}
    alConfirmar={alDejar}
  >
    <p>
      Lo que llevas escrito se queda guardado y lo podrás leer, pero este examen ya no se podrá entregar ni corregir. Si
      sólo quieres parar un rato, usa «Volver a la lista»: sigue a medias y lo retomas cuando quieras.
    </p>
  </DialogoDeConfirmar>
);
