import type { PreguntaDePrueba } from "../../../bridge/contrato/oposiciones.ts";
import { unir } from "../../kit/index.ts";
import { Plegable } from "../../piezas/index.ts";
import estilos from "../Oposiciones.module.css";
import type { PruebaEnMarcha } from "./pruebaEnMarcha.ts";
import sala from "./Sala.module.css";

interface Props {
  readonly preguntas: readonly PreguntaDePrueba[];
  readonly enMarcha: PruebaEnMarcha;
}

export const IrAUnaPregunta = ({ preguntas, enMarcha: { i, elegidas, marcadas, ir } }: Props) => (
  <Plegable titulo="Ir a una pregunta">
    <ol className="fila">
      {preguntas.map(({ ref, n, reserva }, sitio) => {
        const contestada = elegidas[ref] !== undefined;
        const como = [
          contestada ? "Contestada" : "En blanco",
          marcadas.has(ref) && "para revisar",
          reserva && "de reserva",
        ];
        const dicho = como.filter(Boolean).join(", ");
        return (
          <li key={ref}>
            <button
              type="button"
              title={dicho}
              aria-label={`${n ?? sitio + 1}, ${dicho}`}
              aria-current={sitio === i ? "step" : undefined}
              className={unir(sala.numero, contestada && sala.contestada, marcadas.has(ref) && sala.marcada)}
              onClick={() => ir(sitio)}
            >
              {n ?? sitio + 1}
            </button>
          </li>
        );
      })}
    </ol>
    <p className={estilos.nota}>Subrayadas, las marcadas para revisar; en gris, las que siguen en blanco.</p>
  </Plegable>
);
