import type { EstadisticasDeMemoria } from "../../bridge/contrato/repaso.ts";
import { REPASOS_PARA_RETENCION } from "../../comun/memoria.ts";
import { diaDeEstudio, finDelDiaDeEstudio } from "../../comun/tiempo/diaDeEstudio.ts";
import { diaSiguiente, hoy, sumarDias } from "../../comun/tiempo/fechas.ts";
import { consultarTodas, consultarUna } from "../datos/index.ts";
import { RETENCION_OBJETIVO, TARJETA_MADURA } from "../tarjetas/index.ts";
import { TARJETA_DEL_CURSO, VISIBLE_EN_CURSO } from "./mazos.ts";

const DIAS = 30;

/** Cómo va la memoria de lo que se estudia en un curso: lo que vence este mes, lo que se acierta y lo que ya aguanta. */
export function estadisticasDeMemoria(curso: number, momento = new Date()): EstadisticasDeMemoria {
  const dias = [diaDeEstudio(momento)];
  while (dias.length < DIAS) dias.push(diaSiguiente(dias.at(-1)!));
  return {
    hoy: dias[0]!,
    ...preverVencimientos(curso, dias),
    retencion: medirRetencion(curso, momento),
    ...contarPorMadurez(curso),
  };
}

/** Lo atrasado cuenta como de hoy. Cada día acaba cuando acaba aquí, también los que tienen 23 o 25 horas. */
function preverVencimientos(curso: number, dias: readonly string[]) {
  const vencimientos = consultarTodas<{ vence_en: string }>(
    `SELECT vence_en FROM tarjetas WHERE ${TARJETA_DEL_CURSO} AND estado <> 'nueva' AND vence_en <= @hasta`,
    { curso, hasta: finDelDiaDeEstudio(dias.at(-1)!).toISOString() },
  );
  const porDia = new Map(dias.map((dia) => [dia, 0]));
  let atrasadas = 0;
  for (const { vence_en } of vencimientos) {
    const dia = diaDeEstudio(new Date(vence_en));
    const entra = porDia.has(dia) ? dia : dias[0]!;
    if (entra !== dia) atrasadas += 1;
    porDia.set(entra, porDia.get(entra)! + 1);
  }
  return { prevision: [...porDia].map(([dia, vencen]) => ({ dia, vencen })), atrasadas };
}

/** Sólo lo que ya estaba aprendido: acertar al rato de estrenar una tarjeta no dice nada de la memoria. */
function medirRetencion(curso: number, momento: Date): EstadisticasDeMemoria["retencion"] {
  const hasta = hoy(momento);
  const { repasos, aciertos } = consultarUna<{ repasos: number; aciertos: number }>(
    `SELECT COUNT(*) AS repasos, COALESCE(SUM(valoracion > 1), 0) AS aciertos
     FROM repasos CROSS JOIN tarjetas ON tarjetas.id = repasos.tarjeta_id
     WHERE dia_local BETWEEN @desde AND @hasta AND estado_previo = 'repaso'
       AND ${VISIBLE_EN_CURSO}`,
    { curso, desde: sumarDias(hasta, 1 - DIAS), hasta },
  )!;
  const parte = repasos < REPASOS_PARA_RETENCION ? null : aciertos / repasos;
  return { repasos, aciertos, parte, objetivo: RETENCION_OBJETIVO };
}

/** Son casi todas: buscarlas por el índice cuesta el doble que leer la tabla entera. */
const contarPorMadurez = (curso: number): Pick<EstadisticasDeMemoria, "maduras" | "jovenes" | "nuevas"> =>
  consultarUna(
    `SELECT COALESCE(SUM(estado = 'nueva'), 0) AS nuevas, COALESCE(SUM(${TARJETA_MADURA}), 0) AS maduras,
       COALESCE(SUM(estado <> 'nueva' AND NOT ${TARJETA_MADURA}), 0) AS jovenes
     FROM tarjetas NOT INDEXED WHERE ${TARJETA_DEL_CURSO}`,
    { curso },
  )!;
