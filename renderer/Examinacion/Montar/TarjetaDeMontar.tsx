import type { Examen } from "../../../bridge/contrato/examenes.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { DejarloSinTerminar } from "../DejarloSinTerminar.tsx";

export const CON_UN_EXAMEN_A_MEDIAS = "Tienes un examen a medias. Termínalo o déjalo antes de montar otro.";

interface Props {
  readonly preguntas: number;
  readonly enCurso: Examen | null;
  readonly alMontar: () => void;
  readonly alSeguir: (examen: Examen) => void;
  readonly alDejar: (examen: Examen) => Promise<void>;
}

export const TarjetaDeMontar = ({ preguntas, enCurso, alMontar, alSeguir, alDejar }: Props) => (
  <Losa
    titulo="Montar un examen"
    nivel={3}
    ayudaDe="examinacion-montar"
    accion={
      enCurso ? (
        <>
          <DejarloSinTerminar examen={enCurso} alDejar={alDejar} />
          <Boton variante="primario" icono="examinacion" onClick={() => alSeguir(enCurso)}>
            Seguir con el examen
          </Boton>
        </>
      ) : (
        <Boton variante="primario" icono="examinacion" disabled={preguntas === 0} onClick={alMontar}>
          Montar uno
        </Boton>
      )
    }
  >
    <p>{enCurso ? CON_UN_EXAMEN_A_MEDIAS : explicarPreguntas(preguntas)}</p>
  </Losa>
);

const explicarPreguntas = (cuantas: number) =>
  cuantas === 0
    ? "Todavía no hay preguntas en el banco. Se hacen desde un apunte, en «Banco de preguntas»."
    : `Hay ${contar(cuantas, "pregunta", "preguntas")} para montar exámenes.`;
