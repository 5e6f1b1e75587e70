import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { Boton } from "../kit/index.ts";

interface Props {
  readonly palabras: readonly string[];
  readonly lengua: LenguaDeVerbos;
  /** El botón pulsado se va a ir: quien la recibe se lleva el foco. */
  readonly alElegir: (palabra: string) => void;
}

/** Lo que se habrá querido escribir, a una pulsación. */
export const QuizaBuscas = ({ palabras, lengua, alElegir }: Props) =>
  palabras.length > 0 && (
    <div className="fila">
      <span role="status">Quizá buscas:</span>
      {palabras.map((palabra) => (
        <Boton key={palabra} tamano="sm" lang={lengua} onClick={() => alElegir(palabra)}>
          {palabra}
        </Boton>
      ))}
    </div>
  );
