import type { EstadoDeVerbos } from "../../bridge/contrato/verbos.ts";
import { enMayuscula } from "../../comun/texto/textos.ts";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { Pastillas } from "../kit/index.ts";
import { DondeCuentaElRato } from "../piezas/index.ts";
import estilos from "./Verbos.module.css";

interface Props {
  readonly lenguas: EstadoDeVerbos["lenguas"];
  readonly actual: LenguaDeVerbos;
  readonly alElegir: (lengua: LenguaDeVerbos) => void;
}

export function ElegirLengua({ lenguas, actual, alElegir }: Props) {
  const asignatura = lenguas.find(({ lengua }) => lengua === actual)?.asignatura;
  return (
    <div className={estilos.lenguas}>
      <Pastillas
        etiqueta="Lengua"
        opciones={lenguas
          .filter(({ activa }) => activa)
          .map(({ lengua, nombre }) => ({ valor: lengua, titulo: enMayuscula(nombre) }))}
        elegida={actual}
        alElegir={alElegir}
      />
      <DondeCuentaElRato que="practiques" asignatura={asignatura?.nombre ?? null} className={estilos.nota} />
    </div>
  );
}
