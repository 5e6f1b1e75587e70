import type { Constancia } from "../../bridge/contrato/plan.ts";
import { diaAnterior, hoy } from "../../comun/tiempo/fechas.ts";
import { filtroDelCursoActivo } from "../cursos/index.ts";
import { consultarTodas } from "../datos/index.ts";
import type { TipoDeSesion } from "./sesiones.ts";

/** Las acabadas, menos las que hubo que cerrar sin saber cuánto duraron. */
export const SESION_QUE_CUENTA = "(fin IS NOT NULL AND cerrada_sola = 0)";
/** La que pasa de medianoche cuenta entera en el día en que empezó. */
export const DIA_DE_LA_SESION = "date(inicio, 'localtime')";
/**
 * Las que cuentan desde ese día. Las de antes se apartan primero por el texto, que tiene índice: ponerlas en la hora de
 * aquí una a una, con años de estudio, tarda veinte veces más.
 */
export const sesionesDesde = (dia: string): string =>
  `(${SESION_QUE_CUENTA} AND inicio >= date(${dia}, '-1 day') AND ${DIA_DE_LA_SESION} >= ${dia})`;

export interface DiaDeEstudio {
  readonly dia: string;
  readonly minutos: number;
  readonly sesiones: number;
}

/** Los días en que se estudió, hasta hoy y del más antiguo al último: los demás no salen. */
export const ultimosDias = (dias = 30, ahora = new Date()): DiaDeEstudio[] =>
  consultarTodas<DiaDeEstudio>(
    `SELECT ${DIA_DE_LA_SESION} AS dia, SUM(minutos) AS minutos, COUNT(*) AS sesiones FROM sesiones_estudio
     WHERE ${sesionesDesde("@desde")} AND dia <= @hoy AND ${filtroDelCursoActivo("estudio_id")}
     GROUP BY dia ORDER BY dia`,
    { desde: losUltimos(dias, ahora)[0], hoy: hoy(ahora) },
  );

/** Del más antiguo a hoy. */
function losUltimos(cuantos: number, ahora: Date): string[] {
  const dias = [hoy(ahora)];
  while (dias.length < cuantos) dias.unshift(diaAnterior(dias[0]!));
  return dias;
}

export function constancia(ahora = new Date()): Constancia {
  const estudiados = ultimosDias(30, ahora);
  const dias = losUltimos(30, ahora).map((dia) => ({
    dia,
    minutos: estudiados.find((otro) => otro.dia === dia)?.minutos ?? 0,
  }));
  const conAlgo = dias.filter(({ minutos }) => minutos > 0);
  const total = conAlgo.reduce((suma, { minutos }) => suma + minutos, 0);
  return {
    hoy: dias.at(-1)!.minutos,
    mediaPorDia: conAlgo.length === 0 ? 0 : Math.round(total / conAlgo.length),
    diasConAlgo: conAlgo.length,
    dias,
  };
}

export interface EstudioDeHoy {
  readonly tipo: TipoDeSesion;
  readonly minutos: number;
  readonly cuantas: number;
}

/** De lo que más ha ocupado a lo que menos. */
export const loDeHoy = (ahora = new Date()): EstudioDeHoy[] =>
  consultarTodas<EstudioDeHoy>(
    `SELECT tipo, SUM(minutos) AS minutos, COUNT(*) AS cuantas FROM sesiones_estudio
     WHERE ${sesionesDesde("@hoy")} AND ${DIA_DE_LA_SESION} = @hoy AND ${filtroDelCursoActivo("estudio_id")}
     GROUP BY tipo ORDER BY 2 DESC`,
    { hoy: hoy(ahora) },
  );

interface EstudioDeAsignatura {
  readonly asignatura_id: number;
  readonly nombre: string;
  readonly minutos: number;
}

/** Lo de ese curso desde hace tantos días, con hoy aparte. Lo que se estudió sin asignatura no sale. */
export const minutosPorAsignatura = (curso: number, dias = 14, ahora = new Date()): EstudioDeAsignatura[] =>
  consultarTodas<EstudioDeAsignatura>(
    `SELECT asignatura_id, a.nombre, SUM(minutos) AS minutos
     FROM sesiones_estudio s JOIN asignaturas a ON a.id = asignatura_id
     WHERE ${sesionesDesde("@desde")} AND s.estudio_id = @curso
     GROUP BY asignatura_id ORDER BY 3 DESC`,
    { curso, desde: losUltimos(dias + 1, ahora)[0] },
  );
