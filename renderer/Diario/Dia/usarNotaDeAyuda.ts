import { useEffect, useRef, useState } from "react";
import { hayLenguajeDeCrisis, patronesFuertesEn } from "../../piezas/crisis/index.ts";

/** Lo que se tarda en terminar una frase. */
const PAUSA = 900;

const contarlos = (ids: readonly string[]): ReadonlyMap<string, number> =>
  new Map(
    Array.from(
      Map.groupBy(ids, (id) => id),
      ([id, veces]) => [id, veces.length],
    ),
  );

/**
 * Si hay que enseñar la nota con los teléfonos de ayuda. Una vez cerrada, sólo vuelve con algo más grave y nuevo. Nada de
 * esto se guarda ni sale de la pantalla.
 */
export function usarNotaDeAyuda(texto: string, esHoy: boolean) {
  const [alAbrir] = useState(texto);
  const [seVe, ponerSeVe] = useState(false);
  /** Lo que había al cerrarla; nada si no se ha cerrado. */
  const vistos = useRef<ReadonlyMap<string, number> | null>(null);

  useEffect(() => {
    if (seVe || (!esHoy && texto === alAbrir)) return;
    const reloj = setTimeout(() => {
      const { current: antes } = vistos;
      const hace = antes
        ? [...contarlos(patronesFuertesEn(texto))].some(([id, veces]) => veces > (antes.get(id) ?? 0))
        : hayLenguajeDeCrisis(texto);
      if (hace) ponerSeVe(true);
    }, PAUSA);
    return () => clearTimeout(reloj);
  }, [texto, alAbrir, esHoy, seVe]);

  const cerrar = () => {
    vistos.current = contarlos(patronesFuertesEn(texto));
    ponerSeVe(false);
  };
  return { seVe, cerrar };
}
