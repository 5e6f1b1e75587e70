import { useEffect, useState } from "react";
import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";

/**
 * Algo que se vuelve a leer cada vez que cambia el resumen. Si no llega, se queda lo que había: nada, si es la primera vez.
 * Sin definir, todavía se está leyendo.
 */
export function usarAlDia<T>(resumen: ResumenDeRepaso, leer: () => Promise<T | undefined>): T | null | undefined {
  const [leido, ponerLeido] = useState<T | null>();
  useEffect(() => {
    let vigente = true;
    void leer().then((nuevo) => {
      if (vigente) ponerLeido((deAntes) => nuevo ?? deAntes ?? null);
    });
    return () => {
      vigente = false;
    };
  }, [resumen, leer]);
  return leido;
}
