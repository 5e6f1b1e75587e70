import type { Valoracion } from "../../bridge/contrato/repaso.ts";
import { hoy } from "../../comun/tiempo/fechas.ts";
import { actualizarCampos, consultarUna, enTransaccionDeLaBase, insertarFila } from "../datos/index.ts";
import { type CamposFsrs, programarRepaso } from "./planificador.ts";

export const CAMPOS_FSRS = [
  "estado",
  "estabilidad",
  "dificultad",
  "vence_en",
  "ultimo_repaso",
  "repeticiones",
  "lapsos",
  "pasos_aprendizaje",
  "dias_programados",
  "dias_transcurridos",
] as const satisfies readonly (keyof CamposFsrs)[];

export const memoriaDeTarjeta = (id: number): CamposFsrs | null =>
  consultarUna<CamposFsrs>(`SELECT ${CAMPOS_FSRS.join(", ")} FROM tarjetas WHERE id = ?`, id);

const SEGUNDOS_MAXIMOS = 3600;

/** Apunta una respuesta y dice cuándo vuelve la tarjeta; nada si ya no está. */
export function repasarTarjeta(
  id: number,
  valoracion: Valoracion,
  segundos: number,
  momento = new Date(),
): CamposFsrs | null {
  return enTransaccionDeLaBase(() => {
    const antes = memoriaDeTarjeta(id);
    if (!antes) return null;
    const despues = programarRepaso(antes, valoracion, momento);
    actualizarCampos("tarjetas", id, despues, CAMPOS_FSRS);
    insertarFila("repasos", {
      tarjeta_id: id,
      valoracion,
      estado_previo: antes.estado,
      estabilidad_previa: antes.estabilidad,
      dificultad_previa: antes.dificultad,
      vence_en_previo: antes.vence_en,
      ultimo_repaso_previo: antes.ultimo_repaso,
      repeticiones_previas: antes.repeticiones,
      lapsos_previos: antes.lapsos,
      pasos_previos: antes.pasos_aprendizaje,
      dias_programados_previos: antes.dias_programados,
      dias_transcurridos_previos: antes.dias_transcurridos,
      intervalo_dias: despues.dias_programados,
      segundos: Math.min(SEGUNDOS_MAXIMOS, Math.max(0, Math.round(segundos))),
      dia_local: hoy(momento),
    });
    return despues;
  });
}
