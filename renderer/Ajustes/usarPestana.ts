import { useEffect, useState } from "react";
import { AlmacenDeNavegacion, usarEncargo } from "../almacenes/index.ts";
import { pestanas } from "./pestanas.ts";

/** La pestaña a la vista: la primera, salvo que desde otra sección se haya pedido una, o algo de la Guía. */
export function usarPestana(alPedirUnaLosa: (losa: { readonly ancla: string }) => void) {
  const [actual, ponerActual] = useState<(typeof pestanas)[number]["clave"]>("perfil");
  const encargo = usarEncargo("ajustes");
  const pedida = encargo && ("guia" in encargo ? "guia" : encargo.pestana);
  const destino = pestanas.find(({ clave }) => clave === pedida)?.clave ?? actual;
  if (destino !== actual) ponerActual(destino);
  useEffect(() => {
    // Lo de la guía lo da por atendido la propia guía, cuando ha encontrado la entrada.
    if (!encargo || !("pestana" in encargo)) return;
    if (encargo.ancla) alPedirUnaLosa({ ancla: encargo.ancla });
    AlmacenDeNavegacion.getState().atender("ajustes");
  }, [encargo, alPedirUnaLosa]);
  return [actual, ponerActual] as const;
}
