import { useState } from "react";
import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { Boton, Vacio } from "../../kit/index.ts";

interface Props {
  readonly examen: Examen;
  readonly alSeguir: (examen: Examen) => void;
  readonly alDejar: (examen: Examen) => Promise<void>;
}

export function BancoCerrado({ examen, alSeguir, alDejar }: Props) {
  const [seguro, preguntar] = useState(false);
  const [dejando, ponerDejando] = useState(false);
  const dejar = async () => {
    ponerDejando(true);
    await alDejar(examen);
    ponerDejando(false);
  };
  return (
    <Vacio
      icono="candado"
      titulo="Tienes un examen a medias"
      texto={`Mientras «${examen.titulo}» esté en curso, el banco no se puede mirar: lleva las respuestas correctas dentro. Termínalo, o déjalo: lo que lleves se podrá corregir, pero ya no podrás seguir contestando.`}
      accion={
        seguro ? (
          <>
            <Boton variante="peligro" cargando={dejando} onClick={() => void dejar()}>
              Dejarlo
            </Boton>
            <Boton onClick={() => preguntar(false)}>No, seguir</Boton>
          </>
        ) : (
          <>
            <Boton variante="primario" icono="examinacion" onClick={() => alSeguir(examen)}>
              Seguir con el examen
            </Boton>
            <Boton onClick={() => preguntar(true)}>Dejarlo sin terminar</Boton>
          </>
        )
      }
      nota={seguro && <span role="alert">Ya no podrás seguir contestándolo. Lo que lleves se puede corregir.</span>}
    />
  );
}
