import { useEffect, useEffectEvent, useState } from "react";
import type { PeticionDeTraspaso, PreviaDelTraspaso } from "../../../bridge/contrato/traspaso.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { trasUnaPausa } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";

const ESPERA_ANTES_DE_PEDIR = 200;

/** Lo que pasaría con la última petición. Mientras se eligen cosas no se pide nada. */
export function usarPrevia(peticion: PeticionDeTraspaso | null) {
  const clave = JSON.stringify(peticion);
  const [respuesta, ponerRespuesta] = useState<{ readonly a: string; readonly previa: PreviaDelTraspaso }>();
  const [fallo, ponerFallo] = useState<string | null>(null);
  const pedir = useEffectEvent(() => peticion && orvela.estudios.traspasoPrevio(peticion));

  useEffect(
    () =>
      trasUnaPausa(ESPERA_ANTES_DE_PEDIR, async (sigue) => {
        try {
          const previa = await pedir();
          if (!sigue() || !previa) return;
          ponerRespuesta({ a: clave, previa });
          ponerFallo(null);
        } catch (motivo) {
          if (sigue()) ponerFallo(limpiarError(motivo));
        }
      }),
    [clave],
  );

  return { previa: respuesta?.a === clave ? respuesta.previa : null, fallo };
}
