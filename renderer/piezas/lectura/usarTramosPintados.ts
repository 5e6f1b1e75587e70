import { useEffect, useState } from "react";

/** Cuántos tramos se ven ya: uno de entrada y otro más en cada vuelta. Otro texto empieza de nuevo. */
export function usarTramosPintados(tramos: readonly string[], enteros: boolean): number {
  const principio = tramos[0]?.slice(0, 200) ?? "";
  const [avance, ponerAvance] = useState({ principio, pintados: 1 });
  const pintados = avance.principio === principio ? avance.pintados : 1;
  const faltan = !enteros && pintados < tramos.length;
  useEffect(() => {
    if (!faltan) return;
    const siguiente = setTimeout(() => ponerAvance({ principio, pintados: pintados + 1 }));
    return () => clearTimeout(siguiente);
  }, [faltan, principio, pintados]);
  return enteros ? tramos.length : pintados;
}
