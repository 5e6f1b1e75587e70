import { useEffect, useRef, useState } from "react";
import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import type { Palabra, TipoDePalabra } from "../../../bridge/contrato/vocabulario.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { trasUnaPausa } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";

export interface FiltroDeTusPalabras {
  readonly texto: string;
  readonly tipo: TipoDePalabra | null;
  readonly asignaturaId: number | null;
}
const ESPERA_AL_ESCRIBIR = 160;

/** Sólo cuenta la respuesta a lo último que se ha pedido. Se leen otra vez cuando cambia el resumen: habrá alguna nueva. */
export function usarPalabras({ texto, tipo, asignaturaId }: FiltroDeTusPalabras, resumen: ResumenDeRepaso) {
  const [palabras, ponerPalabras] = useState<readonly Palabra[] | null>(null);
  const [fallo, ponerFallo] = useState<string | null>(null);
  const [vez, ponerVez] = useState(0);
  const hayAlgunas = useRef(false); // al abrir la página nadie está escribiendo todavía
  useEffect(() => {
    return trasUnaPausa(hayAlgunas.current ? ESPERA_AL_ESCRIBIR : 0, async (sigue) => {
      try {
        const leidas = await orvela.vocabulario.listar({ texto, tipo, asignaturaId });
        if (!sigue()) return;
        hayAlgunas.current = true;
        ponerPalabras(leidas);
        ponerFallo(null);
      } catch (error) {
        if (sigue()) ponerFallo(limpiarError(error));
      }
    });
  }, [texto, tipo, asignaturaId, resumen, vez]);
  return { palabras, fallo, recargar: () => ponerVez(vez + 1) };
}
