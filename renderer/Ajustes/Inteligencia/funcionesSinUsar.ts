import type { FuncionIa } from "../../../comun/inteligencia/funciones.ts";

/** Ya se les puede elegir modelo, pero nada del programa las pide todavía. */
export const FUNCIONES_SIN_USAR: ReadonlySet<FuncionIa> = new Set([
  "titular",
  "etiquetar",
  "ocr_imagen",
  "generar_mapa_conceptual",
]);
