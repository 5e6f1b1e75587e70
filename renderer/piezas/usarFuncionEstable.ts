import { useLayoutEffect, useMemo, useRef } from "react";

/** La misma función siempre, que llama a la última que se le haya pasado a la pieza. */
export function usarFuncionEstable<A extends unknown[]>(funcion: (...args: A) => void): (...args: A) => void;
export function usarFuncionEstable<A extends unknown[]>(
  funcion: ((...args: A) => void) | undefined,
): ((...args: A) => void) | null;
export function usarFuncionEstable<A extends unknown[]>(funcion: ((...args: A) => void) | undefined) {
  const ultima = useRef(funcion);
  useLayoutEffect(() => {
    ultima.current = funcion;
  });
  const hay = funcion !== undefined;
  return useMemo(() => (hay ? (...args: A) => ultima.current?.(...args) : null), [hay]);
}
