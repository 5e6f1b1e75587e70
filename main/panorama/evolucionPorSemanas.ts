import type { SemanaDeEvolucion } from "../../bridge/contrato/plan.ts";
import { semanasDeEvolucion } from "../../comun/examen/limites.ts";
import { diaAnterior, hoy, lunesDeLaSemana, sumarDias } from "../../comun/tiempo/fechas.ts";
import { DIA_DE_LA_SESION, SESION_QUE_CUENTA } from "../agenda/index.ts";
import { consultarTodas } from "../datos/index.ts";
import { RESPUESTA_CON_VEREDICTO } from "../examenes/index.ts";

interface Dia {
  readonly dia: string;
}
interface DiaDeEstudio extends Dia {
  readonly minutos: number;
}
interface DiaDeExamen extends Dia {
  readonly respuestas: number;
  readonly aciertos: number;
}

/** Lo estudiado y lo acertado del curso, semana a semana. La que no tuvo ninguna sesión no es una con cero minutos. */
export function evolucionPorSemanas(curso: number, ahora = new Date()): SemanaDeEvolucion[] {
  const ultimo = lunesDeLaSemana(hoy(ahora));
  const lunes = Array.from({ length: semanasDeEvolucion }, (_, i) =>
    sumarDias(ultimo, 7 * (i + 1 - semanasDeEvolucion)),
  );
  const tramo = [curso, lunes[0], hoy(ahora)];
  const estudio = porSemanas(
    consultarTodas<DiaDeEstudio>(
      `SELECT ${DIA_DE_LA_SESION} AS dia, SUM(minutos) AS minutos FROM sesiones_estudio
       WHERE estudio_id = ? AND ${SESION_QUE_CUENTA} AND dia BETWEEN ? AND ? GROUP BY dia`,
      ...tramo,
    ),
  );
  // Los exámenes viejos se apartan comparando textos: poner en hora cada respuesta de cinco años tarda quince veces más.
  const examenes = porSemanas(
    consultarTodas<DiaDeExamen>(
      `SELECT date(COALESCE(e.terminado_en, r.creado_en), 'localtime') AS dia, COUNT(*) AS respuestas,
         SUM(r.correcta) AS aciertos
       FROM examenes e JOIN respuestas r ON r.examen_id = e.id
       WHERE e.estudio_id = ? AND ${RESPUESTA_CON_VEREDICTO} AND dia BETWEEN ? AND ?
         AND (e.terminado_en IS NULL OR e.terminado_en >= ?) GROUP BY dia`,
      ...tramo,
      diaAnterior(lunes[0]!),
    ),
  );
  return lunes.map((suyo) => {
    const contestado = examenes.get(suyo) ?? [];
    const sesiones = estudio.get(suyo);
    return {
      lunes: suyo,
      minutos: sesiones ? sumar(sesiones, ({ minutos }) => minutos) : null,
      respuestas: sumar(contestado, ({ respuestas }) => respuestas),
      aciertos: contestado.length > 0 ? sumar(contestado, ({ aciertos }) => aciertos) : null,
      enCurso: suyo === ultimo,
    };
  });
}

const porSemanas = <D extends Dia>(dias: readonly D[]) => Map.groupBy(dias, ({ dia }) => lunesDeLaSemana(dia));
const sumar = <D>(dias: readonly D[], cuanto: (dia: D) => number) => dias.reduce((suma, dia) => suma + cuanto(dia), 0);
