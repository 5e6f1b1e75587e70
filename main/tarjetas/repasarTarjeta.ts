import { hoy } from "../../comun/tiempo/fechas.ts";
import { actualizarCampos, consultarUna, ejecutar, enTransaccionDeLaBase } from "../datos/index.ts";
import { type CamposFsrs, programarRepaso, type Valoracion } from "./planificador.ts";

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

const SEGUNDOS_MAXIMOS = 3600;

/** Apunta una respuesta y dice cuándo vuelve la tarjeta; nada si ya no está. */
export function repasarTarjeta(
  id: number,
  valoracion: Valoracion,
  segundos: number,
  momento = new Date(),
): CamposFsrs | null {
  return enTransaccionDeLaBase(() => {
    const antes = consultarUna<CamposFsrs>(`SELECT ${CAMPOS_FSRS.join(", ")} FROM tarjetas WHERE id = ?`, id);
    if (!antes) return null;
    const despues = programarRepaso(antes, valoracion, momento);
    actualizarCampos("tarjetas", id, despues, CAMPOS_FSRS);
    ejecutar(
      `INSERT INTO repasos (tarjeta_id, valoracion, estado_previo, estabilidad_previa, dificultad_previa, vence_en_previo,
         ultimo_repaso_previo, repeticiones_previas, lapsos_previos, pasos_previos, dias_programados_previos,
         dias_transcurridos_previos, intervalo_dias, segundos, dia_local)
       VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
      id,
      valoracion,
      ...CAMPOS_FSRS.map((campo) => antes[campo]),
      despues.dias_programados,
      Math.min(SEGUNDOS_MAXIMOS, Math.max(0, Math.round(segundos))),
      hoy(momento),
    );
    return despues;
  });
}
