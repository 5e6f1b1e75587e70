import type { ResumenDelCurso } from "../../../bridge/contrato/cierre.ts";
import { leerObjeto } from "../../../comun/objetos.ts";

/** El resumen que se guardó al cerrar un curso; nada si no se puede leer. En los muy viejos falta el detalle. */
export function leerResumenFinal(texto: string | null): ResumenDelCurso | null {
  const resumen = leerObjeto(texto);
  return typeof resumen["asignaturas"] === "number" ? (resumen as unknown as ResumenDelCurso) : null;
}
