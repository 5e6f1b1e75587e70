import type { FilaDeApunte } from "../../../bridge/contrato/apuntes.ts";
import type { PeticionDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { orvela } from "../../puente.ts";
import { redactar } from "./almacenDeRedacciones.ts";

/** Cuántas se pueden pedir de una vez. */
export const CUANTAS_POR_LOTE = [5, 10, 15, 20, 25, 30] as const;

/** Las escribe un modelo y las revisa otro. */
export const FUNCIONES_DE_LAS_PREGUNTAS = ["generar_preguntas", "revisar_preguntas"] as const;

export const pedirPreguntas = (
  apunte: Pick<FilaDeApunte, "id" | "creado_en" | "titulo">,
  peticion: Omit<PeticionDePreguntas, "apunteId">,
): Promise<void> =>
  redactar("preguntas", apunte, () => orvela.preguntas.fabricar({ ...peticion, apunteId: apunte.id }));
