import { useState } from "react";
import type { Examen } from "../../bridge/contrato/examenes.ts";
import { Boton } from "../kit/index.ts";
import { DialogoDeConfirmar } from "./DialogoDeConfirmar.tsx";

interface Props {
  readonly examen: Examen;
  readonly alDejar: (examen: Examen) => Promise<void>;
}

/** Salir de él para luego no basta para montar otro ni para abrir el banco. */
export function DejarloSinTerminar({ examen, alDejar }: Props) {
  const [seguro, preguntar] = useState(false);
  const [dejando, ponerDejando] = useState(false);
  const dejar = async () => {
    ponerDejando(true);
    await alDejar(examen);
    ponerDejando(false);
    preguntar(false);
  };
  return (
    <>
      <Boton variante="fantasma" onClick={() => preguntar(true)}>
        Dejarlo sin terminar
      </Boton>
      <DialogoDeConfirmar
        abierto={seguro}
        titulo={`Dejar ${examen.titulo || "este examen"}`}
        volver="No, seguir"
        boton="Dejarlo"
        variante="peligro"
        cargando={dejando}
        alCerrar={() => preguntar(false)}
        alConfirmar={() => void dejar()}
      >
        <p>Ya no podrás seguir contestándolo. Lo que lleves se puede corregir.</p>
      </DialogoDeConfirmar>
    </>
  );
}
