import { useCallback, useEffect, useState } from "react";

const PACIENCIA_MS = 1000;

/**
 * Cada pieza sale cuando las de antes ya tienen lo suyo: si creciesen con ella debajo, la moverían cuando se la va a
 * pulsar. A la que no contesta no se la espera. Devuelve cuántas se ven.
 */
export function usarTurnos(ids: readonly string[]) {
  const [llegadas, ponerLlegadas] = useState<readonly string[]>([]);
  const alLlegar = useCallback(
    (id: string) => ponerLlegadas((antes) => (antes.includes(id) ? antes : [...antes, id])),
    [],
  );
  const esperada = ids.find((id) => !llegadas.includes(id));
  useEffect(() => {
    if (esperada === undefined) return undefined;
    const reloj = setTimeout(() => alLlegar(esperada), PACIENCIA_MS);
    return () => clearTimeout(reloj);
  }, [esperada, alLlegar]);
  return { seVen: esperada === undefined ? ids.length : ids.indexOf(esperada) + 1, alLlegar };
}
