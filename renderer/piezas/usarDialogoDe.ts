import { useState } from "react";

/** Un diálogo que pregunta por algo. Cerrado, lo conserva: aún se lee mientras el diálogo se va. */
export function usarDialogoDe<T>() {
  const [{ abierto, cosa }, poner] = useState<{ abierto: boolean; cosa: T | null }>({ abierto: false, cosa: null });
  return {
    abierto,
    cosa,
    abrir: (nueva: T) => poner({ abierto: true, cosa: nueva }),
    cerrar: () => poner((antes) => ({ ...antes, abierto: false })),
  };
}
