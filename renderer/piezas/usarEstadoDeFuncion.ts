import { useEffect, useState } from "react";
import type { EstadoDeFuncionIa } from "../../bridge/contrato/ia.ts";
import type { FuncionIa } from "../../comun/inteligencia/funciones.ts";
import { orvela } from "../puente.ts";

/** Cómo está una función de la inteligencia. Vuelve a mirarlo cuando cambia cualquiera de los otros dos. */
export function usarEstadoDeFuncion(funcion: FuncionIa, refresco: unknown, ultimo: unknown): EstadoDeFuncionIa | null {
  const [estado, ponerEstado] = useState<EstadoDeFuncionIa | null>(null);
  useEffect(() => {
    let vigente = true;
    const poner = (nuevo: EstadoDeFuncionIa | null) => {
      if (vigente) ponerEstado(nuevo);
    };
    const mirar = () => void orvela.ia.estadoDeFuncion(funcion).then(poner, () => poner(null));
    mirar();
    // Lo que se cambia en Ajustes, o el gasto de otra ventana, se ve al volver a ésta.
    window.addEventListener("focus", mirar);
    return () => {
      vigente = false;
      window.removeEventListener("focus", mirar);
    };
  }, [funcion, refresco, ultimo]);
  return estado;
}
