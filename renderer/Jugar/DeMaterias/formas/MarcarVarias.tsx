import { unir } from "../../../kit/index.ts";
import estilos from "../DeMaterias.module.css";

interface Props {
  readonly etiqueta: string;
  readonly opciones: readonly string[];
  readonly marcadas: readonly number[];
  /** Nada mientras no se ha corregido. */
  readonly buenas: readonly number[] | null;
  readonly alMarcar: (marcadas: readonly number[]) => void;
  readonly conFoco?: boolean;
}

export const MarcarVarias = ({ etiqueta, opciones, marcadas, buenas, alMarcar, conFoco = false }: Props) => (
  <fieldset className={estilos.marcar} data-foco={conFoco ? "contestar" : undefined}>
    <legend>{etiqueta}</legend>
    {opciones.map((opcion, i) => {
      const marcada = marcadas.includes(i);
      const bien = buenas && marcada === buenas.includes(i);
      return (
        <label key={opcion} className={unir(estilos.marca, buenas && (bien ? estilos.bien : estilos.mal))}>
          <input
            type="checkbox"
            checked={marcada}
            disabled={buenas !== null}
            onChange={() => alMarcar(marcada ? marcadas.filter((otra) => otra !== i) : [...marcadas, i])}
          />
          <span>{opcion}</span>
          {buenas && <span className="nota">{buenas.includes(i) ? "· va marcada" : "· no va marcada"}</span>}
        </label>
      );
    })}
  </fieldset>
);
