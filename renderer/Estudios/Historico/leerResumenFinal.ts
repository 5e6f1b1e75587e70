import type { ResumenDelCurso } from "../../../bridge/contrato/estudios.ts";

/** El resumen que se guardó al cerrar un curso; nada si no se puede leer. En los muy viejos falta el detalle. */
export function leerResumenFinal(texto: string | null): ResumenDelCurso | null {
  try {
    const resumen = JSON.parse(texto ?? "") as Partial<ResumenDelCurso> | null;
    return typeof resumen?.asignaturas === "number" ? (resumen as ResumenDelCurso) : null;
  } catch {
    return null;
  }
}
