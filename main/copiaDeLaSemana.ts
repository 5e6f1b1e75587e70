import { copias } from "../bridge/contrato/copias.ts";
import { copiaDeLaNoche, estaAbiertaLaBase } from "./datos/index.ts";
import { avisarATodas } from "./nucleo/index.ts";

/** Al abrir, el disco es para la ventana. */
const ESPERA_AL_ABRIR = 60_000;
const CADA_CUANTO_SE_MIRA = 3_600_000;

let yaDicho = false;

/** Una copia de los datos a la semana, aunque ORVELA no se cierre nunca. */
export function vigilarLaCopia(): void {
  setTimeout(() => void mirarLaCopia(), ESPERA_AL_ABRIR);
  setInterval(() => void mirarLaCopia(), CADA_CUANTO_SE_MIRA);
}

/** Si falla se dice una vez, cuando haya una ventana abierta que lo enseñe. */
export async function mirarLaCopia(): Promise<void> {
  if (!estaAbiertaLaBase()) return;
  const { haFallado, porque } = await copiaDeLaNoche();
  if (haFallado) yaDicho ||= avisarATodas(copias.alFallar, porque) > 0;
  else yaDicho = false;
}
