import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { Boton, Vacio } from "../../kit/index.ts";
import { DejarloSinTerminar } from "../DejarloSinTerminar.tsx";

interface Props {
  readonly examen: Examen;
  readonly alSeguir: (examen: Examen) => void;
  readonly alDejar: (examen: Examen) => Promise<void>;
}

export const BancoCerrado = ({ examen, alSeguir, alDejar }: Props) => (
  <Vacio
    icono="candado"
    titulo="Tienes un examen a medias"
    texto={`Mientras «${examen.titulo}» esté en curso, el banco no se puede mirar: lleva las respuestas correctas dentro. Termínalo, o déjalo: lo que lleves se podrá corregir, pero ya no podrás seguir contestando.`}
    accion={
      <>
        <Boton variante="primario" icono="examinacion" onClick={() => alSeguir(examen)}>
          Seguir con el examen
        </Boton>
        <DejarloSinTerminar examen={examen} alDejar={alDejar} />
      </>
    }
  />
);
