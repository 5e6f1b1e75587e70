import { useCallback, useEffect, useState } from "react";
import type { AnimoDelDia } from "../../../bridge/contrato/diario.ts";
import { pedirConAviso } from "../../almacenes/index.ts";

/** El ánimo de los días escritos; un día en blanco no está. */
export type Marcas = ReadonlyMap<string, number | null>;

/** Si no se pueden leer se dice, y se quedan las que había. `leer` tiene que ser siempre la misma función. */
export function usarMarcas(leer: () => Promise<readonly AnimoDelDia[]>) {
  const [marcas, ponerMarcas] = useState<Marcas>(new Map());
  const recargar = useCallback(async () => {
    const dias = await pedirConAviso(leer);
    if (dias) ponerMarcas(new Map(dias.map(({ fecha, animo }) => [fecha, animo])));
  }, [leer]);
  useEffect(() => void recargar(), [recargar]);
  return { marcas, recargar };
}
