import { useState } from "react";
import { limpiarError } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";
import type { EnMarcha } from "./almacenDeFeynman.ts";

interface Precio {
  /** El texto del que es: en cuanto cambia una letra, ya no vale. */
  readonly de: string;
  readonly centimos: number | null;
  readonly fallo: string | null;
}

/** Lo que costará evaluar lo explicado en inglés. Se pregunta al terminar, porque depende de lo que se haya escrito. */
export function usarPrecioEnIngles({ texto, temaId }: EnMarcha) {
  const [precio, poner] = useState<Precio | null>(null);
  const [calculando, ponerCalculando] = useState(false);
  const calcular = async () => {
    ponerCalculando(true);
    poner(
      await orvela.feynman.estimarEnIngles({ tema_id: temaId, transcripcion: texto }).then(
        ({ total }) => ({ de: texto, centimos: total, fallo: null }),
        (error: unknown) => ({ de: texto, centimos: null, fallo: limpiarError(error) }),
      ),
    );
    ponerCalculando(false);
  };
  const suyo = precio?.de === texto ? precio : null;
  return { centimos: suyo?.centimos ?? null, fallo: suyo?.fallo ?? null, calculando, calcular };
}
