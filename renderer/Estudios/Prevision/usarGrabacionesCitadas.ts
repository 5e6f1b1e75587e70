/*
 * Finds which quoted recordings can be played and gives their addresses by source, reading them
 * again when the set of quoted sources changes.
 */
import { useCallback } from "react";
import type { Prevision } from "../../../bridge/contrato/prevision.ts";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

/**
 * One shared empty map, so its identity doesn't change between renders while there is no data.
 */
const NINGUNA: ReadonlyMap<number, string> = new Map();

/** La dirección de cada clase citada con su minuto que se pueda oír aquí. */
export function usarGrabacionesCitadas({ temas }: Prevision): ReadonlyMap<number, string> {
  const citas = temas.flatMap(({ conceptos }) => conceptos.flatMap((concepto) => concepto.citas));
  const conMinuto = citas.filter(({ fuente_id, segundo }) => fuente_id > 0 && segundo !== null);
  // The arrays are rebuilt on each render, so the callback depends on this text instead. Sources
  // 7, 3 and 7 give «3 7» whatever their order.
  const clave = [...new Set(conMinuto.map(({ fuente_id }) => fuente_id))].toSorted((a, b) => a - b).join(" ");
  const leer = useCallback(async () => {
    // Splitting an empty key gives one empty piece, which Number would turn into source 0; the
    // filter removes it.
    const fuentes = clave.split(" ").filter(Boolean).map(Number);
    // A failed lookup becomes null, so one recording doesn't spoil the rest.
    const grabaciones = await Promise.all(fuentes.map((fuente) => orvela.fuentes.grabacion(fuente).catch(() => null)));
    return new Map(
      fuentes.flatMap((fuente, i): [number, string][] => {
        const direccion = grabaciones[i]?.direccion;
        return direccion ? [[fuente, direccion]] : [];
      }),
    );
  }, [clave]);
  return usarLectura(leer).datos ?? NINGUNA;
}
