import { useCallback } from "react";
import { cortarAFecha } from "../../../comun/tiempo/fechas.ts";
import { horaDeMinutos, minutosDelDia } from "../../../comun/tiempo/horas.ts";
import { Boton, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./EditorDeEvento.module.css";
import { durar, type ValoresDelEvento } from "./valoresDelEvento.ts";

interface Props {
  readonly evento: number;
  readonly valores: Pick<ValoresDelEvento, "empieza" | "termina">;
  readonly alElegir: (rato: Pick<ValoresDelEvento, "empieza" | "termina">) => void;
}

/** Los huecos de ese día en los que el evento cabe entero. */
export function OtroRato({ evento, valores, alElegir }: Props) {
  const dia = cortarAFecha(valores.empieza);
  const leer = useCallback(() => orvela.eventos.huecos(dia, evento), [dia, evento]);
  const { datos } = usarLectura(leer);
  if (!datos || datos.cerrado) return null;

  const duracion = durar(valores);
  const caben = datos.huecos.filter(({ minutos }) => minutos >= duracion);
  if (caben.length === 0) {
    return (
      <p className="nota">
        Ese día no te queda ningún hueco libre de {duracion} minutos. Cambia la hora a mano si aun así te viene bien.
      </p>
    );
  }
  return (
    <div className={`fila ${estilos.ratos}`}>
      <p className="nota">Llevártelo a otro rato de ese día, sin perder lo que dura ({duracion} min):</p>
      {caben.map(({ desde, hasta }) => (
        <Boton
          key={desde}
          tamano="sm"
          onClick={() =>
            alElegir({
              empieza: `${dia}T${desde}`,
              termina: `${dia}T${horaDeMinutos(minutosDelDia(desde) + duracion)}`,
            })
          }
        >
          {desde} (libre hasta {hasta})
        </Boton>
      ))}
    </div>
  );
}
