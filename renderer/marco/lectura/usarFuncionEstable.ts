import { useLayoutEffect, useMemo, useRef } from "react";

/** La misma función aunque quien la pasa la cree de nuevo en cada dibujo: cambiarla repintaría el texto entero. */
export function usarFuncionEstable<A extends unknown[]>(
  funcion: ((...args: A) => void) | undefined,
): ((...args: A) => void) | null {
  const ultima = useRef(funcion);
  useLayoutEffect(() => {
    ultima.current = funcion;
  });
  const hay = funcion !== undefined;
  return useMemo(() => (hay ? (...args: A) => ultima.current?.(...args) : null), [hay]);
}
