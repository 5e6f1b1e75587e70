import { useState } from "react";
import { pedirConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import type { PropsDePestana } from "../pestanas.ts";

/** De una en una, hasta que alguna falle. */
export function usarMandarAlRepaso(
  { indice: { clave }, alCambiar }: Pick<PropsDePestana, "indice" | "alCambiar">,
  tipo: "apartado" | "vocabulario",
) {
  const [mandando, ponerMandando] = useState(false);
  const mandar = async (ids: readonly string[]) => {
    ponerMandando(true);
    let hayNuevas = false;
    for (const id of ids) {
      const hecho = await pedirConAviso(() => orvela.oposiciones.tarjeta({ clave, tipo, id, origen: "a_mano" }));
      if (hecho === undefined) break;
      hayNuevas ||= hecho === "nueva";
    }
    ponerMandando(false);
    if (hayNuevas) alCambiar();
  };
  return [mandando, mandar] as const;
}
