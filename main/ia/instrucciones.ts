import { leerAjuste } from "../datos/index.ts";

/** Las de fábrica de un encargo. Un ajuste puede cambiarlas enteras, y vale desde la petición siguiente. */
export function instruccionesPuestas(encargo: string, deFabrica: string): string {
  const puestas = leerAjuste(`ia.prompt.${encargo}`);
  return puestas?.trim() ? puestas : deFabrica;
}
