import { instruccionesPuestas } from "../ia/index.ts";
import { INSTRUCCIONES_APUNTADOR } from "./apuntes/instrucciones.ts";
import { INSTRUCCIONES_CLASIFICADOR } from "./clasificar/instrucciones.ts";
import { PROMPT_DE_PREGUNTAS_EN_INGLES } from "./enIngles/instrucciones.ts";
import { INSTRUCCIONES_ESQUEMATIZADOR } from "./esquemas/instrucciones.ts";
import { INSTRUCCIONES_GUION } from "./guion/instrucciones.ts";
import { INSTRUCCIONES_DE_LA_LECTURA } from "./lectura/instrucciones.ts";
import { INSTRUCCIONES_PRONOSTICADOR } from "./prevision/instrucciones.ts";
import { INSTRUCCIONES_PREGUNTADOR, INSTRUCCIONES_REVISOR } from "./preguntas/instrucciones.ts";

const DE_FABRICA = {
  a1: INSTRUCCIONES_CLASIFICADOR,
  a2: INSTRUCCIONES_APUNTADOR,
  a3: INSTRUCCIONES_ESQUEMATIZADOR,
  a4: INSTRUCCIONES_PREGUNTADOR,
  a5: INSTRUCCIONES_REVISOR,
  a6: INSTRUCCIONES_PRONOSTICADOR,
  a11: INSTRUCCIONES_GUION,
  a13: INSTRUCCIONES_DE_LA_LECTURA,
  a18: PROMPT_DE_PREGUNTAS_EN_INGLES,
} as const;

export const instruccionesDe = (quien: keyof typeof DE_FABRICA): string =>
  instruccionesPuestas(quien, DE_FABRICA[quien]);
