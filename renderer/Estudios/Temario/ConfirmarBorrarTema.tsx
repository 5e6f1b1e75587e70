import { useState } from "react";
import type { Tema } from "../../../bridge/contrato/temas.ts";
import { DialogoDeBorrar } from "../../kit/index.ts";
import { nombrarSubtemas } from "./usarEdicion.ts";

interface Props {
  readonly tema: Tema | undefined;
  readonly subtemas: number;
  readonly alCerrar: () => void;
  readonly alBorrar: (tema: Tema) => unknown;
}

export function ConfirmarBorrarTema({ tema, subtemas, alCerrar, alBorrar }: Props) {
  // Mientras el diálogo se va sigue diciendo de qué tema hablaba.
  const [ultimo, ponerUltimo] = useState({ tema, subtemas });
  if (tema && tema !== ultimo.tema) ponerUltimo({ tema, subtemas });

  return (
    <DialogoDeBorrar
      abierto={tema !== undefined}
      vaALaPapelera
      titulo={`Borrar ${ultimo.tema?.titulo}`}
      alCerrar={alCerrar}
      alBorrar={() => tema && alBorrar(tema)}
    >
      <p>
        {ultimo.subtemas > 0 ? `Se borra el tema y ${nombrarSubtemas(ultimo.subtemas)}.` : "Se borra del temario."} Lo
        que ya hayas estudiado de él —apuntes, preguntas y exámenes— se queda donde está.
      </p>
    </DialogoDeBorrar>
  );
}
