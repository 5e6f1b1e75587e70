import type { PlanDeLaSemana } from "../../../bridge/contrato/plan.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { CampoDeMinutos } from "../../piezas/tareas/index.ts";
import { orvela } from "../../puente.ts";

const SE_PREGUNTAN = 5;

interface Props {
  readonly tareas: PlanDeLaSemana["sinDuracion"];
  readonly alVolverAProponer: () => unknown;
}

/** Las que no se han podido colocar porque no se sabe lo que duran, con el sitio para decirlo. */
export function CuantoLlevan({ tareas, alVolverAProponer }: Props) {
  const quedan = tareas.length - SE_PREGUNTAN;
  const sola = tareas.length === 1;
  return (
    <section className="columna-8">
      <p>Sin colocar, porque no sé cuánto {sola ? "te lleva. Dímelo y le" : "te llevan. Dímelo y les"} busco sitio:</p>
      {tareas.slice(0, SE_PREGUNTAN).map(({ id, titulo }) => (
        <CampoDeMinutos
          key={id}
          etiqueta={titulo}
          minutos={null}
          alGuardar={(minutos_estimados) => hacerConAviso(() => orvela.tareas.editar(id, { minutos_estimados }))}
        />
      ))}
      {quedan > 0 && (
        <p className="nota">
          {quedan === 1 ? "Queda otra" : `Quedan otras ${quedan}`}: ponlo en Tareas, en «Cuánto crees que te llevará».
        </p>
      )}
      <div>
        <Boton tamano="sm" onClick={() => void alVolverAProponer()}>
          {sola ? "Buscarle sitio" : "Buscarles sitio"}
        </Boton>
      </div>
    </section>
  );
}
