import { useCallback } from "react";
import { EstadoDeCarga, usarCarga } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { ElRepaso } from "./ElRepaso.tsx";
import { PracticasYExamenes } from "./PracticasYExamenes.tsx";
import { TuSemana } from "./TuSemana.tsx";

/** Las cifras con las que se estudia, juntas. Casi todas se cambian también donde se usan. */
export function PestanaEstudio() {
  const carga = usarCarga(useCallback(() => orvela.estudios.ajustesDeEstudio(), []));
  return (
    <EstadoDeCarga carga={carga} alto={320}>
      {(ajustes) => (
        <>
          <ElRepaso ajustes={ajustes} alCambiar={carga.recargar} />
          <PracticasYExamenes ajustes={ajustes} alCambiar={carga.recargar} />
          <TuSemana ajustes={ajustes} />
        </>
      )}
    </EstadoDeCarga>
  );
}
