import type { Constancia } from "../../bridge/contrato/plan.ts";
import { diaAnterior, fechaLocalDeMarca, hoy } from "../../comun/tiempo/fechas.ts";
import { filtroDelCursoActivo } from "../cursos/index.ts";
import { consultarTodas } from "../datos/index.ts";

const DIAS = 30;

/** Una sesión que pasa de medianoche cuenta entera en el día en que empezó. */
export function constancia(ahora = new Date()): Constancia {
  const dias = [hoy(ahora)];
  while (dias.length < DIAS) dias.unshift(diaAnterior(dias[0]!));
  const minutosDe = minutosPorDia(dias[0]!);
  const serie = dias.map((dia) => ({ dia, minutos: minutosDe.get(dia) ?? 0 }));
  const conAlgo = serie.filter(({ minutos }) => minutos > 0);
  const total = conAlgo.reduce((suma, { minutos }) => suma + minutos, 0);
  return {
    hoy: serie.at(-1)!.minutos,
    mediaPorDia: conAlgo.length === 0 ? 0 : Math.round(total / conAlgo.length),
    diasConAlgo: conAlgo.length,
    dias: serie,
  };
}

function minutosPorDia(desde: string): ReadonlyMap<string | null, number> {
  const sesiones = consultarTodas<{ readonly inicio: string; readonly minutos: number }>(
    `SELECT inicio, minutos FROM sesiones_estudio
     WHERE fin IS NOT NULL AND cerrada_sola = 0 AND inicio >= ? AND ${filtroDelCursoActivo("estudio_id")}`,
    diaAnterior(desde), // las marcas van en UTC: el día de aquí puede empezar en el de antes
  );
  const suma = new Map<string | null, number>();
  for (const { inicio, minutos } of sesiones) {
    const dia = fechaLocalDeMarca(inicio);
    suma.set(dia, (suma.get(dia) ?? 0) + minutos);
  }
  return suma;
}
