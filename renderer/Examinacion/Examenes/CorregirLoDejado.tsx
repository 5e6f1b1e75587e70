import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { DialogoDeConfirmar } from "../DialogoDeConfirmar.tsx";

interface Props {
  readonly abierto: boolean;
  readonly examen: Examen | null;
  readonly alCerrar: () => void;
  readonly alCorregir: (examen: Examen) => void;
}

/** Un examen que se dejó sin terminar ya no se puede seguir: sólo corregir con lo que llevaba. */
export function CorregirLoDejado({ abierto, examen, alCerrar, alCorregir }: Props) {
  const corregir = () => {
    alCerrar();
    if (examen) alCorregir(examen);
  };
  return (
    <DialogoDeConfirmar
      abierto={abierto}
      titulo={`Corregir ${examen?.titulo || "este examen"}`}
      boton="Corregirlo"
      alCerrar={alCerrar}
      alConfirmar={corregir}
    >
      <p>
        Lo dejaste sin terminar. Se corrige con lo que llevabas, y lo que quedó sin contestar cuenta como en blanco. La
        nota queda para siempre y entra en tu media.
      </p>
    </DialogoDeConfirmar>
  );
}
