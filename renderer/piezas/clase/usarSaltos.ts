import { useCallback, useState } from "react";

/** Un minuto de la clase al que hay que ir. `vez` distingue dos saltos seguidos al mismo. */
export interface SaltoDeMinuto {
  readonly segundos: number;
  readonly vez: number;
}

/** El último salto pedido, para dárselo al reproductor, y cómo pedir otro. */
export function usarSaltos(): [SaltoDeMinuto | null, (segundos: number) => void] {
  const [salto, poner] = useState<SaltoDeMinuto | null>(null);
  const saltar = useCallback(
    (segundos: number) => poner((anterior) => ({ segundos, vez: (anterior?.vez ?? 0) + 1 })),
    [],
  );
  return [salto, saltar];
}
