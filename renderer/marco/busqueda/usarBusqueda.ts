import { useEffect, useState } from "react";
import type { RespuestaDeBusqueda } from "../../../bridge/contrato/busqueda.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { trasUnaPausa } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";

const ESPERA_TRAS_TECLEAR = 160;
export const LARGO_MINIMO = 2;

interface Busqueda {
  readonly consulta: string;
  readonly respuesta: RespuestaDeBusqueda | null;
}

/** Busca en el material mientras se escribe. Hasta que llega lo nuevo se queda lo último: vaciarlo haría saltar la lista. */
export function usarBusqueda(consulta: string) {
  const buscado = consulta.trim();
  const sirve = buscado.length >= LARGO_MINIMO;
  const [intento, ponerIntento] = useState(0);
  const [ultima, ponerUltima] = useState<Busqueda>({ consulta: "", respuesta: null });

  useEffect(() => {
    if (!sirve) return;
    return trasUnaPausa(ESPERA_TRAS_TECLEAR, async (sigue) => {
      const respuesta = (await pedirConAviso(() => orvela.busqueda.buscar(buscado))) ?? null;
      if (sigue()) ponerUltima({ consulta: buscado, respuesta });
    });
  }, [buscado, sirve, intento]);

  const contestada = sirve && ultima.consulta === buscado;
  return {
    buscando: sirve && !contestada,
    haFallado: contestada && ultima.respuesta === null,
    respuesta: sirve ? ultima.respuesta : null,
    reintentar: () => {
      ponerUltima({ consulta: "", respuesta: null });
      ponerIntento(intento + 1);
    },
  };
}
