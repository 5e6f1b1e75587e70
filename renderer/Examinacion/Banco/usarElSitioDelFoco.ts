import { type FocusEvent, useLayoutEffect, useRef } from "react";
import { elFocoSeHaPerdido } from "../../kit/index.ts";

/**
 * Al rescatar o borrar una fila, el foco pasa a la que ocupa su sitio: con el teclado se puede seguir con la siguiente.
 * Lo que devuelve va en la lista.
 */
export function usarElSitioDelFoco(filas: readonly unknown[]) {
  const lista = useRef<HTMLUListElement>(null);
  const puesto = useRef(-1);
  useLayoutEffect(() => {
    if (!elFocoSeHaPerdido() || puesto.current < 0) return;
    const fila = lista.current?.children[Math.min(puesto.current, filas.length - 1)];
    fila?.querySelector("button")?.focus({ preventScroll: true });
  }, [filas]);
  const onFocus = ({ target }: FocusEvent) => {
    const cual = Array.from(lista.current?.children ?? []).findIndex((fila) => fila.contains(target));
    if (cual >= 0) puesto.current = cual; // en un diálogo abierto desde la fila, el foco está fuera de ella
  };
  return { ref: lista, onFocus };
}
