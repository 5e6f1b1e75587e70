import type { Examen, PreguntaDelExamen } from "../../../bridge/contrato/examenes.ts";
import { unir } from "../../kit/index.ts";
import estilos from "./ListaDePreguntas.module.css";

interface Props {
  readonly examen: Examen;
  readonly preguntas: readonly PreguntaDelExamen[];
  readonly actual: number;
  readonly posicion: number;
  readonly alIr: (puesto: number) => void;
}

export const ListaDePreguntas = ({ examen, preguntas, actual, posicion, alIr }: Props) => (
  <nav aria-label="Preguntas">
    <ol className="fila">
      {preguntas.map((pregunta, puesto) => (
        <li key={pregunta.respuesta_id}>
          <button
            type="button"
            className={unir(estilos.numero, pregunta.respuesta && estilos.contestada)}
            aria-label={describir(pregunta, puesto, examen.sin_volver && puesto < posicion)}
            aria-current={puesto === actual ? "step" : undefined}
            aria-disabled={examen.sin_volver || undefined}
            onClick={() => alIr(puesto)}
          >
            {puesto + 1}
            {pregunta.para_revisar && <span className={estilos.paraRevisar} />}
          </button>
        </li>
      ))}
    </ol>
  </nav>
);

function describir({ respuesta, para_revisar }: PreguntaDelExamen, puesto: number, pasada: boolean): string {
  const como = respuesta ? "contestada" : pasada ? "en blanco" : "sin contestar";
  return `Pregunta ${puesto + 1}, ${como}${para_revisar ? ", marcada para revisar" : ""}`;
}
