import { useEffect } from "react";
import type { QueSeEscribe } from "../../../bridge/contrato/redaccion.ts";
import { AlmacenDeRedacciones, ensena, type Origen, ponerPantalla } from "./almacenDeRedacciones.ts";
import type { Redaccion } from "./redaccion.ts";

/** Lo que se está escribiendo, o ha salido, de un material o de un apunte; sin él, lo último que se haya pedido. */
export function usarRedaccion<Q extends QueSeEscribe>(que: Q, de: Origen | null): Redaccion<Q> | null {
  const [id, creado_en] = [de?.id, de?.creado_en];
  useEffect(
    () => ponerPantalla({ que, de: id === undefined || creado_en === undefined ? null : { id, creado_en } }),
    [que, id, creado_en],
  );
  return AlmacenDeRedacciones(
    ({ redacciones }) => (redacciones.findLast((una) => ensena({ que, de }, una)) as Redaccion<Q> | undefined) ?? null,
  );
}
