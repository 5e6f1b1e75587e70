import type { FormatoDeSimulacro } from "../../../bridge/contrato/oposiciones.ts";
import estilos from "./Simulacro.module.css";

interface Props {
  readonly formatos: readonly FormatoDeSimulacro[];
  readonly elegido: FormatoDeSimulacro["id"];
  readonly alElegir: (formato: FormatoDeSimulacro["id"]) => void;
}

export const ElegirFormato = ({ formatos, elegido, alElegir }: Props) => (
  <div role="radiogroup" aria-label="Cómo es el simulacro" className={estilos.formatos}>
    {formatos.map(({ id, titulo, detalle, deDonde }) => (
      <label key={id} className={estilos.formato}>
        <input type="radio" name="formato-de-simulacro" checked={id === elegido} onChange={() => alElegir(id)} />
        <span className={estilos.titulo}>{titulo}</span>
        <span>{detalle}</span>
        <span className="nota">{deDonde}</span>
      </label>
    ))}
  </div>
);
