import type { SemanaDeEvolucion } from "../../bridge/contrato/plan.ts";
import { semanasDeEvolucion } from "../../comun/examen/limites.ts";
import { hoy, lunesDeLaSemana, sumarDias } from "../../comun/tiempo/fechas.ts";
import { DIA_DE_LA_SESION, sesionesDesde } from "../agenda/index.ts";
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
  const tramo = { curso, desde: lunes[0], hasta: hoy(ahora) };
  const estudio = porSemanas(
    consultarTodas<DiaDeEstudio>(
      `SELECT ${DIA_DE_LA_SESION} AS dia, SUM(minutos) AS minutos FROM sesiones_estudio
       WHERE estudio_id = @curso AND ${sesionesDesde("@desde")} AND dia <= @hasta GROUP BY dia`,
      tramo,
    ),
  );
  // Los exámenes viejos se apartan comparando textos, y cada momento se pone en hora una sola vez: hacerlo con cada
  // respuesta de cinco años tarda treinta veces más.
  const examenes = porSemanas(
    consultarTodas<DiaDeExamen>(
      `WITH contestado AS MATERIALIZED (
         SELECT COALESCE(e.terminado_en, r.creado_en) AS cuando, COUNT(*) AS respuestas, SUM(r.correcta) AS aciertos
         FROM examenes e JOIN respuestas r ON r.examen_id = e.id
         WHERE e.estudio_id = @curso AND ${RESPUESTA_CON_VEREDICTO}
           AND (e.terminado_en IS NULL OR e.terminado_en >= date(@desde, '-1 day')) GROUP BY cuando)
       SELECT date(cuando, 'localtime') AS dia, SUM(respuestas) AS respuestas, SUM(aciertos) AS aciertos
       FROM contestado WHERE dia BETWEEN @desde AND @hasta GROUP BY dia`,
      tramo,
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
