import type { FuncionIa } from "../../comun/inteligencia/funciones.ts";

/** Ya se les puede elegir modelo, pero nada del programa las pide todavía. Quien empieza a usar una quita su línea. */
export const FUNCIONES_SIN_USAR: ReadonlySet<FuncionIa> = new Set<FuncionIa>([
  "titular",
  "etiquetar",
  "ocr_imagen",
  "generar_mapa_conceptual",
]);
