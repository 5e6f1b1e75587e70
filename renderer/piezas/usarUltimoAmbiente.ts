import { useState } from "react";
import type { AjustesDeAmbiente } from "../kit/index.ts";

interface CambioDeAmbiente {
  readonly nombre: string;
  readonly antes: AjustesDeAmbiente;
}

/** El último ambiente que se ha puesto desde aquí, para poder volver a como estaba. */
export function usarUltimoAmbiente() {
  const [puesto, poner] = useState<CambioDeAmbiente | null>(null);
  return { puesto, poner };
}
