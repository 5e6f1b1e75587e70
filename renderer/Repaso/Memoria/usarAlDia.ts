import { useEffect, useState } from "react";
import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";

/** Algo que se vuelve a leer cada vez que cambia el resumen. Si no llega, se queda lo que había. */
export function usarAlDia<T>(resumen: ResumenDeRepaso, leer: () => Promise<T | undefined>): T | undefined {
  const [leido, ponerLeido] = useState<T>();
  useEffect(() => {
    let vigente = true;
    void leer().then((nuevo) => {
      if (vigente && nuevo !== undefined) ponerLeido(nuevo);
    });
    return () => {
      vigente = false;
    };
  }, [resumen, leer]);
  return leido;
}
