import { useCallback, useState } from "react";
import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { usarAlDia } from "./usarAlDia.ts";

/** Lo que se vuelve a leer cada vez que cambia el resumen y, si la última vez no se ha podido, por qué. */
export function usarAlDiaConFallo<T>(resumen: ResumenDeRepaso, pedir: () => Promise<T>) {
  const [fallo, ponerFallo] = useState<string | null>(null);
  const leer = useCallback(async () => {
    try {
      const leido = await pedir();
      ponerFallo(null);
      return leido;
    } catch (error) {
      ponerFallo(limpiarError(error));
      return undefined;
    }
  }, [pedir]);
  return { leido: usarAlDia(resumen, leer), fallo };
}
