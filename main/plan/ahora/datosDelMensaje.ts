import { contarDiasEntre, diaAnterior, hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { DIA_DE_LA_SESION, loDeHoy, minutosPorAsignatura, SESION_QUE_CUENTA, ultimosDias } from "../../agenda/index.ts";
import { erroresDeLaCola } from "../../biblioteca/index.ts";
import { consultarTodas, consultarUna } from "../../datos/index.ts";
import { estadoDeAhora } from "./estadoDeAhora.ts";
import type { DatosDelMensaje } from "./mensajeDelDia.ts";
import { DIAS_DE_LO_INMINENTE, type EstadoDeAhora, queHacerAhora } from "./queHacerAhora.ts";

const DIAS_QUE_SE_MIRAN = 31;
const DIAS_DE_LO_ROTO = 7;
const DIAS_DE_PREPARACION = 14;

/** Lo que hay que saber de un curso para escribirle la línea de la cabecera. */
export function datosDelMensaje(curso: number, ahora = new Date()): DatosDelMensaje {
  const estado = estadoDeAhora(curso, ahora);
  const ultimo = ultimosDias(DIAS_QUE_SE_MIRAN, ahora).findLast(({ minutos }) => minutos > 0);
  return {
    loQueYaDiceAhora: queHacerAhora(estado).que,
    seAcerca: estado.seAcerca,
    hechoParaEl: loHechoParaElExamen(curso, estado, ahora),
    hora: ahora.getHours(),
    estudioDeHoy: loDeHoy(ahora),
    diasSinNada: ultimo ? contarDiasEntre(ultimo.dia, hoy(ahora)) : null,
    tarjetasEsperando: estado.repaso.saldran + estado.repaso.palabras,
    biblioteca: { rotos: contarRotos(curso, ahora), sinMirar: contarSinApuntes(curso, ahora) },
    asignaturas: asignaturasSinTocar(curso, ahora),
  };
}

/** Del primero que esté encima y tenga asignatura: sin ella no se sabe qué se ha hecho para él. */
function loHechoParaElExamen(curso: number, { seAcerca }: EstadoDeAhora, ahora: Date): DatosDelMensaje["hechoParaEl"] {
  const asignatura = seAcerca.find(
    ({ dias, asignaturaId }) => dias <= DIAS_DE_LO_INMINENTE && asignaturaId !== null,
  )?.asignaturaId;
  if (!asignatura) return null;
  const estudiado = minutosPorAsignatura(curso, DIAS_DE_PREPARACION, ahora);
  return {
    minutos: estudiado.find(({ asignatura_id }) => asignatura_id === asignatura)?.minutos ?? 0,
    examenes: consultarUna<{ n: number }>(
      `SELECT COUNT(DISTINCT examen) AS n FROM ${CONTESTADO} WHERE asignatura_id = @asignatura AND dia >= @desde`,
      { curso, asignatura, desde: sumarDias(hoy(ahora), -DIAS_DE_PREPARACION) },
    )!.n,
  };
}

/** Cada pregunta contestada en los exámenes del curso, con su asignatura y el día en que se hizo. */
const CONTESTADO = `(
  SELECT p.asignatura_id, e.id AS examen,
    date(COALESCE(e.terminado_en, e.iniciado_en, r.creado_en), 'localtime') AS dia
  FROM examenes e JOIN respuestas r ON r.examen_id = e.id JOIN preguntas p ON p.id = r.pregunta_id
  WHERE e.estudio_id = @curso AND r.respuesta IS NOT NULL)`;

/** Lo que lleva roto más de una semana no es noticia; si hay algo de estos días, se cuenta todo lo que falta por ver. */
function contarRotos(curso: number, ahora: Date): number {
  const reciente = consultarUna(
    `SELECT 1 FROM fuentes
     WHERE estudio_id = ? AND estado = 'error' AND error_visto = 0 AND date(creado_en, 'localtime') >= ?`,
    curso,
    sumarDias(hoy(ahora), -DIAS_DE_LO_ROTO),
  );
  return reciente ? erroresDeLaCola(curso).ficheros : 0;
}

const contarSinApuntes = (curso: number, ahora: Date): number =>
  consultarUna<{ n: number }>(
    `SELECT COUNT(*) AS n FROM fuentes f
     WHERE estudio_id = ? AND estado = 'lista' AND date(creado_en, 'localtime') BETWEEN ? AND ?
       AND NOT EXISTS (SELECT 1 FROM apuntes WHERE fuente_id = f.id AND vigente = 1)`,
    curso,
    diaAnterior(hoy(ahora)),
    hoy(ahora),
  )!.n;

/** De antes del último mes no se mira: para lo que se dice con ello, es como no haberla tocado nunca. */
const asignaturasSinTocar = (curso: number, ahora: Date): DatosDelMensaje["asignaturas"] =>
  consultarTodas<{ nombre: string; ultimo: string | null }>(
    `SELECT a.nombre, MAX(dia) AS ultimo FROM asignaturas a LEFT JOIN (
       SELECT asignatura_id, ${DIA_DE_LA_SESION} AS dia FROM sesiones_estudio
       WHERE estudio_id = @curso AND ${SESION_QUE_CUENTA}
       UNION ALL
       SELECT t.asignatura_id, r.dia_local FROM repasos r JOIN tarjetas t ON t.id = r.tarjeta_id WHERE r.dia_local >= @desde
       UNION ALL
       SELECT asignatura_id, dia FROM ${CONTESTADO}
     ) tocada ON tocada.asignatura_id = a.id AND dia >= @desde
     WHERE a.estudio_id = @curso AND a.archivada = 0 GROUP BY a.id`,
    { curso, desde: sumarDias(hoy(ahora), -DIAS_QUE_SE_MIRAN) },
  ).map(({ nombre, ultimo }) => ({
    nombre,
    diasSinTocar: ultimo === null ? null : Math.max(0, contarDiasEntre(ultimo, hoy(ahora))),
  }));
