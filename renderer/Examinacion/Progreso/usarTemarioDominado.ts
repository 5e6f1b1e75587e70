import { useEffect, useState } from "react";
import type { TemarioDominadoDeAsignatura } from "../../../bridge/contrato/examenes.ts";
import { AlmacenDelCurso, pedirConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";

export function usarTemarioDominado(): readonly TemarioDominadoDeAsignatura[] {
  const [leido, ponerLeido] = useState<readonly TemarioDominadoDeAsignatura[]>([]);
  const deCuales = AlmacenDelCurso(({ asignaturas }) => asignaturas.map(({ id }) => id).join());
  useEffect(() => {
    let vigente = true;
    void pedirConAviso(orvela.examenes.temarioDominadoDelCurso).then((temarios) => {
      if (vigente && temarios) ponerLeido(temarios);
    });
    return () => {
      vigente = false;
    };
  }, [deCuales]);
  return leido;
}
