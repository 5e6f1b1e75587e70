import { useState } from "react";

/** Cuántos segundos lleva hecho lo que se está haciendo. */
export function usarCronometro(yaLlevaba = 0): () => number {
  const [empezo] = useState(() => performance.now() - yaLlevaba * 1000);
  return () => (performance.now() - empezo) / 1000;
}
