import { useRef } from "react";
import { pedirConAviso } from "../almacenes/index.ts";

/**
 * Enseña lo elegido sin esperar al núcleo, y después lo que él haya guardado. Si no lo admite, vuelve lo último que sí.
 * Con varias elecciones seguidas sólo cuenta la respuesta a la última.
 */
export function usarEleccion<T>(mostrar: (valor: T) => void) {
  const ultima = useRef(0);
  const firme = useRef<{ readonly valor: T } | null>(null);
  return async (antes: T, elegido: T, guardar: () => Promise<T>): Promise<void> => {
    const peticion = ++ultima.current;
    firme.current ??= { valor: antes };
    mostrar(elegido);
    const guardado = await pedirConAviso(guardar);
    if (guardado !== undefined) firme.current = { valor: guardado };
    if (peticion !== ultima.current || !firme.current) return;
    mostrar(firme.current.valor);
    firme.current = null;
  };
}
