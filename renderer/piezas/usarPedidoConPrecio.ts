import { useRef, useState } from "react";
import type { CosteDeFuncion } from "../../bridge/contrato/modulos.ts";
import { crearContadorDePeticiones } from "../almacenes/cargas.ts";
import { usarPeticion } from "../almacenes/index.ts";

/** Primero se mira lo que costaría, y sólo si se vuelve a pulsar se pide. Lo último que llegó se queda a la vista. */
export function usarPedidoConPrecio<T>() {
  const [precio, ponerPrecio] = useState<CosteDeFuncion | null>(null);
  const [llegado, ponerLlegado] = useState<{ readonly numero: number; readonly datos: T } | null>(null);
  const [ocupado, esperar] = usarPeticion();
  const precios = useRef(crearContadorDePeticiones());

  return {
    precio,
    llegado,
    ocupado,
    /** Lo que se iba a pedir ha cambiado, y el precio ya no es el suyo. */
    olvidarElPrecio: () => {
      precios.current.empezar();
      ponerPrecio(null);
    },
    mirarElPrecio: async (cuesta: () => Promise<CosteDeFuncion>) => {
      const peticion = precios.current.empezar();
      const coste = await esperar(cuesta);
      if (coste && precios.current.manda(peticion)) ponerPrecio(coste);
    },
    pedir: async (accion: () => Promise<T>) => {
      const datos = await esperar(accion);
      if (datos === undefined) return;
      ponerLlegado({ numero: (llegado?.numero ?? 0) + 1, datos });
      ponerPrecio(null);
    },
  };
}
