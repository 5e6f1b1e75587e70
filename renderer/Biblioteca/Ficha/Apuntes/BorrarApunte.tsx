import { useState } from "react";
import type { FilaDeApunte } from "../../../../bridge/contrato/apuntes.ts";
import { hacerConAviso } from "../../../almacenes/index.ts";
import { DialogoDeBorrar } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";

interface Props {
  /** El que se va a borrar; sin ninguno, el diálogo está cerrado. */
  readonly apunte: Pick<FilaDeApunte, "id" | "titulo"> | null;
  readonly alCerrar: () => void;
  readonly alBorrar: () => unknown;
}

export function BorrarApunte({ apunte, alCerrar, alBorrar }: Props) {
  // Cerrado, se sigue leyendo mientras se va.
  const [ultimo, ponerUltimo] = useState(apunte);
  if (apunte !== null && apunte !== ultimo) ponerUltimo(apunte);
  return (
    <DialogoDeBorrar
      abierto={apunte !== null}
      titulo={`Borrar ${ultimo?.titulo || "este apunte"}`}
      vaALaPapelera
      borrar={async () => apunte !== null && hacerConAviso(() => orvela.apuntes.eliminar(apunte.id), "Apunte borrado.")}
      alCerrar={alCerrar}
      alBorrar={alBorrar}
    >
      <p>El fichero del que salió no se toca. Volver a hacerlos cuesta otra llamada.</p>
    </DialogoDeBorrar>
  );
}
