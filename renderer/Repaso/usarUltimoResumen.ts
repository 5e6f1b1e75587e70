import { useState } from "react";
import type { ResumenDeRepaso } from "../../bridge/contrato/repaso.ts";
import { usarResumenDeRepaso } from "../almacenes/index.ts";

/** El resumen de hoy. Si al volver a leerlo falla, el de antes sigue valiendo. */
export function usarUltimoResumen() {
  const { datos, fallo, recargar } = usarResumenDeRepaso();
  const [resumen, ponerResumen] = useState<ResumenDeRepaso | null>(datos);
  if (resumen !== datos && fallo === null) ponerResumen(datos);
  return { resumen, fallo, recargar };
}
