import { leerAjuste } from "../datos/index.ts";
import { INSTRUCCIONES_APUNTADOR } from "./apuntes/instrucciones.ts";
import { INSTRUCCIONES_CLASIFICADOR } from "./clasificar/instrucciones.ts";
import { INSTRUCCIONES_ESQUEMATIZADOR } from "./esquemas/instrucciones.ts";
import { INSTRUCCIONES_GUION } from "./guion/instrucciones.ts";
import { INSTRUCCIONES_PREGUNTADOR, INSTRUCCIONES_REVISOR } from "./preguntas/instrucciones.ts";

const DE_FABRICA = {
  a1: INSTRUCCIONES_CLASIFICADOR,
  a2: INSTRUCCIONES_APUNTADOR,
  a3: INSTRUCCIONES_ESQUEMATIZADOR,
  a4: INSTRUCCIONES_PREGUNTADOR,
  a5: INSTRUCCIONES_REVISOR,
  a11: INSTRUCCIONES_GUION,
} as const;

/** Un ajuste puede cambiar las de fábrica; vale desde la petición siguiente. */
export function instruccionesDe(quien: keyof typeof DE_FABRICA): string {
  const puestas = leerAjuste(`ia.prompt.${quien}`);
  return puestas?.trim() ? puestas : DE_FABRICA[quien];
}
