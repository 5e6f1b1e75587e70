import { type CuotaBloom, leerCuotaBloom } from "../../../comun/examen/cuotaBloom.ts";
import { orvela } from "../../puente.ts";

/** La de fábrica si no hay otra o no se puede leer. */
export async function leerCuotaGuardada(): Promise<CuotaBloom> {
  const ajustes = await orvela.ajustes.todos().catch(() => null);
  return leerCuotaBloom(ajustes?.preguntas_cuota_bloom ?? null);
}
