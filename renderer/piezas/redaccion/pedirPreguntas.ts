import type { FilaDeApunte } from "../../../bridge/contrato/apuntes.ts";
import type { PeticionDePreguntas, ResultadoDePreguntas } from "../../../bridge/contrato/preguntas.ts";
import { limpiarError } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";
import { redactar } from "./almacenDeRedacciones.ts";

/** Cuántas se pueden pedir de una vez. */
export const CUANTAS_POR_LOTE = [5, 10, 15, 20, 25, 30] as const;

/** Las escribe un modelo y las revisa otro. */
export const FUNCIONES_DE_LAS_PREGUNTAS = ["generar_preguntas", "revisar_preguntas"] as const;

export const pedirPreguntas = (
  apunte: Pick<FilaDeApunte, "id" | "creado_en" | "titulo">,
  peticion: Omit<PeticionDePreguntas, "apunteId">,
): Promise<void> => redactar("preguntas", apunte, () => fabricar({ ...peticion, apunteId: apunte.id }));

/** Si falla al revisarlas, lo que ya estaba escrito se ha guardado: el fallo lo dice. */
async function fabricar(peticion: PeticionDePreguntas): Promise<ResultadoDePreguntas> {
  const deAntes = await lotesDelApunte(peticion.apunteId);
  try {
    return await orvela.preguntas.fabricar(peticion);
  } catch (fallo) {
    const lotes = (deAntes && (await lotesDelApunte(peticion.apunteId))) ?? [];
    const ultimo = Math.max(0, ...(deAntes ?? []).map(({ id }) => id));
    const roto = lotes.find((lote) => lote.id > ultimo && lote.error_del_lote && lote.sin_revisar > 0);
    throw new Error(limpiarError(fallo) + (roto ? decirLoQueSeHaSalvado(roto.sin_revisar) : ""), { cause: fallo });
  }
}

/** Nada si no se pueden leer. */
async function lotesDelApunte(apunte: number) {
  const lotes = await orvela.preguntas.lotes().catch(() => null);
  return lotes?.filter(({ apunte_id }) => apunte_id === apunte) ?? null;
}

const decirLoQueSeHaSalvado = (cuantas: number) =>
  ` Lo que ya estaba escrito no se ha perdido: ${
    cuantas === 1 ? "una pregunta se ha quedado" : `${cuantas} preguntas se han quedado`
  } en cuarentena, sin revisar. Se miran en Examinación → Banco de preguntas, con el filtro de cuarentena.`;
