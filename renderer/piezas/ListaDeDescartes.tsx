import { contar } from "../../comun/texto/textos.ts";
import { Plegable } from "./Plegable.tsx";

interface Props {
  readonly motivos: readonly string[];
  /** «por el motor». */
  readonly por: string;
}

/** Lo que ha propuesto la inteligencia y no se ha podido dar por bueno. */
export function ListaDeDescartes({ motivos, por }: Props) {
  if (motivos.length === 0) return null;
  const propuestas = contar(motivos.length, "propuesta descartada", "propuestas descartadas");
  return (
    <Plegable titulo={`${propuestas} ${por}. Por qué:`}>
      <ul className="puntos">
        {[...new Set(motivos)].map((motivo) => (
          <li key={motivo}>{motivo}</li>
        ))}
      </ul>
    </Plegable>
  );
}
