import { useState } from "react";
import { Losa } from "../../kit/index.ts";
import { HacerPreguntasDeUnApunte } from "../Lotes/HacerPreguntasDeUnApunte.tsx";
import type { PropsDePestana } from "../sala.ts";
import { BancoDePreguntas } from "./BancoDePreguntas.tsx";

export function PestanaDelBanco({ datos, acciones }: PropsDePestana) {
  const [lotes, ponerLotes] = useState(0);
  const alTerminarUnLote = () => {
    ponerLotes(lotes + 1);
    void acciones.recargar();
  };
  return (
    <>
      <HacerPreguntasDeUnApunte alTerminar={alTerminarUnLote} />
      <Losa titulo="El banco de preguntas" nivel={3} ayudaDe="examinacion-banco">
        <BancoDePreguntas
          enCurso={datos.enCurso}
          lotes={lotes}
          alSeguir={acciones.abrir}
          alDejar={acciones.dejar}
          alCambiar={acciones.recargar}
        />
      </Losa>
    </>
  );
}
